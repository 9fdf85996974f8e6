namespace Quarnby;

// One purchase at a time is asked for. Its delivery, its failure or a long silence makes room for the next.
public sealed partial class IAPManager
{
    public const float PurchaseTimeout = 90;
    public const string StoreTimeoutReason = "Timeout: no response from store";
    public const string DuplicateDeliveryReason = "DuplicateTransaction: already delivered";
    private const int LongestStoreMessage = 80;

    /// <summary>The product, and why it failed.</summary>
    public Signal<string, string> OnIAPPurchaseFailed { get; } = new();

    private string? _processingProductId;
    private Routine? _purchaseWatchdogCo;

    public bool IsProcessing => _processingProductId is not null;

    public static bool IsStoreTimeout(string? reason) => reason?.StartsWith(StoreTimeoutReason, StringComparison.Ordinal) ?? false;

    /// <summary>The order will not be paid later either.</summary>
    public static bool IsDefinitiveFailure(PurchaseFailure reason) =>
        reason
            is PurchaseFailure.PurchasingUnavailable
                or PurchaseFailure.ProductUnavailable
                or PurchaseFailure.UserCancelled
                or PurchaseFailure.PaymentDeclined
                or PurchaseFailure.StoreNotConnected;

    public static string FormatFailureReason(string code, string? message) =>
        string.IsNullOrEmpty(message) ? code : $"{code}: {message.Cut(LongestStoreMessage)}";

    public void PurchaseGemPack(GemPackData? pack)
    {
        if (pack is null)
            Log.Error("[IAPManager] Pack is null!");
        else
            PurchaseProduct(pack.iapProductId);
    }

    /// <summary>For an offer that stands outside the shop.</summary>
    public void PurchaseFrom(string source, string productId)
    {
        MonetizationAnalytics.SetShopSource(source);
        PurchaseProduct(productId);
    }

    /// <summary>The answer is one of the events: success, deferral or failure. There is none while another purchase is under way.</summary>
    public void PurchaseProduct(string productId, string? sourceOverride = null)
    {
        var source = string.IsNullOrEmpty(sourceOverride) ? MonetizationAnalytics.ShopSource : sourceOverride;
        RememberStart(productId, source);
        if (!IsInitialized)
        {
            Log.Warning("[IAPManager] IAP not initialized yet!");
            RequestStoreRetry("purchase");
            OnIAPPurchaseFailed.Raise(productId, "IAP not initialized");
            return;
        }
        if (IsProcessing)
        {
            Log.Warning("[IAPManager] Purchase already in progress!");
            return;
        }
        TrackPurchaseStart(productId, source);
        if (!IsProductAvailable(productId))
        {
            Log.Warning($"[IAPManager] Product not available: {productId}");
            OnIAPPurchaseFailed.Raise(productId, "Product not available");
            return;
        }
        if (GetBundleByProductId(productId) is { } bundle)
            Attempt(
                () => StarterPackManager.NotePurchaseStarted(bundle),
                $"Защёлка бонуса стартового оффера для '{productId}' не записана"
            );
        BeginProcessing(productId);
        billing.Purchase(productId);
    }

    public void OnPurchaseFailed(string? productId, PurchaseFailure? reason, string? message)
    {
        var text = reason is { } known ? FormatFailureReason(known.ToString(), message) : "unknown";
        Log.Warning($"[IAPManager] ❌ Purchase failed: {productId ?? "unknown"} — {text}");
        if (productId is null || productId == _processingProductId)
            EndProcessing();
        HandlePurchaseFailure(productId ?? "unknown", reason ?? PurchaseFailure.Unknown, text);
    }

    private void HandlePurchaseFailure(string productId, PurchaseFailure failureReason, string reason)
    {
        var isDefinitive = IsDefinitiveFailure(failureReason);
        var isOwned = failureReason == PurchaseFailure.DuplicateTransaction;
        if (failureReason == PurchaseFailure.StoreNotConnected)
            ScheduleStoreReconnect("store_not_connected");
        if (IsVipProduct(productId))
            NotifyVipPurchaseFailed(isOwned, isOwned || isDefinitive);
        if (isDefinitive && GetBundleByProductId(productId) is { } bundle)
            Attempt(() => StarterPackManager.NotePurchaseAbandoned(bundle), $"Защёлка бонуса стартового оффера для '{productId}' не снята");
        OnIAPPurchaseFailed.Raise(productId, reason);
    }

    private void BeginProcessing(string productId)
    {
        _processingProductId = productId;
        _purchaseWatchdogCo = Run(WatchPurchase(productId));
    }

    private void EndProcessing()
    {
        _purchaseWatchdogCo?.Stop();
        (_processingProductId, _purchaseWatchdogCo) = (null, null);
    }

    private IEnumerator<Wait> WatchPurchase(string productId)
    {
        yield return Wait.RealSeconds(PurchaseTimeout);
        (_processingProductId, _purchaseWatchdogCo) = (null, null);
        Log.Warning($"[IAPManager] Стор не ответил по '{productId}' за {PurchaseTimeout} c — снимаем блокировку магазина");
        OnIAPPurchaseFailed.Raise(productId, StoreTimeoutReason);
    }
}
