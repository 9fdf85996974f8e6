using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Along the top of the menu: the saved game, the state of the cloud, and what leads elsewhere.</summary>
internal static class MenuTopRow
{
    private const float Height = 72,
        BelowOffers = 210,
        Edge = MenuScreen.Edge;

    public static Rectangle Make(CharacterSelectUI ui, ChangelogBannerUI news, Button friends)
    {
        var waiting = Row(10, Icon("refresh", 24), Words("menu_cloud_checking")).Padded(new(20, 0)).Height(48).OnGlass();
        ui.cloudSyncIndicator = waiting.At(Anchor.Top, 0, BelowOffers).Hidden().Node;
        var tools = Row(
            12,
            friends,
            Languages(),
            Shop(),
            Tool("WhatsNew", "bell", Key.F1, Key.GamepadRightShoulder, news.ShowManual),
            Tool("Settings", "settings", Key.Escape, Key.GamepadStart, OpenSettings),
            Tool("Quit", "exit", Key.F10, Key.GamepadSelect, ui.AskToQuit)
        );
        var offers = Row(12, MenuOffersLayout.StarterBanner(ui), MenuOffersLayout.VehicleCarousel(ui), PromoStripes.Make(ui));
        offers.At(Anchor.TopLeft, Edge, Edge + Height + 12);
        return Area(SaveInfo(ui), offers, waiting, tools.At(Anchor.TopRight, Edge, Edge)).Named("TopRow").Fill();
    }

    /// <summary>The gamepad's button for going back has nowhere to go from here.</summary>
    public static void OpenSettingsByEscape()
    {
        if (Input.Device != InputDevice.Gamepad)
            OpenSettings();
    }

    private static void OpenSettings() => SettingsPanelUI.Instance?.Open();

    private static Dropdown Languages()
    {
        var chooser = LanguageLayout.Chooser(280).Height(Height);
        chooser.BaseColor = Theme.HudButton;
        chooser.List!.Add<Modal>(list => list.CloseRequested = chooser.Close);
        return chooser;
    }

    private static Button Shop() =>
        Tool("ShopButton", "shop", Key.F2, Key.GamepadLeftShoulder, static () => GemShopPanelUI.Instance?.Open())
            .But(static button => ShopAttentionDotUI.Attach(button));

    private static Button Tool(string name, string icon, Key key, Key gamepadKey, Action action)
    {
        var button = IconButton(icon, Height, ButtonStyle.Glass).Named(name).WithKey(key, gamepadKey, corner: Anchor.Bottom);
        button.Clicked.Join(action);
        return button;
    }

    private static Rectangle SaveInfo(CharacterSelectUI ui)
    {
        var info = ui.saveInfo = new Node("SaveInfo").Add<SaveInfoUI>();
        var (saved, name, warning) = (SavedGame(info), GameName(), Warning());
        (info.saveInfoRoot, info.noSave, info.unreadableSave) = (saved.Node, name.Node, warning.Node);
        return info.Node.Rect.Fill().Holding(AtCorner(saved), AtCorner(name), AtCorner(warning));

        static Row AtCorner(Row plate) => plate.Height(Height).At(Anchor.TopLeft, Edge, Edge).Hidden();
    }

    private static Row SavedGame(SaveInfoUI info)
    {
        info.saveLevelBadge = Amount("", 22).Centred().Fill();
        info.savePlayerName = Text("", 22, weight: FontWeight.Bold).But(static name => (name.UsesTags, name.GroupsDigits) = (false, false));
        (info.saveLevel, info.saveDays) = (Small(""), Small(""));
        var badge = Area(info.saveLevelBadge).Size(48, 48).On(Theme.Accent, Theme.Corners.Round);
        var crown = Icon("crown", 22, Theme.Gold).Named("VipCrown");
        info.vipCrown = crown.Node;
        var who = Row(14, badge, Column(-2, Row(6, info.savePlayerName, crown), Row(6, info.saveLevel, Small("·"), info.saveDays)));
        var balances = Row(
            24,
            Balance("money", out info.saveMoney),
            Balance("ingot", out info.saveGems),
            Balance("order", out info.saveOrders)
        );
        return Row(22, who, Picture(1, 36, Theme.Line), balances).Padded(new(14, 0, 26, 0)).OnGlass(Theme.Corners.Card, Theme.HudButton);

        static Label Small(string text) => Text(text, 16, Theme.Text2OverWorld);
        static Row Balance(string icon, out Label amount) => Row(10, Icon(icon, 30), Amount().Out(out amount));
    }

    private static Row GameName()
    {
        var name = Text("QUARNBY", 44, weight: FontWeight.Bold);
        var version = Text(DeviceFacts.Version, 16, Theme.Text2);
        return Row(14, Icon("rig", 44, Theme.Gold), name, version).Padded(new(20, 0, 24, 0)).OnGlass(Theme.Corners.Card, Theme.HudButton);
    }

    private static Row Warning() =>
        Row(14, Icon("warning", 32, Theme.Warning), Words("save_unreadable_title", 22, weight: FontWeight.SemiBold))
            .Named("DamagedSave")
            .Padded(new(20, 0, 26, 0))
            .OnGlass(Theme.Corners.Card, Theme.HudButton);
}
