/*
 * Lays out the HUD's task card and gives one MissionHudWidget the parts that it has to fill or
 * switch. Card builds the frame and calls IconTile, Progress, Completed and Empty, which set
 * fields of that widget as they go and return their piece; Progress calls Wait and Rewards in
 * turn. The pieces share one area, so the order of the children decides what covers what. The
 * parts for a running, a done and a missing task are all built at once.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The task card, below the balances.</summary>
internal static class MissionCardLayout
{
    /// <summary>
    /// Below comes to 92 + 128 + 12 = 232, so a change of height also moves what is placed by it.
    /// </summary>
    public const float Top = 92,
        Width = 400,
        Height = 128;

    /// <summary>Where the next block of the right column begins.</summary>
    public const float Below = Top + Height + 12;

    /// <summary>
    /// TextLeft is 14 + 60 + 12 = 86: margin, tile and gap.
    /// </summary>
    private const float Edge = 14,
        Tile = 60,
        TextLeft = Edge + Tile + 12;

    private static readonly Color Amber = Color.Hex("#E0921B"),
        Done = Color.Hex("#1F7A4D");

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Card()
    {
        var ui = new Node("MissionHud").Add<MissionHudWidget>();
        ui.defaultMissionIcon = Icons.Get("quest");
        ui.portTaskIcon = Icons.Get("port");
        ui.contractTaskIcon = Icons.Get("contract");
        ui.titleText = Amount("", 20).Grow();
        ui.objectiveText = Text("", 18, Theme.Text2OverWorld).Wrapping(3).Size(Width - TextLeft - 10, 60).At(Anchor.TopLeft, TextLeft, 36);
        (ui.objectiveText.HeightAlign, ui.objectiveText.LineHeight) = (TextHeightAlign.Top, 1.1f);
        var cap = KeyCap("");
        var title = Row(8, ui.titleText, cap).Size(Width - TextLeft - 12, 28).At(Anchor.TopLeft, TextLeft, 10);
        // The title stays above the green of a done mission, whose reward is behind the same key.
        var card = Area(IconTile(ui), ui.objectiveText, Progress(ui), Completed(ui), title, Empty(ui))
            .Size(Width, Height)
            .At(Anchor.TopRight, Theme.ScreenEdge, Top)
            .Named("MissionCard");
        ui.openJournalButton = Pressable(card, ButtonStyle.Glass, Theme.Corners.Card);
        ui.openJournalButton.BaseColor = Theme.HudCard;
        // The gamepad gets to the journal through the phone.
        card.PressedBy(MissionJournalPanelUI.JournalKey, Key.GamepadStart, cap, isHintOnly: true);
        // PressedBy above has put the ButtonKey on the card, so this lookup has to come after it.
        ui.cardKey = card.Get<ButtonKey>()!;
        // The widget sits on the outer node, so hiding the card does not switch off the widget
        // that has to bring it back.
        ui.root = card.Node;
        return ui.Node.Rect.Fill().Holding(card);
    }

    private static Image IconTile(MissionHudWidget ui)
    {
        ui.missionIcon = Icon("quest", 38).At(Anchor.Centre);
        // Both marks lie on the same corner of the tile, so if both are shown, the later one
        // covers the earlier.
        var (story, daily) = (Mark("flag"), Mark("calendar"));
        (ui.storyIcon, ui.dailyIcon) = (story.Node, daily.Node);
        return Picture(Tile, Tile, Amber, Theme.Corners.Tile).Holding(ui.missionIcon, story, daily).At(Anchor.TopLeft, Edge, Edge);
    }

    private static Image Mark(string icon) =>
        Picture(26, 26, Theme.Panel, Theme.Corners.Round)
            .Holding(Icon(icon, 16, Theme.Gold).At(Anchor.Centre))
            .At(Anchor.BottomRight, -6, -8);

    /// <summary>
    /// Rewards and Wait start hidden, and the bar grows into what they and the text leave of the
    /// width, 400 - 28 = 372.
    /// </summary>
    private static Row Progress(MissionHudWidget ui) =>
        Row(
                12,
                Rewards(ui),
                Wait(ui),
                Bar(8, Theme.Gold, out ui.progressFill, Theme.BarTrackOverWorld).Grow(),
                Row(0, Amount("", 18).Out(out ui.progressText))
            )
            .Size(Width - (2 * Edge), 30)
            .At(Anchor.Bottom, 0, 4);

    private static Row Wait(MissionHudWidget ui)
    {
        // Without the hourglass it would look like the time that is left for the task above.
        var wait = Row(
                4,
                Icon("quest", 20, Theme.Text2OverWorld).Out(out ui.waitIcon),
                Icon("hourglass", 18, Theme.Text2OverWorld),
                Amount("", 18, Theme.Text2OverWorld).Out(out ui.waitText)
            )
            .Hidden();
        ui.waitRoot = wait.Node;
        return wait;
    }

    private static Button Rewards(MissionHudWidget ui)
    {
        var cap = KeyCap("");
        cap.Get<Image>()!.Color = Theme.TabOff;
        var button = Button(ButtonStyle.Gold, 30, Icon("gift", 20, Theme.Ink), Amount("", 18, Theme.Ink).Out(out ui.rewardsText), cap)
            .Named("MissionRewards")
            .Hidden();
        button.Get<Row>()!.Padded(new(8, 0)).Spacing = 6;
        // Both keys start at None; the widget gets the ButtonKey through rewardsKey and can give
        // it a key later.
        button.PressedBy(Key.None, Key.None, cap, isHintOnly: true);
        (ui.rewardsButton, ui.rewardsKey) = (button, button.Get<ButtonKey>()!);
        return button;
    }

    private static Row Completed(MissionHudWidget ui)
    {
        ui.completedText = Text("", 20, weight: FontWeight.SemiBold).Wrapping(2).Grow();
        // Padding 14, icon width 60 and gap 12 make the text begin at 86, which is TextLeft. The
        // ground lets taps through to the card's button.
        var overlay = Row(12, Icon("check_circle", Tile - 8).Width(Tile), ui.completedText)
            .Padded(new(Edge, 16, 44, 0))
            .Fill()
            .Named("Completed")
            .On(Done, Theme.Corners.Card, static ground => ground.CatchesTaps = false);
        ui.completedOverlay = overlay.Node;
        return overlay;
    }

    private static Rectangle Empty(MissionHudWidget ui)
    {
        // A box 76 high that starts at 6 has its middle at 44, the same as the tile, which is 60
        // high and starts at 14.
        ui.emptyText = Text("", 20, Theme.Text2OverWorld)
            .Wrapping(3)
            .Size(Width - TextLeft - 76, Tile + 16)
            .At(Anchor.TopLeft, TextLeft, Edge - 8);
        // The icon of 38 starts at 25, so its centre is at 44 too, where the tile has its own.
        var empty = Area(Icon("quest", 38).At(Anchor.TopLeft, Edge + 11, Edge + 11), ui.emptyText).Fill().Named("Empty");
        ui.emptyState = empty.Node;
        return empty;
    }
}
