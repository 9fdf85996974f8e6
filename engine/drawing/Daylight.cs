namespace Quarnby.Engine;

/// <summary>
/// Everything that lights the world. The game sets sun, ambient light and fog as it knows them; the hour brings the rest of
/// the look. <see cref="SetHour"/> does all of it, for pictures and scenes without a clock.
/// </summary>
public static class Daylight
{
    private static readonly Vector3 Brightness = new(0.3f, 0.5f, 0.2f);
    private static readonly DayCycle ClearDay = new();

    /// <summary>The way the light of the sun or moon travels.</summary>
    public static Vector3 SunDirection { get; set; }
    internal static Color SunColor { get; set; }
    public static float SunIntensity { get; set; }
    internal static float ShadowStrength { get; set; }

    /// <summary><see cref="SkyAmbient"/> comes from all sides, and is as bright at any hour: a room's light.</summary>
    public static bool IsAmbientFlat { get; set; }

    /// <summary>What the sky of the hour is multiplied with, and how much higher than usual the horizon's colour reaches.</summary>
    internal static Vector3 SkyTint { get; set; }
    internal static float Atmosphere { get; set; }

    /// <summary>Light from above and from below.</summary>
    public static Color SkyAmbient { get; set; }
    internal static Color GroundAmbient { get; set; }

    internal static Color FogColor { get; set; }

    /// <summary>0 clear air, 1 the usual haze of the hour.</summary>
    public static float Haze { get; set; }

    /// <summary>Share of mirrored light.</summary>
    internal static float Reflections { get; set; }

    /// <summary>How far lamps and windows are lit that have no switch of their own.</summary>
    public static float Lamps { get; set; }

    /// <summary>Metres a second and direction that grass, leaves and clouds follow.</summary>
    public static Vector2 Wind { get; set; }

    public static Gusts Gusts { get; set; }

    /// <summary>Time of day, 0 to 24: drives sky, clouds, haze, exposure and tint.</summary>
    public static float Hour { get; internal set; }

    /// <summary>Sky, clouds, haze and tint; none follows the hour.</summary>
    public static SkyLook? Look { get; set; }

    static Daylight() => Reset();

    /// <summary>The whole light of an hour on a clear day.</summary>
    public static void SetHour(float hour)
    {
        hour = ((hour % 24) + 24) % 24;
        ClearDay.Apply(hour / 24);
        Lamps = 1 - Math.Min(Maths.SmoothStep(5.5f, 6.5f, hour), 1 - Maths.SmoothStep(18.75f, 19.5f, hour));
    }

    /// <summary>What the shaders need, worked out once a view.</summary>
    internal static void Fill(ref ViewData data)
    {
        var look = Look ?? SkyLook.At(Hour);
        var toSun = -Vector3.Normalize(SunDirection);
        var elevation = MathF.Asin(Math.Clamp(toSun.Y, -1, 1)) * Maths.ToDegrees;
        var low = 1 - Maths.InverseLerp(10, 40, elevation);
        // By day a low sun leaves the shadows deep.
        var twilight = low * (1 - (0.8f * SkyLook.DayShare(Hour)));
        var isNight = Hour is < 6 or > 19.5f;
        var night = SkyLook.NightShare(Hour);
        data.Sun = new(toSun, Math.Max(0, toSun.Y));
        // Eyes get used to a high sun: the ground never grows brighter than under one at 37 degrees.
        var adapted = MathF.Min(3.4f + (3.8f * low), 3.4f * 0.6f / Math.Max(0.01f, toSun.Y));
        var sun = Vector3.Lerp(SunColor.Linear, new(Vector3.Dot(SunColor.Linear, Brightness)), look.WhiteBalance);
        data.SunLight = new(sun * (SunIntensity * (isNight ? 1.8f : adapted)), ShadowStrength);
        var above = SkyAmbient.Linear * Vector3.Lerp(new Vector3(1.9f, 2.15f, 2.5f) * (1 + (0.6f * twilight)), new(1.8f, 2, 2.4f), night);
        // Dark grey things, roads above all, would turn navy blue in the shade.
        data.SkyAmbient = new(Vector3.Lerp(above, new(Vector3.Dot(above, Brightness)), 0.35f), look.Exposure);
        var below = GroundAmbient.Linear * Vector3.Lerp(new(5.4f, 4.4f, 3.4f), new(3.2f, 2.6f, 2), night);
        data.GroundAmbient = new(below * look.Bounce, look.Haze * Haze);
        if (IsAmbientFlat)
        {
            var even = SkyAmbient.Linear * (2 * SkyLook.Noon.Exposure / look.Exposure);
            data.SkyAmbient = new(even, look.Exposure);
            data.GroundAmbient = new(even, look.Haze * Haze);
        }
        // Fog colours fall a hundredfold from dusk to night: only a factor that grows as steeply keeps the sky from flaring up between.
        var day = new Vector3(1.55f, 1.75f, 1.85f) * (1 + (0.75f * twilight)) * look.HorizonTint;
        var dark = new Vector3(16, 16, 15);
        data.Horizon = new(
            FogColor.Linear * new Vector3(Steep(day.X, dark.X), Steep(day.Y, dark.Y), Steep(day.Z, dark.Z)),
            look.Curve / Math.Max(0.01f, Atmosphere)
        );
        data.Zenith = new(look.Zenith * SkyTint, night);
        data.Glow = new(look.Glow, Reflections);
        // Between sun and night nothing shines on the clouds.
        var cloudLight = Math.Max(night, isNight ? 0 : Maths.SmoothStep(0, 6, elevation));
        data.CloudLit = new(Vector3.Lerp(look.CloudShade * 1.2f, look.CloudLit, cloudLight), Lamps);
        data.CloudShade = new(look.CloudShade, look.Bloom);
        data.Wind = new(Wind, (float)(Time.Now % 3600), look.Saturation);
        data.Gusts = Gusts.Shares;
        data.ShadowTint = new(look.ShadowTint, 0);
        data.HighlightTint = new(look.HighlightTint, 0);

        float Steep(float a, float b) => a * MathF.Pow(b / a, night * night);
    }

    /// <summary>Noon on a clear day.</summary>
    [AtStart(StartStage.Clean)]
    public static void Reset()
    {
        Look = null;
        SetHour(12.75f);
        Wind = new(1.5f, 0.6f);
        Gusts = Gusts.Usual;
    }
}
