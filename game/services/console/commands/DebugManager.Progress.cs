/*
 * Moves the player through the guide, sets profession levels, and triggers talent and milestone
 * effects without the usual wait. Guide actions look up FtueManager in the scene on each call, go
 * through Found and log the result. Profession and talent rows call their managers directly and do
 * nothing when these are absent. Milestone triggers return whether they worked, and SayIfRefused
 * turns a refusal into a log line. The profession helpers share one array, so a shift or a reset
 * covers the same set.
 */
using static Quarnby.ProfessionType;

namespace Quarnby;

// The guide, professions, talents and their milestones.
public sealed partial class DebugManager
{
    private const string NoTalents = "TalentManager нет в сцене";

    /// <summary>
    /// The set that bulk changes run over. DebugProfessionStatus lists the same four by hand, so a
    /// new profession has to be added in both places.
    /// </summary>
    private static readonly ProfessionType[] Professions = [Oil, Mine, Wood, Farm];

    private DebugCommand[] GuideCommands() =>
        [
            new(Loc.Get("debug_next_step"), SkipFtueStep, Loc.Get("debug_next_step_desc"), GetCurrentFtueStep),
            new(Loc.Get("debug_complete_ftue"), CompleteFtue, Loc.Get("debug_complete_ftue_desc")),
            new(Loc.Get("debug_reset_ftue"), ResetFtue, Loc.Get("debug_reset_ftue_desc")),
        ];

    /// <summary>
    /// Two ways of advancing are offered here. The level rows set a level outright, which can also
    /// lower it: choosing 25 for a profession at 40 brings it down to 25. The experience row goes
    /// through AddExp with workExp set, so the gain is handled as work done in play. In the talent
    /// status, ActiveSetIndex counts from zero and is shown plus one, so index 0 reads as set 1.
    /// </summary>
    private static DebugCommand[] ProfessionCommands() =>
        [
            new(
                "+5 уровней каждой",
                static () => DebugShiftProfessions(5),
                "Поднимает все четыре профессии на 5 уровней",
                DebugProfessionStatus
            ),
            new(
                "Нефтяник → 25 (мастерские рецепты)",
                static () => DebugSetProfession(Oil, 25),
                "Уровень Нефтяника ровно 25 — гейт мастерских рецептов"
            ),
            new(
                "Нефтяник → 50 (легендарные)",
                static () => DebugSetProfession(Oil, 50),
                "Уровень Нефтяника ровно 50 — гейт легендарных рецептов"
            ),
            new(
                "+100 опыта Нефтянику",
                static () => ProfessionManager.Instance?.AddExp(Oil, 100, workExp: true),
                "Через AddExp — с множителем профессии и бонусом ExpGain, как в игре"
            ),
            new("Все → 100", static () => DebugSetAllProfessions(100), "Максимальный уровень всем профессиям"),
            new("Сбросить в 0", static () => DebugSetAllProfessions(0), "Опыт всех профессий в ноль (флаг засева ветерана не трогается)"),
            new(
                "Открыть окно талантов (древо)",
                TalentTreePanelUI.Open,
                "TalentTreePanelUI (префаб Resources/UI/TalentTreePanel; нет префаба — прежняя панель)",
                static () =>
                    TalentManager.Instance is { } talents
                        ? $"Вложено {talents.GetTotalSpent()}/{talents.TotalCap}, набор {talents.ActiveSetIndex + 1}"
                        : NoTalents
            ),
            new(
                "Открыть прежнюю панель талантов (список)",
                TalentPanelUI.Open,
                "TalentPanelUI (префаб Resources/UI/TalentPanel или кодовая сборка) — остаётся до приёмки древа"
            ),
            new(
                "Таланты: +1 бесплатное переобучение",
                static () => TalentManager.Instance?.DebugAddFreeRespec(),
                "Следующий сброс талантов — бесплатно"
            ),
            new(
                "Таланты: второй набор бесплатно",
                static () => TalentManager.Instance?.DebugGrantSecondSet(),
                "Выдаёт второй набор и снимает кулдаун переключения"
            ),
        ];

