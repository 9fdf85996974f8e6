/*
 * Fills the pane for the chosen model. ShowVehicleDetails writes the plain figures and then calls
 * the helpers for colours, economics, delivery, comparison and the buy button. SelectedVehicle
 * must be set before it runs, because the paint row and the picture read the model from there and
 * not from the parameter. RefreshSelectedAndList goes straight to the buy button, so a changed
 * balance alone doesn't work out income or differences anew.
 */
namespace Quarnby;

// The chosen model: what it can do, what it earns, and whether it beats the vehicles that the player has.
public sealed partial class CarDealershipPanelUI
{
    public Node detailsPanel = null!;
    public Node chooseHint = null!;
    public Image vehicleImage = null!;
    public Label vehicleNameText = null!;
    public Label vehicleDescriptionText = null!;
    public Label cargoCapacityText = null!;
    public Label maxSpeedText = null!;
    public Label fuelCapacityText = null!;
    public Label priceText = null!;
    public Label incomePerTripText = null!;
    public Label paybackText = null!;

    /// <summary>What it costs beside its price until it earns anything.</summary>
    public Label trailerText = null!;

    /// <summary>Where it will stand.</summary>
    public Label deliveryText = null!;
    public Label cargoDeltaText = null!;
    public Label speedDeltaText = null!;
    public Label fuelDeltaText = null!;
    public Color deltaBetterColor = new(0.25f, 0.65f, 0.3f),
        deltaWorseColor = new(0.55f, 0.55f, 0.55f);

    // Marks of the currencies.
    public Node softCurrencyIcon = null!;
    public Node hardCurrencyIcon = null!;
    public Node realCurrencyIcon = null!;
    public Node chipsCurrencyIcon = null!;
    public Node premiumBadge = null!;
    public Node vipBadge = null!;
    public Node casinoBadge = null!;

    /// <summary>What the first trailer for the tractor would carry.</summary>
    public static int TractorTrailerSlots(VehicleData vehicle) => FirstTrailerFor(vehicle)?.cargoSlots ?? 0;

    /// <summary>
    /// The first match in catalog order, not the cheapest. Capacity and trailer price both come
    /// from this one trailer, so the income and the payback speak of the same rig.
    /// </summary>
    private static TrailerData? FirstTrailerFor(VehicleData vehicle) =>
        TrailerManager.Instance?.trailerCatalog.Find(t => t is { isAvailable: true } && t.hitchClass == vehicle.hitchClass);

    /// <summary>Nothing for who has a trailer that fits, or gets one with it.</summary>
    private static int PriceOfTrailer(VehicleData vehicle) =>
        !vehicle.isTractor
        || TrailerManager.GetBundledTrailerId(vehicle.vehicleId) is not null
        || TrailerManager.Instance is not { } trailers
        || trailers.SpawnedTrailers.Any(one => trailers.GetTrailerData(one.TrailerDataId)?.hitchClass == vehicle.hitchClass)
            ? 0
            : FirstTrailerFor(vehicle)?.price ?? 0;

    /// <summary>
    /// A tanker is asked for first, so one that is also a tractor counts by its tank. A tractor
    /// without a matching trailer has a capacity of 0, which also hides its income and payback.
    /// </summary>
    private static int CapacityOf(VehicleData vehicle) =>
        vehicle.IsTanker ? vehicle.oilTankCapacity
        : vehicle.isTractor ? TractorTrailerSlots(vehicle)
        : vehicle.cargoCapacity;

    private void ShowVehicleDetails(VehicleData vehicle)
    {
        detailsPanel.IsActive = true;
        chooseHint.IsActive = false;
        vehicleNameText.Text = vehicle.LocalizedName;
        vehicleDescriptionText.Text = Loc.Get(vehicle.description);
        cargoCapacityText.Text = $"{CapacityOf(vehicle)}";
        maxSpeedText.Text = Loc.Get("dealer_speed_value", vehicle.maxSpeed);
        fuelCapacityText.Text = Loc.Get("dealer_fuel_value", vehicle.fuelCapacity);
        priceText.Text = vehicle.FormattedPrice;
        CarDealershipSlotUI.ShowCurrency(
            vehicle,
            (softCurrencyIcon, hardCurrencyIcon, realCurrencyIcon, chipsCurrencyIcon),
            (premiumBadge, vipBadge, casinoBadge)
        );
        ShowPurchasePaint();
        RefreshEconomics(vehicle);
        ShowDelivery();
        RefreshDeltas(vehicle);
        UpdateBuyButton(vehicle);
    }

