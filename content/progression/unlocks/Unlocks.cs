namespace Quarnby.Content;

internal static class Unlocks
{
    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("SystemUnlockManager").Add<SystemUnlockManager>();
}
