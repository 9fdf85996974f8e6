namespace Quarnby.Engine;

public enum PurchaseFailure
{
    PurchasingUnavailable = 0,
    ExistingPurchasePending = 1,
    ProductUnavailable = 2,
    UserCancelled = 4,
    PaymentDeclined = 5,
    DuplicateTransaction = 6,
    StoreNotConnected = 8,
    PurchaseMissing = 9,
    Unknown = 10,
}
