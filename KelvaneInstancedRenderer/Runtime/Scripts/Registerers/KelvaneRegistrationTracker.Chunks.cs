/*
 * Spreads a source's instances over a primary chunk and as many overflow chunks as they need, and
 * lets the source address them by the primary's link. WriteChunk vacates the chunk, fills the
 * parts in order and then either announces the chunk through ChunkWritten or puts it on the
 * waiting list. When the renderer reports its deferred writes done, FlushPendingHandles announces
 * those that have become complete. Both kinds of chunk stand in _allocatedChunkIds, while
 * _chunkOverflows records which belongs to which. Methods that touch a chunk check OwnsChunk
 * first, so a stale or foreign link has no effect.
 */
using System.Runtime.InteropServices;

namespace Quarnby;

// The source's chunks. What doesn't fit into one goes into overflow chunks, of which the source never hears.
public sealed partial class KelvaneRegistrationTracker
{
    /// <summary>
    /// Primary and overflow chunks alike, so that ownership checks, SetRenderEnabled and the
    /// shutdown reach both.
    /// </summary>
    private readonly HashSet<int> _allocatedChunkIds = [];

    /// <summary>By the id of the primary chunk, the oldest first.</summary>
    private readonly Dictionary<int, List<int>> _chunkOverflows = [];

    /// <summary>Primary chunks whose latest write waits for pools, in the order of the writes.</summary>
    private readonly List<int> _pendingHandleChunkIds = [];
    /// <summary>
    /// One delegate kept for the tracker's whole life, so that Leave is given the same object as
    /// Join.
    /// </summary>
    private readonly Action _flushPendingHandles;
    private bool _renderEnabled = true;

    /// <summary>
    /// Null if the chunk has no overflow. This is the tracker's own list, not a copy, so it changes
    /// with later adds.
    /// </summary>
    public List<int>? GetOverflowChunkIds(int primaryChunkId) => _chunkOverflows.GetValueOrDefault(primaryChunkId);

    public ChunkLink AllocChunk()
    {
        if (Working is not { } renderer)
            return ChunkLink.Invalid;
        var id = renderer.AllocateChunk();
        if (id < 0)
            return ChunkLink.Invalid;
        _allocatedChunkIds.Add(id);
        // Applies an earlier SetRenderEnabled(false) to a chunk that didn't exist at the time.
        if (!_renderEnabled)
            renderer.SetChunkEnabled(id, false);
        // The generation lets OwnsChunk tell this chunk from a later one under the same id.
        return new(id, renderer.GetChunkGeneration(id));
    }

    /// <summary>Replaces all that the chunk holds. The instances are read during the call only.</summary>
    public void WriteChunk(
        ChunkLink link,
        ReadOnlySpan<InstanceData> instances,
        Bounds bounds,
        float cullDistance,
        float instanceCullDistance = float.MaxValue
    )
    {
        if (Working is not { } renderer || !OwnsChunk(link))
            return;
        // Comes first because the staged edits are found through the pools that the chunk has now,
        // and because the old overflow chunks should be free again before new ones are requested.
        Vacate(link.Id);
        // With 2048 per chunk, 5000 instances become 2048 here, then 2048 and 904 in two overflow
        // chunks.
        var written = Math.Min(instances.Length, MaxInstancesPerChunk);
        renderer.WriteChunk(link.Id, instances[..written], bounds, cullDistance, instanceCullDistance);
        // Allocates while something is left. A failed allocation yields −1 and ends the loop; the
        // remainder is dropped, with a warning that gives its number.
        while (written < instances.Length && AllocOverflowChunk(link.Id, instances.Length - written) is >= 0 and var overflow)
        {
            var part = instances.Slice(written, Math.Min(instances.Length - written, MaxInstancesPerChunk));
            renderer.WriteChunk(overflow, part, bounds, cullDistance, instanceCullDistance);
            GetOrCreateOverflowList(link.Id).Add(overflow);
            written += part.Length;
        }
        // A part may still lack its pools after the write. The source then hears of the chunk
        // later, through the waiting list.
        if (IsWhollyWritten(link.Id))
            NotifyWritten(link.Id);
        else
            AwaitWrite(link.Id);
    }

