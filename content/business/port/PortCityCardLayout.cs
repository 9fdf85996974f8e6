using static Quarnby.Content.Elements;
using static Quarnby.Content.PortElements;

namespace Quarnby.Content;

/// <summary>The card of the city's order, for the port's window and the city hall's. It is as high as its content.</summary>
internal static class PortCityCardLayout
{
    private const int Steps = 4;

    public static PortCityCardUI Make()
    {
        var ui = new Node("CityCard").Add<PortCityCardUI>();
        var order = Column(10, Order(ui), Chain(ui));
        var idle = Row(14, SignTile("city", 56), Title(24).Into(ref ui.idleTitleText).Width(0).Grow());
        var (orders, gems) = (OrderPrice(out ui.ordersCostText), GemPrice(out ui.gemsCostText));
        ui.actionButton = WordedButton(ButtonStyle.Go, 56, out ui.actionLabel, orders, gems).Width(290).Named("CityAction");
        (ui.orderRoot, ui.idleRoot) = (order.Node, idle.Node);
        (ui.ordersCostRoot, ui.gemsCostRoot) = (orders.Node, gems.Node);
        return ui.AsColumn(10, order, idle, Row(16, Lines(0, Remark().Wrapping(4).Into(ref ui.hintText)), ui.actionButton));
    }

    private static Row Order(PortCityCardUI ui)
    {
        ui.rewardText = Text("", 18, Theme.InkGood, FontWeight.SemiBold);
        var top = Row(12, Title().Into(ref ui.titleText).Width(0).Grow(), ui.rewardText);
        var progress = Row(12, PaperBar(Theme.InkGood, out ui.progressFill).Grow(), Title(20).Into(ref ui.progressText));
        return Row(14, GoodTile(56, out ui.goodIcon), Lines(0, top, progress));
    }

    private static Row Chain(PortCityCardUI ui)
    {
        var chain = Row(4);
        (ui.stepBackgrounds, ui.stepTitles, ui.stepValues) = (new Image[Steps], new Label[Steps], new Label[Steps]);
        for (var i = 0; i < Steps; i++)
        {
            (ui.stepTitles[i], ui.stepValues[i]) = (Remark(16).Centred(), Title(20).Centred());
            var step = Lines(0, ui.stepTitles[i], ui.stepValues[i]).Padded(new(6, 3)).On(Theme.Page, Theme.Corners.Tile);
            ui.stepBackgrounds[i] = step.Get<Image>()!;
            chain.Holding(i == 0 ? null : Icon("right", 18, Theme.Ink2), step);
        }
        return chain;
    }
}
