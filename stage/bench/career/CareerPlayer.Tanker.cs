namespace Quarnby.Bench;

// The tanker, which sells what the rigs' tanks hold.
internal partial class CareerPlayer
{
    protected const string SmallTanker = "truck_tank_small",
        LargeTanker = "truck_tank";

    private static Node? Tanker =>
        Garage
            .GetAllVehicles()
            .Where(static vehicle => vehicle.Get<VehicleInfo>()?.Data is { IsTanker: true })
            .MaxBy(static vehicle => vehicle.GetInChildren<VehicleOilTank>()!.Capacity);

    private static bool CanHaveTanker() =>
        Tanker is null
        && SystemUnlockManager.IsGateOpen(SystemUnlockManager.RigTank)
        && CanSpare(Garage.GetVehicleData(SmallTanker)!.EffectivePrice + (Garage.HasFreeSpot ? 0 : GarageSlotPrice()));

    private static bool CanHaveLargeTanker() =>
        Garage.IsVehicleOwned(SmallTanker)
        && Garage.GetVehicleData(LargeTanker) is { } model
        && IsForSale(model)
        && CanSpare(2 * model.EffectivePrice);

    private void BuyLargeTanker()
    {
        var spot = Garage.GetVehicleIndex(Tanker);
        BuyModel(LargeTanker);
        Sell(spot);
    }

    private void BuyFirstTanker()
    {
        if (!SystemUnlockManager.IsGateOpen(SystemUnlockManager.RigTank))
            BuildRigTank();
        BuyModel(SmallTanker);
    }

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
        SellAtTerminal(null, FetchATankload());
        diary.Count("tankloads sold");
    }

    private VehicleOilTank FetchATankload()
    {
        var (tanker, rig) = (Tanker!, Rigs.MaxBy(static rig => rig.TankAmount)!);
        var tank = tanker.GetInChildren<VehicleOilTank>()!;
        if (!TryFill(tanker, tank, rig))
        {
            diary.Count("second approaches to a bay");
            Must(TryFill(tanker, tank, rig), $"fill the tanker at {rig.Node.Name}");
        }
        return tank;
    }

    /// <summary>And drives to the sale, full or not.</summary>
    private bool TryFill(Node tanker, VehicleOilTank tank, OilRigController rig)
    {
        PumpInto(tanker, tank, rig);
        Drive(tanker, WorldMap.Plan.PlaceOf("refinery_sale").Stop.Position, Quaternion.Identity);
        return tank.HasOil;
    }

    protected void PumpInto(Node tanker, VehicleOilTank tank, OilRigController rig)
    {
        var pump = rig.Node.GetInChildren<RigTankPumpZone>()!;
        Drive(tanker, pump.Node.ToWorld(pump.Get<BoxCollider>()!.Centre with { Y = 0 }), pump.Node.Rotation);
        pump.OnPumpClicked();
        Wait(tank.Capacity / Balance.rigTankPumpUnitsPerSecond);
    }
}
