using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class SaleWindow : WindowSample<OilRefineryPanelUI>
{
    private static readonly SaleData LargeLoad = new()
    {
        PricePerUnit = 1080,
        BasePricePerUnit = 720,
        IsHighDemand = true,
        BonusPercent = 50,
        DemandPercent = 50,
        TimeUntilPriceUpdate = "12:34",
        BarrelCount = 24,
        CargoCapacity = 24,
        TankAmount = 120,
    };

    public override void Open(Stage stage) => Panel.Open(LargeLoad, onSell: null, onCancel: Panel.Close);
}
