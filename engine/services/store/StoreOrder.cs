namespace Quarnby.Engine;

public sealed record StoreOrder(string ProductId, string TransactionId, OrderState State)
{
    /// <summary>JSON, whose "Payload" is the store's own.</summary>
    public string Receipt { get; init; } = "";

    /// <summary>Only from a store that tells the dates of subscriptions; others say what they know in the receipt.</summary>
    public IReadOnlyList<SubscriptionInfo>? Subscriptions { get; init; }
}
