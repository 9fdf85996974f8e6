using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ReminderTests
{
    private static WindowNotifications Service => Scenes.Find<WindowNotifications>()!;

    [Fact]
    public void Leaving_plans_reminders_once_and_coming_back_takes_them_back()
    {
        using var stage = Stage.NewGame();
        GameBalanceConfig.Instance.dailyPushMaxPerDay = 0;
        Assert.Empty(Service.Scheduled);
        GameLoop.Pause(true);
        GameLoop.Pause(true);
        Assert.Equal(
            [(7001, OfflineIncomeManager.ComputeOfflineCapSeconds(7200) / 3600.0), (7002, 24), (7003, 72), (7004, 168)],
            Service.Scheduled.Select(n => (n.Id, (n.FireTime - stage.Now).TotalHours))
        );
        GameLoop.Pause(false);
        Assert.Empty(Service.Scheduled);

        NotificationManager.RemindersEnabled = false;
        GameLoop.Pause(true);
        Assert.Empty(Service.Scheduled);
    }

    [Fact]
    public void A_reminder_waits_a_minute_at_least_and_its_opening_is_told_once()
    {
        using var stage = Stage.NewGame();
        GameBalanceConfig.Instance.dailyPushMaxPerDay = 0;
        NotificationManager.Instance!.reactivationD1Hours = 0.001f;
        int OpeningsAfter(double secondsAway)
        {
            GameLoop.Pause(true);
            GameLoop.RunFrame(secondsAway);
            GameLoop.Pause(false);
            return stage.Lines.Count(static line => line.Contains("по пушу #7002 (d1)"));
        }

        Assert.Equal([0, 1, 1, 2], [OpeningsAfter(59), OpeningsAfter(61), OpeningsAfter(1), OpeningsAfter(61)]);
        Service.Failure = new InvalidOperationException("gone");
        OpeningsAfter(1);
        Assert.Contains("[NotificationManager] GetLastNotificationIntent: gone", stage.Lines);
    }

    [Theory]
    [InlineData(NotificationPermission.Allowed, "granted: True (Allowed)")]
    [InlineData(NotificationPermission.Denied, "granted: False (Denied)")]
    [InlineData(NotificationPermission.RequestPending, "ответа нет за 120 с")]
    public void Permission_is_asked_for_after_the_guide(NotificationPermission answer, string told)
    {
        using var run = new Run(withGame: true);
        var service = run.Scene.Add("Reminders").Add<WindowNotifications>(static s => s.Permission = NotificationPermission.NotRequested);
        service.Add<NotificationManager>(manager => manager.service = service);
        Run.Frames(20, 1);
        Assert.Equal(NotificationPermission.NotRequested, service.Permission);
        run.Scene.Add("Guide").Add<FtueManager>().SkipAll();
        Run.Frames(10, 1);
        Assert.Equal(NotificationPermission.RequestPending, service.Permission);
        service.Permission = answer;
        Run.Frames(125, 1);
        Assert.Single(run.Lines, line => line.Contains(told));
    }
}
