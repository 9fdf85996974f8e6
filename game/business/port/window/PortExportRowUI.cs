namespace Quarnby;

/// <summary>What a good earns abroad, and whether the warehouse has a batch of it.</summary>
public sealed class PortExportRowUI : PortGoodRowUI
{
    public Node activeFrame = null!;
    public Node demandBadge = null!;
    public Label priceText = null!;
    public Label batchText = null!;
    public Label stockText = null!;
    public Color stockEnoughColor = Theme.InkGood;
    public Color stockLowColor = Theme.Ink2;

    public ExportGoodData? Good { get; private set; }

    public void Bind(ExportGoodData good)
    {
        Good = good;
        var type = good.resourceType;
        ShowGood(good, type.ToString(), ResourceWarehouse.NameOf(type), ResourcePictures.Of(type));
    }

    public void Refresh(PortTradeManager port, bool isVoyageGood, bool highDemand)
    {
        if (Good is not { } good)
            return;
        var isOpen = ShowLock(good, port.ExportTrips);
        activeFrame.IsActive = isOpen && isVoyageGood;
        demandBadge.IsActive = isOpen && highDemand && good.resourceType == ResourceType.Oil;
        if (!isOpen)
            return;
        priceText.Text = PortUI.UnitPrice(port, good);
        batchText.Text = $"×{good.batchUnits} = ${port.GetBatchPayout(good):N0}";
        var stock = ResourceWarehouse.Instance?.GetAmount(good.resourceType) ?? 0;
        var needed = good.batchUnits - (good == port.ActiveExport ? port.ExportLoaded : 0);
        stockText.Show(Loc.GetOr("market_row_stock", "Склад: {0}", stock), stock < needed ? stockLowColor : stockEnoughColor);
    }
}
