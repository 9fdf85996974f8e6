using static Quarnby.TalentTreeNodeUI;

namespace Quarnby;

/// <summary>The board of the talent window. It is built when it is first shown, and only redrawn after that.</summary>
public sealed partial class TalentTreeViewUI : TreeBoardViewBase
{
    private const int Branches = TalentManager.ProfessionCount;

    /// <summary>Both cover the same points as the content does.</summary>
    public Rectangle nodesRoot = null!,
        linksRoot = null!;

    /// <summary>The layout's button for a node of the tree.</summary>
    public Func<TalentTreeNode, TalentTreeNodeUI> makeNode = null!;
    public Label[] branchTitles = [],
        branchLevels = [];

    public Color[] professionColors = Array.ConvertAll(Enum.GetValues<ProfessionType>(), ProfessionUtil.ColorOf);
    public Color centerColor = new(0.96f, 0.77f, 0.33f, 1);
    public Color hybridFrameColor = new(0.94f, 0.9f, 0.82f, 1);
    public float branchPadding = 130;

    private readonly Area[] _branchRect = new Area[Branches];
    private TalentTreeNodeUI[] _nodes = [];
    private int _selected = -1;
    private Action<int>? _onNodeClicked;

    public bool IsOverview => !IsNear;

    public Color ColorOf(ProfessionType profession) =>
        (uint)profession < professionColors.Length ? professionColors[(int)profession] : centerColor;

    /// <summary>None of the branch's skills does anything yet.</summary>
    public static bool IsSoon(ProfessionType profession) =>
        ProfessionUtil.IsValid(profession)
        && !Array.Exists(TalentCatalog.Nodes, skill => skill.profession == profession && skill.implemented);

    public void Build(Action<int> onNodeClicked)
    {
        WireBoard();
        _onNodeClicked = onNodeClicked;
        if (BoardReady)
            return;
        _nodes = Array.ConvertAll(TalentTree.Nodes, Place);
        BindNodes();
        AddLines();
        ComputeBounds();
        MarkBoardBuilt();
    }

    public void RebindTexts(Action<int> onNodeClicked)
    {
        _onNodeClicked = onNodeClicked;
        BindNodes();
    }

    public void Refresh(TalentManager talents, ProfessionManager professions, StagedTalents staged)
    {
        if (!BoardReady)
            return;
        foreach (var node in _nodes)
            Draw(node, talents, professions, staged);
        for (var profession = ProfessionType.Oil; (int)profession < Branches; profession++)
            DrawBranch(profession, professions.GetLevel(profession), talents.GetSpent(profession), staged.PendingOf(profession));
        ColorHybridLinks(talents);
    }

    public TalentTreeNodeUI? NodeAt(int index) => (uint)index < _nodes.Length ? _nodes[index] : null;

    public void SetSelected(int nodeIndex)
    {
        NodeAt(_selected)?.SetSelected(false);
        NodeAt(nodeIndex)?.SetSelected(true);
        _selected = nodeIndex;
        foreach (var link in _hybridLinks)
            link.image.Node.IsActive = link.node == nodeIndex;
    }

    public void ShowBranch(ProfessionType profession, bool animate) =>
        FitRect(ProfessionUtil.IsValid(profession) ? _branchRect[(int)profession] : BoardBounds, animate);

    public void ShowAll(bool animate) => FitRect(BoardBounds, animate);

    public void Focus(int nodeIndex)
    {
        if (NodeAt(nodeIndex) is { } node)
            FocusPoint(node.Rect.LocalPosition);
    }

    public void PlayPunch(int nodeIndex) => NodeAt(nodeIndex)?.PlayPunch();

    protected override int NodeUnderPress(PointerEvent eventData) => eventData.PressedNode?.GetInParents<TalentTreeNodeUI>()?.Index ?? -1;

    protected override void OnNodeTapped(int node) => _onNodeClicked?.Invoke(node);

    protected override void OnViewApplied(bool near, float labelScale)
    {
        foreach (var node in _nodes)
            node.SetLabelMode(near, labelScale);
    }

