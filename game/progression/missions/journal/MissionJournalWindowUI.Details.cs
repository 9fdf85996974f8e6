namespace Quarnby;

// The selected mission: its steps, its reward, and the one thing to do with it.
public sealed partial class MissionJournalWindowUI
{
    public Node detailsRoot = null!;
    public MissionHeadUI detail = null!;
    public Label objectivesHeader = null!,
        wayText = null!,
        rewardsHeader = null!,
        actionLabel = null!;
    public RowList<MissionObjectiveRowUI> objectiveRows = null!;
    public RowList<MissionRewardTileUI> rewardTiles = null!;
    public Button actionButton = null!;
    public Sprite? moneyIcon,
        gemsIcon,
        expIcon,
        ordersIcon;

    private readonly List<MissionSteps.State> _steps = [];

    private static string TrackingText => Loc.GetOr("mission_tracking", "Отслеживается");

    private void RefreshDetails()
    {
        detailsRoot.IsActive = _selected is not null;
        if (_selected is not { } mission)
            return;
        detail.Refresh(ViewOf(mission, _cardMissions.IndexOf(mission)));
        objectivesHeader.Text = Loc.GetOr("mission_objectives_header", "Цели");
        RefreshObjectives();
        rewardTiles.Show(TilesOf(mission.Data.reward ?? new()), static (tile, view) => tile.Refresh(view));
        rewardsHeader.ShowOrHide(rewardTiles.Count > 0 ? Loc.GetOr("mission_rewards_header", "Награды") : null);
    }

    private void RefreshObjectives()
    {
        _stepTimer = 0;
        if (_selected is not { } mission)
            return;
        MissionSteps.Evaluate(mission, _steps);
        var current = mission.Status == MissionStatus.Active ? _steps.FindIndex(static step => !step.done) : -1;
        var wait = MissionSteps.SecondsToWait(mission);
        objectiveRows.Show(
            _steps,
            (row, step) =>
                row.Refresh(
                    MissionSteps.GetText(mission, step),
                    step.index == current && wait > 0 ? TimeText.Clock(wait)
                        : step.index == current && !step.HasCount ? MissionSteps.FormatPrice(mission)
                        : MissionSteps.FormatProgress(mission, step),
                    step.done,
                    step.index == current
                )
        );
        wayText.ShowOrHide(WayOf(mission));
        RefreshAction(mission);
    }

    /// <summary>
    /// The card's own words where they aren't the objective's, and why: nobody guesses that barrels for the trader are the wood for a market.
    /// </summary>
    private static string? WayOf(MissionRuntime mission)
    {
        if (MissionManager.Instance is not { } missions || missions.NextMission != mission || !missions.IsNextOnTheWay)
            return null;
        if (missions.NextMaterials is not { Count: > 0 } materials)
            return missions.NextText;
        var reason = missions.NextMaterialsReason is { } text ? $"{text} · " : "";
        return $"{reason}{Loc.GetOr("contract3_status_missing", "Не хватает: {0}", ContractBoardUtil.ListOf(materials))}\n{missions.NextText}";
    }

    private IEnumerable<MissionRewardTileUI.View> TilesOf(MissionReward reward)
    {
        if (reward.money > 0)
            yield return new(moneyIcon, "$", Dollars.Of(reward.money), Loc.GetOr("mission_reward_cap_money", "Деньги"));
        if (reward.gems > 0)
            yield return new(gemsIcon, "G", $"{reward.gems:N0}", Loc.GetOr("mission_reward_cap_gems", "Слитки"));
        if (reward.exp > 0)
            yield return new(expIcon, "XP", $"{reward.exp:N0}", Loc.GetOr("mission_reward_cap_exp", "Опыт"), Theme.Gold);
        if (reward.orders > 0)
            yield return new(ordersIcon, "O", $"{reward.orders:N0}", Loc.GetOr("mission_reward_cap_orders", "Ордера"));
        if (reward.resourceAmount < 1)
            yield break;
        var good = ResourceWarehouse.Instance?.GetResourceData(reward.resourceType);
        var name = ResourceWarehouse.NameOf(reward.resourceType);
        yield return new(Icons.Find(good?.icon ?? ""), name is "" ? "?" : name[..1], $"{reward.resourceAmount:N0}", name, good?.uiColor);
    }

    private void RefreshAction(MissionRuntime mission)
    {
        (actionLabel.Text, var color) = mission.Status switch
        {
            MissionStatus.Locked => (
                Loc.GetOr("mission_locked_level_fmt", "Откроется на {0} уровне", mission.Data.requiredPlayerLevel),
                (Color?)null
            ),
            MissionStatus.Completed => (Loc.GetOr("mission_claim_reward", "Забрать награду"), Theme.Accent),
            MissionStatus.Claimed => (Loc.GetOr("mission_claimed_mark", "✓ Получено"), null),
            _ when mission.IsPassive => (Loc.GetOr("mission_passive_label", "Засчитается само"), null),
            _ when mission.IsTracked && IsOnCard(mission) => (TrackingText, Theme.Neutral),
            _ when mission.IsTracked && !MissionSteps.OnlyTakesTime(mission) => (Loc.Get("contract3_btn_track"), Theme.Accent),
            _ => (Loc.GetOr("mission_track", "Отслеживать"), Theme.Accent),
        };
        actionButton.IsInteractable = color is not null;
        actionButton.BaseColor = color ?? MissionColors.ActionDisabled;
    }

    /// <summary>Itself, or the work that brings it on. Else pressing the button brings it there, in place of what the card shows.</summary>
    private static bool IsOnCard(MissionRuntime mission) =>
        HudTaskFocus.Now switch
        {
            { Kind: HudTaskKind.Mission, Mission: var next } => next == mission,
            { Kind: HudTaskKind.Port, Port: var work } => work == MissionManager.FindWorkAtPort(mission),
            { Kind: HudTaskKind.Contract } => MissionManager.CountsContracts(mission),
            _ => false,
        };

    /// <summary>To the next reward that waits, on this page or another; after the last, to what is to be done next.</summary>
    private void GoOnFrom(MissionManager missions, MissionRuntime claimed)
    {
        var tab = TabOf(claimed.Data);
        if ((missions.NextToClaim(data => TabOf(data) == tab) ?? missions.NextMission) is { } next)
            ShowTab(TabOf(next.Data), next);
    }

    private void Act()
    {
        if (_selected is not { Status: MissionStatus.Active, IsPassive: false })
        {
            if (MissionManager.Instance is { } missions && missions.TryClaimReward(_selected))
                GoOnFrom(missions, _selected!);
            return;
        }
        GameSfx.Play2D("ui_confirm");
        HudTaskFocus.PinMission();
        MissionManager.Instance?.TrackMission(_selected);
    }
}
