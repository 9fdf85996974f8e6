using static Quarnby.AnalyticsParam;

namespace Quarnby;

/// <summary>A surge of the oil price for a video.</summary>
public static class HighDemandAdOffer
{
    public const string ButtonLocKey = "ad_btn_high_demand_value";
    public const string VipButtonLocKey = "ad_btn_high_demand_value_vip";
    public const string AnalyticsEvent = "ad_high_demand";

    public static float Multiplier => Math.Max(1, GameBalanceConfig.Instance.adHighDemandMultiplier);
    public static float DurationSeconds => GameBalanceConfig.Instance.adHighDemandDurationSeconds;
    public static int BonusPercent => Maths.Round((Multiplier - 1) * 100);

    private static string DurationText =>
        Math.Max(1, Maths.Round(DurationSeconds)) is var seconds && seconds % 60 == 0
            ? Loc.GetOr("refinery3_time_min", "{0} мин", seconds / 60)
            : RefineryEconomy.Clock(seconds);

    /// <summary>Shows the offer, or what is left of the surge. Returns the seconds it shows, −1 for none.</summary>
    public static int Apply(RewardedButtonUI? button, int shownSeconds)
    {
        if (button.Live is not { } offer)
            return -1;
        var prices = FtueGates.SuppressOilBoom ? null : OilPriceManager.Instance;
        var secondsLeft = prices is { IsHighDemand: true } ? (int)MathF.Ceiling(prices.HighDemandRemaining) : -1;
        if (secondsLeft < 0)
        {
            offer.SetHostStatus(null);
            offer.SetLabelOverride(ButtonText(), VipButtonText());
        }
        else if (secondsLeft != shownSeconds)
            offer.SetHostStatus(ActiveText(prices!.GetHighDemandBonusPercent(), secondsLeft));
        offer.SetHostVisible(prices is not null);
        return secondsLeft;
    }

    /// <summary>Starts a surge, or lengthens the one that runs.</summary>
    public static void Grant(string? source)
    {
        if (OilPriceManager.Instance is not { } prices)
        {
            Log.Warning("[HighDemandAdOffer] Нет OilPriceManager в сцене — ажиотаж не запущен.");
            RewardedPointsManager.RefundUse(RewardedPointId.HighDemandCall);
            return;
        }
        var wasRunning = prices.IsHighDemand;
        prices.ForceHighDemand(DurationSeconds, Multiplier, fromAd: true);
        if (!AdsManager.IsVipSkipActiveFor(RewardedPointsManager.GetPlacement(RewardedPointId.HighDemandCall)))
            AnalyticsManager.Track(
                AnalyticsEvent,
                Of("source", MonetizationAnalytics.OrUnknown(source)),
                Of("percent", prices.GetHighDemandBonusPercent()),
                Of("upgraded", wasRunning)
            );
    }

    public static string ButtonText() => Loc.GetOr(ButtonLocKey, "Реклама: +{0}% к цене нефти на {1}", BonusPercent, DurationText);

    public static string VipButtonText() => Loc.GetOr(VipButtonLocKey, "VIP: +{0}% к цене нефти на {1}", BonusPercent, DurationText);

    public static string ActiveText(int percent, int secondsLeft) =>
        Loc.Line($"{Loc.GetOr("phone_hub_oil_demand", "Ажиотаж")} +{percent}% · {RefineryEconomy.Clock(secondsLeft)}");
}
