namespace Quarnby.Server;

/// <summary>How much of a <see cref="Rate"/> somebody has used, kept as the time at which all of it will be earned back.</summary>
internal struct Allowance
{
    private DateTime _wholeAt;

    public readonly bool IsWhole(DateTime now) => _wholeAt <= now;

    public bool TryTake(Rate rate, DateTime now, int count = 1)
    {
        var wholeAt = (IsWhole(now) ? now : _wholeAt) + rate.Interval * count;
        if (wholeAt - now > rate.Interval * rate.Burst)
            return false;
        _wholeAt = wholeAt;
        return true;
    }
}
