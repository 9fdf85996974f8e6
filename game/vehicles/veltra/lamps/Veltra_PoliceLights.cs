namespace Quarnby;

/// <summary>A light bar whose two halves flash in turns, a second each.</summary>
public sealed class Veltra_PoliceLights : Component
{
    public enum SirenMode
    {
        Off,
        On,
    }

    public SirenMode sirenMode;
    public LampSource[] redLights = [],
        blueLights = [];

    protected override void Frame()
    {
        var flash = sirenMode == SirenMode.On && (long)(Time.Now * 20) % 3 == 0 ? 1 : 0;
        var isRedsTurn = (long)Time.Now % 2 == 0;
        Shine(redLights, isRedsTurn ? flash : 0);
        if (!isRedsTurn || sirenMode == SirenMode.Off)
            Shine(blueLights, flash);
    }

    public void SetSiren(bool state) => sirenMode = state ? SirenMode.On : SirenMode.Off;

    private static void Shine(LampSource[] lamps, float strength)
    {
        foreach (var lamp in lamps)
            lamp.Strength = strength;
    }
}
