namespace Quarnby;

/// <summary>All skills, milestones and hybrids, and their texts. What the player has of them is with <see cref="TalentManager"/>.</summary>
public static partial class TalentCatalog
{
    /// <summary>Written into saves: who spent points in a catalog that was reworked since gets a free respec.</summary>
    public const int Version = 2;

    // Lazy, for the entries stand in another file, and the order in which files are initialised is not defined.
    private static Dictionary<string, TalentNode>? s_nodeById;
    private static Dictionary<string, TalentMilestone>? s_milestoneById;

    public static TalentNode? GetNode(string? id) => (s_nodeById ??= Nodes.ToDictionary(n => n.id)).GetValueOrDefault(id ?? "");

    public static TalentMilestone? GetMilestone(string? id) =>
        (s_milestoneById ??= Milestones.ToDictionary(m => m.id)).GetValueOrDefault(id ?? "");

    /// <summary>The points that fill all skills of a profession.</summary>
    public static int TreeCap(ProfessionType profession)
    {
        var cap = 0;
        foreach (var node in Nodes)
            if (node.profession == profession)
                cap += node.cap;
        return cap;
    }

    public static TalentMilestone? FindMilestone(ProfessionType profession, int threshold) =>
        Array.Find(Milestones, m => m.profession == profession && m.threshold == threshold);

    public static string NodeName(TalentNode node) => Loc.GetOr(node.NameKey, node.nameRu);

    public static string NodeDesc(TalentNode node, int points) => Loc.GetOr(node.DescKey, node.descRu, FormatValue(node.ValueAt(points)));

    public static string OptionName(TalentMilestoneOption option) => Loc.GetOr(option.NameKey, option.nameRu);

    public static string OptionDesc(TalentMilestoneOption option) => Loc.GetOr(option.DescKey, option.descRu);

    public static string HybridName(TalentHybrid hybrid) => Loc.GetOr(hybrid.NameKey, hybrid.nameRu);

    public static string HybridDesc(TalentHybrid hybrid) => Loc.GetOr(hybrid.DescKey, hybrid.descRu);

    /// <summary>With one decimal at most.</summary>
    public static string FormatValue(float value) => (MathF.Round(value * 10) / 10).ToString("0.#");
}
