/*
 * Paints the card of one reward tier. SetData turns two flags, achieved and playerQualified, into
 * a status text, a border colour and one of three icons. SetMinimum writes the barrels on its own,
 * so a complete card takes both calls, in either order.
 */
namespace Quarnby;

public sealed class RegionTierCardUI : Widget
{
    public Label percentText = null!,
        rewardLabelText = null!,
        minimumText = null!,
        statusText = null!;
    public Node iconCheckObj = null!,
        iconClockObj = null!,
        iconLockObj = null!;
    public Image borderImage = null!;
    public Color colorLocked = RegionColors.Locked,
        colorInProgress = RegionColors.Gold.WithAlpha(0.5f),
        colorAchievedQualified = RegionColors.Reached,
        colorAchievedNotQualified = RegionColors.Missed,
        colorFinalLocked = RegionColors.Gold;

    public void SetData(int percent, string? rewardLabel, bool achieved, bool playerQualified, bool isFinal)
    {
        percentText.Text = Percents.Of(percent);
        rewardLabelText.Text = rewardLabel ?? "";
        // The lock icon stands for two cases, a tier reached without the player and one not yet in
        // his range; the text and the border tell them apart.
        var (status, border, icon) = (achieved, playerQualified) switch
        {
            (true, true) => (Loc.GetOr("region_tier_achieved", "Получен"), colorAchievedQualified, iconCheckObj),
            (true, false) => (Loc.GetOr("region_tier_missed", "Пропущен"), colorAchievedNotQualified, iconLockObj),
            (false, true) => (Loc.GetOr("region_tier_in_progress", "В работе"), colorInProgress, iconClockObj),
            (false, false) => (Loc.GetOr("region_tier_locked", "Закрыт"), colorLocked, iconLockObj),
        };
        statusText.Text = status;
        // The final tier keeps its own border until it is achieved, even while the status says it
        // is in progress. After that it is coloured like the others.
        borderImage.BorderColor = isFinal && !achieved ? colorFinalLocked : border;
        // Setting all three icons clears the one left from an earlier call.
        foreach (var one in (ReadOnlySpan<Node>)[iconCheckObj, iconClockObj, iconLockObj])
            one.IsActive = one == icon;
    }

    public void SetMinimum(long barrels) => minimumText.Text = Loc.Get("region_tier_minimum", $"{barrels:N0}");
}