    /// <summary>
    /// Not static, unlike ProfessionCommands, because its first two actions call the instance
    /// method SayIfRefused. The crew row passes 3600 seconds, the hour promised in its label.
    /// </summary>
    private DebugCommand[] MilestoneCommands() =>
        [
            new(
                "Вехи: фонтан сейчас",
                () => SayIfRefused(TalentMilestoneRuntime.Instance?.TriggerFountain(), "Нет работающих вышек."),
                "«Фонтан» (Нефтяник 100): случайная работающая вышка ×3 на 60 с — без ожидания 10 минут и без выбора вехи"
            ),
            new(
                "Вехи: золотая жила сейчас",
                () => SayIfRefused(TalentMilestoneRuntime.Instance?.TriggerGoldVein(), "Нет целых жил в зонах с разрешением."),
                "«Золотая жила» (Шахтёр 100): подсветить случайную жилу — 3 пака и двойной шанс самородка"
            ),
            new(
                "Вехи: снять перезарядку взрыва",
                static () => TalentManager.Instance?.DebugResetBlastCooldown(),
                "«Взрывник» (Шахтёр 50): кнопка «Взорвать» снова готова",
                static () => TalentManager.Instance is { } talents ? $"Перезарядка: {talents.BlastCooldownRemainingSeconds} с" : NoTalents
            ),
            new(
                "Вехи: бригады +1 час",
                static () => TalentManager.Instance?.DebugShiftCrewTimers(3600),
                "«Артель» / «Бригада» (100): будто прошёл час — в течение 5 с на склад упадут паки (12 шт., ордера 1 за 5)"
            ),
        ];

    private void SkipFtueStep()
    {
        if (!Found(Scenes.Find<FtueManager>(), out var guide))
            return;
        guide.DebugSkipStep();
        // The step name is read after the skip, so the log shows the step the player has now
        // arrived at.
        Log("FTUE шаг пропущен. Текущий: " + guide.DebugGetCurrentStepName());
    }

    private void CompleteFtue()
    {
        if (!Found(Scenes.Find<FtueManager>(), out var guide))
            return;
        guide.DebugCompleteFtue();
        Log("FTUE завершён");
    }

    private void ResetFtue()
    {
        if (!Found(Scenes.Find<FtueManager>(), out var guide))
            return;
        guide.DebugResetFtue();
        Log("FTUE сброшен на начало");
    }

    private static void DebugSetProfession(ProfessionType type, int level) => ProfessionManager.Instance?.DebugSetLevel(type, level);

    /// <summary>
    /// Reads each profession's level and sets it to that plus delta, so differences between them
    /// are kept: levels 3, 0, 7 and 1 shifted by 5 become 8, 5, 12 and 6.
    /// </summary>
    private static void DebugShiftProfessions(int delta)
    {
        foreach (var type in Professions)
            ProfessionManager.Instance?.DebugSetLevel(type, ProfessionManager.Instance.GetLevel(type) + delta);
    }

    /// <summary>
    /// Gives all four the same level, which wipes out the differences that DebugShiftProfessions
    /// would keep.
    /// </summary>
    private static void DebugSetAllProfessions(int level)
    {
        foreach (var type in Professions)
            DebugSetProfession(type, level);
    }

    /// <summary>
    /// Takes three states. False is a refusal and logs the reason. True stays silent, and so does
    /// null, which the callers' ?. yields when no milestone runtime exists, because the reason
    /// given would then be wrong.
    /// </summary>
    private void SayIfRefused(bool? wasDone, string why)
    {
        if (wasDone == false)
            Log(why);
    }

    /// <summary>
    /// Uses the same scene search as the guide actions, so it shows NoValue exactly when they find
    /// no guide. The index is printed as the guide returns it, with nothing added.
    /// </summary>
    private static string GetCurrentFtueStep() =>
        Scenes.Find<FtueManager>() is { } guide
            ? $"{guide.DebugGetCurrentStepName()} ({guide.DebugGetCurrentStepIndex()}/{guide.DebugGetTotalSteps()})"
            : NoValue;

    private static string DebugProfessionStatus() =>
        ProfessionManager.Instance is { } all
            ? $"Нефт {all.GetLevel(Oil)} · Шахт {all.GetLevel(Mine)} · Лес {all.GetLevel(Wood)} · Ферм {all.GetLevel(Farm)}"
            : "ProfessionManager нет в сцене";
}
