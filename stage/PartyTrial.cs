using Quarnby.Content;

namespace Quarnby.Staging;

/// <summary>
/// Deliveries of a leader and a member to their party's order, each with a mishap, and the count of goods before and after, with those
/// that the order holds.
/// </summary>
public sealed class PartyTrial(Stage stage, OtherPlayer member, int seed)
{
    /// <param name="Delivered">Units that the order has more than before.</param>
    /// <param name="Gain">Units that there are more than before; below 0 they were lost.</param>
    public readonly record struct Outcome(Mishap Mishap, bool StrikesLeader, int Delivered, int Gain);

    private const int MostInRound = 7;

    /// <summary>A message or a record takes one frame, and the two games need so many to be done.</summary>
    private const int Steps = 10;

    private const int LatestDelivery = 200;

    private readonly Random _chance = new(seed);

    private static PartyManager Party => PartyManager.Instance!;
    private static PartyOrderManager Orders => PartyOrderManager.Instance!;
    private static PartyOrderNPC Foreman => PartyOrderNPC.FindByNpcId("artel_foreman")!;
    private static int Delivered => Orders.Active?.DeliveredTotal ?? -1;
    private static bool IsSettled => !Settlements.Instance!.HasOpen && !Orders.HasPendingDelivery;

    /// <summary>Puts the pick-up into a bay of the foreman's square, and walks from it to him.</summary>
    public static void ComeToForeman(Stage stage, float bay)
    {
        var square = WorldMap.Plan.PlaceOf("party_square");
        var spot = square.Position + Vector3.Transform(new(bay, 0.4f, 11), square.Rotation);
        var truck = CarEnterExit.All[0];
        truck.EnterCar();
        Veltra.Transport(truck.Get<Veltra_CarController>(), spot, square.Rotation);
        stage.Run(1);
        stage.GetOut();
        foreach (var ahead in (float[])[4, 1.2f])
        {
            var point = Foreman.Node.Position + Vector3.Transform(new(0, 0, ahead), square.Rotation);
            stage.WalkTo(point.X, point.Z);
        }
        stage.Run(0.3);
    }

    public Outcome Play(Mishap mishap)
    {
        BeTogether();
        if (Orders.Active is not { } order || order.RequiredTotal - order.DeliveredTotal <= MostInRound)
            TakeOrder();
        var (own, theirs) = (_chance.Next(4), _chance.Next(1, 4));
        ExchangeTrial.Stock((int)ResourceType.Oil, own);
        member.Do(() => ExchangeTrial.Stock((int)ResourceType.Oil, theirs));
        if (_chance.Next(3) == 0)
            member.Do(static () => ExchangeTrial.PutIntoHands(ResourceType.Oil));
        SaveManager.Instance!.QuickSave();
        member.Do(static () => SaveManager.Instance!.QuickSave());
        stage.Run(0.2);
        var (held, before) = (Delivered, CountAll());

        // Each delivers while the mishap strikes, or later, when another may lead.
        var (struckAt, frames, strikesLeader) = (_chance.Next(1, Steps), _chance.Next(10, 500), _chance.Next(2) == 0);
        var (ownAt, theirsAt) = (DeliveryFrame(), DeliveryFrame());
        var calmAt = Math.Max(Math.Max(ownAt, theirsAt), mishap.IsDelay() ? frames : 0) + Steps;
        for (var frame = 0; frame < calmAt; frame++)
        {
            if (frame == theirsAt)
                member.Do(static () => Orders.TryDeliver(Foreman, out _));
            if (frame == struckAt)
                stage.Strike(mishap, strikesLeader ? null : member, frames);
            if (frame == ownAt && own > 0)
                Orders.TryDeliver(Foreman, out _);
            stage.RunFrames(1);
        }
        stage.RunUntil(static () => Account.IsOnline, within: 90);
        BeTogether();
        stage.RunUntil(() => IsSettled && member.Ask(static () => IsSettled), within: 60);
        stage.Run(0.3);
        if (Delivered != member.Ask(static () => Delivered))
            throw new StageException($"{mishap}: the order holds {Delivered} for one, {member.Ask(static () => Delivered)} for the other.");
        return new(mishap, strikesLeader, Delivered - held, CountAll() - before);
    }

    private int DeliveryFrame() => _chance.Next(3) == 0 ? _chance.Next(LatestDelivery) : _chance.Next(Steps);

    private int CountAll() => Delivered + ExchangeTrial.CountGoods() + member.Ask(ExchangeTrial.CountGoods);

    private void TakeOrder()
    {
        Orders.Cancel();
        Orders.DebugResetLimits();
        if (!Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out var error))
            throw new StageException($"The order wasn't taken: {error}");
    }

    /// <summary>In one room and one party. After a kill, whoever is still in it invites the other.</summary>
    private void BeTogether()
    {
        stage.AwaitRoomWith(member);
        if (!Party.IsInParty)
        {
            var (me, other) = (Party.LocalActor, member.ActorNumber);
            var memberInvites = member.Ask(static () => Party.HasRealParty);
            if (memberInvites)
                member.Do(() => Party.TryInvite(me, out _));
            else
                Party.TryInvite(other, out _);
            stage.RunFrames(3);
            Party.AcceptIncoming();
            member.Do(static () => Party.AcceptIncoming());
            stage.Run(0.2);
        }
        if (!Party.IsInParty || !Party.IsLeader)
            throw new StageException($"The founder leads no party: {Party.DebugStatus()}");
    }
}
