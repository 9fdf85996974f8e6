/*
 * Turns the rows of furniture.json into the furniture catalog. MakeCatalog completes each row,
 * then registers a factory under the resource path the row was just given. Templates and icons are
 * made when their delegates are called: the icon loads the template by path, and MakeTemplate
 * finds the model by id and writes its bounds back onto the same item.
 */
namespace Quarnby.Content;

/// <summary>Makes the catalog from furniture.json, and what follows from a piece's price and size.</summary>
internal static class FurnitureShop
{
    private const int NetWorthOfGem = 10_000;

    private static readonly Photo Card = new(180, 156)
    {
        Turn = 28,
        Above = 22,
        Icon = "sofa",
    };

    private static IEnumerable<FurnitureModel> Models =>
        [
            .. LivingRoomModels.All,
            .. BedroomModels.All,
            .. KitchenModels.All,
            .. BathroomModels.All,
            .. DecorModels.All,
            .. PlantModels.All,
            .. ApplianceModels.All,
            .. PremiumModels.All,
        ];

    [Resource(FurnitureCatalog.ResourcesName)]
    private static FurnitureCatalog MakeCatalog()
    {
        var items = Resources.Content("leisure/furniture/furniture.json").Read<FurnitureItemData[]>();
        foreach (var item in items)
        {
            // This has to come before the registration, which reads the path set here.
            Complete(item);
            Resources.Add(item.prefabResourcePath, () => MakeTemplate(item));
        }
        return new() { items = items };
    }

    private static Node MakeTemplate(FurnitureItemData item)
    {
        // Single throws when no model, or more than one, has this id, so ids must be unique across
        // the joined lists.
        var look = Models.Single(one => one.Id == item.itemId);
        (item.boundsCenter, item.boundsSize) = (look.Bounds.Centre, look.Bounds.Size);
        return look.MakeTemplate();
    }

    private static void Complete(FurnitureItemData item)
    {
        item.BringIntoRange();
        item.prefabResourcePath = $"{FurnitureCatalog.PrefabResourcesFolder}/{item.itemId}";
        item.icon = () => Pictures.Of(Resources.Load<Node>(item.prefabResourcePath)!, Card);
        item.sortOrder = item.no;
        // Unturned, a piece faces the edit camera.
        item.yawOffset = 180;
        item.sizeClass =
            item.category == FurnitureCategory.Premium ? FurnitureSizeClass.Status : FurnitureItemData.ClassForCells(item.Cells);
        // 25 gems give 250,000; a piece without a gem price gives 0. In the switch below the first
        // match wins, so a gem price outranks a money price, and a price of exactly 100,000 is
        // already Rare.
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
