namespace Quarnby;

// A trunk from each hub to its last milestone, a stem to each skill, and two links for each hybrid.
public sealed partial class TalentTreeViewUI
{
    /// <summary>Hidden; a line is a copy, as thick as its template is high.</summary>
    public Image trunkTemplate = null!,
        trunkFillTemplate = null!,
        stemTemplate = null!,
        hybridLinkTemplate = null!;
    public float levelAlpha = 0.35f;
    public Color pendingColor = new(0.96f, 0.71f, 0.27f, 1);
    public Color hybridDoneColor = new(0.94f, 0.9f, 0.82f, 0.9f);
    public Color hybridMissingColor = new(0.95f, 0.57f, 0.42f, 1);

    private readonly List<HybridLink> _hybridLinks = [];

    /// <summary>None for a branch that is still to come.</summary>
    private readonly Trunk?[] _trunks = new Trunk?[Branches];

    private readonly record struct HybridLink(Image image, int node, ProfessionType profession);

    private sealed record Trunk(Image level, Image pending, Image spent)
    {
        public void Fill(float levelShare, float pendingShare, float spentShare)
        {
            level.FillAmount = Maths.Clamp01(levelShare);
            pending.FillAmount = pendingShare > spentShare ? Maths.Clamp01(pendingShare) : 0;
            spent.FillAmount = Maths.Clamp01(spentShare);
        }
    }

    private static Vector2 TipOf(ProfessionType profession)
    {
        var options = Array.FindAll(TalentTree.Nodes, def => def.milestone?.profession == profession);
        if (options.MaxBy(static def => def.milestone!.threshold)?.milestone is not { } last)
            return TalentTree.TrunkTip(profession);
        return (PointOf(TalentTree.Get(last.a.id)!) + PointOf(TalentTree.Get(last.b.id)!)) / 2;
    }

    private Rectangle HubOf(ProfessionType profession) => _nodes[TalentTree.IndexOf(TalentTree.ProfessionNodeId(profession))].Rect;

    private void AddLines()
    {
        foreach (var profession in Enum.GetValues<ProfessionType>())
            AddBranch(profession);
        foreach (var hybrid in TalentCatalog.Hybrids)
        {
            AddHybridLink(hybrid, hybrid.a);
            AddHybridLink(hybrid, hybrid.b);
        }
    }

    private void AddBranch(ProfessionType profession)
    {
        var (hub, tip, id) = (HubOf(profession), TipOf(profession), ProfessionUtil.Id(profession));
        var direction = Vector2.Normalize(tip - hub.Position);
        var start = hub.Position + (direction * hub.Width / 2);
        foreach (var def in TalentTree.Nodes.Where(def => def.skill?.profession == profession))
        {
            var along = Math.Clamp(Vector2.Dot(PointOf(def) - start, direction), 0, Vector2.Distance(start, tip));
            AddLine(stemTemplate, "Stem_" + def.id, start + (direction * along), PointOf(def));
        }
        AddLine(trunkTemplate, "Trunk_" + id, start, tip);
        if (IsSoon(profession))
            return;
        _trunks[(int)profession] = new(
            AddFill("TrunkLevel_", ColorOf(profession).WithAlpha(levelAlpha)),
            AddFill("TrunkPending_", pendingColor),
            AddFill("TrunkSpent_", ColorOf(profession))
        );

        Image AddFill(string name, Color color) =>
            AddLine(trunkFillTemplate, name + id, start, tip).But(fill => (fill.Color, fill.FillKind) = (color, ImageFill.Bar));
    }

    private void AddHybridLink(TalentHybrid hybrid, ProfessionType profession)
    {
        var id = TalentTree.HybridNodeId(hybrid);
        var index = TalentTree.IndexOf(id);
        var name = $"HybridLink_{id}_{ProfessionUtil.Id(profession)}";
        var line = AddLine(hybridLinkTemplate, name, _nodes[index].Rect.Position, HubOf(profession).Position);
        _hybridLinks.Add(new(line.Hidden(), index, profession));
    }

    private Image AddLine(Image template, string name, Vector2 from, Vector2 to) => DrawLine(template, linksRoot, name, from, to);

    private void ColorHybridLinks(TalentManager talents)
    {
        foreach (var link in _hybridLinks)
            link.image.Color = talents.GetSpent(link.profession) < TalentManager.HybridThreshold ? hybridMissingColor : hybridDoneColor;
    }
}
