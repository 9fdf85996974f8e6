/*
 * Takes requests for rewarded videos and brings them to a reward or a refusal. ShowRewarded
 * rewards at once where a VIP skip applies; otherwise it refuses, starts the show or leaves the
 * request waiting. The single slot _request holds it meanwhile: ShowNumber 0 means waiting, a
 * higher one showing. Frame and the service's events move it on, and Reward and Fail empty the
 * slot before calling back, so a callback may ask for the next video.
 * OnRewardedAvailabilityChanged tells buttons to look again.
 */
using static Quarnby.AnalyticsParam;

namespace Quarnby;

/// <summary>
/// The one door to rewarded videos. One request at a time waits for a video, then shows it; its caller hears either that he
/// is to give the reward or that he isn't, never both.
/// </summary>
public sealed partial class AdsManager : Manager<AdsManager>, ISparedByHardReset
{
    public const float ShowStuckTimeoutSeconds = 120;
    public const string FailBusy = "busy";
    public const string FailStuck = "stuck";
    public const string FailNoInternet = "no_internet";
    public const string FailLoadTimeout = "load_timeout";
    public const string FailClosedEarly = "closed_early";
    public const string FailShowError = "show_error";
    public const string FailCancelled = "cancelled";
    public const string FailVipSkip = "vip_skip";
    public const string EventVipAdSkip = "vip_ad_skip";
    public const string VipSkipEarnSource = "vip_ad_skip";
    public const string RewardEarnSource = "ad_reward";

    private sealed record Request(string Placement, Action? OnReward, Action? OnNotRewarded)
    {
        /// <summary>0 while it waits for a video.</summary>
        public int ShowNumber { get; set; }

        /// <summary>When the wait, and later the show, began.</summary>
        public double Since { get; set; } = Time.SinceStart;
        public float Patience { get; set; }
        public Func<bool>? StillWanted { get; set; }
        public bool RewardEarned { get; set; }
        /// <summary>
        /// Lets Frame warn once about a stuck show, not on every frame.
        /// </summary>
        public bool IsReportedStuck { get; set; }

        /// <summary>
        /// StartShow resets Since: after a wait of 10 seconds and 5 of showing, this is 5.
        /// </summary>
        public double Age => Time.SinceStart - Since;
    }

    public IVideoService service = new StandInVideos();
    public bool enableDebugLogs = true;

    /// <summary>What a video button shows may have changed.</summary>
    public Signal OnRewardedAvailabilityChanged { get; } = new();

    /// <summary>Set before the caller hears that there is no reward.</summary>
    public string? LastNotRewardedReason { get; private set; }

    private Request? _request;

    public bool IsRewardedReady => service.IsReady;
    public bool IsLoadingOnDemand => Waiting is not null;
    public string? LoadingPlacement => Waiting?.Placement;
    /// <summary>
    /// At exactly 120 seconds the show still counts. Beyond that it no longer blocks others but
    /// keeps its slot, so a late closing can still bring the reward until a new request takes its
    /// place.
    /// </summary>
    public bool IsShowInFlight => _request is { ShowNumber: > 0, Age: <= ShowStuckTimeoutSeconds };
    public bool CanRequestRewarded => CanRequestRewardedFor(null);
    public bool LastFailWasClosedEarly => LastNotRewardedReason == FailClosedEarly;

    private Request? Waiting => _request is { ShowNumber: 0 } ? _request : null;

    [AtStart(StartStage.BeforeFirstScene)]
    private static void Bootstrap()
    {
        // An instance that exists already is kept, and no second one is added.
        if (Instance is null)
            Scenes.Kept.Add("[AdsManager]").Add<AdsManager>();
    }

    protected override void Created() => InitializeMediation();

    protected override void Activated()
    {
        WhileActive.Listen(VipManager.OnVipChanged, HandleVipPerksChanged);
        WhileActive.Listen(LiveOps.OnChanged, HandleVipPerksChanged);
    }

    // Only small phones start the service late.
    protected override void Started() => AnalyticsManager.SetProperty("ads_lazy", "0");

    protected override void Frame()
    {
        // Asked on every frame, since patience runs out without any event from the service.
        if (Waiting is not null)
            GoOnWaiting();
        else if (_request is { IsReportedStuck: false } show && !IsShowInFlight)
        {
            show.IsReportedStuck = true;
            Warn($"Показ «{show.Placement}» не завершился за {ShowStuckTimeoutSeconds:F0}с — кнопки рекламы снова принимают тапы");
            // IsShowInFlight has turned false merely by time passing, so the buttons must be told.
            // The request itself is failed only when the next one needs the slot.
            OnRewardedAvailabilityChanged.Raise();
        }
    }

    public static bool IsVipSkipActiveFor(string? placement) => VipPerks.AdSkipFor(placement);

