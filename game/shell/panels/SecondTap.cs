namespace Quarnby;

/// <summary>
/// For what can't be undone: the first tap asks, and only a second one soon after counts. The second half of a double press answers nothing.
/// </summary>
internal sealed class SecondTap
{
    private const float ArmSeconds = 3;

    private double _armedAt,
        _armedUntil;

    public bool IsArmed { get; private set; }

    /// <summary>True for the tap that counts.</summary>
    public bool Tap(float within = ArmSeconds)
    {
        if (IsArmed && Time.RealNow < _armedAt + DoublePress.Seconds)
            return false;
        IsArmed = !IsArmed || Time.RealNow >= _armedUntil;
        (_armedAt, _armedUntil) = (Time.RealNow, Time.RealNow + within);
        return !IsArmed;
    }

    public void Disarm() => IsArmed = false;

    /// <summary>Asked every frame; true once, when the second tap hasn't come.</summary>
    public bool Lapses()
    {
        if (!IsArmed || Time.RealNow < _armedUntil)
            return false;
        Disarm();
        return true;
    }
}
