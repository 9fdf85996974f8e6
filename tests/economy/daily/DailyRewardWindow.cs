using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>With all three buttons: a day was missed.</summary>
public sealed class DailyRewardWindow : WindowSample<DailyRewardPanelUI>
{
    public override void Fill(Stage stage)
    {
        stage.ConfirmClock();
        var last = GameClock.UnixToDateString(GameClock.UtcNowUnix - (2 * 86_400));
        DailyRewardManager.Instance!.LoadFromSave(new() { lastClaimDate = last, streakDay = 4 });
    }

    public override void Open(Stage stage) => Panel.Open();
}
