namespace Quarnby;

// Taking the reward, and going on to the next mission.
public sealed partial class MissionManager
{
    private const float SaveAfterClaimSeconds = 1;

    public bool TryClaimReward(MissionRuntime? mission) => ClaimInternal(mission, pays: true);

    public bool ClaimWithoutReward(MissionRuntime? mission) => ClaimInternal(mission, pays: false);

    private bool ClaimInternal(MissionRuntime? mission, bool pays)
    {
        if (mission is not { Status: MissionStatus.Completed, Data.reward: { } reward })
            return false;
        // Before paying: who hears of the money may claim again.
        mission.Status = MissionStatus.Claimed;
        if (mission.Data.isStoryMission)
            _completedStoryIds.Add(mission.Data.missionId);
        if (pays)
            // Whoever hears of a part may save, and would leave out the rest.
            using (SaveManager.Instance?.HoldSaves())
                Pay(reward, mission.Data);
        if (mission == TrackedMission)
        {
            HudTaskFocus.UnpinMission();
            Track(FindNextAfter(mission));
        }
        RefreshStatuses();
        CheckSnapshotObjectives();
        SettleNext();
        OnMissionClaimed.Raise(mission);
        OnMissionListChanged.Raise();
        SaveManager.Instance?.RequestDeferredSave(SaveAfterClaimSeconds);
        return true;
    }

    private static void Pay(MissionReward reward, MissionData data)
    {
        GameSfx.Play2D("reward_claim", minInterval: 0.2f);
        if (reward.money > 0)
            PlayerWallet.Instance?.AddMoney(reward.money);
        if (reward.gems > 0)
            PlayerWallet.Instance?.AddGems(reward.gems);
        if (reward.exp > 0 && data.useResourceFilter)
            PlayerLevelSystem.Instance?.AddRewardExp(reward.exp, data.filterResourceType);
        else if (reward.exp > 0)
            PlayerLevelSystem.Instance?.AddExp(reward.exp);
        if (reward.orders > 0)
            ContractManager.Instance?.AddOrders(reward.orders);
        if (ResourceWarehouse.StoreReward(reward.resourceType, reward.resourceAmount) is { } loss)
            HudHintToastUI.Instance?.Show(loss);
    }

    /// <summary>The reward to claim next: that on the card, else one of the given kind, else any.</summary>
    public MissionRuntime? NextToClaim(Predicate<MissionData> goesFirst) =>
        NextMission is { Status: MissionStatus.Completed } shown
            ? shown
            : _allMissions.Find(mission => mission.Status == MissionStatus.Completed && goesFirst(mission.Data))
                ?? _allMissions.Find(static mission => mission.Status == MissionStatus.Completed);

    /// <summary>Round the list, to the first of the same kind that can be followed; after the last of them, none.</summary>
    private MissionRuntime? FindNextAfter(MissionRuntime claimed)
    {
        var start = _allMissions.IndexOf(claimed);
        for (var i = 1; i < _allMissions.Count; i++)
        {
            var next = _allMissions[(start + i) % _allMissions.Count];
            if (IsToFollow(next) && AreOfOneKind(claimed.Data, next.Data))
                return next;
        }
        return null;
    }

    private bool IsOfSpine(MissionRuntime mission) => AreOfOneKind(_allMissions[0].Data, mission.Data);

    private static bool IsToFollow(MissionRuntime mission) => mission is { Status: MissionStatus.Active, IsPassive: false };

    private static bool AreOfOneKind(MissionData a, MissionData b) =>
        a.isStoryMission ? b.isStoryMission && a.group == b.group && a.category == b.category : !b.isStoryMission;
}
