namespace Quarnby;

[Pending]
public static class SkinManager
{
    /// <summary>The skin that the player's character wears now; may be empty.</summary>
    public static string WornSkinId => "";

    /// <summary>The character class of a skin; a class is one of its own skins.</summary>
    public static string ResolveClassId(string? skinId) => skinId ?? "";
}
