namespace Quarnby.Content;

/// <summary>The hum of a whole district, for whoever is in it.</summary>
internal static class Ambience
{
    private const float Height = 60, Around = 10;

    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        Add(scene, "refinery", "amb_refinery");
        Add(scene, "port", "amb_port");
        Add(scene, "town", "amb_town");
    }

    private static void Add(Scene scene, string district, string sound)
    {
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var place in WorldMap.Plan.Places)
        {
            if (place.District != district) continue;
            var half = new Vector3(Math.Max(place.Width, place.Depth) / 2);
            (min, max) = (Vector3.Min(min, place.Position - half), Vector3.Max(max, place.Position + half));
        }
        var zone = scene.Add("Ambience " + district);
        zone.Layer = Layers.IgnoreRaycast;
        zone.Position = (min + max) / 2;
        zone.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = ((max - min) with { Y = Height } + new Vector3(2 * Around, 0, 2 * Around), true));
        zone.Add<AmbienceZone>(a => a.clipName = sound);
    }
}
