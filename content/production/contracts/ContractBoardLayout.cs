/*
 * Builds the window of the contract board. Panel makes one ContractDialogPanelUI and passes it
 * through the section builders, which create their controls and store them in its fields, so a
 * builder left out would leave its fields unset. The detail card, the info card and the confetti
 * share one area beside the offers. The component gets the root node of each in detailRoot,
 * infoRoot and claimEffect, and can switch them separately.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The board: customers at the left; beside them, below the chosen one's header, his offers and the card.</summary>
internal static partial class ContractBoardLayout
{
    /// <summary>
    /// The widths depend on one another. Of 1780, the page's padding leaves 1740; customers and a
    /// gap leave 1332 for the header and the work below it; offers and a gap leave 816 for the
    /// card. Its padding makes that 776, which is just the picture's 272, a gap of 20 and
    /// StoryWidth. Change one and the others must follow.
    /// </summary>
    private const float Width = 1780,
        Height = 980,
        CustomersWidth = 392,
        OffersWidth = 500,
        StoryWidth = 484,
        Gap = 16;

    private static readonly Color Faint = Theme.Ink.WithAlpha(0.1f);
    private static readonly Color Sky = Color.Hex("#CBDDE2");

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("ContractBoard").Add<ContractDialogPanelUI>();
        // The confetti fills this area and not the window, so it flies from the middle of the
        // card.
        var cards = Area(Card(ui), Info(ui), Celebration.Make().Out(out var effect)).Grow();
        var work = Filled(Row(Gap, Offers(ui), cards)).Grow();
        var page = Filled(Row(Gap, Customers(ui), Column(Gap, Header(ui), work).Grow())).Padded(20).On(Theme.Page);
        var running = Counter("contract", out ui.activeCountText);
        var window = Window(
            "handshake",
            "contracts_title",
            page,
            Width,
            Height,
            running,
            Counter("order", out ui.ordersText),
            FaqLayout.AskAbout("contracts")
        );
        ui.claimEffect = effect.Node;
        // In the header, where it covers no button.
        ui.message = ToastMessage().At(Anchor.Top, 0, 20);
        // Held by the window's card and anchored there, the message lies over the page and pushes
        // nothing aside when it appears.
        window.card.Holding(ui.message);
        return ui.Around(window);
    }

    /// <summary>
    /// Lets what stands in the row take its full height, so that columns side by side reach equally
    /// far down.
    /// </summary>
    private static Row Filled(Row row) => row.But(static r => r.ExpandsHeight = true);

    private static Label Ink(float size, FontWeight weight = FontWeight.SemiBold) => Text("", size, Theme.Ink, weight);

    private static Label Pale(float size) => Text("", size, Theme.Ink2);

    private static Image Fitted(float width, float height) => Picture(width, height).But(static picture => picture.KeepsAspect = true);

    private static Row Counter(string icon, out Label count) =>
        Row(10, Icon(icon, 30), Amount().Out(out count)).Padded(new(16, 0)).Height(56).On(Theme.Card, Theme.Corners.Button);

    /// <summary>
    /// The face is 4 smaller than its ground and stands on the lower edge: at 68 it is 64 wide,
    /// with 2 free at either side and 4 above.
    /// </summary>
    private static Rectangle Portrait(float size, out Image face) =>
        Area(Fitted(size - 4, size - 4).At(Anchor.Bottom).Out(out face)).Size(size, size).On(Sky, Theme.Corners.Tile);

    private static Column Customers(ContractDialogPanelUI ui)
    {
        ui.customerRows = new(CustomerRow());
        ui.phoneNoteText = Pale(16).Wrapping(4);
        var note = Row(12, Icon("phone", 28, Theme.Ink2), ui.phoneNoteText.Grow()).Padded(new(12, 0));
        // The rows have an inner column to themselves, so the note stays below them however many
        // there are.
        return Column(8, Column(8, ui.customerRows.Template), note.Grow()).Width(CustomersWidth);
    }

    private static Row Header(ContractDialogPanelUI ui)
    {
        ui.nameText = Ink(36, FontWeight.Bold);
        ui.roleText = Pale(20);
        ui.trustTitleText = Ink(22);
        ui.trustNextText = Pale(18).Wrapping(2);
        var bar = Bar(10, Theme.Gold, out ui.trustFill, Faint);
        var trust = Column(8, Row(8, Icon("heart", 24, Theme.InkWarning), ui.trustTitleText), bar, ui.trustNextText).Width(620);
        return Row(20, Portrait(108, out ui.portraitImage), Column(2, ui.nameText, ui.roleText).Grow(), trust)
            .Padded(new(12, 0, 24, 0))
            .Height(132)
            .OnPaper();
    }

    private static Column Offers(ContractDialogPanelUI ui)
    {
        ui.rows = new(OfferRow());
        ui.listHintText = Pale(18).Centred().Wrapping(2);
        var list = Column(8, Column(8, ui.rows.Template), ui.listHintText).Width(OffersWidth);
        // The root takes in the hint as well as the rows, so hiding it clears the whole column and
        // gives its width to the cards.
        ui.offersRoot = list.Node;
        return list;
    }

    private static Column Card(ContractDialogPanelUI ui)
    {
        ui.requirementTiles = [RequirementTile(), RequirementTile(), RequirementTile()];
        // Five chips, one for each kind of reward that ContractCatalog can put in a record: money,
        // orders, exp, gems and a gift. The lambda runs once per index, so these are five separate
        // chips.
        ui.rewardChips = [.. Enumerable.Range(0, 5).Select(static _ => RewardChip())];
        var goods = Row(12, ui.requirementTiles).Height(128);
        var rewards = Row(8, ui.rewardChips).Height(72);
        var card = Column(12, Story(ui).Grow(), goods, Words("contract3_reward_header", 18, Theme.Ink2), rewards, Status(ui), Actions(ui));
        ui.detailRoot = card.Node;
        return card.Padded(20).Fill().OnPaper().Named("Card");
    }

    private static Row Story(ContractDialogPanelUI ui)
    {
        ui.detailPicture = GoodsPicture(272, 212, hasCaption: true);
        ui.detailTitleText = Ink(30, FontWeight.Bold).Wrapping(2);
        ui.detailDescText = Pale(20).Wrapping(4);
        var tag = Row(0, Tag(out ui.detailTagChip, out ui.detailTagText));
        return Row(20, ui.detailPicture, Column(6, tag, ui.detailTitleText, ui.detailDescText).Width(StoryWidth)).Height(212);
    }

    private static Row Status(ContractDialogPanelUI ui)
    {
        ui.statusIcon = Icon("info", 24).At(Anchor.Centre);
        ui.statusBadge = Picture(40, 40, corners: Theme.Corners.Round).Holding(ui.statusIcon);
        ui.statusText = Ink(20).Wrapping(2);
        var row = Row(12, ui.statusBadge, ui.statusText.Grow()).Padded(new(16, 0)).Height(68).On(Faint, Theme.Corners.Button);
        // On has put this picture on the row as its ground, so it can be fetched only after that
        // call; through it the colour of the whole strip can change.
        ui.statusBg = row.Get<Image>()!;
        return row;
    }

    private static Row Actions(ContractDialogPanelUI ui)
    {
        ui.abandonButton = PaperButton(20, out ui.abandonLabel).Named("Abandon").Width(210);
        ui.trackButton = PaperButton(20, out ui.trackLabel).Named("Track").Width(210).Quiet();
        // Takes what the other two leave: 776 - 2 * 210 - 2 * 12 = 332 when all three are shown.
        ui.actionButton = PaperButton(24, out ui.actionLabel).Named("Action").Grow();
        return Row(12, ui.abandonButton, ui.trackButton, ui.actionButton);
    }

    private static Button PaperButton(float size, out Label label) =>
        Pressable(Row(0, Ink(size).Centred().Wrapping(2).Grow().Out(out label)).Padded(new(12, 0)).Height(72), ButtonStyle.Go);

    private static Column Info(ContractDialogPanelUI ui)
    {
        ui.infoIcon = Icon("lock", 72, Theme.Ink2).At(Anchor.Centre);
        ui.infoTitleText = Ink(30, FontWeight.Bold).Centred().Wrapping(2);
        ui.infoBodyText = Pale(22).Centred().Wrapping(5);
        ui.refreshPriceText = Ink(24, FontWeight.Bold);
        var words = Words("contract3_btn_refresh", 20, Theme.Ink, FontWeight.SemiBold).Grow();
        var refresh = Button(
            ButtonStyle.Gold,
            72,
            Icon("refresh", 30, Theme.Ink),
            words,
            Icon("ingot", 30, Theme.Ink),
            ui.refreshPriceText
        );
        ui.refreshOffersButton = refresh.Named("RefreshOffers");
        ui.adSkipButton = VideoLayout.VideoButton(RewardedPointId.TimerSkip, "contract3_btn_ad_skip", 72);
        var sign = Row(0, Area(ui.infoIcon).Size(136, 136).On(Theme.Page, Theme.Corners.Round)).Aligned(Anchor.Centre);
        var card = Column(20, sign, ui.infoTitleText, ui.infoBodyText, refresh, ui.adSkipButton).Aligned(Anchor.Centre);
        ui.infoRoot = card.Node;
        // The 400 at either side count on offersRoot being hidden: the area is then 1332 wide and
        // 532 remain for the words. Beside the offers it would be 816 wide, with 16 left.
        return card.Padded(new(400, 24)).Fill().OnPaper().Named("Info");
    }
}
