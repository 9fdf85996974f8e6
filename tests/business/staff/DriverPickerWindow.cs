/*
 * Shows the driver picker in a game of its own. Fill staffs the office and keeps the new vehicle's
 * id, which Open passes on, so Fill has to run first.
 */
using Quarnby.Staging;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

public sealed class DriverPickerWindow : WindowSample<DriverPickerPopupUI>
{
    private string? _truck;

    public override Func<Stage>? OwnStage => static () => Stage.NewGame();

    public override void Fill(Stage stage)
    {
        BuildOffice(stage, boughtSeats: 5);
        foreach (var candidate in Staff.DriverCandidates)
            Staff.TryHireDriver(candidate);
        _truck = AddVehicle();
    }

    public override void Open(Stage stage) => Panel.Open(_truck, onAssigned: null);
}
