/*
 * Lays the research entries out as a board of cards joined by lines, and keeps colours, branch
 * captions and selection current. The first Build places the cards, binds them, draws the lines
 * and measures the board; later calls wire the board and take the new callback, then stop. Refresh
 * redraws everything from the manager, while Tick touches only the running entry's card. Cards,
 * links, selection and callbacks all use the entry's index, so the order of manager.Entries must
 * not change once the board is built.
 */
using static Quarnby.ResearchLabManager;

namespace Quarnby;

/// <summary>The board of the lab's window. It is built when it is first shown, and only redrawn after that.</summary>
public sealed class ResearchTreeViewUI : TreeBoardViewBase
{
    /// <summary>Both cover the same points as the content does.</summary>
    public Rectangle nodesRoot = null!,
        linksRoot = null!;

    /// <summary>The layout's card for an entry of the tree.</summary>
    public Func<ResearchEntry, ResearchTreeNodeUI> makeNode = null!;

    /// <summary>Hidden; a line is a copy, as thick as its template is high.</summary>
    public Image linkTemplate = null!,
        requirementLinkTemplate = null!;
    /// <summary>
    /// Indexed by the numeric value of ProfessionType, so both arrays need an element for every
    /// value of it.
    /// </summary>
    public Label[] branchTitles = [],
        branchLevels = [];
    public Label legendaryTitle = null!,
        legendaryLevel = null!;

    public Color linkDoneColor = new(0.94f, 0.9f, 0.82f, 1);
    public Color linkOpenColor = new(0.94f, 0.9f, 0.82f, 0.5f);
    public Color linkLockedColor = new(0.3f, 0.36f, 0.43f, 1);
    public Color requirementDoneColor = new(0.94f, 0.9f, 0.82f, 0.9f);
    public Color requirementMissingColor = new(0.95f, 0.57f, 0.42f, 1);

    private readonly List<Link> _links = [];

    /// <summary>By entry; none for one without a node.</summary>
    private ResearchTreeNodeUI?[] _nodes = [];
    private int _selected = -1;
    private Action<int>? _onNodeClicked;

    /// <summary>
    /// Both ends are entry indices; for a requirement, from is the entry that must be researched
    /// first.
    /// </summary>
    private readonly record struct Link(Image image, int from, int to, bool requirement);

    public void Build(ResearchLabManager manager, Action<int> onNodeClicked)
    {
        WireBoard();
        // Taken even when the board already exists. Cards call OnNodeTapped, which reads this
        // field, so a new callback reaches them without another Bind.
        _onNodeClicked = onNodeClicked;
        if (BoardReady)
            return;
        // All cards must exist before the first link, because AddLink drops a line when either end
        // has no card, even one that comes later in the list.
        _nodes = [.. manager.Entries.Select(Place)];
        RebindTexts(manager);
        foreach (var (index, entry) in manager.Entries.Index())
        {
            AddLink(entry.parent, index, requirement: false);
            foreach (var required in entry.requires)
                AddLink(required, index, requirement: true);
        }
        ComputeBounds();
        MarkBoardBuilt();
    }

    /// <summary>
    /// The cast turns -1 into 4294967295, so one comparison rejects negative indices as well as
    /// those past the end.
    /// </summary>
    public ResearchTreeNodeUI? CardAt(int entryIndex) => (uint)entryIndex < _nodes.Length ? _nodes[entryIndex] : null;

    public bool IsShown(int entryIndex) => CardAt(entryIndex) is { Node.IsActive: true };

    /// <summary>
    /// Bind also clears what each card remembers as drawn, so a Refresh has to follow before the
    /// state texts are rewritten.
    /// </summary>
    public void RebindTexts(ResearchLabManager manager)
    {
        for (var i = 0; i < _nodes.Length; i++)
            _nodes[i]?.Bind(manager, i, OnNodeTapped);
    }

    public void Refresh(ResearchLabManager manager)
    {
        foreach (var node in _nodes)
            node?.Refresh(manager);
        foreach (var link in _links)
            link.image.Color = ColorOf(link, manager);
        RefreshBranches(manager);
    }

    public void Tick(ResearchLabManager manager) => CardAt(manager.ActiveEntryIndex)?.Tick(manager);

    /// <summary>
    /// Parent lines always stay visible, while requirement lines show only if they touch the
    /// selected entry. An index without a card, such as -1, clears the selection and hides all
    /// requirement lines.
    /// </summary>
    public void SetSelected(int entryIndex)
    {
        // The old card is switched off first, so that selecting the same entry again leaves it on.
        CardAt(_selected)?.SetSelected(false);
        CardAt(entryIndex)?.SetSelected(true);
        _selected = entryIndex;
        foreach (var link in _links)
            link.image.Node.IsActive = !link.requirement || link.from == entryIndex || link.to == entryIndex;
    }

