namespace Quarnby;

/// <summary>The board at a parking spot: it shows how the spot stands with the player, and opens the garage's window.</summary>
public sealed class GarageSlotMarker : Interactable
{
    public int spotIndex;
    public Node? occupiedRoot,
        freeRoot,
        buyRoot,
        lockedRoot;
    public Label? buyPriceText,
        lockedText;
    public GaragePanelUI? garagePanel;

    public int SpotIndex => spotIndex;

    public override string PromptText =>
        State switch
        {
            GarageSpotState.Buyable when NextPrice is { } price => Loc.GetOr("garage_buy_slot", "Купить место — ${0}", $"{price:N0}"),
            GarageSpotState.Buyable or GarageSpotState.Locked => Loc.GetOr("garage_slot_locked", "Заблокировано"),
            _ => Loc.GetOr("garage_marker_prompt", "Гараж"),
        };

    public override InteractionIcon PromptIcon =>
        State switch
        {
            GarageSpotState.Buyable when NextPrice is not null => InteractionIcon.Buy,
            GarageSpotState.Buyable or GarageSpotState.Locked => InteractionIcon.Locked,
            _ => InteractionIcon.Garage,
        };

    private GarageSpotState? State => GarageManager.Instance?.GetSpotState(spotIndex);
    private static int? NextPrice =>
        GarageManager.Instance is { } garage && garage.GetNextSlotInfo(out var money, out _, out _, out _, out _) ? money : null;

    protected override void Started()
    {
        garagePanel ??= Scenes.Find<GaragePanelUI>(evenInactive: true);
        ResolveSpotIndex();
        var garage = GarageManager.Instance;
        Listen(garage?.OnVehicleAdded, VehiclesChanged);
        Listen(garage?.OnVehicleRemoved, VehiclesChanged);
        Listen(garage?.OnSlotPurchased, NumberChanged);
        Listen(BuildingLevelManager.Instance?.OnHouseLevelChanged, NumberChanged);
        Listen(LocalizationManager.OnLanguageChanged, RefreshVisual);
        RefreshVisual();
    }

    public override void Interact(PlayerInteraction player)
    {
        if (garagePanel.Live is not { } panel)
            Log.Warning("[GarageSlotMarker] GaragePanelUI не найдена — интеракция пропущена", this);
        else if (!panel.IsOpen)
            panel.Open();
    }

    /// <summary>The spot that it stands at counts, whatever number it was given.</summary>
    private void ResolveSpotIndex()
    {
        if (GarageManager.Instance is not { } garage)
            return;
        var found = garage.FindSpotIndexOf(Node);
        if (found == spotIndex)
            return;
        var place = (Node.Parent ?? Node).Name;
        if (found < 0)
            Log.Warning($"[GarageSlotMarker] '{place}': места нет в GarageManager.parkingSpots, остаётся индекс {spotIndex}", this);
        else
            Log.Warning($"[GarageSlotMarker] '{place}': индекс {spotIndex} не совпадает с местом {found}, берётся {found}", this);
        if (found >= 0)
            spotIndex = found;
    }

    private void VehiclesChanged(Node vehicle, int spot) => RefreshVisual();

    private void NumberChanged(int number) => RefreshVisual();

    private void RefreshVisual()
    {
        if (State is not { } state)
            return;
        GarageElements.ShowOne(state, occupiedRoot, freeRoot, buyRoot, lockedRoot);
        if (state == GarageSpotState.Buyable && NextPrice is { } price)
            buyPriceText.Live?.Text = Dollars.Of(price);
        if (state == GarageSpotState.Locked)
            lockedText.Live?.Text = Loc.GetOr("garage_slot_locked", "Заблокировано");
    }
}
