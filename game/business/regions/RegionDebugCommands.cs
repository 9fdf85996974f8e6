/*
 * Puts commands for testing the regional goal into the debug console. On start it polls until both
 * the console and the goal exist, registers the whole list once and then disables itself; with the
 * goal switched off it disables itself at once. The commands hold the goal they were made with and
 * go through its own methods, so the conditions those check apply here too.
 */
namespace Quarnby;

public sealed class RegionDebugCommands : Component
{
    private const string Category = "Регион";
    private const float RetryInterval = 0.5f,
        MaxWaitTime = 15;

    protected override void Started()
    {
        if (RegionProgressManager.IsEnabled)
            Run(RegisterSteps());
        else
            IsEnabled = false;
    }

    private IEnumerator<Wait> RegisterSteps()
    {
        // TryRegister stands first in the condition, so nothing is waited for when both managers
        // are ready. With waited at 0, 0.5 and so on up to 15, there are at most 31 attempts and
        // 30 pauses.
        for (var waited = 0f; !TryRegister() && waited < MaxWaitTime; waited += RetryInterval)
            yield return Wait.RealSeconds(RetryInterval);
        // Reached after success and after giving up alike.
        IsEnabled = false;
    }

    private static bool TryRegister()
    {
        // Both are needed before the first command goes in, so a failed attempt leaves no partial
        // list behind and can be repeated without duplicates.
        if (DebugManager.Instance is not { } console || RegionProgressManager.Instance is not { } goal)
            return false;
        foreach (var command in Commands(goal))
            console.RegisterCommand(Category, command);
        Log.Info("[RegionDebugCommands] Команды дебаг-категории 'Регион' зарегистрированы");
        return true;
    }

    /// <summary>
    /// The status lambdas read the goal when they are called, not when they are registered. Tier
    /// commands pass an index from 0 to 3 and the region supplies the threshold; the percentages in
    /// the labels are plain text and don't follow a change of the tiers.
    /// </summary>
    private static DebugManager.DebugCommand[] Commands(RegionProgressManager goal) =>
        [
            new(
                "+1 000 бар (вы)",
                () => goal.AddPlayerBarrels(1000),
                "Добавить 1000 баррелей в личный вклад",
                () => $"Вклад: {goal.PlayerContribution} | Регион: {goal.CurrentBarrels}/{goal.GoalBarrels}"
            ),
            new("+10 000 бар (вы)", () => goal.AddPlayerBarrels(10_000), "Добавить 10K баррелей в личный вклад"),
            new("+100 000 бар (другие)", () => goal.AddOtherPlayersBarrels(100_000), "Добавить 100K баррелей в общий пул через ботов"),
            new(
                "Активировать цикл",
                goal.Debug_ForceStartFirstCycle,
                "Принудительный старт первого цикла (если FTUE ещё не пройден)",
                () => goal.HasActiveCycle ? $"Цикл #{goal.CycleId} (фаза {goal.Phase})" : "Цикл не активен"
            ),
            new("Триггер тира I (25%)", () => goal.Debug_ForceTier(0), "Догнать прогресс до 25% — сработает первый тир"),
            new("Триггер тира II (50%)", () => goal.Debug_ForceTier(1), "Догнать прогресс до 50%"),
            new("Триггер тира III (75%)", () => goal.Debug_ForceTier(2), "Догнать прогресс до 75%"),
            new("Триггер тира IV (100%)", () => goal.Debug_ForceTier(3), "Догнать прогресс до 100% — закроет цикл"),
            new(
                "Пропустить таймер фазы",
                goal.Debug_SkipPhaseTimer,
                "Мгновенно завершить текущую таймированную фазу (payout/cooldown)",
                () => $"Фаза: {PhaseLabel(goal.Phase)} | До конца: {goal.PhaseSecondsRemaining}с"
            ),
            new("Сбросить цикл", goal.Debug_ResetCycle, "Стартовать новый цикл с обнулением прогресса"),
            new(
                "Очистить inbox",
                goal.Debug_ClearInbox,
                "Стереть все накопленные награды (для тестов)",
                () => $"Inbox: {goal.UnclaimedRewardsCount} непрочитанных"
            ),
            new(
                "Выдать все награды",
                () => Log.Info($"[RegionDebug] Claimed {goal.ClaimAllRewards()} rewards"),
                "Забрать все непрочитанные награды (деньги/слитки/XP)"
            ),
        ];

    /// <summary>
    /// Only for the status text; an unknown number shows as a question mark instead of throwing.
    /// </summary>
    private static string PhaseLabel(int phase) =>
        phase switch
        {
            RegionPhase.Extraction => "extraction",
            RegionPhase.Payout => "payout",
            RegionPhase.Cooldown => "cooldown",
            _ => "?",
        };
}
