namespace Quarnby;

// The header, the cards and the rows. Money, kits and drivers refresh them in place; vehicles and spots that come or go
// build them anew.
public sealed partial class GaragePanelUI
{
    private Node? _selectedVehicle;

    private void RebuildAll()
    {
        if (slotRows is null)
            RebuildVehicleList();
        else
            RebuildRows(slotRows);
        RefreshHeader();
    }

    private void RefreshHeader()
    {
        if (GarageManager.Instance is { } garage)
        {
            slotsCountText.Text = ShowsCards
                ? Loc.GetOr("garage_occupied_value", "{0} / {1}", garage.VehicleCount, garage.UnlockedSlots)
                : Loc.GetOr("garage_slots_count", "Мест: {0}/{1}", garage.UnlockedSlots, garage.TotalSpots);
        }
        if (PlayerWallet.Instance is { } wallet)
            playerMoneyText.Live?.Text = Dollars.Of(wallet.Money);
        var gems = GarageManager.Instance?.GetNextSlotGemsCost() ?? 0;
        upgradeGemsButton.Node.IsActive = gems > 0;
        if (gems > 0)
            upgradeGemsButtonText.Text = Loc.GetOr("garage_buy_slot_gems", "За слитки — {0}", gems);
    }

    private void RefreshRowsLight()
    {
        foreach (var card in vehicleCards)
            card.Refresh();
        if (ShowsCards)
            details.Refresh();
        foreach (var row in slotRows ?? Enumerable.Empty<GarageSlotRowUI>())
            row.Refresh();
    }

    private void RebuildVehicleList()
    {
        vehicleCards.Clear();
        spotCards.Clear();
        if (GarageManager.Instance is { } garage)
        {
            for (var i = 0; i < garage.TotalSpots; i++)
                if (garage.GetVehicleAtSpot(i) is { } vehicle)
                    vehicleCards.Add($"Vehicle_P{i + 1}").Bind(vehicle, OnVehicleClicked);
            AddSpotCards(garage);
        }
        foreach (var card in vehicleCards)
            card.ShowPicture();
        vehiclesCountText.Live?.Text = $"{vehicleCards.Count}";
        SelectVehicle(vehicleCards.FirstOrDefault(c => c.Vehicle == _selectedVehicle)?.Vehicle ?? vehicleCards.FirstOrDefault()?.Vehicle);
        vehicleListScroll.StopMovement();
        vehicleListScroll.Progress = 0;
    }

    private void AddSpotCards(GarageManager garage)
    {
        for (var i = 0; i < garage.UnlockedSlots; i++)
            if (garage.GetVehicleAtSpot(i) is null)
                spotCards.Add($"Free_P{i + 1}").ShowFree(i);
        if (garage.UnlockedSlots < garage.TotalSpots)
            spotCards.Add($"Next_P{garage.UnlockedSlots + 1}").ShowNext(garage.UnlockedSlots);
    }

    /// <summary>Keys and gamepad go on to what the vehicle needs.</summary>
    private void OnVehicleClicked(Node vehicle)
    {
        SelectVehicle(vehicle);
        if (Interface.Selected?.Node.GetInParents<GarageVehicleCardUI>() is not null && details.NeededAction is { } action)
            Interface.Selected = action;
    }

    private void SelectVehicle(Node? vehicle)
    {
        _selectedVehicle = vehicle;
        foreach (var card in vehicleCards)
            card.SetSelected(card.Vehicle == vehicle);
        details.Show(vehicle);
    }

    private void RebuildRows(RowList<GarageSlotRowUI> rows)
    {
        rows.Clear();
        for (var i = 0; i < GarageManager.Instance?.TotalSpots; i++)
            rows.Add().Setup(this, i);
    }
}
