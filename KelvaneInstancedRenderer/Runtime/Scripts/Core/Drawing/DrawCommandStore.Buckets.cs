/*
 * Gives each prototype a run of buckets and a stretch of the visibility buffer that those buckets
 * share. LayOut reserves both, and WriteWindows then divides the stretch among the buckets and
 * passes the offsets to the commands. To resize all windows, call FreeAllWindows, then
 * AllocateWindows and WriteWindows for each prototype.
 */
namespace Quarnby;

public sealed partial class DrawCommandStore
{
    private readonly RangeAllocator _bucketAllocator = new(),
        _visibilityAllocator = new();
    private BucketLayout[] _layouts = [];
    private DrawBucket[] _buckets = [];

    /// <summary>Prototypes that went have left buckets unused.</summary>
    public bool HasUnusedBuckets => _bucketAllocator.HasGaps;

    public BucketLayout LayoutOf(int p) => p < _layouts.Length ? _layouts[p] : default;

    /// <summary>The buckets have no room until <see cref="WriteWindows"/>.</summary>
    public void LayOut(int p, int buckets, bool isMirrored, WindowSizes windows)
    {
        // Three buckets with mirroring take six, and the flip offset is 3.
        var count = isMirrored ? 2 * buckets : buckets;
        var layout = new BucketLayout(_bucketAllocator.Allocate(count), count, isMirrored ? buckets : 0, 0, 0);
        Grow(ref _layouts, p + 1);
        _layouts[p] = layout;
        AllocateWindows(p, windows);
        // The allocator may have gone past the array's end, so it grows before the clear, which
        // wipes what an earlier owner left in reused buckets.
        Grow(ref _buckets, _bucketAllocator.HighWaterMark);
        Array.Clear(_buckets, layout.FirstBucket, count);
        IsDirty = true;
    }

    /// <summary>Every prototype then needs <see cref="AllocateWindows"/>.</summary>
    public void FreeAllWindows() => _visibilityAllocator.Clear();

    public void AllocateWindows(int p, WindowSizes windows)
    {
        // The former stretch isn't given back here, so it must have been freed already or never
        // reserved.
        var size = _layouts[p].SizeFor(windows);
        _layouts[p] = _layouts[p] with { VisBase = _visibilityAllocator.Allocate(size), VisSize = size };
        IsDirty = true;
    }

    public void FreeLayout(int p)
    {
        if (p >= _layouts.Length)
            return;
        _bucketAllocator.Free(_layouts[p].FirstBucket, _layouts[p].BucketCount);
        _visibilityAllocator.Free(_layouts[p].VisBase, _layouts[p].VisSize);
        _layouts[p] = default;
    }

    /// <summary>Makes room for larger windows without moving anything, if what follows is free.</summary>
    public bool TryWiden(int p, WindowSizes windows)
    {
        ref var layout = ref _layouts[p];
        var size = layout.SizeFor(windows);
        if (!_visibilityAllocator.TryExtend(layout.VisBase, layout.VisSize, size))
            return false;
        // The size never shrinks, so FreeLayout later returns all that was reserved. Bucket
        // offsets stay as they were until WriteWindows.
        layout = layout with { VisSize = Math.Max(size, layout.VisSize) };
        return true;
    }

    /// <summary>Gives each bucket its window, one after the other, and tells the prototype's commands.</summary>
    public void WriteWindows(int p, WindowSizes windows)
    {
        var layout = _layouts[p];
        var offset = layout.VisBase;
        for (var i = 0; i < layout.BucketCount; i++)
        {
            // From a base of 500, two normal windows of 100 and two mirrored ones of 20 begin at
            // 500, 600, 700 and 720.
            var size = i < layout.NormalBuckets ? windows.Normal : windows.Mirrored;
            _buckets[layout.FirstBucket + i] = new(offset, 0, size);
            offset += size;
        }
        // Commands hold a copy of their bucket's offset, which would otherwise still point to the
        // old window.
        foreach (var command in CommandsOf(p))
            _commands[command].VisibleOffset = _buckets[_toBucket[command]].bufferOffset;
        IsDirty = true;
    }
}
