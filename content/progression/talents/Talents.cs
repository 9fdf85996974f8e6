namespace Quarnby.Content;

internal static class Talents
{
    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("TalentManager").Add<TalentManager>();
}
