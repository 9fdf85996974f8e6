namespace Quarnby.Engine;

/// <summary>
/// On an element that fills the screen: while it shows, the world behind it goes on, but isn't drawn. One that fades in or out
/// still lets the world through.
/// </summary>
public sealed class HidesWorld : Component
{
    private static readonly List<HidesWorld> Showing = [];

    /// <summary>The world's last picture stays in sight, out of focus. Without it the element must be opaque.</summary>
    public bool LeavesPicture { get; set; }

    public static bool IsHidden => Showing.Exists(static one => one.Share >= 1);

    /// <summary>The world is a mere picture now, or turns into one.</summary>
    public static bool IsPicture => Showing.Exists(static one => one.LeavesPicture);

    /// <summary>Another number, another picture.</summary>
    internal static int PictureNumber { get; private set; }

    /// <summary>How much of the world its own picture covers.</summary>
    internal static float PictureShare => IsPicture ? Showing.Max(static one => one.LeavesPicture ? one.Share : 0) : 0;

    /// <summary>Nothing is left of the world, not even a picture.</summary>
    internal static bool IsGone => Showing.Exists(static one => !one.LeavesPicture && one.Share >= 1);

    private float Share => Get<AlphaGroup>()?.Alpha ?? 1;

    protected internal override void Activated()
    {
        if (LeavesPicture && !IsPicture)
            PictureNumber++;
        Showing.Add(this);
    }

    protected internal override void Deactivated() => Showing.Remove(this);

    [AtStart(StartStage.Clean)]
    private static void Reset() => Showing.Clear();
}
