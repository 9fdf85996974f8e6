namespace Quarnby;

public sealed class MissionSaveData
{
    /// <summary>The story missions that were claimed.</summary>
    public List<string> completedStoryIds = [];
    public string? trackedMissionId = "";
    public List<MissionProgressEntry> missionProgress = [];
    public int lastDailyResetDay = -1; // of older saves; only handed on
    public string? lastDailyResetDateUtc = "";
    public int layoutVersion;
    public int orderVersion; // of the list in which the tracked mission was the next
}
