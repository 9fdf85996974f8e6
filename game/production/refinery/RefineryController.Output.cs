/*
 * Moves product out of the lines in whole packs. Units lie in the line's store or as packs on its
 * pad, and less than a pack stays in the store. TryTapToHands and LoadVehicle end in
 * AfterProductTaken by themselves, while a pad takes its units first and reports through
 * NotifyPadChanged. While a line has no pad, its pack count waits in padPacksPending for the next
 * RegisterPad.
 */
namespace Quarnby;

// Product goes out in whole packs: into the hands, onto the pad of its line, or into a vehicle.
public sealed partial class RefineryController
{
    public static int UnitsPerPack(ResourceType product) => CargoPackCatalog.Instance.UnitsPerPack(product);

    public bool HasProductToTake(RefineryLine? line) => line is not null && (HoldsPack(line) || line.PadPackCount > 0);

    /// <summary>In the store and on the pad.</summary>
    public int GetLineReadyUnits(RefineryLine line) => line.stored + (line.PadPackCount * UnitsPerPack(line.Product));

    /// <summary>That can be taken after so many seconds.</summary>
    public int UnitsWithin(float seconds, ResourceType product) =>
        GetLine(product) is not { } line ? 0
        : IsLineRunning(line) && GetLineRemainingRealSeconds(line) < seconds ? GetLineReadyUnits(line) + GetLineBatchOutput(line)
        : GetLineReadyUnits(line);

    /// <summary>
    /// A line without a pad shows the capacity of its store alone.
    /// </summary>
    public int GetLineDisplayCapacity(RefineryLine line) =>
        ProductCapacity + ((line.pad.Live?.SlotCount ?? 0) * UnitsPerPack(line.Product));

    public void RegisterPad(RefineryOutputPad pad, RefineryLine line)
    {
        // Must be set first, because the restore reads the pad from the line.
        line.pad = pad;
        RestorePadFromPending(line);
        OnStateChanged.Raise();
    }

    public void UnregisterPad(RefineryOutputPad pad)
    {
        // Notes the pack count as the reference is dropped, so the next pad can be filled again.
        foreach (var line in _lines.Where(line => line.pad == pad))
            (line.padPacksPending, line.pad) = (pad.PackCount, null);
    }

    /// <summary>The caller puts the pack down, or returns the units, and then calls <see cref="NotifyPadChanged"/>.</summary>
    public bool TryTakeUnitsForPad(RefineryLine line, out int units)
    {
        // All or nothing: below a full pack the units are 0 and the store stays as it was.
        units = HoldsPack(line) ? UnitsPerPack(line.Product) : 0;
        line.stored -= units;
        return units > 0;
    }

    /// <summary>
    /// Not held to the capacity, so units handed back are kept even when the store is full;
    /// negative amounts are ignored.
    /// </summary>
    public void ReturnUnitsToLine(RefineryLine line, int units) => line.stored += Math.Max(0, units);

    public void NotifyPadChanged(RefineryLine line) => AfterProductTaken(line);

    /// <summary>Draws on the store alone, not on the pad.</summary>
    public bool TryTapToHands(RefineryLine line, PlayerCarry carry, Vector3 spawnPosition)
    {
        // The spawn comes last in the condition, so occupied hands or a short store leave no stray
        // pack in the scene.
        if (carry.HasCargo || !HoldsPack(line) || SpawnProductPack(line.Product, spawnPosition) is not { } pack)
            return false;
        // The store is charged after the hands have accepted the pack; a refusal destroys the pack
        // and costs nothing.
        if (!carry.TryPickUpPack(pack))
        {
            pack.Node.Destroy();
            return false;
        }
        line.stored -= pack.Units;
        AfterProductTaken(line);
        PlaySfx(tapSfxId, "rig_barrel_spawn", spawnPosition);
        return true;
    }

    public CargoPack? SpawnProductPack(ResourceType type, Vector3 position)
    {
        if (TemplateOf(type) is not { } template)
            return null;
        var pack = template.Copy(position: position).Get<CargoPack>()!;
        pack.EnsureWorldPickable();
        return pack;
    }

    /// <summary>From the pad first, then from the store. Returns the packs that were loaded.</summary>
    public int LoadVehicle(RefineryLine line, VehicleCargo cargo, int maxPacks)
    {
        var loaded = 0;
        // Ends at the limit, at a full vehicle or at the first pack that fails. The change is
        // announced once, after the loop.
        while (loaded < maxPacks && cargo.HasFreeSlot && LoadOnePack(line, cargo))
            loaded++;
        if (loaded == 0)
            return 0;
        AfterProductTaken(line);
        PlaySfx(tapSfxId, "pack_load", cargo.Node.Position);
        return loaded;
    }

    private static bool HoldsPack(RefineryLine line) => line.stored >= UnitsPerPack(line.Product);

    private Node? TemplateOf(ResourceType type)
    {
        var template = CargoPackCatalog.Instance.GetPrefab(type);
        if (template is null)
            Log.Warning($"[RefineryController] The pack catalog has no template for {type}: it can't leave as a pack.", this);
        else if (template.Get<CargoPack>() is null)
            Log.Error($"[RefineryController] The template '{template.Name}' for {type} is no CargoPack.", this);
        else
            return template;
        return null;
    }

    private bool LoadOnePack(RefineryLine line, VehicleCargo cargo)
    {
        // Checked before any units are taken from pad or store.
        if (TemplateOf(line.Product) is null)
            return false;
        // A pad that is absent or gives nothing yields 0, and the store is tried instead.
        var units = line.pad.Live?.RemoveOnePack() ?? 0;
        if (units == 0 && !TryTakeUnitsForPad(line, out units))
            return false;
        if (cargo.TrySpawnFreshPack(line.Product))
            return true;
        // Units from the pad also go back to the store, so a failed spawn can shift a pack's worth
        // from one to the other but keeps the total.
        ReturnUnitsToLine(line, units);
        return false;
    }

    /// <summary>What finds no slot goes back into the store, even into a full one.</summary>
    private void RestorePadFromPending(RefineryLine line)
    {
        if (line.pad.Live is not { } pad)
            return;
        // If 5 packs wait and the pad places 3, the units of the other 2 go into the store.
        var missing = line.padPacksPending - pad.RestoreFromSave(line.padPacksPending);
        // Cleared so that a later registration does not restore the same packs again.
        line.padPacksPending = 0;
        ReturnUnitsToLine(line, missing * UnitsPerPack(line.Product));
    }

    private void AfterProductTaken(RefineryLine line)
    {
        // The product taken may have made room, so pending output is dealt with before listeners
        // hear of the change.
        FlushPending(line);
        Changed();
        RequestSave();
    }
}
