/*
 * Writes the city's level and one of four messages on a sign. Changes of the city's state and
 * completed orders only mark it dirty; Refresh then takes the first case that holds: a recent
 * completion, the active order, no offers, or offers still to be chosen from. The completion lives
 * in _banner until Frame finds its time used up.
 */
using static Quarnby.CityDevelopmentManager;

namespace Quarnby;

/// <summary>The city's level, and what its hall waits for.</summary>
public sealed class CityHallStatusUI : TradeStatusSign
{
    /// <summary>For so long a completed order is announced.</summary>
    public float doneSeconds = 6;
    public Color progressColor = Color.Hex("#F2C14E"),
        doneColor = Color.Hex("#6FD08C");

    private (int Points, double Until)? _banner;

    protected override void Started()
    {
        base.Started();
        Listen(City?.OnStateChanged, MarkDirty);
        Listen(City?.OnOrderCompleted, Announce);
    }

    protected override void Frame()
    {
        // With no banner the comparison with null is false, so nothing is marked.
        if (Time.RealNow >= _banner?.Until)
        {
            _banner = null;
            MarkDirty();
        }
        base.Frame();
    }

    protected override void Refresh()
    {
        if (City is not { } city)
            return;
        titleText.Show(Loc.GetOr("city_sign_title", "Мэрия · ур. {0}", city.Level));
        var toNext = CityRewardTexts.ToNextLevel(city);
        // Matches only a banner that is set. It stands before the active order, so an order
        // accepted within the 6 seconds appears only once the banner has gone.
        if (_banner is var (points, _))
            Write(Loc.GetOr("city_sign_done", "Заказ выполнен! +{0} очк.", points), doneColor, toNext, city.LevelProgressAt(city.Points));
        else if (city.ActiveOrder is { FirstLine: { Good: { } good } line } order)
            Write(
                Loading(good.LocalizedName, line.Delivered, line.Required),
                progressColor,
                Loc.GetOr("city_sign_reward", "Награда: +{0} очк. · сдавайте у входа", city.PointsFor(order)),
                PortUI.Share(line.Delivered, line.Required)
            );
        else if (city.Offers.Count == 0)
            Write(Loc.GetOr("city_hall_section_sleep", "Город ждёт товаров"), idleColor, "");
        else
            Write(Loc.GetOr("city_sign_choose", "Примите заказ в мэрии"), idleColor, toNext);
    }

    private void Announce(CityOrder order)
    {
        // A second completion replaces the first and starts the time anew.
        _banner = (order.PointsReward, Time.RealNow + doneSeconds);
        MarkDirty();
    }
}
