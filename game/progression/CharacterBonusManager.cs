namespace Quarnby;

[Pending]
public sealed class CharacterBonusManager : Manager<CharacterBonusManager>
{
    public CharacterData? ActiveCharacter => null;

    /// <summary>The factor of all bonuses together.</summary>
    public static float GetMult(CharacterBonusType type) => 1;
}
