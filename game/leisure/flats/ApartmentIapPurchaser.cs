/*
 * Starts the store purchase of a flat and keeps the chosen unit until the delivery is handled.
 * TryStartPurchase asks Obstacle first, then notes the unit and calls the store;
 * ConsumePendingUnit later hands the unit over and forgets it. The choice lives in memory only,
 * and is cleared at start.
 */
namespace Quarnby;

/// <summary>Buys the right to an elite flat in the store, and remembers meanwhile which one was chosen.</summary>
public static class ApartmentIapPurchaser
{
    public enum StartResult
    {
        Started = 0,
        NoIap = 1,
        NotInitialized = 2,
        Busy = 3,
        ProductUnavailable = 4,
        AlreadyOwned = 5,
        PurchasePending = 6,
        NotIapTier = 7,
        NotSynced = 8,
        SignInRequired = 9,
    }

    /// <summary>0 for none.</summary>
    public static int PendingUnit { get; set; }

    /// <summary>
    /// Empty without a manager, which makes HasIapManager false and Store null, so the other checks
    /// answer false.
    /// </summary>
    public static string ProductId => IAPManager.Instance?.ApartmentIapProductId ?? "";
    public static bool HasIapManager => ProductId.Length > 0;
    public static bool IsStoreReady => Store is { IsInitialized: true };
    public static bool IsBusy => Store is { IsProcessing: true };
    public static bool IsProductAvailable => IsStoreReady && Store!.IsProductAvailable(ProductId);

    private static IAPManager? Store => HasIapManager ? IAPManager.Instance : null;

    [AtStart(StartStage.Earliest)]
    public static void ClearPending() => PendingUnit = 0;

    /// <summary>
    /// Gives the unit once; a second call returns 0.
    /// </summary>
    public static int ConsumePendingUnit()
    {
        var unit = PendingUnit;
        ClearPending();
        return unit;
    }

    /// <summary>
    /// The store's own price comes first, then the tier's fallback, then the default; empty texts
    /// are passed over.
    /// </summary>
    public static string GetPriceLabel(ApartmentTierData? tier) =>
        Store?.GetLocalizedPriceByProductId(ProductId) is { Length: > 0 } price ? price
        : tier is { iapFallbackPrice.Length: > 0 } ? tier.iapFallbackPrice
        : ApartmentTierData.DefaultFallbackPrice;

    /// <summary>Whether the unit is still free is asked when the store has delivered.</summary>
    public static StartResult TryStartPurchase(int unit)
    {
        if (Obstacle(unit) is { } obstacle)
            return obstacle;
        // Noted before the store is called, so that the unit is there even if the store answers at
        // once.
        PendingUnit = unit;
        AnalyticsManager.Track("apt_iap_start", AnalyticsParam.Of("unit", unit));
        Store!.PurchaseProduct(ProductId);
        return StartResult.Started;
    }

    /// <summary>
    /// The first obstacle wins: an owner who isn't reconciled yet gets AlreadyOwned, not NotSynced.
    /// Null means that the way is clear, and also that Store isn't null, on which TryStartPurchase
    /// relies.
    /// </summary>
    private static StartResult? Obstacle(int unit) =>
        ApartmentManager.Instance is not { } flats ? StartResult.NoIap
        : !ApartmentService.CanPurchase ? StartResult.SignInRequired
        : flats.HasApartment || flats.HasStoreFlatElsewhere ? StartResult.AlreadyOwned
        : flats.IsPurchasePending ? StartResult.PurchasePending
        : !flats.IsReconciled ? StartResult.NotSynced
        : !flats.IsIapUnit(unit) ? StartResult.NotIapTier
        : !HasIapManager ? StartResult.NoIap
        : !IsStoreReady ? StartResult.NotInitialized
        : IsBusy ? StartResult.Busy
        : !IsProductAvailable ? StartResult.ProductUnavailable
        : null;
}
