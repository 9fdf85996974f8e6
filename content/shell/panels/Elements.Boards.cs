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
        NameTriggers(zoomOut, zoomIn);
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

    /// <summary>The hidden template of the lines between nodes.</summary>
    public static Image BoardLine(float thickness, Color color) =>
        Picture(0, thickness, color, Theme.Corners.Round).At(Anchor.Centre).Hidden();

    /// <summary>A word on a coloured ground, on the sheet that tells of a board's node.</summary>
    public static Row PaperChip(Color ink, out Image ground, out Label text)
    {
        var chip = Row(0, Text("", 16, ink, FontWeight.Bold).Out(out text))
            .Padded(new(14, 0))
            .Height(34)
            .On(Theme.Idle, Theme.Corners.Round);
        ground = chip.Node.Get<Image>()!;
        return chip;
    }

    /// <summary>Lets a key or a button of the gamepad press it, and shows that one in its corner.</summary>
    public static Button Keyed(this Button button, Key key, Key gamepadKey)
    {
        var cap = KeyCap("").At(Anchor.TopRight, -6, -10);
        cap.Node.Get<Image>()!.Color = Theme.TabOff;
        return button.Holding(cap).PressedBy(key, gamepadKey, cap);
    }
}
