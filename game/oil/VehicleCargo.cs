namespace Quarnby;

[Pending]
public sealed class VehicleCargo : Component
{
    public void LoadFromSave(List<CargoPackSaveData> data) { }
    public List<CargoPackSaveData> BuildSaveData() => [];
}
