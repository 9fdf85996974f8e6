namespace Quarnby.Content;

/// <summary>Makes the catalog from furniture.json, and what follows from a piece's price and size.</summary>
internal static class FurnitureShop
{
    private const int NetWorthOfGem = 10_000;

    [Resource(FurnitureCatalog.ResourcesName)]
    private static FurnitureCatalog MakeCatalog()
    {
        var items = RecordJson.Read<FurnitureItemData[]>(Resources.Load<string>("leisure/furniture/furniture.json")) ?? [];
        foreach (var item in items)
            Complete(item);
        return new() { items = items };
    }

    private static void Complete(FurnitureItemData item)
    {
        item.BringIntoRange();
        item.prefabResourcePath = $"{FurnitureCatalog.PrefabResourcesFolder}/{item.itemId}";
        item.sortOrder = item.no;
        item.sizeClass =
            item.category == FurnitureCategory.Premium ? FurnitureSizeClass.Status : FurnitureItemData.ClassForCells(item.Cells);
        item.netWorthValue = item.gemPrice * NetWorthOfGem;
        (item.priceType, item.rarity) = item switch
        {
            { gemPrice: > 0 } => (FurniturePriceType.Gems, LootRarity.Legendary),
            { moneyPrice: 0 } => (FurniturePriceType.Free, LootRarity.Common),
            { moneyPrice: < 100_000 } => (FurniturePriceType.Money, LootRarity.Common),
            { moneyPrice: < 300_000 } => (FurniturePriceType.Money, LootRarity.Rare),
            { moneyPrice: < 900_000 } => (FurniturePriceType.Money, LootRarity.Epic),
            _ => (FurniturePriceType.Money, LootRarity.Legendary),
        };
    }
}
