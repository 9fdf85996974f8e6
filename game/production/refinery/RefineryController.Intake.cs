/*
 * Takes crude from the hands, a vehicle's packs or its oil tank. The ways in check the free space
 * before they remove anything from the source, then pass the units to AddCrude, which raises the
 * events. Intake from the hands ends with its own effects and save, while a vehicle drain may take
 * many calls and is closed by NotifyVehicleIntakeFinished.
 */
namespace Quarnby;

// Crude comes in: out of the hands, a cargo or a vehicle's tank. A pack goes in whole or not at all.
public sealed partial class RefineryController
{
    public enum IntakeState
    {
        EmptyHands = 0,
        WrongCargo = 1,
        TankFull = 2,
        Ready = 3,
        NoAccess = 4,
    }

    public static int CountVehicleOil(VehicleCargo? cargo, VehicleOilTank? tank) =>
        (cargo.Live?.CountUnits(ResourceType.Oil) ?? 0) + (tank.Live?.OilUnits ?? 0);

    /// <summary>Adds what fits and returns how much that was.</summary>
    public int AddCrude(int units)
    {
        // With 30 free, 50 units add 30, and the caller must deal with the other 20. Negative
        // units count as 0. The free space itself must not be negative, or Math.Clamp throws.
        var added = Math.Clamp(units, 0, CrudeFreeSpace);
        if (added == 0)
            return 0;
        CrudeUnits += added;
        OnCrudeDelivered.Raise(this, added);
        Changed();
        return added;
    }

    public IntakeState EvaluateIntake(PlayerCarry? carry, out int units)
    {
        units = 0;
        if (!HasAccess)
            return IntakeState.NoAccess;
        if (carry.Live is not { HasCargo: true } hands)
            return IntakeState.EmptyHands;
        // The barrel is looked at before the pack, in the same order in which TryIntakeFromHands
        // takes them.
        if ((hands.CarriedBarrel ?? hands.CarriedPack) is not { CargoType: ResourceType.Oil } crude)
            return IntakeState.WrongCargo;
        // Set before the check for room, so a caller that gets TankFull also learns the size.
        units = crude.Units;
        return units <= CrudeFreeSpace ? IntakeState.Ready : IntakeState.TankFull;
    }

    public bool TryIntakeFromHands(PlayerCarry? carry, Vector3 fxPosition)
    {
        if (EvaluateIntake(carry, out var units) != IntakeState.Ready)
            return false;
        (carry!.TakeCarriedBarrel() ?? carry.TakeCarriedPack())!.Node.Destroy();
        Received(AddCrude(units), fxPosition);
        RequestSave();
        return true;
    }

    /// <summary>
    /// Without a cargo the peek is null and the comparison false, so the result is 0 and nothing is
    /// removed.
    /// </summary>
    public int IntakeOnePackFromVehicle(VehicleCargo? cargo) =>
        HasAccess && cargo.Live?.PeekPackUnits(ResourceType.Oil) <= CrudeFreeSpace ? AddCrude(cargo!.RemoveOnePack(ResourceType.Oil)) : 0;

    /// <summary>
    /// The limit applies before the removal: 40 asked for with 25 free draws at most 25.
    /// </summary>
    public int IntakeFromTank(VehicleOilTank? tank, int maxUnits) =>
        HasAccess && tank.Live is { } source ? AddCrude(source.RemoveOil(Math.Min(maxUnits, CrudeFreeSpace))) : 0;

    /// <summary>Ends a drain: its sound, its experience and a save.</summary>
    public void NotifyVehicleIntakeFinished(int totalUnits, Vector3 fxPosition)
    {
        if (totalUnits < 1)
            return;
        Received(totalUnits, fxPosition);
        SaveManager.Instance?.QuickSave();
    }

    private void Received(int units, Vector3 fxPosition)
    {
        PlaySfx(intakeSfxId, "pack_load", fxPosition);
        PlayerLevelSystem.Instance?.AddExp(units, ProfessionType.Oil);
    }
}
