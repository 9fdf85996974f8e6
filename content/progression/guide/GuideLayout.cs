/*
 * Builds the guide's share of the screen: the target marker, the task card, two strips of key
 * hints, the skip entry in the phone and the popup. The methods for the marker, the card, the
 * strips and the popup create nodes and store the controls in the fields of the component that
 * drives them. What those components show and hide later depends on these fields, so a control
 * that is replaced here must be assigned again. KeyStrip serves both the task card and the strip
 * beside it.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the guide puts on the screen: the task with its keys, the marker and the popup.</summary>
internal static class GuideLayout
{
    /// <summary>Above the windows, and below the frame that shows what the arrows have chosen.</summary>
    public const int PopupOrder = 150;

    private const float PinSize = 56;

    /// <summary>A key presses the button, and its cap follows the label.</summary>
    public static Button PressedBy(this Button button, Key key, Key gamepadKey, bool isHintOnly = false)
    {
        // The cap starts empty and goes two ways: into the button as a child, and to the PressedBy
        // that binds the keys. That one takes a cap as well, so it is another overload and not a
        // call of this method.
        var cap = KeyCap("");
        return button.Holding(cap).PressedBy(key, gamepadKey, cap, isHintOnly);
    }

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Marker()
    {
        var marker = new Node("TargetMarker").Add<FtueTargetMarker>(static marker => marker.upperHud = HudLayout.UpperPart);
        // The rim is the same icon, 6 larger and 3 lower, so that it shows 3 beyond the pin on
        // each side: it spans -7 to 55 in height, the pin -4 to 52. The distance stands above
        // both, at 58.
        var rim = Icon("pin", PinSize + 6, Theme.Ink.WithAlpha(0.75f)).At(Anchor.Bottom, 0, -7);
        var pin = Icon("pin", PinSize, Theme.Gold).At(Anchor.Bottom, 0, -4);
        var metres = Row(0, Amount("", 20).Into(ref marker.distanceText))
            .Padded(new(10, 2))
            .At(Anchor.Bottom, 0, PinSize + 2)
            .On(Theme.HudButton, Theme.Corners.KeyCap, static ground => ground.CatchesTaps = false);
        marker.markerRect = Area(rim, pin, metres).Size(0, 0).At(Anchor.Centre).Named("Pin");
        return marker.Node.Rect.Fill().Holding(marker.markerRect);
    }

    /// <summary>Where the missions' card will be.</summary>
    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Objective()
    {
        var ui = new Node("Objective").Add<FtueObjectiveUI>();
        ui.text = Text("", 22, weight: FontWeight.Bold).Wrapping(2).Width(316).Named("Task");
        ui.skipButton = SkipButton();
        ui.doneFlash = Picture(0, 0, Theme.TabOn.WithAlpha(0), Theme.Corners.Card).Fill().Named("Flash");
        // Left out of the column's layout, so that it covers the whole card. Otherwise it would
        // take a row and a gap of its own above the task.
        ui.doneFlash.Node.GetOrAdd<LayoutItem>().IsFree = true;
        var card = Column(
                8,
                ui.doneFlash,
                Row(12, Icon("flag", 36, Theme.Gold), ui.text),
                KeyStrip(Column(6), isForDayOne: false),
                Row(0, Space(), ui.skipButton)
            )
            .Padded(new(16, 12, 14, 8))
            .Width(MissionCardLayout.Width)
            .At(Anchor.TopRight, Theme.ScreenEdge, MissionCardLayout.Top)
            .Named("ObjectiveCard")
            .OnGlass(Theme.Corners.Card, Theme.HudCard)
            .With(static (CoversEffects _) => { })
            .Hidden();
        // The root is the card and not the component's own node, so that hiding the card leaves
        // the component active to show it again.
        ui.root = card.Node;
        return ui.Node.Rect.Fill().Holding(card);
    }

    /// <summary>
    /// Stands to the left of the task card: its distance from the right edge is the card's own plus
    /// the card's width, with a gap of 8.
    /// </summary>
    [JoinsScreen(ScreenLayer.Hud)]
    private static Column DayOneKeys() =>
        KeyStrip(Column(6).Padded(new(14, 10)).OnGlass(Theme.Corners.Card, Theme.HudCard), isForDayOne: true)
            .At(Anchor.TopRight, Theme.ScreenEdge + MissionCardLayout.Width + 8, MissionCardLayout.Top);

    /// <summary>Finding it in the phone is deliberate enough: it needs no second press.</summary>
    [JoinsStrip(StripPlace.Situation)]
    private static StripEntry SkipInStrip() =>
        new("track_next", "ftue_skip_step", static () => FtueManager.Instance?.SkipCurrentStep(), static () => FtueGates.IsActive);

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Popup()
    {
        var ui = new Node("GuidePopup").Add<FtuePopupPanel>(static popup => popup.focusSortingOrder = PopupOrder);
        var message = Text("", 30).Centred().But(static text => (text.Wraps, text.LineHeight) = (true, 1.35f));
        ui.continueButtonText = Text("", 26, weight: FontWeight.SemiBold);
        ui.cancelButtonText = Text("", 26, weight: FontWeight.SemiBold);
        ui.cancelButton = Button(ButtonStyle.Neutral, 72, ui.cancelButtonText).Named("Cancel").Grow().Hidden();
        var next = Button(ButtonStyle.Accent, 72, ui.continueButtonText)
            .Named("Continue")
            .PressedBy(Key.Enter, Key.GamepadSouth, isHintOnly: true);
        var card = Column(28, message, Row(16, ui.cancelButton, next.Grow())).Padded(36).Width(680).At(Anchor.Centre).OnWindow().Softly();
        var dimmer = Picture(0, 0, Theme.Dim).Fill().Named("Dimmer");
        var window = Framed(card, message, next).On(Color.Clear).Holding(dimmer);
        ui.focusDimmer = dimmer.Node;
        // Holding has added it after the card; as the first child it is drawn behind the card.
        ui.focusDimmer.SiblingIndex = 0;
        return ui.Around(window);
    }

    private static Button SkipButton()
    {
        var label = Words("ftue_skip_step", 16, Theme.Text2OverWorld);
        var button = Pressable(
            Row(8, label).Padded(new(10, 0, 4, 0)).Height(34).Named("SkipStep"),
            ButtonStyle.Neutral,
            Theme.Corners.Tile
        );
        // The gamepad gets to it through the phone.
        var start = KeyCap("");
        // This cap is tied to the label as a hint. The button's own binding below has no gamepad
        // key, so Backspace is the one key bound to press it here.
        label.PressedBy(Key.None, Key.GamepadStart, start, isHintOnly: true);
        return button.PressedBy(Key.Backspace, Key.None).Holding(start);
    }

    /// <summary>
    /// The strip's component sits on an outer column, while its root is the list inside, so hiding
    /// the list doesn't switch the component off. The single row built here is handed over as the
    /// pattern for the strip's rows.
    /// </summary>
    private static Column KeyStrip(Column list, bool isForDayOne)
    {
        var cap = KeyCap("").Height(30).MinWidth(30);
        var row = Row(10, cap, Text("", 20).Out(out var text))
            .Named("KeyHint")
            .Add<KeyHintUI>(hint =>
            {
                hint.cap = cap.Node.GetInChildren<Label>(evenInactive: true)!;
                hint.text = text;
            });
        return Column(0, list.Holding(row))
            .Named("Keys")
            .With((FtueKeyStripUI strip) => (strip.root, strip.rows, strip.isForDayOne) = (list.Node, new(row), isForDayOne));
    }
}
