namespace Quarnby.Engine;

public enum PurchaseAnswer
{
    /// <summary>The goods are safe, and the store closes the order.</summary>
    Complete,

    /// <summary>The store reports the order again at the next start.</summary>
    Pending,
}
