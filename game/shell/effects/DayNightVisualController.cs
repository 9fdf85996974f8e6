namespace Quarnby;

/// <summary>Lets the light of the world follow its clock.</summary>
[Pending]
public sealed class DayNightVisualController : Component
{
    protected override void LateFrame()
    {
        if (GameTimeManager.Instance is { } time)
            Daylight.SetHour(time.DayFraction01 * 24);
    }
}
