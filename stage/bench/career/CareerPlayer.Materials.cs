/*
 * Turns raw yield into building materials: Harvest fills the truck with packs, LayOnBelt feeds
 * them to a machine, and TakeOffBelt brings back what it makes. MakeMaterial ties these together
 * and repeats until the warehouse has gained enough. Bed, Hands and Warehouse are shared by all
 * these steps, so the order of loading and unloading matters. Permits and machines are bought on
 * the way if they are missing.
 */
namespace Quarnby.Bench;

// Forest, quarry and mine, and the machines that make materials of their yield.
internal partial class CareerPlayer
{
    /// <summary>
    /// The keys also tell CanFill which goods to keep back from customers.
    /// </summary>
    private static readonly Dictionary<ResourceType, (ResourceType Raw, BuildingType Machine)> Sources = new()
    {
        [ResourceType.Wood] = (ResourceType.Log, BuildingType.Sawmill),
        [ResourceType.Stone] = (ResourceType.Boulder, BuildingType.StoneCrusher),
        [ResourceType.Metal] = (ResourceType.Ore, BuildingType.Smelter),
    };

    /// <summary>So many wait before a machine. The rest of a load is stored meanwhile.</summary>
    private const int PacksOnBelt = 4;

    /// <summary>Metres that he carries a pack to the truck rather than drive on.</summary>
    private const float HarvestReach = 15;

    protected static HarvestZoneController ZoneOf(ResourceType raw) =>
        HarvestZoneController.All.First(zone => zone.PackResourceType == raw);

    private static LumberjackNpc SellerOf(ResourceType raw) => Scenes.FindAll<LumberjackNpc>().First(seller => seller.packType == raw);

    protected void BuyPermit(ResourceType raw)
    {
        if (ZoneOf(raw).HasPermit)
            return;
        Afford(PermitOffer.ForHarvest(SellerOf(raw)).Cost);
        BuyPermitFrom(SellerOf(raw));
        Must(ZoneOf(raw).HasPermit, $"buy the permit for {raw}");
    }

    private void BuyPermitFrom(Interactable seller)
    {
        DriveUpTo(seller.Node);
        WalkTo(seller.Node.ToWorld(new(-0.7f, 0, 2)));
        Use(seller);
        Tap("BuyPermit");
        CloseWindows();
    }

    private void HarvestForStock(ResourceType raw, int packs)
    {
        BuyPermit(raw);
        // Goes by truckloads: 10 packs with room for 4 are fetched as 4, 4 and 2.
        for (var left = packs; left > 0; left -= Bed.Capacity)
        {
            Harvest(raw, Math.Min(left, Bed.Capacity));
            Unload();
        }
    }

    protected void Harvest(ResourceType raw, int packs)
    {
        var zone = ZoneOf(raw);
        // The goal is what lies on the truck, not what is added: with 2 packs of this kind there,
        // a call for 5 fetches 3.
        while (Bed.CountPacks(raw) < packs)
        {
            if (ToolManager.Instance!.GetTool(zone.ToolKind) is { IsBroken: true } tool)
                ToolManager.Instance.TryRepairForMoney(tool, out _);
            // One full regrowth plus 5 seconds is enough for a node to be ready, even if all were
            // just used up.
            WaitFor(() => zone.CountReadyNodes() > 0, zone.NodeRespawnSeconds + 5, $"{raw} grows back");
            var node = zone
                .nodes.Where(static one => one.IsReady)
                .MinBy(static one => Vector3.Distance(one.Node.Position, Truck.Position))!;
            // Each lies beside the track.
            if (Maths.FlatDistance(node.Node.Position, Truck.Position) > HarvestReach)
                DriveUpTo(node.Node);
            // Where something pushes him away, he tries from another side.
            for (var tries = 0; tries < 5 && node.IsReady; tries++)
            {
                // A quarter turn round the node for each try, so the fifth is back at the first
                // side.
                WalkTo(node.Node.ToWorld(Vector3.Transform(new(-0.7f, 0, 1.4f), Maths.Yaw(90 * tries))));
                Use(node);
                // Ready again means that the work was broken off, and the loop tries once more; a
                // stump means that it is done.
                WaitFor(() => node.IsReady || node.IsStump, 40, $"{node.Node.Name} is worked on");
            }
            WaitFor(() => node.IsStump && zone.PacksAround > 0, 40, $"{node.Node.Name} yields {raw}");
            var pack = Scenes.FindAll<HarvestPackInteractable>().First(one => one.SourceZone == zone);
            WalkTo(pack.Node.Position);
            Use(pack);
            PutOnTruck();
            diary.Count("packs harvested");
        }
    }

