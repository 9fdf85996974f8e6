namespace Quarnby.Engine;

/// <param name="CancelledAt">When it was refunded; the default date if it wasn't.</param>
public sealed record SubscriptionInfo(string ProductId, DateTime ExpiresAt, DateTime CancelledAt = default, bool Renews = true);
