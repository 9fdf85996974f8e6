namespace Quarnby;

/// <summary>
/// The core of the first-time guide: takes a new player once through the oil loop, from the first walk to the first sale. It waits
/// until the intro begins it or a save restores it. Others ask <see cref="FtueGates"/> what it holds back meanwhile.
/// </summary>
// After the save is applied, and before those who ask whether the guide is over.
[CallOrder(-90)]
public sealed partial class FtueManager : Manager<FtueManager>
{
    /// <summary>Saved by number.</summary>
    public enum Step
    {
        Intro = 0,
        WalkToPoint = 1,
        ToCar = 2,
        ToFuelStation = 3,
        Refuel = 4,
        ToRig = 5,
        OpenRig = 6,
        BuyRigFuel = 7,
        StartRig = 8,
        WaitBarrel = 9,
        LoadBarrels = 10,
        ToRefinery = 11,
        Sell = 12,
        Handoff = 13,
        Done = 14,
    }

    public const string PrefsCompletedOnce = "ftue.completedOnce";

    private const string PrefsFirstSaleMoney = "ftue.firstSaleMoney";
    private const float SaveAfterStepSeconds = 3;

    public static Signal OnStepChanged { get; } = new();

    /// <summary>After the missions have begun.</summary>
    public static Signal OnCoreCompleted { get; } = new();

    private Step _step;

    /// <summary>The highest step that was reached by a skip: nothing leads back below it.</summary>
    private Step _skipFloor;
    private bool _ftueStarted;
    private double _stepEnteredAt;
    private int _lastPopupDwellMs;

    public Step CurrentStep => _step;
    public bool IsFtueActive => _ftueStarted && _step != Step.Done;
    public bool IsCorePhaseActive => IsFtueActive;
    public bool IsCorePhaseCompleted => _step == Step.Done;
    public bool WantsRigPanelAutoClose => StepIn(Step.OpenRig, Step.LoadBarrels);

    private bool IsDriveStep => _step is Step.ToFuelStation or Step.ToRig or Step.ToRefinery;
    private int SecondsOnStep => _ftueStarted ? Maths.Round(Time.RealNow - _stepEnteredAt) : 0;

    protected override void Created()
    {
        Node.GetOrAdd<FtueVoice>();
        Node.GetOrAdd<FtueCutscene>();
        Node.GetOrAdd<FtueUiHints>();
        Node.GetOrAdd<FtueMissionGuide>();
        Node.GetOrAdd<FtueNeedHints>();
    }

    /// <summary>The notary doesn't remember that he has opened.</summary>
    protected override void Started() => RegistrationTrigger?.activateOnStart |= IsCorePhaseCompleted;

    public int GetCurrentStepIndex() => (int)_step;

    public bool IsFtueCompleted() => _step == Step.Done;

    /// <summary>Both included.</summary>
    public bool StepIn(Step from, Step to) => _step >= from && _step <= to;

    public bool CanRollBackTo(Step target) => target >= _skipFloor;

    /// <summary>Seconds for a barrel; −1 for the usual time.</summary>
    public float GetRigIntervalOverride(OilRigController? rig) =>
        rig is not null && StepIn(Step.OpenRig, Step.Sell) && rig == GetFtueRig() ? Cfg.ftueBarrelIntervalSeconds : -1;

    public FtueGates.RigPulse GetRigPanelPulse(OilRigController? rig) =>
        StepIn(Step.OpenRig, Step.StartRig) ? PulseThatStarts(rig) : FtueGates.RigPulse.None;

    public static FtueGates.RigPulse PulseThatStarts(OilRigController? rig) =>
        rig is { IsRunning: true } ? FtueGates.RigPulse.None
        : rig is not null && !rig.HasFuelForCycle ? FtueGates.RigPulse.BuyFuel
        : FtueGates.RigPulse.Start;

    /// <summary>A guide that has begun already only shows its step again.</summary>
    public void Begin()
    {
        if (_ftueStarted)
        {
            RefreshStepUI();
            return;
        }
        MarkBegun();
        (_elapsedFromSave, _skipFloor) = (0, Step.Intro);
        FindCar();
        LowerStartFuel();
        (_firstInputOrigin, _firstInputTracked) = (PlayerPosition, false);
        Advance(Step.WalkToPoint);
    }

    /// <summary>Without the invitation to the missions, and without a last word.</summary>
    public void SkipAll()
    {
        if (_step == Step.Done)
            return;
        MarkBegun();
        CloseAllPopupsAndCameras();
        FtueAnalytics.SkipAll(SecondsSinceStart);
        FtueNeedHints.Instance?.KnowWholeHud();
        CompleteCore(logComplete: true, showFinal: false, skippedAll: true);
    }

