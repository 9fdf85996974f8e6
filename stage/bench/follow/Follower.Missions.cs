/*
 * Turns the running mission into one deed per call. Advance takes the first case that fits; what
 * it can't settle itself goes to TakeStep or Pursue, which choose a delegate by the step's check
 * or the mission's objective and then run it. Some deeds do just the first thing that is lacking,
 * such as a permit, and leave the rest to a later call. The lines after a Must rely on its
 * condition, so it has to end the deed when that is false.
 */
using Quarnby.Staging;
using static Quarnby.MissionObjectiveType;

namespace Quarnby.Bench;

// What isn't hauled: to be bought, built, hired, researched or taken on.
internal sealed partial class Follower
{
    /// <summary>
    /// Compares and takes nothing, so it goes before the spending: with $500 a price of 500 passes,
    /// 501 doesn't.
    /// </summary>
    protected override void Afford(int price) => Must(Wallet.Money >= price, $"pay ${price:N0} with ${Wallet.Money:N0}");

    protected override void Stock(ResourceType material, int units) =>
        Must(Warehouse.GetAmount(material) >= units, $"take {units} {material} from a warehouse with {Warehouse.GetAmount(material)}");

    private void Advance(MissionRuntime? mission)
    {
        // The order decides: a reward is claimed before port work or a haul is looked at, and a
        // haul goes before waiting. Project 0 is a valid one, a negative number means none. A main
        // step, or no current step, falls through to Pursue.
        if (mission is null)
            WorkForMoney();
        else if (mission.Status == MissionStatus.Completed)
            Must(Missions.TryClaimReward(mission), $"claim {mission.Data.missionId}");
        else if (Missions.NextAtPort.stage != PortDeliveryTask.Stage.None)
            WorkAtPort(Missions.NextAtPort);
        else if (HudTaskFocus.Now.Haul is { What: not HaulStep.Kind.None } haul)
            Carry(haul);
        else if (MissionSteps.OnlyTakesTime(mission))
            Wait(WorthWaitingFor);
        else if (MissionSteps.NextProject(mission) is >= 0 and var project)
            Research(project);
        else if (MissionSteps.TryGetCurrent(mission, out var now) && !now.isMain)
            TakeStep(now.step!);
        else
            Pursue(mission);
    }

    private void TakeStep(MissionStep step)
    {
        // Nothing is done until deed() runs. A Building, Staff or Harvested step whose parameter
        // can't be read as its enum misses its guard and ends in the throw, like an unknown check.
        Action deed = step.check switch
        {
            MissionStepCheck.Unlock => () => Unlock(step.param),
            MissionStepCheck.CompanyRegistered => Register,
            MissionStepCheck.Building when step.TryGetEnumParam(out BuildingType type) => () => BeginBuilding(type),
            MissionStepCheck.Staff when step.TryGetEnumParam(out StaffType role) => () => HireSomebody(role),
            MissionStepCheck.DriverWithVehicle => EquipDriver,
            MissionStepCheck.ContractActive => TakeContract,
            MissionStepCheck.ResearchStarted => () => Research(Lab.NextProduct),
            MissionStepCheck.Harvested when step.TryGetEnumParam(out ResourceType raw) => () => HarvestTruckload(raw, 1),
            MissionStepCheck.OwnTractor => () => BuyModel(Tractor),
            MissionStepCheck.CityOrderAccepted => TakeCityOrder,
            _ => throw new StageException($"There is nothing to do for {step.check} {step.param}."),
        };
        deed();
    }

