/*
 * Turns units of a refinery line into packs standing on a grid or on hand-placed slots. Created
 * computes the slots, TryRegister binds the pad to its line, and Frame calls Poll once per
 * spawnInterval. Poll clears the slots of packs that were taken away, then fills at most one empty
 * slot with units drawn from the line. The arrays _packs and _localSlots run in parallel, and
 * LiesHere decides whether a pack still counts as the pad's.
 */
namespace Quarnby;

/// <summary>Lays the product of a line out in packs, one after the other, where the player picks them up.</summary>
public sealed class RefineryOutputPad : Component
{
    private const float Clearance = 0.8f;

    public RefineryController? refinery;
    public ResourceType product = ResourceType.Gasoline;
    public int rows = 4,
        cols = 3;
    public float spacing = 0.8f,
        packHeight = 0.05f,
        packYaw;

    /// <summary>Places that stand in for the grid.</summary>
    public Node[] slotOverride = [];
    public float spawnInterval = 0.3f;
    public string spawnSfxId = "refinery_tap";

    private RefineryLine? _line;
    /// <summary>
    /// One entry for each slot. Null means empty, but a pack already taken away stays listed until
    /// ForgetTakenPacks runs.
    /// </summary>
    private CargoPack?[] _packs = [];
    private Vector3[] _localSlots = [];
    private float _timer;

    public int SlotCount => _localSlots.Length;
    public bool HasFreeSlot => PackCount < SlotCount;

    /// <summary>Counted each time, so that a pack that was just picked up is not saved twice.</summary>
    public int PackCount
    {
        get
        {
            var count = 0;
            foreach (var pack in _packs)
                if (LiesHere(pack))
                    count++;
            return count;
        }
    }

    protected override void Created()
    {
        refinery ??= this.FindOwner<RefineryController>("площадка не работает");
        BuildSlots();
    }

    protected override void Activated()
    {
        // Starts full, so the first Frame polls at once and doesn't wait out an interval.
        _timer = spawnInterval;
        TryRegister();
    }

    protected override void Frame()
    {
        _timer += Time.Delta;
        if (_timer < spawnInterval)
            return;
        _timer = 0;
        if (TryRegister())
            Poll(refinery!, _line!);
    }

    protected override void Deactivated()
    {
        refinery.Live?.UnregisterPad(this);
        // Forgotten so that TryRegister registers the pad again at the next activation.
        _line = null;
    }

    /// <summary>Destroys the last pack and returns its units; 0 when there is none.</summary>
    public int RemoveOnePack()
    {
        // Last by slot, not by time of spawning. The entry stays in the array, and LiesHere must
        // reject it from then on.
        if (Array.FindLast(_packs, LiesHere) is not { } pack)
            return 0;
        pack.Node.Destroy();
        return pack.Units;
    }

    /// <summary>Replaces what lies here, and returns how many packs found a place.</summary>
    public int RestoreFromSave(int count)
    {
        ClearAll();
        // A count above the number of slots is cut: 15 on a pad of 4 by 3 gives 12 tries. Fewer
        // may appear, since FindRoom skips slots under a vehicle and a spawn can fail.
        for (var i = 0; i < Math.Min(count, SlotCount); i++)
            if (FindRoom() is >= 0 and var slot)
                SpawnAt(slot);
        return PackCount;
    }

    public void ClearAll()
    {
        while (RemoveOnePack() > 0) { }
        Array.Clear(_packs);
    }

    private void BuildSlots()
    {
        // Kept in local space, so that the slots follow the pad when its node moves.
        _localSlots =
            slotOverride.Length > 0
                ? Array.ConvertAll(slotOverride, slot => Node.ToLocal(slot.Position))
                :
                [
                    .. Enumerable
                        .Range(0, rows * cols)
                        .Select(i => new Vector3(Offset(i % cols, cols), packHeight, Offset(i / cols, rows))),
                ];
        _packs = new CargoPack?[SlotCount];

        // Centres the grid on the pad. With a spacing of 0.8, three places lie at −0.8, 0 and 0.8,
        // and four at −1.2, −0.4, 0.4 and 1.2.
        float Offset(int place, int places) => spacing * (place + ((1 - places) / 2f));
    }

    private bool TryRegister()
    {
        // Looks the line up only while there is none, so the pad registers once per activation,
        // however often this is called.
        if (_line is null && (_line = refinery.Live?.GetLine(product)) is not null)
            refinery!.RegisterPad(this, _line);
        return _line is not null;
    }

    private bool LiesHere(CargoPack? pack) => pack.Live is { IsLoaded: false } one && one.Node.Parent == Node;

    private void Poll(RefineryController plant, RefineryLine line)
    {
        // Goes first, so that a slot freed since the last poll can be filled in this one.
        var hasChanged = ForgetTakenPacks();
        // The slot is found before units are taken, so a crowded pad draws nothing from the line.
        // If the spawn then fails, the units go back.
        if (FindRoom() is >= 0 and var slot && plant.TryTakeUnitsForPad(line, out var units))
        {
            if (SpawnAt(slot) is { } pack)
            {
                GameSfx.Play3D(GameSfx.KnownOr(spawnSfxId, "rig_barrel_spawn"), pack.Node.Position, 0.9f, 4, 30, 0.1f);
                hasChanged = true;
            }
            else
                plant.ReturnUnitsToLine(line, units);
        }
        if (hasChanged)
            plant.NotifyPadChanged(line);
    }

    private bool ForgetTakenPacks()
    {
        var hasForgotten = false;
        for (var slot = 0; slot < SlotCount; slot++)
            if (_packs[slot] is { } pack && !LiesHere(pack))
                (_packs[slot], hasForgotten) = (null, true);
        return hasForgotten;
    }

    /// <summary>The first empty slot, or −1. None on which a vehicle stands: between barrels it couldn't drive off.</summary>
    private int FindRoom()
    {
        for (var slot = 0; slot < SlotCount; slot++)
            if (_packs[slot] is null && !IsUnderVehicle(_localSlots[slot]))
                return slot;
        return -1;
    }

    /// <summary>
    /// The sphere has its centre one Clearance above the slot and the same radius, so it reaches
    /// from the slot itself to 1.6 above it.
    /// </summary>
    private bool IsUnderVehicle(Vector3 slot) =>
        Physics.TouchesSphere(Node.ToWorld(slot) + new Vector3(0, Clearance, 0), Clearance, Layers.Mask("Veltra_Vehicle"));

    private CargoPack? SpawnAt(int slot)
    {
        if (refinery!.SpawnProductPack(product, Node.ToWorld(_localSlots[slot])) is not { } pack)
            return null;
        // It stands fast until somebody lifts it.
        pack.Get<Body>()?.IsEnabled = false;
        // Parenting makes LiesHere count the pack. It comes before the rotation, which is thereby
        // relative to the pad.
        pack.Node.SetParent(Node);
        pack.Node.LocalRotation = Maths.Yaw(packYaw);
        return _packs[slot] = pack;
    }
}
