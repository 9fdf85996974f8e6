/*
 * Dresses four places of the refinery, intake, loading, hub and gate, with props, markings and
 * signs, and says who is found there. The methods are tied to a place by the id in their
 * attribute, one for things and one for people. Working equipment takes its position from the
 * constants of RefinerySite through the static using, while decoration has its own numbers. AddBay
 * gives the places other than the gate the same lanes, racks and roof, so a change in it shows in
 * all three.
 */
using static Quarnby.Content.RefinerySite;

namespace Quarnby.Content;

/// <summary>What and who stands in the refinery's yard. What works there is in <see cref="RefinerySite"/>.</summary>
internal static class RefineryYard
{
    /// <summary>The pipe rack runs behind all three places.</summary>
    public const float RackAhead = -11;

    /// <summary>
    /// The roof's posts stand 3.9 m behind the middle of the lane, clear of its rear line at 2.2 m,
    /// and the roof reaches forward from there.
    /// </summary>
    private const float RoofAhead = LaneAhead - 3.9f;

    [DressesPlace("refinery_intake")]
    private static void Intake(Plot plot)
    {
        Set(plot, RefineryYardModels.CrudeTank, CrudeTank);
        Set(plot, RefineryYardModels.Manifold, Manifold);
        Set(plot, RefineryYardModels.Funnel, CrudeFunnel);
        AddBay(plot, lanes: 3, racks: 2, Manifold.X, "refinery_sign_intake");
        plot.Add(RefineryYardModels.PipeBridge, -15.5f, RackAhead + 1);
        plot.Add(WorkModels.Pallets, 11.5f, 3, 12);
        plot.Add(GoodsProps.Drums, 11.2f, -0.5f, 20);
        plot.Add(WorkModels.Gas, -10, -4);
        plot.Add(WorkModels.OilOnPaving, CrudeFunnel.X + 1.2f, CrudeFunnel.Z + 1.3f, 40, above: 0.035f);
    }

    [DressesPlace("refinery_loading")]
    private static void Loading(Plot plot)
    {
        // One plinth per recipe, so a new recipe gets its stand here, while the counts of lanes
        // and racks below are fixed numbers and do not follow.
        for (var i = 0; i < RefineryRecipes.Make().Length; i++)
            Set(plot, RefineryLineModels.Plinth, LineAt(i) + LineTank);
        AddBay(plot, lanes: 6, racks: 5, LineAt(2).X, "refinery_sign_loading");
        foreach (var x in (ReadOnlySpan<float>)[-15, 15])
            plot.Add(StreetProps.YardLamp, x, 3);
        plot.Add(GoodsProps.Forklift, 24.6f, 3, 200);
        plot.Add(WorkModels.Pallets, 5, -5, 85);
        plot.Scatter(GoodsProps.Drums, Palette.Orange.Color, (-24.6f, -3.4f), (-24.4f, -1.4f));
        plot.Add(WorkModels.Gas, -24.6f, 2, 90);
    }

    [DressesPlace("refinery_hub")]
    private static void Hub(Plot plot)
    {
        Set(plot, RefineryHubModels.Cradle, HubTank);
        Set(plot, RefineryYardModels.Funnel, HubFunnel);
        Set(plot, RefineryHubModels.Lever, Selector);
        Set(plot, RefineryHubModels.Reel, Reel);
        AddBay(plot, lanes: 4, racks: 3, Reel.X - 1, "refinery_hub_title");
        plot.Add(ParkedCars.Tanker, -15.4f, 1, 2, Palette.White.Color);
        plot.Add(WorkModels.Cone, -6.5f, 9.4f);
    }

    [DressesPlace("refinery_gate")]
    private static void Gate(Plot plot)
    {
        Set(plot, RefineryYardModels.Desk, Desk);
        Set(plot, RefineryYardModels.Counter, Counter);
        Set(plot, RefineryYardModels.PosterBoard, Poster);
        plot.Add(YardOrnaments.GoldenPump, -15, 10, 20);
        // The cars stand at 9, 15 and 18, spread about the middle of the markings at 13.5, which
        // leaves the place at 12 empty.
        plot.Put(YardMarkings.FourBays, 13.5f, -6.4f);
        plot.Add(ParkedCars.Estate, 9, -6.4f, 2, Palette.Blue.Color);
        plot.Add(ParkedCars.Hatchback, 15, -6.2f, 178, Palette.Red.Color);
        plot.Add(ParkedCars.Van, 18, -6.6f, -2, Palette.White.Color);
        plot.Add(ApartmentYardModels.FlowerBed, -3.4f, -3.9f);
        foreach (var z in (float[])[-13.4f, -9.4f, -5.4f, -1.4f, 2.6f])
            plot.Add(StreetProps.Hedge, -19.2f, z, 90);
        foreach (var x in (float[])[-16.6f, -12.6f, 10, 14])
            plot.Add(StreetProps.Hedge, x, -15.2f);
        plot.Add(StreetProps.YardLamp, -18.4f, 5.6f, 90);
    }

    [PeoplesPlace("refinery_intake")]
    private static Haunt[] AtIntake(Place place) => [Haunts.Worker(place, Townsfolk.Roughneck, 4, 7.4f, -30)];

    [PeoplesPlace("refinery_loading")]
    private static Haunt[] AtLines(Place place) =>
        [
            .. Haunts.Pair(place, Townsfolk.Engineer, Townsfolk.Driller, -5.6f, 2.5f, 80),
            Haunts.Porter(place, Townsfolk.Roughneck, 5, -3, 5, 8),
        ];

    [PeoplesPlace("refinery_hub")]
    private static Haunt[] AtHub(Place place) => [Haunts.Worker(place, Townsfolk.Driller, -12.6f, 4.5f, 60)];

    [PeoplesPlace("refinery_gate")]
    private static Haunt[] Seller(Place place) => [Haunts.Worker(place, Townsfolk.Engineer, Counter.X, Counter.Z - 0.8f, 0)];

    /// <summary>
    /// Drops the height and gives no turn. The crude tank works out its pipes from site positions,
    /// so they fit while it stands unturned.
    /// </summary>
    private static void Set(Plot plot, Prop prop, Vector3 at) => plot.Add(prop, at.X, at.Z);

    /// <summary>A painted lane with a named roof over it, and the rack at the back.</summary>
    private static void AddBay(Plot plot, int lanes, int racks, float roofRight, string nameKey)
    {
        // Centres the row on the place: 3 lanes stand at -8, 0 and 8, and 4 at -12, -4, 4 and 12.
        // Dividing by 2f keeps the half step for even counts. The step equals the 8 m of one lane
        // model, so the painted lines join.
        for (var i = 0; i < lanes; i++)
            plot.Add(RefineryYardModels.Lane, (i - ((lanes - 1) / 2f)) * 8, LaneAhead);
        for (var i = 0; i < racks; i++)
            plot.Add(RefineryModels.PipeRack, (i - ((racks - 1) / 2f)) * 12, RackAhead);
        plot.Add(RefineryYardModels.Roof, roofRight, RoofAhead);
        plot.Write(RefineryYardModels.RoofSign(nameKey, new(roofRight, 0, RoofAhead)));
    }
}