    public void ReleaseChunk(ChunkLink link)
    {
        // Asks for ownership and not for Working, so a source can still release chunks from its
        // shutdown callback.
        if (!OwnsChunk(link))
            return;
        Vacate(link.Id);
        Free(link.Id);
    }

    /// <summary>The instance at that place of the last write. After single adds and removals the places no longer hold.</summary>
    public InstanceLink GetInstanceLink(ChunkLink link, int localIndex)
    {
        if (localIndex < 0 || !OwnsChunk(link))
            return InstanceLink.Invalid;
        // With 2048 per chunk, index 4999 gives part 2 and place 903, which is found in
        // overflows[1].
        var (part, inChunk) = Math.DivRem(localIndex, MaxInstancesPerChunk);
        var overflows = OverflowsOf(link.Id);
        if (part > overflows.Length)
            return InstanceLink.Invalid;
        var chunkId = part == 0 ? link.Id : overflows[part - 1];
        // Were kPoolSize 100, place 903 would lie in the chunk's pool 9 at place 3; if that pool
        // had the global index 40, the slot would be 4003.
        var (localPool, place) = Math.DivRem(inChunk, KelvaneRenderer.kPoolSize);
        // A pool that hasn't been granted yet and a place without an instance both lead to the
        // invalid link.
        return KelvaneSystem!.GetChunkPoolIndex(chunkId, localPool) is >= 0 and var pool && KelvaneSystem.IsPoolSlotOccupied(pool, place)
            ? new(chunkId, (pool * KelvaneRenderer.kPoolSize) + place)
            : InstanceLink.Invalid;
    }

    public int GetTotalChunkInstanceCount(ChunkLink link)
    {
        var total = 0;
        // PartOf returns −1 after the last part, and at once for a link that isn't owned, so the
        // total is then 0.
        for (var part = 0; PartOf(link, part) is >= 0 and var id; part++)
            total += KelvaneSystem!.GetChunkInstanceCount(id);
        return total;
    }

    public int GetOverflowChunkCount(ChunkLink link) => OwnsChunk(link) ? OverflowsOf(link.Id).Length : 0;

    public void GetPerChunkInstanceCounts(ChunkLink link, List<int> outCounts)
    {
        // Emptied even if the link isn't owned; otherwise the primary's count comes first and
        // those of the overflow chunks follow.
        outCounts.Clear();
        for (var part = 0; PartOf(link, part) is >= 0 and var id; part++)
            outCounts.Add(KelvaneSystem!.GetChunkInstanceCount(id));
    }

    public void RecalculateChunkBounds(ChunkLink link, Bounds newBounds)
    {
        for (var part = 0; PartOf(link, part) is >= 0 and var id; part++)
            KelvaneSystem!.RecalculateChunkBounds(id, newBounds);
    }

    public void SetChunkCullDistances(ChunkLink link, float cullDistance, float instanceCullDistance)
    {
        for (var part = 0; PartOf(link, part) is >= 0 and var id; part++)
            KelvaneSystem!.SetChunkCullDistances(id, cullDistance, instanceCullDistance);
    }

    /// <summary>
    /// Leaves _renderEnabled alone. The next SetRenderEnabled overwrites what was set here.
    /// </summary>
    public void SetChunkEnabled(ChunkLink link, bool enabled)
    {
        for (var part = 0; PartOf(link, part) is >= 0 and var id; part++)
            KelvaneSystem!.SetChunkEnabled(id, enabled);
    }

    public bool GetChunkEnabled(ChunkLink link) => OwnsChunk(link) && KelvaneSystem!.GetChunkEnabled(link.Id);

    /// <summary>For all chunks, also those of later registrations.</summary>
    public void SetRenderEnabled(bool enabled)
    {
        _renderEnabled = enabled;
        foreach (var id in _allocatedChunkIds)
            KelvaneSystem?.SetChunkEnabled(id, enabled);
    }

