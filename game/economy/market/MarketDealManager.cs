using static Quarnby.ResourceType;

namespace Quarnby;

/// <summary>
/// The market: sales and purchases at once, and negotiated sales that take real minutes and succeed by chance. Whatever gains
/// money over the day's price costs orders. Refusals come back as texts for the player.
/// </summary>
public sealed partial class MarketDealManager : Manager<MarketDealManager>, ISaved<MarketDealsSaveData>
{
    public const int MaxSlots = 2;
    public const bool InstantBuyIsGood = true;

    private const float SaveDelay = 3;

    public static IReadOnlyList<ResourceType> TradableProducts => ResourceTypeUtil.Tradable;

    public Signal OnStateChanged { get; } = new();

    /// <summary>The product, its volume, the money, whether it was a sale and whether it succeeded.</summary>
    public Signal<ResourceType, int, int, bool, bool> OnDealCompleted { get; } = new();
    public Signal<ResourceType> OnProductUnlocked { get; } = new();

    /// <summary>Crude was sold: the volume and the money.</summary>
    public static Signal<int, int> OnOilDealt { get; } = new();

    private readonly MarketDeal?[] _deals = new MarketDeal?[MaxSlots];
    private readonly HashSet<ResourceType> _unlockedProducts = [];
    private readonly Dictionary<ResourceType, long> _productCooldownUntil = [];
    private bool _secondSlotBought;
    private float _tickTimer;

    public bool IsMarketUnlocked =>
        SystemUnlockManager.Instance?.IsUnlocked(SystemUnlockManager.Market) == true
        || ConstructionManager.Instance is { IsMarketUnlocked: true };

    public bool HasSalesManager => StaffManager.Instance is { HasSalesManager: true };
    public int SlotCount => _secondSlotBought || HasSeniorManager ? MaxSlots : 1;
    public bool HasFreeSlot => FindFreeSlot() >= 0;

    /// <summary>The warehouse holds enough of something for a deal.</summary>
    public bool HasStockToSell =>
        TradableProducts.Any(type => IsProductUnlocked(type) && ResourceWarehouse.Instance?.GetAmount(type) >= GetMinVolume());

    /// <summary>Also a deal in a slot that has closed since.</summary>
    public int ActiveDealCount => _deals.Count(static deal => deal is not null);

    /// <summary>What was bought and still waits for room needs no manager any more.</summary>
    public bool IsNegotiating => Array.Exists(_deals, static deal => deal is { IsWaitingClaim: false });

    private static GameBalanceConfig Cfg => GameBalanceConfig.Instance;
    private static bool HasSeniorManager => StaffManager.Instance is { IsSalesManagerSenior: true };

    protected override void Frame()
    {
        if (_hasTimeAwayToSettle)
            SettleTimeAway();
        _tickTimer += Time.RealDelta;
        if (_tickTimer < 1)
            return;
        _tickTimer = 0;
        if (ResolveFinishedDeals(offline: false).Count > 0)
            AnnounceResults();
    }

    public static bool IsTradable(ResourceType type) => TradableProducts.Contains(type);

    public static bool CanBuy(ResourceType type) => IsTradable(type) && !ResourceTypeUtil.IsCraftedGood(type);

    /// <summary>It needs no unlock.</summary>
    public static bool IsBaseProduct(ResourceType type) => type is Oil or Wood or Stone or Metal || ResourceTypeUtil.IsCraftedGood(type);

    public static string GetProductName(ResourceType type) => ResourceWarehouse.NameOf(type);

    public static void PostNews(NewsImportance importance, string title, string body) =>
        NewsFeedManager.Instance?.Post(NewsCategory.Market, importance, title, body, "money");

    public MarketDeal? GetDeal(int slotIndex) => (uint)slotIndex < MaxSlots ? _deals[slotIndex] : null;

    public MarketDeal? GetDealFor(ResourceType type)
    {
        foreach (var deal in _deals)
            if (deal?.Product == type)
                return deal;
        return null;
    }

    public bool HasActiveDealFor(ResourceType type) => GetDealFor(type) is not null;

    /// <summary>−1 when there is none.</summary>
    public int FindFreeSlot() => Array.IndexOf(_deals, null, 0, SlotCount);

    public long GetProductCooldownRemaining(ResourceType type) => Math.Max(0, CooldownEnd(type) - GameClock.UtcNowUnix);

    /// <summary>The wait as the player is told it; 0 without one.</summary>
    public long GetProductCooldownMinutes(ResourceType type) => GetProductCooldownRemaining(type) is > 0 and var left ? (left / 60) + 1 : 0;

    public bool IsProductUnlocked(ResourceType type) => IsBaseProduct(type) || _unlockedProducts.Contains(type);

    public int GetUnlockOrdersCost(ResourceType type) =>
        type switch
        {
            Oil => Cfg.marketUnlockOrdersOil,
            Wood => Cfg.marketUnlockOrdersWood,
            Stone => Cfg.marketUnlockOrdersStone,
            Metal => Cfg.marketUnlockOrdersMetal,
            Gasoline => Cfg.marketUnlockOrdersGasoline,
            Diesel => Cfg.marketUnlockOrdersDiesel,
            HeavyFuelOil => Cfg.marketUnlockOrdersHfo,
            Bitumen => Cfg.marketUnlockOrdersBitumen,
            Lubricants => Cfg.marketUnlockOrdersLubricants,
            _ => 0,
        };

    public bool TryUnlockProduct(ResourceType type, out string error)
    {
        if (!IsTradable(type) || !IsMarketUnlocked)
            return Refuse(MarketRefusals.Locked, out error);
        if (IsProductUnlocked(type))
            return Refuse(Loc.GetOr("market_err_already_unlocked", "Товар уже открыт"), out error);
        var cost = GetUnlockOrdersCost(type);
        if (ContractManager.Instance?.TrySpendOrders(cost) != true)
            return Refuse(MarketRefusals.NoOrders(cost), out error);

        _unlockedProducts.Add(type);
        OnProductUnlocked.Raise(type);
        NotifyAndSave();
        error = "";
        return true;
    }

    private long CooldownEnd(ResourceType type) =>
        _productCooldownUntil.TryGetValue(type, out var until)
            ? _productCooldownUntil[type] = KeptMoment.EndOfWait(until, ProductCooldownFullSeconds)
            : 0;

    private static bool Refuse(string reason, out string error)
    {
        error = reason;
        return false;
    }

    private void NotifyChanged() => OnStateChanged.Raise();

    private void NotifyAndSave()
    {
        NotifyChanged();
        SaveManager.Instance?.RequestDeferredSave(SaveDelay);
    }
}
