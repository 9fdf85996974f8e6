/*
 * Builds the chat's window and its small box for the HUD. Panel and Widget first create their
 * component, then store the parts in its fields while the tree is put together; Panel's helpers
 * are handed the same component and fill in their share. Several labels start empty and several
 * parts hidden, and the fields are the handles for changing them later. WidgetWidth also steers
 * ChatCorner, which places the box and the talk button beside it.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The chat's window, which leaves the game in sight, and its lines on the HUD.</summary>
internal static class ChatLayout
{
    public const float WidgetWidth = 480;

    private const float PanelWidth = 760,
        PanelHeight = 860;
    private const string GamepadLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ,.?!1234567890";

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("Chat").Add<ChatPanelUI>();
        var title = Words("chat_title", 30, weight: FontWeight.Bold).Named("Title").Grow();
        var close = IconButton("cross").Named("Close");
        var header = Row(12, Icon("chat", 34, Theme.Gold), title, close).Padded(new(8, 0, 0, 0));
        ui.feedbackText = Text("", 20, Theme.CannotPay).Named("Feedback").Hidden();
        var window = Column(12, header, Messages(ui).Grow(), ui.feedbackText, ReplyBar(ui), InputLine(ui))
            .Padded(20)
            .Size(PanelWidth, PanelHeight)
            .OnWindow();
        // The HUD's texts would shine through the chat's.
        window.Get<Image>()!.Color = Theme.Panel.WithAlpha(1);
        // InputLine has set inputField by now, since it ran among the arguments of the window's
        // column. Moved above that, this would hand over a field that is still unset.
        ui.letterKeys = LetterKeysLayout.For(ui.inputField, padding: 24, GamepadLetters).OnWindow().Named("LetterKeys");
        ui.letterKeys.writesSentences = true;
        var card = Row(12, window, ui.letterKeys).Aligned(Anchor.BottomLeft).At(Anchor.BottomLeft, Theme.ScreenEdge, Theme.ScreenEdge);
        return ui.Around(Framed(card.Softly(), title, close).On(Color.Clear).ClosedBeside());
    }

    /// <summary>
    /// Both delegates look up the instance when they are called, as neither need exist while the
    /// strip is built. Without a window the press does nothing; without an available chat the
    /// condition is false.
    /// </summary>
    [JoinsStrip(StripPlace.Chat)]
    private static StripEntry InStrip() =>
        new("chat", "hud_chat", static () => ChatPanelUI.Instance?.Open(), static () => ChatManager.Instance is { IsAvailable: true });

    /// <summary>The box; its plate stands on the lower edge and is as high as its lines.</summary>
    public static ChatMiniWidgetUI Widget()
    {
        var ui = new Node("ChatWidget").Add<ChatMiniWidgetUI>();
        ui.lines = new(Marked(18));
        ui.emptyHintText = Words("chat_widget_empty", 18, Theme.Text2OverWorld);
        ui.linesContainer = Column(4, ui.lines.Template, ui.emptyHintText).Padded(new(16, 16));
        var plate = ui.linesContainer.Width(WidgetWidth).At(Anchor.BottomLeft).Named("OpenChat").Hidden();
        // WithKey puts the ButtonKey on the plate, so the line that reads it has to come after
        // this one.
        ui.openButton = Pressable(plate, ButtonStyle.Glass).WithKey(Key.Enter, Key.None);
        plate.Get<ButtonKey>()!.RestsAfterWindows = true;
        plate.Add<HoldsItsPlace>();
        ui.widgetRoot = plate.Node;
        // Its own height is 0. ChatCorner adds the rest in LateFrame, from 0 up to 190 on foot
        // without touch or advice, and the plate, anchored at the bottom, grows upwards.
        return ui.Size(WidgetWidth, 0).Holding(plate);
    }

    private static Rectangle Messages(ChatPanelUI ui)
    {
        ui.rowTemplate = MessageRow().Hidden();
        ui.scrollRect = Scrolling(Column(6, ui.rowTemplate)).Fill();
        // It lies over the list in the same area and so takes no room from it. Its width is 760 -
        // 120 = 640.
        ui.statusText = Text("", 24, Theme.Text2).Centred().Wrapping(3).Width(PanelWidth - 120).At(Anchor.Centre);
        return Area(ui.scrollRect, ui.statusText);
    }

    /// <summary>
    /// The bar starts hidden, and replyBarRoot is the node by which it is shown or hidden as a
    /// whole.
    /// </summary>
    private static Row ReplyBar(ChatPanelUI ui)
    {
        ui.replyBarText = Marked(20).Grow();
        ui.replyCancelButton = IconButton("cross", 36).Named("CancelReply");
        var bar = Row(10, Icon("reply", 24, Theme.Text2), ui.replyBarText, ui.replyCancelButton).Padded(new(14, 0, 6, 0)).Height(48);
        ui.replyBarRoot = bar.On(Theme.Card, Theme.Corners.Tile).Hidden().Node;
        return bar;
    }

    private static Row InputLine(ChatPanelUI ui)
    {
        ui.inputField = TextInput("chat_placeholder").Grow();
        // The fixed width keeps the input field, which takes the rest of the row, from changing
        // size as the count gains digits.
        ui.charCounterText = Text("", 16, Theme.Text2).Centred().Width(68);
        ui.sendButton = Button(ButtonStyle.Accent, 56, Words("chat_send", 28, weight: FontWeight.Bold))
            .Named("Send")
            .WithKey(Key.None, Key.GamepadStart);
        return Row(8, ui.inputField, ui.charCounterText, ui.sendButton);
    }

    private static ChatMessageRowUI MessageRow()
    {
        // On gives the row its Image, so it must come before the lookup of that Image below, which
        // counts on finding one.
        var row = Column(0).Padded(new(14, 8)).Named("Message").On(Theme.Card, Theme.Corners.Tile);
        var ui = row.Add<ChatMessageRowUI>();
        (ui.background, ui.rowButton) = (row.Get<Image>()!, row.Add<Button>());
        ui.selfColor = Theme.Accent.WithAlpha(0.3f);
        ui.replyToMeColor = Theme.Gold.WithAlpha(0.14f);
        // The same gold as for a reply to the player, but about three times as strong, 0.45
        // against 0.14, so the flash can be seen on such a row too.
        ui.flashColor = Theme.Gold.WithAlpha(0.45f);
        ui.nameText = Text("", 20, weight: FontWeight.Bold).Verbatim().Grow();
        ui.timeText = Text("", 16, Theme.Text2);
        ui.messageText = Text("", 20).Verbatim().Wrapping(8);
        ui.hiddenText = Words("chat_msg_hidden", 18, Theme.TextOff).Hidden();
        var content = Column(4, Row(12, ui.nameText, ui.timeText), Quote(ui), ui.messageText, Actions(ui));
        // Name, time, quote, text and buttons hang under this one node and the notice for a hidden
        // message beside it, so the two can be swapped as wholes.
        ui.contentRoot = content.Node;
        return ui.Holding(content, ui.hiddenText);
    }

    /// <summary>It ends before the time: in the very middle of its row, no arrow would lead to it.</summary>
    private static Row Quote(ChatMessageRowUI ui)
    {
        ui.quoteAccent = Picture(4, 22, corners: 2);
        ui.quoteText = Marked(17).But(static text => text.Color = Theme.Text2).Grow();
        var quote = Row(8, ui.quoteAccent, ui.quoteText).Padded(new(6, 0, 10, 0)).Height(32).Named("Quote");
        ui.quoteButton = quote.On(Theme.HudRow.WithAlpha(0.25f), Theme.Corners.KeyCap).Grow().Add<Button>();
        // The padding of 56 belongs to an outer row, and quoteRoot is that row: hiding it takes
        // the gap away along with the quote.
        var line = Row(0, quote).Padded(new(0, 0, 56, 0));
        ui.quoteRoot = line.Node;
        return line;
    }

    private static Row Actions(ChatMessageRowUI ui)
    {
        // This label is kept in the component because its text starts empty; the other two buttons
        // have fixed words.
        ui.reportButtonLabel = Text("", 18, weight: FontWeight.SemiBold);
        ui.replyButton = Action("Reply", "reply", Words("chat_action_reply", 18, weight: FontWeight.SemiBold), ButtonStyle.Accent);
        ui.reportButton = Action("Report", "flag", ui.reportButtonLabel, ButtonStyle.Neutral);
        ui.blockButton = Action("Block", "blocked", Words("chat_action_block", 18, weight: FontWeight.SemiBold), ButtonStyle.Danger);
        var bar = Row(8, ui.replyButton, ui.reportButton, ui.blockButton).Padded(new(0, 4)).Hidden();
        ui.actionBar = bar.Node;
        return bar;

        static Button Action(string name, string icon, Label text, ButtonStyle style) =>
            Pressable(Row(8, Icon(icon, 20), text).Padded(new(12, 0)).Aligned(Anchor.Centre).Height(44), style, Theme.Corners.Tile)
                .Named(name)
                .Grow();
    }

    /// <summary>One line of players' words with colours in it. It keeps its size, and ends in an ellipsis.</summary>
    private static Label Marked(float size) => Text("", size).But(static text => (text.GroupsDigits, text.MinFontSize) = (false, 0));
}
