using static Quarnby.Content.Elements;

namespace Quarnby.Content;

internal static partial class RigPanelLayout
{
    private const int Levels = 5;
    private const float NodeWidth = 92,
        NodeHeight = 56,
        PriceWidth = 124,
        Gap = 3,
        PriceHeight = 28,
        CostWidth = 430;

    private static Column UpgradesColumn(OilRigPanelUI ui)
    {
        // Dim, so that what is to be pressed stays the brightest.
        ui.purchasedColor = Theme.Accent.WithAlpha(0.35f);
        ui.availableColor = Theme.Neutral;
        ui.lockedColor = Theme.Card;
        ui.nextLineColor = Theme.Progress;
        ui.priceColor = Theme.Text2;
        ui.defaultPurchasedSprite = Icons.Get("check");
        ui.defaultAvailableSprite = Icons.Get("up");
        ui.defaultLockedSprite = Icons.Get("lock");
        return Column(
            12,
            Heading("rig_caption_upgrades"),
            Branch("speed", "rig_branch_speed", ui.speedNodes),
            Branch("barrel", "rig_branch_storage", ui.storageNodes),
            Branch("fuel", "rig_branch_fuel", ui.fuelNodes),
            Detail(ui).Grow()
        );
    }

    private static Row Branch(string icon, string nameKey, List<UpgradeNodeUI> nodes)
    {
        var name = Column(6, Icon(icon, 36), Words(nameKey, 18, weight: FontWeight.SemiBold).Centred()).Width(96).Aligned(Anchor.Centre);
        name.ExpandsWidth = false;
        var branch = Row(Gap, name).Padded(new(10, 18, 14, 14)).OnCard();
        for (var i = 0; i < Levels; i++)
            branch.Holding(Level(nodes));
        return branch;
    }

    private static Column Level(List<UpgradeNodeUI> nodes)
    {
        var frame = Area()
            .Fill(new(-4))
            .Named("Selected")
            .On(Color.Clear, Theme.Corners.Button, static f => (f.BorderWidth, f.BorderColor, f.CatchesTaps) = (4, Theme.Gold, false))
            .Hidden();
        var link = Picture(PriceWidth + Gap - NodeWidth, 4, Theme.Neutral).At(Anchor.Left).Named("Link");
        (link.Rect.Pivot, link.Node.IsActive) = (new(1, 0.5f), nodes.Count > 0);
        var face = Area(
                link,
                Row(6, Icon("check", 18).Out(out var icon), Text("", 20, weight: FontWeight.Bold).Out(out var value)).At(Anchor.Centre),
                frame
            )
            .Size(NodeWidth, NodeHeight)
            .On(Theme.Card, Theme.Corners.Tile, static ground => ground.BorderWidth = 2)
            .Named("Level");
        var cost = Text("", 20, Theme.Text2, FontWeight.SemiBold).Centred().Size(PriceWidth, PriceHeight);
        ResourceCostChipUI[] materials = [MaterialChip(), MaterialChip(), MaterialChip()];
        var button = face.Node.Add<Button>();
        nodes.Add(
            new()
            {
                button = button,
                ground = face.Node.Get<Image>()!,
                link = link,
                icon = icon,
                selectionFrame = frame.Node,
                valueText = value,
                costText = cost,
                materialChips = materials,
            }
        );
        var column = Column(6, face, cost, Row(4, materials).Height(24)).Aligned(Anchor.Top);
        column.ExpandsWidth = false;
        return column;
    }

    private static ResourceCostChipUI MaterialChip() =>
        Row(1, Icon("box", 18).Out(out var icon), Text("", 17, weight: FontWeight.SemiBold).Out(out var amount))
            .Node.Add<ResourceCostChipUI>(chip => (chip.iconImage, chip.amountText) = (icon, amount));

    private static Column Detail(OilRigPanelUI ui)
    {
        ui.upgradeBuyButton = Button(ButtonStyle.Accent, "rig_btn_buy", "upgrade").Named("BuyUpgrade");
        // The guide puts a longer text on it.
        ui.upgradeBuyButton.Node.GetInChildren<Label>(evenInactive: true)!.Wrapping(2).MaxWidth(178);
        return Column(
                10,
                Row(
                    16,
                    Text("", 30, weight: FontWeight.Bold).Grow().Out(out var title),
                    Text("", 20, Theme.Good, FontWeight.SemiBold).Out(out var status)
                ),
                Text("", 22, Theme.Text2OverWorld).Out(out var description),
                Space(),
                Row(16, Text("", 24, Theme.Gold, FontWeight.Bold).Width(CostWidth).Out(out var cost), ui.upgradeBuyButton.Grow()).Height(72)
            )
            .Padded(20)
            .OnCard()
            .But(_ =>
            {
                ui.upgradeTitleText = title;
                ui.upgradeStatusText = status;
                ui.upgradeDescriptionText = description;
                ui.upgradeCostText = cost;
            });
    }
}
