using static Quarnby.Content.Elements;
using static Quarnby.Content.PortElements;

namespace Quarnby.Content;

/// <summary>The rows of the port's goods: picture, name and country, then the terms or the lock.</summary>
internal static class PortRowLayouts
{
    private const float Height = 60;

    public static PortExportRowUI Export()
    {
        var ui = new Node("ExportRow").Add<PortExportRowUI>();
        var (demand, frame) = (DemandBadge(), Frame());
        (ui.demandBadge, ui.activeFrame) = (demand.Node, frame.Node);
        ui.stockText = Text("", 18, Theme.Ink2, FontWeight.SemiBold).But(static text => text.Align = TextAlign.Right);
        var pay = Column(0, Title(20).Into(ref ui.batchText), Remark(16).Into(ref ui.priceText)).Width(210);
        return Around(ui, Row(12, pay, demand, ui.stockText.Width(0).Grow()), frame);
    }

    public static PortImportRowUI Import()
    {
        var ui = new Node("ImportRow").Add<PortImportRowUI>();
        var frame = Frame();
        ui.cityNeedFrame = frame.Node;
        ui.needText = Text("", 16, Theme.InkWarning, FontWeight.Bold);
        ui.pierText = Text("", 16, Theme.InkGood, FontWeight.Bold);
        ui.orderButton = Button(ButtonStyle.Go, 46, Face("port_order", 18), OrderPrice(out ui.orderCostText))
            .MinWidth(190)
            .Named("Order")
            .Keyed(Key.None, Key.None);
        ui.orderKey = ui.orderButton.Get<ButtonKey>()!;
        ui.orderKey.Cap!.Rect.At(Anchor.Left, -14);
        var terms = Lines(0, Title(18).Into(ref ui.termsText), Row(12, ui.needText, ui.pierText));
        return Around(ui, Row(24, terms, Remark().Into(ref ui.noteText), ui.orderButton), frame);
    }

    public static Row DemandBadge() =>
        Row(4, Icon("fire", 18), Words("port_disp_demand", 16, weight: FontWeight.Bold))
            .Padded(new(8, 0, 10, 0))
            .Height(28)
            .On(Theme.InkWarning, Theme.Corners.Round);

    private static Image Frame() =>
        Picture(0, 0, Color.Clear, Theme.Corners.Button)
            .But(static frame => (frame.BorderWidth, frame.BorderColor) = (3, Theme.Gold))
            .Fill();

    private static T Around<T>(T ui, Row open, Image frame)
        where T : PortGoodRowUI
    {
        var country = Row(6, GoodPicture(24).Into(ref ui.flagImage), Remark(16).Into(ref ui.countryText));
        var names = Column(0, Title(20).Into(ref ui.nameText), country).Width(250);
        var missing = Column(4, Remark().Into(ref ui.lockText), PaperBar(Theme.Ink2, out ui.lockFill)).Width(240);
        var locked = Row(12, Icon("lock", 24, Theme.Ink2), missing).Aligned(Anchor.Right);
        var content = Row(12, GoodTile(52, out ui.iconImage), names, open.Width(0).Grow(), locked.Width(0).Grow())
            .Padded(new(4, 0, 12, 0))
            .Fill();
        ui.openRoot = open.Node;
        ui.lockedRoot = locked.Node;
        ui.contentGroup = content.Add<AlphaGroup>(static _ => { });
        return ui.Holding(content, frame).Height(Height).On(Theme.PaperCard, Theme.Corners.Button);
    }
}
