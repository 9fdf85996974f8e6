namespace Quarnby;

/// <summary>Marks a rig as the player's and names its record in the save.</summary>
public sealed class OilRigIdentity : Component
{
    [Authored]
    private string rigId = "";

    public string RigId => rigId;

    public void SetRigId(string newId) => rigId = newId;
}
