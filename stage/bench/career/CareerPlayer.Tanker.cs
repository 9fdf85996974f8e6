namespace Quarnby.Bench;

// The small tanker, which sells what the rigs' tanks hold; and the garage slot for it.
internal sealed partial class CareerPlayer
{
    private const string SmallTanker = "truck_tank_small";

    private static Node? Tanker => Garage.GetAllVehicles().Find(static vehicle => vehicle.Get<VehicleInfo>()?.Data is { IsTanker: true });

    private static bool CanHaveTanker() =>
        Tanker is null
        && SystemUnlockManager.IsGateOpen(SystemUnlockManager.RigTank)
        && CanSpare(Garage.GetVehicleData(SmallTanker)!.EffectivePrice + (Garage.HasFreeSpot ? 0 : GarageSlotPrice()));

    private void BuyTanker()
    {
        BuyModel(SmallTanker);
        WaitFor(static () => Rigs.Any(static rig => rig.TankAmount > 0), 300, "a rig has pumped into its tank");
        SellATankload();
    }

    private static bool IsTankloadReady() =>
        Tanker is not null && Rigs.Any(static rig => rig.TankBuilt && rig.TankAmount == rig.TankCapacity);

    private void SellATankload()
    {
        var (tanker, rig) = (Tanker!, Rigs.MaxBy(static rig => rig.TankAmount)!);
        var (tank, pump) = (tanker.GetInChildren<VehicleOilTank>()!, rig.Node.GetInChildren<RigTankPumpZone>()!);
        Drive(tanker, pump.Node.ToWorld(pump.Get<BoxCollider>()!.Centre with { Y = 0 }), pump.Node.Rotation);
        pump.OnPumpClicked();
        WaitFor(() => tank.IsFull || rig.TankAmount == 0, 60, "the tanker is filled");
        Drive(tanker, WorldMap.Plan.PlaceOf("refinery_sale").Stop.Position, Quaternion.Identity);
        SellAtTerminal(null, tank);
        diary.Count("tankloads sold");
    }

    private static int GarageSlotPrice()
    {
        Must(Garage.GetNextSlotInfo(out var money, out _, out _, out _, out var houseLevel), "find another slot for sale");
        return money + (houseLevel > BuildingLevelManager.Instance!.HouseLevel ? BuildingLevelManager.Instance.GetHouseUpgradeCost() : 0);
    }

    private void MakeRoomInGarage()
    {
        if (Garage.HasFreeSpot)
            return;
        Afford(GarageSlotPrice());
        Must(Garage.GetNextSlotInfo(out _, out var wood, out var stone, out var metal, out var houseLevel), "find another slot for sale");
        if (houseLevel > BuildingLevelManager.Instance!.HouseLevel)
            RaiseHouse();
        Stock(wood, stone, metal);
        Must(Garage.TryPurchaseNextSlot(out var refusal), "buy a garage slot", refusal);
        diary.Count("garage slots bought");
    }

    private void RaiseHouse()
    {
        BuildingLevelManager.Instance!.GetUpgradeResourceCost(
            BuildingLevelManager.Instance.HouseLevel,
            out var wood,
            out var stone,
            out var metal
        );
        Stock(wood, stone, metal);
        Must(BuildingLevelManager.Instance!.TryUpgradeHouse(out var refusal), "raise uncle's house", refusal);
    }
}
