/*
 * Puts a step on the screen. ApplyStepUI is the way in: a fresh step with a shot plays that first,
 * and EndStepCutscene then calls it again to write the task, set the marker and speak. At Handoff
 * it waits for the sale panel to close and opens the celebration, whose end moves the guide on to
 * Done. Waits and callbacks outlive the step that began them, so they compare _step before they
 * act. CloseAllPopupsAndCameras clears shot, window and speech at once.
 */
namespace Quarnby;

// What a step shows: its task, the marker, a camera shot, and at the end the celebration.
public sealed partial class FtueManager
{
    /// <summary>
    /// Upper limits, so that a panel left open delays the celebration and the last line but can't
    /// hold them back for ever.
    /// </summary>
    private const double CelebrationWaitSeconds = 6,
        FinalLineWaitSeconds = 30;

    private (int Have, int Need)? _shownBarrels;
    private bool _cutsceneActive;
    private Routine? _celebrationCo,
        _finalLineCo;

    public string CurrentTaskText { get; private set; } = "";

    /// <param name="fresh">The step has just begun: its camera shot, if it has one, comes first.</param>
    private void ApplyStepUI(Step step, bool fresh, bool speak, bool afterCutscene = false)
    {
        // The shot's end comes back here with fresh false; with true it would play over and over.
        if (fresh && PlayStepCutscene(step))
            return;
        if (step >= Step.Handoff)
        {
            HideTaskAndMarker();
            if (step == Step.Handoff)
                StartSaleCelebration();
            return;
        }
        if (step == Step.LoadBarrels)
        {
            // Forgetting the last count makes the next one be written even if it is the same, say
            // 0 of 4 again, since another task may have stood there meanwhile.
            _shownBarrels = null;
            RunBarrelsStep();
        }
        else
        {
            Task(GetTaskText(step));
            ShowStepMarker(step);
        }
        // If the guide has moved on by now, this step's line would come too late.
        if (speak && _step == step)
            SayStepLine(step, afterCutscene);
    }

    private void ShowAgain()
    {
        // Showing Handoff again would start the celebration anew.
        if (!IsWatching || _step == Step.Handoff)
            return;
        _watch.IsDriveOnFoot = false;
        ApplyStepUI(_step, fresh: false, speak: false);
    }

    private void Task(string text)
    {
        CurrentTaskText = text;
        objectiveUI.Live?.SetTask(text);
    }

    private void ShowBarrelsTask(int have, int need)
    {
        // Writes only on a change: 1 of 4 reported twice sets the text once.
        if (_shownBarrels == (have, need))
            return;
        _shownBarrels = (have, need);
        Task(Loc.GetOr("ftue5_task_barrels", "Загрузи бочки в кузов ({0}/{1})", have, need));
    }

    private void HideTaskAndMarker()
    {
        objectiveUI.Live?.Hide();
        HideMarkerSafe();
    }

    /// <summary>A step that is shown without its shot still says what the shot would have said.</summary>
    private void SayStepLine(Step step, bool afterCutscene)
    {
        // With the rig stalled and no barrel about, the lines of WaitBarrel and LoadBarrels would
        // speak of one that isn't there.
        if (LacksBarrels(step))
            return;
        if ((GetStepLine(step) ?? (afterCutscene ? null : GetCutsceneLine(step))) is not { } line)
            return;
        // The subtitles learn of an open panel before the line reaches them.
        FtueSubtitles.Instance?.SetBlocked(IsGameplayPanelOpen);
        line.Speak();
    }

    /// <summary>
    /// IsStranded measures its distance to this target as well, so a change here also changes when
    /// a dry tank counts. A null means never stranded.
    /// </summary>
    private Node? MarkerTargetOf(Step step) =>
        step switch
        {
            Step.WalkToPoint => WalkPoint,
            Step.ToCar => PlayerVehicle,
            Step.ToFuelStation or Step.Refuel => fuelStationPoint.Live,
            Step.ToRig => RigPoint,
            >= Step.OpenRig and <= Step.WaitBarrel => RigTarget,
            Step.ToRefinery or Step.Sell => refineryPoint.Live,
            _ => null,
        };

    private bool IsPanelOfStepOpen(Step step) =>
        step switch
        {
            Step.Refuel => IsFuelPanelOpen,
            >= Step.OpenRig and <= Step.StartRig => IsRigPanelOpen,
            Step.Sell => IsSalePanelOpen,
            _ => false,
        };

    private void ShowStepMarker(Step step)
    {
        // Whoever has the step's panel open is already where the marker would lead.
        if (IsPanelOfStepOpen(step))
            HideMarkerSafe();
        else if (step != Step.Intro)
            ShowMarkerSafe(MarkerTargetOf(step));
    }

    /// <summary>A marker that points there already doesn't ping again.</summary>
    private void EnsureMarker(Node? target)
    {
        if (target is not null && FtueTargetMarker.Instance?.GetCurrentTarget() != target)
            ShowMarkerSafe(target);
    }

    private void ShowMarkerSafe(Node? target)
    {
        // A missing target is only logged; the marker stays as it was.
        if (target is null)
            Log.Warning($"[FtueManager] ShowMarkerSafe: target is null for step {_step}");
        else if (Player is { } own)
            FtueTargetMarker.Instance?.Show(target, own);
    }

    private static void HideMarkerSafe() => FtueTargetMarker.Instance?.Hide();

