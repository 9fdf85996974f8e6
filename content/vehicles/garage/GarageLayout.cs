using static Quarnby.Content.Elements;
using static Quarnby.Content.VehiclePaper;

namespace Quarnby.Content;

/// <summary>The garage's window: the vehicles at the left, the selected one at the right, and below them the next spot.</summary>
internal static class GarageLayout
{
    private const float CardWidth = 315,
        CardHeight = 320,
        PictureHeight = 172,
        Gap = 16,
        DetailsWidth = 540;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("GaragePanel").Add<GaragePanelUI>();
        var vehicles = Row(Gap, Column(Gap, Heading(ui), List(ui).Grow()).Grow(), Details(ui).Width(DetailsWidth))
            .But(static row => row.ExpandsHeight = true);
        var page = Column(Gap, vehicles.Grow(), NextSpot(ui)).Padded(24).On(Theme.Page);
        return ui.Around(Window("garage", "garage_panel_title", page, header: MoneyOwned()).Holding(Question(ui)));
    }

    private static Row Heading(GaragePanelUI ui) =>
        Row(
            12,
            Words("garage_list_title", 30, Theme.Ink, FontWeight.Bold),
            Space(),
            Icon("parking", 26, Theme.Ink2),
            Text("", 24, Theme.Ink, FontWeight.Bold).Named("Spots").But(label => ui.slotsCountText = label)
        );

    private static ScrollView List(GaragePanelUI ui)
    {
        var (vehicle, spot) = (VehicleCard(), SpotCard());
        var grid = Grid(0, CardWidth, CardHeight, Gap, vehicle, spot).Padded(new(6, 6));
        ui.vehicleCards = new(vehicle.Get<GarageVehicleCardUI>()!);
        ui.spotCards = new(spot.Get<GarageSpotCardUI>()!);
        return ui.vehicleListScroll = Scrolling(grid);
    }

    private static Rectangle VehicleCard()
    {
        var photo = Photo(out var picture).Height(PictureHeight);
        var name = Text("", 22, Theme.Ink, FontWeight.SemiBold);
        var (driver, condition) = (Text("", 18, Theme.Ink2), Text("", 18, Theme.Ink2));
        var facts = Column(8, name, driver, Space(), condition, Bar(8, Theme.InkGood, out var fill, Theme.Idle))
            .Padded(new(16, 12, 16, 16));
        var selected = SelectedFrame();
        var paper = Paper(Column(0, photo, facts.Grow()).Fill()).Fill();
        var button = Area(paper, selected).Named("VehicleCard").Node.Add<Button>(b => b.Target = paper.Get<Image>());
        button.Node.Add<GarageVehicleCardUI>(card =>
        {
            card.button = button;
            card.iconImage = picture;
            card.nameText = name;
            card.driverText = driver;
            (card.conditionText, card.conditionFill, card.selectedHighlight) = (condition, fill, selected.Node);
        });
        return button.Node.Rect;
    }

    private static Rectangle SpotCard()
    {
        var (free, locked) = (Icon("parking", 56, Theme.InkGood).Named("Free"), Icon("lock", 56, Theme.Ink2).Named("Locked"));
        var label = Text("", 18, Theme.Ink2).But(static t => (t.Wraps, t.Align) = (true, TextAlign.Centre));
        var number = Text("", 30, Theme.Ink, FontWeight.Bold).Centred();
        var sign = Row(0, free, locked).Aligned(Anchor.Centre);
        return Area(Column(14, Space(), sign, number, label, Space()).Padded(24).Fill())
            .On(Theme.Idle.WithAlpha(0.55f), Theme.Corners.Card)
            .Named("SpotCard")
            .With(
                (GarageSpotCardUI card) =>
                {
                    card.spotNumberText = number;
                    card.labelText = label;
                    card.freeMarker = free.Node;
                    card.lockedMarker = locked.Node;
                }
            );
    }

    private static Rectangle Details(GaragePanelUI ui)
    {
        var pane = new Node("Details").Add<GarageVehicleDetailsUI>();
        ui.details = pane;
        var photo = Photo(out var picture).Height(170);
        var (name, type, percent) = (
            Text("", 30, Theme.Ink, FontWeight.Bold),
            Text("", 20, Theme.Ink2),
            Text("", 24, Theme.Ink, FontWeight.Bold)
        );
        var condition = Column(
            10,
            Row(10, Icon("repair", 24, Theme.Ink2), Words("rig_caption_condition", 20, Theme.Ink2).Grow(), percent),
            Bar(10, Theme.InkGood, out var fill, Theme.Idle)
        );
        var facts = Column(12, Column(0, name, type), condition, Driver(pane), Space(), Actions(pane)).Padded(new(24, 16, 24, 20));
        var content = Column(0, photo, facts.Grow()).Fill().Named("Content");
        var empty = Words("garage_spot_free_hint", 22, Theme.Ink2)
            .But(static t => (t.Wraps, t.Align) = (true, TextAlign.Centre))
            .Fill(40)
            .Named("Empty");
        pane.contentRoot = content.Node;
        pane.emptyRoot = empty.Node;
        pane.vehicleImage = picture;
        pane.nameText = name;
        pane.typeText = type;
        (pane.conditionFill, pane.conditionText) = (fill, percent);
        return Paper(pane.Node.Rect.Fill().Holding(content, empty));
    }

    private static Row Driver(GarageVehicleDetailsUI pane)
    {
        var portrait = Picture(52, 52, Color.White, Theme.Corners.Round);
        (pane.driverPortrait, pane.defaultPortrait) = (portrait, Icons.Get("person"));
        pane.driverNameText = Text("", 20, Theme.Ink, FontWeight.SemiBold);
        pane.driverNoteText = Text("", 18, Theme.Ink2);
        pane.assignDriverButton = PaperButton("AssignDriver", null, out pane.assignDriverText, ButtonStyle.Go, 56);
        pane.unassignDriverButton = PaperButton("UnassignDriver", null, out pane.unassignDriverText, ButtonStyle.Go, 56).Quiet();
        return Row(
            12,
            portrait,
            Column(2, pane.driverNameText, pane.driverNoteText).Grow(),
            pane.assignDriverButton,
            pane.unassignDriverButton
        );
    }

    private static Column Actions(GarageVehicleDetailsUI pane)
    {
        pane.repairOkText = Text("", 20, Theme.InkGood).But(static t => t.Wraps = true);
        pane.repairKitHintText = Text("", 18, Theme.Ink2).But(static t => t.Wraps = true);
        pane.repairButton = PaperButton("Repair", "repair", out pane.repairButtonText, ButtonStyle.Go, 56);
        pane.repairKitButton = PaperButton("RepairKit", "briefcase", out pane.repairKitText, ButtonStyle.Go, 56);
        pane.sellButton = PaperButton("Sell", "coins", out pane.sellButtonText, ButtonStyle.Go, 56).Quiet();
        pane.adRepairButton = PaperButton(nameof(RewardedPointId.VehicleRepair), "video", out _, ButtonStyle.Gold, 56)
            .But(static button => VideoMark.AddTo(button, RewardedPointId.VehicleRepair))
            .Add<RewardedButtonUI>(static b => (b.pointId, b.labelLocKey) = (RewardedPointId.VehicleRepair, "ad_btn_free_repair"));
        return Column(
            10,
            pane.repairOkText,
            pane.repairButton,
            pane.adRepairButton,
            pane.repairKitButton,
            pane.repairKitHintText,
            pane.sellButton
        );
    }

    /// <summary>What the next spot costs, in money and goods or in ingots.</summary>
    private static Row NextSpot(GaragePanelUI ui)
    {
        var (title, level, status) = (Text("", 22, weight: FontWeight.Bold), Text("", 18, Theme.Text2), Text("", 18, Theme.Text2));
        var buy = Pressable(
                Row(0, Text("", 22, weight: FontWeight.SemiBold).Out(out var buyText)).Padded(new(24, 0)).Aligned(Anchor.Centre).Height(64),
                ButtonStyle.Accent
            )
            .Named("Upgrade");
        ui.upgradeGemsButton = Pressable(
                Row(
                        10,
                        Icon("ingot", 28, Theme.Ink),
                        Text("", 20, Theme.Ink, FontWeight.SemiBold).But(label => ui.upgradeGemsButtonText = label)
                    )
                    .Padded(new(20, 0))
                    .Height(64),
                ButtonStyle.Gold
            )
            .Named("UpgradeForGems");
        var content = Row(16, Icon("garage", 36, Theme.Gold), Column(2, title, level), Space(), CostChips(out var chips), status, buy);
        var block = Row(0, content.Grow())
            .Grow()
            .With(
                (BuildingUpgradeBlockUI b) =>
                {
                    b.sourceKind = BuildingUpgradeBlockUI.SourceKind.GarageSlots;
                    b.titleKey = "upg_eff_garage_slots";
                    b.contentRoot = content.Node;
                    b.titleText = title;
                    b.levelText = level;
                    b.costChips = chips;
                    b.upgradeButton = buy;
                    b.upgradeButtonText = buyText;
                    b.statusText = status;
                }
            );
        ui.upgradeBlock = block.Get<BuildingUpgradeBlockUI>()!;
        return Row(12, block, ui.upgradeGemsButton).Padded(new(20, 14)).On(Theme.TabOff, Theme.Corners.Card).Named("NextSpot");
    }

    private static WindowFrame Question(GaragePanelUI ui)
    {
        var no = Button(ButtonStyle.Neutral, "common_cancel").Named("No");
        ui.confirmYesButton = Button(ButtonStyle.Accent, "econ_confirm").Named("Yes");
        ui.confirmText = Text("");
        return ui.confirmRoot = Dialog(Words("garage_panel_title"), ui.confirmText, no, ui.confirmYesButton).Named("Question").Hidden();
    }
}
