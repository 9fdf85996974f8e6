/*
 * Turns the game clock's fraction of a day into light, once at the start and again late in each
 * frame. ApplyVisuals lets the DayCycle work out the sun or moon, keeps the result for readers
 * such as NightLightsManager, and then lays the room's light over it if the interior override is
 * on. SetInteriorOverride switches that at once instead of waiting for the next frame.
 */
namespace Quarnby;

/// <summary>Lets the light of the world follow its clock, and holds a room's light while the player is indoors.</summary>
public sealed class DayNightVisualController : Component
{
    private static DayNightVisualController? s_current;

    public DayCycle cycle = new();
    /// <summary>
    /// Only handed out through the getters below; the light itself goes by the cycle's own sunrise
    /// and sunset.
    /// </summary>
    public float phaseDawnStartHour = 5,
        phaseGoldenStartHour = 17,
        phaseNightStartHour = 21;
    public Color interiorAmbientColor = new(0.55f, 0.56f, 0.62f);
    public float interiorSunIntensity;
    public bool interiorDisableFog = true;

    /// <summary>Logs the light once in every half hour.</summary>
    public bool enableDebugLogs;

    /// <summary>
    /// No real slot is -1, so the first one is logged too.
    /// </summary>
    private int _lastLoggedSlot = -1;

    public static DayNightVisualController? Current => s_current.Live;

    public float CurrentNormalizedTime { get; private set; }
    public bool IsSunUp { get; private set; } = true;

    /// <summary>Degrees, of the sun or else the moon.</summary>
    public float ActiveBodyElevation { get; private set; }
    /// <summary>
    /// IsSunUp starts as true before anything is computed. NightLightsManager waits for this flag
    /// before it trusts the sun, and goes by the hour until then.
    /// </summary>
    public bool HasAppliedVisuals { get; private set; }
    public bool InteriorOverride { get; private set; }
    public float SunriseHour => cycle.sunriseHour;
    public float SunsetHour => cycle.sunsetHour;
    public float PhaseDawnStartHour => phaseDawnStartHour;
    public float PhaseGoldenStartHour => phaseGoldenStartHour;
    public float PhaseNightStartHour => phaseNightStartHour;

    protected override void Created()
    {
        s_current = this;
        // Curves that are already set are kept; ApplyRecommendedDefaults replaces them.
        cycle.SetDefaultCurves(onlyIfEmpty: true);
    }

    protected override void Started() => RefreshFromGameTime();

    protected override void LateFrame() => RefreshFromGameTime();

    public void SetInteriorOverride(bool on)
    {
        if (on == InteriorOverride)
            return;
        InteriorOverride = on;
        if (on)
            ApplyInterior();
        else
            RefreshFromGameTime();
    }

    public void RefreshFromGameTime()
    {
        if (GameTimeManager.Instance is { } time)
            ApplyVisuals(time.DayFraction01);
    }

    /// <summary>Lasts until the next frame, where there is a clock.</summary>
    public void SetTimeManual(float normalizedTime) => ApplyVisuals(normalizedTime);

    public void ApplyRecommendedDefaults()
    {
        (phaseDawnStartHour, phaseGoldenStartHour, phaseNightStartHour) = (5, 17, 21);
        (cycle.sunriseHour, cycle.sunsetHour, cycle.horizonFadeDegrees) = (6, 19.5f, 8);
        cycle.SetDefaultCurves(onlyIfEmpty: false);
    }

    private void ApplyVisuals(float t)
    {
        CurrentNormalizedTime = Maths.Clamp01(t);
        // Indoors too, for the sky in the windows.
        (IsSunUp, ActiveBodyElevation) = cycle.Apply(CurrentNormalizedTime);
        HasAppliedVisuals = true;
        // Must follow cycle.Apply, so that the room's values win over those of the time of day.
        if (InteriorOverride)
            ApplyInterior();
        // A day has 48 half hours: 0.5 gives slot 24, which LogSlot prints as 12.0 h.
        if (enableDebugLogs)
            LogSlot((int)(CurrentNormalizedTime * 48));
    }

    private void ApplyInterior()
    {
        Daylight.SunIntensity = MathF.Max(0, interiorSunIntensity);
        (Daylight.SkyAmbient, Daylight.IsAmbientFlat) = (interiorAmbientColor, true);
        if (interiorDisableFog)
            Daylight.Haze = 0;
    }

    private void LogSlot(int slot)
    {
        if (slot != _lastLoggedSlot)
            Log.Info(
                $"[DayNightVisual] {slot / 2f:0.0} h: {(IsSunUp ? "sun" : "moon")} at {ActiveBodyElevation:0}°, {Daylight.SunIntensity:0.00}"
            );
        _lastLoggedSlot = slot;
    }
}
