namespace Quarnby.Content;

/// <summary>The starter offer in the world.</summary>
internal static class StarterOfferLayout
{
    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("StarterPackManager").Add<StarterPackManager>();
}
