/*
 * Puts a RoadManager, with no settings changed, on a node of its own.
 */
namespace Quarnby.Content;

public static class RoadUpgrades
{
    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("RoadManager").Add<RoadManager>();
}
