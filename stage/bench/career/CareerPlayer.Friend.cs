/*
 * Plays through what needs a second player, in a fixed order: a transfer of goods, a party's
 * order, a fight and then leaving the party. What is passed to Do and Ask acts in the friend's
 * game, so Party or Fights there mean her managers and not his. Each request follows one pattern:
 * he asks, a few frames pass, she accepts, and the stage runs until his own side shows the result.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

// An evening with another real game: a load for her, an order for the two of them, and a fight for a small stake.
internal partial class CareerPlayer
{
    private const int FightStake = 500,
        PacksForFriend = 2;

    private static PartyManager Party => PartyManager.Instance!;
    private static PartyOrderManager PartyOrders => PartyOrderManager.Instance!;
    private static FistFightManager Fights => FistFightManager.Instance!;

    private void PlayWithFriend()
    {
        using var vera = stage.Meet("Vera");
        vera.Do(static () => ExchangeTrial.Stock());
        GiveLoad(vera);
        ServeCustomerTogether(vera);
        Fight(vera);
        Party.Leave();
    }

    private void GiveLoad(OtherPlayer friend)
    {
        LoadCrude(PacksForFriend);
        // Six metres to the side of her car, measured in the car's own space, so it holds however
        // she is parked.
        DriveTo(friend.Ask(static () => LocalPlayerRig.GetLastCarCargo()!.Node.ToWorld(new(6, 0, 0))), Quaternion.Identity);
        var transfers = CargoTransferManager.Instance!;
        // A flat list in pairs, the kind of good and then its count.
        int[] load = [(int)ResourceType.Oil, PacksForFriend];
        Must(transfers.RequestTransfer(friend.ActorNumber, "", Bed, load, out var refusal), "offer a load", refusal);
        stage.RunFrames(3);
        friend.Do(static () => CargoTransferManager.Instance!.AcceptIncoming());
        stage.RunUntil(() => !transfers.HasPendingTransfer);
        // Compared for equality, so the load must be all that CountGoods finds with her.
        Must(friend.Ask(ExchangeTrial.CountGoods) == PacksForFriend, "hand over a load");
    }

    private void ServeCustomerTogether(OtherPlayer friend)
    {
        Must(Party.TryInvite(friend.ActorNumber, out var refusal), "invite a friend", refusal);
        stage.RunFrames(3);
        friend.Do(static () => Party.AcceptIncoming());
        stage.RunUntil(static () => Party.MemberCount == 2);
        var (customer, before) = (PartyOrderNPC.All[0], Wallet.Money);
        var order = customer.Data!.contracts.MinBy(static one => one.minPlayerLevel)!;
        Must(PartyOrders.TryAccept(customer, order, out refusal), "take a party's order", refusal);
        while (PartyOrders.Active is { completed: false } active)
        {
            // Only what is still open is loaded: of 100 units with 60 delivered, 40. Active is
            // read again on each round, so the total is the current one.
            LoadCrude(order.TotalRequiredUnits - active.DeliveredTotal);
            DriveUpTo(customer.Node);
            Must(PartyOrders.TryDeliver(customer, out refusal), "deliver a party's order", refusal);
            Wait(1);
        }
        diary.Count("money from party orders", Wallet.Money - before);
        // The loop above ends once the order is completed, but it may stay active a little longer.
        WaitFor(static () => !PartyOrders.HasActive, 10, "the party's order is cleared");
    }

    private void Fight(OtherPlayer friend)
    {
        friend.Do(static () => DuelTrial.StandReady(0, 2 * FightStake));
        WalkTo(friend.Ask(static () => LocalPlayerRig.PlayerTransform!.Position) + Vector3.UnitX);
        stage.RunUntil(() => Fights.CanChallenge(friend.ActorNumber));
        Must(Fights.TryChallenge(friend.ActorNumber, FightStake, out var refusal), "challenge a friend", refusal);
        stage.RunFrames(3);
        friend.Do(static () => Fights.AcceptIncoming());
        stage.RunUntil(static () => Fights.IsFighting);
        while (Fights.IsFighting)
        {
            FistFighter.Local?.PressLight();
            stage.Run(0.2);
        }
        // A fighter that is gone counts as free too, so this can't hang on a null.
        stage.RunUntil(static () => FistFighter.Local is not { IsLocked: true });
    }
}
