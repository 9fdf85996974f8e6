/*
 * Fills one row of the feed from an activity, with its own colours for the player's deliveries.
 */
namespace Quarnby;

/// <summary>One delivery in the region's feed.</summary>
public sealed class RegionActivityFeedItemUI : Widget
{
    public Label playerNameText = null!,
        actionText = null!,
        amountText = null!;
    public Image backgroundImage = null!;
    public Color nameColorOther = RegionColors.Blue,
        nameColorPlayer = RegionColors.Gold,
        amountColor = RegionColors.Reached,
        backgroundColorOther = Color.Clear,
        backgroundColorPlayer = RegionColors.Gold.WithAlpha(0.12f);

    /// <summary>
    /// Sets texts and colours on each call, so a row that showed the player's delivery before keeps
    /// nothing of it when it is given someone else's.
    /// </summary>
    public void SetEvent(RegionActivityEvent activity)
    {
        // A dash stands in for a missing name, so the row doesn't begin with a gap.
        playerNameText.Text = string.IsNullOrEmpty(activity.playerName) ? "—" : activity.playerName;
        playerNameText.Color = activity.isCurrentPlayer ? nameColorPlayer : nameColorOther;
        actionText.Text = Loc.GetOr("region_activity_delivered", "сдал партию");
        amountText.Text = Loc.GetOr("region_activity_amount", "+{0} бар", $"{activity.amount:N0}");
        amountText.Color = amountColor;
        backgroundImage.Color = activity.isCurrentPlayer ? backgroundColorPlayer : backgroundColorOther;
    }
}
