/*
 * Places the port's cranes, stacked containers, bollards and fenders, and tells whether a point
 * belongs to the port. Place takes its positions from the world plan, whose two-dimensional Y is
 * the world's z. Both the cranes and the storage plot end up in the first Stack method, which adds
 * the boxes and chooses their paint.
 */
namespace Quarnby.Content;

/// <summary>Cranes, containers and the quay's edge.</summary>
internal static class Port
{
    private const float FromEdge = 0.7f;
    private static readonly Color[] Paints =
    [
        .. ((string[])["#C8452F", "#2F7F83", "#3D6E9E", "#E0752D", "#B9A27C", "#EDE6D6", "#6B7F4F"]).Select(Color.Hex),
    ];

    /// <summary>
    /// Two cranes for each pier, 26 to either side and 10 inland of the quay's edge. The query runs
    /// anew each time it is enumerated.
    /// </summary>
    public static IEnumerable<Vector3> Cranes =>
        from pier in WorldMap.Plan.Places
        where pier.Kind == "pier"
        from side in (float[])[-26, 26]
        select new Vector3(pier.Position.X + side, pier.Position.Y, WorldMap.Plan.PortMax.Y - 10);

    /// <summary>
    /// Height is ignored and the borders count as inside. Toward the water 1 more is allowed.
    /// </summary>
    public static bool Holds(Vector3 point)
    {
        var (min, max) = (WorldMap.Plan.PortMin, WorldMap.Plan.PortMax);
        return point.X >= min.X && point.Z >= min.Y && point.X <= max.X && point.Z <= max.Y + 1;
    }

    public static void Place(PropField field)
    {
        var plan = WorldMap.Plan;
        foreach (var foot in Cranes)
        {
            field.Add(PortModels.Crane, foot, 0);
            Stack(field, foot + new Vector3(0, 0, CraneHoist.SeaStackAt), 0, 2);
            Stack(field, foot + new Vector3(0, 0, CraneHoist.LandStackAt), 0, 1);
        }
        for (var x = plan.PortMin.X + 8; x < plan.PortMax.X - 4; x += 12)
        {
            field.Add(PortModels.Bollard, new(x, plan.PortHeight, plan.PortMax.Y - FromEdge), 0);
            // Half of the 12 between bollards, so a fender hangs midway, on the outer face of the
            // wall.
            field.Add(PortModels.Fender, new(x + 6, plan.PortHeight, plan.PortMax.Y + QuayWall.Thickness), 0);
        }
        QuayWall.Place(field);
    }

    /// <summary>
    /// A high of 0 adds nothing.
    /// </summary>
    public static void Stack(PropField field, Vector3 foot, float heading, int high)
    {
        for (var level = 0; level < high; level++)
        {
            // Dice has to stay below 1, or the index would run past the last paint. Adding the
            // level to x lets boxes in one stack differ.
            var paint = Paints[(int)(Patches.Dice((int)foot.X + level, (int)foot.Z, 92) * Paints.Length)];
            field.Add(PortModels.Container, foot + new Vector3(0, level * 2.6f, 0), heading, paint);
        }
    }

    /// <summary>Rows of boxes with a lane between them.</summary>
    public static void Stack(Plot plot)
    {
        for (var row = 0; row < 6; row++)
        for (var column = 0; column < 4; column++)
            Stack(
                plot.Field,
                plot.PointAt(-21 + (column * 14), -11.5f + (row * 2.9f) + (row > 2 ? 6 : 0)),
                plot.Place.Heading,
                (int)(Patches.Dice(row, column, 91) * 4.4f)
            );
    }
}
