/*
 * Describes one kind of furniture: its number and id, model, footprint, price and texts. The
 * catalog indexes it by number, id and category, and the cards and price texts read it. The
 * derived properties are worked out from the fields at each read, so they follow a change at once,
 * but the limits on the fields hold only after BringIntoRange has been called.
 */
namespace Quarnby;

/// <summary>A kind of furniture. Its number stands in saves and published layouts: hide a piece, never renumber or remove it.</summary>
public sealed class FurnitureItemData
{
    public const int MaxNo = FurnitureDecor.MaxNo;
    public const int MaxFootprint = 16;
    public const float CellSize = 0.5f;

    public int no;
    public string itemId = "";
    public string nameKey = "";
    public string nameFallback = "";
    public FurnitureCategory category;
    public string prefabResourcePath = "";
    public FurnitureSizeClass sizeClass = FurnitureSizeClass.M;
    public int footprintW = 1;
    public int footprintD = 1;
    public FurniturePlacement placement;
    public FurnitureFunction function;

    /// <summary>Of the model, from its origin; known once the model has been loaded.</summary>
    public Vector3 boundsCenter,
        boundsSize;
    public float yawOffset;
    public FurniturePriceType priceType = FurniturePriceType.Money;
    public int moneyPrice;
    public int gemPrice;
    public string setId = "";
    public LootRarity rarity;

    /// <summary>0 counts the price in money.</summary>
    public int netWorthValue;
    public int comfort = 1;

    /// <summary>Draws the picture of its card.</summary>
    public Func<Sprite>? icon;
    public int sortOrder;
    public bool hidden;

    /// <summary>
    /// An itemId of sofa without a nameKey gives furn_sofa.
    /// </summary>
    public string LocKey => nameKey.Length > 0 ? nameKey : "furn_" + itemId;
    public string DisplayName => Loc.GetOr(LocKey, nameFallback.Length > 0 ? nameFallback : itemId);
    public int Cells => Math.Max(1, footprintW) * Math.Max(1, footprintD);
    public bool IsMoney => priceType == FurniturePriceType.Money;
    public bool IsGems => priceType == FurniturePriceType.Gems;
    public bool IsFree => priceType == FurniturePriceType.Free;
    public bool IsSet => priceType == FurniturePriceType.Set;
    /// <summary>
    /// A value of its own wins; otherwise a piece sold for money counts its price, and one for
    /// gems, from a set or free counts 0.
    /// </summary>
    public int NetWorth =>
        netWorthValue > 0 ? netWorthValue
        : IsMoney ? moneyPrice
        : 0;
    public bool HasPrefab => prefabResourcePath.Length > 0;
    public bool IsVisible => !hidden && HasPrefab;
    public bool IsBed => function == FurnitureFunction.Bed;
    public bool CanSell => IsMoney && moneyPrice > 0;

    /// <summary>
    /// Two cells give S, four M, eight L and nine XL; Status is never worked out from the size.
    /// </summary>
    public static FurnitureSizeClass ClassForCells(int cells) =>
        cells switch
        {
            < 3 => FurnitureSizeClass.S,
            < 5 => FurnitureSizeClass.M,
            < 9 => FurnitureSizeClass.L,
            _ => FurnitureSizeClass.XL,
        };

    /// <summary>
    /// Odd quarter turns swap the sides: 3×2 becomes 2×3 at rot 1 and 3, and stays 3×2 at 0 and 2.
    /// </summary>
    public void FootprintFor(int rot, out int w, out int d) =>
        (w, d) = (rot & 1) == 0 ? (footprintW, footprintD) : (footprintD, footprintW);

    /// <summary>For whoever has filled it in.</summary>
    public void BringIntoRange()
    {
        // 0 stands for no number: the catalog's table skips it and Validate reports it.
        no = Math.Clamp(no, 0, MaxNo);
        moneyPrice = Math.Max(0, moneyPrice);
        gemPrice = Math.Max(0, gemPrice);
        netWorthValue = Math.Max(0, netWorthValue);
        comfort = Math.Max(0, comfort);
        footprintW = Math.Clamp(footprintW, 1, MaxFootprint);
        footprintD = Math.Clamp(footprintD, 1, MaxFootprint);
    }
}
