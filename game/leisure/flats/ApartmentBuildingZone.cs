/*
 * Serves its own node as the exit spawn: moving the node moves the spawn.
 */
namespace Quarnby;

[Pending]
public sealed class ApartmentBuildingZone : Component
{
    public Node ExitSpawn => Node;

    public static ApartmentBuildingZone? FindByBuildingId(string buildingId) => null;
}