    public void ShowAt(int entryIndex)
    {
        if (IsShown(entryIndex))
            ShowAtPoint(PointOf(entryIndex));
        else
            Fit();
    }

    public void Focus(int entryIndex)
    {
        if (IsShown(entryIndex))
            FocusPoint(PointOf(entryIndex));
    }

    public void PlayDonePunch(int entryIndex)
    {
        if (IsShown(entryIndex))
            _nodes[entryIndex]!.PlayDonePunch();
    }

    /// <summary>
    /// The press may land on a part of a card, so its parents are searched too; -1 means that no
    /// card was hit.
    /// </summary>
    protected override int NodeUnderPress(PointerEvent eventData) => eventData.PressedNode?.GetInParents<ResearchTreeNodeUI>()?.Index ?? -1;

    protected override void OnNodeTapped(int node) => _onNodeClicked?.Invoke(node);

    protected override void OnViewApplied(bool near, float labelScale)
    {
        foreach (var node in _nodes)
            node?.SetLabelMode(near, labelScale);
    }

    /// <summary>
    /// Fails for an entry without a card, so callers check IsShown first.
    /// </summary>
    private Vector2 PointOf(int entryIndex) => _nodes[entryIndex]!.Rect.Position;

    private ResearchTreeNodeUI? Place(ResearchEntry entry)
    {
        // The null is kept in the array, so that _nodes stays numbered like the entries.
        if (entry.node is not { } node)
            return null;
        var card = makeNode(entry).Named(ResearchTree.NodeObjectPrefix + entry.id);
        card.Rect.Position = new(node.x, node.y);
        nodesRoot.Holding(card);
        return card;
    }

    private void AddLink(int from, int to, bool requirement)
    {
        // A parent index outside the list, such as -1, also counts as not shown and so draws no
        // line.
        if (!IsShown(from) || !IsShown(to))
            return;
        var (template, prefix) = requirement ? (requirementLinkTemplate, "Req_") : (linkTemplate, "Link_");
        var line = DrawLine(template, linksRoot, prefix + _nodes[to]!.NodeId, PointOf(from), PointOf(to));
        _links.Add(new(line, from, to, requirement));
    }

    /// <summary>
    /// A requirement line looks at its from end alone. A parent line needs from to be researched:
    /// then a researched to gives the done colour and an Available one the open colour. Without it
    /// the line has the locked colour, even if to is researched.
    /// </summary>
    private Color ColorOf(Link link, ResearchLabManager manager)
    {
        var isMet = manager.GetEntryState(link.from) == ProjectState.Researched;
        if (link.requirement)
            return isMet ? requirementDoneColor : requirementMissingColor;
        return manager.GetEntryState(link.to) switch
        {
            ProjectState.Researched when isMet => linkDoneColor,
            ProjectState.Available or ProjectState.InProgress or ProjectState.LockedLevel or ProjectState.Queued when isMet =>
                linkOpenColor,
            _ => linkLockedColor,
        };
    }

    private void RefreshBranches(ResearchLabManager manager)
    {
        foreach (var branch in Enum.GetValues<ProfessionType>())
        {
            var level = ProfessionManager.Instance?.GetLevel(branch) ?? 0;
            manager.GetBranchProgress(branch, out var done, out var total);
            branchTitles[(int)branch].Text = ProfessionUtil.LocalizedName(branch);
            // A branch without entries says that it is coming soon instead of showing 0 / 0.
            branchLevels[(int)branch].Text =
                total < 1
                    ? Loc.GetOr("research_state_soon", "Скоро")
                    : Loc.GetOr("research_tree_branch_level", "Уровень {0} · изучено {1} / {2}", level, done, total);
        }
        manager.GetLegendaryProgress(out var owned, out var all);
        legendaryTitle.Text = Loc.GetOr("research_tree_legend_title", "Легендарные рецепты");
        legendaryLevel.Text = Loc.GetOr("research_tree_legend_level", "За слитки · изучено {0} / {1}", owned, all);
    }

    /// <summary>
    /// Each position becomes an area without size, and their union is grown by BoundsPadding:
    /// points (0, 0) and (300, 200) span 300 by 200 before the padding. Card sizes are not counted,
    /// so the padding must leave room for them. The legendary title supplies at least one point;
    /// Aggregate would throw on an empty sequence.
    /// </summary>
    private void ComputeBounds()
    {
        var cards = Enumerable.Range(0, _nodes.Length).Where(IsShown).Select(PointOf);
        var titles = branchTitles.Append(legendaryTitle).Select(static title => title.Rect.Position);
        var dots = cards.Concat(titles).Select(static point => Area.Between(point, point));
        SetBounds(dots.Aggregate(static (a, b) => a.With(b)).Grown(BoundsPadding));
    }
}
