/*
 * Shows one model as a card and reports a press on it to the panel. Setup binds the card to a
 * model and a callback and must come first, since Refresh relies on Vehicle being set. After that
 * Refresh changes only the owned count, the overlays and the reason, while picture, selection and
 * guide lock each have a call of their own. ShowCurrency and the badge helpers are static, so that
 * the details pane can draw the same marks on its own nodes.
 */
namespace Quarnby;

/// <summary>One model in the showroom's list. A tap selects it.</summary>
public sealed class CarDealershipSlotUI : Widget
{
    /// <summary>
    /// The lower bound for the smallest size that FitBadgeLabel may set.
    /// </summary>
    private const float SmallestBadgeText = 10;

    public Image vehicleIcon = null!;
    public Label vehicleNameText = null!;
    public Label priceText = null!;
    public Label capacityText = null!;
    public Button selectButton = null!;
    public Node availableOverlay = null!;
    public Node lockedOverlay = null!;
    public Label lockedReasonText = null!;
    public Node selectedHighlight = null!;

    // Marks of the currencies.
    public Node premiumBadge = null!;
    public Node gemIconObj = null!;
    public Node moneyIconObj = null!;
    public Node vipBadge = null!;
    public Node realIconObj = null!;
    public Node chipIconObj = null!;
    public Node casinoBadge = null!;

    public Node ownedBadge = null!;
    public Label ownedCountText = null!;

    public Color premiumPriceColor = new(1, 0.84f, 0),
        realPriceColor = new(0.2f, 0.6f, 1),
        chipsPriceColor = new(0.75f, 0.12f, 0.16f);

    private Action<VehicleData>? _onClick;

    /// <summary>
    /// Null until Setup has run; a press before that does nothing.
    /// </summary>
    public VehicleData? Vehicle { get; private set; }
    public Button SelectButtonRef => selectButton;

    /// <summary>
    /// Besides listening to the button, it looks for the first label on a node named "Capacity"
    /// that isn't capacityText and gives it a localized caption. A card without such a label is
    /// left as it is.
    /// </summary>
    [Unplaced("The card has an icon where a caption for its capacity could stand.")]
    protected override void Prepare()
    {
        Listen(selectButton.Clicked, OnClick);
        foreach (var label in Node.GetAllInChildren<Label>(evenInactive: true))
        {
            // capacityText is passed over because Setup writes the model's own figure there, which
            // a fixed caption would compete with.
            if (label == capacityText || label.Node.Name != "Capacity")
                continue;
            LocalizedText.Attach(label, "dealer_capacity_label");
            break;
        }
    }

    public void Setup(VehicleData vehicle, bool canPurchase, string unavailabilityReason, Action<VehicleData> onClick)
    {
        (Vehicle, _onClick) = (vehicle, onClick);
        vehicleNameText.Text = vehicle.LocalizedName;
        vehicleNameText.Color = Color.Black;
        ShowPrice(vehicle);
        // A tanker is matched before a tractor, the same order as in the panel's CapacityOf, so
        // card and details describe a model alike. A change to one needs the same change in the
        // other.
        capacityText.Text = vehicle switch
        {
            { IsTanker: true } => Loc.GetOr("dealer_tank_capacity", "Цистерна: {0} нефти", vehicle.oilTankCapacity),
            { isTractor: true } => Loc.GetOr("dealer_tractor_capacity", "Тягач под прицеп"),
            _ => Loc.Get("dealer_barrel_capacity", vehicle.cargoCapacity),
        };
        // This opens the button again, so SetFtueLocked has to come after Setup;
        // GenerateVehicleList keeps to that order.
        selectButton.IsInteractable = true;
        Refresh(canPurchase, unavailabilityReason);
    }

