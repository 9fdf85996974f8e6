namespace Quarnby;

public static class FurnitureTexts
{
    private static readonly string[] StarRows = ["", "★", "★★", "★★★", "★★★★", "★★★★★"];

    public static string StorageTab => Loc.GetOr("furn_cat_storage", "Склад");

    public static string Money(long value) => $"${value:N0}";

    public static string Category(FurnitureCategory category) =>
        category switch
        {
            FurnitureCategory.Living => Loc.GetOr("furn_cat_living", "Гостиная"),
            FurnitureCategory.Bedroom => Loc.GetOr("furn_cat_bedroom", "Спальня"),
            FurnitureCategory.Kitchen => Loc.GetOr("furn_cat_kitchen", "Кухня"),
            FurnitureCategory.Bathroom => Loc.GetOr("furn_cat_bathroom", "Ванная"),
            FurnitureCategory.Decor => Loc.GetOr("furn_cat_decor", "Декор"),
            FurnitureCategory.Plants => Loc.GetOr("furn_cat_plants", "Растения"),
            FurnitureCategory.Tech => Loc.GetOr("furn_cat_tech", "Техника"),
            FurnitureCategory.Premium => Loc.GetOr("furn_cat_premium", "Премиум"),
            _ => category.ToString(),
        };

    public static string Price(FurnitureItemData? item) =>
        item?.priceType switch
        {
            null => "",
            FurniturePriceType.Money => Money(item.moneyPrice),
            FurniturePriceType.Gems => Loc.GetOr("furn_card_gems_fmt", "{0} слитков", item.gemPrice),
            FurniturePriceType.Set => Loc.GetOr("furn_card_set", "Из набора"),
            _ => Loc.GetOr("furn_card_free", "Бесплатно"),
        };

    public static int StarsCount(int comfort) =>
        FurnitureDecor.ComfortStars(comfort, GameBalanceConfig.Instance.apartmentComfortThresholds);

    public static string Stars(int comfort) => StarRows[StarsCount(comfort)];
}
