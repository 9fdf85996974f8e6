namespace Quarnby.Bench;

// The stock, and the bay between it and the truck.
internal partial class CareerPlayer
{
    protected static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;

    protected void Stock(int wood, int stone, int metal)
    {
        Stock(ResourceType.Wood, wood);
        Stock(ResourceType.Stone, stone);
        Stock(ResourceType.Metal, metal);
    }

    /// <summary>
    /// He makes what is missing, and of a material at least a truckload, for nobody drives to the forest for one plank. He builds no
    /// machine that the missions haven't led to.
    /// </summary>
    protected virtual void Stock(ResourceType material, int units)
    {
        var missing = units - Warehouse.GetAmount(material);
        if (missing < 1)
            return;
        if (Refinery.GetLine(material) is not null)
            Refine(material, missing);
        else if (Sources.TryGetValue(material, out var source))
        {
            Must(Construction.HasBuilding(source.Machine), $"make {missing} {material}: no mission has led to its machine yet");
            MakeMaterial(material, Math.Max(missing, Bed.Capacity));
        }
        else
            HarvestForStock(material, missing);
    }

    protected void DriveToWarehouse() => DriveInto(WarehouseTransferZone.FindNearestStorageZone(Truck.Position)!);

    protected void AtWarehouse(Action<WarehouseTransferPanelUI> transfer)
    {
        DriveToWarehouse();
        var window = WarehouseTransferPanelUI.Instance!;
        window.Open(Bed);
        transfer(window);
        window.Close();
        Skip(WindowSeconds);
    }

    protected void Unload()
    {
        AtWarehouse(static window => window.OnUnloadAll());
        Must(Bed.CurrentCount == 0, "unload the truck: the warehouse is full");
    }

    private void LoadFromStock(ResourceType good, int units)
    {
        AtWarehouse(window =>
        {
            for (var pack = 0; pack < units && Bed.HasFreeSlot; pack++)
                window.OnLoadPack(good);
        });
        Must(Bed.CountUnits(good) > 0, $"load {good} at the warehouse");
    }
}
