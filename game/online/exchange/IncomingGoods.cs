namespace Quarnby;

/// <summary>Puts what another player sends into the last car, once it is certain that the sender no longer has it.</summary>
internal static class IncomingGoods
{
    /// <summary>An honest sender stands beside the car.</summary>
    private const float FarthestSender = 60;
    private const int MostPacksOfOneKind = 200;

    /// <summary>Whether an honest game could have sent this, and still waits for the answer.</summary>
    public static bool IsAcceptable(int sender, int[] pairs, int? deadline)
    {
        var goods = PackPairs.Read(pairs).ToList();
        return goods.Count > 0
            && goods.TrueForAll(IsKnown)
            && goods.DistinctBy(static pair => pair.Type).Count() == goods.Count
            && IsInTime(deadline)
            && IsNearLastCar(sender);
    }

    /// <summary>Who can't answer any more must not take anything: the sender will give it back to themselves.</summary>
    public static bool IsInTime(int? deadline) => Rooms.InRoom && PendingRequest.SecondsUntil(deadline) > 0;

    /// <param name="answer">Gets whether it was placed.</param>
    public static void TakeOne(int sender, byte eventCode, ResourceType type, int? deadline, Action<bool> answer)
    {
        int[] one = [(int)type, 1];
        Take(sender, eventCode, IsAcceptable(sender, one, deadline) ? one : [], deadline, placed => answer(placed.Length > 0));
    }

    /// <summary>In the order of the pairs, as far as there is room.</summary>
    /// <param name="answer">Gets what was placed.</param>
    public static void Take(int sender, byte eventCode, int[] pairs, int? deadline, Action<int[]> answer)
    {
        var goods = Fitting(pairs);
        if (goods.Length == 0)
        {
            answer([]);
            return;
        }
        var word = PackPairs.ToText(goods);
        var taken = new ReceivedGoods(
            new()
            {
                record = Settlements.RecordOf(sender, Rooms.LocalPlayer!.ActorNumber, eventCode, deadline),
                word = word,
                goods = goods,
            }
        )
        {
            tell = outcome => answer(outcome == word ? goods : []),
        };
        Settlements.Instance!.Open(taken);
        Settlements.Instance.Settle(taken, word);
    }

    private static int[] Fitting(int[] pairs)
    {
        var places = LocalPlayerRig.GetLastCarCargo() is { } cargo ? cargo.FreeSlots : 0;
        return PackPairs.Move(pairs, type => places > 0 && CargoPackCatalog.Instance.GetPrefab(type) is not null && places-- > 0);
    }

    private static bool IsKnown((ResourceType Type, int Count) pair) =>
        Enum.IsDefined(pair.Type) && !ResourceTypeUtil.IsRemoved(pair.Type) && pair.Count is >= 1 and <= MostPacksOfOneKind;

    /// <summary>Without a car there is nothing to guard.</summary>
    private static bool IsNearLastCar(int sender) =>
        LocalPlayerRig.GetLastCarCargo() is not { } cargo
        || (
            Rooms.GetPlayer(sender)?.Proxy.Live?.Observed is PlayerNetProxy { ReportedPosition: { } position }
            && Vector3.Distance(position, cargo.Node.Position) <= FarthestSender
        );
}
