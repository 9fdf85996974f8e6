namespace Quarnby;

[Pending]
public sealed class IAPManager : Manager<IAPManager>, ISparedByHardReset
{
    private const int MostTransactionKeys = 200;

    public enum RestoreResult
    {
        Restored,
        NothingToRestore,
        Failed,
        NotSupported,
    }

    public event Action? OnIAPReady
    {
        add { }
        remove { }
    }

    /// <summary>The product, and the amount that was delivered.</summary>
    public event Action<string, int>? OnIAPPurchaseSuccess
    {
        add { }
        remove { }
    }

    /// <summary>A product for good turned out to be owned, without the player buying it just now.</summary>
    public event Action<string>? OnIAPOwnershipRestored
    {
        add { }
        remove { }
    }

    /// <summary>The product, and why it failed.</summary>
    public event Action<string, string>? OnIAPPurchaseFailed
    {
        add { }
        remove { }
    }

    /// <summary>Paid, but delivered at the next start.</summary>
    public event Action<string>? OnIAPPurchaseDeferred
    {
        add { }
        remove { }
    }

    /// <summary>A paid vehicle is due, and whether the player bought it just now.</summary>
    public event Action<VehicleData, bool>? OnVehicleIAPPurchased
    {
        add { }
        remove { }
    }

    public List<VehicleData> vehicleIAPCatalog { get; } = [];
    public bool IsInitialized => false;
    public bool IsProcessing => false;
    public bool IsStoreUnavailable => false;

    public List<IShopPackData> GemPacks { get; } = [];
    public List<IShopPackData> MoneyPacks { get; } = [];

    public string GetLocalizedPrice(IShopPackData pack) => pack.FallbackPriceString;

    public string? GetLocalizedPriceByProductId(string productId) => null;

    public bool IsProductAvailable(string productId) => false;

    public static bool IsStoreTimeout(string reason) => false;

    public void PurchaseProduct(string productId) { }

    public bool RequestSubscriptionStatusFetch(string reason) => false;

    public void RequestStoreRetry(string trigger) { }

    public void RestorePurchases(Action<RestoreResult>? onComplete) => onComplete?.Invoke(RestoreResult.NotSupported);

    public static void AppendDeviceDeliveredTransactionKeys(List<string> target) { }

    /// <summary>The oldest keys are dropped. False when the key is there already.</summary>
    public static bool TryAddDeliveredTransactionKey(List<string>? ring, string key)
    {
        if (ring is null || string.IsNullOrEmpty(key) || ring.Contains(key))
            return false;
        ring.Add(key);
        if (ring.Count > MostTransactionKeys)
            ring.RemoveAt(0);
        return true;
    }
}
