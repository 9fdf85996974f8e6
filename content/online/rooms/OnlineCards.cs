using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What other players ask for comes as cards at the right edge, one below the other, also over windows and tables.</summary>
internal static class OnlineCards
{
    private const float Width = 500;

    [JoinsScreen(ScreenLayer.Notices)]
    private static Column Stack() =>
        Column(8, CargoTransferLayout.Card(), Visits.Card(), ChallengeLayout.Card(), PartyLayout.InviteCard())
            .Width(Width)
            .At(Anchor.Right, Theme.ScreenEdge)
            .Named("OnlineCards");

    /// <summary>The two answers, and what the buttons are called.</summary>
    public static Row Answers<T>(this RequestCardUI<T> ui, string name, string declineKey, ButtonStyle accept = ButtonStyle.Accent)
        where T : RequestCardUI<T>
    {
        ui.acceptLabel = Text("", 22, weight: FontWeight.SemiBold);
        ui.acceptButton = Button(accept, 56, ui.acceptLabel).Named($"Accept{name}");
        ui.declineButton = Button(ButtonStyle.Neutral, 56, Words(declineKey, 22, weight: FontWeight.SemiBold)).Named($"Decline{name}");
        return Row(12, ui.declineButton.Grow(), ui.acceptButton.Grow());
    }

    /// <summary>The ground and the keys of such a card. It begins hidden.</summary>
    public static Column InCard<T>(this RequestCardUI<T> ui, Column content)
        where T : RequestCardUI<T>
    {
        content
            .Padded(20)
            .Named("Card")
            .On(Theme.Panel, Theme.Corners.Card, static ground => ground.Shadow = Theme.ToastShadow)
            .WithCardKeys(ui.acceptButton, ui.declineButton)
            .WithGrip(harmless: ui.declineButton, ui.acceptButton)
            .With(static (CoversEffects _) => { })
            .Hidden();
        ui.card = content.Node;
        return ui.Get<Column>()!.Holding(content);
    }
}
