/*
 * Stores the level of the roads, 0 by default.
 */
namespace Quarnby;

public sealed class RoadsSaveData
{
    public int level;
}
