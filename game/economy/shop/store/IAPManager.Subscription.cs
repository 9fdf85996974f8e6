namespace Quarnby;

// What the store says of the subscription goes to the VipManager, which judges it.
public sealed partial class IAPManager
{
    public const float SubFetchFailureWindowSeconds = 15;

    private bool _purchaseEventsHooked;
    private bool _subFetchInFlight;
    private double? _subFetchFailedAt;

    /// <summary>True when the request went out; the answer goes to the <see cref="VipManager"/>.</summary>
    public bool RequestSubscriptionStatusFetch(string reason)
    {
        if (!_purchaseEventsHooked || !IsInitialized || IsProcessing)
            return false;
        (_subFetchInFlight, _subFetchFailedAt) = (true, null);
        try
        {
            billing.FetchPurchases();
            return true;
        }
        catch (Exception failure)
        {
            _subFetchInFlight = false;
            Log.Warning($"[IAPManager] VIP: FetchPurchases бросил исключение ({reason}): {failure.Message}");
            return false;
        }
    }

    private void HookSubscriptionEvents()
    {
        if (_purchaseEventsHooked || RegisteredVipProductId.Length == 0)
            return;
        Listen(billing.PurchasesFetched, HandleSubscriptionPurchasesFetched);
        Listen(billing.PurchasesFetchFailed, HandleSubscriptionPurchasesFetchFailed);
        _purchaseEventsHooked = true;
    }

    private void HandleSubscriptionPurchasesFetched(IReadOnlyList<StoreOrder> orders)
    {
        var origin = _subFetchInFlight ? "fetch" : "fetch_external";
        _subFetchInFlight = false;
        // A store that isn't connected follows its failure with an empty list, which says nothing of the subscription.
        if (Now - _subFetchFailedAt < SubFetchFailureWindowSeconds)
        {
            _subFetchFailedAt = null;
            VipManager.OnStoreNoAnswer("пустой ответ после отказа FetchPurchases (стор не подключён)");
            return;
        }
        var (found, expireUnix, cancelled) = SubscriptionSnapshot.ReadSubscriptionFromOrders(orders, RegisteredVipProductId);
        VipManager.OnStoreAnswer(found, expireUnix, cancelled, origin);
    }

    private void HandleSubscriptionPurchasesFetchFailed(string reason, string message)
    {
        _subFetchFailedAt = Now;
        VipManager.OnStoreNoAnswer($"FetchPurchases: {reason}: {message}");
    }

    private SubscriptionSnapshot ReadSubscriptionFromPurchases(string productId, string transactionId)
    {
        var orders = billing.Purchases;
        var own = SubscriptionSnapshot.ReadSubscriptionFromOrders(orders.Where(order => order.TransactionId == transactionId), productId);
        return own.found ? own : SubscriptionSnapshot.ReadSubscriptionFromOrders(orders, productId);
    }

    /// <summary>Never left pending: the next check of the status mends whatever fails here.</summary>
    private PurchaseAnswer ProcessVipPurchase(Paid paid)
    {
        var (gems, initiated) = (0, paid.WasLive);
        try
        {
            var status = ReadSubscriptionFromPurchases(paid.ProductId, paid.Tx);
            gems = VipManager.OnStorePurchaseDelivered(status.expireUnix, status.cancelled, paid.WasLive, out var wasAskedFor);
            initiated = wasAskedFor;
        }
        catch (Exception failure)
        {
            Log.Error(
                $"[IAPManager] Обработка подписки '{paid.ProductId}' упала: {failure.Message} — транзакцию закрываем, статус уточнит перепроверка"
            );
            Log.Exception(failure, this);
        }
        if (initiated)
            RaisePurchaseSuccess(paid.ProductId, gems);
        return PurchaseAnswer.Complete;
    }

    private static void NotifyVipPurchaseFailed(bool alreadyOwned, bool definitive) =>
        Attempt(() => VipManager.OnStorePurchaseFailed(alreadyOwned, definitive), "VipManager.OnStorePurchaseFailed упал");
}
