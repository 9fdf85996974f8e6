/*
 * Builds the repeated parts of the contract board. Each UI builder puts a component on a node,
 * stores the texts and pictures it creates in the component's fields, and hangs them under that
 * node, so that whoever holds the component can fill them later. Texts start empty and the frames
 * of chosen rows start hidden. Customers and Offers take the rows as templates, while Card asks
 * for a fixed number of tiles and reward chips.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

// The rows, tiles and chips of the board.
internal static partial class ContractBoardLayout
{
    /// <summary>The row gives it the colour of paper.</summary>
    private static Button PaperRow(Component face) => Pressable(face, ButtonStyle.Go);

    /// <summary>
    /// A clear picture of which just the border shows. It reaches 3 units beyond the face on all
    /// sides, and its corners are 3 rounder to match.
    /// </summary>
    private static Image ChosenFrame() =>
        Picture(0, 0, Color.Clear, Theme.Corners.Button + 3)
            .But(static frame => (frame.BorderWidth, frame.BorderColor) = (4, Theme.Gold))
            .Fill(-3)
            .Hidden();

    private static Row Tag(out Image chip, out Label text)
    {
        var tag = Row(0, Text("", 16, weight: FontWeight.Bold).Out(out text)).Padded(new(10, 0)).Height(28);
        // The ground must let taps through, or a tap on the tag in an offer row would not reach
        // the row's button.
        chip = tag.On(Theme.Ink2, Theme.Corners.KeyCap, static ground => ground.CatchesTaps = false).Get<Image>()!;
        return tag;
    }

    private static ContractCustomerRowUI CustomerRow()
    {
        const float height = 84,
            room = 22;
        var holder = Area().Height(height);
        var ui = holder.Add<ContractCustomerRowUI>();
        ui.nameText = Ink(20);
        ui.statusText = Pale(16);
        var bar = Bar(6, Theme.InkGood, out ui.progressFill, Faint);
        var badge = Row(0, Ink(18, FontWeight.Bold).Out(out ui.badgeText)).Aligned(Anchor.Centre).Size(32, 32);
        var padlock = Icon("lock", 24, Theme.Ink2);
        var face = Row(12, Portrait(68, out ui.portraitImage), Column(2, ui.nameText, ui.statusText, bar).Grow(), badge, padlock);
        var content = Area(face.Padded(new(8, 0, 14, 0)).Fill()).Fill();
        var frame = ChosenFrame();
        // The button is 392 - 22 = 370 wide and keeps to the left, which leaves 22 units of the
        // column free beside it.
        ui.button = PaperRow(Area(content, frame).Size(CustomersWidth - room, height).At(Anchor.Left));
        ui.body = ui.button.Node.Rect;
        ui.selectedFrame = frame.Node;
        // The group sits on the face and not on the button: fading it dims portrait, texts and
        // padlock, but leaves the paper and the gold frame as they are.
        ui.contentGroup = face.Add<AlphaGroup>();
        ui.progressRoot = bar.Node;
        ui.badgeRoot = badge.On(Theme.GoldButton, Theme.Corners.Round).Node;
        ui.lockIcon = padlock.Node;
        holder.Holding(ui.button);
        return ui;
    }

    private static ContractOfferRowUI OfferRow()
    {
        var ui = new Node("Offer").Rect.Height(100).Add<ContractOfferRowUI>();
        ui.picture = GoodsPicture(104, 84, hasCaption: false);
        ui.titleText = Ink(20);
        // Room for three kinds of goods; the errands in Customers ask for two at the most.
        ui.requirementChips = [GoodChip(), GoodChip(), GoodChip()];
        var below = Row(10, ui.requirementChips).Holding(Space(), Tag(out ui.tagChip, out ui.tagText)).Height(46);
        var frame = ChosenFrame();
        ui.selectedFrame = frame.Node;
        ui.selectButton = PaperRow(Row(12, ui.picture, Column(4, ui.titleText, below).Grow(), frame).Padded(new(8, 0, 12, 0)).Fill());
        return ui.Holding(ui.selectButton);
    }

    private static ContractPictureUI GoodsPicture(float width, float height, bool hasCaption)
    {
        var ui = Area()
            .Size(width, height)
            .On(Sky, Theme.Corners.Tile, static ground => ground.LowerColor = Color.Hex("#E9DFC6"))
            .Add<ContractPictureUI>();
        // Margin and placeholder follow from the height: at 84 the margin is 5.25 and the icon 42,
        // at 212 they are 13.25 and 106.
        ui.pictureImage = Fitted(0, 0).Fill(height / 16);
        ui.placeholderIcon = Fitted(height / 2, height / 2).At(Anchor.Centre);
        // Null in the offer rows, so code that fills the placeholder must check for it.
        ui.placeholderText = hasCaption ? Pale(18).At(Anchor.Bottom, 0, 12) : null;
        var placeholder = Area(ui.placeholderIcon, ui.placeholderText).Fill();
        ui.placeholderRoot = placeholder.Node;
        return ui.Holding(ui.pictureImage, placeholder);
    }

    private static ContractChipUI GoodChip() => Chip(32, 18, gap: 4).Get<ContractChipUI>()!;

    private static ContractChipUI RewardChip() =>
        Chip(36, 22, gap: 8)
            .Padded(new(10, 0))
            .Height(72)
            .Grow()
            .On(Theme.Gold.WithAlpha(0.34f), Theme.Corners.Tile)
            .Get<ContractChipUI>()!;

    private static Row Chip(float iconSize, float valueSize, float gap)
    {
        var (icon, value, caption) = (Fitted(iconSize, iconSize), Ink(valueSize, FontWeight.Bold), Pale(16));
        // The component goes on the row itself, which is why GoodChip and RewardChip can take it
        // from there with Get. The gap of -3 draws the caption up towards the value.
        return Row(gap, icon, Column(-3, value, caption))
            .With((ContractChipUI chip) => (chip.iconImage, chip.valueText, chip.captionText) = (icon, value, caption));
    }

    private static ContractRequirementRowUI RequirementTile()
    {
        var ui = Row(12).Padded(new(12, 0, 16, 0)).Height(128).Grow().On(Theme.Page, Theme.Corners.Tile).Add<ContractRequirementRowUI>();
        ui.iconImage = Fitted(80, 80);
        ui.nameText = Ink(20);
        ui.amountText = Ink(30, FontWeight.Bold);
        ui.cargoText = Pale(16);
        var bar = Bar(8, Theme.InkGood, out ui.progressFill, Faint);
        var done = Icon("check_circle", 32, Theme.InkGood).At(Anchor.TopRight, 8, 8);
        (ui.progressRoot, ui.doneRoot) = (bar.Node, done.Node);
        return ui.Holding(ui.iconImage, Column(2, ui.nameText, ui.amountText, bar, ui.cargoText).Grow(), done);
    }
}
