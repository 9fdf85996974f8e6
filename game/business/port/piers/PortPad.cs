namespace Quarnby;

/// <summary>Where a pier shows its goods: one layer of packs, one for each unit. It saves nothing, and follows the port's trade.</summary>
public abstract class PortPad(int incomingCapacity) : Component
{
    public int rows = 5,
        cols = 5;
    public float spacing = 0.9f,
        packHeight = 0.05f,
        packYaw;
    public float flightSeconds,
        jumpPower;

    /// <summary>Seconds for which the place that a pack came from is remembered.</summary>
    public float incomingLifetime;
    public string putSfxId = "port_pack_load";

    private bool _hasWarned;

    public int SlotCount => rows * cols;

    protected ArrivalQueue Incoming { get; } = new(incomingCapacity);

    /// <summary>The next pack that appears flies from here.</summary>
    public virtual void QueueIncoming(Vector3 from) => Incoming.Add(from);

    public bool TryDequeueIncoming(out Vector3 from) => Incoming.TryTake(incomingLifetime, out from);

    /// <summary>A pack for show, in its slot or on its way there; none where the good has no pack.</summary>
    protected CargoPack? Put(ResourceType type, int slot, Action<CargoPack>? landed = null)
    {
        if (!HasPack(type))
            return null;
        var place = Node.ToWorld(LocalSlot(slot));
        var flies = TryDequeueIncoming(out var from);
        var pack = PortPackVisuals.SpawnDecor(type, flies ? from : place, Node.Rotation * Maths.Yaw(packYaw), Node)!;
        if (flies)
            pack.Node.JumpTo(place, jumpPower, flightSeconds).With(Ease.OutQuad).Then(() => landed?.Invoke(pack));
        else
            landed?.Invoke(pack);
        GameSfx.Play3D(GameSfx.KnownOr(putSfxId, "pack_load"), place, 0.8f, 3, 30, minInterval: 0.1f);
        return pack;
    }

    /// <summary>Gone at once, and not only at the frame's end.</summary>
    protected static void Remove(CargoPack? pack)
    {
        if (pack.Live is not { } live)
            return;
        Tween.StopAll(live.Node);
        live.Node.IsActive = false;
        live.Node.Destroy();
    }

    /// <summary>The warning for a good that the catalog has no pack of.</summary>
    protected abstract string NoPackWarning(ResourceType type);

    private Vector3 LocalSlot(int slot) =>
        new(spacing * ((slot % cols) - ((cols - 1) / 2f)), packHeight, spacing * ((slot / cols) - ((rows - 1) / 2f)));

    private bool HasPack(ResourceType type)
    {
        var template = CargoPackCatalog.Instance.GetPrefab(type);
        if (template?.Get<CargoPack>() is not null)
            return true;
        if (template is not null)
            Log.Error($"[{GetType().Name}] Префаб '{template.Name}' без CargoPack — пак {type} не создан.", this);
        else if (!_hasWarned)
            Log.Warning(NoPackWarning(type), this);
        _hasWarned |= template is null;
        return false;
    }
}
