/*
 * Lays out the page of the management window that shows what the player's business owns. For puts
 * a wide gas station card over a two-column grid with the house, the garage and a template card
 * for the buildings named in buildingTypes. House, Garage and Building each make their card
 * component, fill its fields and pass the pieces to Sheet, which gives them one shape; GasStation
 * arranges its own row. Texts left empty here are for the card components to write.
 */
using static Quarnby.BuildingType;
using static Quarnby.Content.Elements;
using static Quarnby.Content.ManagementPaper;

namespace Quarnby.Content;

internal static class BusinessPage
{
    /// <summary>
    /// Two cards and the gap make 2 * 648 + 12 = 1308. In height, 328 less 32 of padding, a photo
    /// of 136, a foot of 56 and four gaps of 6 leaves 80 for the note and the price, so a taller
    /// photo soon crowds them.
    /// </summary>
    private const float CardWidth = 648,
        CardHeight = 328,
        PhotoWidth = 210,
        PhotoHeight = 136;

    public static Component For(ManagementPanelUI ui)
    {
        ui.buildingTypes = [Warehouse, Office, Market, BuildingType.Refinery, ResearchCenter, Sawmill, StoneCrusher, Smelter];
        // One card serves as the template; it is the template, not a finished set of cards, that
        // goes into the grid below.
        ui.buildingCards = new(Building());
        ui.gasStationBusinessCard = GasStation();
        var assets = Grid(2, CardWidth, CardHeight, 12, House(), Garage(), ui.buildingCards.Template);
        return StaffPaper.List(Column(12, ui.gasStationBusinessCard, assets)).Named("Business");
    }

    /// <summary>
    /// Here the card component sits on the visible row itself, so the row is made empty, given its
    /// component, and filled at the end once the component's fields hold the pieces.
    /// </summary>
    private static ManagementBusinessCardUI GasStation()
    {
        var line = Row(16).Padded(16).OnPaper().Named("GasStationCard");
        var card = line.Add<ManagementBusinessCardUI>();
        (card.sellingColor, card.warningColor, card.problemColor) = (Theme.InkGood, Theme.InkWarning, Theme.InkBad);
        (card.statusText, card.earnedText, card.expensesText) = (Status(), Detail(18), Detail(18));
        var sales = Row(32, Meter(out card.fuelText, out card.fuelFill), Column(0, card.earnedText, card.expensesText).Width(0).Grow());
        var owned = Column(6, card.statusText, sales);
        // The price label is assigned in the middle of the argument list, so priceText is set as
        // the column is built.
        var locked = Column(4, card.priceText = Status(20), Words("mgmt_business_locked_hint", 18, Theme.Ink2));
        (card.ownedRoot, card.lockedRoot) = (owned.Node, locked.Node);
        card.actionButton = Action("Station", out card.actionButtonText, 56).Width(260);
        var facts = Column(4, Title("mgmt_business_gas_name"), owned, locked);
        line.Holding(PhotoOf(FuelStationModels.Roof.Model), facts.Width(0).Grow(), card.actionButton);
        return card;
    }

    /// <summary>
    /// The labels and the button are stored before Sheet is called, because Sheet receives their
    /// values at that moment; a field filled later would be passed on as null.
    /// </summary>
    private static ManagementHouseCardUI House()
    {
        var card = new Node("HouseCard").Add<ManagementHouseCardUI>();
        (card.levelText, card.effectText) = (Status(), Effect());
        card.upgradeButton = UpgradeButton();
        var about = Column(2, Title("mgmt_house_name"), card.levelText, Description("mgmt_house_desc"));
        var photo = PhotoOf(HouseModels.All[0].Model);
        return card.Holding(Sheet(photo, about, Price(out card.upgradeCostChips), card.effectText, card.upgradeButton));
    }

    /// <summary>
    /// Where the house shows its effect in green, the garage passes a requirement in the colour for
    /// problems as the note.
    /// </summary>
    private static ManagementGarageCardUI Garage()
    {
        var card = new Node("GarageCard").Add<ManagementGarageCardUI>();
        (card.slotsText, card.requirementText) = (Status(), Text("", 17, Theme.InkBad));
        card.buySlotButton = Action("BuySpot", "garage_buy_slot_btn", "plus");
        var about = Column(2, Title("mgmt_garage_name"), card.slotsText, Description("mgmt_garage_desc"));
        var photo = PhotoOf(StorageModels.GarageBay.Model);
        return card.Holding(Sheet(photo, about, Price(out card.buySlotCostChips), card.requirementText, card.buySlotButton));
    }

    private static ManagementBuildingCardUI Building()
    {
        var card = new Node("BuildingCard").Add<ManagementBuildingCardUI>();
        (card.builtColor, card.inProgressColor, card.notBuiltColor) = (Theme.InkGood, InkBusy, Theme.InkWarning);
        (card.nameText, card.descText) = (Name(24), Detail().Wrapping(3));
        (card.statusText, card.levelText, card.effectText) = (Status(), Status(), Effect());
        card.showOnMapButton = Action("ShowOnMap", "mgmt_show_on_map", "pin").Quiet();
        card.upgradeButton = UpgradeButton();
        var about = Column(2, card.nameText, Row(16, card.statusText, card.levelText), card.descText);
        // This photo stays without a sprite, since the template stands for different buildings;
        // the card is given the image in iconImage to fill. House, garage and gas station get
        // theirs at once from PhotoOf.
        var photo = Photo(PhotoWidth, PhotoHeight, out card.iconImage);
        return card.Holding(Sheet(photo, about, Price(out card.costChips), card.effectText, card.showOnMapButton, card.upgradeButton));
    }

    /// <summary>
    /// The Space between note and price takes up the spare height, so price and buttons sit at the
    /// bottom and line up across cards whose texts differ in length. The buttons are aligned right,
    /// whether one is passed or two.
    /// </summary>
    private static Column Sheet(Rectangle photo, Column about, Row price, Label note, params ReadOnlySpan<Component?> buttons)
    {
        var head = Row(16, photo, about.Width(0).Grow()).Aligned(Anchor.TopLeft);
        var foot = Row(10, buttons).Aligned(Anchor.Right);
        return Column(6, head, note, Space(), price, foot.Height(56)).Padded(16).OnPaper().Fill();
    }

    private static Rectangle PhotoOf(Model model)
    {
        var frame = Photo(PhotoWidth, PhotoHeight, out var picture);
        picture.Sprite = Pictures.Of(model, BuildingCatalog.View);
        return frame;
    }

    private static Label Title(string key) => Words(key, 24, Theme.Ink, FontWeight.Bold);

    private static Label Description(string key) => Words(key, 17, Theme.Ink2).Wrapping(3);

    private static Label Effect() => Text("", 17, Theme.InkGood, FontWeight.SemiBold).Wrapping(2);

    private static Button UpgradeButton() => Action("Upgrade", "mgmt_upgrade_btn", "upgrade");
}
