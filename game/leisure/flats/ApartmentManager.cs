namespace Quarnby;

[Pending]
public sealed class ApartmentManager : Manager<ApartmentManager>, ISaved<ApartmentSaveData>
{
    public void LoadFromSave(ApartmentSaveData? record) { }

    public ApartmentSaveData GetSaveData() => new();
}
