/*
 * Opens the staff details as a window sample for a driver in salary debt, under the id of the
 * first driver candidate.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class StaffDetailsWindow : WindowSample<ManagementStaffDetailsUI>
{
    public override void Open(Stage stage) =>
        Panel.Open(
            new()
            {
                staffType = StaffType.Driver,
                candidateId = StaffManager.Instance!.DriverCandidates[0].candidateId,
                staffName = "Misha Dobren",
                salaryDebt = true,
            },
            static _ => { }
        );
}
