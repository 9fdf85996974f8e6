namespace Quarnby;

[Pending]
public sealed class SystemUnlockManager : Manager<SystemUnlockManager>, ISaved<SystemUnlockSaveData>
{
    public const string RigTank = "rig_tank";

    /// <summary>For entries of a catalog that may ask for an unlock; an empty id asks for none.</summary>
    public static bool IsGateOpen(string requiredUnlockId) => true;

    public static string GetLockReason(string requiredUnlockId) => Loc.GetOr("dealer_unavailable", "Недоступно");

    public bool IsUnlocked(string unlockId) => unlockId.Length > 0;

    public void NotifyRigTankBuilt() { }

    public void LoadFromSave(SystemUnlockSaveData? record) { }

    public SystemUnlockSaveData GetSaveData() => new();
}
