using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>Everything flat that the player sees and touches, as a whole.</summary>
public static partial class Interface
{
    /// <summary>
    /// On any display, every screen canvas has at least this size in units, so that what was laid out
    /// for it never collides.
    /// </summary>
    public static readonly Vector2 LeastSize = new(1920, 1080);

    /// <summary>That of 640 × 360. Tools draw single things into smaller pictures.</summary>
    private const float LeastPixelsPerUnit = 1 / 3f;

    private static readonly List<Canvas> Canvases = [];
    private static float s_arrangedFor;

    /// <summary>The player's own factor for the size of everything, 0.7 to 1.</summary>
    internal static float Scale
    {
        get;
        set => field = Math.Clamp(value, 0.7f, 1);
    } = 1;

    public static float PixelsPerUnit =>
        Math.Max(Math.Min(Screen.Width / LeastSize.X, Screen.Height / LeastSize.Y), LeastPixelsPerUnit) * Scale;

    internal static bool IsOrderStale { get; set; }
    internal static bool IsUsabilityStale { get; set; }

    /// <summary>Lowest first.</summary>
    internal static ReadOnlySpan<Canvas> CanvasesInOrder
    {
        get
        {
            if (IsOrderStale)
                Sort();
            return CollectionsMarshal.AsSpan(Canvases);
        }
    }

    internal static void Join(Canvas canvas)
    {
        Canvases.Add(canvas);
        IsOrderStale = true;
    }

    internal static void Leave(Canvas canvas) => Canvases.Remove(canvas);

    private static void Sort()
    {
        IsOrderStale = false;
        // Boards in the world lie behind the screen; equal ones keep the order of the scene, where the last is on top.
        Canvases.Sort(
            static (a, b) =>
            {
                if (a.Root.IsInWorld != b.Root.IsInWorld)
                    return a.Root.IsInWorld ? -1 : 1;
                return a.ShownOrder != b.ShownOrder ? a.ShownOrder.CompareTo(b.ShownOrder) : TreeOrder.Compare(a, b);
            }
        );
    }

    /// <summary>Puts everything in its place after the frame's changes.</summary>
    internal static void Arrange()
    {
        if (s_arrangedFor != PixelsPerUnit)
            Scenes.FindAll<Label>(evenInactive: true).ForEach(static label => label.Changed());
        s_arrangedFor = PixelsPerUnit;
        Layouter.Settle();
        Label.UpdateWaiting();
        if (!IsUsabilityStale)
            return;
        IsUsabilityStale = false;
        foreach (var all in ComponentIndex.Of(typeof(Control)))
            for (var i = 0; i < all.Count; i++)
                if (all[i].IsActiveAndEnabled)
                    ((Control)all[i]).RefreshState();
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Canvases.Clear();
        (Scale, Selected, Pointed) = (1, null, null);
    }
}
