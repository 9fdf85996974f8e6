/*
 * Keeps a pile of decorative packs in step with the units delivered for the active order. Frame
 * polls the count, and Show adds or trims packs until the list has that length. QueueIncoming may
 * be called before a unit is counted, to make the pack that then appears fly from that point. On
 * completion the packs leave _packs for take-in tweens of their own, and _takingInUntil holds
 * Frame back until these have had time to end.
 */
using static Quarnby.CityDevelopmentManager;

namespace Quarnby;

/// <summary>Packs for show, as many as the active order has received. When it is complete they are carried in.</summary>
public sealed class CityHallStack : Component
{
    private const int IncomingCapacity = 16;

    public int rows = 4,
        cols = 5,
        layers = 2;
    public float spacing = 0.9f,
        layerHeight = 0.85f,
        packHeight = 0.05f,
        packYaw;
    public float flightSeconds = 0.45f,
        jumpPower = 1.5f;

    /// <summary>Seconds for which the place that a pack came from is remembered.</summary>
    public float incomingLifetime = 1.5f;

    /// <summary>Without one the packs shrink where they stand.</summary>
    public Node? doorPoint;
    public float takeInDelay = 0.7f,
        takeInStagger = 0.05f,
        takeInFlightSeconds = 0.6f,
        takeInJumpPower = 2;
    public string putSfxId = "city_pack_put",
        doneSfxId = "city_order_done";

    /// <summary>One for each filled place; none where the good has no pack.</summary>
    private readonly List<Node?> _packs = [];
    private readonly ArrivalQueue _incoming = new(IncomingCapacity);
    private ResourceType? _shownType;
    private double _takingInUntil;
    private bool _hasWarned;

    public static CityHallStack? Instance => Sole<CityHallStack>.Instance;
    public int SlotCount => rows * cols * layers;
    public int Count => _packs.Count;

    private static CityDevelopmentManager? City => CityDevelopmentManager.Instance;

    protected override bool Admit() => Sole<CityHallStack>.Admit(this);

    protected override void Dismiss() => Sole<CityHallStack>.Dismiss(this);

    protected override void Started() => Listen(City?.OnOrderCompleted, Complete);

    protected override void Frame()
    {
        if (Time.RealNow < _takingInUntil)
            return;
        // The result can be ignored: without a good, delivered is 0 and Show empties the pile.
        TryGetDelivered(City, out var type, out var delivered);
        Show(type, delivered);
    }

    protected override void Deactivated()
    {
        ClearInstant();
        // Those on their way to the door too.
        foreach (var pack in Node.GetAllInChildren<CargoPack>(evenInactive: true))
            pack.Node.Destroy();
        _incoming.Clear();
        _takingInUntil = 0;
    }

    public static bool TryGetDelivered(CityDevelopmentManager? city, out ResourceType type, out int delivered) =>
        TryGetDelivered(city?.ActiveOrder, out type, out delivered);

    /// <summary>The next pack that appears flies from here.</summary>
    public void QueueIncoming(Vector3 from) => _incoming.Add(from);

    public bool TryDequeueIncoming(out Vector3 from) => _incoming.TryTake(incomingLifetime, out from);

    public void ClearInstant()
    {
        TrimTo(0);
        _shownType = null;
    }

    private static bool TryGetDelivered(CityOrder? order, out ResourceType type, out int delivered)
    {
        // Only the first position counts. A good found here must imply an order with at least one
        // position, as both are then read unchecked.
        var good = CityPortLink.OfferGood(order);
        (type, delivered) = good is null ? default : (good.resourceType, order!.Positions[0].Delivered);
        return good is not null;
    }

    private void Show(ResourceType type, int delivered)
    {
        var target = Math.Min(delivered, SlotCount);
        // A change of good rebuilds the pile, since old packs would otherwise count towards the
        // new target. At target 0 the type does not matter, because TrimTo removes them all.
        if (target > 0 && type != _shownType)
        {
            ClearInstant();
            _shownType = type;
        }
        // A null from MakePack is added too: it fills a place, so the loop ends even if the good
        // has no pack.
        while (_packs.Count < target)
            _packs.Add(MakePack(type, Node.ToWorld(PlaceOf(_packs.Count))));
        TrimTo(target);
    }

    private void TrimTo(int count)
    {
        while (_packs.Count > count)
        {
            _packs[^1].Live?.Destroy();
            _packs.RemoveAt(_packs.Count - 1);
        }
    }

    private Vector3 PlaceOf(int index)
    {
        // Places fill along a row, then row by row, then layer by layer, centred on the node. With
        // 4 rows and 5 columns, index 27 gives layer 1, row 1, column 2: x = 0, y = 0.05 + 0.85 =
        // 0.9, z = 0.9 * (1 - 1.5) = -0.45.
        var (layer, row, column) = (index / (rows * cols), index / cols % rows, index % cols);
        return new(spacing * (column + ((1 - cols) / 2f)), packHeight + (layer * layerHeight), spacing * (row + ((1 - rows) / 2f)));
    }

    private Node? MakePack(ResourceType type, Vector3 place)
    {
        // Taken before the spawn, so a remembered place is used up even when no pack can be made.
        var flies = TryDequeueIncoming(out var from);
        if (PortPackVisuals.SpawnDecor(type, flies ? from : place, Node.Rotation * Maths.Yaw(packYaw), Node) is not { } pack)
        {
            if (!_hasWarned)
                Log.Warning($"[CityHallStack] В CargoPackCatalog нет пака {type} — штабель остаётся пустым.", this);
            _hasWarned = true;
            return null;
        }
        if (flies)
            pack.Node.JumpTo(place, jumpPower, flightSeconds).With(Ease.OutQuad);
        GameSfx.Play3D(GameSfx.KnownOr(putSfxId, "pack_load"), place, 0.8f, 3, 30, minInterval: 0.1f);
        return pack.Node;
    }

    private void Complete(CityOrder order)
    {
        if (!IsActiveAndEnabled)
            return;
        // Units may have come since the last Frame, so the pile is first filled up from the
        // completed order itself.
        if (TryGetDelivered(order, out var type, out var delivered))
            Show(type, delivered);
        var wait = takeInDelay;
        foreach (var pack in Enumerable.Reverse(_packs).OfType<Node>())
        {
            // A tween of its own, so that the last pack ends its flight onto the stack first.
            Tween.Start(pack, "take in", 0, 1, wait, static _ => { }).Then(() => TakeIn(pack));
            wait += takeInStagger;
        }
        // The last pack starts at wait - takeInStagger. With 20 packs that is 0.7 + 19 * 0.05 =
        // 1.65 s, plus 0.6 s of flight: 2.25 s. Max keeps the plain delay when there are no packs.
        _takingInUntil = Time.RealNow + Math.Max(takeInDelay, wait - takeInStagger) + takeInFlightSeconds;
        // Cleared without destroying: from here each pack is destroyed at the end of TakeIn, and
        // the next order starts with an empty pile.
        _packs.Clear();
        _incoming.Clear();
        _shownType = null;
        GameSfx.Play3D(GameSfx.KnownOr(doneSfxId, "reward_claim"), Node.Position, 1, 4, 45);
    }

    private void TakeIn(Node pack)
    {
        var motion = doorPoint.Live is { } door
            ? pack.JumpTo(door.Position, takeInJumpPower, takeInFlightSeconds).With(Ease.InQuad)
            : pack.ScaleTo(Vector3.Zero, takeInFlightSeconds).With(Ease.InBack);
        motion.Then(pack.Destroy);
    }
}
