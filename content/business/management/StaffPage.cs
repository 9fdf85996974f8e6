/*
 * Lays out the staff page of the management window: three specialists at the top, the office with
 * its seats in the middle, and the drivers below. Card builds one card with both an occupied and a
 * vacant face, and serves the specialists as well as the drivers' template. Office builds the
 * strip where seats are bought, and OfficeLevel the part of it that upgrades the building. For
 * stores the results on the panel, whose components fill in the texts.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.ManagementPaper;

namespace Quarnby.Content;

internal static class StaffPage
{
    /// <summary>
    /// Both grids come to the same width, so their edges line up: 3 * 428 + 2 * 12 = 1308 and 4 *
    /// 318 + 3 * 12 = 1308. A change to one width or to the gap has to be balanced in the other
    /// grid.
    /// </summary>
    private const float RoleWidth = 428,
        RoleHeight = 212,
        DriverWidth = 318,
        DriverHeight = 240,
        Gap = 12;

    public static Component For(ManagementPanelUI ui)
    {
        ui.landmanCard = Card().Named("LandmanCard");
        ui.financierCard = Card().Named("FinancierCard");
        ui.salesManagerCard = Card().Named("SalesManagerCard");
        // This card is the template for drivers, whose number varies; the three above are single
        // cards placed directly.
        ui.driverCards = new(Card().Named("DriverCard"));
        (ui.driversCountText, ui.freeSeatsText) = (Heading(), Detail(20));
        var page = Column(
            14,
            Grid(3, RoleWidth, RoleHeight, Gap, ui.landmanCard, ui.financierCard, ui.salesManagerCard),
            ui.officeBlock = Office(),
            Row(12, ui.driversCountText.Grow(), ui.freeSeatsText).Padded(new(4, 0)),
            Grid(4, DriverWidth, DriverHeight, Gap, ui.driverCards.Template)
        );
        return StaffPaper.List(page).Named("Staff");
    }

    /// <summary>
    /// The occupied and vacant faces fill the same space, and neither is hidden here; the component
    /// has a root node for both. The limit badge is held last and pinned to the corner, apart from
    /// either face, so it doesn't depend on which one is shown.
    /// </summary>
    private static ManagementStaffCardUI Card()
    {
        var card = new Node("Card").Add<ManagementStaffCardUI>();
        (card.assignedColor, card.deliveryColor, card.notAssignedColor) = (Theme.InkGood, InkBusy, Theme.InkWarning);
        card.limitBadgeText = Detail(16).At(Anchor.TopRight, 16, 12);
        card.Node.Rect.Holding(Occupied(card), Vacant(card), card.limitBadgeText);
        return card;
    }

    /// <summary>
    /// The face becomes one large button, openButton, with the smaller assignVehicleButton inside
    /// it. The Space above that button keeps it at the bottom edge when bonus or assignment texts
    /// are short.
    /// </summary>
    private static Button Occupied(ManagementStaffCardUI card)
    {
        (card.nameText, card.roleText, card.salaryText) = (Name(), Detail(), Text("", 17, Theme.Ink));
        card.bonusText = Text("", 17, Theme.InkGood).Wrapping(2);
        card.assignmentText = Status(17);
        card.defaultPortrait = Icons.Get("person");
        card.assignVehicleButton = Action("AssignVehicle", "mgmt_assign_vehicle", null, height: 44);
        var (hired, debt) = (Badge("mgmt_badge_hired", Theme.InkGood), Badge("mgmt_badge_debt", Theme.InkBad));
        (card.hiredBadgeRoot, card.debtBadgeRoot) = (hired.Node, debt.Node);
        // Both badges are in the row from the start, and the card gets their nodes to show them
        // separately.
        var who = Column(0, card.nameText, card.roleText, card.salaryText, Row(0, hired, debt).Padded(new(0, 2, 0, 0)));
        var head = Row(12, Portrait(102, out card.portraitImage), who.Width(0).Grow());
        var face = Column(3, head, card.bonusText, card.assignmentText, Space(), card.assignVehicleButton).Padded(new(14, 12));
        card.occupiedRoot = face.Node;
        return card.openButton = Sheet(face.Named("Employee"), Theme.PaperCard);
    }

    /// <summary>
    /// Spaces above and below centre the plus sign and the texts in the card. The whole face is the
    /// button, so the plus is just a picture.
    /// </summary>
    private static Button Vacant(ManagementStaffCardUI card)
    {
        (card.emptyLabelText, card.emptyHintText) = (Name().Wrapping(2).Centred(), Detail().Wrapping(2).Centred());
        var plus = Area(Icon("plus", 28).At(Anchor.Centre)).Size(56, 56).On(Theme.TabOn, Theme.Corners.Round);
        var face = Column(6, Space(), Row(0, plus).Aligned(Anchor.Centre), card.emptyLabelText, card.emptyHintText, Space());
        card.emptyRoot = face.Node;
        return card.emptyButton = Sheet(face.Padded(new(16, 12)).Named("Vacancy"), Color.Hex("#DDE5D2"));
    }

    /// <summary>A whole card that can be pressed.</summary>
    private static Button Sheet(Column face, Color color) =>
        Pressable(face.Fill(), ButtonStyle.Go, Theme.Corners.Card).But(button => button.BaseColor = color);

    /// <summary>
    /// Made from fixed words in white on the given colour, at a height of 24.
    /// </summary>
    private static Row Badge(string key, Color color) =>
        Row(0, Words(key, 16, Color.White, FontWeight.SemiBold)).Padded(new(8, 0)).Height(24).On(color, Theme.Corners.KeyCap);

    private static ManagementOfficeBlockUI Office()
    {
        var line = Row(24).Padded(new(20, 14, 16, 14)).OnPaper().Named("Office");
        var ui = line.Add<ManagementOfficeBlockUI>();
        ui.usedSeatColor = ui.affordableColor = Theme.Go;
        (ui.unaffordableColor, ui.affordableLabelColor, ui.unaffordableLabelColor) = (Theme.Idle, Theme.Ink, Theme.InkBad);
        // One square is the template for a seat. At 26 wide with gaps of 5, eleven seats take 11 *
        // 26 + 10 * 5 = 336 and fit the row of 340; a twelfth would need 367.
        ui.cells = new(Picture(26, 26, corners: 6));
        ui.seatCellsRoot = Row(5, ui.cells.Template).Width(340);
        (ui.seatsText, ui.buySeatHintText) = (Name(24), Detail(16).Wrapping(2));
        ui.buySeatButton = Action("BuySeat", out ui.buySeatText, 64).Width(290);
        var title = Row(12, Words("bld_office", 24, Theme.Ink, FontWeight.Bold), ui.seatsText);
        var seats = Column(6, title, ui.seatCellsRoot, ui.buySeatHintText).Width(340);
        // The upgrade block is built and stored within this argument list, then told to grow, so
        // it takes the width left by the seats, the button of 290 and the thin dividing line.
        line.Holding(seats, ui.buySeatButton, Picture(2, 96, Track), (ui.upgradeBlock = OfficeLevel()).Width(0).Grow());
        return ui;
    }

    /// <summary>
    /// Fixed to the office by buildingType. The effect reads as label, current value, arrow, next
    /// value. The arrow's node is given separately from the row's, so it can be hidden while the
    /// current value stays.
    /// </summary>
    private static BuildingUpgradeBlockUI OfficeLevel()
    {
        var line = Row(12);
        var block = line.Add<BuildingUpgradeBlockUI>();
        (block.buildingType, block.levelAsStep, block.moneyOnButton) = (BuildingType.Office, true, true);
        (block.levelText, block.effectLabelText) = (Name(), Detail());
        (block.effectCurrentText, block.effectNextText) = (Status(), Amount("", 18, Theme.InkGood));
        var arrow = Icon("arrow_right", 18, Theme.Ink2);
        var effect = Row(8, block.effectLabelText, block.effectCurrentText, arrow, block.effectNextText);
        (block.effectRoot, block.effectArrow) = (effect.Node, arrow.Node);
        block.upgradeButton = Action("Upgrade", out block.upgradeButtonText, 64).Width(250);
        line.Holding(Column(3, block.levelText, effect, Price(out block.costChips)).Width(0).Grow(), block.upgradeButton);
        return block;
    }
}