    /// <summary>What may change while the card is there.</summary>
    public void Refresh(bool canPurchase, string unavailabilityReason)
    {
        // Counted anew at each refresh, so a purchase or a sale shows without making the card
        // again. Without a garage the count is 0 and the badge is hidden.
        var owned = GarageManager.Instance?.CountOwnedOfModel(Vehicle!.vehicleId) ?? 0;
        ownedBadge.IsActive = owned > 0;
        if (owned > 0)
            ownedCountText.Text = Loc.GetOr("dealer_owned_count", "В гараже: {0}", owned);
        // The model's own flag can still lock a card that the terminal would sell. The two
        // overlays are opposites, so exactly one of them is on.
        var isAvailable = canPurchase && Vehicle!.isAvailable;
        availableOverlay.IsActive = isAvailable;
        lockedOverlay.IsActive = !isAvailable;
        lockedReasonText.Text = unavailabilityReason;
    }

    /// <summary>
    /// Cards keep the factory colour; the colour chosen for a purchase shows only in the details.
    /// </summary>
    public void ShowPicture() => vehicleIcon.ShowOrHide(Vehicle?.PictureIn(VehiclePaint.FactoryIndex));

    public void SetSelected(bool selected) => selectedHighlight.IsActive = selected;

    /// <summary>Only the vehicle that the first-time guide speaks of can be chosen then.</summary>
    public void SetFtueLocked(bool locked)
    {
        FtueHudLock.Apply(Node, locked);
        // The button is closed as well as the node's lock applied, and both are lifted again when
        // locked is false.
        selectButton.IsInteractable = !locked;
    }

    public void OnClick()
    {
        // The callback gets the model and not the card, so the panel looks the card up again by
        // its id.
        if (Vehicle is { } vehicle)
            _onClick?.Invoke(vehicle);
    }

    /// <summary>Shows the icon and the badge of what the vehicle is sold for; the game's own money has no badge.</summary>
    public static void ShowCurrency(
        VehicleData vehicle,
        (Node Money, Node Gems, Node Store, Node Chips) icons,
        (Node Gems, Node Store, Node Chips) badges
    )
    {
        // Each mark is switched on or off outright, never left alone. The details pane uses the
        // same nodes for model after model, and a gem mark would otherwise stay when a money model
        // follows.
        icons.Money.IsActive = vehicle.currencyType == CurrencyType.Soft;
        icons.Gems.IsActive = badges.Gems.IsActive = vehicle.IsPremium;
        icons.Store.IsActive = badges.Store.IsActive = vehicle.IsRealMoney;
        icons.Chips.IsActive = badges.Chips.IsActive = vehicle.IsChips;
        // Only the store badge gets its words from here; the gem and chip badges are just
        // switched.
        if (vehicle.IsRealMoney)
            SetExclusiveLabel(badges.Store);
    }

    /// <summary>Writes on a badge, whose text shrinks rather than breaks.</summary>
    public static void SetExclusiveLabel(Node? badge)
    {
        // A missing badge, or one without a label, is passed over.
        if (badge.Live?.GetInChildren<Label>(evenInactive: true) is not { } label)
            return;
        FitBadgeLabel(label);
        label.Text = Loc.GetOr("dealer_badge_exclusive", "Эксклюзив");
    }

    public static void FitBadgeLabel(Label? text)
    {
        if (text is null)
            return;
        // A size of 30 may shrink to 15, while 16 would halve to 8 and stops at 10. A minimum that
        // is already set is kept, so calling this again doesn't change it.
        if (text.MinFontSize <= 0)
            text.MinFontSize = MathF.Max(SmallestBadgeText, text.FontSize / 2);
        text.Wraps = false;
    }

    private void ShowPrice(VehicleData vehicle)
    {
        priceText.Text = vehicle.FormattedPrice;
        // Money falls to the last case and stays black, as do currency types without a case of
        // their own.
        priceText.Color = vehicle.currencyType switch
        {
            CurrencyType.Hard => premiumPriceColor,
            CurrencyType.Real => realPriceColor,
            CurrencyType.Chips => chipsPriceColor,
            _ => Color.Black,
        };
        ShowCurrency(vehicle, (moneyIconObj, gemIconObj, realIconObj, chipIconObj), (premiumBadge, vipBadge, casinoBadge));
    }
}
