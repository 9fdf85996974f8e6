namespace Quarnby;

/// <summary>All skins, by id and by class.</summary>
public sealed class SkinCatalog
{
    public const string ResourcesName = "SkinCatalog";

    public static readonly IReadOnlyList<string> ClassOrder = ["engineer", "worker", "businessman", "sheikh"];

    public SkinData[] skins = [];

    private Dictionary<string, SkinData>? _byId;
    private ILookup<string, SkinData>? _byClass;

    public static SkinCatalog? Instance => Resources.Load<SkinCatalog>(ResourcesName);

    public int Count => skins.Length;
    public IReadOnlyList<SkinData> All => skins;

    private Dictionary<string, SkinData> ById => _byId ??= IndexById();
    private ILookup<string, SkinData> ByClass => _byClass ??= ById.Values.OrderBy(static s => s.sortOrder).ToLookup(static s => s.classId);

    public SkinData? GetById(string? skinId) => ById.GetValueOrDefault(skinId ?? "");

    public bool Contains(string? skinId) => GetById(skinId) is not null;

    /// <summary>The skin that has the id of the class, or else the first of the class.</summary>
    public SkinData? GetDefaultForClass(string? classId)
    {
        if (string.IsNullOrEmpty(classId))
            return null;
        return GetById(classId) is { IsDefaultForClass: true } own ? own : ByClass[classId].FirstOrDefault();
    }

    /// <summary>Appends the skins of the class in their order, and tells how many they are.</summary>
    public int GetByClass(string? classId, List<SkinData>? into)
    {
        if (into is null || string.IsNullOrEmpty(classId))
            return 0;
        var before = into.Count;
        into.AddRange(ByClass[classId]);
        return into.Count - before;
    }

    /// <summary>The class of a skin; a class is one of its own skins. Empty for an id that nobody knows.</summary>
    public string ResolveClassId(string? skinId)
    {
        if (string.IsNullOrEmpty(skinId))
            return "";
        if (GetById(skinId) is { classId.Length: > 0 } skin)
            return skin.classId;
        return CharacterBonusManager.Instance?.GetCharacterById(skinId) is not null || ClassOrder.Contains(skinId) ? skinId : "";
    }

    /// <summary>After <see cref="skins"/> was changed.</summary>
    public void InvalidateCache() => (_byId, _byClass) = (null, null);

    private Dictionary<string, SkinData> IndexById()
    {
        Dictionary<string, SkinData> byId = new(skins.Length);
        foreach (var skin in skins)
            if (skin is { skinId.Length: > 0 } && !byId.TryAdd(skin.skinId, skin))
                Log.Warning($"[SkinCatalog] Дубликат skinId '{skin.skinId}' — второй ассет пропущен");
        return byId;
    }
}
