namespace Quarnby;

[Pending]
public sealed class SystemUnlockManager : Manager<SystemUnlockManager>
{
    public void NotifyRigTankBuilt() { }
}
