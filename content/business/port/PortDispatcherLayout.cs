using static Quarnby.Content.Elements;
using static Quarnby.Content.PortElements;

namespace Quarnby.Content;

/// <summary>At the left the export with its ship; at the right the city's order and the imports that serve it.</summary>
internal static class PortDispatcherLayout
{
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("PortDispatcher").Add<PortDispatcherPanelUI>();
        var halves = Row(24, Exports(ui), Imports(ui)).But(static row => row.ExpandsHeight = true).Padded(new(24, 12, 24, 16)).Fill();
        ui.feeButton = WordedButton(ButtonStyle.Go, 72, out ui.feeButtonText).Named("PayFee");
        var cover = Cover(out ui.lockedText, ui.feeButton).Hidden();
        (ui.tradeRoot, ui.lockedOverlay, ui.message) = (halves.Node, cover.Node, ToastMessage());
        ui.cityHallButton = Button(ButtonStyle.Neutral, "port_disp_city_hall", "city", 56).Named("ToCityHall");
        var (money, orders) = (BalanceChip("money", out ui.moneyText), BalanceChip("order", out ui.ordersText));
        var page = Area(halves, cover).On(Theme.Page);
        return ui.Around(Window("port", "port_prompt", page, 1800, 980, Ladder(ui), money, orders, ui.cityHallButton).Holding(ui.message));
    }

    private static Row Ladder(PortDispatcherPanelUI ui)
    {
        var next = Column(6, Text("", 18, Theme.Text2OverWorld).Into(ref ui.unlockText), Bar(6, Theme.Gold, out ui.unlockFill)).Width(640);
        return Row(16, Amount("", 22).Into(ref ui.tripsText), next).Padded(new(16, 0)).Height(56).OnGlass(color: Theme.HudButton);
    }

    private static Column Exports(PortDispatcherPanelUI ui)
    {
        ui.shipCard = PortShipCardLayout.Make();
        ui.exportRows = new(PortRowLayouts.Export());
        var heading = Heading("port_disp_export", Remark().Into(ref ui.exportNoteText));
        return Lines(10, heading, ui.shipCard, List(ui.exportRows.Template));
    }

    private static Column Imports(PortDispatcherPanelUI ui)
    {
        ui.cityCard = PortCityCardLayout.Make();
        ui.importSlots = [Slot(0), Slot(1)];
        ui.importRows = new(PortRowLayouts.Import());
        var heading = Heading("port_disp_import", Row(8, Icon("port", 24, Theme.Ink2), Title(20).Into(ref ui.slotsCountText)));
        return Lines(10, heading, ui.cityCard, Row(10, ui.importSlots), List(ui.importRows.Template));
    }

    private static Row Heading(string key, Component note) =>
        Row(16, Words(key, 28, Theme.Ink, FontWeight.Bold).Grow(), note).Padded(new(4, 0)).Height(38);

    private static ScrollView List(Component row)
    {
        var list = Scrolling(Column(6, row)).Height(0).Grow();
        list.Node.FindDeep("Handle")!.Get<Image>()!.Color = Theme.Ink2.WithAlpha(0.5f);
        return list;
    }

    private static PortImportSlotUI Slot(int index)
    {
        var ui = new Node($"Slot{index}").Add<PortImportSlotUI>();
        var free = Row(12, Icon("port", 36, Theme.Idle), Words("port_slot_empty", 18, Theme.Ink2).Wrapping(2).MaxWidth(340));
        ui.unlockButton = WordedButton(ButtonStyle.Gold, 56, out ui.unlockButtonText, GemChip()).Named("UnlockSlot");
        var locked = Column(10, Row(8, Icon("lock", 22, Theme.Ink2), Face("trade_slot2_title")).Aligned(Anchor.Centre), ui.unlockButton);
        var (busy, padding) = (Delivery(ui), new Insets(12, 0));
        (ui.emptyRoot, ui.lockedRoot, ui.activeRoot) = (free.Node, locked.Node, busy.Node);
        foreach (var face in (Layout[])[free, locked, busy])
            ui.Holding(face.Aligned(Anchor.Centre).Padded(padding).Fill());
        return ui.Size(0, 136).Grow().OnPaper();
    }

    private static Column Delivery(PortImportSlotUI ui)
    {
        var names = Lines(0, Title(20).Into(ref ui.titleText), Remark(16).Into(ref ui.noteText));
        var top = Row(10, GoodTile(48, out ui.goodIcon), names, Title(24).Into(ref ui.timerText));
        ui.speedUpButton = Button(ButtonStyle.Gold, 48, Icon("flash", 22, Theme.Ink), GemPrice(out ui.speedUpPriceText))
            .Named("SpeedUpImport");
        ui.adSkipButton = SmallVideoButton(RewardedPointId.PortInstant, "ad_btn_port_instant");
        return Column(6, top, PaperBar(Theme.Progress, out ui.progressFill), Row(8, ui.speedUpButton, ui.adSkipButton));
    }
}
