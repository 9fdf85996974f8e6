using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The seller's window: his face and his words, the permit, the tool.</summary>
internal static class PermitLayout
{
    private const float Width = 760,
        Height = 420,
        ToolRowHeight = 112;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("LumberjackPanel").Add<LumberjackPanelUI>();
        (ui.plainHeight, ui.toolRowHeight) = (Height, ToolRowHeight);
        var body = Column(16, Greeting(ui), ForSale(ui), Owned(ui), Tool(ui)).Padded(24);
        return ui.Around(Window("contract", "lumberjack_title", body, Width, Height, MoneyOwned()));
    }

    private static Label Wrapping(float size, Color? color = null, FontWeight weight = FontWeight.Medium) =>
        Text("", size, color, weight).But(static text => text.Wraps = true);

    private static Row Greeting(LumberjackPanelUI ui)
    {
        ui.portrait = Icon("person", 152).At(Anchor.Bottom);
        ui.introText = Wrapping(20, Theme.Text2OverWorld);
        ui.statusText = Wrapping(20, Theme.Gold, FontWeight.SemiBold);
        return Row(24, Area(ui.portrait).Size(164, 164).OnCard(), Column(8, ui.introText, ui.statusText).Grow());
    }

    private static Row ForSale(LumberjackPanelUI ui)
    {
        ui.permitPriceText = Wrapping(22, weight: FontWeight.SemiBold);
        ui.permitBuyButton = Button(ButtonStyle.Accent, "permit_buy_button", "money").Named("BuyPermit");
        return Row(16, IconTile("lock"), ui.permitPriceText.Grow(), ui.permitBuyButton)
            .Padded(new(20, 0, 12, 0))
            .Height(96)
            .OnCard()
            .But(row => ui.permitBuyRow = row.Node);
    }

    private static Row Owned(LumberjackPanelUI ui)
    {
        ui.permitOwnedText = Wrapping(22, Theme.Ink, FontWeight.SemiBold);
        var stamp = Area(Icon("check", 36, Theme.InkGood).At(Anchor.Centre))
            .Size(68, 68)
            .On(Color.Clear, Theme.Corners.Round, static ring => (ring.BorderWidth, ring.BorderColor) = (4, Theme.InkGood));
        return Row(16, Icon("contract", 44, Theme.Ink2), ui.permitOwnedText.Grow(), stamp)
            .Padded(new(24, 0, 16, 0))
            .Height(96)
            .OnPaper()
            .But(row => ui.permitOwnedRow = row.Node);
    }

    private static Button Tool(LumberjackPanelUI ui)
    {
        ui.toolIcon = Icon("axe", 76);
        ui.toolBuyLabel = Text("", 22, weight: FontWeight.SemiBold);
        ui.durabilityText = Amount("", 18, Theme.Text2OverWorld);
        var wear = Row(12, Bar(8, Theme.Progress, out ui.durabilityFill).Grow(), ui.durabilityText);
        var face = Row(16, ui.toolIcon, Column(8, ui.toolBuyLabel, wear).Grow()).Padded(new(12, 0, 24, 0)).Height(96);
        return ui.toolBuyButton = Pressable(face.Named("ToolBuyButton"), ButtonStyle.Neutral);
    }
}
