namespace Quarnby.Engine;

/// <summary>Keeps rows, columns, grids and fitted elements in order: widths first, for the height of a text follows from its width.</summary>
internal static class Layouter
{
    private static readonly List<Rectangle> StaleRoots = [];
    private static bool s_isArranging;
    private static (int Width, int Height, float Unit) s_screen;

    /// <summary>Grows with every movement; whatever was worked out before is then out of date.</summary>
    public static long GeometryVersion { get; set; }

    /// <summary>Tells the measures of one pass from those of the next.</summary>
    public static int Pass { get; private set; }

    public static void MarkStale(Rectangle changed)
    {
        if (s_isArranging || changed.Node is null)
            return;
        Collect(RootOf(changed));
    }

    private static Rectangle RootOf(Rectangle rect)
    {
        for (var node = rect.Node.Parent; node?.Get<Rectangle>() is { } above; node = node.Parent)
            rect = above;
        return rect;
    }

    private static void Collect(Rectangle root)
    {
        if (root.IsLayoutStale)
            return;
        root.IsLayoutStale = true;
        StaleRoots.Add(root);
    }

    private static void FollowScreen()
    {
        var screen = (Screen.Width, Screen.Height, Interface.PixelsPerUnit);
        if (screen == s_screen)
            return;
        s_screen = screen;
        GeometryVersion++;
        foreach (var canvas in Scenes.FindAll<Canvas>(evenInactive: true))
            if (canvas.IsRoot)
                canvas.Rect.Reshaped();
    }

    /// <summary>Arranges what has changed. Reading any size or place does it by itself.</summary>
    public static void Settle()
    {
        if (s_isArranging)
            return;
        FollowScreen();
        if (StaleRoots.Count == 0)
            return;
        s_isArranging = true;
        try
        {
            FollowParents();
            for (var i = 0; i < StaleRoots.Count; i++)
            {
                var root = StaleRoots[i];
                if (!root.IsLayoutStale)
                    continue;
                root.IsLayoutStale = false;
                if (root.IsDestroyed)
                    continue;
                Pass++;
                for (var axis = 0; axis < 2; axis++)
                {
                    root.ForgetGiven(axis);
                    Arrange(root, axis);
                }
            }
        }
        finally
        {
            StaleRoots.Clear();
            s_isArranging = false;
        }
    }

    /// <summary>While a window is built, each of its parts is a root for a while; then they are arranged with what they belong to.</summary>
    private static void FollowParents()
    {
        var count = StaleRoots.Count;
        for (var i = 0; i < count; i++)
        {
            var rect = StaleRoots[i];
            var root = RootOf(rect);
            if (root == rect)
                continue;
            rect.IsLayoutStale = false;
            Collect(root);
        }
    }

    private static void Arrange(Rectangle rect, int axis)
    {
        if ((axis == 0 ? rect.FitsWidth : rect.FitsHeight) && !rect.IsSizeGiven(axis))
            rect.Give(axis, null, rect.PreferredSize(axis));
        if (rect.Node.Get<AspectFitter>() is { IsEnabled: true } fitter)
            fitter.Arrange(rect, axis);
        foreach (var child in rect.Node.Children)
            child.Get<Rectangle>()?.ForgetGiven(axis);
        if (rect.Node.Get<Layout>() is { IsEnabled: true } layout)
            layout.Arrange(axis);
        foreach (var child in rect.Node.Children)
            if (child.IsActive && child.Get<Rectangle>() is { } below)
                Arrange(below, axis);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        StaleRoots.Clear();
        s_isArranging = false;
    }
}
