/*
 * Moves the guide from step to step as the player makes progress. Frame tests places and the car
 * directly and runs PollStep and the help lines on a timer, while the handlers joined in Subscribe
 * react to rig, fuel, barrel and sale events. Both ways end in Advance, which may change _step
 * and, through SetStep, clears _watch. A step can therefore change in the middle of a frame, so
 * Frame tests the state again after a call that may advance. Subscribe runs when the guide is
 * marked as begun, Unsubscribe when it completes.
 */
namespace Quarnby;

// How the guide learns of progress: by events where there are some, and else by asking.
public sealed partial class FtueManager
{
    private const float PollInterval = 0.5f,
        DriveCheckInterval = 0.25f,
        IdleRetrySeconds = 2,
        FirstInputMeters = 1.5f;

    /// <summary>Begins anew with each step.</summary>
    private struct Watch
    {
        public float PollTimer,
            DriveCheckTimer,
            IdleTimer;
        public bool IdleHintShown,
            WayOutTold;
        /// <summary>
        /// IsDriveOnFoot records that the return task is on screen, ReturnCarLinePending that its
        /// spoken line still waits for the mentor to fall silent.
        /// </summary>
        public bool IsDriveOnFoot,
            ReturnCarLinePending;
    }

    private Subscriptions? _hooks;
    private Watch _watch;
    private bool _firstInputTracked;
    private Vector3 _firstInputOrigin;
    private int _lastSaleMoney;

    private static bool IsMentorSpeaking => FtueSubtitles.Instance is { IsSpeaking: true };

    private bool IsWatching => IsFtueActive && !_cutsceneActive;

    protected override void Frame()
    {
        if (!IsFtueActive || Player is null)
            return;
        FindCar();
        // Stands before the cutscene test, so the distance is measured during a cutscene too.
        TrackFirstInput();
        if (_cutsceneActive)
            return;
        if (IsDriveStep && IsDue(ref _watch.DriveCheckTimer, DriveCheckInterval))
            CheckDriveOnFoot();
        if (IsAtGoal())
            Advance(_step + 1);
        // Advance may just have completed the guide or begun a cutscene, hence the second test. A
        // new step starts with PollTimer at zero, so its first poll comes about half a second
        // later.
        if (!IsWatching || !IsDue(ref _watch.PollTimer, PollInterval))
            return;
        PollStep();
        if (!IsWatching)
            return;
        FtueSubtitles.Instance?.SetBlocked(IsGameplayPanelOpen);
        if (IsStranded)
            TellWayOut();
        else
            HelpWhenIdle();
    }

    /// <summary>
    /// The overshoot is dropped, which makes the interval a minimum: with 0.25 and frames of 0.1
    /// the timer reads 0.1, 0.2, 0.3, then fires and restarts from 0.
    /// </summary>
    private static bool IsDue(ref float timer, float interval)
    {
        if ((timer += Time.Delta) < interval)
            return false;
        timer = 0;
        return true;
    }

    private void TrackFirstInput()
    {
        if (_firstInputTracked || Vector3.Distance(PlayerPosition, _firstInputOrigin) < FirstInputMeters)
            return;
        _firstInputTracked = true;
        FtueAnalytics.FirstInput();
    }

    /// <summary>
    /// Frame answers true with _step + 1, so a step may be listed here only if its successor by
    /// number is also the next in play. Near ToRig, either the rig or the marker's target counts.
    /// </summary>
    private bool IsAtGoal() =>
        _step switch
        {
            Step.WalkToPoint => HasWalked,
            Step.ToCar => IsInVehicle,
            // Also from behind or beside it, where he is told to get out.
            Step.ToRig when IsNear(RigTarget, arriveRadiusDrive) => true,
            _ => IsDriveStep && IsNear(MarkerTargetOf(_step), arriveRadiusDrive),
        };

