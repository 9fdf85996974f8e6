namespace Quarnby.Engine;

/// <summary>
/// Everything that lights the world. The game sets sun, ambient light and fog as it knows them; the hour brings the rest of
/// the look. <see cref="SetHour"/> does all of it, for pictures and scenes without a clock.
/// </summary>
public static class Daylight
{
    private static readonly Vector3 Brightness = new(0.3f, 0.5f, 0.2f);

    /// <summary>The way the light of the sun or moon travels.</summary>
    public static Vector3 SunDirection { get; set; }
    public static Color SunColor { get; set; }
    public static float SunIntensity { get; set; }
    public static float ShadowStrength { get; set; }

    /// <summary>Light from above and from below.</summary>
    public static Color SkyAmbient { get; set; }
    public static Color GroundAmbient { get; set; }

    public static Color FogColor { get; set; }

    /// <summary>0 clear air, 1 the usual haze of the hour.</summary>
    public static float Haze { get; set; }

    /// <summary>Share of mirrored light.</summary>
    public static float Reflections { get; set; }

    /// <summary>How far lamps and windows are lit that have no switch of their own.</summary>
    public static float Lamps { get; set; }

    /// <summary>Metres a second and direction that grass, leaves and clouds follow.</summary>
    public static Vector2 Wind { get; set; }

    public static Gusts Gusts { get; set; }

    /// <summary>Time of day, 0 to 24: drives sky, clouds, haze, exposure and tint.</summary>
    public static float Hour { get; set; }

    /// <summary>Sky, clouds, haze and tint; none follows the hour.</summary>
    public static SkyLook? Look { get; set; }

    static Daylight() => Reset();

    /// <summary>The whole light of an hour on a clear day.</summary>
    public static void SetHour(float hour)
    {
        Hour = hour = ((hour % 24) + 24) % 24;
        var isDay = hour is >= 6 and <= 19.5f;
        var progress = isDay ? (hour - 6) / 13.5f : ((hour - 19.5f + 24) % 24) / 10.5f;
        var (highest, azimuth) = isDay ? (65f, -30f) : (50f, 20f);
        SunDirection = Vector3.Transform(
            Vector3.UnitZ,
            Matrix4x4.CreateRotationX(progress * MathF.PI)
                * Matrix4x4.CreateRotationZ((90 - highest) * Maths.ToRadians)
                * Matrix4x4.CreateRotationY(azimuth * Maths.ToRadians)
        );
        var rise = Maths.SmoothStep(0, 8, MathF.Asin(Math.Clamp(-SunDirection.Y, 0, 1)) * Maths.ToDegrees);
        (SunIntensity, ShadowStrength) = isDay
            ? (Ramp(hour, (6, 0.35f), (7.5f, 0.8f), (12.75f, 0.95f), (17.5f, 0.85f), (19, 0.7f)) * rise, 1)
            : (0.35f * rise, 0.6f);
        SunColor = isDay
            ? Blend(
                hour,
                (6, new(1, 0.55f, 0.25f)),
                (7.5f, new(1, 0.85f, 0.65f)),
                (12.75f, new(1, 0.96f, 0.88f)),
                (17, new(1, 0.85f, 0.62f)),
                (19, new(1, 0.62f, 0.35f))
            )
            : new(0.62f, 0.72f, 1);
        SkyAmbient = Blend(
            hour,
            (5, new(0.2f, 0.24f, 0.34f)),
            (6, new(0.45f, 0.36f, 0.34f)),
            (8, new(0.48f, 0.55f, 0.66f)),
            (12.75f, new(0.44f, 0.52f, 0.64f)),
            (17.5f, new(0.48f, 0.45f, 0.42f)),
            (19.5f, new(0.4f, 0.28f, 0.3f)),
            (21, new(0.2f, 0.24f, 0.34f))
        );
        GroundAmbient = SkyAmbient * 0.5f;
        FogColor = Blend(
            hour,
            (5, new(0.06f, 0.08f, 0.13f)),
            (6, new(0.55f, 0.38f, 0.28f)),
            (8, new(0.66f, 0.7f, 0.78f)),
            (12.75f, new(0.7f, 0.76f, 0.85f)),
            (17.5f, new(0.72f, 0.6f, 0.45f)),
            (19.5f, new(0.55f, 0.3f, 0.22f)),
            (21, new(0.06f, 0.08f, 0.13f))
        );
        Lamps = 1 - Math.Min(Maths.SmoothStep(5.5f, 6.5f, hour), 1 - Maths.SmoothStep(18.75f, 19.5f, hour));
        Reflections = Maths.Lerp(1, 0.25f, Lamps);
        Haze = 1;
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
        // Fog colours fall a hundredfold from dusk to night: only a factor that grows as steeply keeps the sky from flaring up between.
        var day = new Vector3(1.55f, 1.75f, 1.85f) * (1 + (0.75f * twilight)) * look.HorizonTint;
        var dark = new Vector3(16, 16, 15);
        data.Horizon = new(FogColor.Linear * new Vector3(Steep(day.X, dark.X), Steep(day.Y, dark.Y), Steep(day.Z, dark.Z)), look.Curve);
        data.Zenith = new(look.Zenith, night);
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

    private static float Ramp(float at, params ReadOnlySpan<(float Hour, float Value)> keys)
    {
        for (var i = 1; i < keys.Length; i++)
            if (at < keys[i].Hour)
                return Maths.Lerp(keys[i - 1].Value, keys[i].Value, Maths.InverseLerp(keys[i - 1].Hour, keys[i].Hour, at));
        return keys[^1].Value;
    }

    private static Color Blend(float at, params ReadOnlySpan<(float Hour, Color Value)> keys)
    {
        for (var i = 1; i < keys.Length; i++)
            if (at < keys[i].Hour)
                return Color.Lerp(keys[i - 1].Value, keys[i].Value, Maths.InverseLerp(keys[i - 1].Hour, keys[i].Hour, at));
        return keys[^1].Value;
    }

    /// <summary>Noon on a clear day.</summary>
    public static void Reset()
    {
        Look = null;
        SetHour(12.75f);
        Wind = new(1.5f, 0.6f);
        Gusts = Gusts.Usual;
    }
}