    public static string LoadingButtonText() =>
        Loc.Has("ad_btn_loading") ? Loc.Get("ad_btn_loading") : Loc.GetOr("common_loading", "Загрузка…");

    /// <summary>
    /// Looks at a waiting request alone; a show in flight is turned away in MakeRoomFor. A VIP skip
    /// needs no video and so passes.
    /// </summary>
    public bool CanRequestRewardedFor(string? placement) => !IsLoadingOnDemand || IsVipSkipActiveFor(placement);

    public void ShowRewarded(string placement, Action? onReward, Action? onNotRewarded)
    {
        // Cleared so that a reason left by an earlier request isn't taken for this one's.
        LastNotRewardedReason = null;
        var request = new Request(placement, onReward, onNotRewarded);
        // Stands before MakeRoomFor because a skip doesn't use the slot: it is granted even while
        // another request waits or shows.
        if (IsVipSkipActiveFor(placement))
        {
            GrantVipSkip(request);
            return;
        }
        // Tracked before the checks, so requests refused as busy or offline are counted too.
        AnalyticsManager.Track("ad_request", Of("placement", placement), Of("ready", IsRewardedReady));
        if (!MakeRoomFor(placement))
            Fail(request, FailBusy);
        else if (IsRewardedReady)
            StartShow(request);
        else if (service.IsNetworkReachable)
            BeginPendingShow(request);
        else
            Fail(request, FailNoInternet);
    }

    /// <summary>Gives up a show that never ended. False while another request has its turn.</summary>
    private bool MakeRoomFor(string placement)
    {
        if (_request is not { } other)
            return true;
        if (IsLoadingOnDemand)
            Warn($"ShowRewarded({placement}): уже ждём загрузку для «{other.Placement}» — отклонено");
        else if (IsShowInFlight)
            Warn($"ShowRewarded({placement}): показ уже идёт ({other.Age:F0}с) — отклонено");
        else
        {
            Warn($"ShowRewarded({placement}): предыдущий показ завис ({other.Age:F0}с) — принудительный onNotRewarded, состояние сброшено");
            Fail(other, FailStuck);
        }
        // Not simply true: Fail has called the old request's caller, who may have asked for a new
        // video and filled the slot again.
        return _request is null;
    }

    private void Reward(Request request)
    {
        // Emptied before the callback, or a new request made in it would be refused as busy.
        _request = null;
        AnalyticsManager.Track("ad_rewarded", Of("placement", request.Placement));
        // Call catches what the callback throws, so the steps after it still run.
        Call(request.OnReward);
        EconomyAnalytics.EarnPending(RewardEarnSource, request.Placement);
        OnRewardedAvailabilityChanged.Raise();
    }

    private void Fail(Request request, string reason, bool tellsCaller = true)
    {
        // A request refused as busy never held the slot, and the one that does must stay.
        // ReferenceEquals is needed because records compare by value, and two requests could be
        // equal.
        if (ReferenceEquals(_request, request))
            _request = null;
        TrackFail(request, reason);
        LastNotRewardedReason = reason;
        if (tellsCaller)
            Call(request.OnNotRewarded);
        OnRewardedAvailabilityChanged.Raise();
    }

    private void GrantVipSkip(Request request)
    {
        Note($"VIP: награда «{request.Placement}» без ролика");
        AnalyticsManager.Track(EventVipAdSkip, Of("placement", request.Placement));
        Call(request.OnReward, $"VIP: колбэк награды «{request.Placement}» упал");
        EconomyAnalytics.EarnPending(VipSkipEarnSource, request.Placement, thisFrameOnly: true);
    }

    private void HandleVipPerksChanged()
    {
        // A waiting request that now falls under a skip gets its reward without the video.
        // DropPendingIfUnwanted comes last in the condition because it fails the request if its
        // button is gone, and then nothing is granted.
        if (Waiting is { } request && IsVipSkipActiveFor(request.Placement) && !DropPendingIfUnwanted(request))
        {
            _request = null;
            // Only tracked, not passed through Fail, which would tell the caller that there is no
            // reward just before he gets it.
            TrackFail(request, FailVipSkip);
            GrantVipSkip(request);
        }
        OnRewardedAvailabilityChanged.Raise();
    }

    private static void TrackFail(Request request, string reason) =>
        AnalyticsManager.Track("ad_fail", Of("placement", request.Placement), Of("reason", reason));

    private static void Call(Action? callback, string complaint = "Callback exception")
    {
        // The callback is the caller's code; an exception from it is logged and must not stop the
        // manager halfway through its own steps.
        try
        {
            callback?.Invoke();
        }
        catch (Exception failure)
        {
            Log.Error($"[AdsManager] {complaint}: {failure}");
        }
    }

    private void Note(string line)
    {
        if (enableDebugLogs)
            Log.Info($"[AdsManager] {line}");
    }

    private static void Warn(string line) => Log.Warning($"[AdsManager] {line}");
}
