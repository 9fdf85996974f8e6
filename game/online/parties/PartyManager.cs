namespace Quarnby;

[Pending]
public sealed class PartyManager : Manager<PartyManager>
{
    public static readonly Color PartyColor = Color.Hex("#46C9B5");

    public event Action? OnPartyChanged
    {
        add { }
        remove { }
    }

    public bool HasPendingOutgoing => false;
    public int PendingOutgoingActor => 0;

    /// <summary>What the others of the party add to a <see cref="CharacterBonusType"/>.</summary>
    public float GetAuraMult(int type) => 1;

    public bool IsMember(int actorNumber) => false;

    public bool CanInvite(int targetActor) => false;

    public bool TryInvite(int targetActor, out string? error)
    {
        error = null;
        return false;
    }

    public bool TryGetActorCargo(int actorNumber, out int packs, out int capacity)
    {
        (packs, capacity) = (0, 0);
        return false;
    }
}
