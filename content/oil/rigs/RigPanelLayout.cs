using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The tablet of a rig: how it is doing at the left, supplies in the middle, upgrades at the right.</summary>
internal static partial class RigPanelLayout
{
    private const float Width = 1692,
        Height = 948,
        TabletEdge = 14;
    private const float LeftWidth = 436,
        MiddleWidth = 404;
    private const int MostBarrels = 16;

    private static readonly Color Tablet = Color.Hex("#07090D");

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("RigPanel").Add<ClearsHud>().Node.Add<OilRigPanelUI>();
        ui.fuelPackLiters = RigTemplate.FirstFuelTank;
        var body = Row(24, StatusColumn(ui).Width(LeftWidth), SuppliesColumn(ui).Width(MiddleWidth), UpgradesColumn(ui).Grow())
            .Padded(24)
            .But(static row => row.ExpandsHeight = true);
        var edge = Picture(Width + (2 * TabletEdge), Height + (2 * TabletEdge), Tablet, Theme.Corners.Window + TabletEdge)
            .At(Anchor.Centre)
            .Named("Tablet")
            .Softly();
        var window = Window("rig", "rig_display_generic", body, Width, Height, TierButton(ui), MoneyOwned(), FaqLayout.AskAbout("rigs"))
            .Holding(edge);
        edge.Node.SiblingIndex = 0;
        window.card = edge.Rect;
        return ui.Around(window);
    }

    private static Row TierButton(OilRigPanelUI ui)
    {
        var button = ActionButton("upgrade", out var price).Named("TierUpgrade").Width(520);
        (ui.tierUpgradeButton, ui.tierUpgradeButtonText) = (button, price);
        return Row(20, Text("", 20, Theme.Text2).Out(out var tier).But(label => ui.tierText = label), button);
    }

    private static Column StatusColumn(OilRigPanelUI ui)
    {
        var status = Row(8, Icon("info", 22, Theme.Progress), Text("", 20, weight: FontWeight.SemiBold).Out(out var statusText))
            .Padded(new(12, 6))
            .OnGlass(Theme.Corners.Tile)
            .At(Anchor.TopLeft, 14, 14);
        var rate = Column(
                8,
                Text("", 20, weight: FontWeight.Bold).But(static t => t.Shadow = Theme.TextShadow).Out(out var rateText),
                Meter(8, Theme.Progress, out var progress)
            )
            .Named("Rate");
        var photo = Picture(0, 0).Named("Photo").Fill().With((RigPhoto p) => p.Panel = ui);
        var picture = Area(photo, status, rate.Fill(new(16, 170, 16, 16)))
            .Height(240)
            .On(Color.Hex("#3F6C92"), Theme.Corners.Card, static sky => sky.LowerColor = Color.Hex("#B79A63"))
            .With(static (Mask mask) => mask.ShowsImage = true);

        var start = Button(ButtonStyle.Accent, 96, Icon("play", 36).Out(out ui.startStopIcon), Text("", 30, weight: FontWeight.SemiBold))
            .Named("StartStop");
        var column = Column(
                14,
                picture,
                Column(12, Caption("barrel", "rig_caption_barrels", out var barrels), BarrelPlaces(ui)).Padded(new(20, 0)),
                Column(10, Caption("repair", "rig_caption_condition", out var condition), Meter(10, Theme.Good, out var conditionBar))
                    .Padded(new(20, 0)),
                Column(10, Caption("fuel", "rig_caption_fuel", out var fuel), Meter(10, Theme.Warning, out var fuelBar)).Padded(new(20, 0)),
                TankSection(ui),
                Space(),
                Column(0, start).Padded(new(16, 0, 16, 16))
            )
            .OnCard();
        (ui.statusText, ui.productionText, ui.progressSlider) = (statusText, rateText, progress);
        ui.barrelsText = barrels;
        ui.conditionText = condition;
        ui.conditionSlider = conditionBar;
        ui.fuelText = fuel;
        ui.fuelSlider = fuelBar;
        ui.startStopButton = start;
        return column;
    }

    private static Grid BarrelPlaces(OilRigPanelUI ui)
    {
        const float size = 42;
        var places = Grid(8, size, size, 8);
        for (var i = 0; i < MostBarrels; i++)
        {
            var place = Icon("barrel_full", size).Holding(Picture(0, 0, Theme.Card, Theme.Corners.KeyCap).Fill());
            places.Holding(place);
            ui.barrelSlots.Add(place);
        }
        return places;
    }

    private static Column TankSection(OilRigPanelUI ui)
    {
        var action = ActionButton("build", out var actionText).Named("TankAction");
        var section = Column(
                10,
                Row(10, Icon("tank", 24, Theme.Text2), Text("", 18, Theme.Text2).Grow().Out(out var status)),
                Meter(8, Theme.Gold, out var fill),
                action
            )
            .Padded(new(20, 0));
        (ui.tankSectionRoot, ui.tankStatusText, ui.tankFillSlider) = (section.Node, status, fill);
        (ui.tankActionButton, ui.tankActionButtonText) = (action, actionText);
        return section;
    }

    private static Column SuppliesColumn(OilRigPanelUI ui)
    {
        ui.buyFuelButton = ActionButton("fuel", out ui.buyFuelButtonText, ButtonStyle.Accent).Named("BuyFuel");
        ui.buyDieselButton = ActionButton("canister", out ui.buyDieselLabel).Named("BuyDiesel");
        ui.repairButton = ActionButton("repair", out ui.repairButtonText).Named("Repair");
        ui.repairKitButton = ActionButton("briefcase", out ui.repairKitText).Named("RepairKit");
        ui.turboPumpButton = ActionButton("engine", out ui.turboPumpText).Named("TurboPump");
        (ui.turboPumpText.Wraps, ui.turboPumpText.MaxLines) = (true, 2);
        ui.sendToWarehouseButton = ActionButton("truck", out ui.sendToWarehouseText).Named("Send");
        ui.adRepairButton = VideoLayout.VideoButton(RewardedPointId.RigService);
        ui.adOrdersButton = VideoLayout.VideoButton(RewardedPointId.DriverOrders, "ad_btn_driver_orders");
        var notice = Row(
                12,
                Icon("info", 26, Theme.Text2),
                Text("", 18, weight: FontWeight.SemiBold).But(static t => (t.Wraps, t.MaxLines) = (true, 3)).Grow().Out(out var message)
            )
            .Padded(new(16, 12))
            .On(Theme.Neutral, Theme.Corners.Tile)
            .Named("Notice");
        ui.notificationPanel = notice.Timed(message);
        return Column(
            8,
            Heading("rig_caption_fuel"),
            ui.buyFuelButton,
            ui.buyDieselButton,
            Row(8, Heading("rig_caption_repair").Grow(), Text("", 20, Theme.Text2OverWorld).Into(ref ui.conditionByPriceText)),
            ui.repairButton,
            ui.repairKitButton,
            ui.adRepairButton,
            ui.turboPumpButton,
            Heading("rig_caption_delivery"),
            ui.sendToWarehouseButton,
            ui.adOrdersButton,
            Space(),
            notice
        );
    }

    private static Label Heading(string key) => Words(key, 24, weight: FontWeight.Bold).Height(36);

    private static Row Caption(string icon, string key, out Label value) =>
        Row(10, Icon(icon, 24), Words(key, 20, Theme.Text2OverWorld).Grow(), Text("", 24, weight: FontWeight.Bold).Out(out value));

    /// <summary>A bar that shows a value; nobody can move it.</summary>
    private static Image Meter(float height, Color color, out Slider slider)
    {
        var bar = Bar(height, color, out var fill);
        fill.FillAmount = 1;
        slider = bar.Node.Add<Slider>(s => (s.FillArea, s.Tints, s.IsInteractable) = (fill.Rect, Tints.None, false));
        return bar;
    }
}
