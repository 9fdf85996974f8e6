namespace Quarnby;

/// <summary>A pack, a barrel or a canister that lay around.</summary>
public sealed class LooseGoodsSaveData
{
    public int resourceTypeInt; // −1 for a canister
    public bool wasHeld; // in the player's hands
    public Vector3 position;
    public Quaternion rotation = Quaternion.Identity;
}
