using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TransferWindow : WindowSample<WarehouseTransferPanelUI>
{
    public static void StockEverything()
    {
        var warehouse = ResourceWarehouse.Instance!;
        warehouse.AddCapacity(9000);
        foreach (
            var type in ResourceCategoryUtil.AllTypes.Where(static t => ResourceCategoryUtil.GetCategory(t) != ResourceCategory.Hidden)
        )
            warehouse.AddResource(type, ResourceTypeUtil.IsCraftedGood(type) ? 2 : 120);
    }

    public override void Fill(Stage stage) => StockEverything();

    public override void Open(Stage stage) => Panel.Open(Scenes.FindAll<VehicleCargo>().Find(static cargo => cargo.HasFreeSlot));
}
