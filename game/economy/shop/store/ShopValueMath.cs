using static System.FormattableString;

namespace Quarnby;

/// <summary>The numbers on the shop's cards: short amounts, bonuses, badges, and what a bundle is worth.</summary>
public static class ShopValueMath
{
    public const float MinShownMultiplier = 1.2f;
    public const int MinShownBonusPercent = 5;

    private static readonly (ShopBadgeKind Kind, string[] Words)[] BadgeWords =
    [
        (ShopBadgeKind.Popular, ["popular", "most popular", "hit", "популярный", "хит", "shop3_badge_popular"]),
        (ShopBadgeKind.Best, ["best price", "best value", "best deal", "лучшая цена", "выгодно", "shop3_badge_best"]),
        (ShopBadgeKind.New, ["new", "новинка", "shop3_badge_new"]),
    ];

    public static string Compact(long value) =>
        value switch
        {
            >= 1_000_000 => $"{value / 1_000_000.0:0.##}M",
            >= 10_000 => $"{value / 1000.0:0.#}K",
            _ => $"{value:N0}",
        };

    public static int BonusPercent(IShopPackData? pack) =>
        pack is { BaseAmount: > 0, BonusAmount: > 0 } ? (int)MathF.Round(pack.BonusAmount * 100f / pack.BaseAmount) : 0;

    public static ShopBadgeKind BadgeKind(string? raw)
    {
        if (string.IsNullOrWhiteSpace(raw))
            return ShopBadgeKind.None;
        foreach (var (kind, words) in BadgeWords)
            if (words.Any(word => Is(raw.Trim(), word)))
                return kind;
        return ShopBadgeKind.Other;
    }

    public static bool Is(string? value, string? sample) => string.Equals(value, sample, StringComparison.OrdinalIgnoreCase);

    public static string LocalizeBadge(string? raw) =>
        BadgeKind(raw) switch
        {
            ShopBadgeKind.None => "",
            ShopBadgeKind.Popular => Loc.GetOr("shop3_badge_popular", "ХИТ"),
            ShopBadgeKind.Best => Loc.GetOr("shop3_badge_best", "ВЫГОДНЕЕ ВСЕГО"),
            ShopBadgeKind.New => Loc.GetOr("shop3_badge_new", "НОВИНКА"),
            _ => Loc.Has(raw!.Trim()) ? Loc.Get(raw.Trim()) : raw.Trim(),
        };

    /// <summary>How many times its price the bundle's goods would cost in the cheapest packs; 0 when that can't be told.</summary>
    public static float BundleValueMultiplier(BundlePackData? bundle)
    {
        if (bundle is null || IAPManager.Instance is not { } iap)
            return 0;
        return Multiplier(bundle, iap, useStore: true) is > 0 and var byStore ? byStore : Multiplier(bundle, iap, useStore: false);
    }

    public static string FormatMultiplier(float value) => $"{value:0.#}";

    public static int BigOrdersPackDiscountPercent()
    {
        if (
            GameBalanceConfig.Instance
            is not { orderPackSmallOrders: > 0, orderPackSmallGems: > 0, orderPackBigOrders: > 0, orderPackBigGems: > 0 } balance
        )
            return 0;
        var small = (float)balance.orderPackSmallGems / balance.orderPackSmallOrders;
        var big = (float)balance.orderPackBigGems / balance.orderPackBigOrders;
        return big < small ? (int)MathF.Round((1 - big / small) * 100) : 0;
    }

    public static bool TryGetPrice(IAPManager? iap, string productId, string? fallback, bool useStore, out double price)
    {
        if (!useStore)
            return TryParsePrice(fallback, out price);
        price = iap is not null && iap.TryGetStorePrice(productId, out var inStore) ? (double)inStore : 0;
        return price > 0;
    }

    /// <summary>What one unit of real money buys in the pack with the lowest price.</summary>
    public static bool TryCheapestRate(IEnumerable<IShopPackData>? packs, IAPManager? iap, bool useStore, out double rate)
    {
        rate = 0;
        var lowest = double.MaxValue;
        foreach (var pack in packs ?? [])
            if (
                pack.TotalAmount > 0
                && TryGetPrice(iap, pack.IapProductId, pack.FallbackPriceString, useStore, out var price)
                && price < lowest
            )
                (lowest, rate) = (price, pack.TotalAmount / price);
        return rate > 0;
    }

    /// <summary>Reads a price of any country. A comma or point before exactly three digits separates thousands.</summary>
    public static bool TryParsePrice(string? text, out double value)
    {
        value = 0;
        var (scale, sawDigit, inFraction) = (1.0, false, false);
        for (var i = 0; i < text?.Length; i++)
        {
            if (char.IsDigit(text[i]))
            {
                var digit = char.GetNumericValue(text[i]);
                value = inFraction ? value + (scale *= 0.1) * digit : value * 10 + digit;
                sawDigit = true;
            }
            else if (inFraction)
                break;
            else if (sawDigit && text[i] is ',' or '.')
                inFraction = text.Skip(i + 1).TakeWhile(char.IsDigit).Count() != 3;
        }
        return value > 0;
    }

    private static float Multiplier(BundlePackData bundle, IAPManager iap, bool useStore)
    {
        if (!TryGetPrice(iap, bundle.iapProductId, bundle.fallbackPriceString, useStore, out var price))
            return 0;
        var worth = 0.0;
        if (bundle.money > 0)
        {
            if (!TryCheapestRate(iap.MoneyPacks, iap, useStore, out var moneyRate))
                return 0;
            worth += bundle.money / moneyRate;
        }
        if (bundle.gems > 0 || bundle.orders > 0)
        {
            if (!TryCheapestRate(iap.GemPacks, iap, useStore, out var gemRate))
                return 0;
            worth += (bundle.gems + OrdersInGems(bundle.orders)) / gemRate;
        }
        var skin = SkinManager.Get(bundle.ResolveSkinRewardId());
        if (skin is { IsIap: true } && TryGetPrice(iap, skin.iapProductId, skin.iapFallbackPriceString, useStore, out var skinPrice))
            worth += skinPrice;
        return (float)(worth / price);
    }

    private static double OrdersInGems(int orders) =>
        orders > 0 && GameBalanceConfig.Instance is { orderPackSmallOrders: > 0, orderPackSmallGems: > 0 } balance
            ? (double)balance.orderPackSmallGems / balance.orderPackSmallOrders * orders
            : 0;
}
