namespace Quarnby;

/// <summary>One day of the streak.</summary>
public sealed class DailyRewardCardUI : Widget
{
    private const float ClaimedAlpha = 0.35f;

    public Label dayText = null!;
    public Label moneyText = null!;
    public Label gemsText = null!;
    public AlphaGroup contents = null!;
    public Image ground = null!;
    public Node check = null!;

    public void Show(int day, bool isClaimed, bool isDue)
    {
        dayText.Show(Loc.Get("daily_day", day), isDue ? Theme.Gold : Theme.Text2OverWorld);
        moneyText.Text = $"${DailyRewardManager.MoneyOf(day)}";
        gemsText.Text = $"{DailyRewardManager.GemsOf(day)}";
        contents.Alpha = isClaimed ? ClaimedAlpha : 1;
        check.IsActive = isClaimed;
        ground.Color = isDue ? Theme.Gold.WithAlpha(0.14f) : Theme.Card;
        (ground.BorderWidth, ground.BorderColor) = isDue ? (3, Theme.Gold) : (1, Theme.FineLine);
    }
}
