using static Quarnby.ManagementFeedback;

namespace Quarnby;

/// <summary>One more seat in the office, as the staff's page and the hire panel sell it.</summary>
internal static class SeatSale
{
    public static string AllBought => Loc.GetOr("mgmt_buy_seat_max", "Куплено максимум мест — дальше только улучшение офиса");

    public static string Offer(int cost) => Loc.GetOr("mgmt_buy_seat_btn", "Купить место · ${0}", $"{cost:N0}");

    public static string NoMoneyText(int price) => Loc.GetOr("mgmt_hire_no_money", "Не хватает денег: нужно ${0}", $"{price:N0}");

    /// <summary>Tells the player how it went.</summary>
    public static bool TryBuy()
    {
        if (OfficeManager.Instance is not { } office)
            return false;
        if (office.TryPurchaseWorkplace())
        {
            Toast(Loc.GetOr("mgmt_buy_seat_done", "Новое рабочее место! Мест: {0}", office.TotalSlots));
            RequestSave();
            return true;
        }
        Toast(office.CanPurchaseWorkplace ? NoMoneyText(office.WorkplaceCost) : AllBought);
        if (office.CanPurchaseWorkplace)
            TrackMoneyShortfall("office_workplace", office.WorkplaceCost);
        return false;
    }
}
