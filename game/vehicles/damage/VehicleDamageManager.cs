namespace Quarnby;

/// <summary>Dents, scratches and dirt of the player's vehicles.</summary>
[Pending]
public sealed class VehicleDamageManager : Manager<VehicleDamageManager>, ISaved<List<VehicleDentsSaveData>>
{
    public void RefreshVisual(string vehicleId) { }

    public void LoadFromSave(List<VehicleDentsSaveData>? record) { }

    public List<VehicleDentsSaveData> GetSaveData() => [];
}
