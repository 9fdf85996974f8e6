namespace Quarnby.Content;

// Windows over the game.
public static partial class Elements
{
    private const float HeaderHeight = 96;

    /// <summary>
    /// A window with its header, over the dimmed game: the returned root is what a panel switches on and off. The panel's own
    /// component sits on an area around it, which stays active:
    /// <c>Area(Window(…).Hidden().Out(out var root)).Fill().With((RigPanelUI panel) => panel.root = root.Node)</c>.
    /// Escape, the cross and a click beside the window press the close button. The body gets all the room below the header.
    /// </summary>
    public static Image Window(
        string name,
        string icon,
        string titleKey,
        Component body,
        out Button close,
        float width = 1640,
        float height = 968,
        params ReadOnlySpan<Component?> header
    )
    {
        close = IconButton("cross").Named("Close");
        var top = Row(12, Icon(icon, 40, Theme.Gold), Words(titleKey, 42, weight: FontWeight.Bold).Named("Title").Grow())
            .Holding(header)
            .Holding(close)
            .Padded(new(28, 0, 20, 0))
            .Named("Header")
            .On(Theme.Header);
        (top.Node.Rect.FitsWidth, top.Node.Rect.FitsHeight) = (false, false);
        (top.Node.Rect.AnchorMin, top.Node.Rect.AnchorMax, top.Node.Rect.Pivot, top.Node.Rect.ExtraSize) = (
            new(0, 1),
            Vector2.One,
            new(0.5f, 1),
            new(0, HeaderHeight)
        );
        var frame = Area(body.Fill(new(0, HeaderHeight, 0, 0)), top)
            .Size(width, height)
            .At(Anchor.Centre)
            .Named("Window")
            .On(Theme.Panel, Theme.Corners.Window, static ground => ground.Shadow = Theme.WindowShadow)
            .With(static (Mask mask) => mask.ShowsImage = true)
            .With(static (AlphaGroup _) => { })
            .With(static (OpensSoftly _) => { });
        return Backdrop(name, frame, close);
    }

    /// <summary>A question with two answers. The harmless one is neutral and stands left.</summary>
    public static Image Dialog(string name, Label title, Label text, Button no, Button yes)
    {
        title.FontSize = 30;
        title.Weight = FontWeight.Bold;
        text.Wraps = true;
        var frame = Column(20, title, text, Row(16, no.Grow(), yes.Grow()))
            .Padded(32)
            .Width(640)
            .At(Anchor.Centre)
            .Named("Window")
            .On(Theme.Panel, Theme.Corners.Window, static ground => ground.Shadow = Theme.WindowShadow)
            .With(static (AlphaGroup _) => { })
            .With(static (OpensSoftly _) => { });
        return Backdrop(name, frame, no);
    }

    private static Image Backdrop(string name, Component frame, Button close)
    {
        var dim = New<Image>(name, static image => image.Color = Theme.Dim).Fill().Holding(frame);
        var modal = dim.Node.Add<Modal>(m => m.CloseButton = close);
        dim.Node.Add<ClosesOnTap>(c => c.Window = modal);
        return dim;
    }
}
