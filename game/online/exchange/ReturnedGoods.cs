namespace Quarnby;

/// <summary>Gives back what another player didn't take. Nothing is lost for want of room.</summary>
public static class ReturnedGoods
{
    /// <summary>Into the hands, or else beside the player; a driver gets it into the vehicle.</summary>
    public static void ToPlayer(CargoPack pack)
    {
        if (CarEnterExit.CurrentDrivenCar is not null)
        {
            ToVehicle(LocalPlayerRig.GetLastCarCargo(), pack.CargoType, packs: 1);
            pack.Node.Destroy();
            return;
        }
        pack.Node.IsActive = true;
        if (LocalPlayerRig.Carry is not { } hands)
            pack.DetachFromCargo();
        else if (!hands.TryPickUpPack(pack))
            hands.LayNearby(pack);
    }

    /// <summary>What has no place there goes to the warehouse, and what has none there either beside the player.</summary>
    public static void ToVehicle(VehicleCargo? cargo, ResourceType type, int packs)
    {
        for (var i = 0; i < packs; i++)
            if (cargo.Live?.TrySpawnPack(type) != true && !TryStore(type))
                LayBesidePlayer(type);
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
        if (
            LocalPlayerRig.Carry is not { } hands
            || CargoPackCatalog.Instance.MakePack(type, hands.Node.Position, "[CargoTransfer]", hands) is not { } pack
        )
            return;
        pack.EnsureWorldPickable();
        pack.MarkHaulExpSpent();
        hands.LayNearby(pack);
    }
}
