namespace Quarnby;

/// <summary>
/// Owns the missions, from the end of the guide's core on. All that are open count at the same time; the tracked one is only
/// that which the HUD shows and the map leads to. Listeners may track and claim from inside its events.
/// </summary>
public sealed partial class MissionManager : Manager<MissionManager>
{
    private const float DayCheckSeconds = 60;

    public MissionData?[] allMissionDatas = [];

    public Signal<MissionRuntime> OnMissionCompleted { get; } = new();
    public Signal<MissionRuntime> OnMissionClaimed { get; } = new();
    public Signal<MissionRuntime> OnMissionProgressChanged { get; } = new();
    public Signal OnMissionListChanged { get; } = new();
    public Signal<MissionRuntime?> OnTrackedMissionChanged { get; } = new();
    public Signal OnSystemActivated { get; } = new();

    private readonly List<MissionRuntime> _allMissions = [];
    private readonly Dictionary<string, MissionRuntime> _missionById = [];
    private readonly HashSet<string> _completedStoryIds = [];
    private int _lastDailyResetDay = -1;
    private string _lastDailyResetDateUtc = "";
    private float _dayCheckTimer;

    public MissionRuntime? TrackedMission { get; private set; }
    public IReadOnlyList<MissionRuntime> AllMissions => _allMissions;

    /// <summary>It has built its missions, for which it reads the document itself.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>What it announces now comes from the save, not from play.</summary>
    public bool IsRestoring { get; private set; }

    protected override void Started()
    {
        if (FtueManager.Instance is { IsCorePhaseCompleted: true })
            Initialize();
    }

    protected override void Frame()
    {
        if (!IsInitialized)
            return;
        if ((_settleTimer += Time.Delta) >= SettleInterval)
            SettleNext();
        if ((_dayCheckTimer += Time.Delta) < DayCheckSeconds)
            return;
        _dayCheckTimer = 0;
        CheckDay();
    }

    public void Initialize()
    {
        if (IsInitialized)
            return;
        (IsInitialized, IsRestoring) = (true, true);
        FtueObjectiveUI.Instance?.Hide();
        BuildMissions();
        ListenToFeeds();
        if (SaveManager.Instance?.CurrentData?.missions is { } record)
            Restore(record);
        else
            RefreshStatuses();
        CheckSnapshotObjectives();
        CheckDay();
        IsRestoring = false;
        AnnounceList();
    }

    public void OnFtueCompleted()
    {
        Initialize();
        OnSystemActivated.Raise();
    }

    public void TrackMission(MissionRuntime? mission)
    {
        if (mission is not { Status: not MissionStatus.Locked, IsPassive: false })
            return;
        _errand = default;
        Track(mission);
    }

    public void UntrackMission()
    {
        _errand = default;
        Track(null);
    }

    public MissionRuntime? GetMission(string? missionId) => _missionById.GetValueOrDefault(missionId ?? "");

    public List<MissionRuntime> GetActiveMissions() => _allMissions.FindAll(static mission => mission.Status == MissionStatus.Active);

    public List<MissionRuntime> GetStoryMissions() => _allMissions.FindAll(static mission => mission.Data.isStoryMission);

    public List<MissionRuntime> GetDailyMissions() => _allMissions.FindAll(static mission => !mission.Data.isStoryMission);

    public int GetActiveCount() => _allMissions.Count(static mission => mission.Status == MissionStatus.Active);

    public int GetClaimableCount() => _allMissions.Count(static mission => mission.Status == MissionStatus.Completed);

    public int GetClaimableCount(MissionGroup group, bool daily) =>
        InTab(group, daily).Count(static mission => mission.Status == MissionStatus.Completed);

    public void GetTabCounts(MissionGroup group, bool daily, out int claimed, out int total)
    {
        claimed = InTab(group, daily).Count(static mission => mission.Status == MissionStatus.Claimed);
        total = InTab(group, daily).Count();
    }

    public static bool IsInTab(MissionData? data, MissionGroup group, bool daily) =>
        data is not null && (daily ? !data.isStoryMission : data.isStoryMission && group != MissionGroup.None && data.group == group);

    public void DebugCompleteMission(string missionId)
    {
        if (GetMission(missionId) is not { } mission)
            return;
        mission.CurrentProgress = mission.Data.targetAmount;
        CompleteMission(mission);
    }

    public void DebugResetAll()
    {
        _completedStoryIds.Clear();
        _allMissions.ForEach(static mission => mission.ResetProgress());
        RefreshStatuses();
        UntrackMission();
        AnnounceList();
    }

    private IEnumerable<MissionRuntime> InTab(MissionGroup group, bool daily) =>
        _allMissions.Where(mission => IsInTab(mission.Data, group, daily));

    private void BuildMissions()
    {
        foreach (var (index, data) in allMissionDatas.Index())
        {
            if (data is null)
                continue;
            if (string.IsNullOrEmpty(data.missionId))
                Log.Warning($"[MissionManager] Mission at index {index} has no ID! Skipping.");
            else if (!_missionById.TryAdd(data.missionId, new(data)))
                Log.Warning($"[MissionManager] Duplicate mission ID: {data.missionId}! Skipping.");
        }
        _allMissions.AddRange(_missionById.Values.OrderBy(static mission => mission.Data.sortOrder));
    }

    private void RefreshStatuses()
    {
        var level = PlayerLevelSystem.Instance?.Level ?? 1;
        foreach (var mission in _allMissions)
        {
            if (MissionSteps.IsFinished(mission))
                continue;
            var isOpen = mission.Data.isStoryMission || level >= mission.Data.requiredPlayerLevel;
            mission.Status = isOpen ? MissionStatus.Active : MissionStatus.Locked;
        }
    }

    private void Track(MissionRuntime? mission)
    {
        SetTracked(mission);
        SettleNext();
        OnTrackedMissionChanged.Raise(mission);
    }

    private void SetTracked(MissionRuntime? mission)
    {
        TrackedMission?.IsTracked = false;
        (TrackedMission, NextMission) = (mission, mission);
        _isUnderWay = mission is not null && MissionSteps.OnlyTakesTime(mission);
        mission?.IsTracked = true;
    }

    private void AnnounceList()
    {
        SettleNext();
        OnMissionListChanged.Raise();
    }

    private void CompleteMission(MissionRuntime mission)
    {
        mission.Status = MissionStatus.Completed;
        if (mission == NextMission)
            SettleNext();
        GameSfx.Play2D("mission_complete", minInterval: 0.5f);
        OnMissionCompleted.Raise(mission);
    }

    private void CheckDay()
    {
        var today = GameClock.TodayUtc;
        _lastDailyResetDateUtc = KeptMoment.Day(_lastDailyResetDateUtc);
        if (!GameClock.IsIsoDateAfter(today, _lastDailyResetDateUtc))
            return;
        _lastDailyResetDateUtc = today;
        ResetDailyMissions();
    }

    private void ResetDailyMissions()
    {
        GetDailyMissions().ForEach(static mission => mission.ResetProgress());
        RefreshStatuses();
        if (TrackedMission is { Data.isStoryMission: false } tracked)
            Track(tracked.Status == MissionStatus.Active ? tracked : null);
        AnnounceList();
    }
}
