namespace Quarnby;

/// <summary>Counts the rewards that wait, and opens their window.</summary>
public sealed class RegionUnclaimedBadgeUI : Widget
{
    /// <summary>Below the badge's own node, which has to stay active to hear of rewards.</summary>
    public Node badgeRoot = null!;
    public Label countText = null!;
    public Button clickButton = null!;
    public bool hideWhenZero = true;
    public int displayCap = 9;
    public string overflowFormat = "{0}+";

    protected override void Prepare() => Listen(clickButton.Clicked, OpenInbox);

    protected override void Started()
    {
        var goal = RegionProgressManager.Instance;
        Listen(goal?.OnRewardEarned, Recount);
        Listen(goal?.OnRewardClaimed, Recount);
        // Also after a load, and when a cycle begins.
        Listen(goal?.OnPhaseChanged, Recount);
        Recount(goal);
    }

    public void Refresh(int unclaimed)
    {
        badgeRoot.IsActive = !hideWhenZero || unclaimed > 0;
        countText.Text = unclaimed <= displayCap ? $"{unclaimed}" : string.Format(overflowFormat, displayCap);
    }

    private void Recount<T>(T cause) => Refresh(RegionProgressManager.Instance?.UnclaimedRewardsCount ?? 0);

    private void OpenInbox()
    {
        if (!RegionInboxOpener.TryOpen())
            Log.Warning("[RegionBadge] RegionRewardsInboxPanelUI.Instance не найден — добавь панель на сцену.", this);
    }
}
