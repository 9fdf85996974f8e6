/*
 * Sets out the refinery on two plots of the plan, one for the plant and one for the tanks, and
 * plants bushes below it. Place gives each plot the shared field, and positions are then local to
 * that plot; the bushes alone use map coordinates. ChimneyTop and FlareTop are worked out from the
 * plan on each call and need no earlier call to Place.
 */
namespace Quarnby.Content;

/// <summary>The refinery as it stands behind its terminals.</summary>
internal static class Refinery
{
    private static readonly Color Cream = Color.Hex("#EDE6D6"),
        White = Color.Hex("#F2EEE4"),
        Sand = Color.Hex("#D9C7A0"),
        Teal = Color.Hex("#6FA0A0");

    /// <summary>
    /// Right and ahead in the plant's plot. The models and the tops both read these, so a top
    /// follows when its model is moved.
    /// </summary>
    private static readonly Vector2 Chimney = new(36, -14),
        Flare = new(-45, -22);

    public static Vector3 ChimneyTop => Above(Chimney, RefineryModels.ChimneyHeight);
    public static Vector3 FlareTop => Above(Flare, RefineryModels.FlareHeight);

    /// <summary>
    /// The plot gets null for its field: it is made for PointAt alone and must not be used to add
    /// props.
    /// </summary>
    private static Vector3 Above(Vector2 at, float height) =>
        new Plot(null!, WorldMap.Plan.PlaceOf("refinery_plant")).PointAt(at.X, at.Y, height);

    public static void Place(PropField field)
    {
        PlacePlant(new(field, WorldMap.Plan.PlaceOf("refinery_plant")));
        PlaceTanks(new(field, WorldMap.Plan.PlaceOf("refinery_tanks")));
        PlantBank(field);
    }

    /// <summary>Its front looks south, to the terminals.</summary>
    private static void PlacePlant(Plot plot)
    {
        AddColumns(plot, RefineryModels.Columns, RefineryModels.ColumnLamps, -12, -4);
        AddColumns(plot, RefineryModels.SmallColumns, RefineryModels.SmallColumnLamps, 18, -2);
        plot.Add(RefineryModels.Chimney, Chimney.X, Chimney.Y);
        plot.Add(RefineryModels.Flare, Flare.X, Flare.Y);
        AddColumns(plot, RefineryModels.SmallColumns, RefineryModels.SmallColumnLamps, -40, 6, turn: 90);
        // A rack is 12 m long and they stand 12 m apart, so the seven make one run of pipes from
        // -42 to 42.
        for (var i = 0; i < 7; i++)
            plot.Add(RefineryModels.PipeRack, -36 + (i * 12), 17);
        foreach (var x in (float[])[-28, -17, -6])
            plot.Add(TankModels.Small, x, -20, paint: x < -20 ? Teal : Cream);
        plot.Add(TankModels.Sphere, 10, -20);
        plot.Add(TankModels.Sphere, 43, 8);
        foreach (var (x, z) in ((float, float)[])[(-31, 14.2f), (-9, 14.2f), (17.5f, 14.2f), (38, 14.2f), (-22, -12.5f), (24, -14)])
            plot.Add(RefineryModels.Floodlights, x, z);
    }

    private static void AddColumns(Plot plot, Prop columns, IEnumerable<Vector3> lamps, float right, float ahead, float turn = 0)
    {
        plot.Add(columns, right, ahead, turn);
        foreach (var lamp in lamps)
        {
            // Lamps are given in the axes of the columns, so their offset has to turn with the
            // model before it is added to its place. Without this the lamps of the set turned by
            // 90 would miss its platforms.
            var at = Vector3.Transform(lamp, Maths.Yaw(turn));
            plot.Add(RefineryModels.PlatformLamp, right + at.X, ahead + at.Z, turn, above: at.Y);
        }
    }

    /// <summary>Between the refinery and the lower street to the port.</summary>
    private static void PlantBank(PropField field)
    {
        const float foot = 597.5f;
        for (var x = 562f; x < 750; x += 7)
        {
            var at = new Vector2(x + (4 * Patches.Dice((int)x, 0, 87)), foot - (3 * Patches.Dice((int)x, 1, 87)));
            // x rises by 7, an odd number, so the two kinds of bush alternate: 562 takes the
            // first, 569 the second. A spot that isn't free stays empty.
            if (OpenLand.IsFree(at, 1.5f))
                field.Add(PlantProps.Bushes[(int)x % 2], Land.RootedIn(at.X, at.Y), x * 40);
        }
    }

    private static void PlaceTanks(Plot plot)
    {
        foreach (
            var (x, z, prop, paint) in ((float, float, Prop, Color)[])
                [
                    (-30, -14, TankModels.Wide, White),
                    (-4, -15, TankModels.Wide, Cream),
                    (22, -14, TankModels.Wide, White),
                    (-32, 9, TankModels.Tall, Cream),
                    (-14, 8, TankModels.Tall, Sand),
                    (4, 8, TankModels.Tall, White),
                    (20, 8, TankModels.Tall, Cream),
                    (36, 4, TankModels.Small, Teal),
                    (36, 14, TankModels.Small, Sand),
                ]
        )
            plot.Add(prop, x, z, x * 17, paint);
        for (var i = 0; i < 6; i++)
            plot.Add(RefineryModels.PipeRack, -30 + (i * 12), 21);
    }
}
