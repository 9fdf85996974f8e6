using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The windows of the main menu.</summary>
internal static class MenuDialogs
{
    [Resource(ChangelogData.ResourcesName)]
    private static ChangelogData? LoadChangelog() => Resources.Content("online/menu/changelog.json").Read<ChangelogData>();

    public static Rectangle Confirm(CharacterSelectUI screen)
    {
        var ui = screen.confirmDeleteDialog = new Node("ConfirmDialog").Add<ConfirmDeleteDialogUI>();
        // It may hold the player's name.
        ui.messageText = Text("", 22).But(static t => t.UsesTags = false);
        (ui.confirmButtonText, ui.cancelButtonText) = (Caption(), Caption());
        ui.confirmButton = Button(ButtonStyle.Accent, 72, ui.confirmButtonText).Named("Confirm");
        var cancel = Button(ButtonStyle.Neutral, 72, ui.cancelButtonText).Named("Cancel");
        return ui.Around(Dialog(Text("").Hidden(), ui.messageText, cancel, ui.confirmButton));

        static Label Caption() => Text("", 24, weight: FontWeight.SemiBold);
    }

    public static Rectangle Unreadable(CharacterSelectUI screen)
    {
        var ui = screen.unreadableSaveDialog = new Node("UnreadableSaveDialog").Add<UnreadableSaveDialogUI>();
        ui.newGameButton = Button(ButtonStyle.Danger, "save_unreadable_new_game").Named("Replace");
        var quit = Button(ButtonStyle.Neutral, "save_unreadable_quit").Named("Quit");
        return ui.Around(
            Dialog(Words("save_unreadable_title"), Words("save_unreadable_body"), quit, ui.newGameButton).Named("UnreadableSave")
        );
    }

    public static Rectangle Name(CharacterSelectUI screen)
    {
        var ui = screen.nameInputDialog = new Node("NameDialog").Add<NameInputDialogUI>();
        ui.nameInput = TextInput("menu_name_placeholder", 500);
        ui.counterText = Text("", 20, Theme.Text2).Grow().But(static t => t.Align = TextAlign.Right);
        ui.letterKeys = LetterKeysLayout.For(ui.nameInput);
        ui.confirmButton = Button(ButtonStyle.Accent, "char_start_game").Named("Start").WithKey(Key.None, Key.GamepadStart);
        var (cancel, field) = (Button(ButtonStyle.Neutral, "common_cancel").Named("Cancel"), Row(8, ui.nameInput, ui.counterText));
        return ui.Around(
            Dialog(Words("char_enter_name"), Words("menu_name_hint", 20, Theme.Text2), cancel, ui.confirmButton, field, ui.letterKeys)
        );
    }

    public static ChangelogBannerUI Changelog()
    {
        var ui = new Node("Changelog").Add<ChangelogBannerUI>();
        var title = Words("changelog_title", 36, weight: FontWeight.Bold).Grow();
        var close = Button(ButtonStyle.Accent, "changelog_close").Named("CloseButton");
        ui.versionText = Amount("", 24, Theme.Gold);
        ui.bodyText = Text("", 22).But(static t => (t.Wraps, t.LineHeight) = (true, 1.5f));
        var body = Scrolling(Column(0, ui.bodyText)).Height(260);
        var card = Column(20, Row(14, Icon("bell", 36, Theme.Gold), title, ui.versionText), body, close).Padded(32).Width(760);
        ui.Around(Framed(card.At(Anchor.Centre).OnWindow().Softly(), title, close).Dimming().Named("ChangelogPanel"));
        return ui;
    }
}
