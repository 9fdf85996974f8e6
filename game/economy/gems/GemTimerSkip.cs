namespace Quarnby;

/// <summary>
/// The rules for ending a long wait with gems. The timer's owner offers <see cref="Price"/> while <see cref="IsEnabled"/> and
/// <see cref="Qualifies"/> hold, and calls <see cref="Request"/>. Time goes on behind the dialog, so once paid it looks again:
/// it gives all back if the timer is another or over, else <see cref="RefundDifference"/>; then it finishes, saves and tracks.
/// </summary>
public static class GemTimerSkip
{
    public const string KindRefinery = "refinery_batch";
    public const string KindMarketCooldown = "market_cooldown";
    public const string KindTalentSwitch = "talent_switch";
    public const string KeyRefinery = "gem_skip_refinery_on";
    public const string KeyMarketCooldown = "gem_skip_market_cooldown_on";
    public const string KeyTalentSwitch = "gem_skip_talent_switch_on";
    public const string KeyPerMinute = "gem_skip_per_minute";
    public const string KeyMinTimerMinutes = "gem_skip_min_timer_minutes";
    public const string EventName = "gem_skip";
    public const float DefaultPerMinute = 0.5f;
    public const float RemoteMinPerMinute = 0.25f;
    public const float RemoteMaxPerMinute = 2;
    public const float RemoteMaxMinTimerMinutes = 120;
    public const float MinRemainingSeconds = 60;

    public static float GemsPerMinute
    {
        get
        {
            var usual = GameBalanceConfig.Instance.gemSkipPerMinute is > 0 and var rate ? rate : DefaultPerMinute;
            return LiveOps.GetFloat(KeyPerMinute, usual, Math.Min(RemoteMinPerMinute, usual), Math.Max(RemoteMaxPerMinute, usual));
        }
    }

    /// <summary>A timer that is shorter in full can't be skipped.</summary>
    public static float MinTimerSeconds
    {
        get
        {
            var usual = Math.Max(0, GameBalanceConfig.Instance.gemSkipMinTimerMinutes);
            return LiveOps.GetFloat(KeyMinTimerMinutes, usual, 0, Math.Max(RemoteMaxMinTimerMinutes, usual)) * 60;
        }
    }

    public static bool IsEnabled(string liveOpsKey, bool configSwitch) =>
        configSwitch && LiveOps.IsOn(liveOpsKey, true) && !FtueGates.IsActive;

    public static bool Qualifies(float fullSeconds, float remainingSeconds) =>
        fullSeconds >= MinTimerSeconds && remainingSeconds >= MinRemainingSeconds;

    public static int Price(float remainingSeconds) => GemSpeedUpHelper.GetSpeedUpPrice(Minutes(remainingSeconds), GemsPerMinute);

    /// <summary>False when there is no dialog to ask with.</summary>
    public static bool Request(string kind, string title, string description, float remainingSeconds, Action? onConfirmed) =>
        GemSpeedUpHelper.RequestSpeedUp(title, description, Minutes(remainingSeconds), onConfirmed, GemsPerMinute, kind, kind);

    public static void Refund(int gems, string context)
    {
        if (gems < 1)
            return;
        if (PlayerWallet.Instance is { } wallet)
            wallet.AddGems(gems);
        else
            Log.Error($"[GemTimerSkip] Возврат {gems} слитков не выполнен — нет PlayerWallet ({context})");
    }

    /// <summary>Gives back what the skip got cheaper by while the dialog was open, and returns it.</summary>
    public static int RefundDifference(int charged, float remainingSecondsNow, string context)
    {
        var price = Price(remainingSecondsNow);
        var difference = Math.Max(0, charged - price);
        Refund(difference, $"{context}: цена по текущему остатку {price} вместо {charged}");
        return difference;
    }

    public static string? RefundMessage(GemSkipOutcome outcome) =>
        outcome switch
        {
            GemSkipOutcome.Unavailable => Loc.GetOr("econ_speedup_unavailable", "Ускорение больше недоступно — слитки возвращены"),
            GemSkipOutcome.AlreadyDone => Loc.GetOr("econ_speedup_refunded", "Таймер уже истёк — слитки возвращены"),
            _ => null,
        };

    public static void Track(string kind, int gems, float seconds, int count, string? itemName) =>
        AnalyticsManager.Track(
            EventName,
            AnalyticsParam.Of("kind", kind),
            AnalyticsParam.Of("gems", Math.Max(0, gems)),
            AnalyticsParam.Of("sec", (int)MathF.Ceiling(Math.Max(0, seconds))),
            AnalyticsParam.Of("count", Math.Max(0, count)),
            AnalyticsParam.Of("item_name", itemName ?? "")
        );

    private static float Minutes(float seconds) => Math.Max(0, seconds) / 60;
}
