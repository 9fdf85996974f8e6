namespace Quarnby.Engine;

/// <summary>
/// Icons by name, from the resources named "…/icons.json": a name with a path in SVG's language on a ground of 24 × 24,
/// or with a list of [colour, path] pairs for the few that have colours of their own.
/// </summary>
public static class Icons
{
    private const int Ground = 24;

    private static readonly Dictionary<string, Sprite> Known = new(StringComparer.Ordinal);
    private static bool s_isLoaded;

    /// <summary>An unknown name is logged once and gives an empty square, so that a gap is seen and nothing breaks.</summary>
    public static Sprite Get(string name)
    {
        if (Find(name) is { } found)
            return found;
        Log.Error($"[Icons] There is no icon \"{name}\".");
        return Known[name] = Sprite.FromShapes(name, Ground, Ground, [("M3 3H21V21H3ZM5 5V19H19V5Z", null)]);
    }

    public static Sprite? Find(string name)
    {
        if (!s_isLoaded)
            LoadAll();
        return Known.GetValueOrDefault(name);
    }

    private static void LoadAll()
    {
        s_isLoaded = true;
        foreach (var (name, icon) in Resources.ContentNamed("icons.json").SelectMany(static file => file.Root.Fields))
            Known[name] = Sprite.FromShapes(name, Ground, Ground, ReadShapes(icon));
    }

    private static List<(string Path, Color? Color)> ReadShapes(ContentNode icon) =>
        icon.IsText ? [(icon.Text, null)] : [.. icon.Entries.Select(static part => (part[1].Text, (Color?)part[0].Color))];

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Known.Clear();
        s_isLoaded = false;
    }
}
