namespace Quarnby.Bench;

// Forest, quarry and mine, and the machines that make materials of their yield.
internal sealed partial class CareerPlayer
{
    private static readonly Dictionary<ResourceType, (ResourceType Raw, BuildingType Machine)> Sources = new()
    {
        [ResourceType.Wood] = (ResourceType.Log, BuildingType.Sawmill),
        [ResourceType.Stone] = (ResourceType.Boulder, BuildingType.StoneCrusher),
        [ResourceType.Metal] = (ResourceType.Ore, BuildingType.Smelter),
    };

    private static HarvestZoneController ZoneOf(ResourceType raw) => HarvestZoneController.All.First(zone => zone.PackResourceType == raw);

    private static LumberjackNpc SellerOf(ResourceType raw) => Scenes.FindAll<LumberjackNpc>().First(seller => seller.packType == raw);

    private void BuyPermit(ResourceType raw)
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
        Harvest(raw, packs);
        Unload();
    }

    private void Harvest(ResourceType raw, int packs)
    {
        var zone = ZoneOf(raw);
        DriveUpTo(SellerOf(raw).Node);
        while (Bed.CountPacks(raw) < packs)
        {
            if (ToolManager.Instance!.GetTool(zone.ToolKind) is { IsBroken: true } tool)
                ToolManager.Instance.TryRepairForMoney(tool, out _);
            WaitFor(() => zone.CountReadyNodes() > 0, zone.NodeRespawnSeconds + 5, $"{raw} grows back");
            var node = zone
                .nodes.Where(static one => one.IsReady)
                .MinBy(static one => Vector3.Distance(one.Node.Position, Truck.Position))!;
            WalkTo(node.Node.ToWorld(new(-0.7f, 0, 1.4f)));
            Use(node);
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
        var (raw, type) = Sources[material];
        BuyPermit(raw);
        Build(type);
        var machine = LotOf(type).builtVisual!.GetInChildren<WorkstationController>()!;
        var wanted = Warehouse.GetAmount(material) + units;
        while (wanted - Warehouse.GetAmount(material) is > 0 and var missing)
        {
            var yield = machine.Recipes[0]!.outputAmount;
            var packs = Math.Min((missing + yield - 1) / yield, Math.Max(1, Bed.Capacity / yield));
            if (Warehouse.GetAmount(raw) > 0)
                LoadFromStock(raw, packs);
            else
                Harvest(raw, packs);
            Process(machine, raw);
            Unload();
        }
    }

    private void Process(WorkstationController machine, ResourceType raw)
    {
        Park();
        while (Bed.CountPacks(raw) > 0)
        {
            Must(Bed.TryTakeNonOilPackToHands(Hands), $"take {raw} off the truck");
            WalkToBelt(machine.StartPos);
            WaitFor(() => !Hands.HasCargo || machine.TryPutFromHands(Hands), 40, $"the belt takes {raw}");
        }
        while (!machine.IsBeltEmpty)
        {
            if (!Bed.HasFreeSlot)
            {
                Unload();
                Park();
            }
            WalkToBelt(machine.EndPos);
            WaitFor(() => machine.HasTakeableOutput, 40, "a pack reaches the belt's end");
            Must(machine.TryTakeOutputToHands(Hands), "take a pack off the belt");
            PutOnTruck();
        }

        void Park() => DriveTo(machine.Node.ToWorld(new(4, 0, 5)), machine.Node.Rotation * Maths.Yaw(90));

        void WalkToBelt(Vector3 end) => WalkTo(end with { Y = machine.Node.Position.Y } + (machine.Node.Forward * 1.4f));
    }
}
