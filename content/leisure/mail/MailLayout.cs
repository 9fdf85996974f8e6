/*
 * Builds the two mail windows, the inbox with its list of letters and the sheet for writing one.
 * Each builder puts its panel component on a new node, fills the component's fields with the
 * elements it makes, and returns them laid out in a window. LetterRow makes the one row that the
 * inbox hands to its virtual list, and WritingField the text box that the letter keys of the
 * compose window write into.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The inbox, and the sheet on which a letter is written.</summary>
internal static class MailLayout
{
    /// <summary>Four lines hold the longest letter.</summary>
    private const float RowHeight = 176;
    /// <summary>
    /// The 40 characters offered by the letter keys beside the text box.
    /// </summary>
    private const string LetterKeyLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ.,!?1234567890";

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Inbox()
    {
        var ui = new Node("MailInbox").Add<MailInboxPanelUI>();
        ui.subtitleText = Text("", 22, Theme.Text2OverWorld);
        ui.emptyText = Text("", 24, Theme.Text2OverWorld).Centred().Wrapping(3);
        ui.hintText = Words("mail_inbox_hint", 18, Theme.Text2).Centred();
        // The notice shares an area with the list and lies over its middle; emptyRoot gives the
        // panel one node for icon and text together.
        var empty = Column(16, Row(0, Icon("mail", 96, Theme.TextOff)).Aligned(Anchor.Centre), ui.emptyText).Width(640).At(Anchor.Centre);
        ui.emptyRoot = empty.Node;
        // The list gets a single row and one fixed height, so a row cannot grow with its letter.
        ui.list = VirtualList(LetterRow(), RowHeight);
        var body = Column(16, Area(ui.list.Fill(), empty).Grow(), ui.hintText).Padded(24);
        return ui.Around(Window("mail", "mail_inbox_title", body, 1560, 940, ui.subtitleText));
    }

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Compose()
    {
        var ui = new Node("MailCompose").Add<MailComposePanelUI>();
        ui.toText = PaperParts.Ink(24, FontWeight.Bold).Verbatim();
        ui.inputField = WritingField();
        ui.counterText = PaperParts.Note().But(static text => text.Align = TextAlign.Right);
        ui.feedbackText = Text("", 20, Theme.Text2).Wrapping(2);
        ui.cancelButton = Button(ButtonStyle.Neutral, "mail_compose_cancel").Width(240).Named("CancelLetter");
        // With Key.None the keyboard has no shortcut for sending, so nothing typed into the letter
        // can send it; a gamepad has Start.
        ui.sendButton = Button(ButtonStyle.Accent, "mail_compose_send", "send")
            .Width(320)
            .Named("SendLetter")
            .WithKey(Key.None, Key.GamepadStart);
        var stamp = Area(Icon("home", 30).At(Anchor.Centre)).Size(48, 56).On(Theme.Accent, 4);
        var sheet = Column(10, Row(12, ui.toText.Grow(), stamp), ui.inputField, ui.counterText).Padded(new(28, 20)).OnPaper();
        // Needs the finished input field, so it must come after WritingField.
        ui.letterKeys = LetterKeysLayout.For(ui.inputField, letters: LetterKeyLetters);
        ui.letterKeys.writesSentences = true;
        // Both are kept in variables because the header holds them and Framed below needs them
        // again.
        var (title, close) = (Words("mail_compose_title", 36, weight: FontWeight.Bold).Named("Title"), IconButton("cross").Named("Close"));
        var header = Row(12, Icon("mail", 40, Theme.Gold), title.Grow(), close);
        var card = Column(
                14,
                header,
                sheet,
                ui.feedbackText,
                Row(0, ui.letterKeys).Aligned(Anchor.Centre),
                Row(0, ui.cancelButton, Space(), ui.sendButton)
            )
            .Padded(24)
            .Width(1000)
            .At(Anchor.Centre)
            .OnWindow();
        return ui.Around(Framed(card.Softly(), title, close).Dimming());
    }

    private static TextInput WritingField()
    {
        // The width is what the card leaves: 1000, less 24 of padding on either side, less 28 on
        // either side of the sheet, makes 896. Change them together.
        var field = TextInput("mail_compose_placeholder", 896, lines: 5).Named("LetterText");
        // The field lies on paper, so its ground, border and both texts take the page and ink
        // colours.
        var ground = field.Get<Image>()!;
        (ground.Color, ground.BorderColor) = (Theme.Page, Theme.Idle);
        (field.Label!.Color, field.Placeholder!.Color) = (Theme.Ink, Theme.Ink2);
        return field;
    }

    private static MailRowUI LetterRow()
    {
        var line = Row(20).Padded(new(20, 14)).Named("Letter").OnCard();
        var ui = line.Add<MailRowUI>();
        ui.Background = line.Get<Image>()!;
        ui.HeaderText = Text("", 20, Theme.Gold, FontWeight.SemiBold).Verbatim();
        // Held to the top, so that a short letter starts right under its header and not in the
        // middle of the space for four lines.
        ui.BodyText = Text("", 22).Verbatim().Wrapping(4).But(static text => text.HeightAlign = TextHeightAlign.Top);
        ui.ReplyButton = Action(ButtonStyle.Accent, "send", "mail_row_reply").Named("Reply");
        ui.DeleteButton = Action(ButtonStyle.Neutral, "delete", "mail_row_delete").Named("Delete");
        ui.ReportButton = Action(ButtonStyle.Neutral, "flag", "mail_row_report").Named("Report");
        ui.BlockButton = Action(ButtonStyle.Neutral, "blocked", "mail_row_block").Named("Block");
        // Of the row's 176, padding takes 28, the gap 4 and the body 116, which leaves 28 for the
        // header.
        var words = Column(4, ui.HeaderText, ui.BodyText.Height(116));
        // Two by two buttons take 2 x 56 + 10 = 122 in height, which fits into the 148 inside the
        // padding.
        line.Holding(words.Grow(), Grid(2, 212, 56, 10, ui.ReplyButton, ui.DeleteButton, ui.ReportButton, ui.BlockButton));
        return ui;
    }

    /// <summary>
    /// The growing label takes up the room after the icon, so the labels of buttons in one column
    /// begin at the same place.
    /// </summary>
    private static Button Action(ButtonStyle style, string icon, string key) =>
        Pressable(Row(10, Icon(icon, 24), Words(key, 18, weight: FontWeight.SemiBold).Grow()).Padded(new(14, 0)), style);
}
