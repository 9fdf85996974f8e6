using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class FuelWindow : WindowSample<FuelStationPanelUI>
{
    public override void Open(Stage stage)
    {
        var tank = CarEnterExit.All[0].Node.GetInChildren<Veltra_FuelTank>(evenInactive: true)!;
        tank.SetFuelLiters(5);
        Panel.Open(tank);
    }
}
