namespace Quarnby;

/// <summary>Gives the player what another one sent or didn't take. Nothing is lost for want of room.</summary>
public static class ReturnedGoods
{
    private const float Nearby = 30;

    /// <summary>Or else beside the player; a driver gets it into the vehicle.</summary>
    /// <param name="paidStages">What the pack had paid experience for.</param>
    public static void ToHands(ResourceType type, HaulExpStage paidStages)
    {
        if (CarEnterExit.CurrentDrivenCar is null && MakePack(type) is { } pack)
        {
            pack.PaidStages = paidStages;
            if (!LocalPlayerRig.Carry!.TryPickUpPack(pack))
                LocalPlayerRig.Carry.LayNearby(pack);
        }
        else
            ToVehicle(LocalPlayerRig.GetLastCarCargo(), type, packs: 1);
    }

    /// <summary>None for a vehicle that is no longer there; that of the last car where none is known.</summary>
    public static VehicleCargo? CargoOf(string vehicleId) =>
        vehicleId.Length == 0
            ? LocalPlayerRig.GetLastCarCargo()
            : GarageManager.Instance?.GetVehicleById(vehicleId)?.GetInChildren<VehicleCargo>();

    public static void ToVehicle(VehicleCargo? cargo, int[] pairs)
    {
        foreach (var (type, packs) in PackPairs.Read(pairs))
            ToVehicle(cargo, type, packs);
    }

    /// <summary>What has no place there goes to the warehouse, and what has none there either beside the player.</summary>
    public static void ToVehicle(VehicleCargo? cargo, ResourceType type, int packs)
    {
        for (var i = 0; i < packs; i++)
            if (cargo.Live?.TrySpawnPack(type) != true && !TryStore(type))
                LayBesidePlayer(type);
    }

    /// <summary>An answer that came after the time-out says that the other player has these after all.</summary>
    /// <param name="cargo">Where they were returned to; none for the hands.</param>
    public static void TakeBack(int[] pairs, VehicleCargo? cargo, string? nick)
    {
        if (pairs.Length == 0)
            return;
        using (SaveManager.Instance?.HoldSaves())
            PackPairs.Move(pairs, type => TryTakeBackOne(type, cargo));
        SaveManager.Instance?.QuickSave();
        MultiplayerConnector.Announce(
            Loc.GetOr("mp_transfer_sent", "Передано {0}: {1}", nick ?? "", CargoTransferManager.DescribePairs(pairs))
        );
    }

    private static bool TryTakeBackOne(ResourceType type, VehicleCargo? cargo) =>
        cargo.Live?.RemoveOnePack(type) > 0
        || TryTakeFromHands(type)
        || TryTakeFromGround(type)
        || LocalPlayerRig.GetLastCarCargo()?.RemoveOnePack(type) > 0
        || ResourceWarehouse.Instance?.TrySpendResource(type, CargoPackCatalog.Instance.UnitsPerPack(type)) == true;

    private static bool TryTakeFromHands(ResourceType type) =>
        LocalPlayerRig.Carry is { } hands
        && (hands.CarriedBarrel ?? hands.CarriedPack)?.CargoType == type
        && TryDestroy(hands.TakeCarriedBarrel() ?? hands.TakeCarriedPack());

    private static bool TryTakeFromGround(ResourceType type) =>
        LocalPlayerRig.PlayerTransform is { } player
        && TryDestroy(
            Scenes.Find<CargoPack>(fits: pack =>
                pack.CargoType == type && pack.Node.Parent is null && Vector3.Distance(pack.Node.Position, player.Position) < Nearby
            )
        );

    private static bool TryDestroy(CargoPack? pack)
    {
        pack?.Node.Destroy();
        return pack is not null;
    }

    private static bool TryStore(ResourceType type)
    {
        var units = CargoPackCatalog.Instance.UnitsPerPack(type);
        return !ResourceTypeUtil.IsCityGood(type)
            && ResourceWarehouse.Instance is { } warehouse
            && warehouse.FreeSpace >= units
            && warehouse.AddResource(type, units) > 0;
    }

    private static void LayBesidePlayer(ResourceType type)
    {
        if (MakePack(type) is { } pack)
            LocalPlayerRig.Carry!.LayNearby(pack);
    }

    private static CargoPack? MakePack(ResourceType type)
    {
        if (
            LocalPlayerRig.Carry is not { } hands
            || CargoPackCatalog.Instance.MakePack(type, hands.Node.Position, "[CargoTransfer]", hands) is not { } pack
        )
            return null;
        pack.EnsureWorldPickable();
        pack.MarkHaulExpSpent();
        return pack;
    }
}
