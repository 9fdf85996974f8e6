namespace Quarnby.Content;

/// <summary>Where no ghost is solid: wherever trucks park, load, sell or refuel, and indoors.</summary>
internal static class SafeZones
{
    private const float StopRadius = 25,
        InteriorRadius = 100;

    private static readonly string[] KindsWithTrucks =
    [
        "rig",
        "site",
        "terminal",
        "fuel",
        "pier",
        "yard",
        "warehouse",
        "slot",
        "factory",
        "dealer",
        "customer",
        "harvest",
        "npc",
    ];

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        var (plan, zones) = (WorldMap.Plan, scene.Add("GhostSafeZones"));
        Add(zones, "garage", plan.PlaceOf("garage").Position, 45);
        Add(zones, "player_start", plan.SpotOf("player_start").Position, 30);
        Add(zones, "pickup", plan.SpotOf("pickup").Position, StopRadius);
        Add(zones, "trailer_park", plan.PlaceOf("trailer_park").Position, 35);
        foreach (var place in plan.Places.Where(static place => KindsWithTrucks.Contains(place.Kind)))
        {
            Add(zones, place.Id + "_stop", place.Stop.Position, StopRadius);
            // The bays of a deep lot lie far from its stop.
            AddLot(zones, place);
        }
        foreach (var (name, origin) in plan.Interiors)
            Add(zones, name, origin, InteriorRadius);
    }

    private static void AddLot(Node zones, Place place)
    {
        var lot = new Node("Safe_" + place.Id, zones);
        lot.SetPlace(place.Position, place.Rotation);
        lot.Add<GhostSafeZoneVolume>(zone =>
            (zone.shape, zone.boxSize) = (GhostSafeZoneVolume.ZoneShape.Box, new(place.Width, place.Depth))
        );
    }

    private static void Add(Node zones, string name, Vector3 centre, float radius) =>
        new Node("Safe_" + name, zones) { Position = centre }.Add<GhostSafeZoneVolume>(zone => zone.radius = radius);
}
