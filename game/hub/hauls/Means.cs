namespace Quarnby;

/// <summary>
/// One way to have room for a load: in what he drives, in the same once something in the way is off it, or in another vehicle of his.
/// </summary>
/// <param name="First">What he does before he loads. Nothing if he goes as he is.</param>
/// <param name="Places">For packs, or units that a tank takes.</param>
internal readonly record struct Means(HaulStep First, int Places, bool IsTank)
{
    /// <summary>Metres that it is worth to stay in a vehicle, or not to sell anything first.</summary>
    private const float Trouble = 1_500;

    /// <summary>Metres that it is worth not to leave a pack beside the road, or not to load again what somebody awaits.</summary>
    private const float Waste = 4_000;

    /// <summary>Metres that it is worth to drive on with something aboard.</summary>
    private const float Unloading = 1_000;

    /// <summary>Metres of driving that it takes to lay a pack on a belt.</summary>
    private const float Laying = 100;

    /// <summary>Metres that it is worth to do what can be done now.</summary>
    private const float Later = 1_000_000;

    /// <summary>Of what comes first beside the way there, as metres of driving.</summary>
    public float Effort
    {
        get => field + (First.CanWait ? Later : 0);
        private init;
    }

    public bool IsOtherVehicle => First.What == HaulStep.Kind.ChangeVehicle;

    /// <param name="good">None for what is only felled or dug, for which all that is aboard is in the way.</param>
    /// <param name="stores">With his other vehicles and trailers.</param>
    public static List<Means> For(HaulPlace to, ResourceType? good, IReadOnlyList<GoodsStore> stores)
    {
        var all = Own(to, good);
        foreach (var vehicle in stores.Where(static store => store.IsVehicle))
            AddOther(all, vehicle, to, good);
        // Who has nothing that could carry it does something else first.
        var buying = new HaulStep(HaulStep.Kind.ChangeVehicle, Scenes.Find<CarDealershipZone>()?.Node, to, CanWait: true);
        all.Add(new(buying, int.MaxValue, IsTank: false) { Effort = Later });
        return all;
    }

    /// <summary>In what he drives. As he is comes first.</summary>
    public static List<Means> Own(HaulPlace to, ResourceType? good)
    {
        var isBuried = IsBuried(to, good);
        List<Means> all = [After(default, [], isBuried ? Trouble : 0)];
        var inTheWay = Carrier.Load.FindAll(one => one.resourceType != good);
        var takers = inTheWay.SelectMany(static one => Intake.WhoTakes(one.resourceType).Distinct(), static (good, stop) => (good, stop));
        foreach (var goods in takers.GroupBy(static one => one.stop, static one => one.good))
        {
            var (stop, taken) = (goods.Key, TakenAt(goods.Key, goods));
            if (taken.Count < 1)
                continue;
            var isWanted = taken.Exists(one => Intake.IsAwaitedBut(stop, one.resourceType) || Haul.IsMadeOf(good, one.resourceType));
            var laying = Intake.IsByHand(stop.Place) ? Laying * Count(taken) : 0;
            all.Add(After(ToUnload(stop, taken, isBuried), taken, Unloading + laying + (isWanted ? Waste : 0)));
        }
        if (Count(inTheWay) > Intake.Room(HaulPlace.Warehouse, ResourceType.Oil))
            all.Add(
                Haul.ToSellStock() is { What: HaulStep.Kind.SellStock } selling
                    ? After(selling, inTheWay, Trouble)
                    : After(new(HaulStep.Kind.PutDown, Goods: inTheWay), inTheWay, Waste * Count(inTheWay))
            );
        return all;

        Means After(HaulStep first, List<ContractRequirement> unloaded, float effort) =>
            new(first, Carrier.Room(good, to, unloaded), IsTank: Carrier.Bed is null) { Effort = effort };
    }

    /// <summary>As it stands, or emptied first.</summary>
    private static void AddOther(List<Means> all, GoodsStore vehicle, HaulPlace to, ResourceType? good)
    {
        var step = new HaulStep(HaulStep.Kind.ChangeVehicle, vehicle.Node, to);
        var (free, taken, isTank) = vehicle.Places(to, good);
        if (free + taken < 1)
            return;
        var changing = vehicle.IsTractor ? 2 * Trouble : Trouble;
        all.Add(new(step, free, isTank) { Effort = changing });
        if (taken < 1)
            return;
        var emptying = Intake.Room(HaulPlace.Warehouse, ResourceType.Oil) < taken ? Waste * taken : Trouble;
        all.Add(new(step, free + taken, isTank) { Effort = changing + emptying });
    }

    /// <summary>What was just loaded at the warehouse isn't brought back before other work.</summary>
    private static HaulStep ToUnload(GoodsStop stop, List<ContractRequirement> goods, bool isOnTop) =>
        new(
            HaulStep.Kind.Fetch,
            stop.Node,
            stop.Place,
            Goods: goods,
            CanWait: stop.Place == HaulPlace.Warehouse && Carrier.IsFromWarehouse,
            WhyAway: isOnTop ? "haul_unbury" : "haul_make_room"
        );

    /// <summary>As many as find room there.</summary>
    private static List<ContractRequirement> TakenAt(GoodsStop stop, IEnumerable<ContractRequirement> goods)
    {
        var taken = new List<ContractRequirement>();
        foreach (var (type, amount) in goods)
            if (Intake.Room(stop.Place, type) - Count(taken) is > 0 and var room)
                taken.Add(new(type, Math.Min(amount, room)));
        return taken;
    }

    private static int Count(List<ContractRequirement> goods) => goods.Sum(static good => good.amount);

    /// <summary>Under other packs, which have to be off before it is laid on a belt.</summary>
    private static bool IsBuried(HaulPlace to, ResourceType? good) =>
        Intake.IsByHand(to) && Carrier.Bed is { } bed && (bed.LoadsUnderneath || (good is { } type && bed.TryFindAbove(type, out _)));
}
