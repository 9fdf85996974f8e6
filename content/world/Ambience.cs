namespace Quarnby.Content;

/// <summary>The hum of a whole district, for whoever is in it.</summary>
internal static class Ambience
{
    private const float Height = 60,
        Around = 10;

    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        Add(scene, "refinery", "amb_refinery");
        Add(scene, "port", "amb_port");
        Add(scene, "town", "amb_town");
    }

    private static void Add(Scene scene, string district, string sound)
    {
        var area = Bounds.None;
        foreach (var place in WorldMap.Plan.Places)
            if (place.District == district)
                area = area.With(Bounds.Around(place.Position, new(Math.Max(place.Width, place.Depth))));
        var zone = scene.Add("Ambience " + district);
        zone.Layer = Layers.IgnoreRaycast;
        zone.Position = area.Centre;
        zone.AddBoxTrigger(area.Size with { Y = Height } + new Vector3(2 * Around, 0, 2 * Around));
        zone.Add<AmbienceZone>(a => a.clipName = sound);
    }
}
