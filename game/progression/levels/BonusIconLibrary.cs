namespace Quarnby;

/// <summary>The icon of each kind of bonus.</summary>
public sealed class BonusIconLibrary
{
    public sealed record Entry(CharacterBonusType type, Sprite? icon);

    public Entry[] entries = [];
    public Sprite? fallbackIcon;

    /// <summary>The first entry of the type decides.</summary>
    public Sprite? GetIcon(CharacterBonusType type) => Array.Find(entries, entry => entry.type == type)?.icon ?? fallbackIcon;
}
