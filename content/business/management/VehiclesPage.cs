using static Quarnby.Content.Elements;
using static Quarnby.Content.ManagementPaper;

namespace Quarnby.Content;

internal static class VehiclesPage
{
    private const float DriverButtonWidth = 164;

    public static Component For(ManagementPanelUI ui)
    {
        ui.vehicleRows = new(VehicleRow());
        (ui.vehiclesCountText, ui.passiveIncomeText) = (Heading(), Detail(20));
        ui.markDealerButton = Action("ShowDealer", "mgmt_mark_dealer", "pin");
        var head = Row(12, ui.vehiclesCountText.Grow(), ui.passiveIncomeText).Padded(new(8, 0, 26, 0));
        var foot = Row(12, Words("mgmt_dealer_hint", 20, Theme.Ink2).Grow(), ui.markDealerButton).Padded(new(4, 0, 0, 0));
        return Column(8, head, StaffPaper.List(Column(14, Column(10, ui.vehicleRows.Template), foot)).Grow()).Named("Vehicles");
    }

    private static ManagementVehicleRowUI VehicleRow()
    {
        var line = Row(8).Padded(new(12, 12, 14, 12)).OnPaper().Named("VehicleRow");
        var row = line.Add<ManagementVehicleRowUI>();
        row.v4Layout = true;
        ColorButtons(row);
        (row.vehicleNameText, row.typeText) = (Name(), Detail());
        var meters = Row(
            12,
            Meter(out row.fuelText, out row.fuelFill),
            Meter(out row.conditionText, out row.conditionFill),
            Meter(out row.cargoText, out row.cargoFill)
        );
        var facts = Column(6, Row(12, row.vehicleNameText, row.typeText.Grow()), meters, Driver(row));
        row.refuelButton = Action("Refuel", out row.refuelCostText, 76, size: 21).Width(196);
        row.repairButton = Action("Repair", out row.repairCostText, 76, size: 21).Width(156);
        row.assignDriverButton = Action("AssignDriver", out row.assignDriverText, 76).Fill();
        row.unassignDriverButton = Action("UnassignDriver", out row.unassignDriverText, 76).Fill();
        var driverButtons = Area(row.assignDriverButton, row.unassignDriverButton).Size(DriverButtonWidth, 76);
        line.Holding(Photo(150, 112, out row.vehicleIcon), facts.Padded(new(8, 0)).Width(0).Grow());
        line.Holding(row.refuelButton, row.repairButton, driverButtons);
        return row;
    }

    private static Row Driver(ManagementVehicleRowUI row)
    {
        var portrait = Portrait(38, out row.driverPortraitImage);
        (row.driverPortraitRoot, row.defaultDriverPortrait) = (portrait.Node, Icons.Get("person"));
        (row.driverNameText, row.driverIncomeText) = (Status(17), Text("", 16, Theme.InkGood));
        row.deliveryStatusText = Text("", 16, InkBusy, FontWeight.SemiBold);
        return Row(10, portrait, row.driverNameText, row.driverIncomeText.Width(0).Grow(), row.deliveryStatusText).Height(38);
    }
}
