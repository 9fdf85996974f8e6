namespace Quarnby;

/// <summary>One resource in the transfer window: how much is on either side, and a button for each way.</summary>
public sealed class WarehouseTransferRowUI : Widget
{
    public Image iconImage = null!;
    public Label nameText = null!,
        warehouseText = null!,
        cargoText = null!;
    public Button loadButton = null!,
        unloadButton = null!;

    private Action<ResourceType>? _onLoad,
        _onUnload;

    public ResourceType Type { get; private set; }

    protected override void Prepare()
    {
        Listen(loadButton.Clicked, () => _onLoad?.Invoke(Type));
        Listen(unloadButton.Clicked, () => _onUnload?.Invoke(Type));
    }

    public void Setup(ResourceType type, Action<ResourceType> onLoad, Action<ResourceType> onUnload)
    {
        (Type, _onLoad, _onUnload) = (type, onLoad, onUnload);
        iconImage.ShowResource(type);
        nameText.Text = ResourceWarehouse.NameOf(type);
    }

    public void Refresh(VehicleCargo cargo)
    {
        var (warehouse, catalog) = (ResourceWarehouse.Instance, CargoPackCatalog.Instance);
        var stock = warehouse?.GetAmount(Type) ?? 0;
        var (packs, perPack) = (cargo.CountPacks(Type), catalog.UnitsPerPack(Type));
        warehouseText.Text = Loc.GetOr("wh_stock", "Склад: {0}", stock);
        cargoText.Text =
            perPack < 2 ? Loc.GetOr("wh_in_cargo_1", "Кузов: {0}", packs) : Loc.GetOr("wh_in_cargo", "Кузов: {0} (×{1})", packs, perPack);
        loadButton.IsInteractable = cargo.HasFreeSlot && stock >= perPack && catalog.GetPrefab(Type) is not null;
        unloadButton.IsInteractable = cargo.PeekPackUnits(Type) is > 0 and var units && warehouse?.FreeSpace >= units;
    }
}
