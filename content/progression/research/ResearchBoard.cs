using static Quarnby.Content.Elements;
using static Quarnby.ResearchLabManager;

namespace Quarnby.Content;

/// <summary>The lab's board: blueprint paper, the titles of the branches, and the cards.</summary>
internal static class ResearchBoard
{
    private const float CardSize = 96,
        RootSize = 140,
        LabelWidth = 178,
        GridStep = 200;
    private const int GridLines = 8;

    private static readonly Color Blueprint = Color.Hex("#101E33"),
        Ruling = Color.Hex("#182A44");

    private static readonly Vector2[] BranchTitleAt = [new(-560, 920), new(560, 920), new(480, -900), new(-700, -420)];

    public static ResearchTreeViewUI Make()
    {
        var content = Area().Named("Content");
        var view = TreeBoard<ResearchTreeViewUI>(content);
        var branches = Enum.GetValues<ProfessionType>();
        var legendary = new Vector2(ResearchTree.LegendaryTitleX, ResearchTree.LegendaryTitleY);
        view.Get<Image>()!.Color = Blueprint;
        (view.boundsPadding, view.labelMaxScale) = (130, 1.5f);
        // The woodcutter's branch ends in the lower right corner.
        view.fitButton!.Node.Parent!.Rect.At(Anchor.BottomLeft, 16, 16);
        view.makeNode = Card;
        view.branchTitles = Array.ConvertAll(
            branches,
            static branch => Title(BranchTitleAt[(int)branch], 64, ProfessionUtil.ColorOf(branch))
        );
        view.branchLevels = Array.ConvertAll(BranchTitleAt, Subtitle);
        view.legendaryTitle = Title(legendary, 52, Theme.Gold);
        view.legendaryLevel = Subtitle(legendary);
        view.linkTemplate = BoardLine(6, Color.White);
        view.requirementLinkTemplate = BoardLine(3, Color.White);
        view.linksRoot = Area(view.linkTemplate, view.requirementLinkTemplate).Named("Links").Fill();
        view.nodesRoot = Area().Named("Nodes").Fill();
        content
            .Holding(Rulings())
            .Holding(view.linksRoot, view.legendaryTitle, view.legendaryLevel)
            .Holding(view.branchTitles)
            .Holding(view.branchLevels)
            .Holding(view.nodesRoot);
        return view;
    }

    private static Image[] Rulings()
    {
        const float length = GridStep * GridLines * 2.5f;
        var offsets = Enumerable.Range(-GridLines, (2 * GridLines) + 1).Select(static i => i * GridStep);
        return [.. offsets.SelectMany(static at => new[] { Rule(length, 3, new(0, at)), Rule(3, length, new(at, 0)) })];

        static Image Rule(float width, float height, Vector2 middle) =>
            Picture(width, height, Ruling).At(Anchor.Centre).But(rule => rule.Rect.Position = middle);
    }

    private static Label Title(Vector2 at, float size, Color color, FontWeight weight = FontWeight.Bold) =>
        Text("", size, color, weight).Centred().Size(680, size * 1.4f).At(Anchor.Centre).But(label => label.Rect.Position = at);

    private static Label Subtitle(Vector2 titleAt) => Title(titleAt - new Vector2(0, 58), 32, Theme.Text2, FontWeight.Medium);

    private static ResearchTreeNodeUI Card(ResearchEntry entry)
    {
        var isRoot = entry.kind == EntryKind.Permit;
        var size = isRoot ? RootSize : CardSize;
        var corners = isRoot ? Theme.Corners.Round : Theme.Corners.Card;
        var ui = Area()
            .Size(size, size)
            .At(Anchor.Centre)
            .On(isRoot ? Theme.Gold : ProfessionUtil.ColorOf(entry.branch), corners)
            .Add<ResearchTreeNodeUI>();
        ui.frame = ui.Get<Image>()!;
        ui.button = ui.Add<Button>(static button => button.Tints = Tints.None);
        ui.hoverFrame = Outline(size + 12, 3, Color.White, corners + 6);
        ui.selectedFrame = Outline(size + 22, 6, Theme.Gold, corners + 11);
        ui.background = Picture(size - 10, size - 10, Color.White, corners - 5).At(Anchor.Centre);
        ui.ownIcon = isRoot;
        ui.iconImage = (isRoot ? Icon("research", 84, Theme.Ink) : Picture(size - 14, size - 14)).At(Anchor.Centre);
        ui.Holding(ui.hoverFrame.Rect, ui.selectedFrame.Rect, ui.background, ui.iconImage, KindBadge(entry));
        AddBadges(ui);
        AddLabels(ui, size, LabelSide(entry.id));
        return ui;
    }

