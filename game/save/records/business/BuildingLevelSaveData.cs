/*
 * Pairs a building type with its level, which starts at 1.
 */
namespace Quarnby;

public sealed class BuildingLevelSaveData
{
    public int buildingTypeInt;
    public int level = 1;
}
