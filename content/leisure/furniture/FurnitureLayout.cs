/*
 * Builds the mode in which a player furnishes a flat, as three separate trees: the button that
 * opens it, the HUD and the catalog. Each is a resource under the path its own UI class declares,
 * and each builder fills the fields of that class. AddTo puts the manager, the controller and the
 * debug commands on one node of the scene. HUD and catalog don't hold each other, so they keep
 * clear of one another only through the heights they share.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The edit mode: the button that opens it, its HUD and its catalog.</summary>
internal static class FurnitureLayout
{
    /// <summary>
    /// Taken from the UI classes instead of being repeated, so a new height there moves everything
    /// here that is placed by it.
    /// </summary>
    private const float Edge = Theme.ScreenEdge,
        TopHeight = FurnitureEditHudUI.TopHeight,
        SheetHeight = FurnitureCatalogPanelUI.SheetHeight;

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        var node = scene.Add("ApartmentDecorManager");
        node.Add<ApartmentDecorManager>();
        node.Add<FurnitureEditController>(static mode => (mode.cameraPriority, mode.pictureRise) = (110, 0.15f));
        node.Add<ApartmentFurnitureDebugCommands>();
    }

    [Resource(FurnitureEditButtonUI.PrefabResourcePath)]
    private static Node EditButton()
    {
        var ui = new Node("FurnitureEditButton").Add<FurnitureEditButtonUI>();
        ui.button = Button(ButtonStyle.Accent, "furn_edit_button", "sofa")
            .Named("Furnish")
            .Keyed(Key.B, Key.GamepadUp)
            // Where the dock is outdoors: at the right, the list of effects would grow over it.
            .At(Anchor.TopLeft, Edge, HudLayout.DockTop + 12);
        return ui.Node.Rect.Fill().Holding(ui.button).Node;
    }

    [Resource(FurnitureEditHudUI.PrefabResourcePath)]
    private static Node Hud()
    {
        var ui = new Node("FurnitureEditHud").Add<FurnitureEditHudUI>();
        ui.modal = ui.Add<Modal>();
        ui.rotateButton = IconButton("turn_piece", 88, ButtonStyle.Glass).Named("Rotate").Keyed(Key.R, Key.GamepadNorth);
        ui.zoomInButton = IconButton("plus", 88, ButtonStyle.Glass).Named("ZoomIn");
        ui.zoomOutButton = IconButton("minus", 88, ButtonStyle.Glass).Named("ZoomOut");
        // Placed below the top strip with two edges of room. WithAmountKeys takes the button for
        // less first, so its order is the reverse of the column's.
        var side = Column(14, ui.rotateButton, ui.zoomInButton, ui.zoomOutButton)
            .At(Anchor.TopRight, Edge, TopHeight + (2 * Edge))
            .WithAmountKeys(ui.zoomOutButton, ui.zoomInButton);
        return ui.Node.Rect.Fill().Holding(TopStrip(ui), side, ContextBar(ui)).Node;
    }

    [Resource(FurnitureCatalogPanelUI.PrefabResourcePath)]
    private static Node Catalog()
    {
        var ui = new Node("FurnitureCatalogPanel").Add<FurnitureCatalogPanelUI>();
        // Nothing beside an icon says which tab it is for, so the position in this list is the
        // only tie. A new one in the middle shifts those after it.
        ui.tabIcons =
        [
            Icons.Get("sofa"),
            Icons.Get("bed"),
            Icons.Get("room_kitchen"),
            Icons.Get("room_bath"),
            Icons.Get("room_decor"),
            Icons.Get("room_plants"),
            Icons.Get("room_tech"),
            Icons.Get("room_premium"),
            Icons.Get("room_storage"),
            Icons.Get("room_placed"),
        ];
        var tab = Row(8, Icon("sofa", 26), Text("", 20, weight: FontWeight.SemiBold))
            .Padded(new(14, 0))
            .Aligned(Anchor.Centre)
            .Height(52)
            .Grow();
        // The icon and the empty text belong to the template, of which the bar makes its tabs.
        ui.tabs = new(Pressable(tab, ButtonStyle.Neutral, Theme.Corners.Tile));
        ui.tabBar = TabsToCome(Row(8, ui.tabs.Template));
        ui.cards = new(Card());
        var strip = Row(12, ui.cards.Template).Padded(new(8, 0)).At(Anchor.Left);
        // The mask cuts the strip off at the view's edges. The view is 16 higher than a card,
        // which leaves 8 above and below.
        var view = Area(strip)
            .Named("CardsScroll")
            .Height(FurnitureCatalogPanelUI.CardHeight + 16)
            .On(Color.Clear)
            .With(static (Mask _) => { });
        ui.cardsScroll = view.Add<ScrollView>(s => (s.Content, s.IsHorizontal, s.IsVertical) = (strip.Node.Rect, true, false));
        // The width of a card and the gap of 12 in the strip, so a step of the wheel moves by a
        // whole card. It must change along with that gap.
        ui.cardsScroll.WheelStep = FurnitureCatalogPanelUI.CardWidth + 12;
        ui.emptyText = Text("", 24, Theme.Text2).Centred().Width(1200).At(Anchor.Centre);
        // The empty text is held by the view and not by the strip, so it stays in the middle and
        // doesn't scroll with the cards.
        var sheet = Area(Column(6, ui.tabBar, view.Holding(ui.emptyText)).Fill(new(Edge, 14, Edge, 12))).Named("Sheet").On(Theme.Panel);
        PartyUiBuild.BottomStrip(sheet, SheetHeight);
        return ui.Node.Rect.Fill().Holding(sheet).Node;
    }

    private static Rectangle TopStrip(FurnitureEditHudUI ui)
    {
        ui.counterText = Amount("", 24);
        ui.moneyText = Amount("", 24, Theme.Gold);
        ui.gemsText = Amount("", 24);
        ui.hintText = Text("", 20, Theme.Text2OverWorld).Centred().Wrapping(2).Width(300).Grow();
        // B both opens the mode and ends it. On a gamepad Up opens it but Start ends it, because
        // Up sells the chosen piece in here.
        ui.doneButton = Button(ButtonStyle.Accent, "furn_edit_done", "check", 56).Named("Done").Keyed(Key.B, Key.GamepadStart);
        var row = Row(
            32,
            Row(10, Icon("sofa", 30), ui.counterText),
            Comfort(out ui.comfort),
            ui.hintText,
            ui.moneyText,
            Row(8, Icon("ingot", 28), ui.gemsText),
            ui.doneButton
        );
        var top = Area(row.Fill(new(Edge, 8, Edge, 0))).Named("Top").On(Theme.Panel);
        // The 8 added here is what the row is inset by, so the row itself keeps the full
        // TopHeight.
        PartyUiBuild.TopStrip(top, TopHeight + 8);
        return top;
    }

    /// <summary>
    /// The component comes back twice: as the result, to stand in the row, and through out, to be
    /// kept by the HUD. It is filled only after the column exists, since Bar yields its fill while
    /// the column is being built.
    /// </summary>
    private static FurnitureComfortUI Comfort(out FurnitureComfortUI ui)
    {
        Image[] stars = [.. Enumerable.Range(0, 5).Select(static _ => Icon("star", 24))];
        var text = Text("", 20, weight: FontWeight.SemiBold);
        ui = Column(6, Row(12, Row(2, stars), text), Bar(6, Theme.Gold, out var fill)).Add<FurnitureComfortUI>();
        (ui.stars, ui.text, ui.fill) = (stars, text, fill);
        return ui;
    }

    private static Row ContextBar(FurnitureEditHudUI ui)
    {
        ui.placeButton = Button(ButtonStyle.Accent, "furn_edit_place", "check", 56).Named("Place").Keyed(Key.Enter, Key.GamepadSouth);
        ui.cancelButton = Button(ButtonStyle.Neutral, "furn_edit_cancel", "cross", 56).Named("Cancel").Keyed(Key.Escape, Key.GamepadEast);
        // Keyed must have run before, as its ButtonKey is what is fetched here.
        ui.cancelButton.Get<ButtonKey>()!.IsHintOnly = true;
        ui.moveButton = Button(ButtonStyle.Accent, "furn_edit_move", "move_piece", 56).Named("Move").Keyed(Key.F, Key.GamepadWest);
        ui.storeButton = Button(ButtonStyle.Neutral, "furn_edit_store", "room_storage", 56).Named("Store").Keyed(Key.X, Key.GamepadDown);
        ui.sellLabel = Amount("");
        ui.sellButton = Button(ButtonStyle.Neutral, 56, ui.sellLabel, Area().Size(24, 0)).Named("Sell").Keyed(Key.Delete, Key.GamepadUp);
        // All five actions stand in one row, and the HUD keeps its node to reach them together.
        // The bar floats 8 above the catalog's sheet.
        var bar = Row(12, ui.placeButton, ui.cancelButton, ui.moveButton, ui.storeButton, ui.sellButton)
            .Named("Context")
            .Padded(new(12, 10))
            .At(Anchor.Bottom, 0, SheetHeight + 8)
            .On(Theme.Panel, Theme.Corners.Card);
        ui.contextBar = bar.Node;
        return bar;
    }

    /// <summary>
    /// The template of a card in the catalog. The component is added before its parts are made,
    /// because the badge takes its colour from it. Parts are placed by hand against the card's
    /// edges, so their distances depend on each other.
    /// </summary>
    private static FurnitureCardUI Card()
    {
        const float width = FurnitureCatalogPanelUI.CardWidth;
        var card = Area().Named("Card").Size(width, FurnitureCatalogPanelUI.CardHeight).Add<FurnitureCardUI>();
        card.button = Pressable(card, ButtonStyle.Neutral);
        // The picture ends at 22 + 130 = 152, where the name begins; the badge at 128 lies over
        // its lower edge.
        card.icon = Picture(150, 130).But(static icon => icon.KeepsAspect = true).At(Anchor.Top, 0, 22);
        card.comfortText = Amount("", 16, Theme.Text2OverWorld);
        card.sizeText = Text("", 16, Theme.Text2).At(Anchor.TopRight, 10, 7);
        card.badgeText = Amount("", 20, card.ownedColor).At(Anchor.TopRight, 10, 128);
        card.nameText = Text("", 18, weight: FontWeight.SemiBold).Centred().Wrapping(2).Size(width - 12, 46).At(Anchor.Top, 0, 152);
        card.nameText.HeightAlign = TextHeightAlign.Middle;
        card.priceText = Amount("", 20).Centred().Width(width - 12).At(Anchor.Bottom, 0, 16);
        // The bar takes 7 to 12 from the bottom, and the price above starts at 16. A thicker bar
        // would run into it.
        card.rarityBar = Picture(width - 40, 5, corners: Theme.Corners.Round).At(Anchor.Bottom, 0, 7);
        var comfort = Row(4, Icon("star", 16, Theme.Gold), card.comfortText).At(Anchor.TopLeft, 10, 7);
        // The comfort text is not listed by itself, since it already sits in the row with its
        // star.
        return card.Holding(card.icon, comfort, card.sizeText, card.badgeText, card.nameText, card.priceText, card.rarityBar);
    }
}
