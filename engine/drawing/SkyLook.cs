namespace Quarnby.Engine;

/// <summary>How sky, air and picture look at a time of day. Light amounts are linear.</summary>
public readonly record struct SkyLook
{
    internal Vector3 Zenith { get; init; }

    /// <summary>What the fog's colour is multiplied with at the horizon.</summary>
    internal Vector3 HorizonTint { get; init; }

    /// <summary>Around the sun or moon.</summary>
    internal Vector3 Glow { get; init; }
    internal Vector3 CloudLit { get; init; }
    internal Vector3 CloudShade { get; init; }

    /// <summary>How soon the horizon's colour gives way to that of the zenith.</summary>
    internal float Curve { get; init; }
    internal float Exposure { get; init; }

    /// <summary>For a metre of air.</summary>
    internal float Haze { get; init; }

    /// <summary>How far eyes take the sun's colour for white: 0 not at all, 1 wholly.</summary>
    internal float WhiteBalance { get; init; }

    /// <summary>What the light is multiplied with that the ground throws back on walls.</summary>
    internal Vector3 Bounce { get; init; }
    internal float Bloom { get; init; }
    internal float Saturation { get; init; }
    internal Vector3 ShadowTint { get; init; }
    internal Vector3 HighlightTint { get; init; }

    internal static readonly SkyLook Noon = new()
    {
        Zenith = Color.Hex("#1A60D2").Linear * 1.45f,
        HorizonTint = new(0.9f, 1.05f, 1.25f),
        Glow = Color.Hex("#FFEDCC").Linear * 0.4f,
        CloudLit = Color.Hex("#FFFAF0").Linear * 3.6f,
        CloudShade = Color.Hex("#A8C2E6").Linear * 1.7f,
        Curve = 3.6f,
        Exposure = 0.62f,
        Haze = 0.00085f,
        WhiteBalance = 0.5f,
        Bounce = new(2.7f, 2.15f, 1.5f),
        Bloom = 0.7f,
        Saturation = 1.14f,
        ShadowTint = new(0.97f, 0.99f, 1.04f),
        HighlightTint = new(1.015f, 1, 0.985f),
    };

    internal static readonly SkyLook Dusk = new()
    {
        Zenith = Color.Hex("#4D6BAD").Linear * 0.75f,
        HorizonTint = new(0.75f),
        Glow = Color.Hex("#FF9942").Linear * 1.65f,
        CloudLit = Color.Hex("#FFCC9E").Linear * 1.15f,
        CloudShade = Color.Hex("#A88599").Linear * 0.72f,
        Curve = 3.6f,
        Exposure = 0.93f,
        Haze = 0.002f,
        WhiteBalance = 0.15f,
        Bounce = new(2.4f, 1.9f, 1.5f),
        Bloom = 1,
        Saturation = 1.06f,
        ShadowTint = new(0.97f, 0.97f, 1.05f),
        HighlightTint = new(1.03f, 1, 0.95f),
    };

    internal static readonly SkyLook Night = new()
    {
        Zenith = Color.Hex("#121C38").Linear,
        HorizonTint = Vector3.One,
        Glow = Color.Hex("#4D618C").Linear * 0.5f,
        CloudLit = Color.Hex("#334266").Linear * 0.8f,
        CloudShade = Color.Hex("#1C2645").Linear * 0.8f,
        Curve = 3.2f,
        Exposure = 0.95f,
        Haze = 0.0028f,
        Bounce = Vector3.One,
        Bloom = 1,
        Saturation = 1.08f,
        ShadowTint = new(0.96f, 0.98f, 1.06f),
        HighlightTint = Vector3.One,
    };

    /// <summary>Day from 8 to 16, dusk around 6.25 and 18.5, night from 21 to 5, and what lies between.</summary>
    internal static SkyLook At(float hour) => Mix(Mix(Dusk, Noon, DayShare(hour)), Night, NightShare(hour));

    internal static float DayShare(float hour) => Math.Min(Maths.SmoothStep(6.25f, 7.75f, hour), 1 - Maths.SmoothStep(16.5f, 18.25f, hour));

    internal static float NightShare(float hour) => 1 - Math.Min(Maths.SmoothStep(5, 6, hour), 1 - Maths.SmoothStep(19.5f, 21, hour));

    internal static SkyLook Mix(in SkyLook a, in SkyLook b, float share) =>
        new()
        {
            Zenith = Vector3.Lerp(a.Zenith, b.Zenith, share),
            HorizonTint = Vector3.Lerp(a.HorizonTint, b.HorizonTint, share),
            Glow = Vector3.Lerp(a.Glow, b.Glow, share),
            CloudLit = Vector3.Lerp(a.CloudLit, b.CloudLit, share),
            CloudShade = Vector3.Lerp(a.CloudShade, b.CloudShade, share),
            Curve = Maths.Lerp(a.Curve, b.Curve, share),
            Exposure = Maths.Lerp(a.Exposure, b.Exposure, share),
            Haze = Maths.Lerp(a.Haze, b.Haze, share),
            WhiteBalance = Maths.Lerp(a.WhiteBalance, b.WhiteBalance, share),
            Bounce = Vector3.Lerp(a.Bounce, b.Bounce, share),
            Bloom = Maths.Lerp(a.Bloom, b.Bloom, share),
            Saturation = Maths.Lerp(a.Saturation, b.Saturation, share),
            ShadowTint = Vector3.Lerp(a.ShadowTint, b.ShadowTint, share),
            HighlightTint = Vector3.Lerp(a.HighlightTint, b.HighlightTint, share),
        };
}
