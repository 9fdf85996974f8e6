namespace Quarnby;

[Pending]
public sealed class PetManager : Manager<PetManager>, ISaved<PetSaveData>
{
    public void LoadFromSave(PetSaveData? record) { }

    public PetSaveData GetSaveData() => new();
}
