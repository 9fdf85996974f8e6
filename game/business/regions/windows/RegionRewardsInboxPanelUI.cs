/*
 * Lists the rewards held by RegionProgressManager and lets the player claim them singly or all at
 * once. Open stores the manager, shows the window, fills it and places the key focus. Claims go to
 * the manager, and the list changes only when its events come back through HandleEarned and
 * HandleClaimed.
 */
namespace Quarnby;

/// <summary>The rewards of the regional goal, newest first.</summary>
public sealed class RegionRewardsInboxPanelUI : WindowPanel<RegionRewardsInboxPanelUI>
{
    public Node emptyStateRoot = null!,
        listContainer = null!;
    public RowList<RegionRewardInboxItemUI> rows = null!;
    public Button claimAllButton = null!;
    public Label claimAllButtonLabel = null!;

    private RegionProgressManager _manager = null!;

    /// <summary>
    /// A window that is fading out counts as closed, so Open can be used again before the fade
    /// ends.
    /// </summary>
    public override bool IsOpen => base.IsOpen && !window.IsClosing;

    protected override WindowFade Fade => new(0.25f, 0.2f);

    protected override void Prepare() => Listen(claimAllButton.Clicked, () => _manager.ClaimAllRewards());

    public void Open()
    {
        if (IsOpen || !RegionProgressManager.IsEnabled)
            return;
        if (RegionProgressManager.Instance is not { } manager)
        {
            Log.Warning("[RegionInbox] Open() failed: RegionProgressManager.Instance is null", this);
            return;
        }
        // Must come before ShowWindow, because ListenWhileOpen takes its events from this field.
        _manager = manager;
        ShowWindow();
        Refresh();
        SelectNextStep();
    }

    public void Toggle() => Toggle(Open);

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(_manager.OnRewardEarned, HandleEarned);
        events.Listen(_manager.OnRewardClaimed, HandleClaimed);
    }

    private void HandleEarned(RegionRewardInboxItem item) => Refresh();

    private void HandleClaimed(RegionRewardInboxItem item)
    {
        GameSfx.Play2D("reward_claim", minInterval: 0.2f);
        Refresh();
        SelectNextStep();
    }

    /// <summary>
    /// Once nothing is left to claim, Refresh has hidden the claim-all button, so the keys start at
    /// the close button.
    /// </summary>
    private void SelectNextStep() => StartKeysAt(_manager.UnclaimedRewardsCount > 0 ? claimAllButton : closeButton);

    private void Claim(int inboxIndex) => _manager.TryClaimReward(inboxIndex);

    private void Refresh()
    {
        var (inbox, unclaimed) = (_manager.Inbox, _manager.UnclaimedRewardsCount);
        emptyStateRoot.IsActive = inbox.Count == 0;
        listContainer.IsActive = inbox.Count > 0;
        // Index comes before Reverse so that each row keeps the item's place in the manager's
        // inbox, which is what TryClaimReward is given. Three items are shown with the indexes 2,
        // 1, 0; with the calls swapped, a press would claim another reward.
        rows.Show(inbox.Index().Reverse(), (row, entry) => row.SetData(entry.Item, entry.Index, _manager.Region, Claim));
        claimAllButton.Node.IsActive = unclaimed > 0;
        claimAllButtonLabel.Text = Loc.GetOr("region_inbox_claim_all", "Забрать всё ({0})", unclaimed);
    }
}
