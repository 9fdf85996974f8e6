/*
 * Lays out three things about other players: the chip that counts who is online, the window that
 * lists the room, and the fight and invite buttons in the world. Each method builds its elements
 * and passes them to a component that fills and shows them. The strip entry opens the window
 * through RoomPlayersPanelUI. PlayerRow, SmallButton and ActionRow make the repeated pieces, with
 * texts left empty where the component has to write them.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The online counter, the list of the room's players, and the buttons beside those who are near.</summary>
internal static class PlayersLayout
{
    private const float CounterHeight = 36;
    private const float ButtonSize = 92,
        IconSize = 56,
        RowSpacing = 14,
        CaptionGap = 10,
        CaptionFontSize = 30;

    /// <summary>Beside the minimap, above the clock.</summary>
    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Counter()
    {
        var count = Text("", 18, weight: FontWeight.SemiBold);
        // Its height and a space of 8 are taken off BelowMinimap, so the chip ends 8 above that
        // line whatever CounterHeight is.
        var chip = Row(8, Icon("globe", 20, Theme.Good), count)
            .Padded(new(12, 0))
            .Height(CounterHeight)
            .OnGlass(Theme.Corners.Tile)
            .At(Anchor.TopLeft, HudLayout.BesideMinimap, HudLayout.BelowMinimap - CounterHeight - 8)
            .With(static (TakesMinimapsPlace _) => { })
            .Named("OnlineCount")
            .Hidden();
        // The component goes on the outer area and gets the chip as its visualRoot, so it can run
        // while the chip is hidden.
        return Area(chip)
            .Named("OnlineCounter")
            .Fill()
            .With((MultiplayerHudCounterUI ui) => (ui.countText, ui.visualRoot) = (count, chip.Node));
    }

    /// <summary>
    /// Both functions look up their instance when called, not when the entry is made. Without a
    /// connector the second one gives false, the same as being offline.
    /// </summary>
    [JoinsStrip(StripPlace.Players)]
    private static StripEntry InStrip() =>
        new(
            "people_team",
            "hud_players",
            static () => RoomPlayersPanelUI.Instance?.Open(),
            static () => MultiplayerConnector.Instance is { IsOnline: true }
        );

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle List()
    {
        var ui = new Node("RoomPlayers").Add<RoomPlayersPanelUI>();
        // One row is built as the template. The scrolling column below must hold it, so that the
        // rows of the list belong there.
        ui.rows = new(PlayerRow());
        ui.emptyText = Text("", 24, Theme.Text2).Centred().Wrapping(2).Width(720).At(Anchor.Centre);
        var hint = Words("players_hint", 18, Theme.Text2).Centred().Wrapping(2);
        var body = Column(16, Scrolling(Column(8, ui.rows.Template)).Grow(), hint, ui.emptyText).Padded(24);
        return ui.Around(Window("people_team", "hud_players", body, 1240, 820));
    }

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Actions()
    {
        var fight = ActionRow("Fight", InteractionIcon.Fight, "ff_world_btn", Key.X, Key.GamepadRightStick);
        var invite = ActionRow("Invite", InteractionIcon.Invite, "party_world_btn", Key.C, Key.None);
        var column = Column(RowSpacing, fight, invite).At(Anchor.Centre).Hidden();
        // Pivots on the middle of the left edge: placed at a point beside a player, the column
        // grows to the right of it, however long the captions are.
        column.Node.Rect.Pivot = new(0, 0.5f);
        var group = column.Add<GhostActionGroupUI>();
        (group.fade, group.fightButton, group.inviteButton) = (column.Add<AlphaGroup>(), fight, invite);
        // The group is handed over as a template. It is hidden and the component starts disabled,
        // so nothing shows until other code enables it.
        return Area(column)
            .Named("GhostPlayerActions")
            .Fill()
            .With((GhostPlayerActionsUI ui) => (ui.groupTemplate, ui.IsEnabled) = (group, false));
    }

    private static RoomPlayerRowUI PlayerRow()
    {
        var status = Icon("microphone", 30).At(Anchor.Centre);
        var (name, voice) = (Text("", 24, weight: FontWeight.SemiBold), Text("", 18, Theme.Text2));
        // A name is no number: with grouping, one such as "Rider12345" could be shown with a
        // separator in it.
        name.GroupsDigits = false;
        var (visit, invite, mute) = (SmallButton("Visit"), SmallButton("Invite"), SmallButton("Mute"));
        var tile = Area(status).Size(52, 52).On(Theme.Neutral, Theme.Corners.Tile);
        var line = Row(12, tile, Column(0, name, voice).Grow(), visit.Button, invite.Button, mute.Button)
            .Padded(new(12, 0))
            .Height(76)
            .On(Theme.Card, Theme.Corners.Button);
        // Sits on the line itself, so the image it takes as background is the one On made above;
        // without that call there would be none to get.
        var row = line.Add<RoomPlayerRowUI>();
        (row.background, row.statusIcon) = (line.Get<Image>()!, status);
        (row.nameText, row.subText) = (name, voice);
        (row.visit, row.invite, row.mute) = (visit, invite, mute);
        return row;
    }

    /// <summary>
    /// The name is only that of the node. The label starts empty and is returned with the button,
    /// so that the row can change what it says.
    /// </summary>
    private static RowAction SmallButton(string name)
    {
        var label = Text("", 20, weight: FontWeight.SemiBold);
        return new(Button(ButtonStyle.Neutral, 56, label).Width(200).Named(name), label);
    }

    private static Button ActionRow(string name, InteractionIcon icon, string key, Key keyboardKey, Key gamepadKey)
    {
        var picture = Picture(IconSize, IconSize).Named("Icon").At(Anchor.Centre);
        InteractionIconCatalog.Instance.TryGet(icon, out var sprite, out var tint);
        (picture.Color, picture.KeepsAspect) = (tint, true);
        // Deals with the case that the catalogue had no sprite, which is why the result of TryGet
        // is not looked at. The circle has a fixed size, so the row keeps its shape either way.
        picture.ShowOrHide(sprite);
        var cap = KeyCap("").At(Anchor.TopRight, -2, -2);
        cap.Get<Image>()!.Color = Theme.TabOff;
        var circle = Area(picture, cap).Size(ButtonSize, ButtonSize).OnGlass(Theme.Corners.Round).Named("Circle");
        var caption = Words(key, CaptionFontSize, weight: FontWeight.SemiBold).Named("Caption");
        (caption.OutlineWidth, caption.OutlineColor) = (2, Color.Black.WithAlpha(220 / 255f));
        // The clear ground makes the whole row, caption included, one surface to press, while
        // Target lets only the circle show the button's state.
        return Row(CaptionGap, circle, caption)
            .Named(name)
            .On(Color.Clear)
            .Add<Button>(button => button.Target = circle.Get<Image>())
            .PressedBy(keyboardKey, gamepadKey, cap);
    }
}