    private static Node Outline(float size, float width, Color color, float corners) =>
        Picture(size, size, Color.Clear, corners)
            .But(line => (line.BorderWidth, line.BorderColor) = (width, color))
            .At(Anchor.Centre)
            .Hidden()
            .Node;

    /// <summary>A line, a machine and a permit may show the same goods.</summary>
    private static Rectangle? KindBadge(ResearchEntry entry) =>
        entry switch
        {
            { project: not null } => Disc("drop").At(Anchor.TopLeft, -10, -10),
            { unlock.kind: ResearchUnlockKind.Building } => Disc("factory").At(Anchor.TopLeft, -10, -10),
            { unlock.kind: ResearchUnlockKind.Workstation } => Disc("workshop").At(Anchor.TopLeft, -10, -10),
            { unlock: not null } => Disc("contract").At(Anchor.TopLeft, -10, -10),
            _ => null,
        };

    private static Rectangle Disc(string icon) => Area(Icon(icon, 20).At(Anchor.Centre)).Size(34, 34).On(Theme.TabOff, Theme.Corners.Round);

    private static Row Pill(out Label text, Color color) =>
        Row(0, Amount("", 20, Theme.Ink).Out(out text))
            .Padded(new(8, 0))
            .Aligned(Anchor.Centre)
            .Height(32)
            .MinWidth(32)
            .On(color, Theme.Corners.Round);

    private static void AddBadges(ResearchTreeNodeUI ui)
    {
        var padlock = Disc("lock").At(Anchor.TopRight, -10, -10);
        var place = Pill(out ui.queueText, Theme.GoldButton).At(Anchor.TopRight, -10, -10);
        var level = Pill(out ui.levelText, Color.White).At(Anchor.TopLeft, -10, -10);
        var bar = Bar(10, Theme.Progress, out ui.progressFill, Theme.Ink).Width(76).At(Anchor.Bottom, 0, 9);
        ui.lockIcon = padlock.Node;
        ui.queueBadge = place.Node;
        ui.levelBadgeImage = level.Get<Image>()!;
        ui.progressRoot = bar.Node;
        ui.Holding(padlock, place, level, bar);
    }

    /// <summary>Below the card, but for those that stand too close to the next.</summary>
    private static Vector2 LabelSide(string nodeId) =>
        nodeId switch
        {
            ResearchTree.Mine => new(-0.5f, 1),
            ResearchTree.Quarry => new(0.4f, -1),
            ResearchTree.Crusher => new(0.3f, -1),
            _ => new(0, -1),
        };

    private static void AddLabels(ResearchTreeNodeUI ui, float size, Vector2 side)
    {
        ui.titleText = Text("", 18, weight: FontWeight.SemiBold).Centred().Wrapping(3).But(static title => title.LineHeight = 1.1f);
        ui.stateText = Text("", 17).Centred().Wrapping(2);
        var lines = side.Y < 0 ? Column(0, ui.titleText, ui.stateText) : Column(0, ui.stateText, ui.titleText);
        ui.labelRoot = lines.Width(LabelWidth).At(Anchor.Centre).Named("Labels").Node.Rect;
        ui.labelRoot.Pivot = (Vector2.One - side) / 2;
        ui.labelRoot.Position = new(0, side.Y * ((size / 2) + 12));
        ui.Holding(ui.labelRoot);
    }
}
