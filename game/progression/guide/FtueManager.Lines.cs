/*
 * Maps each step to its written task and its spoken lines, without any state. ApplyStepUI writes
 * the task, PlayStepCutscene hands the line of the shot to the camera, and SayStepLine speaks the
 * step's own line, or that of the shot when no shot was played. No step has both kinds, so neither
 * hides the other. A null means that nothing is said. For the shots it means more: a step without
 * such a line gets no shot at all, so adding one there also changes what the camera does.
 */
namespace Quarnby;

// What is written and said at each step.
public sealed partial class FtueManager
{
    /// <summary>
    /// LoadBarrels gives an empty text here because its task holds a count, which ShowBarrelsTask
    /// writes, such as 2/4. Handoff and Done need none, as ApplyStepUI hides the task before it
    /// would ask. The Russian text is the fallback for its key, so a change of wording has to reach
    /// the translations under that key as well.
    /// </summary>
    public static string GetTaskText(Step step) =>
        step switch
        {
            Step.WalkToPoint => Loc.GetOr("ftue6_task_walk", "Подойди к отметке"),
            Step.ToCar => Loc.GetOr("ftue5_task_to_car", "Садись в пикап"),
            Step.ToFuelStation => Loc.GetOr("ftue6_task_to_fuel", "Доедь до АЗС"),
            Step.Refuel => Loc.GetOr("ftue6_task_refuel", "Заправь машину"),
            Step.ToRig => Loc.GetOr("ftue6_task_to_rig", "Доедь до вышки"),
            Step.OpenRig => Loc.GetOr("ftue6_task_open_rig", "Открой панель вышки"),
            Step.BuyRigFuel => Loc.GetOr("ftue6_task_rig_fuel", "Купи топливо для вышки"),
            Step.StartRig => Loc.GetOr("ftue6_task_start_rig", "Запусти вышку"),
            Step.WaitBarrel => Loc.GetOr("ftue6_task_wait_barrel", "Дождись первой бочки"),
            Step.ToRefinery => Loc.GetOr("ftue6_task_to_refinery", "Доедь до НПЗ"),
            Step.Sell => Loc.GetOr("ftue6_task_sell", "Продай нефть"),
            _ => "",
        };

    /// <summary>Said when the step is shown.</summary>
    public static FtueLine? GetStepLine(Step step) =>
        step switch
        {
            Step.OpenRig => new("ftue6_sub_open_rig", "Выходи и открой панель вышки."),
            Step.WaitBarrel => new("ftue6_sub_wait_barrel", "Слышишь? Лучшая музыка на свете. Первая бочка на подходе."),
            Step.LoadBarrels => new("ftue6_sub_load", "Хватай бочку — и в кузов. Аккуратно, это деньги!"),
            _ => null,
        };

    /// <summary>The steps that have one begin with a camera shot.</summary>
    public static FtueLine? GetCutsceneLine(Step step) =>
        step switch
        {
            Step.ToCar => new("ftue6_cut_car", "Дядин старый пикап. Страшный, но на ходу. Садись!"),
            Step.ToFuelStation => new("ftue6_cut_fuel", "Ох, бак почти пустой! Сначала на заправку, амиго."),
            Step.ToRig => new("ftue6_cut_rig", "Вот она — твоя первая вышка. Пора её разбудить."),
            Step.ToRefinery => new("ftue6_cut_refinery", "А вот и НПЗ. Сдаёшь бочки — получаешь деньги. Поехали!"),
            _ => null,
        };

    /// <summary>Said once to a player who stays long on the step.</summary>
    public static FtueLine? GetHelpLine(Step step) =>
        step switch
        {
            Step.WalkToPoint => new("ftue6_help_walk", "Иди за маркером, амиго."),
            Step.ToCar => new("ftue6_help_to_car", "Подойди к двери и нажми «Сесть»."),
            Step.ToFuelStation => new("ftue6_help_to_fuel", "Езжай за маркером и встань у колонки."),
            Step.ToRig => new("ftue6_help_to_rig", "Езжай за маркером и встань у вышки."),
            Step.WaitBarrel => new("ftue6_help_wait_barrel", "Нефть не торопится, амиго. Бочка скоро будет."),
            Step.ToRefinery => new("ftue6_help_to_refinery", "Езжай за маркером и встань в зоне НПЗ."),
            Step.Sell => new("ftue6_help_sell", "Жми «Продать нефть», шеф. Пора получать."),
            _ => null,
        };
}
