namespace Quarnby;

/// <summary>The pictures of the passport's cards, by the id of the stat.</summary>
public static class PassportIcons
{
    public const string Folder = "UI/Passport";

    private static Dictionary<string, Sprite>? s_byName;

    [AtStart(StartStage.Earliest)]
    public static void ResetStatics() => s_byName = null;

    public static Sprite? For(string? id) => EnsureLoaded().GetValueOrDefault(id ?? "");

    private static Dictionary<string, Sprite> EnsureLoaded() =>
        s_byName ??= new(Resources.Load<Dictionary<string, Sprite>>(Folder) ?? [], StringComparer.OrdinalIgnoreCase);
}
