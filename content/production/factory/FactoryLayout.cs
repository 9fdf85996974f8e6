/*
 * Builds the window's element tree and fills a MiniFactoryPanelUI with references into it. Panel
 * makes that component first, because the section methods write to it, then nests what Lines,
 * Recipes, Order, Inputs, Outputs and Queue return into one body. Order in turn calls Ingredient
 * for its fixed slots and Quantity for the amount row. Recipe entries come from one pattern card
 * instead, as the stock lists do. Paragraph and Highlight are small finishing steps that the stock
 * cards use too.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The factory's window: lines on top, then recipes, the order and the stocks side by side, and the queue below.</summary>
internal static partial class FactoryLayout
{
    private const float Gap = 12,
        Inset = 16;

    /// <summary>
    /// The position is the line's number: Lines casts the index to MiniFactoryLine for the button's
    /// name, so the order must follow that enum.
    /// </summary>
    private static readonly string[] LineIcons = ["metal", "wood", "drop", "stone"];

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("MiniFactoryPanel").Add<MiniFactoryPanelUI>();
        ui.tierColors = [Color.Hex("#A9B0BA"), Theme.Good, Color.Hex("#6FAEF5"), Theme.Gold];
        var stocks = Column(Gap, Inputs(ui).Height(316), Outputs(ui).Grow()).Width(540);
        var middle = Row(Gap, Recipes(ui).Width(420), Order(ui).Grow(), stocks).But(static row => row.ExpandsHeight = true);
        var body = Column(Gap, Lines(ui), middle.Grow(), Queue(ui)).Padded(20);
        var window = Window("workshop", "mf_title", body, height: 980);
        ui.flyIcon = Picture(72, 72).At(Anchor.Centre).Named("Flyer").Hidden();
        ui.message = ToastMessage().At(Anchor.Top, 0, 20);
        window.card.Holding(ui.flyIcon, ui.message);
        // Order, with Quantity inside it, has set these three buttons by now. Moving this above
        // the building of the body would pass on buttons that don't exist yet.
        return ui.Around(window.StartingAt(ui.mainButton).WithAmountKeys(ui.minusButton, ui.plusButton));
    }

    private static TabBar Lines(MiniFactoryPanelUI ui)
    {
        var row = Row(Gap);
        foreach (var (line, icon) in LineIcons.Index())
        {
            // The label is added first and read back by index just below, which holds only while
            // tabLabels is empty at the start. Four buttons of 391 and three gaps of 12 fill 1600;
            // a fifth line would need a smaller width.
            ui.tabLabels.Add(Text("", 22, weight: FontWeight.SemiBold));
            row.Holding(
                Button(ButtonStyle.Neutral, 56, Icon(icon, 28), ui.tabLabels[line]).Named($"Line_{(MiniFactoryLine)line}").Width(391)
            );
        }
        return ui.tabBar = Tabs(row);
    }

    private static Column Recipes(MiniFactoryPanelUI ui)
    {
        ui.lineLockText = Paragraph(Text("", 18, Theme.Gold));
        ui.lineLockButton = Button(ButtonStyle.Neutral, "refinery3_btn_research", "research", 52);
        // This banner and the roads card below start hidden, one above the list and one beneath
        // it. Their nodes are kept on the panel so that it can show them; the list grows into
        // whatever height they leave.
        var banner = Column(8, ui.lineLockText, ui.lineLockButton).Padded(Inset).OnCard().Hidden();
        ui.lineLockRoot = banner.Node;

        ui.roads.title = Paragraph(Text("", 20, weight: FontWeight.SemiBold));
        ui.roads.info = Paragraph(Text("", 16, Theme.Text2));
        ui.roads.upgrade = Button(ButtonStyle.Accent, "roads_btn", "upgrade", 56).Named("UpgradeRoads");
        var roads = Column(10, ui.roads.title, ui.roads.info, ui.roads.upgrade).Padded(Inset).OnCard().Hidden();
        ui.roads.root = roads.Node;

        ui.recipeRows = new(RecipeCard());
        ui.listScroll = Scrolling(Column(8, ui.recipeRows.Template));
        return Column(8, banner, ui.listScroll.Grow(), roads);
    }

    private static MiniFactoryRecipeRowUI RecipeCard()
    {
        var (icon, dot, highlight) = (Picture(56, 56), Picture(10, 10, corners: Theme.Corners.Round), Highlight());
        var (title, state) = (Text("", 20, weight: FontWeight.SemiBold), Text("", 18, weight: FontWeight.SemiBold));
        var (padlock, city) = (Icon("lock", 22, Theme.Text2), Icon("city", 24, Theme.Gold));
        // Out captures the number's label while the badge is being composed, so the row can keep
        // both the badge's node and the text in it.
        var badge = Row(4, Icon("timer", 16), Amount("", 16).Out(out var queued)).Padded(new(8, 4)).On(Theme.Accent, Theme.Corners.KeyCap);
        var words = Column(0, title, Row(8, dot, state.Grow())).Grow();
        var card = Pressable(
            Row(10, icon, words, city, badge, padlock, highlight).Padded(new(10, 0, 14, 0)).Height(72),
            ButtonStyle.Neutral
        );
        return card.Add<MiniFactoryRecipeRowUI>(row =>
        {
            (row.button, row.highlight, row.icon) = (card, highlight, icon);
            (row.title, row.tierDot, row.state) = (title, dot, state);
            (row.lockIcon, row.cityBadge) = (padlock, city.Node);
            (row.queueBadge, row.queueBadgeText) = (badge.Node, queued);
        });
    }

    private static Column Order(MiniFactoryPanelUI ui)
    {
        ui.orderIcon = Picture(104, 104);
        ui.orderTitle = Amount("", 30);
        ui.orderMeta = Text("", 18, Theme.Text2);
        ui.orderDesc = Paragraph(Text("", 16, Theme.Text2OverWorld));
        ui.orderInfo = Text("", 18, Theme.Gold, FontWeight.SemiBold).Hidden();
        var heading = Row(Inset, ui.orderIcon, Column(0, ui.orderTitle, ui.orderMeta, ui.orderDesc).Width(460).Grow());

        var ingredients = Column(6);
        // The slots are made once, up to the panel's own constant. Ingredient adds to
        // ui.ingredients on each call, so the list index equals the number in the button's name.
        for (var i = 0; i < MiniFactoryPanelUI.IngredientSlots; i++)
            ingredients.Holding(Ingredient(ui).Named($"Ingredient_{i}"));

        ui.outputIcon = Picture(44, 44);
        ui.outputAmount = Amount("", 26);
        ui.outputNote = Text("", 18, Theme.Text2);
        var output = Row(10, Icon("arrow_right", 24, Theme.Text2), ui.outputIcon, ui.outputAmount, ui.outputNote.Grow()).Padded(new(10, 0));

        ui.mainButtonLabel = Text("", 26, weight: FontWeight.SemiBold);
        ui.mainButton = Button(ButtonStyle.Accent, 68, ui.mainButtonLabel).Named("Order");
        ui.orderNote = Paragraph(Text("", 16)).Centred().Height(44);
        var card = Column(8, heading, ui.orderInfo, ingredients, output, Space(), Quantity(ui), ui.mainButton, ui.orderNote);
        ui.orderRoot = card.Node;
        return card.Padded(new(Inset, Inset, Inset, 8)).OnCard();
    }

    private static Button Ingredient(MiniFactoryPanelUI ui)
    {
        var refs = new MiniFactoryPanelUI.IngredientRefs
        {
            icon = Picture(44, 44),
            nameText = Text("", 20),
            noteText = Text("", 16),
            amountText = Amount("", 22),
        };
        // The refs join the list before their button is set at the end of the method. That works
        // only while IngredientRefs is a class; with a struct the list would hold a copy without
        // the button.
        ui.ingredients.Add(refs);
        var row = Row(10, refs.icon, refs.nameText.Grow(), refs.noteText, refs.amountText).Padded(new(8, 0, Inset, 0)).Height(50);
        return refs.button = Pressable(row, ButtonStyle.Neutral, Theme.Corners.Tile);
    }

    private static Row Quantity(MiniFactoryPanelUI ui)
    {
        ui.minusButton = IconButton("minus", 52).Named("Less");
        ui.plusButton = IconButton("plus", 52).Named("More");
        ui.plusFiveButton = Button(ButtonStyle.Neutral, 52, Amount("+5", 22)).Named("FiveMore");
        ui.maxButton = Button(ButtonStyle.Neutral, "mf_btn_max", height: 52).Named("Most");
        // The fixed width keeps the buttons beside it in place when the number gains a digit.
        ui.quantityText = Amount("1", 30).Centred().Width(64);
        ui.totalTimeText = Amount("", 22);
        return Row(
            8,
            ui.minusButton,
            ui.quantityText,
            ui.plusButton,
            ui.plusFiveButton,
            ui.maxButton,
            Space(),
            Icon("timer", 24, Theme.Text2),
            ui.totalTimeText
        );
    }

    private static Label Paragraph(Label text) => text.But(static label => label.Wraps = true);

    /// <summary>
    /// A see-through picture of no size of its own that Fill stretches over its parent, so just the
    /// gold border of 3 shows. Pass the parent's corner radius when it isn't the button's, as Chip
    /// does, or the border won't follow its edge.
    /// </summary>
    private static Image Highlight(float corners = Theme.Corners.Button) =>
        Picture(0, 0, Color.Clear, corners).But(static frame => (frame.BorderWidth, frame.BorderColor) = (3, Theme.Gold)).Fill();
}
