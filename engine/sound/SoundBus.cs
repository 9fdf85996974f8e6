/*
 * Holds five fixed buses and turns their levels from decibels into linear gain. Each keeps its own
 * level for good and may carry another over it, which callers set and clear. The gain is worked
 * out at each such change, so that reading it costs nothing. A clean start puts all buses back to
 * their own levels.
 */
namespace Quarnby.Engine;

/// <summary>A group of sounds with a common level.</summary>
public sealed class SoundBus
{
    private readonly float _ownLevel;
    private readonly bool _stepsBack;
    private float? _level;

    public static SoundBus Interface { get; } = new("interface", 0);
    public static SoundBus World { get; } = new("world", 0);
    public static SoundBus Vehicles { get; } = new("vehicles", -5, stepsBack: true);
    public static SoundBus Ambience { get; } = new("ambience", 0, stepsBack: true);
    public static SoundBus Music { get; } = new("music", -4, stepsBack: true);

    /// <summary>
    /// Static fields are set in the order of the text; above the buses, this would hold nulls.
    /// </summary>
    private static readonly SoundBus[] All = [Interface, World, Vehicles, Ambience, Music];

    public string Name { get; }

    /// <summary>Decibels. What is set here holds until <see cref="ClearLevel"/>.</summary>
    public float Level
    {
        get => _level ?? _ownLevel;
        set => (_level, Gain) = (value, Decibels.ToGain(value));
    }

    internal float Gain { get; private set; }

    private SoundBus(string name, float level, bool stepsBack = false)
    {
        Name = name;
        _ownLevel = level;
        _stepsBack = stepsBack;
        Gain = Decibels.ToGain(level);
    }

    /// <summary>
    /// Music that was set to -10 is back at -4 after this.
    /// </summary>
    public void ClearLevel() => (_level, Gain) = (null, Decibels.ToGain(_ownLevel));

    /// <summary>
    /// Null for a null or unknown name.
    /// </summary>
    internal static SoundBus? Named(string? name) => Array.Find(All, b => b.Name == name);

    /// <summary>The level of the bus, lowered while a reward sounds.</summary>
    internal float GainUnder(float duck) => _stepsBack ? Gain * duck : Gain;

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        foreach (var bus in All)
            bus.ClearLevel();
    }

    public override string ToString() => Name;
}