    private void Pursue(MissionRuntime mission)
    {
        // The cast drops the fraction, so what is missing is rounded up: 5 wanted with 2.7 done
        // leaves 5 - 2 = 3. Zero or less may come out as well; HarvestTruckload raises that to 1.
        var (data, missing) = (mission.Data, mission.Data.targetAmount - (int)mission.CurrentProgress);
        // AnyRaw stays inside its lambda because its First can throw, which must not happen to
        // missions that harvest nothing.
        Action deed = data.objectiveType switch
        {
            BuildOilRig => BuildRigAtPin,
            BuildBuilding => () => BeginBuilding(data.filterBuildingType),
            HireStaff => () => HireSomebody(data.filterStaffType),
            AssignDriver => EquipDriver,
            DriverDelivery => SendAnyDriver,
            SellAtMarket or SellAtMarketTotal => SellStock,
            BuyVehicle => () => BuyCheapestVehicle(data.filterVehicle),
            BuyTrailer => BuyCheapestTrailer,
            RegisterCompany => Register,
            EarnMoneyTotal => WorkForMoney,
            BuyGasStation => BuyStation,
            HarvestResource => () => HarvestTruckload(data.useResourceFilter ? data.filterResourceType : AnyRaw(), missing),
            OpenLootContainer => OpenLoot,
            RentMotelRoom => RentRoom,
            SleepAtHome => Sleep,
            BuyTraderLot => () => BuyFromTrader(),
            BarterTrade => BarterLoad,
            CityOrdersTotal or CityOrderComplete or ReachCityLevel => TakeCityOrder,
            PortExportTripsTotal or PortExportTrip => SendShip,
            UnlockSystem => () => Unlock(data.filterUnlockId),
            CraftResource when !data.useResourceFilter => MakeAnything,
            _ => throw new StageException($"Nothing tells what to do for {data.missionId}."),
        };
        deed();
    }

    private void Unlock(string unlockId)
    {
        // An id without a case of its own is taken for a research entry.
        Action deed = unlockId switch
        {
            SystemUnlockManager.RefineryAccess => BuyRefineryAccess,
            SystemUnlockManager.ResearchPermit => BuyResearchPermit,
            SystemUnlockManager.LoggingPermit => () => BuyPermit(ResourceType.Log),
            SystemUnlockManager.QuarryPermit => () => BuyPermit(ResourceType.Boulder),
            SystemUnlockManager.MinePermit => () => BuyPermit(ResourceType.Ore),
            SystemUnlockManager.RigTank => BuildTankAtPin,
            _ => () => Research(Lab.FindEntryByUnlock(unlockId)),
        };
        deed();
    }

    private void BuyResearchPermit()
    {
        Afford(Lab.PermitCost);
        DriveUpTo(Scenes.Find<ResearchNpc>()!.Node);
        Must(Lab.TryBuyPermit(out var refusal), "buy the scientist's permit", refusal);
    }

    private void Research(int entry)
    {
        // Without a permit this call only buys one; the entry is started by a later call that
        // finds HasPermit true.
        if (!Lab.HasPermit)
            BuyResearchPermit();
        else
            Must(Lab.TryStartEntry(entry, out var refusal), $"research {Lab.EntryAt(entry)?.Id}", refusal);
    }

    private void HireSomebody(StaffType role)
    {
        DriveToPin();
        Hire(role);
    }

    private void EquipDriver()
    {
        if (SpareVehicle() is null)
            BuyCheapestVehicle();
        // First throws if every driver has a vehicle, so the caller must have one without.
        GiveVehicle(Staff.Drivers.First(static driver => !driver.IsDriverAssigned));
    }

    private void SendAnyDriver()
    {
        if (Staff.Drivers.Count < 1)
            HireSomebody(StaffType.Driver);
        if (!Staff.Drivers.Any(static driver => driver.IsDriverAssigned))
            EquipDriver();
        // Waiting first makes sure that the rig picked next, the one with the most barrels, has at
        // least one to fetch.
        WaitFor(static () => Rigs.Any(static rig => rig.BarrelsAround > 0), 150, "a rig has a barrel");
        Must(Staff.TryStartDelivery(Rigs.MaxBy(static rig => rig.BarrelsAround), out var refusal), "send a driver", refusal);
    }

    private void BuyCheapestTrailer() =>
        BuyTrailerModel(TrailerManager.Instance!.GetCatalog().Where(static one => one.isAvailable).MinBy(static one => one.price)!);

