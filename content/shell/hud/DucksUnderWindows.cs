namespace Quarnby.Content;

/// <summary>Takes the toast to the screen's lower edge while it would lie on a window's last row, where the main buttons are.</summary>
internal sealed class DucksUnderWindows : Component
{
    private const float AboveEdge = 6;

    protected override void LateFrame()
    {
        var toast = Node.Rect;
        toast.Position = toast.Position with { Y = IsOnWindow(toast) ? (toast.Height / 2) + AboveEdge : HudLayout.ToastCentre };
    }

    private static bool IsOnWindow(Rectangle toast)
    {
        // A screen that has moved the toast's place knows better.
        if (toast.Parent!.Position != Vector2.Zero || Modal.Topmost?.Get<WindowFrame>()?.card is not { } card)
            return false;
        var roomBelow = card.Node.Rect.ScreenArea.Min.Y / Interface.PixelsPerUnit;
        return roomBelow > Theme.ScreenEdge && roomBelow < HudLayout.ToastCentre + (toast.Height / 2);
    }
}
