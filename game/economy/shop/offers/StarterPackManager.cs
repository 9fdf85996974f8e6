/*
 * Runs the offer during play: TryStartWindow stamps the start into the save, and RefreshState
 * turns the save into Snapshot, reports the expiry, shows the toast and updates the chip. Both run
 * in that order from Frame once a second, and at once after a load or the end of the guide.
 * Outside a gameplay scene LiveData is null, so Snapshot falls back to default and the chip is
 * hidden. A start taken from an unverified clock is moved by HandleTimeVerified or
 * TryPullBackFutureStart once the time is verified.
 */
namespace Quarnby;

/// <summary>
/// Opens the window of the starter offer, once in each save, when the guide is done. The window runs on the trusted clock,
/// also while the game is closed; a toast and a chip on the HUD tell of it.
/// </summary>
public sealed partial class StarterPackManager : Manager<StarterPackManager>
{
    public const int FutureSkewToleranceSeconds = 300;
    private const float TickInterval = 1;
    private const float ToastDelayAfterLoad = 20;
    private const float ToastDelayAfterFtue = 60;
    private const float ChipDelayAfterFtue = 30;
    private const float ToastHoldSeconds = 4;

    /// <summary>Without one, the first starter offer of the store.</summary>
    public BundlePackData? offerBundle;
    public bool showStartToast = true;
    public bool showHudChip = true;
    public Node? hudChipPrefab;

    public Signal OnOfferStateChanged { get; } = new();
    public Signal OnOfferExpired { get; } = new();

    public StarterOfferSnapshot Snapshot { get; private set; }

    /// <summary>A start that was taken from the device's clock in this run, and when that was.</summary>
    private static (double At, long StartUnix)? s_unverifiedStart;

    private BundlePackData? _catalogBundle;
    private bool _isCatalogSearched;
    /// <summary>
    /// Tells a window opened by the end of the guide from one opened by a load; it decides the
    /// trigger, the delays and startedOnLoad.
    /// </summary>
    private bool _hasFinishedGuideNow;
    private float _tickTimer;
    /// <summary>
    /// Holds the toast back until Started or StartWindow sets a real time.
    /// </summary>
    private double _toastNotBefore = double.MaxValue;
    /// <summary>
    /// Zero lets the chip come at once; only a window opened by the end of the guide delays it.
    /// </summary>
    private double _chipNotBefore;

    public BundlePackData? Bundle => offerBundle ?? (_catalogBundle ??= SearchCatalog());
    public bool IsOfferActive => Snapshot.phase == StarterOfferPhase.Open;

    private static SaveData? LiveData => SaveManager.Instance is { IsGameplaySceneActive: true } saves ? saves.CurrentData : null;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => (s_unverifiedStart, s_remaining, s_lastDelivery) = (null, default, default);

    protected override void Created()
    {
        Forget("StarterPack_TriggerUnix");
        Forget("StarterPack_Purchased");
    }

    protected override void Activated()
    {
        WhileActive.Listen(FtueManager.OnCoreCompleted, HandleGuideDone);
        WhileActive.Listen(GameClock.OnTimeVerified, HandleTimeVerified);
    }

    protected override void Started()
    {
        _toastNotBefore = Time.RealNow + ToastDelayAfterLoad;
        Listen(SaveManager.Instance?.OnAfterLoad, HandleLoaded);
        // Covers a save that was loaded before this manager began to listen.
        HandleLoaded(LiveData);
    }

    protected override void Frame()
    {
        _tickTimer += Time.RealDelta;
        if (_tickTimer < TickInterval)
            return;
        _tickTimer = 0;
        TryStartWindow();
        RefreshState(force: false);
    }

