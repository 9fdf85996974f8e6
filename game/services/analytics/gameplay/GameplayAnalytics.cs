using static Quarnby.AnalyticsParam;
using static Quarnby.EconomyAnalytics;

namespace Quarnby;

/// <summary>
/// Turns what happens in the world into events, and tells <see cref="EconomyAnalytics"/> what each payment was for.
/// That relies on every feature moving its money before it raises its event. It lives and dies with the world's scene.
/// </summary>
public sealed partial class GameplayAnalytics : Component
{
    public const float LiveDelaySeconds = 3;
    public const float LiveFallbackSeconds = 15;
    public const float RegistrySyncSeconds = 2;
    private const int Unknown = -1;

    // A load raises many of the events that play does. Those are only reported once it is well over.
    private bool _live;
    private double _liveAt = double.PositiveInfinity;
    private int _ordersLast = Unknown;
    private float _registryTimer;

    protected override void Activated()
    {
        Subscribe();
        _liveAt = Time.RealNow + LiveFallbackSeconds;
    }

    protected override void Frame()
    {
        var dt = Math.Min(Time.RealDelta, 1);
        if ((_registryTimer += dt) >= RegistrySyncSeconds)
            SyncRegistries();
        if (_live)
            CountSession(dt);
        else if (Time.RealNow >= _liveAt)
            GoLive();
    }

    protected override void AppPaused(bool paused)
    {
        if (paused)
            FlushSummary();
    }

    protected override void Deactivated()
    {
        FlushSummary();
        // Once more, for what was paid or given back while the game was ending.
        EconomyAnalytics.Flush();
        _watched.Clear();
    }

    private void Subscribe()
    {
        WhileActive.Listen(PlayerWallet.Instance?.OnCurrencyFlow, HandleCurrencyFlow);
        WhileActive.Listen(ContractManager.Instance?.OnOrdersChanged, HandleOrdersChanged);
        WhileActive.Listen(SaveManager.Instance?.OnAfterLoad, HandleSaveLoaded);
        ListenToOil();
        ListenToTrade();
        ListenToVehicles();
        ListenToCompany();
        ListenToProgress();
        ListenToRewards();
        SyncRegistries();
    }

    private void GoLive()
    {
        _live = true;
        _ordersLast = ContractManager.Instance?.Orders ?? Unknown;
        ResetSummary();
        RefreshUserProperties();
    }

    private void HandleSaveLoaded(SaveData save) => (_live, _liveAt) = (false, Time.RealNow + LiveDelaySeconds);

    private void HandleCurrencyFlow(CurrencyType currency, int delta)
    {
        RecordFlow(FromCurrencyType(currency), delta);
        if (currency == CurrencyType.Soft && delta > 0)
            _summary.MoneyEarned += delta;
        else if (currency == CurrencyType.Soft)
            _summary.MoneySpent -= delta;
        else if (currency == CurrencyType.Hard && delta < 0)
            _summary.GemsSpent -= delta;
    }

    // Orders tell only their total.
    private void HandleOrdersChanged(int total)
    {
        if (_live && _ordersLast != Unknown)
            RecordFlow(Orders, total - _ordersLast);
        _ordersLast = total;
    }

    private static void RefreshUserProperties()
    {
        SetProperty("player_level", PlayerLevelSystem.Instance?.Level);
        if (CompanyManager.Instance is { } company)
            AnalyticsManager.SetProperty("has_company", company.IsRegistered ? "true" : "false");
        SetProperty("rigs", OilRigLimitManager.Instance?.CurrentRigCount);
        RefreshVehicleCount();
        SetProperty("league", LeaderboardManager.Instance?.PlayerLeague);
        RefreshStaffCount();
    }

    private static void SetProperty(string name, IFormattable? value)
    {
        if (value is not null)
            AnalyticsManager.SetProperty(name, FormattableString.Invariant($"{value}"));
    }

    private static void Track(string name, params AnalyticsParam[] values) => AnalyticsManager.Track(name, values);

    /// <summary>An event that ends with what was paid for it.</summary>
    private static void TrackPaid(string name, Paid paid, params AnalyticsParam[] values) =>
        Track(name, [.. values, CurrencyParam(paid), PriceParam(paid)]);

    private static AnalyticsParam CurrencyParam(Paid paid) => Of("virtual_currency_name", CurrencyName(paid.PrimaryCurrency));

    private static AnalyticsParam PriceParam(Paid paid) => Of("price", paid.PrimaryAmount);
}
