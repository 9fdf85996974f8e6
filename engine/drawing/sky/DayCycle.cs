using static Quarnby.Engine.DayCurves;

namespace Quarnby.Engine;

/// <summary>
/// The ways of sun and moon and the colours of the hours, which it puts into <see cref="Daylight"/>. Sky and haze are drawn from
/// <see cref="SkyLook"/>; the curves for them change it as far as they differ from those of a clear day.
/// </summary>
public sealed class DayCycle
{
    public float sunriseHour = 6,
        sunsetHour = 19.5f;
    public float sunAzimuthY = -30,
        sunMaxElevation = 65,
        sunShadowStrength = 1;
    public ColorRamp sunColorGradient = DefaultSunColor;
    public EasedCurve sunIntensityCurve = DefaultSunIntensity;

    public float moonAzimuthY = 20,
        moonMaxElevation = 50;
    public Color moonColor = new(0.62f, 0.72f, 1);
    public float moonIntensity = 0.35f,
        moonShadowStrength = 0.6f;

    /// <summary>Above the horizon, over which a light comes up.</summary>
    public float horizonFadeDegrees = 8;

    public ColorRamp ambientColorGradient = DefaultAmbient;

    /// <summary>Walls get what lies between the light from above and that from below.</summary>
    public bool useTrilightAmbient = true;
    public float ambientGroundFactor = 0.5f;
    public ColorRamp fogColorGradient = DefaultFogColor;
    public EasedCurve fogDensityCurve = DefaultFogDensity;
    public EasedCurve reflectionIntensityCurve = DefaultReflection;
    public ColorRamp skyTintGradient = DefaultSkyTint;
    public EasedCurve skyExposureCurve = DefaultSkyExposure;
    public EasedCurve atmosphereThicknessCurve = DefaultAtmosphere;

    /// <summary>The whole light of a moment, 0 to 1 from midnight to midnight, but for the lamps. Tells what shines, and how high.</summary>
    public (bool IsSunUp, float Elevation) Apply(float t)
    {
        Daylight.Hour = t * 24;
        var light = ApplySunAndMoon(t);
        ApplyAmbient(t);
        ApplyFog(t);
        Daylight.Reflections = MathF.Max(0, reflectionIntensityCurve.At(t));
        ApplySkybox(t);
        return light;
    }

    /// <summary>Those that were left blank, or all, become the ones of a clear day.</summary>
    public void SetDefaultCurves(bool onlyIfEmpty)
    {
        Fill(ref sunColorGradient, DefaultSunColor, sunColorGradient.IsUntouched);
        Fill(ref ambientColorGradient, DefaultAmbient, ambientColorGradient.IsUntouched);
        Fill(ref fogColorGradient, DefaultFogColor, fogColorGradient.IsUntouched);
        Fill(ref skyTintGradient, DefaultSkyTint, skyTintGradient.IsUntouched);
        Fill(ref sunIntensityCurve, DefaultSunIntensity, sunIntensityCurve.IsEmpty);
        Fill(ref fogDensityCurve, DefaultFogDensity, fogDensityCurve.IsEmpty);
        Fill(ref reflectionIntensityCurve, DefaultReflection, reflectionIntensityCurve.IsEmpty);
        Fill(ref skyExposureCurve, DefaultSkyExposure, skyExposureCurve.IsEmpty);
        Fill(ref atmosphereThicknessCurve, DefaultAtmosphere, atmosphereThicknessCurve.IsEmpty);

        void Fill<T>(ref T curve, T usual, bool isEmpty) => curve = isEmpty || !onlyIfEmpty ? usual : curve;
    }

    private (bool, float) ApplySunAndMoon(float t)
    {
        var dayLength = MathF.Max(1, sunsetHour - sunriseHour);
        var progress = ((t * 24) - sunriseHour) / dayLength;
        var isSunUp = progress is >= 0 and <= 1;
        var sinceSunset = ((((t * 24) - sunsetHour) % 24) + 24) % 24;
        var path = isSunUp
            ? PathRotation(progress, sunAzimuthY, sunMaxElevation)
            : PathRotation(sinceSunset / MathF.Max(1, 24 - dayLength), moonAzimuthY, moonMaxElevation);
        Daylight.SunDirection = Vector3.Transform(Vector3.UnitZ, path);
        var elevation = MathF.Asin(Math.Clamp(-Daylight.SunDirection.Y, -1, 1)) * Maths.ToDegrees;
        Daylight.SunColor = isSunUp ? sunColorGradient.At(t) : moonColor;
        Daylight.SunIntensity = MathF.Max(0, (isSunUp ? sunIntensityCurve.At(t) : moonIntensity) * HorizonFade(elevation));
        Daylight.ShadowStrength = isSunUp ? sunShadowStrength : moonShadowStrength;
        return (isSunUp, elevation);
    }

    private static Matrix4x4 PathRotation(float progress, float azimuthY, float maxElevation) =>
        Matrix4x4.CreateRotationX(Maths.Clamp01(progress) * MathF.PI)
        * Matrix4x4.CreateRotationZ((90 - Math.Clamp(maxElevation, 1, 90)) * Maths.ToRadians)
        * Matrix4x4.CreateRotationY(azimuthY * Maths.ToRadians);

    private float HorizonFade(float elevation) => Maths.SmoothStep(0, MathF.Max(0.01f, horizonFadeDegrees), elevation);

    private void ApplyAmbient(float t)
    {
        Daylight.SkyAmbient = ambientColorGradient.At(t);
        Daylight.GroundAmbient = Daylight.SkyAmbient * ambientGroundFactor;
        Daylight.IsAmbientFlat = !useTrilightAmbient;
    }

    private void ApplyFog(float t)
    {
        Daylight.FogColor = fogColorGradient.At(t);
        Daylight.Haze = Share(fogDensityCurve, DefaultFogDensity, t);
    }

    private void ApplySkybox(float t)
    {
        Daylight.SkyTint = skyTintGradient.At(t).Linear / DefaultSkyTint.At(t).Linear * Share(skyExposureCurve, DefaultSkyExposure, t);
        Daylight.Atmosphere = Share(atmosphereThicknessCurve, DefaultAtmosphere, t);
    }

    private static float Share(EasedCurve own, EasedCurve usual, float t) => MathF.Max(0, own.At(t)) / usual.At(t);
}
