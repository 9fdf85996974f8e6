namespace Quarnby;

// The chosen model: what it can do, what it earns, and whether it beats the vehicles that the player has.
public sealed partial class CarDealershipPanelUI
{
    public Node? detailsPanel,
        chooseHint;
    public Image? vehicleImage;
    public Label? vehicleNameText,
        vehicleDescriptionText;
    public Label? cargoCapacityText,
        maxSpeedText,
        fuelCapacityText,
        priceText;
    public Label? incomePerTripText,
        paybackText;
    public Label? cargoDeltaText,
        speedDeltaText,
        fuelDeltaText;
    public Color deltaBetterColor = new(0.25f, 0.65f, 0.3f),
        deltaWorseColor = new(0.55f, 0.55f, 0.55f);

    // Marks of the currencies.
    public Node? softCurrencyIcon,
        hardCurrencyIcon,
        realCurrencyIcon,
        chipsCurrencyIcon;
    public Node? premiumBadge,
        vipBadge,
        casinoBadge;

    /// <summary>What the first trailer for the tractor would carry.</summary>
    public static int TractorTrailerSlots(VehicleData vehicle) =>
        TrailerManager.Instance?.trailerCatalog.Find(t => t is { isAvailable: true } && t.hitchClass == vehicle.hitchClass)?.cargoSlots
        ?? 0;

    private static int CapacityOf(VehicleData vehicle) =>
        vehicle.IsTanker ? vehicle.oilTankCapacity
        : vehicle.isTractor ? TractorTrailerSlots(vehicle)
        : vehicle.cargoCapacity;

    private void ShowVehicleDetails(VehicleData vehicle)
    {
        if (detailsPanel.Live is not { } details)
            return;
        details.IsActive = true;
        chooseHint.Live?.IsActive = false;
        vehicleNameText.Live?.Text = vehicle.LocalizedName;
        vehicleDescriptionText.Live?.Text = Loc.Get(vehicle.description);
        cargoCapacityText.Live?.Text = $"{CapacityOf(vehicle)}";
        maxSpeedText.Live?.Text = Loc.Get("dealer_speed_value", vehicle.maxSpeed);
        fuelCapacityText.Live?.Text = Loc.Get("dealer_fuel_value", vehicle.fuelCapacity);
        priceText.Live?.Text = vehicle.FormattedPrice;
        ShowCurrency(vehicle);
        ShowPurchasePaint();
        RefreshEconomics(vehicle);
        RefreshDeltas(vehicle);
        UpdateBuyButton(vehicle);
    }

    private void ShowCurrency(VehicleData vehicle)
    {
        softCurrencyIcon.Live?.IsActive = vehicle.currencyType == CurrencyType.Soft;
        hardCurrencyIcon.Live?.IsActive = vehicle.IsPremium;
        realCurrencyIcon.Live?.IsActive = vehicle.IsRealMoney;
        chipsCurrencyIcon.Live?.IsActive = vehicle.IsChips;
        premiumBadge.Live?.IsActive = vehicle.IsPremium;
        vipBadge.Live?.IsActive = vehicle.IsRealMoney;
        casinoBadge.Live?.IsActive = vehicle.IsChips;
        if (vehicle.IsRealMoney)
            CarDealershipSlotUI.SetExclusiveLabel(vipBadge);
    }

    private void RefreshEconomics(VehicleData vehicle)
    {
        var income = CapacityOf(vehicle) * (OilPriceManager.Instance?.GetCurrentPricePerUnit() ?? 0);
        incomePerTripText.Live?.ShowOrHide(
            income > 0 ? Loc.GetOr("dealer_income_per_trip", "Доход за рейс (нефть): ~${0}", $"{income:N0}") : null
        );
        var pays = income > 0 && vehicle is { currencyType: CurrencyType.Soft, EffectivePrice: > 0 };
        var trips = pays ? Math.Max(1, (int)MathF.Ceiling(vehicle.EffectivePrice / (float)income)) : 0;
        paybackText.Live?.ShowOrHide(pays ? Loc.GetOr("dealer_payback_trips", "Окупится за ~{0} рейс.", trips) : null);
    }

    private void RefreshDeltas(VehicleData vehicle)
    {
        if (cargoDeltaText.Live is null && speedDeltaText.Live is null && fuelDeltaText.Live is null)
            return;
        var (owned, cargo, speed, fuel) = (0, 0, 0f, 0f);
        foreach (var one in GarageManager.Instance?.GetAllVehicles() ?? [])
        {
            if (GarageVehicleInfo.GetData(one) is not { } data)
                continue;
            owned++;
            (cargo, speed, fuel) = (
                Math.Max(cargo, data.cargoCapacity),
                MathF.Max(speed, data.maxSpeed),
                MathF.Max(fuel, data.fuelCapacity)
            );
        }
        SetDelta(cargoDeltaText.Live, owned > 0 && vehicle is { IsTanker: false, isTractor: false }, vehicle.cargoCapacity - cargo);
        SetDelta(speedDeltaText.Live, owned > 0, Maths.Round(vehicle.maxSpeed - speed));
        SetDelta(fuelDeltaText.Live, owned > 0, Maths.Round(vehicle.fuelCapacity - fuel));
    }

    private void SetDelta(Label? text, bool mayShow, int delta)
    {
        text?.ShowOrHide(
            !mayShow || delta == 0 ? null
            : delta > 0 ? $"+{delta}"
            : $"{delta}"
        );
        text?.Color = delta > 0 ? deltaBetterColor : deltaWorseColor;
    }
}
