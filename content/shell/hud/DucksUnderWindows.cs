namespace Quarnby.Content;

/// <summary>
/// Takes the toast off a window's last row, where the main buttons are: beside a window that stands at an edge, or into the strip
/// below it, for which it grows slimmer, or, with several lines, into the middle of the header.
/// </summary>
internal sealed class DucksUnderWindows : Component
{
    private const float Margin = 3,
        LeastPadding = 2,
        BelowTop = 44;

    protected override void LateFrame()
    {
        var (toast, row) = (Node.Rect, Get<Row>()!);
        var (aside, height, padding) = (0f, HudLayout.ToastCentre, HudLayout.ToastPadding);
        // A screen that has moved the toast's place knows better.
        if (toast.Parent!.Position == Vector2.Zero && CardOfWindow() is { } card && Covers(toast, card))
        {
            var (screen, room) = (toast.Parent!.Width, ((card.Min.Y - toast.Height) / 2) + row.Padding.Top - Margin);
            var offCentre = card.Centre.X - (screen / 2);
            if (MathF.Abs(offCentre) > 1)
                aside = offCentre < 0 ? card.Max.X / 2 : (card.Min.X - screen) / 2;
            else
                (height, padding) = room < LeastPadding ? (card.Max.Y - BelowTop, padding) : (card.Min.Y / 2, Math.Min(room, padding));
        }
        toast.Position = new(aside, height);
        if (row.Padding.Top != padding)
            row.Padding = row.Padding with { Top = padding, Bottom = padding };
    }

    /// <summary>At its usual place. A board that fills the screen has no edge to avoid.</summary>
    private static bool Covers(Rectangle toast, Area card) =>
        card.Min.Y > 0
        && card.Min.Y < HudLayout.ToastCentre + (toast.Height / 2)
        && MathF.Abs(card.Centre.X - (toast.Parent!.Width / 2)) < (card.Width + toast.Width) / 2;

    private static Area? CardOfWindow()
    {
        if (Modal.Topmost?.Get<WindowFrame>()?.card is not { } card)
            return null;
        var (area, unit) = (card.Node.Rect.ScreenArea, Interface.PixelsPerUnit);
        return Area.Between(area.Min / unit, area.Max / unit);
    }
}
