/*
 * Lays out the refinery's window around one RefineryPanelUI, which is created first. The card
 * builders write their texts, bars and buttons into the fields of that component through ref and
 * out, and return columns that serve the arrangement. Panel joins these: crude and income above
 * the list of lines at the left, boost and upgrades at the right, the messages on top of the
 * window.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.PaperParts;

namespace Quarnby.Content;

/// <summary>The refinery's desk: crude and column above the lines, boost and upgrades at the right.</summary>
internal static class RefineryLayout
{
    private const float SideWidth = 400;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("RefineryPanel").Add<RefineryPanelUI>();
        // The row made here is the template of the list. It has to exist before the left column is
        // put together, which takes it from recipeItems.Template.
        ui.recipeItems = new(RefineryRowLayout.Make());
        ui.message = ToastMessage();
        // The video mark and the click component are given the reward point separately, so a
        // change must be made in both places. The button starts hidden.
        ui.adHighDemandButton = ActionButton("video", out _, size: 18)
            .Width(560)
            .Named("HighDemand")
            .But(static button => VideoMark.AddTo(button, RewardedPointId.HighDemandCall))
            .Hidden()
            .Add<RewardedButtonUI>(static button => button.pointId = RewardedPointId.HighDemandCall);
        // The widths add up to the window: two cards of 628 and a gap of 14 make 1270; with the
        // gap of 20, SideWidth and a padding of 20 at both ends that is 1730.
        var lines = Column(14, Row(14, Crude(ui), Tower(ui)), Column(10, ui.recipeItems.Template));
        var page = Row(20, lines.Width(1270), Side(ui)).Aligned(Anchor.TopLeft).Padded(20).On(Theme.Page);
        var level = Text("", 22, Theme.Text2, FontWeight.SemiBold).Into(ref ui.levelText);
        var money = BalanceChip("money", out ui.moneyText);
        return ui.Around(
            Window("factory", "refinery_panel_title", page, 1730, 1000, ui.adHighDemandButton, level, money, FaqLayout.AskAbout("craft"))
                .Holding(ui.message)
        );
    }

    private static Column Crude(RefineryPanelUI ui) =>
        Card(
                Heading("drop", "refinery_panel_crude", Ink(28, FontWeight.Bold).Into(ref ui.headerCrudeText)),
                Bar(16, Theme.Ink, out ui.headerCrudeFill, Theme.Idle),
                Ink(20, FontWeight.SemiBold).Into(ref ui.crudeHintText),
                Note().Into(ref ui.crudePriceText)
            )
            .Size(628, 176);

    private static Column Tower(RefineryPanelUI ui)
    {
        ui.gemSkipButton = PaperButton(ButtonStyle.Gold, "ingot", out ui.gemSkipButtonText).Named("GemSkipButton").Hidden();
        var income = Column(0, Words("refinery_panel_income", 18, Theme.Ink2), Amount("", 28, Theme.InkGood).Into(ref ui.incomeText));
        return Card(
                Heading("factory", "refinery_panel_lines", Ink(28, FontWeight.Bold).Into(ref ui.headerQueueText)),
                Note().Into(ref ui.columnNoteText),
                Row(12, income.Grow(), ui.gemSkipButton)
            )
            .Size(628, 176);
    }

    private static Column Side(RefineryPanelUI ui)
    {
        var speed = UpgradeCard("speed", "refinery_upg_speed", out ui.speedUpgradeBlock).Named("Speed");
        var output = UpgradeCard("trend_up", "refinery_upg_yield", out ui.yieldUpgradeBlock).Named("Yield");
        var building = UpgradeCard("build", "build_building", out ui.buildingUpgradeBlock, takesMaterials: true).Named("Building");
        // This can only follow UpgradeCard, which creates the block through its out parameter. The
        // speed and yield blocks are given no source here and keep the default of sourceKind.
        ui.buildingUpgradeBlock.sourceKind = BuildingUpgradeBlockUI.SourceKind.BuildingLevel;
        ui.buildingUpgradeBlock.buildingType = BuildingType.Refinery;
        ui.buildingUpgradeBlock.upgradeButton!.Named("UpgradeBuilding");
        var capacities = Note().Wrapping(2).Centred().Into(ref ui.buildingCapacityText);
        return Column(12, Boost(ui), speed, output, building, capacities).Width(SideWidth);
    }

    private static Column Boost(RefineryPanelUI ui)
    {
        ui.boostButton = PaperButton(ButtonStyle.Gold, "video", out ui.boostButtonText).Named("BoostButton");
        VideoMark.AddTo(ui.boostButton, RewardedPointId.RefineryBoost);
        // Both states are put into the card and neither is hidden here. Their nodes go to
        // boostIdleRoot and boostActiveRoot, through which the panel can switch between them.
        var idle = Column(8, Note(17).Wrapping(4).Into(ref ui.boostDescText), ui.boostButton);
        var active = Column(
            8,
            Ink(20, FontWeight.SemiBold).Into(ref ui.boostStatusText),
            Bar(12, Theme.Warning, out ui.boostFill, Theme.Idle)
        );
        (ui.boostIdleRoot, ui.boostActiveRoot) = (idle.Node, active.Node);
        return Card(Heading("fire", "refinery_panel_boost"), idle, active);
    }
}
