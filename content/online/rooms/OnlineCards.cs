using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What other players ask for comes as cards at the right edge, one below the other.</summary>
internal static class OnlineCards
{
    private const float Width = 500;

    [JoinsScreen(ScreenLayer.Hud)]
    private static Column Stack() =>
        Column(8, CargoTransferLayout.Card(), Visits.Card(), ChallengeLayout.Card(), PartyLayout.InviteCard())
            .Width(Width)
            .At(Anchor.Right, Theme.ScreenEdge)
            .Named("OnlineCards");

    /// <summary>The ground and the keys of such a card. It begins hidden.</summary>
    public static Column AsOnlineCard(this Column card, Button yes, Button no) =>
        card.Padded(20)
            .Named("Card")
            .On(Theme.Panel, Theme.Corners.Card, static ground => ground.Shadow = Theme.ToastShadow)
            .WithCardKeys(yes, no)
            .With(static (CoversEffects _) => { })
            .Hidden();
}