    private void PollStep()
    {
        if (StepFoundByPolling() is { } next)
            Advance(next);
        else if (_step == Step.LoadBarrels)
            RunBarrelsStep();
        else if (IsPanelOfStepOpen(_step))
            HideMarkerSafe();
        else if (!IsDriveStep)
            EnsureMarker(MarkerTargetOf(_step));
    }

    /// <summary>
    /// The first arm that fits wins, so order matters: in OpenRig with the rig running and its
    /// panel open the answer is WaitBarrel, not BuyRigFuel. In WaitBarrel an existing barrel
    /// outranks a rig that must be restarted. Some answers lead back, as from Sell to LoadBarrels.
    /// </summary>
    private Step? StepFoundByPolling() =>
        _step switch
        {
            Step.ToFuelStation when IsFuelPanelOpen => Step.Refuel,
            >= Step.OpenRig and <= Step.StartRig when IsRigRunning => Step.WaitBarrel,
            Step.OpenRig when IsRigPanelOpen => Step.BuyRigFuel,
            Step.BuyRigFuel when RigHasFuel => Step.StartRig,
            Step.WaitBarrel when FirstBarrelExists => Step.LoadBarrels,
            Step.WaitBarrel when MustRestartRig => Step.OpenRig,
            // A sale empties the bed too, before it is announced.
            Step.ToRefinery or Step.Sell when !IsSalePanelOpen && MustLoadAgain => Step.LoadBarrels,
            _ => null,
        };

    /// <summary>
    /// Called by the poll and by each loaded barrel. Enough barrels are tested first, so with 4 of
    /// 4 on board the guide goes on even if the rig has stopped; with 3 of 4 it may lead back to
    /// OpenRig.
    /// </summary>
    private void RunBarrelsStep()
    {
        var (have, need) = (CrudeOnBoard, RequiredBarrels);
        if (have >= need)
            Advance(Step.ToRefinery);
        else if (MustRestartRig)
            Advance(Step.OpenRig);
        else
        {
            ShowBarrelsTask(have, need);
            EnsureMarker(CarriesBarrel ? PlayerVehicle : NearestBarrel ?? RigTarget);
        }
    }

    private void CheckDriveOnFoot()
    {
        if (IsInVehicle)
        {
            // The task text was replaced when the player got out, so the step's own display is put
            // back, without speech.
            if (_watch.IsDriveOnFoot)
                ApplyStepUI(_step, fresh: false, speak: false);
            _watch.IsDriveOnFoot = _watch.ReturnCarLinePending = false;
            return;
        }
        if (!_watch.IsDriveOnFoot)
        {
            _watch.IsDriveOnFoot = _watch.ReturnCarLinePending = true;
            Task(Loc.GetOr("ftue5_task_return_to_car", "Вернись в машину"));
            ShowMarkerSafe(PlayerVehicle);
        }
        if (!_watch.ReturnCarLinePending || IsMentorSpeaking)
            return;
        _watch.ReturnCarLinePending = false;
        FtueSubtitles.Speak("ftue6_sub_return_car", "Садись в пикап, амиго.");
    }

    private void TellWayOut()
    {
        if (_watch.WayOutTold || IsMentorSpeaking)
            return;
        _watch.WayOutTold = true;
        FtueSubtitles.Speak("ftue_help_dry", "Бак сухой, амиго. Пропусти оставшиеся шаги — и на заправке тебе продадут канистру.");
        FtueAnalytics.Hint($"core_{_step}", FtueAnalytics.ReasonError);
    }

    private void HelpWhenIdle()
    {
        // Runs once per poll, not per frame, so it adds PollInterval instead of the frame time.
        if (_watch.IdleHintShown || (_watch.IdleTimer += PollInterval) < Cfg.ftueIdleHintSeconds)
            return;
        if (IsMentorSpeaking)
        {
            // Sets the timer back by 2 seconds, so the hint is tried again after about four polls
            // of 0.5 instead of talking over the mentor.
            _watch.IdleTimer = Cfg.ftueIdleHintSeconds - IdleRetrySeconds;
            return;
        }
        // Set before the line is looked up, so a step without one is not asked again at the next
        // poll.
        _watch.IdleHintShown = true;
        if (LacksBarrels(_step) || GetHelpLine(_step) is not { } line)
            return;
        line.Speak();
        FtueAnalytics.Hint($"core_{_step}", FtueAnalytics.ReasonIdle);
    }

