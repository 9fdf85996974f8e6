/*
 * Holds the usual colours and strengths of light through a day, which DayCycle starts with and
 * falls back on. Colours and Values turn hours into shares of the day while the fields are set up.
 * Keys must stand in rising order, as ColorRamp stops at the first one later than the time asked
 * for. First and last keys agree, so nothing jumps at midnight.
 */
namespace Quarnby.Engine;

/// <summary>The light of a clear day, by the share of the day that has passed. The keys are written by the hour.</summary>
internal static class DayCurves
{
    internal static readonly ColorRamp DefaultSunColor = Colors(
        (0, 0.55f, 0.62f, 0.85f),
        (6, 1, 0.55f, 0.25f),
        (7.5f, 1, 0.85f, 0.65f),
        (12.75f, 1, 0.96f, 0.88f),
        (17, 1, 0.85f, 0.62f),
        (19, 1, 0.62f, 0.35f),
        (19.5f, 1, 0.42f, 0.2f),
        (21, 0.55f, 0.62f, 0.85f)
    );
    internal static readonly ColorRamp DefaultAmbient = Colors(
        (5, 0.2f, 0.24f, 0.34f),
        (6, 0.45f, 0.36f, 0.34f),
        (8, 0.48f, 0.55f, 0.66f),
        (12.75f, 0.44f, 0.52f, 0.64f),
        (17.5f, 0.48f, 0.45f, 0.42f),
        (19.5f, 0.4f, 0.28f, 0.3f),
        (21, 0.2f, 0.24f, 0.34f)
    );
    internal static readonly ColorRamp DefaultFogColor = Colors(
        (5, 0.06f, 0.08f, 0.13f),
        (6, 0.55f, 0.38f, 0.28f),
        (8, 0.66f, 0.7f, 0.78f),
        (12.75f, 0.7f, 0.76f, 0.85f),
        (17.5f, 0.72f, 0.6f, 0.45f),
        (19.5f, 0.55f, 0.3f, 0.22f),
        (21, 0.06f, 0.08f, 0.13f)
    );
    /// <summary>
    /// DayCycle divides its own tint by this one, channel by channel, so none may be zero.
    /// </summary>
    internal static readonly ColorRamp DefaultSkyTint = Colors(
        (5, 0.16f, 0.2f, 0.34f),
        (6, 0.5f, 0.38f, 0.32f),
        (8, 0.4f, 0.4f, 0.4f),
        (17, 0.42f, 0.4f, 0.36f),
        (19.5f, 0.5f, 0.32f, 0.26f),
        (20.5f, 0.22f, 0.2f, 0.34f),
        (21.5f, 0.16f, 0.2f, 0.34f)
    );
    /// <summary>
    /// Still 0.55 at 19.5, the usual sunset: there DayCycle's fade near the horizon takes the light
    /// away, not this curve.
    /// </summary>
    internal static readonly EasedCurve DefaultSunIntensity = Values(
        (5.5f, 0),
        (6, 0.35f),
        (7.5f, 0.8f),
        (12.75f, 0.95f),
        (17.5f, 0.85f),
        (19, 0.7f),
        (19.5f, 0.55f),
        (20, 0)
    );
    /// <summary>
    /// A divisor in DayCycle, as are exposure and atmosphere below, so values must stay above zero.
    /// An unchanged curve gives 1; a density of 0.002 at 12.75 gives a haze of 2.
    /// </summary>
    internal static readonly EasedCurve DefaultFogDensity = Values(
        (5, 0.0015f),
        (6, 0.0025f),
        (9, 0.0012f),
        (12.75f, 0.001f),
        (17.5f, 0.0012f),
        (19.5f, 0.0025f),
        (21, 0.0015f)
    );
    internal static readonly EasedCurve DefaultReflection = Values(
        (5, 0.25f),
        (6.5f, 0.6f),
        (8, 1),
        (18.5f, 1),
        (19.5f, 0.6f),
        (21, 0.25f)
    );
    internal static readonly EasedCurve DefaultSkyExposure = Values(
        (5, 0.35f),
        (6, 0.75f),
        (8, 1),
        (12.75f, 1),
        (17.5f, 0.95f),
        (19.5f, 0.7f),
        (20.5f, 0.45f),
        (21.5f, 0.35f)
    );
    internal static readonly EasedCurve DefaultAtmosphere = Values(
        (0, 0.4f),
        (5.5f, 0.6f),
        (6, 1.5f),
        (8.5f, 1),
        (12.75f, 1),
        (17.5f, 1.2f),
        (19.5f, 1.5f),
        (20.5f, 0.6f),
        (24, 0.4f)
    );

    /// <summary>
    /// Hour 6 becomes 0.25 and 12.75 becomes 0.53125, the scale on which DayCycle asks.
    /// </summary>
    private static ColorRamp Colors(params (float Hour, float R, float G, float B)[] keys) =>
        new([.. keys.Select(static k => (k.Hour / 24, new Color(k.R, k.G, k.B)))]);

    private static EasedCurve Values(params (float Hour, float Value)[] keys) => new([.. keys.Select(static k => (k.Hour / 24, k.Value))]);
}
