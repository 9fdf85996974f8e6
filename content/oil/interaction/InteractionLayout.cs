/*
 * Builds two pieces of the HUD: up to four buttons for interactions, and the button that drops
 * cargo. MainButton and SmallButton each make a face, and Finish wraps it in a slightly wider
 * area, places that in the corner and ties it to its keys. The parts that change during play come
 * back through out parameters and are handed to InteractionUI or DropCargoButtonUI. These
 * components sit on an outer area that is not hidden, while what they control starts hidden.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The buttons for what the player can do here, in the lower right corner, and the one that puts things down.</summary>
internal static class InteractionLayout
{
    // The buttons are a little wider than what one sees of them: so the gaps between them come out right.
    private const float Margin = 9;
    /// <summary>
    /// Sizes of the visible face; Finish adds the margin on both sides.
    /// </summary>
    private const float Width = 384,
        Height = 104,
        SmallWidth = 80,
        SmallHeight = 76,
        CaptionBelow = 6;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Buttons()
    {
        var lower = MainButton(
            "Interact",
            Key.E,
            Key.GamepadWest,
            out var lowerText,
            out var lowerIcon,
            out var lowerKey,
            out var lowerAccent
        );
        var upper = MainButton(
            "InteractItem",
            Key.G,
            Key.GamepadEast,
            out var upperText,
            out var upperIcon,
            out var upperKey,
            out var upperAccent
        );
        var lowerAlt = SmallButton("InteractAlt", Key.Z, Key.GamepadLeft, out var lowerAltText, out var lowerAltIcon);
        var upperAlt = SmallButton("InteractItemAlt", Key.H, Key.GamepadRight, out var upperAltText, out var upperAltIcon);
        foreach (var button in (ReadOnlySpan<Button>)[lower, lowerAlt, upper, upperAlt])
            button.Add<HoldsItsPlace>();
        // Hidden twice over: Finish hides each button and this hides their common parent, so a
        // button appears only when both are shown. InteractionUI gets the parent as its rootPanel
        // and sits one level above it.
        var rows = Area(lower, lowerAlt, upper, upperAlt).Named("Rows").Fill().Hidden();
        return Area(rows)
            .Named("Interaction")
            .Fill()
            .With(
                (InteractionUI ui) =>
                {
                    (ui.rootPanel, ui.primaryAccent, ui.secondaryAccent) = (rows.Node, lowerAccent.Node, upperAccent.Node);
                    ui.primaryButton = lower;
                    ui.primaryButtonText = lowerText;
                    ui.primaryIcon = lowerIcon;
                    ui.primaryKey = lowerKey;
                    ui.secondaryButton = upper;
                    ui.secondaryButtonText = upperText;
                    ui.secondaryIcon = upperIcon;
                    ui.secondaryKey = upperKey;
                    (ui.primaryAltButton, ui.primaryAltText, ui.primaryAltIcon) = (lowerAlt, lowerAltText, lowerAltIcon);
                    (ui.secondaryAltButton, ui.secondaryAltText, ui.secondaryAltIcon) = (upperAlt, upperAltText, upperAltIcon);
                }
            );
    }

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Drop()
    {
        // Made beforehand because it is needed twice: as a part of the row, and by PressedBy
        // together with the keys.
        var cap = KeyCap("");
        var button = Pressable(
                Row(12, Icon("arrow_down", 24), Words("hud_drop", 22, weight: FontWeight.Bold), cap).Padded(new(24, 0, 16, 0)).Height(68),
                ButtonStyle.Glass
            )
            .Named("Drop")
            .At(Anchor.Bottom, 0, Theme.ScreenEdge)
            .Hidden();
        button.PressedBy(Key.Q, Key.GamepadDown, cap).Add<HoldsItsPlace>();
        return Area(button).Named("DropCargo").Fill().With((DropCargoButtonUI ui) => ui.dropButton = button);
    }

    private static Button MainButton(
        string name,
        Key key,
        Key gamepadKey,
        out Label text,
        out Image icon,
        out ButtonKey keys,
        out Image accent
    )
    {
        accent = Picture(84, 84, Theme.Accent, Theme.Corners.Tile).Named("Accent").Fill();
        icon = Icon("hand", 52).At(Anchor.Centre);
        // The label takes what the tile and the key cap leave: 384 - 26 padding - 84 tile - 32
        // gaps - 36 cap = 206 at most. Longer captions wrap, but to no more than two lines.
        text = Text("", 24, weight: FontWeight.Bold).Grow().But(static label => (label.Wraps, label.MaxLines) = (true, 2));
        var cap = KeyCap("").Height(36).MinWidth(36);
        var face = Row(16, Area(accent, icon).Size(84, 84).On(Theme.Neutral, Theme.Corners.Tile), text, cap)
            .Padded(new(10, 0, 16, 0))
            .Named("Face")
            .Fill(new(Margin, 0));
        return Finish(face, name, Width, Height, key, gamepadKey, cap, out keys);
    }

    /// <summary>
    /// Shows only an icon and a key cap on its face; the caption hangs below it and may be wider
    /// than the button, up to 80 + 3 * 9 = 107. The ButtonKey is discarded, since InteractionUI is
    /// given only those of the main buttons.
    /// </summary>
    private static Button SmallButton(string name, Key key, Key gamepadKey, out Label text, out Image icon)
    {
        icon = Icon("hand", 36).At(Anchor.Centre);
        text = Text("", 17, weight: FontWeight.SemiBold)
            .MaxWidth(SmallWidth + (3 * Margin))
            .At(Anchor.Bottom, 0, -CaptionBelow)
            .But(static label =>
            {
                label.Align = TextAlign.Centre;
                label.Wraps = true;
                label.LineHeight = 1.05f;
                label.Shadow = Theme.TextShadow;
            });
        // With the pivot at its top, the caption starts 6 units below the face and grows downwards
        // when it wraps. A pivot at the bottom would make it grow up over the icon.
        text.Rect.Pivot = new(0.5f, 1);
        var cap = KeyCap("").At(Anchor.TopRight, -8, -8);
        var face = Area(icon, cap, text).Named("Face").Fill(new(Margin, 0));
        return Finish(face, name, SmallWidth, SmallHeight, key, gamepadKey, cap, out _);
    }

    private static Button Finish(
        Component face,
        string name,
        float width,
        float height,
        Key key,
        Key gamepadKey,
        Row cap,
        out ButtonKey keys
    )
    {
        // The image goes on the face and not on the area around it, so the glass ends at the
        // visible edge and leaves the margin clear.
        face.Node.Add<Image>(static image => image.Corners = Theme.Corners.Button);
        var ground = face.Node.Get<Image>()!;
        var area = Area(face).Size(width + (2 * Margin), height).Named(name).Hidden();
        (area.AnchorMin, area.AnchorMax, area.Pivot) = (new(1, 0), new(1, 0), new(0.5f, 1));
        // The anchor is the lower right corner of the screen, and the pivot is the middle of the
        // top edge. Half the width is therefore taken off, and Margin is given back so that the
        // visible face, not the wider area, ends at ScreenEdge. For a main button the area is 384
        // + 18 = 402 wide, so its centre lies 201 + ScreenEdge - 9 from the right. This needs the
        // size set above.
        area.Position = new(Margin - Theme.ScreenEdge - (area.ExtraSize.X / 2), Theme.ScreenEdge + height);
        var look = area.Node.Add<ButtonLook>(l => (l.Style, l.Ground) = (ButtonStyle.Glass, ground));
        look.Show(ControlState.Normal);
        // Without tints of its own, the button leaves its colours to ButtonLook. PressedBy has to
        // come before the ButtonKey is read on the next line.
        var button = area.Node.Add<Button>(static b => b.Tints = Tints.None).PressedBy(key, gamepadKey, cap);
        keys = button.Get<ButtonKey>()!;
        return button;
    }
}
