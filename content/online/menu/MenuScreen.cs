using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The menu's canvases: the select screen over the stage, the character screen, and the windows above both.</summary>
internal static class MenuScreen
{
    public const float Edge = Theme.ScreenEdge,
        PanelWidth = 480;

    private const float MainHeight = 96,
        SecondHeight = 72,
        Gap = 16;

    /// <returns>What lets the screen appear.</returns>
    public static UIFadeIn AddTo(Scene scene, CharacterSelectUI ui)
    {
        var (news, friends) = (MenuDialogs.Changelog(), FriendsLayout.Panel());
        var (top, buttons) = (MenuTopRow.Make(ui, news, friends.widgetButton), Buttons(ui));
        var details = ClassDetails.Make(ui, out var closer).At(Anchor.BottomRight, Edge, Edge + SecondHeight + MainHeight + (2 * Gap));
        var cards = ClassCards.Make(ui).At(Anchor.BottomLeft, Edge, Edge);
        var link = ServerLayout.Status(18, Theme.Text2OverWorld).Padded(new(14, 0)).Height(32).OnGlass();
        var online = Row(8, link, FriendsLayout.Counter()).At(Anchor.BottomLeft, Edge, Edge + ClassCards.FullHeight + (Gap / 2));
        var select = Area(Shade(), online, cards, details, buttons, top).Named("SelectScreen").Fill();
        select.Add<Modal>(static modal => modal.KeepsArrows = true).CloseRequested = MenuTopRow.OpenSettingsByEscape;
        select.Add<MenuKeys>(keys => keys.screen = ui);
        ui.characterScreen = CharacterScreen(ui, top.Node, buttons.Node, closer.Node);

        AddCanvas(scene, ScreenLayer.Hud, Area(select, ui.characterScreen).Fill().With(static (SafeAreaPanel _) => { }));
        Component[] dialogs = [MenuDialogs.Name(ui), MenuDialogs.Confirm(ui), MenuDialogs.Unreadable(ui)];
        Component[] services = [PracticeSheetLayout.Sheet(), VideoLayout.Card(), .. AccountLayouts.ForMenu()];
        AddCanvas(
            scene,
            ScreenLayer.Windows,
            [.. dialogs, news, friends, ShopLayout.Panel(), VipLayout.Panel(), SettingsLayout.InMenu(), .. services]
        );
        AddCanvas(scene, ScreenLayer.Notices, SelectionFrame.Make());
        return select.Add<UIFadeIn>(static fade => (fade.duration, fade.blockRaycastsDuringFade) = (0.5f, false));
    }

    /// <summary>Lets a key and a button of the gamepad press it, and shows which: on a corner, or else in its row.</summary>
    public static T WithKey<T>(this T button, Key key, Key gamepadKey, bool isHintOnly = false, Anchor? corner = Anchor.TopRight)
        where T : Component
    {
        var cap = KeyCap("");
        if (corner is { } place)
            cap.At(place, place is Anchor.TopRight ? -4 : 0, -14);
        cap.Get<Image>()!.Color = Theme.Panel;
        return button.Holding(cap).PressedBy(key, gamepadKey, cap, isHintOnly);
    }

    private static void AddCanvas(Scene scene, ScreenLayer layer, params ReadOnlySpan<Component?> parts) =>
        scene.Add(layer.ToString()).Add<Canvas>(c => c.Order = (int)layer * 100).Holding(parts).Add<UIAutoClickSound>();

    /// <summary>The cards and the buttons stand out from the sand. It reaches beyond the safe area.</summary>
    private static Image Shade()
    {
        var shade = Picture(0, 0, Color.Clear).Named("Shade").But(static s => s.LowerColor = Color.Hex("#140E0A").WithAlpha(0.7f));
        (shade.Rect.AnchorMin, shade.Rect.AnchorMax) = (new(-1, 0), new(2, 0.26f));
        return shade;
    }

    private static Column Buttons(CharacterSelectUI ui)
    {
        ui.continueButton = MainButton("menu_continue", "play").Named("Continue");
        ui.newGameButton = MainButton("menu_new_game", "plus").Named("NewGame");
        ui.deleteButton = IconButton("delete", SecondHeight, ButtonStyle.Danger).Named("Delete");
        ui.mainPlace = Area(ui.newGameButton).Size(PanelWidth, MainHeight);
        ui.secondPlace = Area(ui.continueButton).Size(PanelWidth - SecondHeight - 12, SecondHeight).OnGlass();
        var main = Area(ui.mainPlace.Fill(), Area().Fill().WithKey(Key.Enter, Key.GamepadSouth, isHintOnly: true));
        var delete = Area(ui.deleteButton.Fill().WithKey(Key.Delete, Key.GamepadNorth)).Size(SecondHeight, SecondHeight).OnGlass();
        return Column(Gap, main.Size(PanelWidth, MainHeight), Row(12, ui.secondPlace, delete)).At(Anchor.BottomRight, Edge, Edge);
    }

    private static Button MainButton(string key, string icon) =>
        Button(ButtonStyle.Accent, key, icon, MainHeight)
            .Fill()
            .With(static (ButtonKey keys) => (keys.Key, keys.GamepadKey) = (Key.Enter, Key.GamepadSouth));

    private static CharacterScreenUI CharacterScreen(CharacterSelectUI ui, params Node[] hidden)
    {
        var screen = new Node("CharacterScreen").Rect.Fill().Add<CharacterScreenUI>();
        screen.hideWhileOpen = hidden;
        screen.selectButtonLabel = Text("", 30, weight: FontWeight.SemiBold);
        screen.selectButton = Button(ButtonStyle.Accent, MainHeight, screen.selectButtonLabel)
            .Named("Select")
            .WithKey(Key.Enter, Key.GamepadSouth);
        screen.backButton = Button(ButtonStyle.Glass, "menu_back", "arrow_left")
            .Named("Back")
            .WithKey(Key.Escape, Key.GamepadEast, isHintOnly: true);
        var buttons = Column(Gap, screen.selectButton, screen.backButton).Width(PanelWidth).At(Anchor.BottomRight, Edge, Edge);
        var root = Area(buttons).Named("Root").Fill().Hidden();
        root.Add<Modal>(modal => (modal.KeepsArrows, modal.CloseButton) = (true, screen.backButton));
        root.Add<MenuKeys>(keys => keys.screen = ui);
        (screen.panelRoot, screen.panelGroup) = (root.Node, root.Add<AlphaGroup>());
        return screen.Holding(root);
    }
}
