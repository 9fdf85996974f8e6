namespace Quarnby.Server;

/// <summary>How much of a <see cref="Rate"/> somebody has used, kept as the time at which all of it will be earned back.</summary>
internal struct Allowance
{
    private DateTime _wholeAt;

    public readonly bool IsWhole(DateTime now) => _wholeAt <= now;

    public bool TryTake(Rate rate, DateTime now, int count = 1)
    {
        var longestWait = rate.Interval * rate.Burst;
        // Farther ahead it lies only after the host's clock was set back.
        var earnedAt = IsWhole(now) || _wholeAt - now > longestWait ? now : _wholeAt;
        var wholeAt = earnedAt + rate.Interval * count;
        if (wholeAt - now > longestWait)
            return false;
        _wholeAt = wholeAt;
        return true;
    }
}
