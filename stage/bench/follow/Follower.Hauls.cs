/*
 * Moves goods as the card's HaulStep says. Carry chooses by the kind of step: Fetch goes through
 * the goods and has Take load each at its source, Deliver unloads at the destination, and the
 * other kinds produce, wait, research or change vehicle. Fetch and Deliver both compare
 * UnitsAboard before and after, because many of the game's buttons don't tell whether they did
 * anything. Before he leaves with a load, ExpectNoMore checks that the card doesn't send him off
 * too early.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

// Goods: where the card says that they are, and where it says that they are wanted.
internal sealed partial class Follower
{
    /// <summary>Who can have the rest of an order so soon doesn't drive off with a part.</summary>
    private const float WorthWaitingFor = 60;

    /// <summary>Metres from a place at which he loads there.</summary>
    private const float AtBay = 20;

    /// <summary>
    /// Scratch space for ExpectNoMore, which has it filled just before reading it.
    /// </summary>
    private readonly List<GoodsStore> _stores = [];

    /// <summary>
    /// Bed and tank together, and what is missing counts as 0, so that the same comparison serves a
    /// truck, a tanker and a vehicle with neither.
    /// </summary>
    private static int UnitsAboard =>
        (LocalPlayerRig.GetLastCarCargo()?.CurrentCount ?? 0) + (LocalPlayerRig.GetLastCarTank()?.CurrentUnits ?? 0);

    /// <summary>Some have none, or only with a trailer.</summary>
    private static VehicleCargo BedWithRoom(ResourceType good)
    {
        Must(LocalPlayerRig.GetLastCarCargo() is { Capacity: > 0 }, $"take {good} with what has no bed");
        Must(Bed.HasFreeSlot, $"take {good} with a full bed");
        return Bed;
    }

    private void Carry(HaulStep step, string? customer = null)
    {
        switch (step.What)
        {
            // The condition holds for both kinds. A delivery meets it by itself, a fetch only if
            // it names no source, so this arm must come before the one for fetching.
            case HaulStep.Kind.Deliver or HaulStep.Kind.Fetch when IsAboard(step):
                // Has to happen before he drives, since it looks at the stores around the place
                // where the truck stands now.
                foreach (var (good, _) in step.Goods!)
                    ExpectNoMore(good, step.To);
                Deliver(step.To, step.Target, customer);
                break;
            case HaulStep.Kind.Fetch:
                Fetch(step);
                break;
            case HaulStep.Kind.Make when step.To == HaulPlace.Factory:
                Order(step.Goods!);
                break;
            case HaulStep.Kind.Make:
                foreach (var (good, _) in step.Goods!)
                    OpenValve(Refinery.GetLine(good)!);
                break;
            case HaulStep.Kind.BeingMade:
                Wait(WorthWaitingFor / 2);
                break;
            case HaulStep.Kind.Open:
                TakeStep(step.First!);
                break;
            case HaulStep.Kind.Research:
                // The first half matches whatever comes and only gives the project its name; the
                // second decides between waiting for it and starting it.
                if (Lab.NextFor(step.Goods![0].resourceType) is var project && Lab.IsUnderWay(project))
                    Wait(WorthWaitingFor);
                else
                    Research(project);
                break;
            case HaulStep.Kind.SellStock:
                SellStock();
                break;
            case HaulStep.Kind.PutDown:
                // Other goods go first, and barrels when none of those are left. Each piece is
                // dropped before the next is taken, so the hands are free again, and the loop ends
                // when the bed yields neither.
                while (Bed.TryTakeNonOilPackToHands(Hands) || Bed.TryTakeBarrelToHands(Hands))
                    Hands.DropCargoNearby();
                break;
            case HaulStep.Kind.ChangeVehicle:
                ChangeTo(step.Target);
                break;
            default:
                throw new StageException("The card asks for goods, and says nothing of them.");
        }
    }

    /// <summary>"Bring" names no place to take them from.</summary>
    private static bool IsAboard(HaulStep step) =>
        step is { What: HaulStep.Kind.Deliver } or { What: HaulStep.Kind.Fetch, From: HaulPlace.None };

    private void Fetch(HaulStep step)
    {
        Must(step is { Goods.Count: > 0, Target: not null }, "see which goods, and where");
        var (before, truck) = (UnitsAboard, Truck);
        // Taking one good can put him into another vehicle or make the card send him elsewhere.
        // Then the rest of the list is out of date and is passed over.
        foreach (var (good, units) in step.Goods!)
            if (truck == Truck && IsStillSentTo(step.From))
            {
                Take(step.From, step.Target!, good, units);
                HaveActed();
            }
        // A change of vehicle counts as success even with nothing loaded. The trader and a parked
        // trailer are exempt, as neither has to change the truck or the units aboard.
        Must(UnitsAboard > before || Truck != truck || step.From is HaulPlace.Trader or HaulPlace.ParkedTrailer, "load anything there");
    }

    /// <summary>With what he has by now, it may send him on.</summary>
    private static bool IsStillSentTo(HaulPlace from) => HudTaskFocus.Now.Haul is { What: HaulStep.Kind.Fetch } step && step.From == from;

    private void Take(HaulPlace from, Node place, ResourceType good, int units)
    {
        // These sources don't need a bed with room at the outset: a parked vehicle or trailer, for
        // one, can be changed to instead.
        if (from is not (HaulPlace.Rig or HaulPlace.ParkedVehicle or HaulPlace.ParkedTrailer or HaulPlace.Trader))
            BedWithRoom(good);
        switch (from)
        {
            case HaulPlace.Rig:
                var rig = place.Get<OilRigController>()!;
                // Loads at least one, whatever the number: 3 units make three rounds, 0 makes one.
                // It stops early when the bed is full or the card no longer sends him to a rig.
                do LoadAt(rig, 1);
                while (--units > 0 && Bed is { HasFreeSlot: true } && IsStillSentTo(from));
                break;
            case HaulPlace.Warehouse:
                DriveInto(place.Get<WarehouseTransferZone>()!);
                WarehouseTransferPanelUI.Instance!.Open(Bed);
                // Counts in units but loads whole packs, so it rounds up: 10 units in packs of 4
                // leave 6, 2 and then -2, which is three packs. A full bed ends it sooner.
                for (var left = units; left > 0 && Bed.HasFreeSlot; left -= CargoPackCatalog.Instance.UnitsPerPack(good))
                    WarehouseTransferPanelUI.Instance.OnLoadPack(good);
                WarehouseTransferPanelUI.Instance.Close();
                break;
            case HaulPlace.Refinery:
                DriveInto(place.Get<RefineryLoadingZone>()!);
                // A step may name 0 units. He then asks for one, because loading nothing counts as
                // a failure here.
                Must(Refinery.LoadVehicle(Refinery.GetLine(good)!, Bed, Math.Max(1, units)) > 0, $"take {good} at the refinery");
                break;
            case HaulPlace.Factory:
                DriveInto(place.Get<MiniFactoryLoadingZone>()!);
                // The goods may still be in the making, so he gives the factory up to a minute
                // before loading.
                WaitFor(() => Factory.OutputUnits(good) > 0, WorthWaitingFor, $"the factory has the {good}");
                Must(Factory.LoadVehicle(good, Bed, units) > 0, $"take {good} at the factory");
                break;
            case HaulPlace.Sawmill or HaulPlace.StoneCrusher or HaulPlace.Smelter:
                TakeOffBelt(place.Get<WorkstationController>()!);
                break;
            case HaulPlace.Forest or HaulPlace.Quarry or HaulPlace.Mine:
                HarvestTruckload(good, units);
                break;
            // With room in his own bed he moves the goods over. Otherwise the arm for parked
            // vehicles further down has him change to that one, so this arm must stand first.
            case HaulPlace.ParkedVehicle when LocalPlayerRig.GetLastCarCargo() is { HasFreeSlot: true }:
                CarryOver(place.GetInChildren<VehicleCargo>()!, good, units);
                break;
            case HaulPlace.ParkedVehicle or HaulPlace.ParkedTrailer:
                ChangeTo(place);
                break;
            case HaulPlace.Trader:
                BuyFromTrader(good);
                break;
            default:
                throw new StageException($"The card sends for {good} to {from}.");
        }
        Wait(Glance);
    }

    private void Deliver(HaulPlace to, Node? place = null, string? customer = null)
    {
        var before = UnitsAboard;
        // Only the choice is made here, and nothing moves until the count before is taken. A belt
        // needs the place. A customer is found by the place if it has one, and otherwise by the
        // id.
        Action unload = to switch
        {
            HaulPlace.CityHall => () => UseBay<CityHallDropZone>(static bay => bay.OnDeliverClicked()),
            HaulPlace.ExportPier => () => UseBay<PortExportIntakeZone>(static bay => bay.OnUnloadClicked()),
            HaulPlace.ImportPier => () => UseBay<PortImportLoadingZone>(static bay => bay.OnReturnClicked()),
            HaulPlace.Refinery => () => UseBay<RefineryIntakeZone>(static bay => bay.OnDrainClicked()),
            HaulPlace.Factory => () => UseBay<MiniFactoryIntakeZone>(static bay => bay.OnDrainClicked()),
            HaulPlace.Warehouse => UnloadAtWarehouse,
            HaulPlace.CrudeSale => SellCrude,
            HaulPlace.Customer => () => TurnIn(place?.Get<ContractNPC>() ?? ContractNPC.FindByNpcId(customer)!),
            HaulPlace.Sawmill or HaulPlace.StoneCrusher or HaulPlace.Smelter => () => LayOnBelt(place!.Get<WorkstationController>()!),
            HaulPlace.Trader => DepositBarrels,
            HaulPlace.Minimarket => BarterLoad,
            _ => throw new StageException($"The card sends a load to {to}."),
        };
        unload();
        // A part is enough: any drop in the units aboard counts as delivered.
        Must(UnitsAboard < before, $"deliver anything to {to}");
    }

    /// <summary>Nobody leaves with a part of an order whose rest has room, and is there within a minute.</summary>
    private void ExpectNoMore(ResourceType good, HaulPlace to)
    {
        // Null means that no order is known for this destination, and then there is nothing to
        // expect.
        var ordered = to switch
        {
            HaulPlace.Customer => HudTaskFocus.Now.Contract.contract?.GetRemaining(good),
            HaulPlace.CityHall => City.GetRemaining(good),
            HaulPlace.ExportPier => Port.ActiveExport?.batchUnits - Port.ExportLoaded,
            _ => null,
        };
        if (ordered is null || LocalPlayerRig.GetLastCarCargo() is not { } bed)
            return;
        // What is still wanted, limited by the bed. With 10 ordered, 6 aboard and 3 slots free it
        // is the lesser of 4 and 3. A store close by that will soon have 3 makes the check below
        // fail, one with 2 doesn't. A full bed gives 0 and passes.
        var rest = Math.Min(ordered.Value - bed.CountUnits(good), bed.FreeSlots);
        GoodsStore.CopyAllTo(_stores);
        foreach (var store in _stores.Where(static store => Maths.FlatDistance(store.Node.Position, Truck.Position) < AtBay))
            Must(rest < 1 || store.UnitsSoon(good, to) < rest, $"leave {rest} {good} at {store.Place}, which has them within a minute");
    }
}
