namespace Quarnby;

/// <summary>What both the shop's rows and its details say.</summary>
internal static class ItemShopTexts
{
    public static string NoInventory => Loc.GetOr("item_shop_err_no_inventory", "Инвентарь недоступен");
    public static string NoMoney => Loc.GetOr("item_shop_err_no_money", "Не хватает денег");

    public static string LevelNeeded(int level) => Loc.GetOr("item_shop_level_req_fmt", "Доступно с {0} уровня", level);

    public static string ResourceName(ItemShopCatalog.BarterOffer offer) => ResourceWarehouse.NameOf(offer.giveResource);

    public static string BarterName(ItemShopCatalog.BarterOffer offer) =>
        Loc.GetOr("item_shop_barter_name_fmt", "{0} ×{1}", offer.item!.DisplayName, offer.count);

    public static string BarterEffectLine(ItemShopCatalog.BarterOffer offer) =>
        Loc.GetOr("item_shop_barter_effect_fmt", "Обмен: {0} ×{1} из кузова", ResourceName(offer), offer.giveUnits);

    public static string BarterPriceLabel(ItemShopCatalog.BarterOffer offer) =>
        Loc.GetOr("item_shop_barter_price_fmt", "{0} ×{1}", ResourceName(offer), offer.giveUnits);
}
