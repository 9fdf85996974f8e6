namespace Quarnby.Engine;

/// <summary>The game's side of a store.</summary>
public interface IBillingListener
{
    void OnInitialized();

    void OnInitializeFailed(string reason, string? message);

    /// <summary>An order is paid. It may be reported any number of times, also after it was answered as complete.</summary>
    PurchaseAnswer ProcessPurchase(StoreOrder order);

    /// <param name="reason">None when the store gives no details.</param>
    void OnPurchaseFailed(string? productId, PurchaseFailure? reason, string? message);
}
