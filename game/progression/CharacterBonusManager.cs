namespace Quarnby;

[Pending]
public sealed class CharacterBonusManager : Manager<CharacterBonusManager>
{
    public CharacterData? ActiveCharacter => null;
}
