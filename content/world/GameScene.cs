namespace Quarnby.Content;

/// <summary>The scene that is played: the land of the plan, and on it what every folder of content brings.</summary>
public sealed class GameScene : SceneRecipe
{
    public override string Name => "Game";

    public override void Build(Scene scene)
    {
        var places = scene.Add("Places");
        foreach (var place in WorldMap.Plan.Places) BuildPlace(places, place);
        foreach (var part in GameParts.Everywhere) part(scene);
    }

    private static void BuildPlace(Node places, Place place)
    {
        if (GameParts.BuilderOf(place) is not { } build) return;
        var site = new Node(place.Id, places);
        site.SetPlace(place.Position, place.Rotation);
        build(site, place);
    }
}
