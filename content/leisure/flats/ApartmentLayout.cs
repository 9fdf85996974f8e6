/*
 * Builds the window of the house of flats and hands its parts to ApartmentPanelUI, which gets them
 * as fields. Panel makes the component first, then the three pages for residents, buying and the
 * player's own flat, and last the tabs and the frame around them. Most labels start empty, as
 * their text isn't known here. Repeated parts, such as rows and cells, are made once as templates
 * for lists and grids.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window behind the intercom.</summary>
internal static class ApartmentLayout
{
    /// <summary>
    /// The body is padded by 24 on each side, which leaves 1352 of the width. The grids on the
    /// pages are measured to fill it.
    /// </summary>
    private const float Width = 1400,
        Height = 880,
        PageHeight = 648;

    private static readonly FlatScene[] Flats = [new SmallFlat(), new MiddleFlat(), new Penthouse()];

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("ApartmentPanel").Add<ApartmentPanelUI>();
        // A scene is matched to a flat by name. One that matches none gives null instead of a
        // picture.
        ui.previewOf = static scene => Array.Find(Flats, flat => flat.Name == scene)?.Preview;
        // Both lambdas are static and run only when called, so opening the screen doesn't draw the
        // house. 720 by 480 is 3:2, the shape of the picture frames on the pages.
        ui.drawHouse = static () =>
            Pictures.Of(
                ApartmentHouseModel.House.Model,
                new(720, 480)
                {
                    Turn = 32,
                    Above = 12,
                    Icon = "home",
                }
            );
        ui.subtitleText = Text("", 22, Theme.Text2OverWorld).Grow().But(static text => text.Align = TextAlign.Right);
        // The order has to be that of the tabs below: residents, buy, mine. The calls also fill
        // the fields of ui, each page its own.
        Component[] pages = [Residents(ui).Fill(), Buy(ui).Fill(), Mine(ui).Fill()];
        ui.tabs = Tabs(
            Row(
                8,
                Tab("people_team", "apt_tab_residents").Named("TabResidents").Width(290),
                Tab("buy", "apt_tab_buy").Named("TabBuy").Width(290),
                Tab("key", "apt_tab_mine").Named("TabMine").Width(290),
                ui.subtitleText
            ),
            pages
        );
        var body = Column(16, ui.tabs, Area(pages).Height(PageHeight)).Padded(24);
        return ui.Around(Window("home", "apt_building_b1", body, Width, Height, MoneyOwned()));
    }

    private static Column Residents(ApartmentPanelUI ui)
    {
        ui.codeInput = TextInput("apt_code_placeholder", 260).Named("CodeInput");
        ui.codeInput.Label!.IsUpperCase = true;
        ui.codeEnterButton = Button(ButtonStyle.Accent, "apt_code_enter", "unlock", 56).Named("EnterByCode");
        ui.residentsEmptyText = Text("", 26, Theme.Text2).Centred().Wrapping(3).Fill();
        // The row's height, spacing and padding come from ApartmentPanelUI, so the list here and
        // that class use the same measures.
        ui.residentsList = VirtualList(ResidentRow(), ApartmentPanelUI.RowHeight, ApartmentPanelUI.RowSpacing, ApartmentPanelUI.RowPadding);
        // The keys write into codeInput, which must exist by now. They offer the alphabet of the
        // door codes, and the space key is hidden.
        ui.letterKeys = LetterKeysLayout.For(ui.codeInput, letters: ApartmentManager.DoorCodeAlphabet);
        ui.letterKeys.space.Hidden();
        return Column(
            12,
            Row(12, ui.codeInput, ui.codeEnterButton),
            Row(0, ui.letterKeys),
            Area(ui.residentsList.Fill(), ui.residentsEmptyText).Grow()
        );
    }

    /// <summary>
    /// The template for a line of the residents' list. Its parts are gathered in locals first,
    /// because the row component can only be given them once the whole face stands.
    /// </summary>
    private static Row ResidentRow()
    {
        var number = Amount("", 26).Wrapping(2).Width(150);
        var nick = NameText(26, Theme.Text, FontWeight.SemiBold);
        var company = NameText(20, Theme.Text2, FontWeight.Medium);
        var logo = Picture(60, 60).But(static image => image.KeepsAspect = true);
        var seen = Text("", 20, Theme.Text2).Width(260).But(static text => text.Align = TextAlign.Right);
        var letter = Button(ButtonStyle.Neutral, "apt_row_letter", "mail", 60).Named("Letter");
        var face = Row(16, number, Area(logo.At(Anchor.Centre)).Size(60, 60), Column(2, nick, company).Grow(), seen, letter)
            .Padded(new(22, 0, 16, 0))
            .On(Theme.Card, Theme.Corners.Button);
        return face.With(
            (ApartmentResidentRowUI row) =>
            {
                // The face must already carry its Image here. The exclamation mark only quiets the
                // compiler, and without an Image the field would be null.
                row.background = face.Get<Image>()!;
                row.numberText = number;
                row.nickText = nick;
                row.companyText = company;
                row.logoImage = logo;
                row.seenText = seen;
                row.letterButton = letter;
            }
        );
    }

    private static Row Buy(ApartmentPanelUI ui)
    {
        // Cell is called twice because each grid needs a template of its own, and the numbers
        // differ in size.
        ui.floorButtons = new(Cell(26));
        ui.cells = new(Cell(34));
        ui.tierCard = TierCard();
        ui.buyInfoText = Text("", 24, weight: FontWeight.SemiBold);
        ui.buyHintText = Text("", 20, Theme.Gold).Grow().But(static text => text.Align = TextAlign.Right);
        ui.buyButtonLabel = Text("", 26, weight: FontWeight.SemiBold);
        ui.buyButton = Button(ButtonStyle.Accent, 72, ui.buyButtonLabel).Named("BuyButton");
        // With ten flats in two lines the column fills the page exactly: 194 for the grid, 312, 34
        // and 72 for the rest, and three gaps of 12 make 648. Five cells of 212 with their gaps
        // are 1100 wide.
        var plan = Column(
            12,
            Grid(5, 212, 92, 10, ui.cells.Template),
            ui.tierCard.Height(312),
            Row(16, ui.buyInfoText, ui.buyHintText).Height(34),
            ui.buyButton
        );
        // Six floors of 99.6 with five gaps of 10 come to 647.6, so the floors end level with the
        // plan beside them. Across, 232 + 20 + 1100 fills the 1352 of the body.
        return Row(20, Grid(1, 232, 99.6f, 10, ui.floorButtons.Template), plan.Grow());
    }

    private static ApartmentUnitCellUI Cell(float size)
    {
        // Both labels are kept in locals because the button needs them as content and Bind needs
        // them again to fill them later.
        var (number, sub) = (Amount("", size).Centred(), NameText(19, Theme.Text2OverWorld, FontWeight.Medium).Centred());
        var button = Pressable(Column(2, number, sub).Padded(8).Aligned(Anchor.Centre), ButtonStyle.Neutral);
        return button.Add<ApartmentUnitCellUI>(cell => cell.Bind(number, sub, button));
    }

    private static ApartmentTierCardUI TierCard()
    {
        var picture = Picture(468, 312).But(static image => image.KeepsAspect = true);
        var (name, price) = (Amount("", 38), Amount("", 32, Theme.Gold));
        var (area, limit) = (Text("", 24), Text("", 24));
        var facts = Column(14, name, Note("ruler", area), Note("sofa", limit), Note("bed", Words("apt_tier_sleep", 24)), price);
        // The picture is as high as the card that Buy allows, 312, so a change of one calls for
        // the other.
        return Row(36, Area(picture.Fill()).Size(468, 312), facts.Grow())
            .Padded(new(24, 0))
            .OnCard()
            .Add<ApartmentTierCardUI>(card =>
            {
                card.picture = picture;
                card.nameText = name;
                card.areaText = area;
                card.limitText = limit;
                card.priceText = price;
            });
    }

    private static Column Mine(ApartmentPanelUI ui)
    {
        ui.minePicture = Picture(420, 280).But(static image => image.KeepsAspect = true);
        ui.mineAddressText = Amount("", 40);
        ui.mineDetailsText = Text("", 24, Theme.Text2OverWorld).Wrapping(5);
        var facts = Column(14, ui.mineAddressText, ui.mineDetailsText);
        var flat = Row(36, Area(ui.minePicture.Fill()).Size(420, 280), facts.Grow()).Padded(new(24, 0)).OnCard();

        // Each call gives back the button and, through out, its label, so that the panel can
        // change the words without searching for them.
        ui.enterButton = Action("home", ButtonStyle.Accent, out ui.enterLabel).Named("Enter");
        ui.mailButton = Action("mail", ButtonStyle.Neutral, out ui.mailLabel).Named("Mail");
        ui.inviteButton = Action("invite", ButtonStyle.Neutral, out ui.inviteLabel).Named("Invite");
        ui.sellButton = Action("bank", ButtonStyle.Danger, out ui.sellLabel).Named("Sell");
        var owned = Column(
            14,
            DoorCode(ui),
            Grid(2, 670, 76, 12, ui.enterButton, ui.mailButton, ui.inviteButton, ui.sellButton),
            Note("info", Words("apt_mine_hint", 20, Theme.Text2))
        );
        // Door code, buttons and hint share this root, so the panel can treat them as one while
        // the card with the flat above stays apart. The card grows into whatever height they
        // leave.
        ui.mineButtonsRoot = owned.Node;
        return Column(14, flat.Grow(), owned);
    }

    private static Row DoorCode(ApartmentPanelUI ui)
    {
        // A code is not a quantity: grouping would put gaps between its digits. The smaller text
        // beside it has grouping off for the same reason.
        ui.largeCodeText = Amount("", 54, Theme.Gold).Centred().Width(340).But(static code => code.GroupsDigits = false);
        ui.doorCodeText = Text("", 20, Theme.Text2OverWorld).Wrapping(3).Grow().But(static text => text.GroupsDigits = false);
        ui.copyCodeButton = IconButton("copy", 64).Named("CopyCode");
        ui.newCodeButton = Button(ButtonStyle.Neutral, "apt_code_new", "refresh", 64).Named("NewCode");
        return Row(18, Icon("key", 40, Theme.Gold), ui.largeCodeText, ui.copyCodeButton, ui.doorCodeText, ui.newCodeButton)
            .Padded(new(24, 0))
            .Height(116)
            .OnCard();
    }

    /// <summary>
    /// The label is assigned within the argument list, so it is made before the button that holds
    /// it and is set when the method returns.
    /// </summary>
    private static Button Action(string icon, ButtonStyle style, out Label text) =>
        Button(style, 76, Icon(icon, 32), text = Text("", 24, weight: FontWeight.SemiBold));

    private static Row Note(string icon, Label text) => Row(12, Icon(icon, 28, Theme.Text2), text.Grow());

    /// <summary>
    /// For names, which must appear as they were written: tags in them are not read as formatting,
    /// and digits are not grouped as in a number.
    /// </summary>
    private static Label NameText(float size, Color color, FontWeight weight) =>
        Text("", size, color, weight).But(static text => (text.UsesTags, text.GroupsDigits) = (false, false));
}
