namespace Quarnby.Staging;

/// <summary>Hand-overs between two real games, each with a mishap, and the count of goods before and after.</summary>
public sealed class ExchangeTrial(Stage stage, OtherPlayer receiver, int seed)
{
    /// <param name="Gain">Packs that the two have more than before; below 0 they were lost.</param>
    public readonly record struct Outcome(string Exchange, Mishap Mishap, bool StrikesReceiver, int Moved, int Gain);

    private const int ThinkingFrames = 100;

    /// <summary>A message or a record takes one frame, and the two games need so many to be done.</summary>
    private const int Steps = 8;

    private static readonly ResourceType[] Goods = [ResourceType.Oil, ResourceType.Wood, ResourceType.Stone];

    private readonly Random _chance = new(seed);

    private static VehicleCargo Cargo => LocalPlayerRig.GetLastCarCargo()!;
    private static CargoTransferManager Transfers => CargoTransferManager.Instance!;
    private static bool IsWaiting =>
        MultiplayerConnector.Instance!.HasPendingGive || Transfers.HasPendingGive || Transfers.HasPendingTransfer;
    private static bool IsSettled => !Settlements.Instance!.HasOpen;

    /// <summary>In the hands, on the ground, in vehicles and in the warehouse.</summary>
    public static int CountGoods() => OwnPacks().Count + Goods.Sum(ResourceWarehouse.Instance!.GetAmount);

    /// <summary>Makes the first vehicle the last one driven, and leaves the player these packs in it and no others.</summary>
    public static void Stock(params int[] pairs)
    {
        if (CarEnterExit.LastDrivenCar is null)
        {
            CarEnterExit.All[0].EnterCar();
            CarEnterExit.All[0].ExitCar();
        }
        OwnPacks().ForEach(static pack => pack.Node.Destroy());
        foreach (var good in Goods)
            ResourceWarehouse.Instance!.TrySpendResource(good, ResourceWarehouse.Instance.GetAmount(good));
        PackPairs.Move(pairs, Cargo.TrySpawnPack);
    }

    public static void PutIntoHands(ResourceType type)
    {
        var hands = LocalPlayerRig.Carry!;
        hands.TryPickUpPack(CargoPackCatalog.Instance.MakePack(type, hands.Node.Position + Vector3.UnitY, "[Stage]", hands));
    }

    public Outcome Play(Mishap mishap, bool strikesReceiver)
    {
        var (isLoad, good) = (_chance.Next(2) == 0, Goods[_chance.Next(Goods.Length)]);
        int[] load = [(int)good, _chance.Next(1, 4), (int)Goods[((int)good + 1) % 2], 1];
        var (own, theirs) = Prepare(isLoad ? load : [], isLoad ? null : good);

        // Before the request leaves, or at any step until both know how it ended.
        var (frames, struckAt) = (_chance.Next(10, isLoad ? 1500 : 400), _chance.Next(Steps));
        var accepts = _chance.Next(5) > 0;
        var decidesAt = isLoad ? _chance.Next(2) * ThinkingFrames : 0;
        for (var frame = 0; frame <= Steps || IsWaiting || (mishap.IsDelay() && frame < struckAt + frames + 10); frame++)
        {
            if (frame == 1)
                Send(isLoad ? load : null, good);
            if (frame == Math.Max(struckAt, mishap.IsDelay() ? 0 : 1))
                stage.Strike(mishap, strikesReceiver ? receiver : null, frames);
            stage.RunFrames(1);
            if (frame >= decidesAt)
                receiver.Do(() => Answer(accepts));
        }
        stage.Run(0.2);
        stage.AwaitRoomWith(receiver);
        stage.RunUntil(() => IsSettled && receiver.Ask(static () => IsSettled));
        var moved = receiver.Ask(CountGoods) - theirs;
        return new(isLoad ? "load" : $"one {good}", mishap, strikesReceiver, moved, CountGoods() - own + moved);
    }

    private static List<CargoPack> OwnPacks() =>
        Scenes
            .FindAll<CargoPack>()
            .FindAll(static pack =>
                pack.Node.Parent is null
                || pack.Node.IsBelow(LocalPlayerRig.PlayerTransform!)
                || pack.Node.GetInParents<CarEnterExit>() is not null
            );

    private static int StockAndSave(int[] pairs, ResourceType? inHands)
    {
        Stock(pairs);
        if (inHands is { } type)
            PutIntoHands(type);
        SaveManager.Instance!.QuickSave();
        return CountGoods();
    }

    private static void Answer(bool accepts)
    {
        if (accepts)
            Transfers.AcceptIncoming();
        else
            Transfers.DeclineIncoming();
    }

    private (int Own, int Theirs) Prepare(int[] load, ResourceType? inHands)
    {
        int[] ballast = [(int)ResourceType.Oil, _chance.Next(5)];
        var counts = (StockAndSave(load, inHands), receiver.Ask(() => StockAndSave(ballast, null)));
        stage.Run(0.3);
        return counts;
    }

    private void Send(int[]? load, ResourceType good)
    {
        var isSent =
            load is not null ? Transfers.RequestTransfer(receiver.ActorNumber, "", Cargo, load, out _)
            : good == ResourceType.Oil ? MultiplayerConnector.Instance!.RequestGiveBarrel(receiver.ActorNumber, "")
            : Transfers.RequestGivePack(receiver.ActorNumber, "");
        if (!isSent)
            throw new StageException($"The {good} wasn't sent.");
    }
}
