namespace Quarnby.Content;

/// <summary>The garage at the player's base: a row of parking spots under a roof, open to both sides.</summary>
internal static class Garage
{
    private const int Spots = 16;
    private const float SpotWidth = 4.4f, SpotsAt = -5;

    [BuildsPlace("garage")]
    public static void Build(Node site, Place place)
    {
        for (var i = 0; i < Spots; i++)
            _ = new Node($"Spot {i + 1}", site) { LocalPosition = new((i - ((Spots - 1) / 2f)) * SpotWidth, 0, SpotsAt) };
    }

    public static List<Node?> FindSpots(Scene scene)
    {
        var spots = new List<Node?>();
        foreach (var root in scene.Roots)
            for (var i = 1; root.Find($"garage/Spot {i}") is { } spot; i++) spots.Add(spot);
        return spots;
    }
}
