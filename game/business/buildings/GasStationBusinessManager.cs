/*
 * Keeps no state: a loaded record is ignored and a default one saved.
 */
namespace Quarnby;

[Pending]
public sealed class GasStationBusinessManager : Manager<GasStationBusinessManager>, ISaved<GasStationSaveData>
{
    public void LoadFromSave(GasStationSaveData? record) { }

    public GasStationSaveData GetSaveData() => new();
}
