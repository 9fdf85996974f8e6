using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class StaffDetailsWindow : WindowSample<ManagementStaffDetailsUI>
{
    public override void Open(Stage stage) =>
        Panel.Open(
            new()
            {
                staffType = StaffType.Driver,
                staffName = "Misha Dobren",
                salaryDebt = true,
            },
            static _ => { }
        );
}
