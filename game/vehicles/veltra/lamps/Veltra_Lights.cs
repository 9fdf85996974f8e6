namespace Quarnby;

/// <summary>The switches of a vehicle's lamps. Each <see cref="Veltra_Light"/> shines by the one of its function.</summary>
public sealed class Veltra_Lights : Veltra_Component
{
    private const float BrakesFrom = 0.1f,
        Dark = 0.5f;

    public bool lowBeamHeadlights,
        highBeamHeadlights;
    public bool indicatorsLeft,
        indicatorsRight,
        indicatorsAll;

    /// <summary>High beams shine only together with the low ones.</summary>
    public bool highBeamWithLowBeamOnly;

    /// <summary>Low beams come on in the dark and go off with the engine; the driver may still switch them.</summary>
    public bool switchesAtDusk = true;

    private bool _neededLight,
        _isDark;

    public List<Veltra_Light> lights { get; } = [];
    public bool brakeLights { get; private set; }
    public bool reverseLights { get; private set; }
    public bool tailLightFound { get; private set; }
    public bool highBeamLightFound { get; private set; }

    /// <summary>Seconds within a blink, 0 to 1.</summary>
    public float indicatorTimer { get; private set; }

    private bool IsAnythingOn => lowBeamHeadlights || highBeamHeadlights || indicatorsLeft || indicatorsRight || indicatorsAll;

    protected override void Frame()
    {
        // Most vehicles are parked.
        if (CarController is not { } car || (_isDark && !car.IsEnabled && !IsAnythingOn))
            return;
        lights.RemoveAll(static l => l.IsDestroyed);
        // A parked vehicle still tells how it was driven at last.
        (brakeLights, reverseLights) = car.IsEnabled ? (car.brakeInput_V >= BrakesFrom, car.reversingNow) : (false, false);
        indicatorTimer = indicatorsLeft || indicatorsRight || indicatorsAll ? indicatorTimer + Time.Delta : 0;
        if (indicatorTimer >= 1)
            indicatorTimer = 0;
        if (switchesAtDusk)
            FollowDaylight(car.IsEnabled && car.engineRunning && Daylight.Lamps > Dark);
        _isDark = true;
        foreach (var light in lights)
            _isDark &= light.Follow(this);
    }

    public void RegisterLight(Veltra_Light light)
    {
        if (lights.Contains(light))
            return;
        lights.Add(light);
        tailLightFound |= light.lightType == LightType.Taillight;
        highBeamLightFound |= light.lightType == LightType.Headlight_HighBeam;
    }

    private void FollowDaylight(bool needsLight)
    {
        if (needsLight == _neededLight)
            return;
        _neededLight = lowBeamHeadlights = needsLight;
    }
}
