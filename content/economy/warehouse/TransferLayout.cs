/*
 * Builds the window in which goods move between warehouse and vehicle. Panel makes the script, two
 * gauges, the button that unloads everything and a scrolling list, which at first holds just the
 * template made by ResourceRow. Gauge gives back its label and its bar through out parameters, so
 * the script has them as soon as the gauge is made.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window of a loading bay. The warehouse is on the left throughout, the vehicle on the right.</summary>
internal static class TransferLayout
{
    private const float Width = 1240,
        Height = 820;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("WarehouseTransfer").Add<WarehouseTransferPanelUI>();
        ui.unloadAllButton = Button(ButtonStyle.Accent, "wh_unload_all", "put", 96).Width(340).Named("UnloadAll");
        ui.rows = new(ResourceRow());
        ui.list = Scrolling(Column(8, ui.rows.Template));
        ui.stateText = Text("", 22, weight: FontWeight.SemiBold).Centred().Fill().Hidden();
        var warehouse = Gauge("warehouse", out ui.warehouseSpaceText, out ui.warehouseBar);
        var vehicle = Gauge("truck", out ui.cargoSpaceText, out ui.cargoBar);
        // Padding leaves 1192 of the width. The gauges ask for 2 × 380, the button for 340 and the
        // gaps for 2 × 16, so 60 is left for the gauges to grow into. The area around stateText
        // has a fixed height, so the list keeps its size when the text is shown or hidden.
        var body = Column(16, Row(16, warehouse, vehicle, ui.unloadAllButton), ui.list.Grow(), Area(ui.stateText).Height(32)).Padded(24);
        return ui.Around(Window("warehouse", "wh_transfer_title", body, Width, Height));
    }

    private static Row Gauge(string icon, out Label text, out Image fill) =>
        Row(16, IconTile(icon), Column(10, Amount("").Out(out text), Bar(10, Theme.Progress, out fill)).Grow())
            .Padded(new(20, 0))
            .Size(380, 96)
            .Grow()
            .OnCard();

    private static WarehouseTransferRowUI ResourceRow()
    {
        var row = new Node("Row").Add<WarehouseTransferRowUI>();
        row.iconImage = Picture(68, 68);
        row.nameText = Text("", 22, weight: FontWeight.SemiBold);
        row.warehouseText = Amount("", 22).Width(170);
        row.cargoText = Amount("", 22).Width(170).But(static text => text.Align = TextAlign.Right);
        row.unloadButton = Button(ButtonStyle.Neutral, "wh_unload_pack", "arrow_left", 56).Width(220).Named("Unload");
        row.loadButton = Button(ButtonStyle.Neutral, "wh_load_pack", height: 56).Holding(Icon("arrow_right", 30)).Width(220).Named("Load");
        row.unloadButton.Add<ClicksWhileHeld>();
        row.loadButton.Add<ClicksWhileHeld>();
        // The parts follow the sides of the window, so each button's arrow points to where the
        // goods go. The name takes the width that the fixed parts leave.
        row.Add<Row>(static line => (line.Spacing, line.Align) = (12, Anchor.Left))
            .Holding(row.iconImage, row.nameText.Grow(), row.warehouseText, row.unloadButton, row.loadButton, row.cargoText)
            .Padded(new(10, 0, 20, 0))
            .Height(84)
            .OnCard();
        return row;
    }
}
