/*
 * Gives the furniture screens their wording. Texts are looked up in Loc by key, with Russian
 * fallbacks, each time they are asked for, and amounts go in as arguments. Stars goes through
 * StarsCount, which takes its thresholds from the balance config.
 */
using Result = Quarnby.ApartmentDecorManager.PlaceResult;

namespace Quarnby;

public static class FurnitureTexts
{
    /// <summary>
    /// Indexed by the number of stars, so StarsCount must stay within 0 to 5; more stars need more
    /// rows here.
    /// </summary>
    private static readonly string[] StarRows = ["", "★", "★★", "★★★", "★★★★", "★★★★★"];

    public static string StorageTab => Loc.GetOr("furn_cat_storage", "Склад");
    public static string StorageEmpty => Loc.GetOr("furn_edit_storage_empty", "Склад пуст — купленное, но убранное появится здесь");
    public static string NotOwner => Loc.GetOr("apt_furn_not_owner", "Обустраивать может только хозяин");
    public static string Blocked => Loc.GetOr("apt_furn_blocked", "Здесь нельзя поставить");
    public static string NoModel => Loc.GetOr("apt_furn_no_prefab", "Модель предмета не найдена");
    public static string Stored => Loc.GetOr("apt_furn_stored", "Убрано на склад");

    public static string Money(long value) => Dollars.Of(value);

    /// <summary>
    /// A value outside the enum shows as its plain number instead of throwing.
    /// </summary>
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

    /// <summary>
    /// The null arm catches a missing piece, because item?.priceType is then null. The last arm
    /// takes Free and any value not listed.
    /// </summary>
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

    public static string Limit(int cap) => Loc.GetOr("apt_furn_limit_fmt", "Лимит мебели в этой квартире: {0}", cap);

    /// <summary>
    /// The refund is grouped before it goes in, so Loc receives a ready string: 12500 becomes
    /// 12,500 where the culture uses commas.
    /// </summary>
    public static string Sold(int refund) => Loc.GetOr("apt_furn_sold_fmt", "Продано за ${0}", $"{refund:N0}");

    public static string Committed(bool isPublished) =>
        isPublished
            ? Loc.GetOr("apt_furn_published", "Расстановка сохранена")
            : Loc.GetOr("apt_furn_publish_later", "Расстановка сохранена — гости увидят при следующем визите");

    /// <summary>
    /// Ok has two wordings: paid 0 says only that the piece was placed, paid 1500 that it was
    /// bought for that sum. The arm with the condition must stay above the plain Ok, which would
    /// otherwise take both. NoGrid and Blocked read alike, and a result without an arm falls to the
    /// missing-model text. Without a manager the limit is shown as 0.
    /// </summary>
    public static string PlaceResult(ApartmentDecorManager? decorManager, Result result, FurnitureItemData? item, int paid) =>
        result switch
        {
            Result.Ok when paid < 1 => Loc.GetOr("apt_furn_placed_fmt", "Поставлено: {0}", item?.DisplayName ?? "?"),
            Result.Ok => Loc.GetOr("apt_furn_bought_fmt", "Куплено и поставлено: {0} за ${1}", item?.DisplayName ?? "?", $"{paid:N0}"),
            Result.NotOwner => NotOwner,
            Result.Busy => "…",
            Result.Limit => Limit(decorManager?.Cap ?? 0),
            Result.NoGrid or Result.Blocked => Blocked,
            Result.NotInInventory => StorageEmpty,
            Result.NoMoney => Loc.GetOr("apt_furn_no_money", "Не хватает денег"),
            Result.NoGems => Loc.GetOr("apt_furn_no_gems", "Не хватает слитков"),
            Result.NoSet => Loc.GetOr("apt_furn_no_set", "Предмет из набора — сначала откройте набор"),
            _ => NoModel,
        };
}
