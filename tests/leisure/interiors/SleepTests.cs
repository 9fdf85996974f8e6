using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class SleepTests
{
    private static GameTimeManager Clock => GameTimeManager.Instance!;
    private static SleepPanelUI Panel => SleepPanelUI.Instance!;

    [Theory]
    [InlineData(23, 40, 6, 4, 5)]
    [InlineData(23, 58, 6, 4, 5)]
    [InlineData(10, 58, 1, 3, 11)]
    [InlineData(10, 0, 0, 3, 11)]
    [InlineData(10, 0, 30, 4, 10)]
    public void A_forced_sleep_in_the_street_ends_on_the_promised_hour_and_gives_nothing(int hour, int minute, int hours, int day, int wake)
    {
        using var stage = Stage.NewGame();
        MotelPlay.SetClock(3, hour, minute);
        Assert.False(SleepManager.Instance!.StartSleep(hours, force: false));
        stage.Sleep(hours, force: true);
        Assert.Equal((day, wake), (Clock.CurrentDay, Clock.CurrentHour));
        Assert.True(SaveManager.Instance!.CurrentData!.home is { lastSleepUnix: > 0, sleepsTotal: 0 });
        Assert.False(RestedBuffManager.Instance!.IsActive || Input.IsHeldBack);
    }

    [Fact]
    public void Near_the_end_of_a_booking_the_panel_promises_only_what_will_be_slept()
    {
        using var stage = Stage.NewGame();
        MotelPlay.SetClock(1, 17, 25);
        stage.CheckIn();
        MotelPlay.SetClock(2, 2, 0);
        SleepPanelUI.Show(force: false);
        stage.Run(0.3);
        stage.Press(Key.Digit2);
        Assert.Equal(("05:00", 3), (Panel.wakeText.Text, Panel.hoursSlider.Max));
        var whyNotUntilNoon = $"<color=#{Theme.Warning.ToHex()}>{Loc.Get("sleep_max_booking_fmt", 4)}</color>";
        Assert.Equal($"{Loc.Get("sleep_info_need_fmt", 6)} · {whyNotUntilNoon}", Panel.infoText.Text);
        stage.Press(Key.Enter);
        stage.Press(Key.Escape);
        stage.WakeUp();
        Assert.Equal((5, false), (Clock.CurrentHour, RestedBuffManager.Instance!.IsActive));
        SleepPanelUI.Show(force: false);
        Assert.True(!Panel.IsOpen && stage.Sees(Loc.Get("sleep_booking_short")));
    }

    [Fact]
    public void Without_their_layouts_panel_and_overlay_are_plain_and_work()
    {
        using var stage = Stage.NewGame();
        Panel.Node.DestroyNow();
        SleepOverlayUI.Instance!.Node.DestroyNow();
        SleepPanelUI.Show(force: true);
        stage.Run(0.1);
        stage.Tap("Preset2");
        stage.Click(Panel.sleepButton.Node.Rect.ScreenArea.Centre);
        stage.Run(1);
        Assert.True(stage.Sees("Clock"));
        stage.WakeUp();
        Assert.Equal(18, Clock.CurrentHour);
    }

    [Fact]
    public void Without_a_flat_nobody_wakes_up_at_home()
    {
        using var stage = Stage.NewGame();
        stage.Restart(away: TimeSpan.FromDays(2));
        stage.Run(0.3);
        Assert.False(HomeSpawnController.Instance!.WokeUpAtHome || RestedBuffManager.Instance!.IsActive);
        HomeSpawnController.ShouldWakeUpAtHome(SaveManager.Instance!.CurrentData!, out var why);
        Assert.Equal("квартиры нет", why);
    }
}
