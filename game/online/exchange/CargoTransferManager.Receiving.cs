/*
 * Decides what becomes of a load that another player sends. HandleTransfer refuses it, passes it
 * to ApplyIncoming, or opens it as an offer for the player to accept or decline; one offer is open
 * at a time, and a stranger's request that comes meanwhile is refused. The sender learns the
 * outcome through Answer, where an empty array means that nothing was placed.
 */
namespace Quarnby;

// Being offered a load. A party member's is taken at once.
public sealed partial class CargoTransferManager
{
    public const float IncomingDecisionSeconds = 15;

    /// <param name="expiresAt">In <see cref="Time.RealNow"/>.</param>
    public readonly record struct IncomingTransfer(int fromActor, string fromNick, int[] pairs, double expiresAt);

    /// <summary>The open offer has ended, in whatever way.</summary>
    public Signal OnIncomingClosed { get; } = new();

    public bool HasIncoming { get; private set; }
    /// <summary>
    /// Keeps its value after the offer has closed, so HasIncoming must be asked first. Accepting
    /// and declining rely on this: they close the offer and only then read the sender and the packs
    /// from here.
    /// </summary>
    public IncomingTransfer Incoming { get; private set; }

    public void AcceptIncoming()
    {
        // An offer whose time ran out since the last frame is declined here, and the check below
        // then ends the call without placing anything.
        DeclineLapsedOffer();
        if (!HasIncoming)
            return;
        CloseIncoming();
        ApplyIncoming(Incoming.fromActor, Incoming.pairs);
    }

    public void DeclineIncoming()
    {
        if (!HasIncoming)
            return;
        CloseIncoming();
        Answer(Incoming.fromActor, []);
    }

    /// <summary>Without an answer.</summary>
    public void CloseIncoming()
    {
        if (!HasIncoming)
            return;
        HasIncoming = false;
        OnIncomingClosed.Raise();
    }

    private void HandleTransfer(int sender, int[] pairs)
    {
        // Answers must leave in the order of the requests, for the sender counts off those it has given up.
        DeclineLapsedOffer();
        var deadline = PackPairs.DeadlineOf(pairs);
        if (!IncomingGoods.IsAcceptable(sender, pairs, deadline))
            Answer(sender, []);
        else if (PartyManager.Instance?.IsMember(sender) == true)
            ApplyIncoming(sender, pairs);
        else if (HasIncoming)
            Answer(sender, []);
        else
            OpenOffer(sender, pairs, Math.Min(IncomingDecisionSeconds, PendingRequest.SecondsUntil(deadline)));
    }

    private void OpenOffer(int sender, int[] pairs, float seconds)
    {
        (HasIncoming, Incoming) = (true, new(sender, NickOf(sender), pairs, Time.RealNow + seconds));
        GameSfx.Play2D("chat_message", 0.8f, minInterval: 0.2f);
        CargoTransferPopupUI.ShowFor(Incoming);
    }

    /// <summary>
    /// Two limits end an offer, its own expiry and the deadline inside the request. Frame asks each
    /// time, and so do a new request and an acceptance.
    /// </summary>
    private void DeclineLapsedOffer()
    {
        if (HasIncoming && (Time.RealNow >= Incoming.expiresAt || !IncomingGoods.IsInTime(PackPairs.DeadlineOf(Incoming.pairs))))
            DeclineIncoming();
    }

    private static void ApplyIncoming(int sender, int[] pairs) =>
        IncomingGoods.Take(
            sender,
            EvtTransfer,
            pairs,
            PackPairs.DeadlineOf(pairs),
            placed =>
            {
                // The sender is told what was really placed, even if that is nothing, since the
                // rest is returned on that side.
                Answer(sender, placed);
                if (placed.Length > 0)
                    MultiplayerConnector.Announce(
                        Loc.GetOr("mp_pack_received", "{0} положил в ваш кузов: {1}", NickOf(sender), DescribePairs(placed))
                    );
            }
        );

    private static void Answer(int sender, int[] placed) => Rooms.RaiseEvent(EvtTransferAck, placed, sender);
}
