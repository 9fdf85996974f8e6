/*
 * Builds the help window and makes sure that its categories have icons. Panel creates FaqPanelUI
 * and fills its fields: a list of categories on the left, a list of questions on the right, and a
 * footer with the switch for hints and two buttons. Category and Question each build one row as a
 * template for its list. AskAbout makes the button with which another window opens the help at a
 * category of its own.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The help on its paper page, and the "?" that other windows carry.</summary>
internal static class FaqLayout
{
    /// <summary>
    /// The first name is the category's id and becomes part of the resource's name; the second is
    /// an icon of the common set. A category missing here gets no icon from OfferIcons.
    /// </summary>
    private static readonly (string Category, string Icon)[] Signs =
    [
        ("start", "flag"),
        ("rigs", "rig"),
        ("selling", "cash"),
        ("craft", "factory"),
        ("harvest", "pickaxe"),
        ("business", "fuel"),
        ("staff", "people_team"),
        ("contracts", "contract"),
        ("orders", "receipt"),
        ("port", "port"),
        ("market", "market"),
        ("base", "home"),
        ("vehicles", "truck"),
        ("trailers", "trailer"),
        ("pet", "pet"),
        ("progress", "star"),
        ("offline", "moon"),
        ("online", "globe"),
    ];

    /// <summary>For a window's header.</summary>
    public static Button AskAbout(string categoryId) =>
        IconButton("question")
            .Named("Help")
            .With((FaqOpenButton help) => help.categoryId = categoryId)
            .With(static (ButtonKey key) => key.Key = Key.F1);

    [AtStart(StartStage.Earliest)]
    private static void OfferIcons()
    {
        // An icon that already exists under the name is kept, and a sign fills in where there is
        // none: "rigs" without a picture gets "FaqIcons/rigs" with the icon "rig". The icon is
        // fetched when the resource is asked for.
        foreach (var (category, icon) in Signs)
            if (!Resources.Exists("FaqIcons/" + category))
                Resources.Add("FaqIcons/" + category, () => Icons.Get(icon));
    }

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("Faq").Add<FaqPanelUI>();
        // The list takes the built row as its template, and the template must lie in the scrolling
        // column. So the list is assigned before the column that reads it, here and for the
        // questions.
        ui.categories = new(Category());
        ui.categoriesScroll = Scrolling(Column(8, ui.categories.Template)).Width(380);
        ui.questions = new(Question());
        ui.questionsScroll = Scrolling(Column(10, ui.questions.Template)).Grow();
        var page = Row(16, ui.categoriesScroll, ui.questionsScroll)
            .Padded(new(24, 24, 12, 24))
            .But(static row => (row.SetsHeight, row.ExpandsHeight) = (true, true))
            .On(Theme.Page);
        // After both lists are in the page, so that the search finds their bars, even those
        // inactive at the moment.
        foreach (var bar in page.Node.GetAllInChildren<ScrollBar>(evenInactive: true))
            bar.Handle!.Get<Image>()!.Color = Theme.Ink.WithAlpha(0.3f);
        return ui.Around(Window("advice", "faq_title", Column(0, page.Grow(), Footer(ui)), 1500, 920).ClosedBy(Key.F1));
    }

    [JoinsStrip(StripPlace.Help)]
    private static StripEntry InStrip() => new("advice", "faq_title", FaqPanelUI.OpenPanel);

    /// <summary>
    /// Besides returning the row, it fills the switch and both buttons of the ui, so the panel
    /// isn't complete until this has run.
    /// </summary>
    private static Row Footer(FaqPanelUI ui)
    {
        ui.hintsSwitch = Switch().Named("AdvisorHints");
        ui.showOnMapButton = Button(ButtonStyle.Accent, "faq_show_on_map", "map", 56).Named("ShowOnMap").Keyed(Key.M, Key.GamepadNorth);
        ui.closeButtonBottom = Button(ButtonStyle.Neutral, "faq_close", height: 56).Named("CloseHelp");
        return Row(16, ui.hintsSwitch, Words("faq_hints_switch", 22).Grow(), ui.showOnMapButton, ui.closeButtonBottom)
            .Padded(new(24, 0))
            .Height(96);
    }

    private static FaqCategoryButtonUI Category()
    {
        var (icon, label) = (Picture(30, 30), Text("", 22, weight: FontWeight.SemiBold).Grow());
        var button = Row(14, icon, label)
            .Padded(new(18, 0))
            .Height(60)
            .Named("Category")
            .On(Theme.Idle, Theme.Corners.Button)
            .Add<Button>();
        // The component sits on the button's own node and gets both backgrounds, to tell the
        // chosen category from the others.
        return button.Add<FaqCategoryButtonUI>(ui =>
        {
            (ui.button, ui.iconImage, ui.label) = (button, icon, label);
            (ui.normalBackground, ui.selectedBackground) = (Theme.Idle, Theme.TabOn);
            ui.normalText = ui.normalIcon = Theme.Ink;
        });
    }

    /// <summary>
    /// The header stays visible and carries the button; the answer starts hidden. What is hidden is
    /// the body around the answer and not the text alone, so that a closed question leaves no empty
    /// padding below its header.
    /// </summary>
    private static FaqQuestionItemUI Question()
    {
        var (question, arrow) = (Text("", 24, Theme.Ink, FontWeight.SemiBold).Grow(), Icon("down", 24, Theme.Ink2));
        var header = Row(16, question, arrow).Padded(new(24, 0)).Height(76).Named("Question").On(Theme.PaperCard, Theme.Corners.Card);
        var answer = Text("", 22, Theme.Ink2).Wrapping(6);
        var body = Column(0, answer).Padded(new(24, 4, 64, 24)).Hidden();
        var ui = Column(0, header, body).OnPaper().Add<FaqQuestionItemUI>();
        (ui.headerButton, ui.questionText, ui.arrowIcon) = (header.Add<Button>(), question, arrow.Rect);
        (ui.answerRoot, ui.answerText) = (body.Node, answer);
        return ui;
    }
}
