namespace Quarnby;

/// <summary>The templates of the skins' models, each shared by all who show it, and how many do.</summary>
public static class SkinLibrary
{
    private static readonly Dictionary<string, Entry> Entries = new(StringComparer.Ordinal);

    private sealed class Entry(Node template)
    {
        public Node Template { get; } = template;
        public int Users { get; set; }
    }

    public static int LoadedCount => Entries.Count;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => Entries.Clear();

    public static string ResolveResourcePath(string skinId) =>
        SkinManager.Get(skinId) is { HasPrefab: true } skin ? skin.prefabResourcePath : "Skins/" + skinId;

    /// <summary>Counts no user.</summary>
    public static Node? GetPrefab(string? skinId) => Load(skinId)?.Template;

    public static bool HasPrefab(string? skinId) => Load(skinId) is not null;

    /// <summary>Who gets a template owes a <see cref="Release"/>.</summary>
    public static Node? Acquire(string? skinId)
    {
        var entry = Load(skinId);
        entry?.Users += 1;
        return entry?.Template;
    }

    public static void Release(string? skinId)
    {
        if (skinId is not null && Entries.TryGetValue(skinId, out var entry) && --entry.Users <= 0)
            Entries.Remove(skinId);
    }

    /// <summary>A figure of the caller's own, who calls <see cref="Release"/> when it destroys it.</summary>
    public static Node? Instantiate(string? skinId, Node parent)
    {
        var figure = Acquire(skinId)?.Copy(parent);
        figure?.Name = "Skin_" + skinId;
        return figure;
    }

    private static Entry? Load(string? skinId)
    {
        if (string.IsNullOrEmpty(skinId))
            return null;
        if (Entries.TryGetValue(skinId, out var entry))
            return entry;
        return Resources.Load<Node>(ResolveResourcePath(skinId)) is { } template ? Entries[skinId] = new(template) : null;
    }
}
