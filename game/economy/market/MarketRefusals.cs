namespace Quarnby;

/// <summary>Why a trade can't be made, in the words that the market's rules and its window share.</summary>
internal static class MarketRefusals
{
    public static string Locked => Loc.GetOr("market_err_locked", "Рынок ещё закрыт");
    public static string DealActive => Loc.GetOr("market_err_deal_active", "По этому товару уже идут переговоры");
    public static string NoSlot => Loc.GetOr("market_err_no_slot", "Все менеджеры заняты переговорами");
    public static string NoStock => Loc.GetOr("market_err_no_stock", "Недостаточно товара на складе");
    public static string WarehouseFull => Loc.GetOr("port_err_warehouse_full", "Склад полон — освободите место");

    public static string NoMoney(int price) => Loc.GetOr("gas_err_money", "Недостаточно денег (${0:N0})", price);

    public static string NoOrders(int orders) =>
        Loc.GetOr("market_err_no_orders", "Не хватает ордеров ({0}). Выполняйте контракты заказчиков.", orders);

    public static string VolumeRange(int least, int most) =>
        Loc.GetOr("market_err_volume_range", "Объём партии: от {0} до {1}", least, most);
}
