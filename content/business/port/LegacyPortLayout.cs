using static Quarnby.Content.Elements;
using static Quarnby.Content.PortElements;

namespace Quarnby.Content;

/// <summary>The offers of the earlier port above its two slots, or one of its covers.</summary>
internal static class LegacyPortLayout
{
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("LegacyPort").Add<PortPanelUI>();
        ui.feeButton = WordedButton(ButtonStyle.Go, 72, out ui.feeButtonText).Named("PayFee");
        var (locked, fee, main) = (Cover(out ui.lockedText, null), Cover(out ui.feeText, ui.feeButton), Offers(ui));
        (ui.lockedRoot, ui.feeRoot, ui.mainRoot) = (locked.Node, fee.Node, main.Node);
        ui.tradeButton = Button(ButtonStyle.Neutral, "trade_panel_title", height: 56).Named("Trade");
        return ui.Around(Window("port", "port_title", Area(locked, fee, main).On(Theme.Page), 1100, 640, ui.tradeButton));
    }

    private static Column Offers(PortPanelUI ui)
    {
        ui.offerRows = new(Offer());
        ui.deliverySlots = [Slot(), Slot()];
        var top = Row(16, Title(24).Into(ref ui.ordersText).Grow(), Text("", 20, Theme.InkBad).Into(ref ui.stateText));
        return Column(16, top, Column(8, ui.offerRows.Template), Row(16, ui.deliverySlots)).Padded(24).Fill();
    }

    private static PortOfferRowUI Offer()
    {
        var order = Button(ButtonStyle.Go, "port_order", height: 56).Named("Order");
        var (name, amount) = (Title().Grow(), Title().Width(90));
        var (time, cost) = (Remark(20).Width(130), Title().Width(150));
        var row = Row(16, GoodTile(56, out var icon), name, amount, time, cost, order).Padded(new(10, 0)).Height(76).OnPaper();
        return row.Add<PortOfferRowUI>(ui =>
        {
            (ui.iconImage, ui.nameText, ui.amountText) = (icon, name, amount);
            (ui.timeText, ui.costText, ui.orderButton) = (time, cost, order);
        });
    }

    private static PortDeliverySlotUI Slot()
    {
        var ui = new Node("Slot").Add<PortDeliverySlotUI>();
        ui.unlockButton = WordedButton(ButtonStyle.Gold, 64, out ui.unlockLabel, GemChip()).Named("UnlockSlot");
        ui.speedUpButton = Button(ButtonStyle.Gold, 48, Icon("flash", 22, Theme.Ink), GemChip()).Named("SpeedUp");
        ui.claimButton = Button(ButtonStyle.Go, "port_claim", height: 48).Named("Claim").Grow();
        ui.adSkipButton = SmallVideoButton(RewardedPointId.TimerSkip, "port_ad_skip");
        var names = Row(14, GoodTile(72, out ui.cargoIcon), Lines(2, Title().Into(ref ui.cargoText), Remark(20).Into(ref ui.timerText)));
        var cargo = Column(12, names, Row(8, ui.speedUpButton, ui.adSkipButton, ui.claimButton));
        var (locked, empty) = (Column(0, ui.unlockButton), Column(0, Words("port_slot_empty", 20, Theme.Ink2).Centred()));
        (ui.lockedRoot, ui.emptyRoot, ui.cargoRoot) = (locked.Node, empty.Node, cargo.Node);
        foreach (var face in (Column[])[locked, empty, cargo])
            ui.Holding(face.Aligned(Anchor.Centre).Padded(16).Fill());
        return ui.Size(0, 176).Grow().OnPaper();
    }
}
