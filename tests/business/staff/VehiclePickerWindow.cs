using Quarnby.Staging;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

public sealed class VehiclePickerWindow : WindowSample<VehiclePickerPopupUI>
{
    public override Func<Stage>? OwnStage => static () => Stage.NewGame();

    public override void Fill(Stage stage)
    {
        BuildOffice(stage);
        Hire("driver_01");
        VehicleConditionManager.Instance!.SetCondition(AddVehicle("truck_city"), 0.1f);
        foreach (var model in (string[])["bus_02", "van_town", "truck_box", "truck_stake", "pickup"])
            AddVehicle(model);
    }

    public override void Open(Stage stage) => Panel.Open(Staff.Drivers[0], onAssigned: null, onDealerRequested: null);
}
