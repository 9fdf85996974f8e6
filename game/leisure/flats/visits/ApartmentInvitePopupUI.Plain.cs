using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class ApartmentInvitePopupUI
{
    /// <summary>The scene's card, or else a plain one. None without a HUD to put it on.</summary>
    public static ApartmentInvitePopupUI? Ensure() =>
        Instance
        ?? Plain.OnHud<ApartmentInvitePopupUI>(
            "ApartmentInvitePopup",
            static ui => ui.BuildPlain(),
            "[ApartmentInvite] Не нашёл HUD-канвас — попап приглашения не показать."
        );

    private void BuildPlain()
    {
        card = CreateImage("Card", Node.Rect.Fill().Node, PanelColor, raycast: true).At(Anchor.Right, Theme.ScreenEdge).Size(760, 360).Node;
        titleText = Plain.Text("Title", card, 24, TextSub).AsHeading().Saying("apt_invite_title").Place(30, 20, 700, 50);
        bodyText = Plain.Text("Body", card, 30, TextMain).Wrapping().Verbatim().Place(30, 80, 700, 160);
        declineButton = Plain.Button("Decline", card, ButtonNeutral, 26, out var declineLabel).Place(30, 256, 260, 78);
        declineLabel.Saying("apt_invite_decline");
        acceptButton = Plain.Button("Accept", card, ButtonAccent, 28, out acceptLabel).Place(410, 256, 320, 78);
        card.Add<CardKeys>(keys => (keys.yes, keys.no) = (acceptButton, declineButton));
    }
}