    private void Subscribe()
    {
        // Leaving first keeps a second call from joining the handlers twice.
        Unsubscribe();
        var hooks = _hooks ??= NewSubscriptions();
        rigPanelUI = rigPanelUI.Live ?? Scenes.Find<OilRigPanelUI>(evenInactive: true);
        hooks.Listen(rigPanelUI?.OnOpened, RigPanelOpened);
        hooks.Listen(rigPanelUI?.OnClosed, RigPanelClosed);
        hooks.Listen(rigPanelUI?.OnFuelPurchased, OnRigFuelPurchased);
        hooks.Listen(OilRigController.OnProductionStarted, OnRigProductionStarted);
        hooks.Listen(OilRigController.OnBarrelExtracted, OnRigBarrelExtracted);
        // The zones' event of this name is the same one.
        hooks.Listen(FuelStationPanelUI.OnRefueled, OnCarRefueled);
        hooks.Listen(OilBarrel.OnLoadedToVehicle, OnBarrelLoaded);
        hooks.Listen(OilRefineryTerminal.OnSold, OnRefinerySold);
        hooks.Listen(LocalizationManager.OnLanguageChanged, ShowAgain);
    }

    private void Unsubscribe() => _hooks?.LeaveAll();

    /// <summary>
    /// Opening the panel counts as arrival, so ToRig and OpenRig both go to BuyRigFuel. In the two
    /// later steps it just hides the marker, which RigPanelClosed shows again.
    /// </summary>
    private void RigPanelOpened(OilRigController? rig)
    {
        if (!StepIn(Step.ToRig, Step.StartRig) || _cutsceneActive)
            return;
        _currentRig = rig ?? _currentRig;
        HideMarkerSafe();
        if (_step <= Step.OpenRig)
            Advance(Step.BuyRigFuel);
    }

    private void RigPanelClosed()
    {
        if (StepIn(Step.OpenRig, Step.StartRig))
            ShowMarkerSafe(RigTarget);
    }

    private void OnRigFuelPurchased(OilRigController rig, float liters, int cost)
    {
        if (_step == Step.BuyRigFuel)
            Advance(Step.StartRig);
    }

    /// <summary>
    /// A rig started early skips the steps between: from ToRig (5) straight to WaitBarrel (9).
    /// </summary>
    private void OnRigProductionStarted(OilRigController? rig)
    {
        if (!StepIn(Step.ToRig, Step.StartRig))
            return;
        _currentRig = rig ?? _currentRig;
        Advance(Step.WaitBarrel);
    }

    private void OnRigBarrelExtracted(OilRigController? rig, int amount)
    {
        // A barrel that comes during a cutscene is ignored here, and the poll finds it afterwards
        // through FirstBarrelExists.
        if (_step == Step.WaitBarrel && !_cutsceneActive && (rig is null || rig == GetFtueRig()))
            Advance(Step.LoadBarrels);
    }

    private void OnCarRefueled(Veltra_FuelTank tank, float litersAdded, int cost)
    {
        if (StepIn(Step.ToFuelStation, Step.Refuel))
            Advance(Step.ToRig);
    }

    private void OnBarrelLoaded(OilBarrel barrel)
    {
        if (_step == Step.LoadBarrels)
            RunBarrelsStep();
    }

    private void OnRefinerySold(int barrels, int money)
    {
        // A sale made while still loading counts too. The sum is stored before Advance, which may
        // show Handoff at once.
        if (!StepIn(Step.LoadBarrels, Step.Sell))
            return;
        _lastSaleMoney = money;
        Prefs.Keep(PrefsFirstSaleMoney, money);
        Advance(Step.Handoff);
    }
}
