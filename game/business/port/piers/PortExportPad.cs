namespace Quarnby;

/// <summary>Shows the batch that is being loaded, and throws it into the ship that leaves.</summary>
public sealed class PortExportPad : PortPad
{
    public float shipLoadStagger = 0.05f,
        shipLoadFlightSeconds = 0.7f,
        shipLoadJumpPower = 4;

    /// <summary>One for each used slot; none where the good has no pack.</summary>
    private readonly List<CargoPack?> _packs = [];
    private ResourceType? _shownType;

    public PortExportPad()
        : base(incomingCapacity: 16) => (flightSeconds, jumpPower, incomingLifetime) = (0.45f, 1.5f, 1.5f);

    public int Count => _packs.Count;

    protected override void Frame()
    {
        if (PortTradeManager.Instance is not { } port)
            return;
        var target = Math.Min(port.ExportLoaded, SlotCount);
        if (port.ActiveExport is { } good)
        {
            if (_shownType != good.resourceType)
                ClearInstant();
            _shownType = good.resourceType;
            while (Count < target)
                SpawnNext(good.resourceType);
        }
        while (Count > target)
            RemoveLastInstant();
    }

    protected override void Deactivated()
    {
        ClearInstant();
        // Those on their way into the ship too.
        foreach (var pack in Node.GetAllInChildren<CargoPack>(evenInactive: true))
            Remove(pack);
        Incoming.Clear();
    }

    /// <returns>The seconds until the last pack is in the hold.</returns>
    public float LoadIntoShip(Vector3 hold)
    {
        var sent = 0;
        foreach (var pack in Enumerable.Reverse(_packs))
            if (pack.Live?.Node is { } node)
                node.JumpTo(hold, shipLoadJumpPower, shipLoadFlightSeconds)
                    .With(Ease.InQuad)
                    .After(shipLoadStagger * sent++)
                    .Then(node.Destroy);
        _packs.Clear();
        _shownType = null;
        Incoming.Clear();
        return sent < 1 ? 0 : (shipLoadStagger * (sent - 1)) + shipLoadFlightSeconds;
    }

    protected override string NoPackWarning(ResourceType type) =>
        $"[PortExportPad] В CargoPackCatalog нет префаба пака {type} — партия на причале без паков.";

    private void SpawnNext(ResourceType type) => _packs.Add(Put(type, Count));

    private void RemoveLastInstant()
    {
        Remove(_packs[^1]);
        _packs.RemoveAt(Count - 1);
    }

    private void ClearInstant()
    {
        while (Count > 0)
            RemoveLastInstant();
        _shownType = null;
    }
}