    public InstanceLink AddInstance(ChunkLink chunk, in InstanceData instance)
    {
        if (Working is not { } renderer || !OwnsChunk(chunk))
            return InstanceLink.Invalid;
        var link = AddTo(renderer, chunk.Id, instance);
        // Tries the overflow chunks from the newest back to the oldest and stops at the first that
        // takes the instance.
        for (var i = OverflowsOf(chunk.Id).Length - 1; i >= 0 && !link.IsValid; i--)
            link = AddTo(renderer, OverflowsOf(chunk.Id)[i], instance);
        if (link.IsValid)
            return link;
        var fresh = AllocOverflowChunk(chunk.Id);
        if (fresh < 0)
            return link;
        link = AddTo(renderer, fresh, instance);
        // A new chunk that took nothing goes straight back instead of staying behind empty.
        KeepOrFree(chunk.Id, fresh, link.IsValid);
        return link;
    }

    /// <summary>What doesn't fit into the chunk itself goes into new overflow chunks. Those that find no room get an invalid link.</summary>
    public InstanceLink[] AddInstances(ChunkLink chunk, ReadOnlySpan<InstanceData> instances, int count)
    {
        if (Working is not { } renderer || !OwnsChunk(chunk))
            return [];
        // slots is scratch space that each Append fills from 0 again; links keeps the order of the
        // input.
        var (links, slots) = (new InstanceLink[count], new int[count]);
        Array.Fill(links, InstanceLink.Invalid);
        var done = Append(chunk.Id, instances, 0);
        // If 3000 are to be added and the chunk itself takes 500, a new chunk may take 2048 and
        // the next the last 452. Overflow chunks that already exist aren't tried.
        while (done < count && AllocOverflowChunk(chunk.Id, count - done) is >= 0 and var fresh)
        {
            var appended = Append(fresh, instances, done);
            KeepOrFree(chunk.Id, fresh, appended > 0);
            // Without this exit the loop would allocate and free chunks forever, as done no longer
            // grows.
            if (appended == 0)
            {
                Log.Warning($"{Name}: Pool allocation failed, {count - done} instances dropped");
                break;
            }
            done += appended;
        }
        return links;

        int Append(int chunkId, ReadOnlySpan<InstanceData> all, int offset)
        {
            var appended = renderer.AppendInstances(chunkId, all, offset, count - offset, slots);
            for (var i = 0; i < appended; i++)
                links[offset + i] = new(chunkId, slots[i]);
            return appended;
        }
    }

    /// <summary>The old instance goes only when the new one has found room.</summary>
    public InstanceLink MoveInstanceToChunk(InstanceLink source, ChunkLink destChunk, in InstanceData instanceData)
    {
        // Edits still waiting for the old slot are dropped with it and not carried over, so
        // instanceData must already contain them.
        var moved = AddInstance(destChunk, instanceData);
        if (moved.IsValid)
            StageRemove(source);
        return moved;
    }

    private bool OwnsChunk(ChunkLink link) =>
        KelvaneSystem is { } renderer && renderer.IsChunkValid(link.Id, link.Generation) && _allocatedChunkIds.Contains(link.Id);

    /// <summary>
    /// A missing list becomes an empty span. The span lies on the list itself, so don't hold it
    /// while the list grows.
    /// </summary>
    private ReadOnlySpan<int> OverflowsOf(int primary) => CollectionsMarshal.AsSpan(GetOverflowChunkIds(primary));

    /// <summary>Part 0 is the chunk itself, then come its overflow chunks; −1 beyond them, or when it isn't this source's.</summary>
    private int PartOf(ChunkLink link, int part) =>
        !OwnsChunk(link) || part > OverflowsOf(link.Id).Length ? -1
        : part == 0 ? link.Id
        : OverflowsOf(link.Id)[part - 1];

