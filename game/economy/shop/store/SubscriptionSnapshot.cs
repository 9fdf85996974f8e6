using System.Text.Json;

namespace Quarnby;

/// <summary>What the store's orders say of one subscription.</summary>
/// <param name="expireUnix">0 when the store names no date.</param>
/// <param name="cancelled">It will not renew.</param>
public readonly record struct SubscriptionSnapshot(bool found, long expireUnix, bool cancelled)
{
    private const int FirstRealYear = 1971;

    public static SubscriptionSnapshot ReadSubscriptionFromOrders(IEnumerable<StoreOrder> orders, string productId) =>
        orders
            .Where(order => order.ProductId == productId && order.State is OrderState.Confirmed or OrderState.Pending)
            .Aggregate(default(SubscriptionSnapshot), static (snapshot, order) => snapshot.With(order));

    private SubscriptionSnapshot With(StoreOrder order)
    {
        if (order.Subscriptions is null)
            return new(true, expireUnix, cancelled || IsGoogleAutoRenewOff(order.Receipt));
        var info = FindSubscriptionInfo(order.Subscriptions, order.ProductId);
        return ToUnix(info?.CancelledAt ?? default) > 0
            ? this
            : new(true, Math.Max(expireUnix, ToUnix(info?.ExpiresAt ?? default)), cancelled || info is { Renews: false });
    }

    private static SubscriptionInfo? FindSubscriptionInfo(IReadOnlyList<SubscriptionInfo> all, string productId) =>
        all.FirstOrDefault(info => info.ProductId == productId) ?? all.FirstOrDefault();

    private static long ToUnix(DateTime value)
    {
        if (value.Year < FirstRealYear)
            return 0;
        if (value.Kind == DateTimeKind.Local)
            value = value.ToUniversalTime();
        return (long)(value - DateTime.UnixEpoch).TotalSeconds;
    }

    private static bool IsGoogleAutoRenewOff(string unifiedReceipt)
    {
        try
        {
            var payload = RecordJson.Read<UnifiedReceiptJson>(unifiedReceipt)?.Payload;
            var purchase = RecordJson.Read<GooglePayloadJson>(payload)?.json;
            return RecordJson.Read<GooglePurchaseJson>(purchase) is { autoRenewing: false };
        }
        catch (JsonException failure)
        {
            Log.Warning($"[IAPManager] VIP: чек Google не разобран (autoRenewing): {failure.Message}");
            return false;
        }
    }

    private sealed class UnifiedReceiptJson
    {
        public string Payload = "";
    }

    private sealed class GooglePayloadJson
    {
        public string json = "";
    }

    private sealed class GooglePurchaseJson
    {
        public bool autoRenewing = true;
    }
}
