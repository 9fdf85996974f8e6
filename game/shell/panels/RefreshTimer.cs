namespace Quarnby;

/// <summary>Counts real time, so that a display keeps its pace in a paused game.</summary>
internal struct RefreshTimer
{
    private float _seconds;

    /// <summary>Ask once a frame.</summary>
    public bool IsDue(float interval)
    {
        _seconds += Time.RealDelta;
        if (_seconds < interval)
            return false;
        _seconds = 0;
        return true;
    }
}
