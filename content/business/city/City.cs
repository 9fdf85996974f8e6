namespace Quarnby.Content;

internal static class City
{
    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("CityDevelopmentManager").Add<CityDevelopmentManager>();
}
