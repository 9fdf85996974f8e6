/*
 * Places the warehouse model on its plot, at -5 along the depth.
 */
namespace Quarnby.Content;

/// <summary>The town's big warehouse.</summary>
internal static class WarehousePlot
{
    [DressesPlace("big_warehouse")]
    private static void Build(Plot plot) => plot.Add(StorageModels.Warehouse, 0, -5);
}