    /// <summary>
    /// The ref points into the dictionary, so ??= stores the new list there with a single lookup.
    /// </summary>
    private List<int> GetOrCreateOverflowList(int primary) =>
        CollectionsMarshal.GetValueRefOrAddDefault(_chunkOverflows, primary, out _) ??= [];

    private int AllocOverflowChunk(int primary, int waiting = 0)
    {
        // Goes through AllocChunk so that the shutdown knows the chunk from the start. It joins
        // _chunkOverflows through the caller, once it holds something.
        var id = AllocChunk().Id;
        if (id >= 0)
            KelvaneSystem!.CopyChunkSettings(primary, id);
        else if (waiting > 0)
            Log.Warning($"{Name}: Failed to allocate overflow chunk, {waiting} instances dropped");
        return id;
    }

    private static InstanceLink AddTo(KelvaneRenderer renderer, int chunkId, in InstanceData instance) =>
        renderer.AddInstance(chunkId, instance) is >= 0 and var slot ? new(chunkId, slot) : InstanceLink.Invalid;

    private void KeepOrFree(int primary, int overflow, bool isUsed)
    {
        if (isUsed)
            GetOrCreateOverflowList(primary).Add(overflow);
        else
            Free(overflow);
    }

    /// <summary>Nothing of what the chunk held is announced, edited or kept in overflow chunks any more.</summary>
    private void Vacate(int primary)
    {
        // A primary stands here at most once, because WriteChunk vacates it before it can be added
        // again.
        _pendingHandleChunkIds.Remove(primary);
        DropPendingForChunk(primary);
        foreach (var overflow in OverflowsOf(primary))
        {
            // Has to precede Free, for the slots are worked out from the pools the chunk still
            // owns.
            DropPendingForChunk(overflow);
            Free(overflow);
        }
        _chunkOverflows.Remove(primary);
    }

    private void Free(int chunkId)
    {
        // The id leaves the set first, so a second call for it doesn't reach the renderer.
        if (_allocatedChunkIds.Remove(chunkId))
            KelvaneSystem!.FreeChunk(chunkId);
    }

    private bool IsWhollyWritten(int primary)
    {
        foreach (var overflow in OverflowsOf(primary))
            if (!KelvaneSystem!.IsChunkWritten(overflow))
                return false;
        return KelvaneSystem!.IsChunkWritten(primary);
    }

    private void AwaitWrite(int primary)
    {
        _pendingHandleChunkIds.Add(primary);
        ListenForDeferredWrites();
    }

    private void ListenForDeferredWrites()
    {
        // Leaving before joining keeps several waiting writes from piling up subscriptions.
        KelvaneSystem!.OnDeferredWritesCompleted.Leave(_flushPendingHandles);
        KelvaneSystem.OnDeferredWritesCompleted.Join(_flushPendingHandles);
    }

    /// <summary>It looks from the start after each notice, for a subscriber may write, release or shut down.</summary>
    private void FlushPendingHandles()
    {
        for (var i = 0; i < _pendingHandleChunkIds.Count; i++)
        {
            var primary = _pendingHandleChunkIds[i];
            if (!IsWhollyWritten(primary))
                continue;
            // Taken out before the notice: a subscriber may rewrite this chunk and put it on the
            // list anew, and that entry must stay.
            _pendingHandleChunkIds.RemoveAt(i);
            NotifyWritten(primary);
            // The loop's i++ turns this into 0. With [4, 7, 9] and 7 complete, the search goes on
            // from the start of [4, 9]. After a shutdown the list is empty and the loop ends.
            i = -1;
        }
        if (_pendingHandleChunkIds.Count > 0)
            ListenForDeferredWrites();
    }

    private void NotifyWritten(int primary)
    {
        var version = RegistrationVersion;
        // The version is compared before each subscriber. If one shuts the source down, the rest
        // hear nothing, as the id is no longer the source's.
        foreach (var subscriber in ChunkWritten)
            if (RegistrationVersion == version)
                subscriber.Raise(primary);
    }
}
