using System.Runtime.CompilerServices;

namespace Quarnby;

/// <summary>
/// Entries that wait for a kernel to carry each to its target in a large buffer. The kernel's threads run in no order, so an area
/// holds at most one entry for a target. Its arrays and buffers are made at first use.
/// </summary>
internal sealed class StagingArea<T>(int capacity, string name, string? targetsName = null) : IDisposable
    where T : unmanaged
{
    private T[] _entries = [];
    private int[] _targets = [];

    // Never cleared: a place counts only while the entry there names the same target.
    private int[] _placeOfTarget = [];
    private GraphicsBuffer? _entryBuffer,
        _targetBuffer;

    public int Count { get; private set; }
    public int Room => capacity - Count;
    public Span<T> Entries => _entries.AsSpan(0, Count);
    public Span<int> Targets => _targets.AsSpan(0, Count);

    public bool HasRoomFor(int target) => Room > 0 || PlaceOf(target) >= 0;

    /// <summary>The entry that <see cref="For"/> has given the target, or a new and empty one.</summary>
    public ref T For(int target)
    {
        if (PlaceOf(target) is >= 0 and var known)
            return ref _entries[known];
        if (target >= _placeOfTarget.Length)
            Array.Resize(ref _placeOfTarget, (int)BitOperations.RoundUpToPowerOf2((uint)target + 1));
        var place = _placeOfTarget[target] = Reserve(1);
        (_entries[place], _targets[place]) = (default, target);
        return ref _entries[place];
    }

    /// <summary>The first of some entries for the caller to fill, who knows that their targets have none yet.</summary>
    public int Reserve(int count)
    {
        if (_entries.Length == 0)
            (_entries, _targets) = (new T[capacity], new int[capacity]);
        Count += count;
        return Count - count;
    }

    public GraphicsBuffer SendEntries()
    {
        _entryBuffer ??= new(capacity, Unsafe.SizeOf<T>(), name);
        _entryBuffer.Write<T>(0, Entries);
        return _entryBuffer;
    }

    public GraphicsBuffer SendTargets()
    {
        _targetBuffer ??= new(capacity, sizeof(int), targetsName ?? name);
        _targetBuffer.Write<int>(0, Targets);
        return _targetBuffer;
    }

    public void Clear() => Count = 0;

    /// <summary>It can be used again afterwards.</summary>
    public void Dispose()
    {
        Clear();
        _entryBuffer?.Dispose();
        _targetBuffer?.Dispose();
        _entryBuffer = _targetBuffer = null;
        _entries = [];
        _targets = [];
        _placeOfTarget = [];
    }

    private int PlaceOf(int target) =>
        target < _placeOfTarget.Length && _placeOfTarget[target] is var place && place < Count && _targets[place] == target ? place : -1;
}
