namespace Quarnby;

/// <summary>Goods that this player no longer has. What the other hasn't got comes back to where it was.</summary>
public sealed class SentGoods(SettlementSaveData saved) : Settlement(saved)
{
    /// <param name="goods">All of them.</param>
    /// <param name="fromHands">Those that weren't in the vehicle.</param>
    internal static SentGoods From(VehicleCargo? home, int[] goods, int[] fromHands) =>
        new(
            new()
            {
                goods = goods,
                fromHands = fromHands,
                vehicle = home?.Node.GetInParents<VehicleIdentity>()?.EffectiveId ?? "",
            }
        );

    internal override void Pay(string outcome)
    {
        var missing = PackPairs.Without(Saved.goods, PackPairs.Parse(outcome));
        // What was in the hands is the first to be taken.
        var toHands = PackPairs
            .Read(Saved.fromHands)
            .Where(pair => CountOf(pair.Type, missing) == CountOf(pair.Type, Saved.goods))
            .ToList();
        toHands.ForEach(static pair => ReturnedGoods.ToHands(pair.Type));
        ReturnedGoods.ToVehicle(ReturnedGoods.CargoOf(Saved.vehicle), PackPairs.Without(missing, PackPairs.Write(toHands)));
    }

    private static int CountOf(ResourceType type, int[] pairs) => CargoTransferManager.CountInPairs(pairs, (int)type);
}
