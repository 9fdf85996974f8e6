/*
 * Carries out the single acts of a haul: loading, unloading, selling, trading and ordering. Most
 * methods drive up first and then call the game's own Try method, handing its refusal to Must.
 * Amounts are limited by what the bed can hold, and loading at a rig also gets the rig running.
 * Some acts end only when counts of goods settle or match.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

// How he loads, unloads and orders at each place.
internal sealed partial class Follower
{
    /// <summary>When the belt is full, the card has something else to say. What it has taken must become something.</summary>
    private void LayOnBelt(WorkstationController machine)
    {
        var (raw, coming) = (machine.HintInputResource, machine.CountComing());
        var before = Bed.CountPacks(raw);
        // Being stopped is accepted only if at least one pack reached the belt. From 5 packs, 4
        // aboard and one in hand means none was laid, and the exception goes on; 3 aboard and one
        // in hand means one was, and the other returns to the bed.
        try
        {
            LayOnBelt(machine, raw);
        }
        catch (StageException) when (Hands.HasCargo && Bed.CountPacks(raw) < before - 1)
        {
            PutOnTruck();
        }
        // Counted after the pack in hand is back: with 2 coming before and 5 - 4 = 1 pack gone,
        // fewer than 3 coming is suspect.
        if (machine.CountComing() < coming + before - Bed.CountPacks(raw))
            Suspect("goods vanish", $"{machine.Node.Name} makes nothing of them");
    }

    /// <summary>Until nothing moves any more.</summary>
    private void UseBay<T>(Action<T> pressButton)
        where T : VehicleBay
    {
        var bay = Scenes.Find<T>()!;
        DriveInto(bay);
        pressButton(bay);
        // Starting at -1 forces a first wait. Readings of 10, 6, 6 end it at the second 6, so a
        // working bay must move something within two glances.
        for (var last = -1; UnitsAboard != last; Wait(2 * Glance))
            last = UnitsAboard;
    }

    private void UnloadAtWarehouse()
    {
        // No tank and an empty tank both lead to the window; with crude in the tank only that is
        // drained.
        if (LocalPlayerRig.GetLastCarTank() is not { IsEmpty: false })
        {
            AtWarehouse(static window => window.OnUnloadAll());
            return;
        }
        DriveToWarehouse();
        WarehouseTransferZone.FindNearestStorageZone(Truck.Position)!.OnDrainClicked();
    }

    private void SellCrude()
    {
        DriveTo("refinery_sale");
        SellAtTerminal(LocalPlayerRig.GetLastCarCargo() is { Capacity: > 0 } bed ? bed : null, LocalPlayerRig.GetLastCarTank());
    }

    private void TurnIn(ContractNPC customer)
    {
        DriveUpTo(customer.Node);
        Must(Contracts.TryTurnIn(customer.NpcId, out var refusal), "hand over the load", refusal);
    }

    private void DepositBarrels()
    {
        DriveUpTo(ResourceTraderNpc.Current!.Node);
        Must(ResourceTraderManager.Instance!.TryDepositBarrels(out _, out var refusal), "hand barrels to the trader", refusal);
    }

    private void LoadAt(OilRigController rig, int barrels)
    {
        // A tank with room goes first, and the number of barrels then plays no part. A full tank
        // falls through to the bed.
        if (LocalPlayerRig.GetLastCarTank() is { IsFull: false } tank)
        {
            Must(rig.TankAmount > 0, "fill a tank at a rig without crude in its own");
            PumpInto(Truck, tank, rig);
            return;
        }
        BedWithRoom(ResourceType.Oil);
        if (!IsSamePlace(Truck, rig.Node))
            DriveUpTo(rig.Node, 12);
        for (var left = barrels; left > 0 && Bed.HasFreeSlot; left--)
        {
            WaitForBarrel(rig);
            LoadBarrel(rig);
            // Each barrel counts as a deed, so the card may change its words between barrels
            // without being reported.
            HaveActed();
        }
    }

    private void WaitForBarrel(OilRigController rig)
    {
        // Serving comes first, as a rig that stands still would yield no barrel to wait for.
        Serve(rig);
        WaitFor(() => rig.FindNearestGroundBarrel(Truck.Position) is not null, 150, $"{rig.Node.Name} has a barrel");
    }

    /// <summary>Who can't pay for a full tank watches a video.</summary>
    private void Serve(OilRigController rig)
    {
        if (Staff.HasLandman)
            TendRigs();
        if (rig.IsRunning)
            return;
        rig.ServiceFree(repair: true, rig.MaxFuel, out _, out _);
        rig.TryStartProduction();
    }

    private void HarvestTruckload(ResourceType raw, int packs)
    {
        Must(HarvestZoneController.All.Any(zone => zone.PackResourceType == raw), $"gather {raw} anywhere");
        BuyPermit(raw);
        var bed = BedWithRoom(raw);
        // Harvest gets the total to have aboard, not the addition: 2 packs there, 10 wanted and 4
        // slots free make 2 + 4 = 6. Clamp needs at least one free slot, or it throws.
        Harvest(raw, bed.CountPacks(raw) + Math.Clamp(packs, 1, bed.FreeSlots));
    }

    /// <summary>By hand. What lies on top of it he puts on the ground.</summary>
    private void CarryOver(VehicleCargo parked, ResourceType good, int units)
    {
        DriveUpTo(parked.Node, VehicleRoom + 2);
        // The goal is fixed once, from what is aboard already. Other goods put on the ground don't
        // count towards it, so the loop goes on to what lay beneath.
        for (var wanted = Bed.CountUnits(good) + units; Bed.CountUnits(good) < wanted && Bed.HasFreeSlot && parked.CountUnits(good) > 0; )
        {
            WalkTo(parked.Node.ToWorld(new(-2.5f, 0, -2)));
            Must(parked.TryTakeBarrelToHands(Hands) || parked.TryTakeNonOilPackToHands(Hands), $"take {good} off the parked vehicle");
            if (Hands.HasBarrel ? good == ResourceType.Oil : Hands.CarriedPack!.CargoType == good)
                PutOnTruck();
            else
                Hands.DropCargoNearby();
        }
    }

    /// <summary>Without a good, whatever he sells for the barrels.</summary>
    private void BuyFromTrader(ResourceType? good = null)
    {
        var trader = ResourceTraderManager.Instance!;
        DriveUpTo(ResourceTraderNpc.Current!.Node);
        // Barrels pay for the lots, so they are handed in before buying. Any stops at the first
        // lot bought; if all fail, the last refusal is reported.
        trader.TryDepositBarrels(out _, out _);
        var refusal = "";
        Must(
            ResourceTraderManager.TradableLots.Where(lot => good is null || lot == good).Any(lot => trader.TryBuyLot(lot, out refusal)),
            $"buy {good?.ToString() ?? "anything"} from the trader",
            refusal
        );
    }

    /// <summary>Without one that would do, he is sent to the dealer.</summary>
    private void ChangeTo(Node? place)
    {
        // A null place fails both tests and so leads to the purchase.
        if (place?.Get<GameTrailer>() is { } trailer)
            Hitch(trailer);
        else if (place?.Get<CarEnterExit>() is not null)
            GetIn(place);
        else
            BuyCheapestVehicle(static model => CapacityOf(model) > 0);
    }

    private void Order(IReadOnlyList<ContractRequirement> goods)
    {
        DriveUpTo(Factory.Node, 10);
        foreach (var (good, units) in goods)
        {
            var recipe = Factory.ProducerOf(good)!;
            // Rounded up to whole cycles: 10 units at 4 per cycle are 2.5, so 3. Without the cast,
            // whole numbers would divide to 2 and fall short.
            var cycles = (int)MathF.Ceiling((float)units / MiniFactoryController.OutputUnitsPerCycle(recipe));
            Must(Factory.TryEnqueue(recipe, cycles, out _, out var refusal), $"order {good}", refusal);
        }
    }

    private void OpenValve(RefineryLine line)
    {
        DriveUpTo(Refinery.Node, 14);
        Must(Refinery.IsLineUnlocked(line), $"make {line.Product}, which nobody has researched");
        // A valve that is already open counts as a failure here, unlike in MakeAnything.
        Must(!line.valveOpen && Refinery.TrySetValve(line, open: true), $"open the valve of {line.Product}");
    }
}
