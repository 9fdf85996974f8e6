namespace Quarnby;

[Pending]
public sealed class PartyManager : Manager<PartyManager>
{
    /// <summary>What the others of the party add to a <see cref="CharacterBonusType"/>.</summary>
    public float GetAuraMult(int type) => 1;
}
