/*
 * Builds the phone's window and the HUD button that goes with it. Panel puts PhonePanelUI on an
 * outer node and the hub and search components on the device inside it. StatusBar, Page and the
 * strip then make the controls and store them in the fields of those three, so the components must
 * exist before their builders run. The window frame comes last, since it needs the title, the
 * close button and the search field that StatusBar made.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The phone, held sideways: a status bar, a bright page with the hub and the apps, and the strip along its lower edge.</summary>
internal static class PhoneLayout
{
    public const float Inset = 20,
        Gap = 12;

    /// <summary>
    /// These are fixed layout units; the widths of the strip and the app grid are worked out from
    /// them, so a change here must still leave room for the tiles.
    /// </summary>
    private const float Width = 1720,
        Height = 1000,
        HubWidth = 600,
        ScrollBarRoom = 20;

    [JoinsButtonRow(10)]
    public static Button HudButton()
    {
        var cap = KeyCap("").At(Anchor.BottomRight, -8, -14);
        // It hangs over the sky, not over a plate.
        cap.Get<Image>()!.Color = Theme.TabOff;
        var button = IconButton("phone", style: ButtonStyle.Glass).Holding(cap).Named("PhoneButton");
        // PhoneHudButton is added to the button's own node and given the button it sits on.
        return button.With((PhoneHudButton hud) => hud.button = button).PressedBy(Key.Tab, Key.GamepadStart, cap);
    }

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("Phone").Add<PhonePanelUI>();
        var device = Column(Gap).Padded(new(Inset, 14, Inset, Inset)).Size(Width, Height).At(Anchor.Centre).OnWindow();
        device.Get<Image>()!.But(static edge => (edge.Color, edge.BorderWidth, edge.BorderColor) = (Color.Hex("#0B0E14"), 3, Theme.TabOff));
        // Both components live on the device's node, and are passed on so that the status bar and
        // the page can fill in their fields.
        var (hub, search) = (device.Add<PhoneHubUI>(), device.Add<PhoneAppSearchUI>());
        var bar = StatusBar(hub, search, out var title, out var close);
        // The strip gets what the device's side padding leaves: 1720 - 2 × 20 = 1680.
        ui.strip = PhoneStripLayout.Strip(Width - (2 * Inset));
        device.Holding(bar, Page(ui, hub, search), ui.strip).With((PhoneJumpKeys keys) => (keys.search, keys.strip) = (search, ui.strip));
        // Tab and the pad's start button are also the keys that press the HUD button, so change
        // them in both places.
        var window = Framed(device.Softly(), title, close).Dimming().ClosedBy(Key.Tab, Key.GamepadStart);
        // Can be set only now: StatusBar made the input, and Framed made the window that has the
        // modal.
        window.modal.SearchField = search.input;
        return ui.Around(window);
    }

    private static Row StatusBar(PhoneHubUI hub, PhoneAppSearchUI search, out Label title, out Button close)
    {
        var clock = Amount("", 26).Width(84).Out(out var time).With((PhoneStatusBarUI bar) => bar.timeText = time);
        var demand = Text("", 20, Theme.Gold, FontWeight.Bold);
        var money = Amount().With((HUDController ui) => ui.demandText = demand);
        // Set in a second step, because the lambda above runs while money is still being assigned
        // and so can't use it.
        money.Get<HUDController>()!.moneyText = money;
        money.LeftOut = '$';
        title = Words("hud_phone", 22, Theme.Text2, FontWeight.SemiBold);
        close = IconButton("cross").Named("Close");
        hub.gemsText = Amount();
        hub.ordersText = Amount();
        hub.levelText = Text("", 22, weight: FontWeight.SemiBold);
        search.input = TextInput("phone_search", 340).Named("Search");
        var balances = Row(
            28,
            demand,
            Row(8, Icon("money", 28), money),
            Row(8, Icon("ingot", 28), hub.gemsText),
            Row(8, Icon("order", 28), hub.ordersText),
            hub.levelText
        );
        return Row(
                Gap,
                clock,
                title,
                PadCap(Key.GamepadLeftShoulder),
                PadCap(Key.GamepadRightShoulder),
                Space(),
                balances.Padded(new(16, 0)),
                search.input,
                close
            )
            .Padded(new(12, 0, 0, 0))
            .Height(56);
    }

    private static Row Page(PhonePanelUI ui, PhoneHubUI hub, PhoneAppSearchUI search)
    {
        // The width left for the apps: 1720, less the device's two side insets and the page's left
        // one (60), the gap (12), the hub (600), the scroll bar (20) and the page's right padding
        // (4), is 1024.
        var apps = PhoneTiles.Apps(ui, search, Width - (3 * Inset) - Gap - HubWidth - ScrollBarRoom - 4);
        // PhoneTiles.Apps sets passportApp, so this must come after it.
        hub.companyEntry = ui.passportApp;
        ui.lockHint = ToastMessage().At(Anchor.Bottom, 0, 24);
        // Height zero with Grow lets the page fill what the status bar and the strip leave of the
        // device's height.
        var page = Row(Gap, PhoneHubLayout.Hub(hub).Width(HubWidth), apps.Grow(), ui.lockHint)
            .Padded(new(Inset, Inset, 4, Gap))
            .But(static row => row.ExpandsHeight = true)
            .Height(0)
            .Grow()
            .On(Theme.Page, Theme.Corners.Card);
        // The group covers the page alone; fading it leaves the status bar and the strip as they
        // are.
        hub.openGroup = page.Add<AlphaGroup>();
        return page;
    }

    /// <summary>A list on the bright page, where the usual scroll bar can't be seen.</summary>
    public static ScrollView PaperList(Layout content) =>
        Scrolling(content)
            .But(static list =>
                list.Node.GetInChildren<ScrollBar>(evenInactive: true)!.Handle!.Get<Image>()!.Color = Theme.Ink2.WithAlpha(0.4f)
            );

    /// <summary>A bright card that can be pressed.</summary>
    public static Button PaperCard(Component face) => face.On(Theme.PaperCard, Theme.Corners.Button).Add<Button>();
}
