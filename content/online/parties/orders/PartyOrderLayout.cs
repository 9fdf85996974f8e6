/*
 * Builds the window in which a party picks, follows and delivers a customer's order. Dialog makes
 * the frame and four pages (no party, offers, the active order, an order elsewhere), puts all of
 * them into one body and hands their roots to PartyOrderDialogUI. Offer, Requirement and
 * Contribution each make one row template, and Active fills further fields of the same component.
 * Shared pieces come from PartyLayout.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.PartyLayout;

namespace Quarnby.Content;

/// <summary>The window of a party's customer.</summary>
internal static class PartyOrderLayout
{
    /// <summary>
    /// Two cards must fill the body: 1400 less 48 for the padding of 24 on both sides and 16 for
    /// the gap is 1336, so a card is 668 wide. Change the padding or the grid's gap and this sum
    /// must follow.
    /// </summary>
    private const float Width = 1400,
        CardWidth = (Width - 48 - 16) / 2;

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Dialog()
    {
        // The component is made first because Active and the out parameters below write into it
        // while the pages are being built.
        var ui = new Node("PartyOrderDialog").Add<PartyOrderDialogUI>();
        ui.nameText = Text("", 30, weight: FontWeight.Bold);
        ui.introText = Text("", 20, Theme.Text2OverWorld).Wrapping(2);
        var customer = Row(20, Avatar(104, out ui.portrait), Column(2, ui.nameText, ui.introText).Grow());

        ui.offerRows = new(Offer());
        // Four orders in two columns make two rows: 216 + 16 + 216 is 448 high.
        var offers = Column(8, Heading("party_order_offers"), Grid(2, CardWidth, 216, 16, ui.offerRows.Template)).Grow();
        var noParty = Notice("party", Words("party_order_no_party_hint", 24));
        var (active, elsewhere) = (Active(ui), Notice("map", Text("", 24).Out(out ui.elsewhereText)));
        (ui.noPartyRoot, ui.offersRoot) = (noParty.Node, offers.Node);
        (ui.activeRoot, ui.elsewhereRoot) = (active.Node, elsewhere.Node);

        // The fixed height keeps the line's room while the text is empty, so the buttons below do
        // not jump.
        ui.stateText = Text("", 20, weight: FontWeight.SemiBold).Height(28);
        ui.cancelButton = Button(ButtonStyle.Danger, "party_order_cancel").Named("CancelOrder");
        ui.laterButton = Button(ButtonStyle.Neutral, "party_order_later").MinWidth(160).Named("Later");
        // The label is kept in a field of its own, apart from the button, so its text can change
        // without rebuilding the button.
        ui.deliverLabel = Text("", 24, weight: FontWeight.SemiBold);
        ui.deliverButton = Button(ButtonStyle.Accent, 72, Icon("give", 30), ui.deliverLabel).MinWidth(320).Named("DeliverToOrder");
        // Space takes up the slack, which sets cancelling on the left, away from the two buttons
        // on the right.
        var buttons = Row(16, ui.cancelButton, Space(), ui.laterButton, ui.deliverButton);
        var body = Column(12, customer, noParty, offers, active, elsewhere, ui.stateText, buttons).Padded(24);
        return ui.Around(Window("party", "party_order_tag", body, Width, 884));
    }

    /// <summary>
    /// Makes the template of one offer: picture and texts above, level and button below.
    /// </summary>
    private static PartyOrderOfferRowUI Offer()
    {
        var card = Column(10).Padded(16).OnCard().Named("Offer");
        var row = card.Add<PartyOrderOfferRowUI>();
        row.picture = Picture(150, 116).But(static image => image.KeepsAspect = true);
        row.titleText = Text("", 24, weight: FontWeight.Bold);
        row.requirementsText = Text("", 20, Theme.Text2OverWorld);
        row.rewardText = Text("", 18, Theme.Gold, FontWeight.SemiBold).Wrapping(2);
        row.levelText = Text("", 20, Theme.Warning, FontWeight.SemiBold);
        row.takeLabel = Text("", 22, weight: FontWeight.SemiBold);
        row.takeButton = Button(ButtonStyle.Accent, 56, row.takeLabel).MinWidth(260).Named("TakeOrder");
        var about = Column(2, row.titleText, row.requirementsText, row.rewardText).Grow();
        // The upper row grows and so pushes the lower one to the card's bottom. Of the height of
        // 216, the padding takes 32, the gap 10 and the button 56, which leaves 118 for a picture
        // of 116.
        card.Holding(Row(16, row.picture, about).Grow(), Row(12, row.levelText, Space(), row.takeButton));
        return row;
    }

    /// <summary>
    /// Makes the page of an order under way and stores its labels and row templates in the given
    /// component, so call it once for each dialog.
    /// </summary>
    private static Column Active(PartyOrderDialogUI ui)
    {
        ui.requirementsLabel = Text("", 20, PartyManager.PartyColor, FontWeight.Bold).InCapitals();
        ui.requirementRows = new(Requirement());
        ui.contribRows = new(Contribution());
        // The empty area is as large as the swatch of a contribution, 18 by 18, so captions and
        // rows share the same columns. Change both together.
        var header = Cells(
            Area().Size(18, 18),
            Caption("party_order_col_member"),
            Caption("party_order_col_units"),
            Caption("party_order_col_share"),
            Caption("party_order_col_money")
        );
        // The captions lie outside the scrolling list, so their own padding has to line them up
        // with the rows: the left 16 is the same as there, the right 36 is 20 more.
        var heading = Column(8, Heading("party_order_contrib"), header.Padded(new(16, 0, 36, 0)));
        ui.contribHeaderRoot = heading.Node;
        ui.poolText = Text("", 20, Theme.Gold, FontWeight.SemiBold);
        var goods = Column(4, ui.requirementsLabel, Column(0, ui.requirementRows.Template)).Padded(new(20, 12)).OnCard();
        var list = Scrolling(Column(6, ui.contribRows.Template)).Grow();
        return Column(8, goods, heading, list, ui.poolText).Grow();

        static Label Caption(string key) => Words(key, 16, Theme.Text2);
    }

    private static PartyOrderRequirementRowUI Requirement()
    {
        var line = Row(16).Height(52).Named("Requirement");
        var row = line.Add<PartyOrderRequirementRowUI>();
        row.icon = Picture(48, 48);
        // Name and count have fixed widths, so the bars of all goods begin and end at the same
        // points.
        row.nameText = Text("", 22, weight: FontWeight.SemiBold).Width(240);
        row.countText = Amount("", 22).Width(110).But(static label => label.Align = TextAlign.Right);
        var bar = Bar(16, PartyManager.PartyColor, out row.barFill);
        // Parts are full-size pictures inside the bar with a bar fill, so a part's length comes
        // from its fill and not from its width.
        row.parts = new(Picture(0, 0, corners: Theme.Corners.Round).Fill().But(static part => part.FillKind = ImageFill.Bar));
        line.Holding(row.icon, row.nameText, bar.Holding(row.parts.Template).Grow(), row.countText);
        return row;
    }

    private static PartyOrderContribRowUI Contribution()
    {
        var (swatch, name) = (Picture(18, 18, corners: Theme.Corners.Round), Name(20));
        var (units, share, money) = (Amount("", 20), Amount("", 20), Amount("", 20, Theme.Gold));
        var line = Cells(swatch, name, units, share, money).Padded(new(16, 0)).Height(44).On(Theme.Card, Theme.Corners.Tile);
        // The background image is fetched from the line itself, so the line must have been given
        // its card background before this point.
        var row = line.Named("Contribution").Add<PartyOrderContribRowUI>();
        (row.background, row.swatch, row.nameText) = (line.Get<Image>()!, swatch, name);
        (row.unitsText, row.shareText, row.moneyText) = (units, share, money);
        return row;
    }

    /// <summary>Centred, so that the numbers stay below captions that run from the right.</summary>
    private static Row Cells(Component swatch, Label name, params Label[] numbers) =>
        Row(12, swatch, name.Grow()).Holding([.. numbers.Select(static cell => cell.Width(180).Centred())]);
}
