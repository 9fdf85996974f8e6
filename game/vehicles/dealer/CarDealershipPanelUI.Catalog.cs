/*
 * Turns the models in _currentVehicles into sorted cards and keeps track of the chosen one.
 * GenerateVehicleList sorts, makes new cards only when the sequence differs, asks the terminal
 * about each model, marks the choice and then applies the guide's restriction. A press on a card
 * comes back through OnVehicleSlotClicked, which sets SelectedVehicle and fills the details.
 * _currentVehicles has to be set before the list is generated.
 */
namespace Quarnby;

// The models as cards. While they stay the same, the cards are only refreshed, so that a press in progress isn't lost.
public sealed partial class CarDealershipPanelUI
{
    public RowList<CarDealershipSlotUI> slots = null!;

    private VehicleData?[] _currentVehicles = [];

    public Node slotTemplate => slots.Template.Node;
    public Node? vehicleListContainer => slotTemplate.Parent;
    public VehicleData? SelectedVehicle { get; private set; }

    /// <summary>The card of a model, for whoever points at it.</summary>
    public CarDealershipSlotUI? FindSlot(string? vehicleId) =>
        string.IsNullOrEmpty(vehicleId) ? null : slots.FirstOrDefault(s => s.Vehicle?.vehicleId == vehicleId);

    /// <summary>Money first, then chips, gems and the store; the cheaper before the dearer.</summary>
    public static int CompareCatalogOrder(VehicleData a, VehicleData b)
    {
        // A model for 500 money against one for 20 gems gives groups 0 and 2, so the money one
        // comes first though its number is higher. Prices are compared only within one group,
        // since amounts in different currencies mean nothing to each other.
        var byGroup = GroupOf(a).CompareTo(GroupOf(b));
        return byGroup != 0 ? byGroup : a.EffectivePrice.CompareTo(b.EffectivePrice);
    }

    public void OnVehicleSlotClicked(VehicleData vehicle)
    {
        if (vehicle != SelectedVehicle)
        {
            SelectedVehicle = vehicle;
            window.start = FindSlot(vehicle.vehicleId)?.selectButton;
            MarkSelected();
            ShowVehicleDetails(vehicle);
        }
        // The second press on a card leads on to its button, and leaves the colour as it was chosen.
        else if (buyButton.IsUsable && Interface.Selected == FindSlot(vehicle.vehicleId)?.selectButton)
            Interface.Selected = buyButton;
        // Reached on a repeated press too, so pressing the same real-money card again asks the
        // store for another retry while it isn't initialized.
        if (vehicle.IsRealMoney)
            ExplainStore();
    }

    private static int GroupOf(VehicleData vehicle) =>
        vehicle.currencyType switch
        {
            CurrencyType.Soft => 0,
            CurrencyType.Chips => 1,
            CurrencyType.Hard => 2,
            _ => 3,
        };

    private void GenerateVehicleList()
    {
        // OfType drops the null entries, so the cards made below have a model.
        var models = _currentVehicles.OfType<VehicleData>().ToList();
        models.Sort(CompareCatalogOrder);
        // The comparison takes in order as well as content: a price change that swaps two models
        // makes new cards too.
        if (!models.SequenceEqual(slots.Select(static s => s.Vehicle)))
            MakeCards(models);
        foreach (var slot in slots)
            slot.Refresh(_terminal.Live?.CanPurchase(slot.Vehicle) ?? false, _terminal.Live?.GetUnavailabilityReason(slot.Vehicle) ?? "");
        MarkSelected();
        // Last, because it may choose a card itself and needs the cards made and refreshed by
        // then.
        RestrictToGuidesVehicle();
    }

    private void MakeCards(List<VehicleData> models)
    {
        slots.Clear();
        // The refusal given here is only a start value; GenerateVehicleList refreshes the new
        // cards with the terminal's answer right after.
        foreach (var model in models)
            slots.Add($"Vehicle_{model.vehicleId}").Setup(model, canPurchase: false, "", OnVehicleSlotClicked);
    }

    private void RestrictToGuidesVehicle()
    {
        if (FtueGates.RestrictedDealerVehicleId is not { } only)
            return;
        foreach (var slot in slots)
            slot.SetFtueLocked(slot.Vehicle!.vehicleId != only);
        // Once the guide's model is selected this is skipped, so later refreshes don't press its
        // card again. If the model has no card, the selection stays as it was.
        if (SelectedVehicle?.vehicleId != only && FindSlot(only)?.Vehicle is { } wanted)
            OnVehicleSlotClicked(wanted);
    }

    private void MarkSelected()
    {
        foreach (var slot in slots)
            slot.SetSelected(slot.Vehicle == SelectedVehicle);
    }

    private void ExplainStore()
    {
        if (IAPManager.Instance is { IsInitialized: false } store)
        {
            // Read before the retry is asked for, so the message goes by the state the player
            // pressed in.
            var wasUnavailable = store.IsStoreUnavailable;
            store.RequestStoreRetry("dealer_select");
            if (wasUnavailable)
            {
                ShowMessage(Loc.GetOr("econ_shop_retrying", "Магазин недоступен. Повторяем подключение…"), 3);
                return;
            }
        }
        // The note is only for a garage where no physical spot is free but a sale could free one.
        // Without a garage the pattern doesn't match and nothing is shown.
        if (GarageManager.Instance is not { HasFreePhysicalSpot: false, CanFreeSpotBySelling: true })
            return;
        ShowMessage(
            Loc.GetOr("dealer_iap_garage_full_note", "Все места гаража заняты. Купленная машина будет ждать, пока вы не освободите место."),
            4
        );
    }
}
