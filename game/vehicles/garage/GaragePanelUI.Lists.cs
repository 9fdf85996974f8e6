namespace Quarnby;

// The header, the cards and the rows. Money, kits and drivers refresh them in place; vehicles and spots that come or go
// build them anew.
public sealed partial class GaragePanelUI
{
    private readonly List<GarageSlotRowUI> _rows = [];
    private readonly List<GarageVehicleCardUI> _vehicleCards = new(16);
    private readonly List<Node> _spotCards = new(16);
    private Node? _selectedVehicle;
    private Routine? _showingPictures;

    private void RebuildAll()
    {
        if (ShowsCards)
            RebuildVehicleList();
        else
            RebuildRows();
        RefreshHeader();
    }

    private void RefreshHeader()
    {
        if (GarageManager.Instance is { } garage)
        {
            slotsCountText
                .Live
                ?.Text = ShowsCards
                    ? Loc.GetOr("garage_occupied_value", "{0} / {1}", garage.VehicleCount, garage.UnlockedSlots)
                    : Loc.GetOr("garage_slots_count", "Мест: {0}/{1}", garage.UnlockedSlots, garage.TotalSpots);
        }
        if (PlayerWallet.Instance is { } wallet)
            playerMoneyText.Live?.Text = $"${wallet.Money:N0}";
        var gems = GarageManager.Instance?.GetNextSlotGemsCost() ?? 0;
        upgradeGemsButton.Live?.Node.IsActive = gems > 0;
        if (gems > 0)
            upgradeGemsButtonText.Live?.Text = Loc.GetOr("garage_buy_slot_gems", "За слитки — {0}", gems);
    }

    private void RefreshRowsLight()
    {
        foreach (var card in _vehicleCards)
            card.Refresh();
        if (ShowsCards)
            details!.Refresh();
        foreach (var row in _rows)
            row.Refresh();
    }

    private void RebuildVehicleList()
    {
        ClearVehicleList();
        if (GarageManager.Instance is { } garage)
        {
            for (var i = 0; i < garage.TotalSpots; i++)
                if (garage.GetVehicleAtSpot(i) is { } vehicle)
                    AddVehicleCard(vehicle, i);
            AddSpotCards(garage);
        }
        _showingPictures?.Stop();
        _showingPictures = Run(ShowPictures());
        vehiclesCountText.Live?.Text = $"{_vehicleCards.Count}";
        SelectVehicle(_vehicleCards.Find(c => c.Vehicle == _selectedVehicle)?.Vehicle ?? _vehicleCards.FirstOrDefault()?.Vehicle);
        if (vehicleListScroll.Live is not { } scroll)
            return;
        scroll.StopMovement();
        scroll.Progress = 0;
    }

    /// <summary>One in a frame: drawing all of them would hold up the window.</summary>
    private IEnumerator<Wait> ShowPictures()
    {
        for (var i = 0; i < _vehicleCards.Count; i++)
        {
            _vehicleCards[i].ShowPicture();
            yield return Wait.Frame;
        }
    }

    /// <summary>A layout may hold cards that only show how it will look.</summary>
    private void RemovePreviewCopies()
    {
        if (vehicleListContent is null)
            return;
        foreach (var child in vehicleListContent.Children)
        {
            if (
                child == vehicleCardTemplate
                || child == spotCardTemplate
                || (child.Get<GarageVehicleCardUI>() is null && child.Get<GarageSpotCardUI>() is null)
            )
                continue;
            child.IsActive = false;
            child.Destroy();
        }
    }

    private void ClearVehicleList()
    {
        foreach (var card in _vehicleCards)
            card.Node.Destroy();
        foreach (var card in _spotCards)
            card.Destroy();
        _vehicleCards.Clear();
        _spotCards.Clear();
    }

    private void AddVehicleCard(Node vehicle, int spot)
    {
        var card = AddCopy(vehicleCardTemplate!, $"Vehicle_P{spot + 1}").Get<GarageVehicleCardUI>()!;
        card.Bind(vehicle, SelectVehicle);
        _vehicleCards.Add(card);
    }

    private void AddSpotCards(GarageManager garage)
    {
        if (spotCardTemplate is null)
            return;
        for (var i = 0; i < garage.UnlockedSlots; i++)
            if (garage.GetVehicleAtSpot(i) is null)
                AddSpotCard($"Free_P{i + 1}").ShowFree(i);
        if (garage.UnlockedSlots < garage.TotalSpots)
            AddSpotCard($"Next_P{garage.UnlockedSlots + 1}").ShowNext(garage.UnlockedSlots);
    }

    private GarageSpotCardUI AddSpotCard(string name)
    {
        var card = AddCopy(spotCardTemplate!, name);
        _spotCards.Add(card);
        return card.Get<GarageSpotCardUI>()!;
    }

    private Node AddCopy(Node template, string name)
    {
        var copy = template.Copy(vehicleListContent);
        copy.Name = name;
        copy.IsActive = true;
        return copy;
    }

    private void SelectVehicle(Node? vehicle)
    {
        _selectedVehicle = vehicle;
        foreach (var card in _vehicleCards)
            card.SetSelected(card.Vehicle == vehicle);
        details.Live?.Show(vehicle);
    }

    private void RebuildRows()
    {
        foreach (var row in _rows)
            row.Node.Destroy();
        _rows.Clear();
        if (slotRowPrefab is null || slotsContainer is null || GarageManager.Instance is not { } garage)
            return;
        for (var i = 0; i < garage.TotalSpots; i++)
        {
            var row = slotRowPrefab.Copy(slotsContainer).Get<GarageSlotRowUI>()!;
            row.Node.IsActive = true;
            row.Setup(this, i);
            _rows.Add(row);
        }
    }
}
