namespace Quarnby.Engine;

/// <summary>What a store says of a product just now.</summary>
/// <param name="HasReceipt">The player holds an order of it.</param>
public readonly record struct StoreProduct(bool IsAvailable, string PriceText, decimal Price, string CurrencyCode, bool HasReceipt);