    /// <summary>At least so many units more are in the warehouse afterwards.</summary>
    private void MakeMaterial(ResourceType material, int units)
    {
        // The raw material's permit and the machine come first, as the machine is looked up on the
        // finished lot.
        var (raw, type) = Sources[material];
        BuyPermit(raw);
        Build(type);
        var machine = LotOf(type).builtVisual!.GetInChildren<WorkstationController>()!;
        var wanted = Warehouse.GetAmount(material) + units;
        while (wanted - Warehouse.GetAmount(material) is > 0 and var missing)
        {
            // Rounds up: 7 units missing at 2 a pack take 4 packs.
            var packs = (int)MathF.Ceiling((float)missing / machine.Recipes[0]!.outputAmount);
            if (Warehouse.GetAmount(raw) > 0)
                LoadFromStock(raw, Math.Min(packs, PacksOnBelt));
            else
                Harvest(raw, Math.Min(packs, Bed.Capacity));
            // A harvest of more than 4 packs isn't processed at once. With 8 on the truck all go
            // to the warehouse, and the next round finds them there and takes 4 to the machine.
            if (Bed.CountPacks(raw) <= PacksOnBelt)
                Process(machine, raw);
            Unload();
        }
    }

    private void Process(WorkstationController machine, ResourceType raw)
    {
        LayOnBelt(machine, raw);
        // Takes off a load first and unloads only if more is left on the belt. The last load stays
        // on the truck for the caller to unload.
        for (TakeOffBelt(machine); !machine.IsBeltEmpty; TakeOffBelt(machine))
            Unload();
    }

    protected void LayOnBelt(WorkstationController machine, ResourceType raw)
    {
        ParkBeside(machine, machine.StartPos);
        while (Bed.CountPacks(raw) > 0)
        {
            // The truck hands over some pack that isn't oil, not one of his choice, so the kind is
            // checked afterwards.
            Must(Bed.TryTakeNonOilPackToHands(Hands), $"take {raw} off the truck");
            // What was loaded later is in the way.
            if (Hands.CarriedPack?.CargoType != raw)
            {
                // A wrong pack is put down nearby, so that the next try reaches what lay behind
                // it.
                Hands.DropCargoNearby();
                continue;
            }
            WalkTo(InFrontOf(machine, machine.StartPos, 1.4f));
            // Tries again until the belt has room. Empty hands end the wait as well.
            WaitFor(() => !Hands.HasCargo || machine.TryPutFromHands(Hands), 40, $"the belt takes {raw}");
        }
    }

    /// <summary>As much as there will be, or as the truck holds.</summary>
    protected void TakeOffBelt(WorkstationController machine)
    {
        ParkBeside(machine, machine.EndPos);
        // Can stop with packs still on the belt when the truck is full, so callers check
        // IsBeltEmpty and come back.
        while (Bed.HasFreeSlot && !machine.IsBeltEmpty)
        {
            WalkTo(InFrontOf(machine, machine.EndPos, 1.4f));
            WaitFor(() => machine.HasTakeableOutput, 40, "a pack reaches the belt's end");
            Must(machine.TryTakeOutputToHands(Hands), "take a pack off the belt");
            PutOnTruck();
        }
    }

    /// <summary>With the side from which he loads toward the belt.</summary>
    private void ParkBeside(WorkstationController machine, Vector3 end) =>
        DriveTo(InFrontOf(machine, end, 5), machine.Node.Rotation * Maths.Yaw(-90));

    /// <summary>
    /// Takes the height from the machine's own node, so the spot doesn't lie at the height of the
    /// belt.
    /// </summary>
    private static Vector3 InFrontOf(WorkstationController machine, Vector3 end, float metres) =>
        end with { Y = machine.Node.Position.Y } + (machine.Node.Forward * metres);
}
