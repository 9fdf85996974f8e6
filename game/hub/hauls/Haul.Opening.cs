namespace Quarnby;

// Wood, stone and metal take a machine, what it is fed with a permit, products research, and the refinery lets only who has paid in.
public sealed partial class Haul
{
    private static readonly MissionStep ToBuyAccess = new() { check = MissionStepCheck.Unlock, param = SystemUnlockManager.RefineryAccess };

    private static readonly MissionStep ToBuildMarket = new() { check = MissionStepCheck.Building, param = nameof(BuildingType.Market) };

    private static readonly Material[] Materials =
    [
        new(ResourceType.Wood, ResourceType.Log, BuildingType.Sawmill, SystemUnlockManager.LoggingPermit),
        new(ResourceType.Stone, ResourceType.Boulder, BuildingType.StoneCrusher, SystemUnlockManager.QuarryPermit),
        new(ResourceType.Metal, ResourceType.Ore, BuildingType.Smelter, SystemUnlockManager.MinePermit),
    ];

    private sealed record Material(ResourceType Product, ResourceType Raw, BuildingType Machine, string Permit)
    {
        public MissionStep ToBuild { get; } = new() { check = MissionStepCheck.Building, param = Machine.ToString() };
        public MissionStep ToBuyPermit { get; } = new() { check = MissionStepCheck.Unlock, param = Permit };
        public MissionStep ToHarvest { get; } = new() { check = MissionStepCheck.Harvested, param = Raw.ToString() };
    }

    /// <summary>Where the warehouse is full. Without a market only crude can be sold out of it.</summary>
    public static HaulStep ToSellStock()
    {
        var market = NearestPlace.Slot(BuildingType.Market, built: true);
        if (market is { IsBuilt: true })
            return new(
                HaulStep.Kind.SellStock,
                market.Node,
                CanWait: MarketDealManager.Instance is not { HasFreeSlot: true, HasStockToSell: true }
            );
        var crude = Math.Min(ContractBoardUtil.WarehouseAmount(ResourceType.Oil), Carrier.Bed?.FreeSlots ?? 0);
        return crude > 0
            ? new(
                HaulStep.Kind.Fetch,
                ContractBoardUtil.FindWarehouseZone(),
                HaulPlace.CrudeSale,
                HaulPlace.Warehouse,
                [new(ResourceType.Oil, crude)]
            )
            : new(HaulStep.Kind.Open, market?.Node, First: ToBuildMarket, CanWait: true);
    }

    /// <summary>Nothing where the machine stands, or when it is no such good.</summary>
    private HaulStep ToOpen(ResourceType good, int units)
    {
        if (Array.Find(Materials, one => one.Product == good || one.Raw == good) is not { } material)
            return default;
        if (good == material.Product && FindMachine(good) is not null)
            return default;
        // While it rises there is time for the rest.
        if (good == material.Product && ConstructionManager.Instance?.IsUnderConstruction(material.Machine) != true)
        {
            var building = Open(material.ToBuild, NearestPlace.Slot(material.Machine, built: false)?.Node);
            return !building.CanWait && MissionHaul.LackingFor(material.Machine) is { Count: > 0 } lacking
                ? (_supply ??= new()).Supply(HaulPlace.Warehouse, ContractBoardUtil.FindWarehouseZone(), lacking) with
                {
                    First = material.ToBuild,
                }
                : building;
        }
        var first = (_supply ??= new()).ToHarvest(material.Raw, units) is { What: not HaulStep.Kind.None } known
            ? known
            : Open(material.ToHarvest, MissionPlaces.ZoneOf(material.Raw));
        // A permit takes its time, too, but nobody fells for a sawmill that isn't there.
        return first.First == material.ToBuyPermit ? first : first with { CanWait = first.CanWait || good == material.Product };
    }

    /// <summary>What can't be had or paid for yet lets something else go first.</summary>
    private static HaulStep Open(MissionStep first, Node? place) =>
        new(HaulStep.Kind.Open, place, First: first, CanWait: MissionSteps.IsOutOfReach(first));

    private HaulStep ToResearch(ResourceType good) =>
        ResearchLabManager.Instance?.NextFor(good) is >= 0 and var project
            ? new(
                HaulStep.Kind.Research,
                ResearchNpc.First?.Node,
                HaulPlace.None,
                Goods: [new(good, 1)],
                CanWait: MissionSteps.IsOutOfReach(project)
            )
            : default;
}
