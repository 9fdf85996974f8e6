namespace Quarnby;

/// <summary>The one batch that a machine held before version 56.</summary>
public sealed class WorkstationSlotSaveData
{
    public string recipeId = "";
    public float elapsedSeconds;
    public bool isWaitingForSpace;
    public int pendingOutputAmount;
    public int completedCycles;
}