    private bool PlayStepCutscene(Step step)
    {
        if (FtueCutscene.Instance is not { } cutscene || GetCutsceneLine(step) is not { } line)
            return false;
        HideTaskAndMarker();
        // When Play returns false, the caller goes on and shows the step without a shot, which
        // brings back the task and marker hidden above.
        return _cutsceneActive = cutscene.Play(ShotOf(step), line.Id, line.Fallback, dwellMs => EndStepCutscene(step, dwellMs));
    }

    /// <summary>
    /// Only steps with a line in GetCutsceneLine get here, so the last case stands for ToRefinery.
    /// A new step with a shot needs its own case, or it would show the refinery.
    /// </summary>
    private FtueCutscene.Shot ShotOf(Step step) =>
        step switch
        {
            Step.ToCar => new(carIntroCamId, PlayerVehicle, PlayerVehicle, cut: false),
            Step.ToFuelStation => new(fuelStationCamId, null, fuelStationPoint, cutsceneHardCut),
            Step.ToRig => new(rigCamId, null, RigTarget, cutsceneHardCut),
            _ => new(refineryCamId, null, refineryPoint, cutsceneHardCut),
        };

    private void EndStepCutscene(Step step, int dwellMs)
    {
        (_cutsceneActive, _lastPopupDwellMs) = (false, dwellMs);
        // The time spent watching doesn't count as idling on the step.
        _watch.IdleTimer = _watch.DriveCheckTimer = 0;
        if (_step == step)
            ApplyStepUI(step, fresh: false, speak: true, afterCutscene: true);
    }

    private void StartSaleCelebration()
    {
        // Two waits at once could open the window twice.
        _celebrationCo?.Stop();
        _celebrationCo = Run(CelebrateAfterSalePanel());
    }

    private IEnumerator<Wait> CelebrateAfterSalePanel()
    {
        var latest = Time.RealNow + CelebrationWaitSeconds;
        // Goes on when the sale panel closes, or after 6 seconds even if it is still open.
        yield return Wait.Until(() => !IsSalePanelOpen || Time.RealNow >= latest);
        if (_step == Step.Handoff)
            ShowSaleCelebration();
    }

    private void ShowSaleCelebration()
    {
        if (Popup is not { } window)
        {
            // With no window there is no button to press, so the guide moves on itself instead of
            // staying at Handoff.
            Advance(Step.Done);
            return;
        }
        var openedAt = Time.RealNow;
        FtueSubtitles.StopAll();
        if (holdBrakeDuringPopup)
            FtueBrakeHold.Hold();
        GameSfx.Play2D("ftue_complete");
        // When no amount is held from the last sale, the one stored in Prefs is shown. The
        // callback keeps openedAt, from which the time on screen is reckoned.
        window.ShowCelebration(
            Loc.GetOr("ftue5_sale_title", "Первая продажа!"),
            _lastSaleMoney > 0 ? _lastSaleMoney : Prefs.GetInt(PrefsFirstSaleMoney),
            Loc.GetOr("ftue5_sale_body", "Нефть продана — деньги на счету."),
            nextGoal: null,
            Loc.GetOr("ftue5_btn_next", "Дальше"),
            () => EndSaleCelebration(openedAt)
        );
    }

    private void EndSaleCelebration(double openedAt)
    {
        // In milliseconds: a window open for 2.5 seconds gives 2500. The shots report into the
        // same field.
        _lastPopupDwellMs = Maths.Round((Time.RealNow - openedAt) * 1000);
        // Released whatever the step is now, so the brake can't stay held after the window.
        FtueBrakeHold.Release();
        if (_step == Step.Handoff)
            Advance(Step.Done);
    }

    private void StartFinalLine(bool hasSold)
    {
        _finalLineCo?.Stop();
        _finalLineCo = Run(SayFinalLine(hasSold));
    }

    private IEnumerator<Wait> SayFinalLine(bool hasSold)
    {
        var latest = Time.RealNow + FinalLineWaitSeconds;
        // Looks four times a second whether the panels are closed, for 30 seconds at most.
        while (IsGameplayPanelOpen && Time.RealNow < latest)
            yield return Wait.RealSeconds(0.25f);
        FtueLine line = hasSold
            ? new("ftue6_sub_final", "Вот это дело! Немного, зато честный труд. Задания — справа вверху.")
            : new("ftue_sub_skipped", "Вижу, дело ты знаешь, шеф. Задания — справа вверху.");
        line.Speak();
        // Who has found the missions needn't be told where they are, least of all across the button that tracks one.
        yield return Wait.Until(() => !IsSaid(line) || MissionJournalPanelUI.Instance is { IsOpen: true });
        // Another line may have taken over during the wait; only this one may be cut off.
        if (IsSaid(line))
            FtueSubtitles.StopAll();

        static bool IsSaid(FtueLine line) => FtueSubtitles.Instance?.CurrentLineId == line.Id;
    }

    private void CloseAllPopupsAndCameras()
    {
        FtueCutscene.Instance?.Cancel();
        _cutsceneActive = false;
        // A wait still running could open the window again after it was closed here, if the step
        // is still Handoff.
        _celebrationCo?.Stop();
        Popup?.ForceClose();
        FtueBrakeHold.Release();
        FtueSubtitles.StopAll();
        FtueStepCamDirector.Instance?.ReturnToDefault(cutInstant: true);
        // The check holds only for a live panel, so the field can't be null here.
        if (IsRigPanelOpen)
            rigPanelUI!.Close();
    }
}
