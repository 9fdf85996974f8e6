namespace Quarnby;

/// <summary>A pack of gems or of money in the store.</summary>
[Pending]
public interface IShopPackData
{
    string IapProductId { get; }
    CurrencyType CurrencyKind { get; }
    int TotalAmount { get; }
    string FallbackPriceString { get; }
}
