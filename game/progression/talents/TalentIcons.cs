namespace Quarnby;

/// <summary>The pictures of the tree's nodes, by node id: each a whole coloured disc, to be shown untinted.</summary>
public static class TalentIcons
{
    public const string Folder = "UI/Talents";
    public const string HybridPrefix = "hybrid_";

    private static Dictionary<string, Sprite>? s_byName;

    [AtStart(StartStage.Earliest)]
    public static void ResetStatics() => s_byName = null;

    public static Sprite? For(string? id) => (s_byName ??= Load()).GetValueOrDefault(id ?? "");

    public static Sprite? For(ProfessionType profession) => For(TalentTree.ProfessionNodeId(profession));

    /// <summary>An id without a picture leaves the image the one it has.</summary>
    public static void Apply(Image? image, string? id) => image?.ShowOrHide(For(id) ?? image.Sprite);

    /// <summary>Adds the ids of all skills, options and hybrids.</summary>
    public static void CollectIds(List<string>? ids) =>
        ids?.AddRange(TalentTree.Nodes.Where(static n => n.kind >= TalentTreeNodeKind.Skill).Select(static n => n.id));

    private static Dictionary<string, Sprite> Load()
    {
        var byName = new Dictionary<string, Sprite>(StringComparer.OrdinalIgnoreCase);
        foreach (var picture in Resources.Load<Sprite[]>(Folder) ?? [])
            byName.TryAdd(picture.Name, picture);
        return byName;
    }
}
