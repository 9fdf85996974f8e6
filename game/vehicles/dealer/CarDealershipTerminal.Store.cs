namespace Quarnby;

// Vehicles that are paid in the store. Its answer may take long: the player may be elsewhere by then.
public sealed partial class CarDealershipTerminal
{
    private const float DeliveredNoticeSeconds = 3;

    private string? _pendingIAPProductId;

    /// <summary>As it was chosen; by the time of the answer another model may be on show.</summary>
    private int _pendingPaintIndex;
    private readonly Subscriptions _untilAnswer = new();

    private void RequestIAPPurchase(VehicleData vehicle)
    {
        if (IAPManager.Instance is not { IsInitialized: true } store)
        {
            panelUI.Live?.ShowMessage(Loc.Get("dealer_iap_not_ready"), 2);
            return;
        }
        if (store.IsProcessing)
        {
            Log.Warning("[CarDealershipTerminal] IAP уже в процессе покупки", this);
            return;
        }
        ListenToStore(store);
        (_pendingIAPProductId, _pendingPaintIndex) = (vehicle.iapProductId, ChosenPaint);
        _isProcessing = true;
        store.PurchaseProduct(vehicle.iapProductId);
    }

    private void ListenToStore(IAPManager store)
    {
        _untilAnswer.LeaveAll();
        _untilAnswer.Listen(store.OnVehicleIAPPurchased, HandleVehicleIAPSuccess);
        _untilAnswer.Listen(store.OnIAPPurchaseFailed, HandleIAPFailed);
        _untilAnswer.Listen(store.OnIAPPurchaseDeferred, HandleIAPDeferred);
    }

    /// <summary>What finds no spot here is handed to the garage by the store, and waits there.</summary>
    private void HandleVehicleIAPSuccess(VehicleData? vehicle, bool wasLivePurchase)
    {
        if (vehicle is null || !IsPending(vehicle.iapProductId))
            return;
        EndRequest();
        var bought = GarageManager.Instance is { HasFreePhysicalSpot: false } ? null : SpawnNewVehicle(vehicle, _pendingPaintIndex);
        Announce(vehicle, bought);
        if (bought is null)
            Close();
        else
            HandOver(vehicle, bought);
    }

    private void HandleIAPFailed(string productId, string reason)
    {
        if (!IsPending(productId))
            return;
        EndRequest();
        _isProcessing = false;
        if (!reason.Contains("UserCancelled"))
        {
            panelUI.Live?.ShowMessage(
                IAPManager.IsStoreTimeout(reason)
                    ? Loc.GetOr(
                        "econ_purchase_no_response",
                        "Магазин долго не отвечает. Если оплата пройдёт, товар будет выдан автоматически."
                    )
                    : Loc.Get("dealer_iap_purchase_failed", reason),
                2
            );
        }
        Log.Warning($"[CarDealershipTerminal] IAP purchase failed: {productId} — {reason}", this);
    }

    private void HandleIAPDeferred(string productId)
    {
        if (!IsPending(productId))
            return;
        EndRequest();
        _isProcessing = false;
        panelUI.Live?.ShowMessage(ShopTexts.PaidForLater, 4);
        Log.Warning($"[CarDealershipTerminal] IAP-покупка отложена стором: {productId}", this);
    }

    private bool IsPending(string productId) => productId.Length > 0 && productId == _pendingIAPProductId;

    private void EndRequest()
    {
        _untilAnswer.LeaveAll();
        _pendingIAPProductId = null;
    }
}
