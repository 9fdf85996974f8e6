namespace Quarnby;

/// <summary>The gems that the shop gives away: a gift each day, and some for a video. The day belongs to the device.</summary>
public static class ShopFreeRewards
{
    public const string GiftSource = "shop_daily_gift";
    public const string AdSource = AdsManager.RewardEarnSource;
    public const string VipAdSource = AdsManager.VipSkipEarnSource;
    public const string GiftDayKey = "ShopDailyGift_Day";
    public const long SecondsPerDay = 86_400;

    private static readonly DailyGift Gift = new(GiftDayKey);

    /// <summary>Gems were given.</summary>
    public static Signal OnChanged { get; } = new();

    public static int DailyGiftGems => Math.Max(0, GameBalanceConfig.Instance.shopDailyGiftGems);
    public static int AdGemsAmount => Math.Max(1, GameBalanceConfig.Instance.adShopGemsAmount);
    public static bool IsDailyGiftEnabled => DailyGiftGems > 0;
    public static bool IsDailyGiftReady => IsDailyGiftEnabled && Gift.IsDue;

    /// <summary>There is a wallet, or in the menu a save, to give them to.</summary>
    public static bool CanGrantNow =>
        PlayerWallet.Instance is not null
        || (
            SaveManager.Instance is { IsGameplaySceneActive: false, AwaitsCloud: false } saves && saves.HasSlotSave(SaveManager.MainSlotId)
        );

    public static bool IsDailyGiftWaiting => IsDailyGiftReady && CanGrantNow;

    public static long SecondsToNextGift() =>
        IsDailyGiftReady ? 0
        : !Gift.IsDue ? Gift.SecondsToNext
        : SecondsToUtcMidnight();

    public static long SecondsToUtcMidnight() => SecondsPerDay - (GameClock.UtcNowUnix % SecondsPerDay);

    /// <summary>"25:00:00": the hours go on beyond a day.</summary>
    public static string FormatCountdown(long seconds) =>
        seconds < 0 ? FormatCountdown(0) : $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}";

    public static bool TryClaimDailyGift(out int gems)
    {
        gems = DailyGiftGems;
        if (!IsDailyGiftReady || !Gift.TryGive(gems))
            return false;
        EconomyAnalytics.Earn(GiftSource, "", EconomyAnalytics.Gems, gems);
        Log.Info($"[ShopFreeRewards] Ежедневный подарок: +{gems} слитков");
        OnChanged.Raise();
        return true;
    }

    /// <summary>For a video that was watched.</summary>
    public static bool GrantAdGems(out int gems)
    {
        gems = AdGemsAmount;
        var placement = RewardedPointsManager.GetPlacement(RewardedPointId.ShopFreeGems);
        if (!Grant(gems, AdsManager.IsVipSkipActiveFor(placement) ? VipAdSource : AdSource, placement))
            return false;
        Log.Info($"[ShopFreeRewards] Слитки за рекламу: +{gems}");
        OnChanged.Raise();
        return true;
    }

    private static bool Grant(int gems, string source, string item)
    {
        if (PlayerWallet.Instance is { } wallet)
        {
            wallet.AddGems(gems);
            // At once, for the use is on the disk at once too.
            SaveManager.Instance?.QuickSave();
        }
        else if (SaveManager.Instance is not { IsGameplaySceneActive: false } saves)
            return false;
        else if (!saves.GrantPurchaseFromMenu(0, gems, 0, null, null))
        {
            Log.Warning($"[ShopFreeRewards] Начислить {gems} слитков некуда (нет сейва) — {source}");
            return false;
        }
        EconomyAnalytics.Earn(source, item, EconomyAnalytics.Gems, gems);
        return true;
    }
}
