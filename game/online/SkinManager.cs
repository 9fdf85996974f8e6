namespace Quarnby;

[Pending]
public static class SkinManager
{
    /// <summary>The character class of a skin; a class is one of its own skins.</summary>
    public static string ResolveClassId(string? skinId) => skinId ?? "";
}
