namespace Quarnby;

[Pending]
public sealed class OilRigController : Component
{
    /// <summary>A barrel that lay beside the rig is gone, so there is room for another.</summary>
    public void NotifyBarrelRemoved() { }

    public void LoadFromSave(OilRigSaveData data) { }

    /// <summary>All but the id, which its <see cref="OilRigIdentity"/> has.</summary>
    public OilRigSaveData GetSaveData() => new();
}
