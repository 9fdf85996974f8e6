namespace Quarnby.Content;

/// <summary>The hum of a whole district, for whoever is in it.</summary>
internal static class Ambience
{
    private const float Height = 60,
        Around = 10;

    /// <summary>Livelier than the steppe, but far below what is heard at the wheel.</summary>
    private const float Volume = 0.8f;

    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        var plan = WorldMap.Plan;
        Add(scene, "amb_refinery", PlacesIn("refinery"));
        Add(
            scene,
            "amb_port",
            PlacesIn("port").With(new Vector3(plan.PortMin.X, 0, plan.PortMin.Y)).With(new Vector3(plan.PortMax.X, 0, plan.PortMax.Y))
        );
        Add(scene, "amb_town", PlacesIn("town"));
        Add(scene, "amb_garage", AreaOf(plan.PlaceOf("garage")));
    }

    private static Bounds PlacesIn(string district)
    {
        var area = Bounds.None;
        foreach (var place in WorldMap.Plan.Places)
            if (place.District == district)
                area = area.With(AreaOf(place));
        return area;
    }

    private static Bounds AreaOf(Place place) => Bounds.Around(place.Position, new(Math.Max(place.Width, place.Depth)));

    private static void Add(Scene scene, string sound, Bounds area)
    {
        var zone = scene.Add("Ambience " + sound);
        zone.Layer = Layers.IgnoreRaycast;
        zone.Position = area.Centre;
        zone.AddBoxTrigger(area.Size with { Y = Height } + new Vector3(2 * Around, 0, 2 * Around));
        zone.Add<AmbienceZone>(a => (a.clipName, a.volume) = (sound, Volume));
    }
}
