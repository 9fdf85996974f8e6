namespace Quarnby.Content;

// Boards that are panned and zoomed.
public static partial class Elements
{
    /// <summary>A window onto <paramref name="content"/>, with the zoom buttons in a corner and the keys that move it.</summary>
    public static T TreeBoard<T>(Rectangle content)
        where T : TreeBoardViewBase, new()
    {
        var zoomIn = IconButton("plus", 52, ButtonStyle.Glass).Named("ZoomIn");
        var zoomOut = IconButton("minus", 52, ButtonStyle.Glass).Named("ZoomOut");
        var fit = IconButton("full_screen", 52, ButtonStyle.Glass).Named("ZoomFit").Keyed(Key.F, Key.GamepadRightStick);
        var viewport = Area(content.Size(0, 0).At(Anchor.Centre), Column(12, fit, zoomIn, zoomOut).At(Anchor.BottomRight, 16, 16))
            .Named("Board")
            .On(Color.Hex("#0D121C"), Theme.Corners.Card)
            .With(static (Mask mask) => mask.ShowsImage = true);
        return viewport.Add<T>(board =>
        {
            board.content = content;
            (board.zoomInButton, board.zoomOutButton, board.fitButton) = (zoomIn, zoomOut, fit);
        });
    }

    /// <summary>Lets a key or a button of the gamepad press it, and shows that one in its corner.</summary>
    public static Button Keyed(this Button button, Key key, Key gamepadKey)
    {
        var cap = KeyCap("").At(Anchor.TopRight, -6, -10);
        cap.Node.Get<Image>()!.Color = Theme.TabOff;
        return button.Holding(cap).With((ButtonKey k) => (k.Key, k.GamepadKey, k.Cap) = (key, gamepadKey, cap.Node));
    }
}
