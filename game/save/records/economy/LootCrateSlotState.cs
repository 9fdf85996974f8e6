namespace Quarnby;

public sealed class LootCrateSlotState
{
    public int state; // LootManager.CrateEmpty 0, CrateQueued 1, CrateUnlocking 2, CrateReady 3
    public long readyAtUnix;
    public string? containerId;
}
