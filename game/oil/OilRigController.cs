namespace Quarnby;

[Pending]
public sealed class OilRigController : Component
{
    public void LoadFromSave(OilRigSaveData data) { }

    /// <summary>All but the id, which its <see cref="OilRigIdentity"/> has.</summary>
    public OilRigSaveData GetSaveData() => new();
}
