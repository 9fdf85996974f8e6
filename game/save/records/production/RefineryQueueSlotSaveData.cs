namespace Quarnby;

/// <summary>A batch of the one queue that refineries had before version 57.</summary>
public sealed class RefineryQueueSlotSaveData
{
    public string? recipeId;
    public float elapsedSeconds;
    public bool isWaitingForSpace;
    public int pendingOutputAmount;
    public bool adBoosted;
    public int completedCycles;
}
