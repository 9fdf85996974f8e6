namespace Quarnby.Content;

/// <summary>Where feet and tyres have worn the steppe bare: from the first house to the pickup that waits at the road.</summary>
internal static class Footpaths
{
    private static readonly Vector2[] Way = MakeWay();

    /// <summary>1 where nothing grows any more, 0 away from the path.</summary>
    public static float At(float x, float z)
    {
        const float reach = 7;
        var (point, parking) = (new Vector2(x, z), Way[^1]);
        if (x < parking.X - reach || x > Way[0].X + reach || MathF.Abs(z - parking.Y) > 40)
            return 0;
        var parked = 1 - Maths.SmoothStep(3.2f, 5.6f, Vector2.Distance(point, parking));
        return MathF.Max(parked, 1 - Maths.SmoothStep(0.8f, 2.3f, Outline.DistanceToLine(Way, point)));
    }

    /// <summary>1 where the uncle waters the grass beside the path, 0 far from it.</summary>
    public static float Garden(float x, float z) => 1 - Maths.SmoothStep(12, 26, Vector2.Distance(new(x, z), (Way[1] + Way[2]) / 2));

    private static Vector2[] MakeWay()
    {
        var home = WorldMap.Plan.PlaceOf("home_yard");
        var door = home.Position + Vector3.Transform(new(2, 0, 5), home.Rotation);
        return
        [
            Flat(door),
            .. ((string[])["player_start", "walk_point", "pickup"]).Select(static name => Flat(WorldMap.Plan.SpotOf(name).Position)),
        ];
    }

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
}
