namespace Quarnby;

/// <summary>The last times at which a guard went up or down: a hit is judged by the moment of its impact, which is past.</summary>
/// <param name="hasBegun">Whether what happened at the first time was so by the second.</param>
internal sealed class BlockHistory<TTime>(Func<TTime, TTime, bool> hasBegun)
{
    private const int BlockHistorySize = 8;

    private readonly List<(TTime At, bool IsUp)> _changes = new(BlockHistorySize);

    public bool? Newest => _changes.Count == 0 ? null : _changes[^1].IsUp;

    public void Record(TTime at, bool isUp)
    {
        if (_changes.Count == BlockHistorySize)
            _changes.RemoveAt(0);
        _changes.Add((at, isUp));
    }

    /// <summary>None for a time before all that is remembered.</summary>
    public bool? At(TTime time)
    {
        for (var i = _changes.Count - 1; i >= 0; i--)
            if (hasBegun(_changes[i].At, time))
                return _changes[i].IsUp;
        return null;
    }

    public void Clear() => _changes.Clear();
}
