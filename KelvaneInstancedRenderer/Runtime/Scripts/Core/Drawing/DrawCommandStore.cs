/*
 * Keeps indirect commands in parallel arrays, divided into contiguous ranges with spare room, one
 * range for each key. FindOrCreateRange reserves a range at the end, AddCommand appends to it, and
 * RemoveCommands closes the gaps. Commands change their index when a range grows or loses one, so
 * Move also corrects the prototype's list of indices. A prototype's buckets must be laid out
 * before its commands are added, since each command copies its bucket's offset. Publish then fixes
 * the counts that bound the templates and uploads the map from commands to buckets.
 */
namespace Quarnby;

/// <summary>
/// What doesn't change from view to view, for cameras or for shadows: buckets, the commands that draw them, their arguments and
/// their ranges. Prototypes come and go one at a time; <see cref="Publish"/> makes the result known to the views.
/// </summary>
public sealed partial class DrawCommandStore(string mapName, bool receivesShadows) : IDisposable
{
    public const int ArgumentWords = 5,
        kIndirectArgsStride = ArgumentWords * sizeof(int);
    private const int FirstRangeCapacity = 32;

    private readonly Dictionary<ulong, RangeSegment> _rangeMap = [];
    /// <summary>
    /// In the order of their begin, which GrowRange relies on to find the ranges that come later.
    /// </summary>
    private readonly List<RangeSegment> _ranges = [];
    /// <summary>
    /// The same ranges in the order of RangeKeyComparer, which is the order they are published in.
    /// </summary>
    private readonly List<RangeSegment> _sortedRanges = [];
    /// <summary>
    /// For each prototype, the indices of its commands in the arrays below, in no particular order.
    /// </summary>
    private readonly List<List<int>> _protoCommands = [];
    private readonly List<DrawRange> _rangeTemplate = [];
    private IndirectCommand[] _commands = [];
    private Arguments[] _arguments = [];
    private ShadowCommandFilterInfo[] _filters = [];
    private int[] _toBucket = [];

    /// <summary>The capacities of all ranges together.</summary>
    private int _reserved;

    /// <summary>The five words of an indirect draw.</summary>
    public readonly record struct Arguments(int IndexCount, int InstanceCount, int FirstIndex, int BaseVertex, int FirstInstance);

    /// <summary>It changed since it was last published.</summary>
    public bool IsDirty { get; private set; }
    /// <summary>
    /// Leaves out spare room, unlike CommandCount: a single range of 32 with 3 commands gives 3
    /// here and 32 there.
    /// </summary>
    public int ActiveCommandCount => _ranges.Sum(static range => range.count);

    // As they were last published.
    public int BucketCount { get; private set; }
    public int CommandCount { get; private set; }
    public int MaxVisibleInstances { get; private set; } = 1;
    public GraphicsBuffer? ArgsToBucket { get; private set; }
    public IReadOnlyList<DrawRange> RangeTemplate => _rangeTemplate;
    public ReadOnlySpan<DrawBucket> BucketTemplate => _buckets.AsSpan(0, BucketCount);
    public ReadOnlySpan<Arguments> ArgumentTemplate => _arguments.AsSpan(0, CommandCount);
    public ReadOnlySpan<IndirectCommand> CommandTemplate => _commands.AsSpan(0, CommandCount);
    public ReadOnlySpan<ShadowCommandFilterInfo> FilterInfo => _filters.AsSpan(0, CommandCount);

    public RangeSegment FindOrCreateRange(ulong key, RenderSignature proto, ShadowMode shadows)
    {
        if (_rangeMap.TryGetValue(key, out var range))
            return range;
        _rangeMap[key] = range = new()
        {
            begin = _reserved,
            capacity = FirstRangeCapacity,
            layer = proto.layer,
            renderingLayerMask = proto.renderingLayerMask,
            motionMode = proto.motionVectorMode,
            shadowCastingMode = shadows,
        };
        _ranges.Add(range);
        // A search that finds nothing returns the complement of the place to insert at, and ~
        // turns it back. Two ranges must therefore never compare as equal, or the index would be
        // negative.
        _sortedRanges.Insert(~_sortedRanges.BinarySearch(range, RangeKeyComparer.Instance), range);
        Reserve(FirstRangeCapacity);
        return range;
    }

    public void AddCommand(RangeSegment range, IndirectCommand command, MeshPart part, int bucket, ShadowCommandFilterInfo filter)
    {
        if (range.count == range.capacity)
            GrowRange(range);
        var index = range.begin + range.count++;
        // The byte offset follows from the index: command 3 has its arguments at byte 60. Move has
        // to work it out anew for the same reason.
        _commands[index] = command with
        {
            VisibleOffset = _buckets[bucket].bufferOffset,
            ArgumentsByteOffset = index * kIndirectArgsStride,
        };
        _arguments[index] = new(part.IndexCount, 0, part.FirstIndex, 0, 0);
        _filters[index] = filter;
        _toBucket[index] = bucket;
        CommandsOf(filter.protoIndex).Add(index);
        IsDirty = true;
    }

