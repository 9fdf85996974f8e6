/*
 * Shows a stranger's offer and passes the player's choice to CargoTransferManager, which owns the
 * offer and its time. ShowFor fills the card and opens it. The card hides when the manager raises
 * OnIncomingClosed, so an offer that lapses or is cut off by leaving the room takes it away as
 * well.
 */
namespace Quarnby;

/// <summary>The card on which another player offers a load.</summary>
public sealed partial class CargoTransferPopupUI : RequestCardUI<CargoTransferPopupUI>
{
    private const int MostPictures = 6;

    public Label freeText = null!;
    public RowList<Image>? pictures;

    /// <summary>
    /// Null without an open offer. Seconds is the full decision time even where the request's
    /// deadline makes the offer end sooner.
    /// </summary>
    protected override (double Until, float Seconds)? Waiting =>
        CargoTransferManager.Instance is { HasIncoming: true } transfers
            ? (transfers.Incoming.expiresAt, CargoTransferManager.IncomingDecisionSeconds)
            : null;

    public static void ShowFor(CargoTransferManager.IncomingTransfer incoming) => Ensure()?.Show(incoming);

    public void Show(CargoTransferManager.IncomingTransfer incoming)
    {
        var goods = CargoTransferManager.DescribePairs(incoming.pairs);
        bodyText.Text = Loc.GetOr("mp_transfer_popup_body", "{0} хочет положить в ваш кузов: {1}", incoming.fromNick, goods);
        // Read once, when the card is filled, and only for the player's information: accepting
        // does not use these numbers.
        freeText.Text = LocalPlayerRig.GetLastCarCargo() is { } cargo
            ? Loc.GetOr("mp_transfer_popup_free", "свободно в кузове: {0} из {1}", cargo.FreeSlots, cargo.Capacity)
            : Loc.GetOr("mp_transfer_popup_no_car", "у вас нет машины рядом — груз не поместится");
        // Pictures stop at six kinds while the text above names them all. The plain card has none.
        pictures?.Show(
            PackPairs.Read(incoming.pairs).Take(MostPictures),
            static (picture, pair) => picture.ShowOrHide(ResourcePictures.OfPack(pair.Type))
        );
        Open();
    }

    public override void OnAccept() => CargoTransferManager.Instance?.AcceptIncoming();

    public override void OnDecline() => CargoTransferManager.Instance?.DeclineIncoming();

    protected override void JoinEnd(Subscriptions whileOpen) => whileOpen.Listen(CargoTransferManager.Instance?.OnIncomingClosed, Hide);

    protected override void ShowSeconds(int seconds) => acceptLabel.Text = Loc.GetOr("party_accept_timer", "Принять ({0})", seconds);
}
