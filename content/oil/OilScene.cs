/*
 * Gives the scene a node of its own carrying OilRigLimitManager.
 */
namespace Quarnby.Content;

internal static class OilScene
{
    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("OilRigLimitManager").Add<OilRigLimitManager>();
}