    /// <summary>
    /// Without a filter, fits?.Invoke gives null, and null != false is true, so no model is shut
    /// out. One model in soft currency has to remain, or there is no id to read.
    /// </summary>
    private void BuyCheapestVehicle(Predicate<VehicleData>? fits = null) =>
        BuyModel(
            Garage
                .GetCatalog()
                .Where(model => model.currencyType == CurrencyType.Soft && IsForSale(model) && fits?.Invoke(model) != false)
                .MinBy(static model => model.EffectivePrice)!
                .vehicleId
        );

    private void BuildRigAtPin()
    {
        var site = DrillingSiteController.All.FirstOrDefault(static one => IsSamePlace(one.Node, Pin));
        // Null fails the pattern too, so this refuses both a pin with no site near it and a site
        // whose state is Building or beyond.
        Must(site is { State: < DrillingSiteState.Building }, $"find a free site at {NameOf(Pin)}");
        Afford(site!.CostToRig);
        BeginRig(site);
    }

    private void BuildTankAtPin()
    {
        var rig = Rigs.FirstOrDefault(static one => IsSamePlace(one.Node, Pin));
        Must(rig is not null, $"find a rig at {NameOf(Pin)}");
        // One tier per call: a rig that is short of the tank's tier pays for RigTier + 1 and
        // returns, and the tank waits for a call that finds the tier reached.
        if (rig!.RigTier < OilRigController.TankRequiredTier)
        {
            Afford(rig.GetTierMoneyCost(rig.RigTier + 1));
            RaiseTier(rig);
            return;
        }
        Afford(Balance.rigTankBuildCost);
        BuildTank(rig);
    }

    private void SellStock()
    {
        // Chooses the unlocked product with the largest stock before the drive, but reads the
        // amount again on arrival. MaxBy throws if nothing is unlocked, as an enum has no null to
        // give back.
        var good = MarketDealManager
            .TradableProducts.Where(static type => MarketDealManager.Instance!.IsProductUnlocked(type))
            .MaxBy(Warehouse.GetAmount);
        DriveToPin();
        SellGood(good, Warehouse.GetAmount(good));
    }

    private static ResourceType AnyRaw() => HarvestZoneController.All.First(static zone => zone.HasPermit).PackResourceType;

    private void OpenLoot()
    {
        DriveUpTo(Scenes.Find<LootPortTerminal>()!.Node);
        // Asking a slot also opens it, and Any stops at the first success, so one call opens one
        // crate at most. Containers come into it only when no slot yields.
        if (!Enumerable.Range(0, Loot.CrateSlotCount).Any(static slot => Loot.TryOpenCrate(slot) is not null))
            OpenContainers(1);
    }

    private void Sleep()
    {
        DriveTo("motel");
        SleepInMotel();
    }

    /// <summary>The card leaves it to him how.</summary>
    private void WorkForMoney() => HaulCrude(HaulPlace.CrudeSale);

    private void HaulCrude(HaulPlace to)
    {
        // With no order set, Suspect names what the card says instead.
        _order = null;
        if (!CanHaulCrude(Truck))
        {
            var other = OwnVehicles.FirstOrDefault(CanHaulCrude);
            Must(other is not null, "carry crude with any vehicle that he has");
            GetIn(other!);
        }
        // A full bed is delivered as it is. For a partly filled one Capacity asks for too much,
        // but LoadAt stops when no slot is free.
        if (Bed.HasFreeSlot)
            LoadAt(Rigs.MaxBy(static rig => rig.BarrelsAround)!, Bed.Capacity);
        Deliver(to);
    }

    /// <summary>
    /// A full bed passes only with barrels in it: full of logs it is useless here, full of oil it
    /// can go straight to the buyer. A vehicle without cargo space matches neither pattern.
    /// </summary>
    private static bool CanHaulCrude(Node vehicle) =>
        vehicle.GetInChildren<VehicleCargo>() is { HasFreeSlot: true } or { HasOilBarrels: true };

    private void MakeAnything()
    {
        HaulCrude(HaulPlace.Refinery);
        // The result is ignored, so a line that refuses is passed over and the others still get
        // their turn.
        foreach (var line in Refinery.Lines)
            Refinery.TrySetValve(line, open: true);
        Wait(WorthWaitingFor);
    }
}
