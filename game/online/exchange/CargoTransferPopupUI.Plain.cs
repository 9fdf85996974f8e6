using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class CargoTransferPopupUI
{
    /// <summary>The scene's card, or else a plain one. None without a HUD to put it on.</summary>
    public static CargoTransferPopupUI? Ensure() =>
        Instance ?? Plain.OnHud<CargoTransferPopupUI>("CargoTransferPopup", static ui => ui.BuildPlain());

    private void BuildPlain()
    {
        card = CreateImage("Card", Node.Rect.Fill().Node, PanelColor, raycast: true).At(Anchor.Right, Theme.ScreenEdge).Size(820, 420).Node;
        Plain.Text("Title", card, 24, TextSub).AsHeading().Saying("mp_transfer_popup_title").Place(30, 24, 760, 40);
        bodyText = Plain.Text("Body", card, 30, TextMain, Anchor.TopLeft).Bold().Wrapping().Place(30, 74, 760, 146);
        freeText = Plain.Text("Free", card, 24, TextSub).Place(30, 228, 760, 36);
        declineButton = Plain.Button("Decline", card, ButtonNeutral, 28, out var declineLabel).Place(30, 306, 360, 84);
        declineLabel.Saying("party_decline");
        acceptButton = Plain.Button("Accept", card, ButtonAccent, 28, out acceptLabel).Place(430, 306, 360, 84);
        card.Add<CardKeys>(keys => (keys.yes, keys.no) = (acceptButton, declineButton));
    }
}
