/*
 * Builds the letter window in code where the scene brings none. Ensure hands BuildPlain to
 * Plain.OnHud, and BuildPlain fills the fields that Prepare and Open use, with PlainInput making
 * the text field. The letterKeys field stays null in this form, which OfferLetters allows for.
 */
using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class MailComposePanelUI
{
    /// <summary>The scene's window, or else a plain one. None without a HUD to put it on.</summary>
    public static MailComposePanelUI? Ensure() =>
        Instance
        ?? Plain.OnHud<MailComposePanelUI>(
            "MailComposePanel",
            static ui => ui.BuildPlain(),
            "[MailCompose] Не нашёл HUD-канвас — окно не открыть."
        );

    /// <summary>
    /// Text and caret lie inside the masked area, so a long letter is clipped at the field's inner
    /// edge. The caret is a child of the text and shares its coordinates. Placeholder and text fill
    /// the same area, so both start at the same corner.
    /// </summary>
    private static TextInput PlainInput(Node card)
    {
        var ground = CreateImage("Input", card, Color.White.WithAlpha(0.08f), raycast: true).Place(30, 150, 1040, 300);
        var area = CreateRect("Text Area", ground.Node).Fill(new(16, 12)).Node;
        area.Add<Mask>();
        var placeholder = Plain.Text("Placeholder", area, 26, TextSub, Anchor.TopLeft).Saying("mail_compose_placeholder").Fill();
        var text = Plain.Text("Text", area, 26, TextMain, Anchor.TopLeft).Verbatim().Fill();
        var caret = Plain.Plate("Caret", text.Node, TextMain).Place(0, 0, 2, 32).Hidden();
        return ground.Add<TextInput>(input =>
        {
            (input.Label, input.Placeholder, input.Caret) = (text, placeholder, caret.Rect);
            input.HasLines = true;
        });
    }

    private void BuildPlain()
    {
        // Must come first: titleText on the next line reads window.title.
        var card = Plain.Window(this, 1100, 620);
        titleText.Saying("mail_compose_title");
        toText = Plain.Text("To", card, 26, TextSub).Verbatim().Place(30, 100, 1040, 44);
        inputField = PlainInput(card);
        counterText = Plain.Text("Counter", card, 22, TextSub, Anchor.Right).Place(850, 452, 220, 34);
        // Ends at 840, just before the counter at 850, so a long message doesn't run under it.
        feedbackText = Plain.Text("Feedback", card, 22, TextSub).Place(30, 464, 810, 40);
        cancelButton = Plain.Button("Cancel", card, ButtonNeutral, 26, out var cancelLabel).Place(30, 518, 240, 76);
        cancelLabel.Saying("mail_compose_cancel");
        sendButton = Plain.Button("Send", card, ButtonAccent, 28, out var sendLabel).Place(770, 518, 300, 76);
        sendLabel.Saying("mail_compose_send");
    }
}
