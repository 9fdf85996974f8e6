namespace Quarnby;

/// <summary>Prices the end of a running timer in gems, and asks for them.</summary>
public static class GemSpeedUpHelper
{
    public const float DEFAULT_GEMS_PER_MINUTE = 1;
    public const string DefaultSource = "speed_up";

    /// <summary>Rounded up, and at least one.</summary>
    public static int GetSpeedUpPrice(float remainingMinutes, float gemsPerMinute = DEFAULT_GEMS_PER_MINUTE)
    {
        var price = remainingMinutes * gemsPerMinute;
        return remainingMinutes > 0 && float.IsFinite(price) ? Math.Max(1, (int)MathF.Ceiling(price)) : 1;
    }

    /// <summary>False when there is no dialog to ask with. The gems are paid when <paramref name="onConfirmed"/> runs.</summary>
    public static bool RequestSpeedUp(
        string title,
        string description,
        float remainingMinutes,
        Action? onConfirmed,
        float gemsPerMinute = DEFAULT_GEMS_PER_MINUTE,
        string? source = DefaultSource,
        string? itemName = null
    )
    {
        if (HardCurrencyConfirmUI.Instance is not { } dialog)
        {
            Log.Error("[GemSpeedUpHelper] HardCurrencyConfirmUI не найден!");
            return false;
        }
        var price = GetSpeedUpPrice(remainingMinutes, gemsPerMinute);
        var question = $"{description}\n{Loc.Get("econ_speedup_cost", price)}";
        dialog.Show(title, question, price, Paid, source: string.IsNullOrEmpty(source) ? DefaultSource : source);
        return true;

        void Paid()
        {
            EconomyAnalytics.SpendPending("speed_up", itemName, EconomyAnalytics.Gems, thisFrameOnly: true);
            onConfirmed?.Invoke();
        }
    }
}
