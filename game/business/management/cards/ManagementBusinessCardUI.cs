/*
 * Shows the gas station in one of two layouts: sales figures when it is owned, price and location
 * when it isn't. Refresh chooses the layout and runs on the station's state event; fuel and
 * earnings are also polled by Frame, which redraws when they differ from the last pair seen. The
 * single action button follows ownership as well, opening the station's own window or marking it
 * on the map.
 */
using static Quarnby.ManagementFeedback;

namespace Quarnby;

/// <summary>The gas station: how it sells, or what it costs and where it is.</summary>
public sealed class ManagementBusinessCardUI : Widget
{
    private const float RefreshInterval = 1;

    public Node ownedRoot = null!,
        lockedRoot = null!;
    public Label statusText = null!,
        fuelText = null!,
        earnedText = null!,
        expensesText = null!,
        priceText = null!,
        actionButtonText = null!;
    public Image fuelFill = null!;
    public Button actionButton = null!;
    public Color sellingColor = new(0.25f, 0.65f, 0.3f),
        warningColor = new(0.75f, 0.6f, 0.15f),
        problemColor = new(0.8f, 0.3f, 0.25f);

    private RefreshTimer _refreshTimer;
    /// <summary>
    /// Fuel and total earned at the last poll, kept so that idle seconds cost no redraw.
    /// </summary>
    private Shown<(float, long)> _shownSales;

    private static GasStationBusinessManager? Station => GasStationBusinessManager.Instance;

    protected override void Prepare() => Listen(actionButton.Clicked, OnActionClicked);

    protected override void Activated() => WhileActive.Listen(Station?.OnStateChanged, Refresh);

    protected override void Frame()
    {
        // The order of the conditions matters: the figures are compared only once the timer is
        // due, which holds redraws by polling to one per interval.
        if (
            Station is { IsOwned: true } station
            && _refreshTimer.IsDue(RefreshInterval)
            && _shownSales.Changes((station.StationFuel, station.TotalEarned))
        )
            Refresh();
    }

    public void Refresh()
    {
        // The whole card disappears when there is no station to speak of.
        Node.IsActive = Station is not null;
        if (Station is not { } station)
            return;
        (ownedRoot.IsActive, lockedRoot.IsActive) = (station.IsOwned, !station.IsOwned);
        if (station.IsOwned)
        {
            ShowSales(station);
            return;
        }
        priceText.Text = Loc.GetOr("mgmt_business_price", "Цена: ${0}", $"{station.PurchaseCost:N0}");
        actionButtonText.Text = Loc.GetOr("mgmt_show_on_map", "Показать на карте");
    }

    private void ShowSales(GasStationBusinessManager station)
    {
        // The first match wins, so a missing operator is reported even if the station has fuel.
        // The last arm is what remains: an operator is there but nothing is being sold.
        var (status, color) = station switch
        {
            { OperatorHired: false } => (Loc.GetOr("mgmt_business_no_operator", "Нет оператора!"), problemColor),
            { IsSelling: true } => (Loc.GetOr("mgmt_business_selling", "Продажи идут"), sellingColor),
            _ => (Loc.GetOr("mgmt_business_no_fuel", "Нет топлива"), warningColor),
        };
        statusText.Show(status, color);
        // The cast cuts off the fraction, so 99.7 litres read as 99.
        fuelText.Text = Loc.GetOr("mgmt_business_fuel", "Топливо: {0}/{1} л", (int)station.StationFuel, station.FuelCapacity);
        // A capacity below 1 gives an empty bar instead of a division by zero. Otherwise 250 of
        // 1000 fills a quarter, and the clamp keeps the bar between 0 and 1.
        fuelFill.FillAmount = station.FuelCapacity < 1 ? 0 : Maths.Clamp01(station.StationFuel / station.FuelCapacity);
        earnedText.Text = Loc.GetOr("mgmt_business_earned", "Заработано: ${0}", $"{station.TotalEarned:N0}");
        // Without an operator no salary is due, so the expenses read as 0.
        var salary = station.OperatorHired ? station.OperatorSalaryPerDay : 0;
        expensesText.Text = Loc.GetOr("mgmt_business_expenses", "Расходы: ${0}/сут.", $"{salary:N0}");
        actionButtonText.Text = Loc.GetOr("mgmt_business_manage", "Управлять");
    }

    private static void OnActionClicked()
    {
        // Both ownership and an existing window are needed to open it. In the remaining cases with
        // a station, an owned one without its window included, the press leads to the map.
        if (Station is { IsOwned: true } && GasStationBusinessPanelUI.Instance is { } window)
            ManagementPanelUI.Instance?.MakeWayFor(window.Open);
        else if (Station is { } forSale)
            NavigateTo(forSale);
    }

    /// <summary>Of the fuel stations only this one is for sale, and it is seldom the player's nearest.</summary>
    private static void NavigateTo(GasStationBusinessManager station)
    {
        // Searched from the station's own position, not the player's, so that the nearest fuel
        // point is the one that belongs to it.
        if (MapManager.Instance?.GetNearestPOI(station.Node.Position, MapPOIType.FuelStation) is not { } point)
        {
            Toast(Loc.GetOr("mgmt_gas_not_found", "Заправка на карте не найдена"));
            return;
        }
        Toast(Loc.GetOr("mgmt_gas_marked", "Заправка отмечена на карте"));
        LeadTo(point.Node);
    }
}
