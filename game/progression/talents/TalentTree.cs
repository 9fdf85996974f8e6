/*
 * Turns the talent catalog into board nodes with fixed positions and finds them by id. The first
 * call that needs the nodes runs EnsureBuilt, which lays out centre, hubs, skills, options and
 * hybrids in that order and records each id's array index in s_index; later calls reuse both.
 * Branch nodes go through OnBranch and BranchPoint, which measure along and across a profession's
 * branch, while hybrids are placed by angle around the centre. Validate compares the finished tree
 * with the catalog and reports in text.
 */
namespace Quarnby;

/// <summary>Where the catalog's entries stand on the board: four branches from the centre, and the hybrids in a ring around it.</summary>
public static class TalentTree
{
    public const string CenterId = "me";
    public const string ProfessionPrefix = "prof_";
    public const string NodeObjectPrefix = "Node_";
    public const float BranchAngle = 38;
    public const float HubDistance = 340;
    public const float TrunkStart = 66;
    public const float TrunkEnd = 850;
    public const float SkillOffset = 110;
    public const float OptionOffset = 46;
    public const float HybridRadius = 215;
    private const float FurtherSkillStep = 95;

    private static readonly float[] SkillAlong = [140, 235, 330, 560, 655, 750];
    private static readonly float[] HybridAngles = [90, -30, 150, 30, -150, -90];
    private static readonly Dictionary<string, int> s_index = [];
    private static TalentTreeNode[]? s_nodes;

    /// <summary>The centre, the hubs, the skills, the options, the hybrids.</summary>
    public static TalentTreeNode[] Nodes => EnsureBuilt();

    public static TalentTreeNode[] EnsureBuilt()
    {
        if (s_nodes is not null)
            return s_nodes;
        // The centre carries Oil though it lies on no branch, so look at kind before relying on
        // profession.
        TalentTreeNode center = new(CenterId, TalentTreeNodeKind.Center, ProfessionType.Oil, 0, 0);
        TalentTreeNode[] nodes = [center, .. Hubs(), .. Skills(), .. Options(), .. TalentCatalog.Hybrids.Select(HybridNode)];
        // A repeated id overwrites the earlier index, leaving s_index smaller than the array;
        // Validate detects duplicates by that difference.
        for (var i = 0; i < nodes.Length; i++)
            s_index[nodes[i].id] = i;
        return s_nodes = nodes;
    }

    public static string ProfessionNodeId(ProfessionType profession) => ProfessionPrefix + ProfessionUtil.Id(profession);

    public static string HybridNodeId(TalentHybrid hybrid) => "hybrid_" + hybrid.id;

    public static int IndexOf(string? nodeId)
    {
        // The index is empty until the tree is built, so the build has to come before the lookup.
        // A null id is looked up as an empty string, because a dictionary refuses null keys.
        EnsureBuilt();
        return s_index.GetValueOrDefault(nodeId ?? "", -1);
    }

    public static TalentTreeNode? Get(string? nodeId) => IndexOf(nodeId) is >= 0 and var index ? Nodes[index] : null;

    /// <summary>"Node_oil_speed (2)" stands for "oil_speed".</summary>
    public static string? IdFromObjectName(string? objectName)
    {
        // The prefix match is case-sensitive. What follows is cut at the first space, so ids must
        // not contain one; a bare "Node_" gives null, and the id is not checked against the tree.
        if (objectName is null || !objectName.StartsWith(NodeObjectPrefix, StringComparison.Ordinal))
            return null;
        return objectName[NodeObjectPrefix.Length..].Split(' ')[0] is { Length: > 0 } id ? id : null;
    }

    public static Vector2 Direction(ProfessionType profession) => Quadrant(profession) * Heading(BranchAngle);

    /// <summary>Across the branch, toward the vertical axis.</summary>
    public static Vector2 Side(ProfessionType profession) => Quadrant(profession) * Heading(BranchAngle + 90);

    /// <summary>
    /// Along counts from the hub, not from the centre: along 0 is the hub itself, 340 units out,
    /// and the trunk's end at 850 lies 1190 out.
    /// </summary>
    public static Vector2 BranchPoint(ProfessionType profession, float along, float side) =>
        (Direction(profession) * (along + HubDistance)) + (Side(profession) * side);

    /// <summary>How far along its branch the trunk has grown with that many points spent.</summary>
    public static float TrunkAlong(int points) => TrunkStart + ((TrunkEnd - TrunkStart) * Maths.Clamp01(points / 100f));

