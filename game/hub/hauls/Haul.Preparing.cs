namespace Quarnby;

// How he had best carry a load: as he is, after bringing away what is in its way, or with something else of his. The least driving wins.
public sealed partial class Haul
{
    /// <summary>Metres that it is worth to stay in a vehicle, or not to load again what somebody awaits.</summary>
    private const float Trouble = 1_500;

    /// <summary>Metres that it takes to stop anywhere on the way.</summary>
    private const float AnyStop = 100;

    /// <summary>Metres that it is worth not to leave a pack beside the road.</summary>
    private const float Worth = 3_000;

    private readonly record struct Stop(HaulPlace Place, Node? Node);

    /// <param name="Good">None for what is only felled or dug, for which all that is aboard is in the way.</param>
    /// <param name="Units">In all, however many ways they take, with what is aboard of them.</param>
    /// <param name="Least">For fewer nobody sets out.</param>
    /// <param name="GoesOn">Any load will do, so that each place more is worth something.</param>
    private readonly record struct Load(
        HaulPlace To,
        Node? From,
        Node? Target,
        ResourceType? Good,
        int Units,
        int Least = 1,
        bool GoesOn = false
    )
    {
        /// <summary>Under other packs, which have to be off before it is laid on a belt.</summary>
        public bool IsBuried =>
            Intake.IsByHand(To) && Carrier.Bed is { } bed && (bed.LoadsUnderneath || (Good is { } good && bed.TryFindAbove(good, out _)));

        /// <summary>Until all is there.</summary>
        public float Metres(int places)
        {
            if (places < Least)
                return float.PositiveInfinity;
            var ways = (float)Units / places;
            return 2 * Between(From, Target) * (GoesOn ? Math.Max(1, ways) : MathF.Ceiling(ways));
        }

        public float Detour(Node? stop) =>
            stop is null || From is null
                ? AnyStop
                : AnyStop
                    + Maths.FlatDistance(Carrier.Start, stop.Position)
                    + Between(stop, From)
                    - Maths.FlatDistance(Carrier.Start, From.Position);

        private static float Between(Node? one, Node? other) =>
            one is null || other is null ? 0 : Maths.FlatDistance(one.Position, other.Position);
    }

    /// <summary>Nothing if he had best go as he is.</summary>
    /// <param name="places">For it, with what he drives, when the goods that are named are off.</param>
    private static HaulStep ToPrepare(Load load, Func<IReadOnlyList<ContractRequirement>, int> places)
    {
        var (first, metres) = WaysTo(load, places).MinBy(static way => way.First.CanWait ? float.MaxValue : way.Metres);
        return !first.CanWait && float.IsPositiveInfinity(metres) ? ToBuyVehicle(load.To) : first;
    }

    private static IEnumerable<(HaulStep First, float Metres)> WaysTo(Load load, Func<IReadOnlyList<ContractRequirement>, int> places)
    {
        yield return (default, load.Metres(places([])) + (load.IsBuried ? Trouble : 0));
        var goods = Carrier.Load;
        goods.RemoveAll(good => good.resourceType == load.Good);
        if (goods.Count > 0)
        {
            var (type, stop) = (goods[0].resourceType, StopFor(goods[0]));
            goods.RemoveAll(good => StopFor(good) != stop);
            var room = Intake.Room(stop.Place, type);
            if (stop.Place == HaulPlace.Warehouse && goods.Sum(static good => good.amount) > room)
            {
                var selling = ToSellStock();
                yield return selling.What == HaulStep.Kind.SellStock
                    ? (selling, load.Metres(places(goods)) + load.Detour(selling.Target) + Trouble)
                    : (
                        new(HaulStep.Kind.PutDown, Goods: goods),
                        load.Metres(places(goods)) + (Worth * goods.Sum(static good => good.amount))
                    );
            }
            if (room > 0)
            {
                var unloading = Unload(goods, stop, room, load.From);
                var isAwaited = stop.Place == HaulPlace.Warehouse && (WhoAwaits(type).Any() || IsMadeOf(load.Good, type));
                yield return (unloading, load.Metres(places(unloading.Goods!)) + load.Detour(unloading.Target) + (isAwaited ? Trouble : 0));
            }
        }
        // He may have reasons to drive what he drives, unless the load is in the other one.
        foreach (var (bed, free, aboard) in Carrier.OtherBeds())
        {
            var emptying = Intake.Room(HaulPlace.Warehouse, ResourceType.Oil) < aboard ? Worth * aboard : Trouble;
            var metres = Math.Min(2 * load.Metres(free), (2 * load.Metres(free + aboard)) + emptying) + load.Detour(bed) + Trouble;
            yield return (new(HaulStep.Kind.ChangeVehicle, bed, load.To), bed == load.From ? load.Metres(load.Units) : metres);
        }
    }

