namespace Quarnby.Content;

/// <summary>
/// Takes the toast into the strip below a window while it would lie on the window's last row, where the main buttons are. In a
/// narrow strip it shrinks.
/// </summary>
internal sealed class DucksUnderWindows : Component
{
    private const float Margin = 6,
        LeastSize = 0.6f;

    protected override void LateFrame()
    {
        var toast = Node.Rect;
        var strip = StripFor(toast);
        var size = strip > 0 ? Math.Min(1, (strip - (2 * Margin)) / toast.Height) : 1;
        toast.Scale = new(size);
        toast.Position = toast.Position with { Y = strip > 0 ? strip / 2 : HudLayout.ToastCentre };
    }

    /// <summary>The height of the room below the window; 0 where the toast can stay.</summary>
    private static float StripFor(Rectangle toast)
    {
        // A screen that has moved the toast's place knows better.
        if (toast.Parent!.Position != Vector2.Zero || Modal.Topmost?.Get<WindowFrame>()?.card is not { } card)
            return 0;
        var room = card.Node.Rect.ScreenArea.Min.Y / Interface.PixelsPerUnit;
        var isCovering = room < HudLayout.ToastCentre + (toast.Height / 2);
        return isCovering && room > (LeastSize * toast.Height) + (2 * Margin) ? room : 0;
    }
}
