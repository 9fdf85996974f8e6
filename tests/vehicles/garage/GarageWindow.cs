using Quarnby.Staging;

namespace Quarnby.Tests;

public class GarageWindow : WindowSample<GaragePanelUI>
{
    public override void Fill(Stage stage)
    {
        var garage = GarageManager.Instance!;
        garage.LoadSlotsFromSave(garage.TotalSpots - GarageManager.BaseSlots - 1);
        foreach (var model in garage.GetCatalog())
            if (garage.HasFreeSpot)
                garage.SpawnIAPVehicleToGarage(model);
    }

    public override void Open(Stage stage)
    {
        Panel.Open();
        stage.Run(0.3);
        stage.Tap("Vehicle_P2");
    }
}
