using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class PartyInvitePopupUI
{
    /// <summary>The scene's card, or else a plain one. None without a HUD to put it on.</summary>
    public static PartyInvitePopupUI? Ensure() =>
        Instance ?? Plain.OnHud<PartyInvitePopupUI>("PartyInvitePopup", static ui => ui.BuildFallback());

    private void BuildFallback()
    {
        card = CreateImage("Card", Node.Rect.Fill().Node, PanelColor, raycast: true).At(Anchor.Right, Theme.ScreenEdge).Size(800, 600).Node;
        Plain.Text("Title", card, 24, TextSub).AsHeading().Saying("party_invite_title").Place(30, 24, 740, 40);
        CreateAvatar("Inviter", card, 96, PartyManager.PartyColor, out inviterPortrait).Place(30, 74, 96, 96);
        bodyText = Plain.Text("Body", card, 32, TextMain).Bold().Wrapping().Place(146, 74, 624, 102);
        membersText = Plain.Text("Members", card, 24, TextSub).Place(30, 190, 740, 36);
        youGetText = AuraCard("party_invite_you_get", 30);
        youGiveText = AuraCard("party_invite_you_give", 400);
        declineButton = Plain.Button("Decline", card, ButtonNeutral, 28, out var declineLabel).Place(30, 486, 360, 84);
        declineLabel.Saying("party_decline");
        acceptButton = Plain.Button("Accept", card, ButtonAccent, 28, out acceptLabel).Place(410, 486, 360, 84);
        card.Add<CardKeys>(keys => (keys.yes, keys.no) = (acceptButton, declineButton));
    }

    private Label AuraCard(string titleKey, float left)
    {
        var plate = Plain.Plate("Auras", card, CardColor).Place(left, 236, 370, 150).Node;
        Plain.Text("Title", plate, 20, TextSub).AsHeading().Saying(titleKey).Place(16, 10, 338, 36);
        return Plain.Text("Text", plate, 24, TextMain, Anchor.TopLeft).Wrapping().Place(16, 46, 338, 94);
    }
}