    public static Vector2 TrunkTip(ProfessionType profession) => BranchPoint(profession, TrunkEnd, 0);

    /// <summary>Empty when every entry of the catalog has a node of its own.</summary>
    public static string Validate()
    {
        var duplicates = Nodes.Length == s_index.Count ? "" : "повторяются id узлов; ";
        // Options are built through Option(0) and Option(1) but checked through a and b, so both
        // ways must lead to the same ids.
        return duplicates
            + Missing("навык", TalentCatalog.Nodes.Select(n => n.id))
            + Missing("вариант вехи", TalentCatalog.Milestones.SelectMany(m => new[] { m.a.id, m.b.id }))
            + Missing("связка", TalentCatalog.Hybrids.Select(h => h.id), "hybrid_");

        static string Missing(string what, IEnumerable<string> ids, string prefix = "") =>
            string.Concat(ids.Where(id => IndexOf(prefix + id) < 0).Select(id => $"{what} {id} не стоит в дереве; "));
    }

    private static IEnumerable<TalentTreeNode> Hubs() =>
        Enum.GetValues<ProfessionType>().Select(p => OnBranch(ProfessionNodeId(p), TalentTreeNodeKind.Profession, p, 0, 0));

    private static IEnumerable<TalentTreeNode> Skills()
    {
        // Counts the skills placed so far for each profession, so catalog order decides the
        // position and reordering entries moves them on the board. Even counts go toward the
        // vertical axis, odd ones away from it.
        var placed = new int[TalentManager.ProfessionCount];
        foreach (var skill in TalentCatalog.Nodes)
        {
            var k = placed[(int)skill.profession]++;
            // The seventh skill has k = 6 and lands at 750 + 95 * (6 - 6 + 1) = 845.
            var along = k < SkillAlong.Length ? SkillAlong[k] : SkillAlong[^1] + (FurtherSkillStep * (k - SkillAlong.Length + 1));
            var node = OnBranch(skill.id, TalentTreeNodeKind.Skill, skill.profession, along, k % 2 == 0 ? SkillOffset : -SkillOffset);
            yield return node with
            {
                skill = skill,
            };
        }
    }

    private static IEnumerable<TalentTreeNode> Options()
    {
        foreach (var milestone in TalentCatalog.Milestones)
            for (var option = 0; option < 2; option++)
            {
                // An option sits where the trunk's tip arrives at its threshold: 50 points give 66
                // + 784 * 0.5 = 458 along.
                var (along, side) = (TrunkAlong(milestone.threshold), option == 0 ? OptionOffset : -OptionOffset);
                var node = OnBranch(milestone.Option(option).id, TalentTreeNodeKind.Option, milestone.profession, along, side);
                yield return node with
                {
                    milestone = milestone,
                    option = option,
                };
            }
    }

    private static TalentTreeNode HybridNode(TalentHybrid hybrid, int index)
    {
        var at = HybridRadius * Heading(index < HybridAngles.Length ? HybridAngles[index] : index * 360f / TalentCatalog.Hybrids.Length);
        // A hybrid belongs to two professions, but the node's profession holds just the first;
        // read the hybrid for both.
        return new(HybridNodeId(hybrid), TalentTreeNodeKind.Hybrid, hybrid.a, at.X, at.Y, hybrid: hybrid);
    }

    private static TalentTreeNode OnBranch(string id, TalentTreeNodeKind kind, ProfessionType profession, float along, float side)
    {
        var at = BranchPoint(profession, along, side);
        return new(id, kind, profession, at.X, at.Y);
    }

    /// <summary>
    /// CosPi and SinPi take half turns, so 90 degrees becomes 0.5 and gives exactly (0, 1),
    /// straight up.
    /// </summary>
    private static Vector2 Heading(float degrees) => new(float.CosPi(degrees / 180), float.SinPi(degrees / 180));

    /// <summary>
    /// Mirrors one heading into four quadrants by sign, which keeps Direction and Side at right
    /// angles. Every profession not named here goes lower left, so a further one would overlap that
    /// branch.
    /// </summary>
    private static Vector2 Quadrant(ProfessionType profession) =>
        profession switch
        {
            ProfessionType.Oil => new(-1, 1),
            ProfessionType.Mine => new(1, 1),
            ProfessionType.Wood => new(1, -1),
            _ => new(-1, -1),
        };
}
