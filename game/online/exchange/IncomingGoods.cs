namespace Quarnby;

/// <summary>Puts what another player sends into the last car. It is on the disk before they hear of it.</summary>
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

    public static bool TryTakeOne(int sender, ResourceType type, int? deadline)
    {
        int[] one = [(int)type, 1];
        return IsAcceptable(sender, one, deadline) && Place(one).Length > 0;
    }

    /// <summary>In the order of the pairs, as far as there is room.</summary>
    /// <returns>What was placed.</returns>
    public static int[] Place(int[] pairs)
    {
        if (LocalPlayerRig.GetLastCarCargo() is not { } cargo)
            return [];
        int[] placed;
        using (SaveManager.Instance?.HoldSaves())
            placed = PackPairs.Move(pairs, cargo.TrySpawnPack);
        if (placed.Length > 0)
            SaveManager.Instance?.QuickSave();
        return placed;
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
