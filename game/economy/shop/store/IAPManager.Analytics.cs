using static Quarnby.AnalyticsParam;

namespace Quarnby;

// A purchase is reported once, and only when it was begun in this run.
public sealed partial class IAPManager
{
    private readonly HashSet<string> _analyticsInitiated = [];
    private readonly Dictionary<string, string> _analyticsSourceByProduct = [];

    private void RememberStart(string productId, string source)
    {
        if (productId.Length == 0)
            return;
        _analyticsInitiated.Add(productId);
        _analyticsSourceByProduct[productId] = source;
    }

    private string ResolveAnalyticsSource(string productId, bool forget)
    {
        var source = _analyticsSourceByProduct.GetValueOrDefault(productId);
        if (forget)
            _analyticsSourceByProduct.Remove(productId);
        return string.IsNullOrEmpty(source) ? MonetizationAnalytics.ShopSource : source;
    }

    private static void TrackPurchaseStart(string productId, string source) =>
        AnalyticsManager.Track("iap_start", Of("product_id", productId), Of("source", source));

    private void TrackPurchaseAnalytics(string productId, int amount, bool firstBonus)
    {
        if (!_analyticsInitiated.Remove(productId))
            return;
        var product = billing.ProductOf(productId);
        AnalyticsManager.Track(
            "iap_purchase",
            Of("product_id", productId),
            Of("value", (double)(product?.Price ?? 0)),
            Of("currency", product?.CurrencyCode),
            Of("amount", amount),
            Of("first_bonus", firstBonus),
            Of("source", ResolveAnalyticsSource(productId, forget: true))
        );
        AnalyticsManager.SetProperty("payer", "1");
    }

    private void TrackPurchaseFailed(string productId, string reason) =>
        AnalyticsManager.Track(
            "iap_failed",
            Of("product_id", productId),
            Of("reason", reason),
            Of("source", ResolveAnalyticsSource(productId, forget: false))
        );

    private void NoteBundleCompensation(string productId, string? skinId, int gems)
    {
        _bundleCompensation = gems > 0 ? (productId, gems) : default;
        if (gems > 0)
            AnalyticsManager.Track("iap_bundle_comp", Of("product_id", productId), Of("skin_id", skinId), Of("gems", gems));
    }

    private static void TrackVehicleDelivered(string vehicleId, string mode, bool wasLive) =>
        AnalyticsManager.Track("iap_vehicle_delivered", Of("vehicle_id", vehicleId), Of("mode", mode), Of("was_live", wasLive));
}
