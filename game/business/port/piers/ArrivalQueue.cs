namespace Quarnby;

/// <summary>The points from which the next packs of a pad or a stack come flying. When it is full, the oldest is forgotten.</summary>
public sealed class ArrivalQueue(int capacity)
{
    private readonly Queue<(Vector3 From, double At)> _points = new(capacity);

    public int Count => _points.Count;

    public void Add(Vector3 from)
    {
        if (_points.Count == capacity)
            _points.Dequeue();
        _points.Enqueue((from, Time.RealNow));
    }

    /// <summary>Forgets those that are older than so many real seconds.</summary>
    public bool HasFresh(float lifetime)
    {
        while (_points.TryPeek(out var oldest) && Time.RealNow - oldest.At > lifetime)
            _points.Dequeue();
        return _points.Count > 0;
    }

    public bool TryTake(float lifetime, out Vector3 from)
    {
        var isThere = HasFresh(lifetime);
        from = isThere ? _points.Dequeue().From : default;
        return isThere;
    }

    public void Clear() => _points.Clear();
}
