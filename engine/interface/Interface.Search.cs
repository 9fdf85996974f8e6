namespace Quarnby.Engine;

// What is where: for taps, and for tests that look for what a player would see.
public static partial class Interface
{
    /// <summary>In units: 44 pixels of a small screen.</summary>
    private const float FingerSize = 66;

    /// <summary>The front-most element that catches a tap at this pixel.</summary>
    public static Graphic? At(Vector2 pixel)
    {
        Layouter.Settle();
        var canvases = CanvasesInOrder;
        Graphic? board = null;
        var (nearest, camera) = (float.MaxValue, Camera.Main);
        for (var i = canvases.Length - 1; i >= 0; i--)
        {
            var canvas = canvases[i];
            if (!canvas.IsSorted || !canvas.IsVisibleInTree || !IsTappable(canvas.Node))
                continue;
            if (!canvas.TryFindPoint(pixel, out var point) || Search(canvas.Node, canvas, point) is not { } hit)
                continue;
            if (!canvas.Root.IsInWorld)
                return hit;
            var distance = Vector3.Distance(canvas.Root.Node.Position, camera!.Node.Position);
            if (distance < nearest)
                (board, nearest) = (hit, distance);
        }
        return board;
    }

    /// <summary>What a finger means there: a small control next to it goes before the ground on which it stands.</summary>
    internal static Graphic? AtFinger(Vector2 pixel)
    {
        const int directions = 8;
        const float step = 6;
        var hit = At(pixel);
        if (Reaches(hit, pixel))
            return hit;
        for (var reach = step; reach < FingerSize / 2; reach += step)
        for (var i = 0; i < directions; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / directions);
            if (At(pixel + (new Vector2(cos, sin) * reach * PixelsPerUnit)) is { } near && Reaches(near, pixel))
                return near;
        }
        return hit;
    }

    /// <summary>
    /// An active element on the screen with this text, or of this name, that a player can see at least in part; the
    /// front-most one if there are several.
    /// </summary>
    public static Rectangle? FindVisible(string textOrName)
    {
        Layouter.Settle();
        var canvases = CanvasesInOrder;
        for (var i = canvases.Length - 1; i >= 0; i--)
            if (canvases[i].IsSorted && canvases[i].IsVisibleInTree && FindBelow(canvases[i].Node, canvases[i], textOrName) is { } found)
                return found;
        return null;
    }

    /// <summary>Null when a tap in the middle of the element reaches it or a button around it; else what is in the way.</summary>
    public static string? WhyNotTappable(Rectangle element)
    {
        if (!element.Node.IsActiveInTree)
            return $"\"{element.Node.Name}\" is switched off";
        var middle = element.ScreenArea.Centre;
        if (!new Area(0, 0, Screen.Width, Screen.Height).Contains(middle))
            return $"\"{element.Node.Name}\" is outside the screen";
        if (Input.IsCursorLocked && Input.Device != InputDevice.Touch)
            return "the mouse looks around and points at nothing; press the key for it";
        var target = element.Node.GetInParents<Control>()?.Node ?? element.Node;
        if (At(middle) is not { } hit)
            return $"nothing catches taps at \"{element.Node.Name}\"";
        if (!hit.Node.IsBelow(target))
            return $"\"{element.Node.Name}\" is covered by \"{PathOf(hit.Node)}\"";
        return target.Get<Control>() is { IsUsable: false } ? $"\"{target.Name}\" is greyed out" : null;
    }

    public static string PathOf(Node node) => node.Parent is { } parent ? $"{PathOf(parent)}/{node.Name}" : node.Name;

    /// <summary>True for a part of a control that is too small for a finger, and close enough.</summary>
    private static bool Reaches(Graphic? part, Vector2 finger)
    {
        if (part?.Node.GetInParents<Control>() is not { IsUsable: true } control)
            return false;
        var (area, least) = (control.Node.Rect.ScreenArea, FingerSize * PixelsPerUnit);
        if (area.Width >= least && area.Height >= least)
            return false;
        var reach = Vector2.Max(area.Size, new(least)) / 2;
        var away = Vector2.Abs(finger - area.Centre);
        return away.X <= reach.X && away.Y <= reach.Y;
    }

    private static Graphic? Search(Node node, Canvas canvas, Vector2 point)
    {
        if (!node.IsActive || node.IsDestroyed || IsOther(node, canvas))
            return null;
        if (node.Get<AlphaGroup>() is { CatchesTaps: false, IsEnabled: true })
            return null;
        if (node.Get<Mask>() is { IsEnabled: true } && !Contains(node.Rect, point))
            return null;
        for (var i = node.ChildCount - 1; i >= 0; i--)
            if (Search(node.Child(i), canvas, point) is { } below)
                return below;
        return node.Get<Graphic>() is { CatchesTaps: true, IsEnabled: true } own && Contains(own.Rect, point) ? own : null;
    }

    /// <summary>A canvas with an order of its own is asked by itself.</summary>
    private static bool IsOther(Node node, Canvas canvas) => node != canvas.Node && node.Get<Canvas>() is { HasOwnOrder: true };

    private static bool Contains(Rectangle rect, Vector2 point) =>
        Matrix3x2.Invert(rect.ToCanvas, out var inverse) && rect.LocalArea.Contains(Vector2.Transform(point, inverse));

    private static bool IsTappable(Node node)
    {
        for (var above = node.Parent; above is not null; above = above.Parent)
            if (above.Get<AlphaGroup>() is { CatchesTaps: false, IsEnabled: true })
                return false;
        return true;
    }

    private static Rectangle? FindBelow(Node node, Canvas canvas, string textOrName)
    {
        if (!node.IsActive || node.IsDestroyed || IsOther(node, canvas) || node.Get<AlphaGroup>() is { Alpha: <= 0.01f, IsEnabled: true })
            return null;
        for (var i = node.ChildCount - 1; i >= 0; i--)
            if (FindBelow(node.Child(i), canvas, textOrName) is { } below)
                return below;
        if (node.Name != textOrName && node.Get<Label>()?.Text != textOrName)
            return null;
        return node.Get<Rectangle>() is { } rect && IsSeen(rect) ? rect : null;
    }

    private static bool IsSeen(Rectangle rect)
    {
        var area = rect.ScreenArea;
        if (!area.Overlaps(new(0, 0, Screen.Width, Screen.Height)))
            return false;
        for (var node = rect.Node; node is not null && node.Get<Canvas>() is not { HasOwnOrder: true }; node = node.Parent)
            if (node.Parent?.Get<Mask>() is { IsEnabled: true } && !area.Overlaps(node.Parent.Rect.ScreenArea))
                return false;
        return true;
    }
}
