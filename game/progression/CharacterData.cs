namespace Quarnby;

[Pending]
public sealed class CharacterData
{
    public string characterId = "";
}
