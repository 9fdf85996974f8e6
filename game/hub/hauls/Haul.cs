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

    /// <summary>Metres of driving that it takes to carry a barrel from the pad to the truck.</summary>
    private const float ByHand = 15;

    /// <summary>Metres that somebody with a part of his load goes out of his way for more.</summary>
    private const float Detour = 250;

    /// <summary>For what isn't sold from there as a rule.</summary>
    private const float Kept = 2_000;

    private readonly List<ContractRequirement> _lacking = [],
        _listed = [];
    private readonly List<GoodsStore> _stores = [];
    private IReadOnlyList<ContractRequirement> _goods = [];
    private Haul? _supply;
    private GoodsStore _store;
    private int _aboard;
    private bool _isDelivering;

    /// <summary>He has taken what is aboard where it sent him, so it isn't for somebody else.</summary>
    public bool IsFollowed { get; private set; }

    public void Forget()
    {
        (_store, _aboard, _isDelivering, IsFollowed) = (default, 0, false, false);
        _supply?.Forget();
    }

    /// <param name="anyLoadWillDo">Nobody waits for a certain number.</param>
    public HaulStep Next(HaulPlace to, Node? target, IReadOnlyList<ContractRequirement> wanted, bool anyLoadWillDo = false)
    {
        var aboard = CountAboard(to, wanted);
        if (aboard > _aboard)
        {
            var isAtStore = IsPlayerAt(_store.Node);
            IsFollowed = isAtStore && (IsFollowed || _aboard < 1);
            if (!isAtStore)
                _store = default;
        }
        // Who has brought his load stands elsewhere than when he was sent for it.
        else if (_isDelivering && aboard < 1)
            _store = default;
        IsFollowed &= aboard > 0;
        _isDelivering &= aboard > 0 && aboard <= _aboard;
        _aboard = aboard;
        if (aboard > 0 && (_lacking.Count < 1 || !GoodsAboard.HasRoomFor(_lacking[0].resourceType)))
            _isDelivering = true;
        if (_isDelivering)
            return new(HaulStep.Kind.Deliver, target, to, Goods: Listed(wanted, type => GoodsAboard.Units(type, to)));
        if (_lacking.Count < 1)
            return default;

        GoodsStore.CopyAllTo(_stores);
        _stores.RemoveAll(store => store.Place == to);
        if (!_stores.Contains(_store) || UnitsAt(_store) < 1)
            _store = Nearest(to, target, mustBeNear: aboard > 0 && anyLoadWillDo);
        var runsOut = _store.Node is null || (_store.Owner is WorkstationController && (aboard < 1 || UnitsAt(_store) < 1));
        if (runsOut && ToFeedFromAboard() is { What: not HaulStep.Kind.None } feeding)
            return feeding;
        if (_store.Node is not null)
            return new(HaulStep.Kind.Fetch, _store.Node, to, _store.Place, Listed(_lacking, _store.UnitsInTime));
        _isDelivering = aboard > 0;
        return _isDelivering
            ? new(HaulStep.Kind.Deliver, target, to, Goods: Listed(wanted, type => GoodsAboard.Units(type, to)))
            : ToGet(_lacking[0], to);
    }

    /// <summary>He was sent for them and hasn't brought them yet.</summary>
    private bool IsUnderWayWith(ResourceType type, HaulPlace to) =>
        _aboard > 0 ? GoodsAboard.Units(type, to) > 0 : _store.Node.Live is not null;

    private int CountAboard(HaulPlace to, IReadOnlyList<ContractRequirement> wanted)
    {
        _lacking.Clear();
        var aboard = 0;
        for (var i = 0; i < wanted.Count; i++)
        {
            var (type, amount) = wanted[i];
            var units = Math.Min(amount, GoodsAboard.Units(type, to));
            aboard += units;
            if (units < amount)
                _lacking.Add(new(type, amount - units));
        }
        return aboard;
    }

    private int UnitsAt(in GoodsStore store)
    {
        var units = 0;
        foreach (var (type, amount) in _lacking)
            units += Math.Min(amount, store.Units(type));
        return units;
    }

    private bool IsMakingAny(in GoodsStore store)
    {
        foreach (var (type, _) in _lacking)
            if (store.IsMaking(type))
                return true;
        return false;
    }

    private static bool IsPlayerAt(Node? place) =>
        place.Live is { } node
        && MapManager.Instance?.PlayerTransform is { } player
        && Maths.FlatDistance(node.Position, player.Position) < AtPlace;

    /// <summary>By the whole way, from the player over the store to the target.</summary>
    private GoodsStore Nearest(HaulPlace to, Node? target, bool mustBeNear)
    {
        var player = MapManager.Instance?.PlayerWorldPosition ?? default;
        var end = target.Live?.Position ?? player;
        var load = Math.Min(GoodsAboard.Capacity, _lacking.Sum(static good => good.amount));
        var (nearest, least) = (default(GoodsStore), float.MaxValue);
        foreach (var store in _stores)
        {
            var units = Math.Min(load, UnitsAt(store));
            if (units < 1 && (mustBeNear || !IsMakingAny(store)))
                continue;
            var way = Maths.FlatDistance(player, store.Node.Position) + Maths.FlatDistance(store.Node.Position, end);
            if (mustBeNear && way > Maths.FlatDistance(player, end) + Detour)
                continue;
            way += SecondTrip * (load - units) / load;
            way += store.Place == HaulPlace.Rig ? ByHand * units : 0;
            way += to == HaulPlace.CrudeSale && store.Place == HaulPlace.Warehouse ? Kept : 0;
            if (way < least)
                (nearest, least) = (store, way);
        }
        return nearest;
    }

    /// <summary>Only what there is, if somebody can tell.</summary>
    private IReadOnlyList<ContractRequirement> Listed(IReadOnlyList<ContractRequirement> goods, Func<ResourceType, int>? unitsOf)
    {
        _listed.Clear();
        for (var i = 0; i < goods.Count; i++)
        {
            var (type, amount) = goods[i];
            if (Math.Min(amount, unitsOf?.Invoke(type) ?? amount) is > 0 and var units)
                _listed.Add(new(type, units));
        }
        return _goods.SequenceEqual(_listed) ? _goods : _goods = [.. _listed];
    }
}
