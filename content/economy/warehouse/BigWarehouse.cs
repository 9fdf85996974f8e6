/*
 * Sets up the port warehouse in three steps that share one place id. Build adds what works: the
 * loading bay with its map mark, and the counter with the rent terminal. Dress adds the models
 * around them, and People the townsfolk.
 */
using static Quarnby.Content.WarehouseModels;

namespace Quarnby.Content;

/// <summary>The big warehouse at the port: a second bay to the same stock, and the hut where sections are rented.</summary>
internal static class BigWarehouse
{
    private const string Id = "big_warehouse";

    /// <summary>
    /// Read by both Build and Dress, so that the trigger of the bay lies on its paint and the
    /// counter lies before the hut's window. Move things here, not in one of the two methods.
    /// </summary>
    private static readonly Vector3 BayAt = new(0, 0, 12),
        HutAt = new(39, 0, 7);

    private static readonly Prop GateLane = YardMarkings.Make(
        "gate's lane",
        static kit =>
        {
            // Two strokes, 2.2 to either side of the middle; placed at z 9.6 they run from 5.6 to
            // 14.1.
            foreach (var x in (ReadOnlySpan<float>)[-2.2f, 2.2f])
                YardMarkings.Stroke(kit, Palette.White, 0.14f, new(x, -4), new(x, 4.5f));
        }
    );

    [BuildsPlace(Id)]
    private static void Build(Node site, Place place)
    {
        LoadingBay.AddTo(site, BayAt).Node.OnMap(MapPOIType.Warehouse);
        StorekeepersCounter.AddTo(site, HutAt).Add<WarehouseRentTerminal>();
    }

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        plot.Add(StorageModels.Warehouse, 0, -5);
        plot.Add(NameBoard, -2.5f, 5.65f, above: 6.65f);
        plot.Add(BayMarkings, BayAt.X, BayAt.Z, above: 0.03f);
        plot.Add(BayBoard, 15, 7);
        plot.Add(HutNamed("wh_rent_title"), HutAt.X, HutAt.Z);
        plot.Add(Forklift, -20, 8, 20);
        plot.Add(WorkModels.Crates, -25, 7.4f, 3);
        plot.Add(WorkModels.Pallets, -34.4f, 6.6f, -6);
        plot.Add(WorkModels.Crates, 25, 7.2f, -8);
        plot.Add(StreetProps.Bench, 34.6f, 6.2f);
        plot.Add(StreetProps.YardLamp, -38, 6);
        // The bay's paint ends near x = ±11, and the nearest lanes have their inner strokes at
        // ±17.8, so the two do not cross.
        foreach (var x in (float[])[-30, -20, 20, 30])
            plot.Put(GateLane, x, 9.6f);
        // Backed up to their gates.
        plot.Add(ParkedCars.Lorry, -30, 10.4f, 1, Palette.Teal.Color);
        plot.Add(ParkedCars.Lorry, 30, 10.6f, -1, Palette.Red.Color);
    }

    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Porter(place, Townsfolk.Roughneck, -10, 7.4f, -18, 7.4f),
            Haunts.Worker(place, Townsfolk.Driller, 10, 7.3f, -20),
            .. Haunts.Pair(place, Townsfolk.Clerk, Townsfolk.Woman, 35.2f, 9.6f, 70),
        ];
}
