namespace Quarnby;

/// <summary>For a button that destroys something: the first tap arms it, and only a second one soon after counts.</summary>
internal sealed class SecondTap
{
    private const float ArmSeconds = 3;

    private double _armedUntil;

    public bool IsArmed { get; private set; }

    /// <summary>True for the tap that counts.</summary>
    public bool Tap()
    {
        IsArmed = !IsArmed;
        _armedUntil = Time.RealNow + ArmSeconds;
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
