namespace Quarnby.Engine;

/// <summary>The ears of the player, usually beside a camera. The one that woke last and is still active hears.</summary>
public sealed class SoundListener : Component
{
    private static readonly List<SoundListener> Awake = [];
    private static float s_volume = 1;

    /// <summary>Volume of everything, 0 to 1.</summary>
    public static float Volume
    {
        get => s_volume;
        set => s_volume = Maths.Clamp01(value);
    }

    /// <summary>Holds every sound whose source doesn't ignore it.</summary>
    public static bool IsPaused { get; set; }

    public static SoundListener? Current => Awake.Count > 0 ? Awake[^1] : null;

    protected internal override void Activated() => Awake.Add(this);

    protected internal override void Deactivated() => Awake.Remove(this);

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Awake.Clear();
        (s_volume, IsPaused) = (1, false);
    }
}
