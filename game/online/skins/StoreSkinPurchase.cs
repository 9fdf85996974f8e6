namespace Quarnby;

/// <summary>The skin that one screen has ordered from the store, which delivers it by itself and answers later.</summary>
internal sealed class StoreSkinPurchase(string analyticsSource)
{
    private string? _pendingIapSkinId;

    /// <summary>Gives the reason to tell the player when it can't be ordered. A store that is busy just takes no order.</summary>
    public string? Order(SkinData skin)
    {
        if (IAPManager.Instance is not { } store)
            return Loc.Get("menu_store_missing", skin.LocalizedName);
        if (!store.IsInitialized)
            return Loc.Get("menu_iap_not_ready");
        if (store.IsProcessing)
            return null;
        _pendingIapSkinId = skin.skinId;
        store.PurchaseFrom(analyticsSource, skin.iapProductId);
        return null;
    }

    /// <summary>The store has answered. Gives the skin that was waited for, if any.</summary>
    public SkinData? End()
    {
        MonetizationAnalytics.ClearShopSource(analyticsSource);
        var pending = SkinManager.Get(_pendingIapSkinId);
        _pendingIapSkinId = null;
        return pending;
    }

    /// <summary>The store has refused. True when that is news to the player: he ordered here, and didn't cancel.</summary>
    public bool EndInFailure(string reason) => End() is not null && !reason.Contains("UserCancel", StringComparison.Ordinal);
}
