namespace Quarnby;

/// <summary>How grass and leaves sway, everywhere.</summary>
public sealed class GlobalWindController : Component
{
    public float speed = Gusts.Usual.WindSpeed;
    public float worldFrequency = Gusts.Usual.WorldFrequency;
    public float bendAmount = Gusts.Usual.BendAmount;

    protected override void Frame() => Daylight.Gusts = new(speed, worldFrequency, bendAmount);
}
