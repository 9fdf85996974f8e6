namespace Quarnby;

/// <summary>What the menu shows of a save slot without loading it.</summary>
public sealed class SlotMetaEntry
{
    public string? characterId; // the slot's id
    public string? skinId; // the character class
    public string? selectedSkinId;
    public List<string> ownedSkins = [];
    public int gems;
    public int orders;
    public string? playerName;
    public int money;
    public int gameDaysPlayed;
    public int playerLevel;
    public long lastPlayed; // unix seconds
    public bool exists;
}