    /// <summary>As many as find room there.</summary>
    private static HaulStep Unload(IEnumerable<ContractRequirement> goods, Stop stop, int room, Node? next)
    {
        var load = new List<ContractRequirement>();
        foreach (var (type, amount) in goods)
            if (Math.Min(amount, room - load.Sum(static one => one.amount)) is > 0 and var units)
                load.Add(new(type, units));
        var isWarehouse = stop.Place == HaulPlace.Warehouse;
        return new(
            HaulStep.Kind.Fetch,
            isWarehouse ? WarehouseBefore(next)?.Node : stop.Node,
            stop.Place,
            Goods: load,
            CanWait: isWarehouse && Carrier.IsFromWarehouse,
            MakesRoom: true
        );
    }

    /// <summary>Where the warehouse is full. Without a market nothing can be sold out of it.</summary>
    public static HaulStep ToSellStock()
    {
        var market = NearestPlace.Slot(BuildingType.Market, built: true);
        return market is { IsBuilt: true }
            ? new(
                HaulStep.Kind.SellStock,
                market.Node,
                CanWait: MarketDealManager.Instance is not { HasFreeSlot: true, HasStockToSell: true }
            )
            : new(HaulStep.Kind.Open, market?.Node, First: ToBuildMarket, CanWait: true);
    }

    /// <summary>By a customer, a ship, the city or a mission, so that it doesn't belong in the warehouse.</summary>
    public static bool IsAwaited(ResourceType type) => StopFor(new(type, 1)).Place is not (HaulPlace.Warehouse or HaulPlace.ImportPier);

    /// <summary>The first that takes all of it, else any.</summary>
    private static Stop StopFor(ContractRequirement good)
    {
        var (type, amount) = good;
        List<Stop> stops = [.. WhoAwaits(type), new(HaulPlace.Warehouse, null), .. WhoTakesAny(type)];
        return stops
            .Where(stop => Intake.Room(stop.Place, type) > 0)
            .OrderByDescending(stop => Intake.Room(stop.Place, type) >= amount)
            .FirstOrDefault(new Stop(HaulPlace.Warehouse, null));
    }

    /// <summary>For when the warehouse is full.</summary>
    private static IEnumerable<Stop> WhoTakesAny(ResourceType type)
    {
        foreach (var machine in WorkstationController.All)
            if (machine.FindRecipeForInput(type) is { } recipe)
                yield return new(GoodsStore.OfMachine(recipe.outputResource), machine.Node);
        if (type == ResourceType.Oil)
            yield return new(HaulPlace.CrudeSale, Scenes.Find<OilRefineryTerminal>()?.Node);
    }

    private static IEnumerable<Stop> WhoAwaits(ResourceType type)
    {
        foreach (var claim in (HaulStep[])[MissionManager.Instance?.Claim ?? default, PortDeliveryTask.Claim, ContractDeliveryTask.Claim])
            if (claim.IsFor(type))
                yield return new(claim.To, claim.Target);
        if (CityDevelopmentManager.Instance?.GetRemaining(type) > 0)
            yield return new(HaulPlace.CityHall, CityHallDropZone.Instance?.Node);
        foreach (var contract in ContractManager.Instance?.ActiveContracts ?? [])
            if (contract.Status == ContractStatus.Active && contract.GetRemaining(type) > 0)
                yield return new(HaulPlace.Customer, ContractNPC.FindByNpcId(contract.NpcId)?.Node);
        if (PortTradeManager.Instance?.ActiveExport?.resourceType == type)
            yield return new(HaulPlace.ExportPier, PortExportBerth.Instance?.MarkerTarget);
        if (ResourceTypeUtil.IsCityGood(type))
            yield return new(HaulPlace.ImportPier, PortImportBerth.Instance?.MarkerTarget);
    }

    /// <summary>Before he fells or digs. It would only fill his truck while nobody takes it.</summary>
    public static HaulStep ToHarvest(ResourceType raw)
    {
        var zone = MissionPlaces.ZoneOf(raw);
        return Intake.Room(StopFor(new(raw, 1)).Place, raw) < 1 ? ToSellStock()
            : zone is not null && Carrier.FindLeftBehind(zone) is { } vehicle ? new(HaulStep.Kind.ChangeVehicle, vehicle)
            : ToPrepare(new(HaulPlace.None, zone, null, null, Units: 1), Carrier.PlacesWithout);
    }

    private static WarehouseTransferZone? WarehouseBefore(Node? next) =>
        WarehouseTransferZone.StorageZones.MinBy(zone =>
            Maths.FlatDistance(Carrier.Start, zone.Node.Position)
            + Maths.FlatDistance(zone.Node.Position, next.Live?.Position ?? Carrier.Start)
        );

    /// <summary>Who has nothing that could carry it does something else first.</summary>
    private static HaulStep ToBuyVehicle(HaulPlace to) =>
        new(HaulStep.Kind.ChangeVehicle, Scenes.Find<CarDealershipZone>()?.Node, to, CanWait: true);
}
