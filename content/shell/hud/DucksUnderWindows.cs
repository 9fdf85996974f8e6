namespace Quarnby.Content;

/// <summary>
/// Takes the toast off a window's last row, where the main buttons are: into the strip below the window, in which it shrinks if
/// need be, or into the middle of the header.
/// </summary>
internal sealed class DucksUnderWindows : Component
{
    private const float Margin = 6,
        LeastSize = 0.6f,
        BelowTop = 44;

    protected override void LateFrame()
    {
        var toast = Node.Rect;
        (toast.Scale, var height) = (Vector2.One, HudLayout.ToastCentre);
        // A screen that has moved the toast's place knows better, and a board that fills the screen has no edge to avoid.
        if (toast.Parent!.Position == Vector2.Zero && CardOfWindow() is { Min.Y: > 0 } card && card.Min.Y < height + (toast.Height / 2))
        {
            var size = Math.Min(1, (card.Min.Y - (2 * Margin)) / toast.Height);
            (toast.Scale, height) = size < LeastSize ? (Vector2.One, card.Max.Y - BelowTop) : (new(size), card.Min.Y / 2);
        }
        toast.Position = toast.Position with { Y = height };
    }

    private static Area? CardOfWindow()
    {
        if (Modal.Topmost?.Get<WindowFrame>()?.card is not { } card)
            return null;
        var (area, unit) = (card.Node.Rect.ScreenArea, Interface.PixelsPerUnit);
        return Area.Between(area.Min / unit, area.Max / unit);
    }
}
