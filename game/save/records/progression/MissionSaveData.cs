namespace Quarnby;

[Pending]
public sealed class MissionSaveData : KeptRecord
{
    public List<string> completedStoryIds = [];
    public List<MissionProgressEntry> missionProgress = [];
}
