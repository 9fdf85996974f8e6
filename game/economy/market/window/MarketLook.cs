namespace Quarnby;

/// <summary>The colours, short texts and balances that the parts of the market's window share.</summary>
internal static class MarketLook
{
    public static readonly Color Busy = Color.Hex("#4575A8");

    public static int Money => PlayerWallet.Instance?.Money ?? 0;
    public static int Orders => ContractManager.Instance?.Orders ?? 0;
    public static int FreeSpace => ResourceWarehouse.Instance?.FreeSpace ?? 0;
    public static string FreeSpaceLine => Loc.GetOr("wh_free_space", "Свободно: {0}", FreeSpace);
    public static string WaitingClaim => Loc.GetOr("market_row_waiting_claim", "Ждёт забора");

    public static int StockOf(ResourceType type) => ResourceWarehouse.Instance?.GetAmount(type) ?? 0;

    public static ResourceData? DataOf(ResourceType type) =>
        ProductPriceService.Instance?.GetData(type) ?? ResourceWarehouse.Instance?.GetResourceData(type);

    public static bool IsInDemand(ResourceType type) => ProductPriceService.Instance?.IsDemandEvent(type) ?? false;

    public static string Grouped(long amount) => $"{amount:N0}";

    public static string FormatSigned(int value) => value > 0 ? $"+{value}" : $"{value}";

    public static string Units(int volume) => Loc.GetOr("market_volume", "{0} ед", volume);

    public static string Cooldown(long minutes) => Loc.GetOr("market_row_cooldown", "Спрос через {0} мин", minutes);

    public static string UnlockFor(int orders) => Loc.GetOr("market_unlock_button", "Открыть за {0} орд.", orders);

    public static string Variant(bool isGood) =>
        isGood ? Loc.GetOr("market_variant_good_short", "Выгодная") : Loc.GetOr("market_variant_avg_short", "Средняя");

    /// <summary>None where there is nothing to compare.</summary>
    public static int? PercentOverBase(ResourceData? data, int price) =>
        data is { basePrice: > 0 } && price > 0 ? Maths.Round((price - data.basePrice) * 100f / data.basePrice) : null;

    /// <summary>Green is what favours the player, so a rise is red for one who buys.</summary>
    public static Color ColorOfChange(int percent, bool isBuy) =>
        percent == 0 ? Theme.Ink2
        : (percent < 0) == isBuy ? Theme.InkGood
        : Theme.InkBad;

    public static Color ColorOfCost(bool canPay) => canPay ? Theme.Ink : Theme.InkBad;

    public static void Toast(string? message) => HudHintToastUI.Instance?.Show(message);
}
