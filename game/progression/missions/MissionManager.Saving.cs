namespace Quarnby;

public sealed partial class MissionManager
{
    public const int CurrentLayoutVersion = 2;

    /// <summary>They asked for something else before layout 2, so their old progress means nothing.</summary>
    private static readonly string[] ObjectiveChangedIds =
    [
        "story_research_center",
        "story_build_refinery",
        "story_build_sawmill",
        "story_build_crusher",
        "story_build_smelter",
        "story_trader_barter",
    ];

    private const int CurrentOrder = 1;

    /// <summary>Since order 1, cheaper missions stand before these. Who was led to them in an older game goes back to those first.</summary>
    private static readonly string[] PostponedIds = ["story_gas_station", "story_asphalt_plant"];

    public MissionSaveData GetSaveData() =>
        new()
        {
            completedStoryIds = [.. _completedStoryIds],
            trackedMissionId = TrackedMission?.Data.missionId ?? "",
            missionProgress = [.. _allMissions.Where(NeedsEntry).Select(EntryOf)],
            lastDailyResetDay = _lastDailyResetDay,
            lastDailyResetDateUtc = _lastDailyResetDateUtc,
            layoutVersion = CurrentLayoutVersion,
            orderVersion = CurrentOrder,
        };

    private static bool NeedsEntry(MissionRuntime mission) =>
        mission.Data.isStoryMission
            ? mission.CurrentProgress > 0 && mission.Status != MissionStatus.Claimed
            : mission.CurrentProgress > 0 || MissionSteps.IsFinished(mission);

    private static MissionProgressEntry EntryOf(MissionRuntime mission) =>
        new()
        {
            missionId = mission.Data.missionId,
            progress = mission.CurrentProgress,
            statusInt = (int)mission.Status,
        };

    private void Restore(MissionSaveData record)
    {
        _completedStoryIds.UnionWith(record.completedStoryIds);
        (_lastDailyResetDateUtc, _lastDailyResetDay) = (record.lastDailyResetDateUtc ?? "", record.lastDailyResetDay);
        foreach (var entry in record.missionProgress)
            if (GetMission(entry.missionId) is { } mission)
                (mission.Status, mission.CurrentProgress) = ((MissionStatus)entry.statusInt, entry.progress);
        RestoreClaimedStory();
        FillBarsOfFinished();
        if (record.layoutVersion < CurrentLayoutVersion)
            ForgetChangedObjectives();
        RefreshStatuses();
        CompleteLoweredTargets();
        if (GetMission(record.trackedMissionId) is { IsPassive: false, Status: MissionStatus.Active or MissionStatus.Completed } tracked)
            SetTracked(record.orderVersion < CurrentOrder && IsPostponed(tracked) ? FirstOfSpine() : tracked);
        AnnounceList();
        OnTrackedMissionChanged.Raise(TrackedMission);
    }

    /// <summary>Also if he has to save up for it.</summary>
    private MissionRuntime? FirstOfSpine() => _allMissions.Find(mission => IsToFollow(mission) && IsOfSpine(mission));

    private static bool IsPostponed(MissionRuntime mission) => IsToFollow(mission) && PostponedIds.Contains(mission.Data.missionId);

    /// <summary>Only their ids are saved.</summary>
    private void RestoreClaimedStory()
    {
        foreach (var id in _completedStoryIds)
            if (GetMission(id) is { Data.isStoryMission: true, Status: not MissionStatus.Completed } mission)
                mission.Status = MissionStatus.Claimed;
    }

    /// <summary>Also of those that asked for less when they were done.</summary>
    private void FillBarsOfFinished()
    {
        foreach (var mission in _allMissions.Where(MissionSteps.IsFinished))
            mission.CurrentProgress = Math.Max(mission.CurrentProgress, mission.Data.targetAmount);
    }

    private void ForgetChangedObjectives()
    {
        foreach (var id in ObjectiveChangedIds)
            if (GetMission(id) is { Status: not MissionStatus.Claimed } mission)
                mission.ResetProgress();
    }

    /// <summary>A mission that stands at its target takes no more progress, so it would never be completed.</summary>
    private void CompleteLoweredTargets()
    {
        foreach (var mission in _allMissions)
            if (mission is { Status: MissionStatus.Active, IsObjectiveComplete: true, CurrentProgress: > 0 })
                CompleteMission(mission);
    }
}
