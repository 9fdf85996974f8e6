/*
 * Shows a number drawn from the managers that source names, and hides itself at zero. Activation
 * subscribes to their signals and counts once; after that each signal leads to a full recount
 * through Refresh, so no tally is kept that could drift. The source has to be set before
 * activation, because the subscriptions are chosen then.
 */
namespace Quarnby;

/// <summary>The count on a tile: how many things wait in its app.</summary>
public sealed class PhoneAppBadgeUI : Widget
{
    public enum BadgeSource
    {
        DailyReward = 0,
        RegionRewards = 1,
        MissionsClaimable = 2,
        PortArrivals = 3,
        Mail = 4,
    }

    public BadgeSource source;
    public Node badgeRoot = null!;
    public Label countText = null!;

    protected override void Activated()
    {
        // Subscribing comes with activation, so the Refresh after it catches up on what changed
        // while the tile was inactive.
        ListenToSource(WhileActive);
        Refresh();
    }

    /// <summary>Goods on the pier that the city's order still needs, and deliveries that have arrived.</summary>
    public static int CountPortArrivals()
    {
        // Counts entries, not units: two needed goods with 5 and 12 in stock and one arrived
        // delivery make 3. The two halves are independent, so deliveries count even when trade is
        // unavailable.
        var count = 0;
        if (PortTradeManager.Instance is { IsTradeAvailable: true } trade && CityDevelopmentManager.Instance?.ActiveOrder is { } order)
            foreach (var position in order.Positions)
                if (position.Remaining > 0 && trade.GetImportStock(position.GoodId) > 0)
                    count++;
        if (PortManager.Instance is { IsPortUnlocked: true } port)
            for (var slot = 0; slot < PhoneHubFeed.Slots; slot++)
                if (port.GetDelivery(slot) is { HasArrived: true, RemainingToClaim: > 0 })
                    count++;
        return count;
    }

    /// <summary>
    /// A manager that doesn't exist counts as nothing waiting, which hides the badge.
    /// </summary>
    public int GetCount() =>
        source switch
        {
            BadgeSource.DailyReward => DailyRewardManager.Instance is { ClaimAvailable: true } ? 1 : 0,
            BadgeSource.RegionRewards => RegionProgressManager.Instance?.UnclaimedRewardsCount ?? 0,
            BadgeSource.MissionsClaimable => MissionManager.Instance?.GetClaimableCount() ?? 0,
            BadgeSource.PortArrivals => CountPortArrivals(),
            _ => MailboxManager.Instance?.UnreadCount ?? 0,
        };

    public void Refresh()
    {
        var count = GetCount();
        badgeRoot.IsActive = count > 0;
        // 9 is still written out, 10 becomes "9+".
        countText.Text = count > 9 ? "9+" : $"{count}";
    }

    /// <summary>
    /// Lets signals that carry a value lead to the same recount; the value itself is ignored.
    /// </summary>
    private void Refresh<T>(T news) => Refresh();

    /// <summary>
    /// Listens to whatever the chosen count is made from. Port arrivals depend on deliveries, pier
    /// stock and the city's order, so they need three managers; a new ingredient of a count needs
    /// its signal here too.
    /// </summary>
    private void ListenToSource(Subscriptions events)
    {
        switch (source)
        {
            case BadgeSource.DailyReward:
                events.Listen(DailyRewardManager.Instance?.OnStateChanged, Refresh);
                break;
            case BadgeSource.RegionRewards:
                events.Listen(RegionProgressManager.Instance?.OnRewardEarned, Refresh);
                events.Listen(RegionProgressManager.Instance?.OnRewardClaimed, Refresh);
                break;
            case BadgeSource.MissionsClaimable:
                events.Listen(MissionManager.Instance?.OnMissionListChanged, Refresh);
                events.Listen(MissionManager.Instance?.OnMissionCompleted, Refresh);
                events.Listen(MissionManager.Instance?.OnMissionClaimed, Refresh);
                break;
            case BadgeSource.PortArrivals:
                events.Listen(PortManager.Instance?.OnStateChanged, Refresh);
                events.Listen(PortTradeManager.Instance?.OnStateChanged, Refresh);
                events.Listen(CityDevelopmentManager.Instance?.OnStateChanged, Refresh);
                break;
            case BadgeSource.Mail:
                events.Listen(MailboxManager.Instance?.OnUnreadChanged, Refresh);
                break;
        }
    }
}
