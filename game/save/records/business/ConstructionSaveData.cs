/*
 * Holds the building slots as a list, empty by default.
 */
namespace Quarnby;

public sealed class ConstructionSaveData
{
    public List<BuildingSlotSaveData> slots = [];
}
