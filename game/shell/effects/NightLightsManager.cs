/*
 * Holds the night state and drives the registered lamps and the glow of materials from it. Night
 * comes from the sun of a DayNightVisualController once that has applied its light, and otherwise
 * from the hour. Start, loading and skipped time go through ApplyImmediate, which sets everything
 * at once. Ordinary dusk and dawn go through BeginTransition, which queues lamps for Cascade and
 * leaves the glow to FadeGlow. Both raise OnNightChanged.
 */
namespace Quarnby;

/// <summary>Decides whether it is night. Then it lights the lamps a few at a time, and lets windows and all else that glows fade in.</summary>
public sealed class NightLightsManager : Manager<NightLightsManager>
{
    private const string EmissionColorId = "_EmissionColor";

    /// <summary>
    /// Static, so that lamps can register before a manager exists; Reset empties it at the start.
    /// </summary>
    private static readonly List<NightLight> s_lights = new(128);

    public bool followSun = true;
    public float lampsOnBelowElevation = 6;

    /// <summary>Count where there is no sun to follow.</summary>
    public int nightStartHour = 19,
        nightEndHour = 6;
    public int lightsPerStep = 2;
    public float stepInterval = 0.15f;

    /// <summary>Besides the glowing parts of all models, which follow <see cref="Daylight.Lamps"/>.</summary>
    public EmissiveMaterialEntry[] emissiveMaterials = [];
    public float emissionTransitionSeconds = 2.5f;

    /// <summary>The sun to follow; none takes the one on this node.</summary>
    public DayNightVisualController? previewSource;

    private readonly List<NightLight> _cascadeQueue = new(128);
    private Color[] _originalEmissions = [];
    private float _stepTimer,
        _emissionT;

    public sealed record EmissiveMaterialEntry(Material material)
    {
        public Color nightEmission { get; init; } = new(8, 7.5f, 7.2f);
    }

    /// <summary>True when night begins.</summary>
    public static Signal<bool> OnNightChanged { get; } = new();