    private static Vector2 PointOf(TalentTreeNode def) => new(def.x, def.y);

    public static OptionState StateOf(TalentTreeNode def, TalentManager talents)
    {
        if (!talents.IsMilestoneReached(def.milestone) || talents.IsMilestoneSuppressed(def.milestone))
            return OptionState.Locked;
        var choice = talents.GetMilestoneChoice(def.milestone!.id);
        return choice < 0 ? OptionState.Open
            : choice == def.option ? OptionState.Chosen
            : OptionState.Other;
    }

    private static void Draw(TalentTreeNodeUI node, TalentManager talents, ProfessionManager professions, StagedTalents staged)
    {
        switch (TalentTree.Nodes[node.Index])
        {
            case { skill: { } skill }:
                node.ShowSkill(talents.GetRank(skill.id), staged.GetPending(skill.id), !skill.implemented);
                break;
            case { Option: { } option } def:
                node.ShowOption(StateOf(def, talents), !option.implemented);
                break;
            case { hybrid: { } hybrid }:
                var (spentA, spentB) = (talents.GetSpent(hybrid.a), talents.GetSpent(hybrid.b));
                node.ShowHybrid(talents.IsHybridActive(hybrid), spentA, spentB, TalentManager.HybridThreshold, !hybrid.implemented);
                break;
            case { kind: TalentTreeNodeKind.Profession, profession: var branch }:
                node.ShowProfession(professions.GetLevel(branch), professions.GetProgress01(branch), staged.FreeIn(branch), IsSoon(branch));
                break;
            default:
                var used = talents.GetTotalSpent() + staged.TotalPending;
                node.ShowCenter(PlayerLevelSystem.Instance?.Level ?? 1, (float)used / Math.Max(1, talents.TotalCap));
                break;
        }
    }

    private TalentTreeNodeUI Place(TalentTreeNode def)
    {
        var node = makeNode(def).Named(TalentTree.NodeObjectPrefix + def.id);
        node.Rect.Position = PointOf(def);
        nodesRoot.Holding(node);
        return node;
    }

    private void BindNodes()
    {
        for (var i = 0; i < _nodes.Length; i++)
        {
            var def = TalentTree.Nodes[i];
            var color = def.kind == TalentTreeNodeKind.Center ? centerColor : ColorOf(def.profession);
            if (def.hybrid is { } hybrid)
                _nodes[i].Bind(def, i, _onNodeClicked, hybridFrameColor, ColorOf(hybrid.a), ColorOf(hybrid.b));
            else
                _nodes[i].Bind(def, i, _onNodeClicked, color, color, color);
        }
    }

    private void DrawBranch(ProfessionType profession, int level, int spent, int pending)
    {
        var (i, cap) = ((int)profession, Math.Max(1, TalentCatalog.TreeCap(profession)));
        _trunks[i]?.Fill((float)level / cap, (float)(spent + pending) / cap, (float)spent / cap);
        branchTitles[i].Text = ProfessionUtil.LocalizedName(profession);
        branchLevels[i].Text = IsSoon(profession)
            ? Loc.GetOr("research_state_soon", "Скоро")
            : Loc.GetOr("talent_tree_branch_level", "Уровень {0} · вложено {1} / {2}", level, spent + pending, cap);
    }

    private void ComputeBounds()
    {
        for (var i = 0; i < Branches; i++)
            _branchRect[i] = Dot(branchTitles[i].Rect.ToOther(content, Vector2.Zero));
        var all = _branchRect.Aggregate(static (a, b) => a.With(b));
        foreach (var def in TalentTree.Nodes)
        {
            all = all.With(Dot(PointOf(def)));
            if (def.kind is not (TalentTreeNodeKind.Center or TalentTreeNodeKind.Hybrid))
                _branchRect[(int)def.profession] = _branchRect[(int)def.profession].With(Dot(PointOf(def)));
        }
        SetBounds(all.Grown(BoundsPadding));
        foreach (ref var rect in _branchRect.AsSpan())
            rect = rect.Grown(branchPadding);

        static Area Dot(Vector2 point) => Area.Between(point, point);
    }
}
