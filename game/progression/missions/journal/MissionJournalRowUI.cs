namespace Quarnby;

/// <summary>A mission in one line, with buttons of its own.</summary>
[Unplaced("The journal lists missions as cards; this is for a list without details beside it.")]
public sealed class MissionJournalRowUI : Widget
{
    public Image missionIcon = null!,
        progressFill = null!,
        backgroundImage = null!;
    public Sprite? defaultMissionIcon;
    public Label titleText = null!,
        objectiveText = null!,
        progressText = null!,
        rewardText = null!,
        lockedReasonText = null!,
        trackButtonText = null!,
        claimButtonText = null!;
    public Node storyBadge = null!,
        dailyBadge = null!,
        lockedOverlay = null!,
        completedOverlay = null!,
        trackingIndicator = null!;
    public Button trackButton = null!,
        claimButton = null!;
    public Color normalColor = new(0.2f, 0.2f, 0.2f, 0.8f),
        trackedColor = new(0.15f, 0.3f, 0.15f, 0.9f),
        completedColor = new(0.3f, 0.25f, 0.1f, 0.9f),
        lockedColor = new(0.15f, 0.15f, 0.15f, 0.6f);

    private MissionRuntime? _mission;
    private MissionJournalPanelUI? _panel;

    protected override void Prepare()
    {
        Listen(trackButton.Clicked, Track);
        Listen(claimButton.Clicked, () => MissionManager.Instance?.TryClaimReward(_mission));
    }

    public void Setup(MissionRuntime mission, MissionJournalPanelUI? panel)
    {
        (_mission, _panel) = (mission, panel);
        Refresh();
    }

    public void Refresh()
    {
        if (_mission is not { } mission)
            return;
        ShowDefinition(mission.Data, alpha: mission.Status == MissionStatus.Claimed ? 0.5f : 1);
        ShowStatus(mission);
        ShowButtons(mission);
    }

    private void ShowDefinition(MissionData data, float alpha)
    {
        missionIcon.ShowOrHide(Icons.Find(data.icon) ?? defaultMissionIcon);
        missionIcon.Color = missionIcon.Color.WithAlpha(alpha);
        titleText.Show(Loc.Get(data.title), titleText.Color.WithAlpha(alpha));
        objectiveText.Text = Loc.Get(data.objectiveText);
        rewardText.Text = data.reward?.GetDisplayString() ?? MissionReward.Nothing;
        (storyBadge.IsActive, dailyBadge.IsActive) = (data.isStoryMission, !data.isStoryMission);
        lockedReasonText.Text =
            !data.isStoryMission ? Loc.GetOr("mission_locked_level_fmt", "Откроется на {0} уровне", data.requiredPlayerLevel)
            : data.unlockConditionText is "" ? Loc.Get("mission_complete_previous")
            : Loc.Get(data.unlockConditionText);
    }

    private void ShowStatus(MissionRuntime mission)
    {
        lockedOverlay.IsActive = mission.Status == MissionStatus.Locked;
        completedOverlay.IsActive = MissionSteps.IsFinished(mission);
        trackingIndicator.IsActive = mission is { Status: MissionStatus.Active, IsTracked: true };
        (progressText.Text, var share, backgroundImage.Color) = mission.Status switch
        {
            MissionStatus.Active => (mission.ProgressText, mission.Progress01, mission.IsTracked ? trackedColor : normalColor),
            MissionStatus.Completed => (Loc.Get("mission_completed_mark"), 1, completedColor),
            MissionStatus.Claimed => (Loc.Get("mission_claimed_mark"), 1, lockedColor),
            _ => ("", 0, lockedColor),
        };
        MissionJournalCardUI.SetFill(progressFill, share);
    }

    private void ShowButtons(MissionRuntime mission)
    {
        trackButton.Show(mission.Status == MissionStatus.Active, canPress: !mission.IsPassive);
        trackButtonText.Text =
            mission.IsPassive ? Loc.GetOr("mission_passive_label", "Засчитается само")
            : mission.IsTracked ? Loc.Get("mission_tracking")
            : Loc.Get("mission_track");
        claimButton.Show(mission.Status == MissionStatus.Completed);
        claimButtonText.Text = Loc.Get("mission_claim_reward");
    }

    private void Track()
    {
        if (_mission is not { IsPassive: false } || MissionManager.Instance is not { } missions)
            return;
        HudTaskFocus.PinMission();
        missions.TrackMission(_mission);
        _panel.Live?.RefreshAllRows();
    }
}
