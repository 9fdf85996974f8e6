/*
 * Chooses which store pack to offer a player who lacks a given amount, and words the offer.
 * FindPack does the choosing from the store's catalog, and FindDirectPack adds the conditions for
 * selling it on the spot. TryStartPurchase hands a chosen pack to the store; the outcome comes
 * later through the store's own signals.
 */
namespace Quarnby;

/// <summary>The pack of the store that best covers what the player lacks.</summary>
public static class ShopDeficitOffer
{
    public const string DirectSourcePrefix = "direct_";

    public static bool IsStoreReady => IAPManager.Instance is { IsInitialized: true } && ShopShortfall.IsShopUnlocked;

    /// <summary>With the bonus of a first purchase.</summary>
    public static int EffectiveAmount(IShopPackData? pack) =>
        pack is { CurrencyKind: CurrencyType.Hard } && ShopFirstPurchaseBonus.IsAvailable(pack.IapProductId)
            ? ShopFirstPurchaseBonus.Apply(pack.TotalAmount)
            : pack?.TotalAmount ?? 0;

    /// <summary>The smallest that is enough, else the largest.</summary>
    public static IShopPackData? FindPack(CurrencyType currency, int deficit, bool onlyPurchasable)
    {
        // No store, or a currency other than these two, means no pack.
        if (IAPManager.Instance is not { } store || currency is not (CurrencyType.Hard or CurrencyType.Soft))
            return null;
        IEnumerable<IShopPackData> catalog = currency == CurrencyType.Hard ? store.GemPacks : store.MoneyPacks;
        var packs = catalog
            .Where(pack => EffectiveAmount(pack) > 0 && !string.IsNullOrEmpty(pack.IapProductId))
            .Where(pack => !onlyPurchasable || store.IsProductAvailable(pack.IapProductId))
            .ToList();
        // For a deficit of 300, packs of 100, 250 and 600 give 600; for 2000 they also give 600,
        // the largest. A first-purchase bonus counts: a gem pack of 160 doubled to 320 would win
        // over 600. An empty list gives null.
        return packs.Where(pack => EffectiveAmount(pack) >= deficit).MinBy(EffectiveAmount) ?? packs.MaxBy(EffectiveAmount);
    }

    /// <summary>One that can be bought this moment; none while the guide leads the player.</summary>
    public static IShopPackData? FindDirectPack(CurrencyType currency, int deficit) =>
        deficit > 0 && IsStoreReady && !FtueGates.IsActive ? FindPack(currency, deficit, onlyPurchasable: true) : null;

    public static string FormatLabel(IShopPackData? pack)
    {
        if (pack is null)
            return "";
        // The pack's own price text is used when the store has no price to give.
        var (amount, price) = ($"{EffectiveAmount(pack):N0}", IAPManager.Instance?.GetLocalizedPrice(pack) ?? pack.FallbackPriceString);
        return pack.CurrencyKind == CurrencyType.Hard
            ? Loc.GetOr("econ_buy_pack_direct", "{0} слитков — {1}", amount, price)
            : $"${amount} — {price}";
    }

    public static string FormatPurchaseSuccess(CurrencyType currency, int amount) =>
        currency == CurrencyType.Soft ? Loc.Get("econ_purchase_success_money", $"{amount:N0}") : Loc.Get("econ_purchase_success", amount);

    /// <summary>
    /// "upgrade" becomes "direct_upgrade"; null or empty becomes "direct_unknown".
    /// </summary>
    public static string DirectSource(string? point) => DirectSourcePrefix + (string.IsNullOrEmpty(point) ? "unknown" : point);

    /// <summary>
    /// True means only that the store was asked. The state is checked again here because it may
    /// have changed since the pack was chosen.
    /// </summary>
    public static bool TryStartPurchase(IShopPackData? pack, string analyticsSource)
    {
        if (
            pack is not { IapProductId: { Length: > 0 } product }
            || IAPManager.Instance is not { IsInitialized: true, IsProcessing: false } store
            || !store.IsProductAvailable(product)
        )
            return false;
        store.PurchaseFrom(analyticsSource, product);
        return true;
    }
}
