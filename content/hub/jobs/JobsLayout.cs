/*
 * Builds the widget for running jobs: the open list, the tab that stands in for it, and one
 * pattern row for each of five kinds of job. Widget makes the script and the patterns, then List
 * and Tab fill in the rest of its fields. JobRow gives the rows their common frame; TimedRow adds
 * a bar with percent and time, and the methods for the single kinds add what is their own. The
 * strip entries reach the finished widget through the Jobs property.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The list of running jobs in the left dock, its tab, and a row for each kind of job.</summary>
internal static class JobsLayout
{
    private const float HeaderHeight = 40,
        Foot = 6,
        TwoRows = 196,
        TabHeight = 48;

    /// <summary>
    /// Looked up anew on each read, so no reference to an old dock is kept. It is null while there
    /// is no dock or no widget in it, and callers must allow for that.
    /// </summary>
    private static ConstructionHudWidget? Jobs => HudLeftDock.Instance?.Node.GetInChildren<ConstructionHudWidget>();

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Widget()
    {
        // The height starts at 0. The script gets the layout item and the heights for its closed
        // and open states below.
        var ui = Area().Size(HudLayout.DockWidth, 0).Named("Jobs").Add<ConstructionHudWidget>();
        (ui.entryPrefab, ui.drillingSiteEntryPrefab) = (Construction(), Site());
        (ui.oilProductionEntryPrefab, ui.refineryCraftEntryPrefab) = (Rig(), Refinery());
        ui.factoryEntryPrefab = Factory();
        // Must be set before List is called, which puts this column into the scroll view.
        ui.entriesContainer = Column(0);
        // Relies on the layout item being on the node already; the exclamation mark only quiets
        // the compiler and does not check.
        ui.dockLayout = ui.Get<LayoutItem>()!;
        ui.collapsedHeight = TabHeight;
        // The list's inset at top and bottom uses the same two numbers, 40 + 6 = 46, so this is
        // the height that the rows do not get.
        ui.headerHeight = HeaderHeight + Foot;
        ui.expandedMinHeight = TwoRows;
        // The patterns sit in a hidden area, so they belong to the widget without being shown or
        // taking part in its list.
        var templates = Area(ui.entryPrefab, ui.drillingSiteEntryPrefab, ui.oilProductionEntryPrefab, ui.refineryCraftEntryPrefab);
        return ui.Node.Rect.Holding(List(ui), Tab(ui), templates.Holding(ui.factoryEntryPrefab).Hidden());
    }

    [JoinsStrip(StripPlace.Jobs)]
    public static StripEntry HideInStrip() => StripEntry.ForHudButton("eye_off", "hud_jobs_hide", "HideJobs");

    [JoinsStrip(StripPlace.Jobs)]
    public static StripEntry ShowInStrip() => StripEntry.ForHudButton("timer", "hud_jobs", "ShowJobs");

    /// <summary>
    /// The pattern in the condition is also false when Jobs is null, so without a widget there is
    /// nothing to turn.
    /// </summary>
    [JoinsStrip(StripPlace.Jobs)]
    public static StripEntry MoreInStrip() =>
        new("arrow_down", "hud_jobs_more", static () => Jobs?.TurnPage(), static () => Jobs is { HasMorePages: true });

    /// <summary>
    /// Acts on the first construction only. Both functions ask for it anew, so the action still
    /// does nothing if that job has ended since the condition was read.
    /// </summary>
    [JoinsStrip(StripPlace.Jobs)]
    public static StripEntry SpeedUpInStrip() =>
        new(
            "build",
            "build_speedup_title",
            static () => Jobs?.FirstConstruction?.SpeedUp(),
            static () => Jobs?.FirstConstruction is not null
        );

    private static Rectangle List(ConstructionHudWidget ui)
    {
        ui.closeButton = IconButton("up", 28).Named("HideJobs");
        ui.countText = Amount("", 18);
        var title = Words("hud_jobs", 18, Theme.Text2OverWorld, FontWeight.SemiBold);
        var header = Row(8, title, ui.countText.Grow(), ui.closeButton).Padded(new(14, 0, 10, 0)).Size(HudLayout.DockWidth, HeaderHeight);
        // The insets leave room for the header above and the foot below.
        ui.scrollView = Scrolling(ui.entriesContainer).Fill(new(0, HeaderHeight, 4, Foot));
        // The container has this parent only once Scrolling has wrapped it, so the line must stay
        // below that call. The inset of 12 at the right keeps the rows off the edge.
        ui.entriesContainer.Node.Parent!.Rect.Cover(new(0, 0, 12, 0));
        // Made hidden, as is the tab, so neither shows until something turns it on.
        var list = Area(header.At(Anchor.TopLeft), ui.scrollView).Fill().OnGlass(Theme.Corners.Card).Hidden();
        ui.widgetRoot = list.Node;
        return list;
    }

    private static Button Tab(ConstructionHudWidget ui)
    {
        // The badge's own colour is replaced through its Image, which CountBadge is expected to
        // have put on the same node.
        var badge = CountBadge(out ui.openBadgeText).But(static b => b.Get<Image>()!.Color = Theme.Accent);
        ui.openBadgeRoot = badge.Node;
        var face = Row(10, Icon("timer", 26), Words("hud_jobs", 18, weight: FontWeight.SemiBold), badge).Padded(new(14, 0, 22, 0));
        return ui.openButton = Pressable(face.Height(TabHeight).At(Anchor.TopLeft), ButtonStyle.Glass).Named("ShowJobs").Hidden();
    }

    /// <summary>
    /// The only kind of row here with a button. It is added last and so stands at the right end,
    /// after the lines of text.
    /// </summary>
    private static ConstructionHudEntry Construction()
    {
        var row = TimedRow<ConstructionHudEntry>(Icon("build", 26), Theme.Gold, out var name, out _);
        row.buildingNameText = name;
        var price = Row(4, Icon("ingot", 18), Amount("", 18).Out(out row.speedUpCostText)).Padded(new(8, 0)).Height(36);
        row.speedUpButton = Pressable(price, ButtonStyle.Accent, Theme.Corners.Tile).Named("SpeedUp");
        return row.Holding(row.speedUpButton);
    }

    /// <summary>
    /// Differs from the factory's row just in its icon and in the field that takes the name.
    /// </summary>
    private static DrillingSiteHudEntry Site() =>
        TimedRow<DrillingSiteHudEntry>(Icon("target", 26), Theme.Progress, out var name, out _).But(row => row.operationNameText = name);

    private static FactoryHudEntry Factory() =>
        TimedRow<FactoryHudEntry>(Icon("workshop", 26), Theme.Progress, out var name, out _).But(row => row.recipeNameText = name);

    private static RefineryCraftHudEntry Refinery()
    {
        // Kept in a variable because the script needs it too, as recipeIcon.
        var icon = Icon("factory", 34);
        var row = TimedRow<RefineryCraftHudEntry>(icon, Theme.Good, out var name, out var lines);
        (row.recipeIcon, row.recipeNameText) = (icon, name);
        (row.statusText, row.inputOutputText, row.outputAmountText) = (Small(), Small(Theme.Text2OverWorld), Small());
        // The parent of the name is the title row from JobRow, so the status lands beside the
        // name; what goes into lines lands below the bar.
        name.Node.Parent!.Rect.Holding(row.statusText);
        lines.Holding(Row(8, row.inputOutputText.Grow(), row.outputAmountText));
        return row;
    }

    private static OilProductionHudEntry Rig()
    {
        // Starts from JobRow, not TimedRow, as this row has no percent or remaining time and makes
        // its own bar.
        var row = JobRow<OilProductionHudEntry>(Icon("rig", 26), out var name, out var lines);
        (row.rigNameText, row.statusText) = (name, Small());
        name.Node.Parent!.Rect.Holding(row.statusText);
        // In one row the texts give way to each other where letters are large.
        var (barrels, fuel, condition) = (Fact("barrel"), Fact("fuel"), Fact("repair"));
        (row.barrelsText, row.fuelText, row.conditionText) = (Small(), Small(), Small());
        // The empty areas part the three pairs: between two pairs there is 3 + 4 + 3 = 10, but
        // only 3 between an icon and its text.
        var facts = Row(
            3,
            barrels,
            row.barrelsText,
            Area().Size(4, 0),
            fuel,
            row.fuelText,
            Area().Size(4, 0),
            condition,
            row.conditionText
        );
        lines.Holding(Bar(6, Theme.Good, out row.progressFill, Theme.BarTrackOverWorld), facts);
        return row;
    }

    /// <summary>
    /// The bar's row is added here, so whatever a caller puts into lines afterwards comes below it.
    /// </summary>
    private static T TimedRow<T>(Image icon, Color color, out Label name, out Column lines)
        where T : TimedJobEntry, new()
    {
        var row = JobRow<T>(icon, out name, out lines);
        (row.progressPercentText, row.remainingTimeText) = (Small(Theme.Text2OverWorld), Small());
        var bar = Bar(6, color, out row.progressFill, Theme.BarTrackOverWorld);
        // The bar asks for no width and grows into what the two texts leave, so longer texts
        // shorten the bar and are not cut by it.
        lines.Holding(Row(6, bar.Width(0).Grow(), row.progressPercentText, row.remainingTimeText));
        return row;
    }

    /// <summary>
    /// Makes the frame of a row: icon tile at the left, lines at the right. Callers add to the
    /// title row through the parent of name, so name must stay a direct child of that row.
    /// </summary>
    private static T JobRow<T>(Image icon, out Label name, out Column lines)
        where T : JobEntry, new()
    {
        name = Text("", 18, weight: FontWeight.SemiBold).Grow();
        // With a width of 0 and room to grow, the column takes the space that is left and long
        // names do not widen the row.
        lines = Column(2, Row(8, name)).Width(0).Grow();
        var sign = Area(icon.At(Anchor.Centre)).Size(40, 40).On(Theme.Neutral, Theme.Corners.Tile);
        return Row(8, sign, lines).Padded(new(10, 6, 0, 6)).Named("Job").Add<T>();
    }

    private static Label Small(Color? color = null) => Text("", 16, color, FontWeight.SemiBold);

    private static Image Fact(string icon) => Icon(icon, 16, Theme.Text2OverWorld);
}
