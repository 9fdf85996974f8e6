namespace Quarnby;

/// <summary>The city hall's orders, the points that they bring, and the level that follows from the points.</summary>
public sealed partial class CityDevelopmentManager : Manager<CityDevelopmentManager>, ISaved<CitySaveData>
{
    /// <summary>The levels from which each benefit holds. Driver, truck and factory are unlocks.</summary>
    public const int DiscountLevel = 2,
        RerollLevel = 3,
        OilBonusLevel = 5,
        SecondShipLevel = 7;
    private const float SaveDelay = 3;

    public bool enableDebugLogs = true;

    private readonly List<string> _announcedRewards = [];
    private int _grantedRewardLevel = 1;

    /// <summary>Nothing changes before the first load.</summary>
    public bool IsInitialized { get; private set; }
    public int Points { get; private set; }
    public int CompletedOrders { get; private set; }

    public int Level
    {
        get
        {
            var level = 1;
            while (level < MaxLevel && Points >= Balance.cityLevelPoints[level - 1])
                level++;
            return level;
        }
    }

    public int MaxLevel => Balance.cityLevelPoints.Length + 1;

    /// <summary>−1 at the highest level.</summary>
    public int NextLevelPoints => CityRewardTexts.Threshold(Level + 1);
    public bool IsAtMaxLevel => Level == MaxLevel;

    /// <summary>In points toward a next level, or by a mission that counts them.</summary>
    public bool PaysForOrders => !IsAtMaxLevel || MissionManager.Instance is { CountsCityOrders: true };
    public int CrateBonusPercent => Math.Max(0, Balance.cityCrateBonusPct);
    public bool IsSecondShipUnlocked => Level >= SecondShipLevel;

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;
    private static PortTradeManager? Port => PortTradeManager.Instance;

    /// <summary>The offers, the active order or what was delivered have changed, or were loaded.</summary>
    public Signal OnStateChanged { get; } = new();
    public Signal<int> OnPointsChanged { get; } = new();

    /// <summary>Once, however many levels an order has crossed, and after their rewards were paid.</summary>
    public Signal<int> OnCityLevelUp { get; } = new();

    protected override void Started()
    {
        Listen(Port?.OnTripCompleted, MoreGoodsOpen);
        Listen(RecipeBookManager.Instance?.OnRecipeLearned, MoreGoodsOpen);
        if (!IsInitialized)
            LoadFromSave(SaveManager.Instance?.CurrentData?.city);
    }

    protected override void Frame()
    {
        if (_isJustLoaded)
            CatchUp();
    }

    public float GetGoodDiscount01() => Level < DiscountLevel ? 0 : Maths.Clamp01(Balance.cityGoodDiscountPct / 100);

    public float GetOilPriceBonusPercent() => Level < OilBonusLevel ? 0 : Balance.cityOilBonusPct;

    /// <summary>How far so many points lead through the present level, 0 to 1. The highest is always full.</summary>
    public float LevelProgressAt(int points) => IsAtMaxLevel ? 1 : CityRewardTexts.ProgressToward(Level + 1, points);

    public bool IsRewardAnnounced(string unlockId) => _announcedRewards.Contains(unlockId);

    public void MarkRewardAnnounced(string unlockId)
    {
        if (!IsInitialized || string.IsNullOrEmpty(unlockId) || IsRewardAnnounced(unlockId))
            return;
        _announcedRewards.Add(unlockId);
        Note($"Новость о награде '{unlockId}' опубликована");
        SaveSoon();
    }

    public void NotifyChanged() => OnStateChanged.Raise();

    private void AddPoints(int amount)
    {
        if (amount < 1)
            return;
        var before = Level;
        Points = (int)Math.Min(int.MaxValue, (long)Points + amount);
        OnPointsChanged.Raise(Points);
        if (Level == before)
            return;
        GrantRewardsUpTo(Level);
        OnCityLevelUp.Raise(Level);
        Note($"Город достиг уровня {Level} ({Points} очков)");
    }

    private void GrantRewardsUpTo(int level)
    {
        // Counted before it is paid: whoever hears of the payment may save at once.
        while (_grantedRewardLevel < level)
            switch (++_grantedRewardLevel)
            {
                case 2 when Balance.cityRewardL2Money > 0:
                    PlayerWallet.Instance?.AddMoney(Balance.cityRewardL2Money);
                    break;
                case 3 when Balance.cityRewardL3Orders > 0:
                    ContractManager.Instance?.AddOrders(Balance.cityRewardL3Orders);
                    break;
            }
    }

    private void MoreGoodsOpen<T>(T cause) => EnsureOffers();

    private void Changed()
    {
        NotifyChanged();
        SaveSoon();
    }

    private static void SaveSoon() => SaveManager.Instance?.RequestDeferredSave(SaveDelay);

    private void Note(string line)
    {
        if (enableDebugLogs)
            Log.Info($"[City] {line}");
    }
}
