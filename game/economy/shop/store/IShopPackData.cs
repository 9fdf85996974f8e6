namespace Quarnby;

/// <summary>A pack of gems or of money in the store.</summary>
public interface IShopPackData
{
    string IapProductId { get; }
    string PackName { get; }
    Sprite? Icon { get; }
    string FallbackPriceString { get; }
    string BadgeText { get; }
    bool HasBadge { get; }
    int SortOrder { get; }
    CurrencyType CurrencyKind { get; }
    int BaseAmount { get; }
    int BonusAmount { get; }
    bool HasBonus { get; }
    int TotalAmount { get; }
}
