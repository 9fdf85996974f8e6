namespace Quarnby;

/// <summary>
/// Leads to goods that are wanted at a place, then there. It remembers where it sent the player: the way changes only when that
/// place has run out, the load is complete, or he has loaded elsewhere.
/// </summary>
public sealed partial class Haul
{
    private const float AtPlace = 40;

    /// <summary>Metres that a trip for the rest of the load is worth.</summary>
    private const float SecondTrip = 400;

    /// <summary>Metres that somebody with a part of his load goes out of his way for more.</summary>
    private const float Detour = 250;

    private readonly List<ContractRequirement> _lacking = [];
    private readonly List<GoodsStore> _stores = [];
    private List<ContractRequirement> _goods = [];
    private Haul? _supply;
    private HaulPlace _to;
    private Node? _target,
        _means;
    private GoodsStore _store;
    private int _aboard,
        _inAll;
    private bool _isDelivering,
        _isFollowed,
        _hasBrought;

    /// <summary>With fewer nobody sets out. The shop swaps only a whole price.</summary>
    private int LeastLoad => _to == HaulPlace.Minimarket ? _aboard + _lacking.Sum(static good => good.amount) : 1;

    /// <summary>The delivery of what he has taken where it sent him; nothing without such a load.</summary>
    public HaulStep Claim =>
        _isFollowed && _goods.Exists(good => Carrier.Units(good.resourceType, _to) > 0)
            ? new(HaulStep.Kind.Deliver, _target, _to, Goods: _goods)
            : _supply?.Claim ?? default;

    public void Forget()
    {
        (_store, _aboard, _isDelivering, _isFollowed, _hasBrought) = (default, 0, false, false, false);
        _supply?.Forget();
        _clearing = null;
    }

    /// <param name="inAll">So many more can follow, and any load will do.</param>
    public HaulStep Next(HaulPlace to, Node? target, IReadOnlyList<ContractRequirement> wanted, int inAll = 0)
    {
        _inAll = inAll;
        var step = NextWay(to, target, wanted);
        return
            step is { What: HaulStep.Kind.Deliver or HaulStep.Kind.Fetch, Target: { } place }
            && !(Intake.TakesFromHands(to) && wanted.Any(static good => Carrier.InHands(good.resourceType) > 0))
            && Carrier.FindLeftBehind(place) is { } vehicle
            ? new(HaulStep.Kind.ChangeVehicle, vehicle, to)
            : step;
    }

    private HaulStep NextWay(HaulPlace to, Node? target, IReadOnlyList<ContractRequirement> wanted)
    {
        (_to, _target) = (to, target);
        if (wanted.Count > 0 && wanted.All(good => Intake.Room(to, good.resourceType) < 1))
            return to == HaulPlace.Warehouse ? ToSellStock() : default;
        Follow(CountAboard(wanted));
        _isDelivering |= _aboard > 0 && (_lacking.Count < 1 || (_aboard >= LeastLoad && !Carrier.HasRoom(_lacking[0].resourceType, to)));
        if (_isDelivering)
            return Deliver(wanted);
        if (_lacking.Count < 1)
            return default;

        // From where he has gone for his vehicle, another place may be nearer, or have what only that can carry.
        if (_means != Carrier.Means)
            _store = default;
        _means = Carrier.Means;
        GoodsStore.CopyAllTo(_stores);
        if (!_stores.Contains(_store) || (UnitsAt(_store) < 1 && !HasEnough(_store, isPartEnough: false)))
            _store = Nearest(mustBeNear: _aboard > 0 && _inAll > 0);
        if ((_aboard < 1 || _store.Node is null || UnitsAt(_store) < 1) && ToFeedFromAboard() is { What: not HaulStep.Kind.None } feeding)
            return feeding;
        if (_store.Node is not null)
            return Fetch(_store);
        _isDelivering = _aboard >= LeastLoad;
        return _isDelivering ? Deliver(wanted) : ToGet(_lacking[0]);
    }

    /// <summary>The same, where more is done with them than to hand them over, so that to bring them is only a part of the way.</summary>
    public HaulStep Supply(HaulPlace to, Node? target, IReadOnlyList<ContractRequirement> materials, int inAll = 0)
    {
        var step = Next(to, target, materials, inAll);
        return step.What == HaulStep.Kind.Deliver ? step with { What = HaulStep.Kind.Fetch } : step;
    }

    private void Follow(int aboard)
    {
        if (aboard > _aboard)
        {
            var isAtStore = IsPlayerAt(_store.Node);
            _isFollowed = isAtStore && (_isFollowed || _aboard < 1);
            if (!isAtStore)
                _store = default;
        }
        // Who has brought his load stands elsewhere than when he was sent for it.
        else if (_isDelivering && aboard < 1)
            (_store, _hasBrought) = (default, true);
        _hasBrought &= aboard < 1;
        _isFollowed &= aboard > 0;
        _isDelivering &= aboard > 0 && (aboard == _aboard || (aboard < _aboard && !IsWhereMoreIs()));
        _aboard = aboard;
    }

