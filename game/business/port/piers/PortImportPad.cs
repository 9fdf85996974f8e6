namespace Quarnby;

/// <summary>Shows the pier's stock as packs that can be picked up. What a ship brings is kept back until it has docked.</summary>
public sealed class PortImportPad : PortPad
{
    private const float PollSeconds = 0.25f;

    private readonly record struct Slot(CargoPack Pack, string GoodId);

    /// <summary>Real seconds between two packs that come flying.</summary>
    public float arrivalStagger = 0.08f;

    private readonly List<(TradeGoodData Good, int Units)> _stock = new(8);
    private readonly Dictionary<string, int> _holdBack = new(4);

    /// <summary>By good, the slots that were dealt to it and show no pack of it yet.</summary>
    private readonly Dictionary<string, int> _missing = new(8);
    private Slot?[] _slots = [];
    private double _nextArrivalTime;
    private float _pollTimer;
    private bool _dirty = true,
        _isSubscribed;

    public PortImportPad()
        : base(incomingCapacity: 32) => (flightSeconds, jumpPower, incomingLifetime) = (0.5f, 2, 4);

    public float PendingFlightSeconds => (arrivalStagger * Incoming.Count) + flightSeconds;

    private bool HasIncoming => Incoming.HasFresh(incomingLifetime);

    protected override void Created() => _slots = new Slot?[SlotCount];

    protected override void Activated()
    {
        WhileActive.Listen(HarvestPackInteractable.OnPackPickedUp, OnPackPickedUp);
        MarkDirty();
    }

    protected override void Frame()
    {
        if (PortTradeManager.Instance is not { } port)
            return;
        if (!_isSubscribed)
            WhileActive.Listen(port.OnStateChanged, MarkDirty);
        _isSubscribed = true;
        if ((_pollTimer += Time.RealDelta) >= PollSeconds)
            PollTaken();
        if (_dirty)
            Sync(port);
    }

    protected override void Deactivated()
    {
        for (var slot = 0; slot < _slots.Length; slot++)
            DestroyPack(slot);
        Incoming.Clear();
        _holdBack.Clear();
        _isSubscribed = false;
    }

    public void MarkDirty() => _dirty = true;

    public override void QueueIncoming(Vector3 from)
    {
        base.QueueIncoming(from);
        MarkDirty();
    }

    /// <summary>They are in the stock and can be loaded, but are not shown.</summary>
    public void HoldBack(string? goodId, int units)
    {
        if (string.IsNullOrEmpty(goodId) || units < 1)
            return;
        _holdBack[goodId] = _holdBack.GetValueOrDefault(goodId) + units;
        MarkDirty();
    }

    /// <summary>What was held back comes flying out of the hold, one pack after the other.</summary>
    public void ReleaseHoldBack(Vector3 hold)
    {
        for (var packs = Math.Min(_holdBack.Values.Sum(), SlotCount); packs > 0; packs--)
            QueueIncoming(hold);
        _holdBack.Clear();
        _nextArrivalTime = Time.RealNow;
    }

    /// <summary>Takes away the last pack of a good and tells where it lay. The stock is for the caller to change.</summary>
    public bool TryTakeVisual(string goodId, out Vector3 position)
    {
        var slot = Array.FindLastIndex(_slots, entry => entry?.GoodId == goodId && LiesHere(entry.Value.Pack));
        position = slot < 0 ? Node.Position + Vector3.UnitY : _slots[slot]!.Value.Pack.Node.Position;
        if (slot >= 0)
            DestroyPack(slot);
        return slot >= 0;
    }

    protected override string NoPackWarning(ResourceType type) =>
        $"[PortImportPad] В CargoPackCatalog нет префаба пака {type} — товар на площадке не виден.";

    private void Sync(PortTradeManager port)
    {
        // A pack that has just left would otherwise lose its slot before its unit has left the stock.
        PollTaken();
        _dirty = false;
        port.GetImportStockList(_stock);
        DealSlots();
        for (var slot = 0; slot < _slots.Length; slot++)
        {
            if (_slots[slot] is { } entry && _missing.GetValueOrDefault(entry.GoodId) > 0)
                _missing[entry.GoodId]--;
            else
                DestroyPack(slot);
        }
        PlaceMissing();
    }

    /// <summary>In turns, so that a little of one good is seen beside much of another.</summary>
    private void DealSlots()
    {
        _missing.Clear();
        for (int turn = 1, left = SlotCount; turn <= SlotCount; turn++)
            foreach (var (good, units) in _stock)
                if (units - _holdBack.GetValueOrDefault(good.goodId) >= turn && left-- > 0)
                    _missing[good.goodId] = turn;
    }

    private void PlaceMissing()
    {
        foreach (var (good, _) in _stock)
            for (var packs = _missing.GetValueOrDefault(good.goodId); packs > 0; packs--)
            {
                if (HasIncoming && Time.RealNow < _nextArrivalTime)
                {
                    MarkDirty();
                    return;
                }
                if (HasIncoming)
                    _nextArrivalTime = Time.RealNow + arrivalStagger;
                if (!SpawnPickable(good, Array.IndexOf(_slots, null)))
                    break;
            }
    }

    private bool SpawnPickable(TradeGoodData good, int slot)
    {
        if (Put(good.resourceType, slot, MakeSolid) is not { } pack)
            return false;
        pack.EnsureWorldPickable();
        pack.Get<HarvestPackInteractable>()?.GrantsExp = false;
        pack.MarkHaulExpSpent();
        pack.MarkAsLoaded(false);
        _slots[slot] = new(pack, good.goodId);
        return true;
    }

    /// <summary>Only once it lies, for in flight it would strike whoever stands in its way. Without its body nothing shifts it.</summary>
    private static void MakeSolid(CargoPack pack)
    {
        pack.EnsureWorldPickable();
        foreach (var collider in pack.Node.GetAllInChildren<Collider>(evenInactive: true))
            collider.IsEnabled = true;
    }

    private bool LiesHere(CargoPack pack) => pack is { IsDestroyed: false, IsLoaded: false } && pack.Node.Parent == Node;

    private void DestroyPack(int slot)
    {
        if (_slots[slot] is { } entry && LiesHere(entry.Pack))
            Remove(entry.Pack);
        _slots[slot] = null;
    }

    private void OnPackPickedUp(CargoPack pack)
    {
        if (Array.FindIndex(_slots, entry => entry?.Pack == pack) is >= 0 and var slot)
            TakeSlot(slot);
    }

    private void PollTaken()
    {
        _pollTimer = 0;
        for (var slot = 0; slot < _slots.Length; slot++)
        {
            if (_slots[slot] is not { } entry || LiesHere(entry.Pack))
                continue;
            if (entry.Pack.IsDestroyed)
                (_slots[slot], _dirty) = (null, true);
            else
                TakeSlot(slot);
        }
    }

    private void TakeSlot(int slot)
    {
        var (pack, goodId) = _slots[slot]!.Value;
        _slots[slot] = null;
        Tween.StopAll(pack.Node);
        pack.Get<HarvestPackInteractable>()?.GrantsExp = true;
        PortTradeManager.Instance?.TakeImportUnits(goodId, 1);
        MarkDirty();
    }
}
