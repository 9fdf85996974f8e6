/*
 * Sets up the player's own warehouse yard under one place id. Build adds the loading bay, marked
 * on the map, and the counter with its terminal; Dress puts the shed, the hut and the yard's other
 * models around them; People adds the townsfolk.
 */
using static Quarnby.Content.WarehouseModels;

namespace Quarnby.Content;

/// <summary>The player's own warehouse: an open yard from the first day. The left half of the lot is kept for the hall.</summary>
internal static class WarehouseYard
{
    private const string Id = "slot_warehouse";

    /// <summary>
    /// Shared by Build and Dress, so that triggers and models stay together when one of these
    /// points is moved.
    /// </summary>
    private static readonly Vector3 BayAt = new(13, 0, 10),
        ShedAt = new(13, 0, 0.5f),
        HutAt = new(29, 0, 2);

    [BuildsPlace(Id)]
    private static void Build(Node site, Place place)
    {
        LoadingBay.AddTo(site, BayAt).Node.OnMap(MapPOIType.Warehouse);
        StorekeepersCounter.AddTo(site, HutAt).Add<ResourceWarehouseTerminal>();
    }

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        // The flat layers differ in height so that they do not flicker through each other: slabs
        // at 0.02, paint at 0.03, oil at 0.035. Shifted by 3, the slabs reach from x 0 to 32 and
        // still hold the bay, which lies from 2 to 24.
        plot.Add(Apron, BayAt.X + 3, BayAt.Z, above: 0.02f);
        plot.Add(BayMarkings, BayAt.X, BayAt.Z, above: 0.03f);
        plot.Add(Shed, ShedAt.X, ShedAt.Z);
        plot.Add(HutNamed("poi_warehouse"), HutAt.X, HutAt.Z);
        plot.Add(BayBoard, -0.4f, 4.6f);
        // Stands on the shed's floor, hence the lift by 0.2, which equals DockHeight; the crates
        // below are lifted for the same reason.
        plot.Add(Forklift, 5.2f, 1.4f, 70, above: 0.2f);
        plot.Add(WorkModels.Crates, 21.8f, 2, 4, above: 0.2f);
        plot.Add(WorkModels.Pallets, 26, -3, 8);
        plot.Add(WorkModels.Pallets, 28.2f, -3.6f, -5);
        plot.Add(WorkModels.CableDrum, 31, -3.4f, 40);
        plot.Add(WorkModels.Crates, 0, 0.6f, 86);
        plot.Add(WorkModels.OilOnPaving, 9, 10.6f, 40, above: 0.035f);
        plot.Add(StreetProps.Bin, 25.6f, 3.6f);
        plot.Add(StreetProps.YardLamp, 1.2f, 3.4f);
        plot.Add(StreetProps.YardLamp, 25.2f, 2.2f);
        plot.Add(TownModels.Flag, 32.4f, 4.6f, 0, Palette.Teal.Color);
        foreach (var z in (float[])[-14, -10, -6, -2])
            plot.Add(StreetProps.Hedge, 33.4f, z, 90);
    }

    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Porter(place, Townsfolk.Driller, 22, 5.1f, 4, 5.1f),
            .. Haunts.Pair(place, Townsfolk.Engineer, Townsfolk.OldMan, 26.4f, 5.2f, 80),
        ];
}
