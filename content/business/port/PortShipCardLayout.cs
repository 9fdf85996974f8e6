using static Quarnby.Content.Elements;
using static Quarnby.Content.PortElements;

namespace Quarnby.Content;

/// <summary>From the top: the batch on the pier, the ship, and the way there.</summary>
internal static class PortShipCardLayout
{
    private const float Tile = 88,
        ChipRoom = 170;

    public static PortShipCardUI Make()
    {
        var ui = new Node("ShipCard").Add<PortShipCardUI>();
        ui.actionButton = WordedButton(ButtonStyle.Go, 56, out ui.actionLabel).Width(330).Named("ToExportPier");
        ui.bonusText = Text("", 18, Theme.InkWarning, FontWeight.SemiBold);
        var foot = Row(16, Lines(0, Remark().Wrapping(2).Into(ref ui.hintText), ui.bonusText), ui.actionButton);
        return ui.AsColumn(12, Pier(ui), Ship(ui), foot);
    }

    private static Rectangle Pier(PortShipCardUI ui)
    {
        var demand = PortRowLayouts.DemandBadge();
        var route = Row(10, GoodPicture(36).Into(ref ui.flagImage), Title(24).Into(ref ui.titleText), demand)
            .Padded(new(0, 0, ChipRoom, 0));
        var filling = Row(12, PaperBar(Theme.InkGood, out ui.batchFill).Grow(), Title(20).Into(ref ui.batchText));
        var money = Row(12, Remark().Into(ref ui.priceText).Grow(), Title(18).Into(ref ui.payoutText));
        var batch = Row(16, GoodTile(Tile, out ui.goodIcon), Lines(0, route, filling, money)).Fill();
        var advice = Lines(
            2,
            Row(0, Words("port_disp_empty", 24, Theme.Ink, FontWeight.Bold).Grow()).Padded(new(0, 0, ChipRoom, 0)),
            Words("port_disp_empty_hint", 18, Theme.Ink2).Wrapping(2)
        );
        var empty = Row(16, SignTile("box", Tile), advice).Fill();
        ui.stateChipText = Text("", 18, Theme.Text, FontWeight.SemiBold);
        var chip = Row(0, ui.stateChipText).Padded(new(14, 0)).Height(32).On(Theme.Ink2, Theme.Corners.Round).At(Anchor.TopRight);
        (ui.batchRoot, ui.emptyRoot) = (batch.Node, empty.Node);
        (ui.demandBadge, ui.stateChip) = (demand.Node, chip.Get<Image>()!);
        return Area(batch, empty, chip).Height(Tile);
    }

    private static Column Ship(PortShipCardUI ui)
    {
        var names = Row(12, Icon("port", 28, Theme.Ink2), Title(20).Into(ref ui.shipTitleText).Grow(), Title(18).Into(ref ui.shipSubText));
        ui.voyageShip = Icon("port", 30, Theme.Ink).At(Anchor.TopLeft).Rect;
        var sea = Column(0, Area(ui.voyageShip).Height(28), PaperBar(Theme.Progress, out ui.voyageFill)).Width(0).Grow();
        var voyage = Row(16, sea, Title(28).Into(ref ui.voyageTimerText).MinWidth(90));
        ui.speedUpButton = Button(ButtonStyle.Gold, 48, Face("trade_speedup_title", 18), GemPrice(out ui.speedUpPriceText))
            .Named("SpeedUpVoyage");
        ui.adSkipButton = SmallVideoButton(RewardedPointId.PortInstant, "ad_btn_port_instant");
        var buttons = Row(10, ui.speedUpButton.Width(0).Grow(), ui.adSkipButton);
        (ui.voyageRoot, ui.voyageButtonsRoot) = (voyage.Node, buttons.Node);
        return Column(8, names, voyage, buttons).Padded(12).On(Theme.Page, Theme.Corners.Tile);
    }
}
