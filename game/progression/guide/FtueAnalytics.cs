using static Quarnby.AnalyticsParam;

namespace Quarnby;

/// <summary>Reports the guide as a funnel. Each of its stations counts once a device, however often the player passes it.</summary>
public static class FtueAnalytics
{
    public const int Version = FtueManager.FtueVersion;
    public const string ReasonIdle = "idle",
        ReasonNeed = "need",
        ReasonError = "error";

    private const int FirstStageIndex = 21;
    private const string PropStep = "ftue_step",
        PropVersion = "ftue_version";
    private const string PrefsBeginLogged = "ftue.beginLogged",
        PrefsCompleteLogged = "ftue.completeLogged",
        PrefsFirstInputLogged = "ftue.firstInputLogged",
        PrefsCoreMask = "ftue.an6.core",
        PrefsStageMask = "ftue.an6.stage",
        PrefsMissionMask = "ftue.an6.mission";

    private static readonly string[] CoreEvents =
    [
        "ftue_00_intro",
        "ftue_01_walk",
        "ftue_02_to_car",
        "ftue_03_to_fuel",
        "ftue_04_refuel",
        "ftue_05_to_rig",
        "ftue_06_open_rig",
        "ftue_07_rig_fuel",
        "ftue_08_start_rig",
        "ftue_09_wait_barrel",
        "ftue_10_load_barrels",
        "ftue_11_to_refinery",
        "ftue_12_sell",
        "ftue_13_first_sale",
        "ftue_14_done",
    ];

    private static readonly string[] StageEvents =
    [
        "ftue_21_buy_truck",
        "ftue_22_enter_truck",
        "ftue_23_company",
        "ftue_24_office",
        "ftue_25_hire_driver",
        "ftue_26_assign_driver",
        "ftue_27_send_delivery",
        "ftue_28_wait_delivery",
        "ftue_29_take_contract",
        "ftue_30_gather_cargo",
        "ftue_31_deliver_contract",
        "ftue_32_hire_landman",
        "ftue_33_driver_vehicle",
    ];

    private static AnalyticsParam SecSinceLaunch => Of("sec_since_launch", Maths.Round(Time.SinceStart));

    public static string CoreEventName(int index) => CoreEvents.ElementAtOrDefault(index) ?? $"ftue_step_{index}";

    public static string? StageEventName(int stage) => StageEvents.ElementAtOrDefault(stage - FirstStageIndex);

    public static void IntroShown(bool returning)
    {
        AnalyticsManager.SetProperty(PropVersion, $"{Version}");
        Reach(CoreEventName(0), PrefsCoreMask, 0, SecSinceLaunch, Of("returning", returning));
    }

    public static void TutorialBegin()
    {
        if (MarkOnce(PrefsBeginLogged))
            Send("tutorial_begin", SecSinceLaunch);
    }

    public static void FirstInput()
    {
        if (MarkOnce(PrefsFirstInputLogged))
            AnalyticsManager.Track("ftue_first_input", SecSinceLaunch);
    }

    /// <param name="auto">The step was passed over, for its goal was met already.</param>
    public static void CoreStep(int step, int secPrevStep, int secSinceStart, bool skipped, bool auto, int popupMs) =>
        Reach(
            CoreEventName(step),
            PrefsCoreMask,
            step,
            Of("step_index", step),
            Of("sec_prev_step", secPrevStep),
            SinceStart(secSinceStart),
            Of("skipped", skipped),
            Of("auto", auto),
            Of("popup_ms", popupMs)
        );

    public static void SyncStepProperty(int step) => SetStepProperty(CoreEventName(step));

    public static void StepSkipped(int step, int secOnStep) =>
        Send("ftue_skip_step", Of("step_index", step), Of("step_id", NameOf(step)), Of("sec_on_step", secOnStep));

    public static void SkipAll(int secSinceStart)
    {
        AnalyticsManager.SetProperty(PropStep, "skip_all");
        Send("ftue_skip_all", SinceStart(secSinceStart));
    }

    public static void Rollback(int from, int to) => Send("ftue_rollback", Of("from_step", NameOf(from)), Of("to_step", NameOf(to)));

    public static void TutorialComplete(bool skippedAll, int secSinceStart)
    {
        if (MarkOnce(PrefsCompleteLogged))
            Send("tutorial_complete", Of("skipped", skippedAll), SinceStart(secSinceStart));
    }

    public static void GuideStage(int stage, int secPrevStage, string? missionId, int secSinceStart)
    {
        if (StageEventName(stage) is not { } name)
            return;
        Reach(
            name,
            PrefsStageMask,
            stage - FirstStageIndex,
            Of("step_index", stage),
            Of("mission_id", missionId),
            Of("sec_prev_step", secPrevStage),
            SinceStart(secSinceStart)
        );
    }

    public static void DayOneMissionDone(int index, string? missionId, int secSinceStart)
    {
        if (index >= 0 && !string.IsNullOrEmpty(missionId))
            Reach(missionId + "_done", PrefsMissionMask, index, Of("mission_id", missionId), SinceStart(secSinceStart));
    }

    public static void Hint(string hintId, string reason) =>
        AnalyticsManager.Track("ftue_hint", Of("hint_id", hintId), Of("reason", reason));

    public static void DebugResetOnceFlags() =>
        Array.ForEach(
            [PrefsBeginLogged, PrefsCompleteLogged, PrefsFirstInputLogged, PrefsCoreMask, PrefsStageMask, PrefsMissionMask],
            Prefs.Delete
        );

    private static string NameOf(int step) => ((FtueManager.Step)step).ToString();

    private static AnalyticsParam SinceStart(int seconds) => Of("sec_since_start", seconds);

    /// <summary>The property follows the player also where the event was sent before.</summary>
    private static void Reach(string station, string mask, int bit, params ReadOnlySpan<AnalyticsParam> values)
    {
        SetStepProperty(station);
        if (MarkOnce(mask, bit))
            Send(station, values);
    }

    private static void SetStepProperty(string station)
    {
        const string prefix = "ftue_";
        AnalyticsManager.SetProperty(PropStep, station.StartsWith(prefix, StringComparison.Ordinal) ? station[prefix.Length..] : station);
    }

    private static void Send(string name, params ReadOnlySpan<AnalyticsParam> values) =>
        AnalyticsManager.Track(name, [.. values, Of(PropVersion, Version)]);

    /// <summary>True the first time; always for a bit that the number has no room for.</summary>
    private static bool MarkOnce(string key, int bit = 0)
    {
        if (bit is < 0 or > 30)
            return true;
        var (marks, mark) = (Prefs.GetInt(key), 1 << bit);
        if ((marks & mark) != 0)
            return false;
        Prefs.SetInt(key, marks | mark);
        return true;
    }
}
