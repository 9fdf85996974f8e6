/*
 * Takes the window through buying an elite flat in the store, from the offer to moving in.
 * StoreOffer gives the button's text and tells whether it can be pressed, BuyInStore starts the
 * purchase, and the outcome comes back later through the signals that ListenToStore hooks up. A
 * success uses up the remembered flat and tries to claim it, a failure forgets it, and a deferral
 * leaves it alone. The offer and the toast after a press both word a refusal through
 * IapStartMessage, so the same reason reads the same in both places.
 */
using StartResult = Quarnby.ApartmentIapPurchaser.StartResult;

namespace Quarnby;

// An elite flat takes two steps: the store sells the right to one, and with that the chosen one is claimed.
public sealed partial class ApartmentPanelUI
{
    internal static string StoreText => Loc.GetOr("apt_cell_iap", "Магазин");

    public static string IapStartMessage(StartResult result) =>
        result switch
        {
            StartResult.Started => Loc.GetOr("apt_iap_started", "Открываем магазин…"),
            StartResult.NoIap => Loc.GetOr("apt_buy_button_iap_unavailable", "Магазин недоступен"),
            StartResult.NotInitialized => Loc.GetOr("apt_buy_button_iap_restart", "Магазин не готов — перезапустите игру"),
            StartResult.Busy => Loc.GetOr("apt_buy_button_iap_wait", "Ожидание магазина…"),
            StartResult.ProductUnavailable => Loc.GetOr("apt_buy_button_iap_soon", "Скоро в продаже"),
            StartResult.AlreadyOwned => OwnedText,
            StartResult.PurchasePending => ConfirmingText,
            StartResult.NotSynced => SyncingText,
            StartResult.SignInRequired => SignInText,
            _ => Impossible(result),
        };

    private void ListenToStore(Subscriptions events)
    {
        events.Listen(IAPManager.OnApartmentIAPPurchased, OnApartmentIapPurchased);
        events.Listen(IAPManager.Instance?.OnIAPReady, RefreshPage);
        events.Listen(IAPManager.Instance?.OnIAPPurchaseFailed, OnIapFailed);
        events.Listen(IAPManager.Instance?.OnIAPPurchaseDeferred, OnIapDeferred);
    }

    private (string Text, bool CanBePressed) StoreOffer(ApartmentManager flats)
    {
        // Checked before the state of the store: a right already paid for needs only to be
        // claimed, even when the store is busy or absent.
        if (flats.HasIapEntitlement)
            return (Loc.GetOr("apt_buy_button_claim_iap", "Заселиться (уже оплачено)"), true);
        // The first obstacle in this order is the one shown. A store that is both busy and not
        // ready, for example, answers Busy, and null means that nothing stands in the way.
        StartResult? obstacle =
            flats.HasStoreFlatElsewhere ? StartResult.AlreadyOwned
            : !ApartmentIapPurchaser.HasIapManager ? StartResult.NoIap
            : ApartmentIapPurchaser.IsBusy ? StartResult.Busy
            : !ApartmentIapPurchaser.IsStoreReady ? StartResult.NotInitialized
            : !ApartmentIapPurchaser.IsProductAvailable ? StartResult.ProductUnavailable
            : null;
        if (obstacle is { } reason)
            return (IapStartMessage(reason), false);
        return (
            Loc.GetOr("apt_buy_button_iap_fmt", "Купить за {0}", ApartmentIapPurchaser.GetPriceLabel(TierOf(flats, _selectedUnit))),
            true
        );
    }

    private static void BuyInStore(int unit)
    {
        // Set before the purchase starts, and kept only if it does start; any other result clears
        // it again below.
        MonetizationAnalytics.SetShopSource(AnalyticsSource);
        var result = ApartmentIapPurchaser.TryStartPurchase(unit);
        Toast(IapStartMessage(result));
        if (result == StartResult.Started)
            return;
        UISoundManager.PlayCancel();
        MonetizationAnalytics.ClearShopSource(AnalyticsSource);
    }

    private void OnApartmentIapPurchased(bool wasLive)
    {
        var unit = ApartmentIapPurchaser.ConsumePendingUnit();
        if (Manager is { HasIapEntitlement: true } flats)
            Toast(MoveIn(flats, unit));
        RefreshAll();
    }

    private static string MoveIn(ApartmentManager flats, int unit)
    {
        // A number below 1 names no flat, and the one remembered may have been taken since.
        // ClaimWithEntitlement is not called then, so the player can still pick another flat on
        // the plan.
        if (unit < 1 || !flats.IsUnitFreeCached(unit))
            return Loc.GetOr("apt_iap_granted_pick", "Право на элитную квартиру получено — выберите её на плане");
        var result = flats.ClaimWithEntitlement(unit);
        return result == ApartmentPurchaseResult.Started
            ? Loc.GetOr("apt_iap_claiming_fmt", "Право получено — заселяемся в кв. {0}…", unit)
            : ResultMessage(result, unit);
    }

    private void OnIapFailed(string productId, string reason)
    {
        // The signal names a product, and the failure of some other one must not clear the pending
        // flat.
        if (!IsApartmentIapProduct(productId))
            return;
        ApartmentIapPurchaser.ClearPending();
        Toast(Loc.GetOr("apt_iap_failed", "Покупка не завершена"));
        RefreshPage();
    }

    private void OnIapDeferred(string productId)
    {
        if (!IsApartmentIapProduct(productId))
            return;
        Toast(Loc.GetOr("apt_iap_deferred", "Покупка отложена — право придёт после загрузки сейва"));
        RefreshPage();
    }

    /// <summary>
    /// Comparing with true turns the null of an absent manager into false.
    /// </summary>
    private static bool IsApartmentIapProduct(string productId) => IAPManager.Instance?.IsApartmentProduct(productId) == true;
}
