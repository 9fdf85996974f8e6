/*
 * Outcomes with which an attempt to obtain a flat can be answered; the numbers are explicit, so
 * reordering the names changes no value.
 */
namespace Quarnby;

public enum ApartmentPurchaseResult
{
    Started = 0,
    Success = 1,
    Occupied = 2,
    Denied = 3,
    PendingNetwork = 4,
    NoCloud = 5,
    SignInRequired = 6,
    AlreadyOwned = 7,
    PurchasePending = 8,
    InvalidUnit = 9,
    IapTierRequiresIap = 10,
    NotIapTier = 11,
    NotEnoughMoney = 12,
    NoEntitlement = 13,
    ListNotLoaded = 14,
    NotSynced = 15,
    NotConfigured = 16,
    NotSaved = 17,
}
