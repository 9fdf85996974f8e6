namespace Quarnby;

/// <summary>The picture and colour of each <see cref="InteractionIcon"/>.</summary>
public sealed class InteractionIconCatalog
{
    public const string ResourcesName = "InteractionIconCatalog";

    public sealed record Entry(InteractionIcon icon, Sprite? sprite, Color tint);

    private static InteractionIconCatalog? s_instance;

    public Sprite? defaultSprite;
    public Color defaultTint = Color.White;
    public Entry[] entries = [];

    private Dictionary<InteractionIcon, Entry>? _index;

    /// <summary>Without the resource an empty one, and buttons have no icons.</summary>
    public static InteractionIconCatalog Instance => s_instance ??= Resources.Load<InteractionIconCatalog>(ResourcesName) ?? new();

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_instance = null;

    public bool TryGet(InteractionIcon icon, out Sprite? sprite, out Color tint)
    {
        if (_index is null)
            Reindex();
        if (_index!.TryGetValue(icon, out var entry) && entry.sprite is not null)
            (sprite, tint) = (entry.sprite, entry.tint);
        else
            (sprite, tint) = (defaultSprite, defaultTint);
        return sprite is not null;
    }

    /// <summary>After a change of the entries. Of two for one icon the later counts.</summary>
    public void Reindex()
    {
        _index = [];
        foreach (var entry in entries)
            _index[entry.icon] = entry;
    }
}