    /// <summary>
    /// With a capacity of 20 and oil at 50 a trip brings 1,000. A price of 10,000 and a trailer for
    /// 2,500 make 12.5 trips, which is rounded up to 13.
    /// </summary>
    private void RefreshEconomics(VehicleData vehicle)
    {
        // Without a market the unit price is 0, and both the income and the payback line are
        // hidden.
        var income = CapacityOf(vehicle) * (MarketDealManager.Instance?.GetInstantSellPricePerUnit(ResourceType.Oil) ?? 0);
        incomePerTripText.ShowOrHide(
            income > 0 ? Loc.GetOr("dealer_income_per_trip", "Доход за рейс (нефть): ~${0}", $"{income:N0}") : null
        );
        var trailer = PriceOfTrailer(vehicle);
        trailerText.ShowOrHide(trailer > 0 ? Loc.Get("dealer_needs_trailer", $"{trailer:N0}") : null);
        // Income is in money, so a payback can be worked out only for a model sold for money. A
        // price of 0 has nothing to pay back.
        var pays = income > 0 && vehicle is { currencyType: CurrencyType.Soft, EffectivePrice: > 0 };
        var trips = pays ? Math.Max(1, (int)MathF.Ceiling((vehicle.EffectivePrice + trailer) / (float)income)) : 0;
        paybackText.ShowOrHide(pays ? Loc.GetOr("dealer_payback_trips", "Окупится за ~{0} рейс.", trips) : null);
    }

    private void ShowDelivery()
    {
        // While purchases stay at the spawn point there is no way to the garage to tell of, so the
        // line is hidden. Otherwise the distance runs from the terminal to the garage's spot 0.
        var garage = FtueGates.DealerPurchaseStaysAtSpawn ? null : GarageManager.Instance?.GetSpotTransform(0);
        deliveryText.ShowOrHide(
            garage is not null && _terminal.Live is { } here
                ? Loc.Get("dealer_waits_in_garage", Loc.Get("map_distance_meters", Maths.FlatDistance(here.Node.Position, garage.Position)))
                : null
        );
    }

    /// <summary>
    /// The best value of each figure is taken on its own, so the three may come from different
    /// vehicles. With one owned at 10 cargo and speed 120 and another at 30 and 80, a model with 20
    /// and 100 shows -10 and -20.
    /// </summary>
    private void RefreshDeltas(VehicleData vehicle)
    {
        var owned = 0;
        var cargo = 0;
        var speed = 0f;
        var fuel = 0f;
        foreach (var one in GarageManager.Instance?.GetAllVehicles() ?? [])
        {
            // A vehicle whose data can't be found isn't counted. If that leaves none, owned stays
            // 0 and no difference is shown, instead of one measured against zero.
            if (GarageVehicleInfo.GetData(one) is not { } data)
                continue;
            owned++;
            cargo = Math.Max(cargo, data.cargoCapacity);
            speed = MathF.Max(speed, data.maxSpeed);
            fuel = MathF.Max(fuel, data.fuelCapacity);
        }
        // Tankers and tractors are left out, since the capacity shown for them isn't their
        // cargoCapacity and the difference wouldn't fit the figure beside it.
        SetDelta(cargoDeltaText, owned > 0 && vehicle is { IsTanker: false, isTractor: false }, vehicle.cargoCapacity - cargo);
        // Rounded to whole numbers before the comparison, so a difference that rounds to 0 is
        // hidden like no difference at all.
        SetDelta(speedDeltaText, owned > 0, Maths.Round(vehicle.maxSpeed - speed));
        SetDelta(fuelDeltaText, owned > 0, Maths.Round(vehicle.fuelCapacity - fuel));
    }

    /// <summary>
    /// A delta of 5 gives "+5" in the better colour and -5 gives "-5" in the worse one; only the
    /// plus has to be written by hand. For 0 the text is hidden, so its colour doesn't matter.
    /// </summary>
    private void SetDelta(Label text, bool mayShow, int delta)
    {
        text.ShowOrHide(
            !mayShow || delta == 0 ? null
            : delta > 0 ? $"+{delta}"
            : $"{delta}"
        );
        text.Color = delta > 0 ? deltaBetterColor : deltaWorseColor;
    }
}
