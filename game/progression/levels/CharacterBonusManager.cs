namespace Quarnby;

/// <summary>The class that the player plays, and the one factor of all bonuses: <c>price * GetMult(CharacterBonusType.OilSellPrice)</c>.</summary>
public sealed class CharacterBonusManager : Manager<CharacterBonusManager>
{
    public CharacterData[] allCharacters = [];

    private readonly Dictionary<CharacterBonusType, float> _multipliers = [];
    private CharacterData? _activeCharacter;

    public CharacterData? ActiveCharacter => _activeCharacter;
    public CharacterData[] AllCharacters => allCharacters;
    public bool HasActiveCharacter => _activeCharacter is not null;

    protected override void Created() => Node.KeepAcrossScenes();

    /// <summary>From the class, the party, a good sleep, items and talents together.</summary>
    public static float GetMult(CharacterBonusType type) =>
        GetOwnMult(type)
        * (PartyManager.Instance?.GetAuraMult((int)type) ?? 1)
        * RestedBuffManager.GetMult(type)
        * ItemBuffManager.GetMult(type)
        * TalentManager.GetBusMult(type);

    /// <summary>From the class alone.</summary>
    public static float GetOwnMult(CharacterBonusType type) => Instance?._multipliers.GetValueOrDefault(type, 1) ?? 1;

    public CharacterData? GetCharacterById(string? characterId) => Array.Find(allCharacters, c => c.characterId == characterId);

    public void SetCharacter(CharacterData? data)
    {
        _activeCharacter = data;
        _multipliers.Clear();
        foreach (var entry in data?.bonuses ?? [])
            _multipliers[entry.type] = (entry.percent / 100) + 1;
    }

    public bool SetCharacterById(string? characterId)
    {
        if (string.IsNullOrEmpty(characterId))
        {
            Log.Warning("[CharacterBonus] SetCharacterById: empty ID", this);
            return false;
        }
        if (allCharacters.Length == 0)
            return false;
        if (GetCharacterById(characterId) is not { } found)
        {
            Log.Warning("[CharacterBonus] Character not found: " + characterId, this);
            return false;
        }
        SetCharacter(found);
        return true;
    }
}
