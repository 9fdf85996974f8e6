/*
 * Works out a delay for each kind of reminder and hands it to Plan, which schedules the reminder
 * or, if the delay is null, cancels it. ScheduleAll runs the planners one after another when the
 * game is paused or quits, and measures how long they take. The daily reward has to be planned
 * before the coming-back reminders, because its result decides whether the one-day reminder is
 * needed. As each reminder has a fixed id, planning again replaces the earlier one.
 */
namespace Quarnby;

// What the player is reminded of, and when. Whatever isn't due any more is taken back.
public sealed partial class NotificationManager
{
    private const int ScheduleBudgetMs = 100;
    private const int DealSlots = 2;
    private const long SecondsAnHour = 3600,
        ShortestDelaySeconds = 60;

    /// <summary>So that what was waited for is surely over when the player looks.</summary>
    private const long MarginSeconds = 5;

    public float idleReminderHours = 2;
    public bool enableReactivation = true;
    public float reactivationD1Hours = 24,
        reactivationD3Hours = 72,
        reactivationD7Hours = 168;

    private void ScheduleAll()
    {
        if (!enablePush || !RemindersEnabled)
            return;
        var start = Time.SinceStart;
        PlanIdleIncome();
        PlanDeals();
        PlanLootCrate();
        PlanResearch();
        var coversNextDay = PlanDailyReward();
        PlanComingBack(coversNextDay);
        // The clock counts in seconds, hence the factor: 0.15 s become 150 ms, which is over the
        // budget and gives a warning.
        if ((Time.SinceStart - start) * 1000 is > ScheduleBudgetMs and var milliseconds)
            Log.Warning(
                $"[NotificationManager] Планирование заняло {milliseconds:0} мс "
                    + $"(бюджет {ScheduleBudgetMs}) — риск ANR на уничтожении surface"
            );
        Tell("Notifications scheduled");
    }

    private void PlanIdleIncome()
    {
        // The default of 2 hours asks for 7200 seconds. A cap below one second cancels the
        // reminder.
        var cap = OfflineIncomeManager.ComputeOfflineCapSeconds(InSeconds(idleReminderHours));
        Plan(
            ID_IDLE,
            cap < 1 ? null : cap,
            Loc.GetOr("notif_idle_title", "Нефть ждёт!"),
            Loc.GetOr("notif_idle_body", "Твои вышки качают нефть. Возвращайся и забери доход!")
        );
    }

    private void PlanDeals()
    {
        // The slots take ids 7010 and 7011. A deal that already waits to be claimed, has no time
        // left or doesn't exist yields null, which cancels the slot's reminder.
        for (var slot = 0; slot < DealSlots; slot++)
            Plan(
                ID_DEAL_BASE + slot,
                MarketDealManager.Instance?.GetDeal(slot) is { IsWaitingClaim: false } deal ? After(deal.RemainingSeconds) : null,
                Loc.GetOr("notif_deal_title", "Переговоры завершены!"),
                Loc.GetOr("notif_deal_body", "Менеджер закрыл сделку на рынке. Загляни за результатом!")
            );
    }

    private void PlanLootCrate() =>
        Plan(
            ID_LOOT_CRATE,
            After(LootManager.Instance?.GetUnlockingCrateRemainingSeconds()),
            Loc.GetOr("notif_loot_crate_title", "Ящик вскрыт!"),
            Loc.GetOr("notif_loot_crate_body", "Бесплатный ящик из порта готов. Открой и забери дроп!")
        );

    private void PlanResearch()
    {
        // The lab may be missing; then the time is null, the reminder is cancelled and the empty
        // title is not shown.
        var lab = ResearchLabManager.Instance;
        Plan(
            ID_RESEARCH,
            After(lab?.PipelineRemainingSeconds),
            Loc.GetOr("notif_research_title", "Исследование завершено!"),
            Loc.GetOr("notif_research_body", "Учёный закончил «{0}». Лаборатория свободна — загляни!", lab?.PipelineLastTitle ?? "")
        );
    }

    /// <returns>Whether one of the two comes tomorrow.</returns>
    private bool PlanDailyReward()
    {
        var now = GameClock.UtcNowUnix;
        // The plan's own flags decide about each reminder, not hasPlan, so one that is no longer
        // wanted is cancelled. A moment already past gives a negative delay, which Plan raises to
        // the shortest one.
        var hasPlan = DailyRewardPushPlanner.TryBuild(now, out var plan);
        Plan(ID_DAILY_READY, plan.HasReady ? plan.ReadyAtUnix - now : null, plan.ReadyTitle, plan.ReadyBody);
        Plan(ID_DAILY_STREAK, plan.HasStreak ? plan.StreakAtUnix - now : null, plan.StreakTitle, plan.StreakBody);
        DailyRewardPushPlanner.NoteScheduled(plan, now);
        return hasPlan && DailyRewardPushPlanner.CoversNextDay(plan, now);
    }

    /// <summary>
    /// Only the one-day reminder gives way to the daily reward, so the player isn't called twice
    /// that day; the later two depend on enableReactivation alone.
    /// </summary>
    private void PlanComingBack(bool isNextDayCovered)
    {
        Plan(
            ID_D1,
            enableReactivation && !isNextDayCovered ? InSeconds(reactivationD1Hours) : null,
            Loc.GetOr("notif_d1_title", "Босс, мы скучаем"),
            Loc.GetOr("notif_d1_body", "Твоя нефтяная империя простаивает. Загляни на пару минут!")
        );
        Plan(
            ID_D3,
            enableReactivation ? InSeconds(reactivationD3Hours) : null,
            Loc.GetOr("notif_d3_title", "Конкуренты не дремлют"),
            Loc.GetOr("notif_d3_body", "Пока тебя нет, рынок меняется. Вернись и обгони соперников!")
        );
        Plan(
            ID_D7,
            enableReactivation ? InSeconds(reactivationD7Hours) : null,
            Loc.GetOr("notif_d7_title", "Бонус за возвращение"),
            Loc.GetOr("notif_d7_body", "Возвращайся в Quarnby — тебя ждёт ежедневная награда!")
        );
    }

    /// <summary>
    /// Fractions of an hour count, fractions of a second are cut off: 0.5 hours are 1800 seconds.
    /// </summary>
    private static long InSeconds(float hours) => (long)(hours * SecondsAnHour);

    /// <summary>
    /// Null and zero both fail the comparison and give null; 100 seconds become 105.
    /// </summary>
    private static long? After(long? remainingSeconds) => remainingSeconds > 0 ? remainingSeconds + MarginSeconds : null;

    /// <summary>
    /// Null means "not due", which is different from a short delay: 25 seconds are raised to 60,
    /// null withdraws the reminder.
    /// </summary>
    private void Plan(int id, long? seconds, string title, string body)
    {
        if (seconds is { } delay)
            Schedule(id, title, body, TimeSpan.FromSeconds(Math.Max(delay, ShortestDelaySeconds)));
        else
            CancelScheduled(id);
    }

    private void Schedule(int id, string title, string body, TimeSpan delay)
    {
        // The same delay goes into the fire time and the key, so the key names the second at which
        // the reminder is due.
        service.Schedule(new(id, AndroidChannelId, title, body, Time.DeviceClock() + delay, MakeOpenKey(id, delay)));
        Tell($"Scheduled #{id} '{title}' in {delay.TotalHours:F1}h");
    }

    private void CancelScheduled(int id) => service.Cancel(id);
}
