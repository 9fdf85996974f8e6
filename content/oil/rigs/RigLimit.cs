namespace Quarnby.Content;

internal static class RigLimit
{
    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("OilRigLimitManager").Add<OilRigLimitManager>();
}
