using static Quarnby.Content.Elements;
using static Quarnby.Content.PortElements;

namespace Quarnby.Content;

// An offer, a good and a level.
internal static partial class CityHallLayout
{
    private static CityOfferCardUI OfferCard(int number)
    {
        var card = Column(10).Named($"Offer{number}").Padded(16).Width(0).Grow().OnPaper();
        var ui = card.Add<CityOfferCardUI>();
        var picture = PortElements.GoodTile(112, out ui.iconImage);
        ui.sourceChip = Chip(out ui.sourceText, Theme.TabOff);
        ui.levelUpChip = Chip(out ui.levelUpText, Theme.InkGood).Node;
        var chips = Row(8, ui.sourceChip, ui.levelUpChip.Rect, Text("", 18, Theme.Ink2).Into(ref ui.shareText));
        var facts = Column(
            4,
            Amount("", 28, Theme.Ink).Into(ref ui.titleText),
            Amount("", 22, Theme.InkGood).Into(ref ui.rewardText),
            chips
        );
        var cost = OrderPrice(out ui.ordersCostText);
        ui.ordersCostRoot = cost.Node;
        var label = Text("", 24, Theme.Ink, FontWeight.SemiBold).Into(ref ui.acceptLabel);
        ui.acceptButton = Button(ButtonStyle.Go, 64, label, cost).Named($"Accept{number}");
        var status = Text("", 19, Theme.Ink2).Wrapping(3).Into(ref ui.statusText);
        card.Holding(Row(16, picture, facts.Width(0).Grow()), status.Height(0).Grow(), ui.acceptButton);
        return ui;
    }

    private static CityGoodTileUI GoodTile()
    {
        var tile = Area().On(Theme.PaperCard, Theme.Corners.Button);
        var ui = tile.Add<CityGoodTileUI>();
        ui.button = tile.Add<Button>();
        var name = Text("", 18, Theme.Ink, FontWeight.Bold).Into(ref ui.nameText);
        var points = Text("", 16, Theme.Ink2).Wrapping(2).Width(0).Grow().Into(ref ui.pointsText);
        var content = Column(0, name, Row(8, GoodPicture(58).Into(ref ui.iconImage), points.Height(58))).Fill(new(10, 6, 10, 38));
        ui.contentGroup = content.Add<AlphaGroup>();
        var chipText = Text("", 16, weight: FontWeight.SemiBold).Centred().Fill(new(4, 0)).Into(ref ui.chipText);
        var chip = Picture(182, 28, corners: Theme.Corners.Tile).At(Anchor.Bottom, 0, 6).Into(ref ui.chipImage);
        chip.Holding(BarFill(Amber.WithAlpha(0.5f), Theme.Corners.Tile).Into(ref ui.chipFill), chipText);
        var (padlock, frame) = (Icon("lock", 20, Theme.Ink2).At(Anchor.TopLeft, 8, 68), Frame());
        (ui.lockIcon, ui.orderFrame) = (padlock.Node, frame.Node);
        tile.Holding(content, chip, padlock, frame);
        return ui;
    }

    private static CityRewardRowUI RewardRow()
    {
        var row = Area().Height(80).On(Theme.PaperCard, Theme.Corners.Button);
        var ui = row.Add<CityRewardRowUI>();
        var number = Amount("", 24).Centred().Fill().Into(ref ui.levelText);
        ui.levelCircle = Picture(44, 44, corners: Theme.Corners.Round).Holding(number);
        var tile = Area(Icon("box", 28).At(Anchor.Centre).Into(ref ui.rewardIcon)).Size(44, 44).On(Theme.TabOff, Theme.Corners.Tile);
        var (padlock, frame, bar) = (Icon("lock", 22, Theme.Ink2), Frame(), Bar(6, Amber, out ui.progressFill, Track));
        (ui.lockIcon, ui.nextFrame, ui.progressRoot) = (padlock.Node, frame.Node, bar.Node);
        ui.stateChip = Chip(out ui.stateText, Theme.InkGood).Height(26);
        var title = Row(8, Amount("", 18, Theme.Ink).Width(0).Grow().Into(ref ui.titleText), ui.stateChip, padlock);
        var words = Column(2, title, Text("", 18, Theme.Ink2).Into(ref ui.descText), bar).Width(0).Grow();
        var content = Row(10, ui.levelCircle, tile, words).Fill(new(12, 0));
        ui.contentGroup = content.Add<AlphaGroup>();
        row.Holding(content, frame);
        return ui;
    }

    private static Image Chip(out Label text, Color color)
    {
        PaperChip(Theme.Text, out var ground, out text).Height(30);
        ground.Color = color;
        return ground;
    }

    private static Image Frame() =>
        Picture(0, 0, Color.Clear, Theme.Corners.Button).Fill().But(static frame => (frame.BorderWidth, frame.BorderColor) = (3, Amber));
}
