namespace Quarnby;

[Pending]
public sealed class SystemUnlockManager : Manager<SystemUnlockManager>
{
    public bool IsUnlocked(string unlockId) => unlockId.Length > 0;
    public void NotifyRigTankBuilt() { }
}
