namespace Quarnby.Engine;

/// <summary>The way to a store. All answers come later, on the main thread.</summary>
public interface IBillingClient
{
    Signal<IReadOnlyList<StoreOrder>> PurchasesFetched { get; }

    /// <summary>The reason, and the store's message.</summary>
    Signal<string, string> PurchasesFetchFailed { get; }

    bool IsNetworkReachable { get; }

    /// <summary>What is owned or subscribed to, and what was paid and not yet completed.</summary>
    IReadOnlyList<StoreOrder> Purchases { get; }

    /// <summary>Connects. After that, whatever is owned for good or was never completed is delivered again.</summary>
    void Initialize(IBillingListener listener, IReadOnlyList<ProductDefinition> products);

    /// <summary>None for a product that wasn't registered.</summary>
    StoreProduct? ProductOf(string productId);

    void Purchase(string productId);

    void FetchPurchases();

    /// <summary>The subscription runs to the end of its paid time.</summary>
    void CancelRenewal(string productId);
}
