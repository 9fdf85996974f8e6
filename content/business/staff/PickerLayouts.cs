/*
 * Lays out two popups, one that picks a driver and one that picks a vehicle. Both follow the same
 * steps: a row becomes the template of a pool, the pool's template goes into a scrolling list, and
 * the list shares a page with an empty state that offers a way out. The popup components receive
 * the parts and fill them; no drivers or vehicles are read here. Line gives the rows of both their
 * common shape.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.StaffPaper;

namespace Quarnby.Content;

/// <summary>A driver for a vehicle, and a vehicle for a driver.</summary>
internal static class PickerLayouts
{
    /// <summary>
    /// The window's size for both popups, and the height of a row's picture.
    /// </summary>
    private const float Width = 860,
        Height = 680,
        PictureHeight = 96;

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Drivers()
    {
        var ui = new Node("DriverPicker").Add<DriverPickerPopupUI>();
        // Comes before the list, which is built around the pool's template.
        ui.rows = new(DriverRow());
        ui.listContainer = List(Column(10, ui.rows.Template));
        ui.emptyText = Text("", 24, Theme.Ink);
        ui.emptyActionButton = Button(ButtonStyle.Go, "mgmt_hire_driver", "plus").Named("HireDriver");
        var empty = EmptyState("person", ui.emptyText, ui.emptyActionButton);
        ui.emptyRoot = empty.Node;
        // The hiring panel is looked up on each press rather than now, so the order in which the
        // screens are built does not matter. Without a panel the press does nothing.
        ui.SetHireDriverAction(static () => HireStaffPanelUI.Instance?.OpenForDriver());
        return ui.Around(Window("person", "mgmt_pick_driver_title", Page(ui.listContainer, empty), Width, Height));
    }

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Vehicles()
    {
        var ui = new Node("VehiclePicker").Add<VehiclePickerPopupUI>();
        ui.rows = new(VehicleRow());
        ui.listContainer = List(Column(10, ui.rows.Template));
        ui.dealerButton = Button(ButtonStyle.Go, "mgmt_mark_dealer", "pin").Named("MarkDealer");
        ui.remarkText = Text("", 20, Theme.Ink2);
        // The remark is a third line that only this popup has; its text is left for the component
        // to fill.
        var empty = EmptyState("truck", Words("mgmt_vehicle_pick_empty", 24, Theme.Ink), ui.dealerButton, ui.remarkText);
        ui.emptyRoot = empty.Node;
        return ui.Around(Window("truck", "mgmt_vehicle_pick_select", Page(ui.listContainer, empty), Width, Height));
    }

    private static DriverPickerRowUI DriverRow()
    {
        // The portrait is 90 high on a ground of 112 by 96, so 6 stay free above the head.
        var photo = Portrait(PictureHeight - 6, out var portrait, Theme.Corners.Tile).Size(PictureHeight + 16, PictureHeight);
        var (name, income, speed) = (Name(), Detail(Theme.Ink2), Detail(Theme.InkGood));
        // The row's component sits on the same node as its layout, so copying the template brings
        // both.
        var row = Line(photo, Column(2, name, income, speed), out var select).Add<DriverPickerRowUI>();
        (row.portraitImage, row.defaultPortrait, row.selectButton) = (portrait, Icons.Get("person"), select);
        (row.nameText, row.incomeText, row.speedText) = (name, income, speed);
        return row;
    }

    private static VehiclePickerRowUI VehicleRow()
    {
        var photo = VehiclePaper.Photo(out var picture).Size(176, PictureHeight);
        // Portrait takes its corners as an argument; this photo has them set afterwards, and must
        // therefore carry an Image on its own node.
        photo.Get<Image>()!.Corners = Theme.Corners.Tile;
        var (name, info, warning) = (Name(), Detail(Theme.Ink2), Detail(Theme.InkBad));
        var row = Line(photo, Column(2, name, info, warning), out var select).Add<VehiclePickerRowUI>();
        (row.iconImage, row.selectButton) = (picture, select);
        (row.nameText, row.infoText, row.warningText) = (name, info, warning);
        return row;
    }

    /// <summary>
    /// The facts take the width left by the photo and the button. The button comes back by out
    /// because the component needs it as well as the layout.
    /// </summary>
    private static Row Line(Rectangle photo, Column facts, out Button select)
    {
        select = Button(ButtonStyle.Go, "mgmt_vehicle_pick_select", height: 64).Named("Select");
        return Row(18, photo, facts.Grow(), select).Padded(new(10, 10, 18, 10)).OnPaper();
    }

    private static Label Name() => Text("", 24, Theme.Ink, FontWeight.Bold);

    private static Label Detail(Color color) => Text("", 18, color);
}