    public void RemoveCommands(int p)
    {
        var commands = CommandsOf(p);
        // SwapBack can move another command of this prototype into the freed index, so that index
        // is briefly listed twice. Removing by position, from the end, drops the right entry.
        for (var i = commands.Count - 1; i >= 0; i--)
        {
            SwapBack(commands[i]);
            commands.RemoveAt(i);
        }
        IsDirty = true;
    }

    public void SetBatch(int p, int batch)
    {
        foreach (var command in CommandsOf(p))
            _commands[command].Batch = batch;
    }

    public void Publish()
    {
        // At least one bucket and one instance are reported, so that an empty store still gives
        // usable sizes. Growing the array below keeps BucketTemplate within bounds in that case.
        BucketCount = Math.Max(1, _bucketAllocator.HighWaterMark);
        MaxVisibleInstances = Math.Max(1, _visibilityAllocator.HighWaterMark);
        // Spare room counts too, because ranges refer to commands by their index in the whole
        // array.
        CommandCount = _reserved;
        Grow(ref _buckets, BucketCount);
        BuildRangeTemplate();
        UploadArgsToBucket();
        IsDirty = false;
    }

    /// <summary>The arrays keep their room.</summary>
    public void Clear()
    {
        _bucketAllocator.Clear();
        _visibilityAllocator.Clear();
        Array.Clear(_layouts);
        _rangeMap.Clear();
        _ranges.Clear();
        _sortedRanges.Clear();
        _protoCommands.Clear();
        _reserved = 0;
        IsDirty = true;
    }

    /// <summary>Leaves it empty, with nothing published. It can be filled again.</summary>
    public void Dispose()
    {
        Clear();
        ArgsToBucket?.Dispose();
        ArgsToBucket = null;
        _rangeTemplate.Clear();
        BucketCount = 0;
        CommandCount = 0;
        MaxVisibleInstances = 1;
        // Clear has just set this, but an empty store has nothing to publish.
        IsDirty = false;
    }

    private List<int> CommandsOf(int p)
    {
        // Lists are made on demand, so a prototype without commands gets an empty one.
        while (_protoCommands.Count <= p)
            _protoCommands.Add([]);
        return _protoCommands[p];
    }

    /// <summary>The last command of the range fills the gap.</summary>
    private void SwapBack(int command)
    {
        foreach (var range in _ranges)
        {
            if (command < range.begin || command >= range.begin + range.count)
                continue;
            // In a range that begins at 32 with 5 commands, removing 33 moves 36 into its place
            // and leaves 4.
            var last = range.begin + --range.count;
            if (last != command)
                Move(last, command);
            // CommandTemplate spans spare room as well, so the vacated place is emptied.
            _commands[last] = default;
            return;
        }
    }

    /// <summary>All later ranges move up.</summary>
    private void GrowRange(RangeSegment range)
    {
        // A range of 32 grows to 48, one of 100 to 125.
        var more = Math.Max(16, range.capacity / 4);
        Reserve(more);
        // Working from the last range down, and from each range's last command down, means a
        // target's former command has already moved. The other way round, commands would be
        // overwritten and the lists would hold an index twice.
        for (var r = _ranges.Count - 1; _ranges[r] != range; r--)
        {
            var later = _ranges[r];
            for (var command = later.begin + later.count - 1; command >= later.begin; command--)
                Move(command, command + more);
            later.begin += more;
        }
        range.capacity += more;
    }

    private void Move(int from, int to)
    {
        _commands[to] = _commands[from] with { ArgumentsByteOffset = to * kIndirectArgsStride };
        _arguments[to] = _arguments[from];
        _filters[to] = _filters[from];
        _toBucket[to] = _toBucket[from];
        // The filter tells whose list holds the old index. It must be there, as IndexOf would
        // otherwise give −1.
        var listed = CommandsOf(_filters[to].protoIndex);
        listed[listed.IndexOf(from)] = to;
    }

    private void Reserve(int commands)
    {
        _reserved += commands;
        Grow(ref _commands, _reserved);
        Grow(ref _arguments, _reserved);
        Grow(ref _filters, _reserved);
        Grow(ref _toBucket, _reserved);
    }

    private void BuildRangeTemplate()
    {
        // Empty ranges are passed over but keep their room for later commands.
        _rangeTemplate.Clear();
        foreach (var r in _sortedRanges)
            if (r.count > 0)
                _rangeTemplate.Add(
                    new(r.begin, r.count, r.layer, r.renderingLayerMask, r.motionMode, r.shadowCastingMode, receivesShadows)
                );
    }

    private void UploadArgsToBucket()
    {
        // The buffer is replaced only when too small, and never has fewer than one element.
        if (ArgsToBucket is null || ArgsToBucket.Count < CommandCount)
        {
            ArgsToBucket?.Dispose();
            ArgsToBucket = new(Math.Max(1, CommandCount), sizeof(int), mapName);
        }
        ArgsToBucket.Write<int>(0, _toBucket.AsSpan(0, CommandCount));
    }

    private static void Grow<T>(ref T[] array, int needed)
    {
        // At least doubles, and starts at 64: a need of 65 turns 64 into 128, a need of 300 gives
        // 300.
        if (array.Length < needed)
            Array.Resize(ref array, Math.Max(needed, Math.Max(64, array.Length * 2)));
    }
}