    /// <summary>Who has unloaded there again hasn't brought it.</summary>
    private bool IsWhereMoreIs()
    {
        GoodsStore.CopyAllTo(_stores);
        return _stores.Exists(store => store.Place != _to && IsPlayerAt(store.Node) && UnitsAt(store) > 0);
    }

    private HaulStep Deliver(IReadOnlyList<ContractRequirement> wanted)
    {
        var load = new Load(_to, _target, _target, wanted[0].resourceType, Units: 1);
        if (load.IsBuried && ToPrepare(load, static _ => 1) is { What: not HaulStep.Kind.None } first)
            return first;
        return new(HaulStep.Kind.Deliver, _target, _to, Goods: Named(wanted, type => Carrier.Units(type, _to)));
    }

    /// <summary>A vehicle that can carry it and room on that come first.</summary>
    private HaulStep Fetch(in GoodsStore store)
    {
        var (soon, isRig) = (store, store.Place == HaulPlace.Rig);
        var goods = Named(_lacking, type => isRig ? int.MaxValue : soon.UnitsSoon(type, _to));
        return _aboard < LeastLoad && ToPrepareFor(store) is { What: not HaulStep.Kind.None } first
            ? first
            : new(HaulStep.Kind.Fetch, store.Node, _to, store.Place, goods);
    }

    private HaulStep ToPrepareFor(in GoodsStore store)
    {
        var (type, units) = (_lacking[0].resourceType, _aboard + _lacking.Sum(static good => good.amount));
        // A tank gets only what the tank there has.
        var most = Carrier.Bed is null ? UnitsAt(store) : int.MaxValue;
        return ToPrepare(
            new(_to, store.Node, _target, type, Math.Max(_inAll, units), LeastLoad, GoesOn: _inAll > 0),
            unloaded => _aboard + Math.Min(most, Carrier.Room(type, _to, unloaded))
        );
    }

    /// <summary>Also what is too much, or the end of a load would look like its beginning whenever fewer are wanted.</summary>
    private int CountAboard(IReadOnlyList<ContractRequirement> wanted)
    {
        _lacking.Clear();
        var aboard = 0;
        foreach (var (type, amount) in wanted)
        {
            var units = amount > 0 ? Carrier.Units(type, _to) : 0;
            aboard += units;
            if (units < amount)
                _lacking.Add(new(type, amount - units));
        }
        return aboard;
    }

    /// <summary>What he can take there now, with what he drives or with another vehicle.</summary>
    private int UnitsAt(in GoodsStore store, bool withOther = false)
    {
        var units = 0;
        foreach (var (type, amount) in _lacking)
            units += Math.Min(amount, withOther ? store.PackedSoon(type) : store.Units(type, _to));
        return units;
    }

    /// <param name="isPartEnough">Else he needs some now, and at least half of what is lacking within a minute.</param>
    private bool HasEnough(in GoodsStore store, bool isPartEnough)
    {
        var (units, load) = (0, 0);
        foreach (var (type, amount) in _lacking)
            (units, load) = (units + Math.Min(amount, store.UnitsSoon(type, _to)), load + amount);
        // Boards come off the belt while he waits there.
        var hasSome = _aboard > 0 || UnitsAt(store) > 0 || store.Owner is WorkstationController;
        return units > 0 && (isPartEnough || (hasSome && 2 * units >= Math.Min(load, Carrier.Capacity(_to))));
    }

    private static bool IsPlayerAt(Node? place) =>
        place.Live is { } node
        && MapManager.Instance?.PlayerTransform is { } player
        && Maths.FlatDistance(node.Position, player.Position) < AtPlace;

    /// <summary>By the whole way, from the player over the store to the target.</summary>
    private GoodsStore Nearest(bool mustBeNear)
    {
        var player = MapManager.Instance?.PlayerWorldPosition ?? default;
        var end = _target.Live?.Position ?? player;
        var load = Math.Min(Carrier.Capacity(_to), _lacking.Sum(static good => good.amount));
        var (nearest, least) = (default(GoodsStore), float.MaxValue);
        var isPartEnough = !mustBeNear && !IsMade(_lacking[0].resourceType);
        foreach (var store in _stores)
        {
            if (store.Place == _to)
                continue;
            var units = Math.Min(load, UnitsAt(store));
            var isForOther = units < 1 && _aboard < 1 && Carrier.Bed is null;
            if (isForOther)
                units = Math.Min(load, UnitsAt(store, withOther: true));
            if (isForOther ? units < 1 || (!isPartEnough && 2 * units < load) : !HasEnough(store, isPartEnough))
                continue;
            var way = Maths.FlatDistance(player, store.Node.Position) + Maths.FlatDistance(store.Node.Position, end);
            if (mustBeNear && way > Maths.FlatDistance(player, end) + Detour)
                continue;
            way += SecondTrip * (load - units) / load;
            way += isForOther ? Trouble : 0;
            way += store.Effort(units, _to);
            if (way < least)
                (nearest, least) = (store, way);
        }
        return nearest;
    }

    private List<ContractRequirement> Named(IReadOnlyList<ContractRequirement> goods, Func<ResourceType, int> units) =>
        _goods = [
            .. goods
                .Select(good => good with { amount = Math.Min(good.amount, units(good.resourceType)) })
                .Where(static good => good.amount > 0),
        ];
}
