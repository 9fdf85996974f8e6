/*
 * Adds two components to the scene and builds the window for whole barrels. Panel makes the
 * WarehousePanelUI first, then stores the controls in its fields while it puts together the grid,
 * the sell buttons and the header. Slot makes one place of the grid, and Question makes the dialog
 * with its yes and cancel buttons, which reaches the panel's script through the out parameter in
 * the last step.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The store of whole barrels, with its window.</summary>
internal static class BarrelWarehouseLayout
{
    /// <summary>
    /// Serves as the column count and, squared, as the number of places: 5 gives 25.
    /// </summary>
    private const int Side = 5;

    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        scene.Add("BarrelWarehouse").Add<BarrelWarehouse>();
        scene.Add("WarehouseAutoCollector").Add<WarehouseAutoCollector>();
    }

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("BarrelWarehousePanel").Add<WarehousePanelUI>();
        ui.countText = Amount("", 30);
        ui.slots = [.. Enumerable.Range(0, Side * Side).Select(Slot)];
        ui.sellOneButton = Button(ButtonStyle.Neutral, "wh_sell_one").Named("SellOne");
        ui.sellAllButton = Button(ButtonStyle.Accent, "wh_sell_all").Named("SellAll");
        var buttons = Row(16, ui.sellOneButton.Grow(), ui.sellAllButton.Grow());
        var body = Column(20, Grid(Side, 128, 104, 12).Holding(ui.slots), buttons).Padded(24);
        // The width of 736 is 5 × 128 for the cells, 4 × 12 for the gaps and 2 × 24 for the
        // padding, so it must change along with any of these.
        var window = Window("barrel", "phone_app_barrel_warehouse", body, 736, 804, Row(0, ui.countText).Padded(new(12, 0)));
        return ui.Around(window).Holding(Question(out ui.sellPopup));
    }

    private static WarehouseSlotUI Slot(int index)
    {
        var empty = Icon("barrel", 40, Theme.BarTrack).At(Anchor.Centre);
        var filled = Icon("barrel_full", 72).At(Anchor.Centre);
        var frame = Picture(0, 0, Color.Clear, Theme.Corners.Button)
            .But(static f => (f.BorderWidth, f.BorderColor) = (4, Theme.Gold))
            .Fill();
        // The index counts from 0 and the name from 1: index 0 becomes Place1, index 24 becomes
        // Place25.
        var button = Pressable(Area(empty, filled, frame).Named($"Place{index + 1}"), ButtonStyle.Neutral);
        return button.Add<WarehouseSlotUI>(slot =>
        {
            slot.button = button;
            (slot.emptyStateRoot, slot.filledStateRoot, slot.selectionHighlight) = (empty.Node, filled.Node, frame.Node);
        });
    }

    private static Rectangle Question(out SellPopupUI ui)
    {
        ui = new Node("SellPopup").Add<SellPopupUI>();
        ui.messageText = Text("", 24);
        ui.okButton = Button(ButtonStyle.Accent, "common_yes").Named("Yes");
        var no = Button(ButtonStyle.Neutral, "common_cancel").Named("No");
        return ui.Around(Dialog(Words("phone_app_barrel_warehouse"), ui.messageText, no, ui.okButton));
    }
}
