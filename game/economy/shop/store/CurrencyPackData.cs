namespace Quarnby;

/// <summary>What packs of gems and of money have in common.</summary>
public abstract class CurrencyPackData(string productId, string name) : IShopPackData
{
    public string iapProductId = productId;
    public string packName = name;
    public string fallbackPriceString = "$0.99";
    public string badgeText = "";
    public int sortOrder;

    /// <summary>Takes the picture, or gives the one taken before.</summary>
    public Func<Sprite?>? drawPicture;

    public Sprite? icon => drawPicture?.Invoke();
    public string LocalizedName => Loc.GetOr("shop_pack_" + iapProductId, packName);

    public string IapProductId => iapProductId;
    public string PackName => packName;
    public Sprite? Icon => icon;
    public string FallbackPriceString => fallbackPriceString;
    public string BadgeText => badgeText;
    public bool HasBadge => badgeText.Length > 0;
    public int SortOrder => sortOrder;
    public abstract CurrencyType CurrencyKind { get; }
    public abstract int BaseAmount { get; }
    public abstract int BonusAmount { get; }
    public bool HasBonus => BonusAmount > 0;
    public int TotalAmount => BaseAmount + BonusAmount;
}
