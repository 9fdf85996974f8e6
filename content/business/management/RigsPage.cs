/*
 * Lays out the rigs page of the management window. From top to bottom it has a warning about a
 * missing landman, a bar of actions for many rigs at once, and a scrolling list of rigs followed
 * by empty slots. For, Banner and BulkBar store their controls on the panel or on its
 * ManagementRigBulkActionsUI. RigRow builds the template for one rig, whose component gets its own
 * texts, bars and buttons.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.ManagementPaper;

namespace Quarnby.Content;

internal static class RigsPage
{
    public static Component For(ManagementPanelUI ui)
    {
        ui.rigFreeSlotsSummary = true;
        ui.rigRows = new(RigRow());
        ui.rigEmptySlots = new(Detail(20).Centred().Height(56));
        // Must be set before BulkBar is called below, since that method reads rigsCountText and
        // places it in its first row.
        ui.rigsCountText = Heading();
        // Rigs and empty slots have separate columns, so that rigs keep a gap of 10 while the
        // slots follow one another without any.
        var list = StaffPaper.List(Column(6, Column(10, ui.rigRows.Template), Column(0, ui.rigEmptySlots.Template)));
        return Column(8, Column(12, Banner(ui), BulkBar(ui)).Padded(new(6, 0, 26, 0)), list.Grow()).Named("Rigs");
    }

    /// <summary>
    /// The text has zero width of its own and grows, so it wraps in the space between icon and
    /// button instead of pushing the button out. The banner's node goes to the panel, which can
    /// then hide the whole strip.
    /// </summary>
    private static Row Banner(ManagementPanelUI ui)
    {
        ui.noLandmanWarningText = Text("", 20, Theme.Ink).Wrapping(3);
        ui.noLandmanHireButton = Action("HireLandman", "mgmt_hire_landman", "plus");
        var banner = Row(16, Icon("warning", 36, Theme.InkWarning), ui.noLandmanWarningText.Width(0).Grow(), ui.noLandmanHireButton)
            .Padded(new(20, 14))
            .On(Theme.GoldButton.WithAlpha(0.28f), Theme.Corners.Card);
        ui.noLandmanWarningRoot = banner.Node;
        return banner;
    }

    /// <summary>
    /// The column is made empty so that the component can be attached to it, and its rows are added
    /// last, when the buttons exist.
    /// </summary>
    private static Column BulkBar(ManagementPanelUI panel)
    {
        var bar = Column(10);
        var ui = panel.rigBulkActions = bar.Add<ManagementRigBulkActionsUI>();
        // Starts hidden. The row that holds it has a fixed height of 56, the same as the button,
        // so the page does not jump when it appears.
        ui.serviceAllButton = VideoLayout.VideoButton(RewardedPointId.RigServiceAll, "ad_btn_rig_service_all", 56).Width(648).Hidden();
        ui.startAllButton = Bulk("StartAll", out ui.startAllText, ButtonStyle.Go);
        ui.refuelAllButton = Bulk("RefuelAll", out ui.refuelAllText, ButtonStyle.Go);
        ui.repairAllButton = Bulk("RepairAll", out ui.repairAllText, ButtonStyle.Go);
        ui.sendAllButton = Bulk("SendAll", out ui.sendAllText, ButtonStyle.Go);
        return bar.Holding(
            Row(12, panel.rigsCountText.Grow(), ui.serviceAllButton).Height(56),
            Row(12, ui.startAllButton, ui.refuelAllButton, ui.repairAllButton, ui.sendAllButton)
        );
    }

    /// <summary>
    /// Zero width plus growth gives the four buttons equal shares of the row, however long their
    /// labels are.
    /// </summary>
    private static Button Bulk(string name, out Label text, ButtonStyle style) => Action(name, out text, 60, style).Width(0).Grow();

    private static ManagementRigRowUI RigRow()
    {
        var line = Row(8).Padded(new(18, 12, 14, 14)).OnPaper().Named("RigRow");
        var row = line.Add<ManagementRigRowUI>();
        row.v4Layout = true;
        ColorButtons(row);
        (row.runningColor, row.stoppedColor, row.brokenColor) = (Theme.InkGood, Theme.InkWarning, Theme.InkBad);
        row.statusIcon = Picture(14, 14, corners: Theme.Corners.Round);
        (row.rigNameText, row.statusText, row.detailsText) = (Name(), Status(), Detail(16));
        // Three lines: name and state, details with a thin production bar, and three meters. The
        // meters come from Meter with zero width and growth, so they split the line evenly and
        // stay in columns from rig to rig.
        var facts = Column(
            4,
            Row(10, row.statusIcon, row.rigNameText, row.statusText.Grow()),
            Row(12, row.detailsText, Bar(4, Theme.Progress, out row.productionFill, Track).Grow()),
            Row(
                12,
                Meter(out row.fuelText, out row.fuelFill),
                Meter(out row.conditionText, out row.conditionFill),
                Meter(out row.barrelsText, out row.barrelsFill)
            )
        );
        // The four buttons take 156 + 148 + 148 + 196 = 648, and 672 with the three gaps of 8
        // between them. The facts get what is left, so widening a button narrows the bars.
        row.toggleButton = Action("Toggle", out row.toggleButtonText, 76, size: 21).Width(156);
        row.buyFuelButton = Action("Refuel", out row.buyFuelCostText, 76, size: 21).Width(148);
        row.repairButton = Action("Repair", out row.repairCostText, 76, size: 21).Width(148);
        row.sendToWarehouseButton = Action("Send", out row.sendToWarehouseCostText, 76, size: 21).Width(196);
        line.Holding(facts.Padded(new(0, 0, 10, 0)).Width(0).Grow());
        line.Holding(row.toggleButton, row.buyFuelButton, row.repairButton, row.sendToWarehouseButton);
        return row;
    }
}
