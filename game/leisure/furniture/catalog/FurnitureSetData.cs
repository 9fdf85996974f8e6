/*
 * Describes a set of furniture, which the catalog finds by its setId; a piece names its set by the
 * same kind of id.
 */
namespace Quarnby;

/// <summary>Pieces that are unlocked together. Nothing sells a set yet: the save says which are owned.</summary>
public sealed class FurnitureSetData
{
    public string setId = "";
    public string nameKey = "";
    public string nameFallback = "";
    public FurnitureItemData[] items = [];
    public SetPriceType priceType;
    /// <summary>
    /// Clamped on write, so a negative price is stored as 0.
    /// </summary>
    public int gemPrice
    {
        get;
        set => field = Math.Max(0, value);
    }
    public string iapProductId = "";
    public string iapFallbackPrice = "$9.99";
    public bool hidden;

    public enum SetPriceType
    {
        Gems = 0,
        Iap = 1,
    }

    public string DisplayName =>
        Loc.GetOr(nameKey.Length > 0 ? nameKey : "furnset_" + setId, nameFallback.Length > 0 ? nameFallback : setId);
    public int Count => items.Length;

    /// <summary>
    /// Compares by reference, as FurnitureItemData defines no equality of its own.
    /// </summary>
    public bool Contains(FurnitureItemData? item) => item is not null && items.Contains(item);
}