    public void SkipCurrentStep()
    {
        if (!IsFtueActive)
            return;
        FtueAnalytics.StepSkipped((int)_step, SecondsOnStep);
        CloseAllPopupsAndCameras();
        // What was not sold is not celebrated.
        Advance(_step >= Step.Sell ? Step.Done : _step + 1, skipped: true);
    }

    /// <summary>Every move, forward or back. Steps whose goal is met already are passed over.</summary>
    public void Advance(Step next, bool skipped = false)
    {
        var popupMs = _lastPopupDwellMs;
        _lastPopupDwellMs = 0;
        if (skipped && _skipFloor < next)
            _skipFloor = next;
        var reached = ResolveAlreadySatisfied(next);
        LogFunnel(reached, SecondsOnStep, skipped, popupMs);
        if (reached == next && reached > _step && reached < Step.Handoff && !skipped)
        {
            GameSfx.Play2D("ftue_step_done", 1, 0.3f);
            objectiveUI.Live?.FlashDone();
        }
        MoveTo(reached, fresh: true);
    }

    /// <summary>Finds the step at which the player really stands, and shows it without a camera shot.</summary>
    public void RefreshStepUI()
    {
        var resolved = ResolveAlreadySatisfied(_step);
        if (resolved == _step)
        {
            ApplyStepUI(_step, fresh: false, speak: true);
            return;
        }
        LogFunnel(resolved);
        MoveTo(resolved, fresh: false);
    }

    /// <param name="showFinal">The player is invited to choose a mission, and the mentor says so.</param>
    public void CompleteCore(bool logComplete, bool showFinal, bool skippedAll)
    {
        var hasSold = _step == Step.Handoff;
        (_step, _stepEnteredAt, _cutsceneActive) = (Step.Done, Time.RealNow, false);
        Unsubscribe();
        HideTaskAndMarker();
        FtueSubtitles.Instance?.SetBlocked(false);
        if (logComplete)
            FtueAnalytics.TutorialComplete(skippedAll, SecondsSinceStart);
        Prefs.Keep(PrefsCompletedOnce, 1);
        registrationTrigger.Live?.Activate();
        if (showFinal)
            MissionHudWidget.RequestMissionsInvite();
        SaveManager.Instance?.QuickSave();
        OnStepChanged.Raise();
        BeginMissions(letsPlayerChoose: showFinal);
        OnCoreCompleted.Raise();
        if (showFinal)
            StartFinalLine(hasSold);
    }

    private void MarkBegun()
    {
        if (_ftueStarted)
            return;
        _ftueStarted = true;
        _sessionStartAt = _stepEnteredAt = Time.RealNow;
        Subscribe();
    }

    /// <summary>With fuel in the pick-up and in the rig, nobody would learn to buy it.</summary>
    private void LowerStartFuel()
    {
        var fraction = Cfg.ftueStartFuelFraction;
        if (fraction is > 0 and < 1 && carFuelTank.Live is { } tank && tank.CurrentFuelLiters > (fraction * tank.MaxFuelLiters) + DryLiters)
            tank.SetFuelLiters(fraction * tank.MaxFuelLiters);
        GetFtueRig()?.DrainFuel();
    }

    private void MoveTo(Step step, bool fresh)
    {
        if (step == Step.Done)
            CompleteCore(logComplete: true, showFinal: true, skippedAll: false);
        else
            SetStep(step, fresh);
    }

    private void SetStep(Step step, bool fresh)
    {
        (_step, _stepEnteredAt) = (step, Time.RealNow);
        _watch = new();
        ApplyStepUI(step, fresh, speak: true);
        SaveManager.Instance?.RequestDeferredSave(SaveAfterStepSeconds);
        OnStepChanged.Raise();
    }

    /// <summary>The time on the step that is left goes with the first event, whichever step that is for.</summary>
    private void LogFunnel(Step reached, int secOnPrev = 0, bool skipped = false, int popupMs = 0)
    {
        if (reached < _step)
            FtueAnalytics.Rollback((int)_step, (int)reached);
        for (var passed = _step + 1; passed < reached; passed++)
        {
            FtueAnalytics.CoreStep((int)passed, secOnPrev, SecondsSinceStart, skipped, auto: true, popupMs);
            (secOnPrev, popupMs) = (0, 0);
        }
        FtueAnalytics.CoreStep((int)reached, secOnPrev, SecondsSinceStart, skipped && reached <= _step + 1, auto: false, popupMs);
    }

    private static void BeginMissions(bool letsPlayerChoose)
    {
        if (MissionManager.Instance is not { } missions)
        {
            Log.Warning("[FtueManager] MissionManager.Instance == null при завершении ядра!");
            return;
        }
        missions.OnFtueCompleted();
        if (letsPlayerChoose)
            missions.UntrackMission();
    }
}