    private BundlePackData? SearchCatalog()
    {
        // A missing store isn't marked as searched, so the next read of Bundle tries again. Once
        // the catalog was searched, an empty result stands and the warning isn't repeated.
        if (_isCatalogSearched || IAPManager.Instance is not { } store)
            return null;
        _isCatalogSearched = true;
        var bundle = Array.Find(store.BundlePacks, static bundle => bundle.IsStarterOffer);
        if (bundle is null)
            Log.Warning(
                "[StarterPackManager] В каталоге IAPManager нет бандла с режимом стартового оффера (BundlePackData.starterOfferMode) — окно не стартует. Проверь bundle_starter и bundlePacks."
            );
        return bundle;
    }

    private void HandleLoaded(SaveData? data)
    {
        TryStartWindow();
        RefreshState(force: true);
        // Tried here too, since the clock may have been verified while no manager was listening.
        HandleTimeVerified();
    }

    private void HandleGuideDone()
    {
        _hasFinishedGuideNow = true;
        TryStartWindow();
        RefreshState(force: true);
    }

    private void TryStartWindow()
    {
        // A startUnix of 0 means that this save has had no window. Any other value ends the
        // attempt here, which is what keeps it to one window in each save.
        if (LiveData is not { starterOffer.startUnix: 0 } data || Bundle is not { } bundle || !IsMechanicEnabled)
            return;
        if (bundle.oneTimePurchase && data.purchasedIapBundles.Contains(bundle.iapProductId))
            return;
        // Without an FtueManager the flag in the save tells whether the guide is done. A save that
        // finished it earlier gets a window only if veterans are let in.
        if ((FtueManager.Instance?.IsFtueCompleted() ?? data.ftueCompleted) && (_hasFinishedGuideNow || IsForVeterans))
            StartWindow(data.starterOffer, bundle);
    }

    private void StartWindow(StarterOfferSaveData record, BundlePackData bundle)
    {
        record.startUnix = GameClock.UtcNowUnix;
        record.startVerified = GameClock.IsVerified;
        record.startedOnLoad = !_hasFinishedGuideNow;
        (record.toastShown, record.expiredLogged) = (false, false);
        // Keeps the run's own time beside an unverified start, so HandleTimeVerified can tell how
        // long ago the window opened whatever the device's clock said.
        s_unverifiedStart = record.startVerified ? null : (Time.SinceStart, record.startUnix);
        SaveManager.Instance!.RequestDeferredSave(1);
        // After the guide the chip waits 30 seconds and the toast 60. For a window opened by a
        // load, the delay set in Started stays in force.
        if (_hasFinishedGuideNow)
            (_toastNotBefore, _chipNotBefore) = (Time.RealNow + ToastDelayAfterFtue, Time.RealNow + ChipDelayAfterFtue);
        var (trigger, isOnSale) = (_hasFinishedGuideNow ? "ftue_done" : "load", IsPurchasable(bundle));
        MonetizationAnalytics.TrackStarterOfferStart(trigger, ModeName(bundle), WindowHoursRounded(), isOnSale);
        Log.Info(
            $"[StarterPackManager] Окно оффера '{bundle.iapProductId}' стартовало: {WindowHoursRounded()} ч, режим {ModeName(bundle)}, триггер {trigger}, "
                + $"время {(record.startVerified ? "подтверждено" : "НЕ подтверждено")}, пак {(isOnSale ? "доступен" : "недоступен")}."
        );
    }

    private void RefreshState(bool force)
    {
        StarterOfferSnapshot snapshot = default;
        if (LiveData is { } data && Bundle is { } bundle)
        {
            snapshot = GetSnapshot(bundle, data);
            // A moved start changes the end as well, so the snapshot has to be taken again before
            // it is used below.
            if (snapshot.phase == StarterOfferPhase.Open && TryPullBackFutureStart(data.starterOffer))
                snapshot = GetSnapshot(bundle, data);
            if (snapshot.phase == StarterOfferPhase.Expired)
                ReportExpiry(data.starterOffer, bundle);
            TryShowStartToast(data.starterOffer, bundle, snapshot);
        }
        var hasChanged = snapshot != Snapshot;
        // Stored before the signal is raised, so listeners that read Snapshot find the new state.
        Snapshot = snapshot;
        if (force || hasChanged)
            OnOfferStateChanged.Raise();
        SyncHudChip();
    }