    public bool IsNight { get; private set; }
    public bool UseSunMode => followSun && previewSource.Live is { HasAppliedVisuals: true };

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        s_lights.Clear();
    }

    protected override void Created()
    {
        previewSource ??= Get<DayNightVisualController>();
        // Read before ApplyEmission first writes to the materials, so that Destroyed can put the
        // colours back.
        _originalEmissions = Array.ConvertAll(
            emissiveMaterials,
            static e => e.material.Values.Has(EmissionColorId) ? e.material.Values.Color(EmissionColorId) : Color.Black
        );
    }

    protected override void Started()
    {
        Listen(GameTimeManager.Instance?.OnHourPassed, OnHourPassedHandler);
        // A game that is loaded at night begins with its lamps lit, whichever of the two starts first.
        Listen(SaveManager.Instance?.OnAfterLoad, _ => ApplyTime());
        // Nor does who has slept till noon find the streets lit.
        Listen(GameTimeManager.Instance?.OnTimeSkipped, _ => ApplyTime());
        ApplyTime();
    }

    protected override void Frame()
    {
        // BeginTransition flips IsNight, so the two agree again and a change starts one transition
        // only.
        if (UseSunMode && IsNightBySun() != IsNight)
            BeginTransition(!IsNight);
        Cascade();
        FadeGlow();
    }

    protected override void Destroyed()
    {
        for (var i = 0; i < _originalEmissions.Length; i++)
            emissiveMaterials[i].material.Values.Set(EmissionColorId, _originalEmissions[i]);
    }

    public static void Register(NightLight? light)
    {
        if (light.Live is not { IsRegistered: false } lamp)
            return;
        lamp.IsRegistered = true;
        s_lights.Add(lamp);
        // A lamp that joins late takes the present state at once, and stays dark while there is no
        // manager.
        lamp.SetLit(Instance is { IsNight: true });
    }

    public static void Unregister(NightLight light)
    {
        light.IsRegistered = false;
        s_lights.Remove(light);
        // Without this, a lamp that was knocked over or switched off could still be reached by a
        // running cascade.
        Instance?._cascadeQueue.Remove(light);
    }

    public bool IsNightBySun() => previewSource.Live is { } sun && (!sun.IsSunUp || sun.ActiveBodyElevation < lampsOnBelowElevation);

    /// <summary>
    /// A night past midnight needs the second form: from 19 to 6, the hours 23 and 5 are night and
    /// 6 is not. Equal hours give no night.
    /// </summary>
    public bool IsNightHour(int hour) =>
        nightStartHour <= nightEndHour ? hour >= nightStartHour && hour < nightEndHour : hour >= nightStartHour || hour < nightEndHour;

    public void ApplyImmediate(bool night)
    {
        IsNight = night;
        // Drops a cascade still under way, which has nothing left to do once the lamps are set
        // here.
        _cascadeQueue.Clear();
        foreach (var lamp in s_lights)
            lamp.Live?.SetLit(night);
        ApplyEmission(_emissionT = night ? 1 : 0);
        OnNightChanged.Raise(night);
    }

    public void BeginTransition(bool toNight)
    {
        IsNight = toNight;
        OnNightChanged.Raise(toNight);
        _cascadeQueue.Clear();
        // Lamps already in the wanted state are left out. If night turns back halfway through a
        // cascade, those it hadn't reached need no step.
        foreach (var lamp in s_lights)
            if (!lamp.IsDestroyed && lamp.IsLit != toNight)
                _cascadeQueue.Add(lamp);
        // Shuffles the queue, so that lamps don't follow the order in which they registered.
        for (var i = _cascadeQueue.Count - 1; i > 0; i--)
        {
            var other = Chance.Range(0, i + 1);
            (_cascadeQueue[i], _cascadeQueue[other]) = (_cascadeQueue[other], _cascadeQueue[i]);
        }
        // Lets the first lamps switch at the next Cascade instead of after a whole interval.
        _stepTimer = 0;
    }

    public void ApplyEmission(float t)
    {
        Daylight.Lamps = Maths.Clamp01(t);
        // The day end of the fade is black, not the material's original colour.
        foreach (var entry in emissiveMaterials)
            entry.material.Values.Set(EmissionColorId, Color.Lerp(Color.Black, entry.nightEmission, t));
    }

    private void ApplyTime()
    {
        // The sun may still stand where the last frame left it, before the load or the skip, so it
        // is brought up to the clock before it is asked.
        if (followSun)
            previewSource.Live?.RefreshFromGameTime();
        ApplyImmediate(UseSunMode ? IsNightBySun() : GameTimeManager.Instance is { } time && IsNightHour(time.CurrentHour));
    }

    private void OnHourPassedHandler(int hour)
    {
        if (!UseSunMode && IsNightHour(hour) != IsNight)
            BeginTransition(!IsNight);
    }

    private void Cascade()
    {
        // With 2 lamps every 0.15 seconds, 40 lamps take 20 steps, or about 3 seconds.
        if (_cascadeQueue.Count == 0 || (_stepTimer -= Time.Delta) > 0)
            return;
        _stepTimer = stepInterval;
        for (var i = 0; i < lightsPerStep && _cascadeQueue.Count > 0; i++)
        {
            // Taken from the end, so that the rest of the list needn't shift.
            var lamp = _cascadeQueue[^1];
            _cascadeQueue.RemoveAt(_cascadeQueue.Count - 1);
            lamp.Live?.SetLit(IsNight);
        }
    }

    private void FadeGlow()
    {
        var target = IsNight ? 1 : 0;
        // MoveTowards ends exactly on the target, so the comparison stops the writes once the fade
        // is done.
        if (_emissionT != target)
            ApplyEmission(_emissionT = Maths.MoveTowards(_emissionT, target, Time.Delta / MathF.Max(0.01f, emissionTransitionSeconds)));
    }
}
