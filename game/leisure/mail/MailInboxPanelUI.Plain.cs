using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class MailInboxPanelUI
{
    /// <summary>The scene's window, or else a plain one. None without a HUD to put it on.</summary>
    public static MailInboxPanelUI? Ensure() =>
        Instance
        ?? Plain.OnHud<MailInboxPanelUI>(
            "MailInboxPanel",
            static ui => ui.BuildPlain(),
            "[MailInbox] Не нашёл HUD-канвас — панель не открыть."
        );

    private static Rectangle PlainRow(Node content)
    {
        var ground = Plain.Plate("RowTemplate", content, CardColor).Hidden();
        var row = ground.Add<MailRowUI>();
        row.Background = ground;
        row.HeaderText = Plain.Text("Header", row.Node, 24, TextSub).Verbatim().Place(16, 4, 1470, 40);
        row.BodyText = Plain.Text("Body", row.Node, 24, TextMain, Anchor.TopLeft).Wrapping().Verbatim().Place(16, 48, 1470, 90);
        row.ReplyButton = Action("Reply", "mail_row_reply", ButtonAccent, 12, 200);
        row.ReportButton = Action("Report", "mail_row_report", ButtonNeutral, 220, 220);
        row.BlockButton = Action("Block", "mail_row_block", ButtonNeutral, 448, 230);
        row.DeleteButton = Action("Delete", "mail_row_delete", ButtonDanger, 686, 180);
        return ground.Rect;

        Button Action(string name, string key, Color color, float x, float width)
        {
            var button = Plain.Button(name, row.Node, color, 22, out var label).Place(x, 144, width, 48);
            label.Saying(key);
            return button;
        }
    }

    private void BuildPlain()
    {
        var card = Plain.Window(this, 1536, 950);
        titleText.Saying("mail_inbox_title");
        subtitleText = Plain.Text("Subtitle", card, 24, TextSub, Anchor.Right).Place(900, 22, 520, 60);
        emptyText = Plain.Text("Empty", card, 28, TextSub, Anchor.Centre).Place(16, 420, 1504, 60);
        emptyRoot = emptyText.Node;
        hintText = Plain.Text("Hint", card, 22, TextSub, Anchor.Centre).Saying("mail_inbox_hint").Place(16, 884, 1504, 56);
        var view = CreateImage("Scroll", card, Color.Clear, raycast: true).Place(16, 110, 1504, 770).Node;
        view.Add<Mask>();
        var content = CreateRect("Content", view);
        TopStrip(content, 0);
        list = view.Add<VirtualListUI>();
        list.BindRefs(view.Add<ScrollView>(scroll => scroll.Content = content), content, PlainRow(content.Node), 200, 8, 6);
    }
}
