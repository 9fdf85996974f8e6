using static Quarnby.AnalyticsParam;

namespace Quarnby;

/// <summary>
/// Whether the player is a VIP: the store's last answer, which is kept on the device and holds until its date. The perks
/// are in <see cref="VipPerks"/>.
/// </summary>
public sealed partial class VipManager : Manager<VipManager>, ISparedByHardReset
{
    private const float TickSeconds = 1;

    private VipSubscription _subscription;
    private (VipUi.State State, long ExpiryUnix) _announced;
    private bool _isForced;
    private double _nextTickAt;
    private PlayerWallet? _welcomedWallet;

    /// <summary>VIP began or ended, or its date or its renewal changed.</summary>
    public static Signal OnVipChanged { get; } = new();

    public static string ConfiguredProductId => GameBalanceConfig.Instance.vipProductId?.Trim() ?? "";
    public static bool IsActive => IsStoreBackedActive || Instance is { _isForced: true };
    public static bool IsStoreBackedActive => Instance?._subscription.IsValid ?? false;

    /// <summary>It lasts until its date, and won't be renewed.</summary>
    public static bool IsCancelled => IsStoreBackedActive && Instance!._subscription.IsCancelled;

    /// <summary>0 when no date is known.</summary>
    public static long ExpiryUnix => IsStoreBackedActive ? Instance!._subscription.ExpiryUnix : 0;

    public static bool CanPurchase =>
        VipUi.SalesOpen && IAPManager.Instance is { IsInitialized: true } store && store.IsProductAvailable(ConfiguredProductId);

    // Before the first scene, so that the offline income sees it.
    [AtStart(StartStage.BeforeFirstScene)]
    private static void Bootstrap()
    {
        if (Instance is null)
            Scenes.Kept.Add("VipManager").Add<VipManager>();
    }

    protected override void Created()
    {
        _subscription = VipSubscription.Read();
        _announced = (VipUi.CurrentState, ExpiryUnix);
    }

    protected override void Frame()
    {
        if (Time.RealNow < _nextTickAt)
            return;
        _nextTickAt = Time.RealNow + TickSeconds;
        // The date has passed: the store may have renewed it.
        if (_announced.State == VipUi.State.Active && !IsActive)
            CheckIn(0);
        AskStoreWhenDue();
        AnnounceChange();
        WelcomeInNewWorld();
    }

    public static void OpenPanel(string source)
    {
        if (VipPanelUI.Instance is { } panel)
            panel.Open(source);
        else
            Log.Warning($"[VipManager] Окно VIP не зарегистрировано — OpenPanel({source}) пропущен.");
    }

    /// <summary>VIP without a subscription, until the game is left.</summary>
    public void DebugForce(bool isOn)
    {
        _isForced = isOn;
        AnnounceChange();
    }

    private void Commit(VipSubscription answer)
    {
        _doubtedSince = null;
        if (answer != _subscription)
            (_subscription = answer).Write();
        AnnounceChange();
    }

    private void AnnounceChange()
    {
        var now = (VipUi.CurrentState, ExpiryUnix);
        if (now == _announced)
            return;
        _announced = now;
        OnVipChanged.Raise();
    }

    private void WelcomeInNewWorld()
    {
        if (PlayerWallet.Instance is not { } wallet || wallet == _welcomedWallet || SaveManager.Instance is not { CanSaveNow: true })
            return;
        _welcomedWallet = wallet;
        VipWelcomeGems.GrantIfOwed();
    }

    private static void TrackStart(int welcomeGems) =>
        AnalyticsManager.Track("vip_start", Of("source", Prefs.GetText(PurchaseSourceKey, "unknown")), Of("welcome_gems", welcomeGems));
}
