/*
 * Handles the two ways of paying for the selected skin and words the result as a message. Money
 * and gems go through AskForSecondTap and then Buy, which has its answer at once. A store order
 * only starts in BuyInStore; its end arrives later through one of the handlers bound in
 * ListenToStore, and each of them closes the pending order.
 */
namespace Quarnby;

// Buying: from the wallet, or in the store, which delivers the skin itself.
public sealed partial class WardrobePanelUI
{
    private readonly StoreSkinPurchase _storePurchase = new(AnalyticsSource);

    /// <summary>
    /// Remembers the skin and the deadline, 4 seconds ahead by default. The button's new caption
    /// comes from the Refresh that Act does afterwards.
    /// </summary>
    private void AskForSecondTap(SkinData skin)
    {
        (_confirmSkinId, _confirmUntil) = (skin.skinId, Time.RealNow + confirmTimeout);
        GameSfx.Play2D("ui_click");
    }

    private void Buy(SkinData skin)
    {
        // Cleared before paying, so after a refusal the next attempt takes two taps again.
        _confirmSkinId = null;
        if (SkinManager.TryPurchase(skin, out var failKey))
        {
            GameSfx.Play2D("iap_purchase_success");
            ShowPurchased(skin);
            return;
        }
        Refuse(Loc.GetOr(failKey, "Не удалось купить"));
        ReportShortfall(skin, failKey);
    }

    private void ShowPurchased(SkinData skin) => ShowMessage(Loc.GetOr("wardrobe_purchased", "Скин «{0}» куплен!", skin.LocalizedName));

    private static void ReportShortfall(SkinData skin, string failKey)
    {
        // Without a wallet there is no balance to set against the price.
        if (PlayerWallet.Instance is not { } wallet)
            return;
        if (failKey == "wardrobe_not_enough_money")
            MonetizationAnalytics.TrackShortfall("money", AnalyticsSource, skin.moneyPrice, wallet.Money, skin.skinId);
        else if (failKey == "wardrobe_not_enough_gems")
            MonetizationAnalytics.TrackShortfall("gems", AnalyticsSource, skin.gemPrice, wallet.Gems, skin.skinId);
    }

    private void ListenToStore(Subscriptions events)
    {
        var store = IAPManager.Instance;
        // A store that has become ready may name its own prices, so the texts are fetched again.
        events.Listen(store?.OnIAPReady, Refresh);
        events.Listen(store?.OnIAPPurchaseSuccess, OnStoreDelivered);
        events.Listen(store?.OnIAPPurchaseFailed, OnStoreFailed);
        events.Listen(store?.OnIAPPurchaseDeferred, OnStoreDeferred);
    }

    private void BuyInStore(SkinData skin)
    {
        // Null means that the order was placed or that the store is busy; neither shows a message.
        if (_storePurchase.Order(skin) is { } refusal)
            Refuse(refusal);
    }

    private void OnStoreDelivered(string productId, int amount)
    {
        // One that was left pending when the window closed may have failed unheard.
        if (_storePurchase.End() is { } skin && SkinManager.IsOwned(skin))
            ShowPurchased(skin);
        // Done for every delivery, since the skin may have been ordered elsewhere and its card
        // still has to change.
        Refresh();
    }

    private void OnStoreDeferred(string productId)
    {
        // The order ends here, so a later delivery only refreshes the cards without a second
        // message.
        if (_storePurchase.End() is not null)
            ShowMessage(ShopTexts.PaidForLater);
    }

    private void OnStoreFailed(string productId, string reason)
    {
        // The pending order is dropped even when the player cancelled; only the message is left
        // out.
        if (_storePurchase.EndInFailure(reason))
            Refuse(Loc.Get("menu_iap_purchase_failed"));
    }
}