    /// <summary>
    /// A start in the future would hold the countdown at its full length until the clock caught up.
    /// Up to 300 seconds ahead are tolerated; at 301 the start becomes the present time. Nothing is
    /// moved on an unverified clock, which may itself be wrong.
    /// </summary>
    private static bool TryPullBackFutureStart(StarterOfferSaveData record)
    {
        var ahead = record.startUnix - GameClock.UtcNowUnix;
        if (!GameClock.IsVerified || ahead <= FutureSkewToleranceSeconds)
            return false;
        Log.Warning($"[StarterPackManager] Старт окна был в будущем на {ahead} с — переякорен на текущее время.");
        Anchor(record, GameClock.UtcNowUnix);
        return true;
    }

    private void HandleTimeVerified()
    {
        if (s_unverifiedStart is not var (at, start) || !GameClock.IsVerified)
            return;
        s_unverifiedStart = null;
        // Moves only the start that was taken in this run. If another save was loaded since, its
        // record is already verified or has a different start, and it stays as it is.
        if (LiveData?.starterOffer is not { startVerified: false } record || record.startUnix != start)
            return;
        // Counts back the time already run. A window opened at 100 on the run's clock and verified
        // at 130, when the true time is 9000, gets the start 8970.
        Anchor(record, GameClock.UtcNowUnix - (long)Math.Max(0, Time.SinceStart - at));
        Log.Info($"[StarterPackManager] Старт окна выровнен по серверному времени: сдвиг {record.startUnix - start} с.");
        RefreshState(force: true);
    }

    private static void Anchor(StarterOfferSaveData record, long startUnix)
    {
        record.startUnix = startUnix;
        record.startVerified = true;
        s_unverifiedStart = null;
        SaveSoon();
    }

    private void ReportExpiry(StarterOfferSaveData record, BundlePackData bundle)
    {
        // Waits for verified time, because a device clock set ahead could make the window look
        // finished. The flag is kept in the save, so a later load doesn't report the same expiry
        // again.
        if (record.expiredLogged || !GameClock.IsVerified)
            return;
        record.expiredLogged = true;
        SaveSoon();
        MonetizationAnalytics.TrackStarterOfferExpired(ModeName(bundle), record.startedOnLoad);
        Log.Info($"[StarterPackManager] Окно оффера '{bundle.iapProductId}' истекло без покупки.");
        OnOfferExpired.Raise();
    }

    /// <summary>
    /// Each early return leaves toastShown false, so the next tick tries again until the toast can
    /// be shown or the window closes.
    /// </summary>
    private void TryShowStartToast(StarterOfferSaveData record, BundlePackData bundle, StarterOfferSnapshot snapshot)
    {
        if (!showStartToast || record.toastShown || snapshot.phase != StarterOfferPhase.Open || Time.RealNow < _toastNotBefore)
            return;
        if (FtueGates.AmbientToastsSuppressed || MissionHudWidget.IsInvitePending || GemShopPanelUI.Instance is { IsOpen: true })
            return;
        if (!IsPurchasable(bundle) || HudHintToastUI.Instance is not { } toast)
            return;
        toast.ShowNext(StartToastText(bundle, snapshot), ToastHoldSeconds);
        record.toastShown = true;
        SaveSoon();
    }

    private void SyncHudChip()
    {
        // Checked at each refresh, so the chip also goes when the product stops being purchasable.
        // If Ensure gives null while it waits for the dock, the next tick asks again.
        if (showHudChip && IsOfferActive && Time.RealNow >= _chipNotBefore && IsPurchasable(Bundle))
            StarterOfferHudChipUI.Ensure(hudChipPrefab)?.Show(Bundle, Snapshot);
        else
            StarterOfferHudChipUI.Instance?.Hide();
    }

    private static void SaveSoon() => SaveManager.Instance?.RequestDeferredSave(2);
}
