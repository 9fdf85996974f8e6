/*
 * Ignores the loaded record and saves a new default one.
 */
namespace Quarnby;

[Pending]
public sealed class RoadManager : Manager<RoadManager>, ISaved<RoadsSaveData>
{
    public void LoadFromSave(RoadsSaveData? record) { }

    public RoadsSaveData GetSaveData() => new();
}
