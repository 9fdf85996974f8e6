namespace Quarnby;

[Pending]
public sealed class ApartmentManager : Manager<ApartmentManager>, ISaved<ApartmentSaveData>
{
    public int ComfortStars => 0;

    public void LoadFromSave(ApartmentSaveData? record) { }

    public ApartmentSaveData GetSaveData() => new();
}
