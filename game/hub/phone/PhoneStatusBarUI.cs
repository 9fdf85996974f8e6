namespace Quarnby;

/// <summary>The phone's clock: the time of the game, or the device's where that has none.</summary>
public sealed class PhoneStatusBarUI : Widget
{
    public Label timeText = null!;

    protected override void Activated()
    {
        WhileActive.Listen(GameTimeManager.Instance?.OnMinutePassed, Refresh);
        WhileActive.Listen(GameTimeManager.Instance?.OnTimeSkipped, Refresh);
        Refresh();
    }

    public void Refresh() =>
        timeText.Text =
            GameTimeManager.Instance?.FormattedTimeShort
            ?? $"{DateTimeOffset.FromUnixTimeSeconds(GameClock.UtcNowUnix).ToLocalTime():HH\\:mm}";

    private void Refresh(int time) => Refresh();
}
