namespace Quarnby;

/// <summary>What the durations of the last frames say.</summary>
/// <param name="windowSeconds">How far back it looks.</param>
public sealed class FrameStats(float windowSeconds)
{
    private const float SlowestShare = 0.01f;

    private readonly Queue<float> _dt = new();
    private double _dtSum;
    private float[] _sortBuf = [];

    public readonly record struct Summary(float MsAvg, float MsWorst, float Fps1Low, int HitchCount);

    public float Fps => _dtSum > 0 ? (float)(_dt.Count / _dtSum) : 0;

    public void Add(float seconds)
    {
        _dt.Enqueue(seconds);
        _dtSum += seconds;
        while (_dt.Count > 2 && _dtSum - _dt.Peek() >= windowSeconds)
            _dtSum -= _dt.Dequeue();
    }

    public void Clear()
    {
        _dt.Clear();
        _dtSum = 0;
    }

    /// <summary>Sorts all durations, so it isn't for every frame.</summary>
    public Summary ComputeFpsStats(float hitchThresholdMs)
    {
        if (_dt.Count == 0)
            return default;
        if (_sortBuf.Length < _dt.Count)
            _sortBuf = new float[BitOperations.RoundUpToPowerOf2((uint)_dt.Count)];
        _dt.CopyTo(_sortBuf, 0);
        var sorted = _sortBuf.AsSpan(0, _dt.Count);
        sorted.Sort();
        var hitches = 0;
        foreach (var seconds in sorted)
            if (seconds >= hitchThresholdMs / 1000)
                hitches++;
        return new((float)(_dtSum / sorted.Length * 1000), sorted[^1] * 1000, LowOf(sorted), hitches);
    }

    /// <summary>The rate of the frame with which the longest ones fill a hundredth of the time.</summary>
    private float LowOf(ReadOnlySpan<float> sorted)
    {
        var at = sorted.Length - 1;
        for (var sum = sorted[at]; sum < _dtSum * SlowestShare && at > 0; sum += sorted[at])
            at--;
        return sorted[at] > 0 ? 1 / sorted[at] : 0;
    }
}
