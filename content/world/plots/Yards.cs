/*
 * Sets loose things and parked vehicles around known places. Furnish picks a method by the place's
 * id, or by its kind for fuel stations, and leaves other places as they are. Most things are
 * placed with plot.Add in the plot's own directions, right and ahead, with a turn in degrees.
 * OnLand instead takes coordinates of the world and the height of the ground there, for things
 * that lie outside a yard.
 */
namespace Quarnby.Content;

/// <summary>The things that people leave standing in their yards, away from the ways of trucks.</summary>
internal static class Yards
{
    private static readonly Color Rust = Color.Hex("#7E4C36"),
        Faded = Color.Hex("#A9BDB8"),
        Teal = Palette.Teal.Color,
        White = Palette.White.Color,
        Yellow = Palette.Yellow.Color;
    /// <summary>
    /// One prop serves for many vehicles: the colour is given when it is placed, not here.
    /// </summary>
    private static readonly Prop Estate = Parked(CityCarModel.Estate),
        Saloon = Parked(CityCarModel.Saloon),
        Van = Parked(CityCarModel.Van);

    /// <summary>It has stood on bricks for years.</summary>
    private static readonly Prop Wreck = new(CityCarModel.Estate.Body, CityCarModel.Estate.Solids);

    /// <summary>
    /// Ids are compared first, so a place with an id of its own in this list gets only that
    /// furniture, even if its kind is \"fuel\".
    /// </summary>
    public static void Furnish(Plot plot)
    {
        switch (plot.Place.Id)
        {
            case "home_yard":
                FurnishHome(plot);
                break;
            case "rig_first":
                FurnishRig(plot);
                break;
            case "refinery_sale":
                FurnishTerminal(plot);
                break;
            case "garage":
                FurnishGarage(plot);
                break;
            case "port_office":
                FurnishPort(plot);
                break;
            case "city_hall":
                plot.Add(Saloon, -24, 4.5f, 180, Teal);
                plot.Add(Estate, -20.6f, 4.6f, 180, White);
                break;
            default:
                if (plot.Place.Kind == "fuel")
                    FurnishFuelStation(plot);
                break;
        }
    }

    /// <summary>
    /// Mixes both ways of placing. What goes through plot.Add moves with the yard, while the wreck
    /// and the things around it have fixed coordinates in the world and would stay behind.
    /// </summary>
    private static void FurnishHome(Plot plot)
    {
        plot.Add(WorkModels.Workbench, -13, -5.4f, 4);
        plot.Add(WorkModels.Crates, -17, -6, 20);
        plot.Add(WorkModels.Wheelbarrow, 11.5f, -6, 130);
        plot.Add(WorkModels.Tyres, -9.4f, -7.5f, 40);
        // Two hedges on each side; the stretch between x = -13 and 13 stays open.
        foreach (var x in (float[])[-17, -13, 13, 17])
            plot.Add(StreetProps.Hedge, x, 13.4f);
        // Between the house and the road, where new players look first.
        OnLand(plot.Field, Wreck, 1353.5f, 309.5f, 62, Rust, -0.12f);
        // The pallets share the wreck's heading of 62 and lie near its two ends. Sunk by 0.38, a
        // pile of 0.58 shows only its top 0.2, which is little more than one pallet. Adjust this
        // together with the wreck's own -0.12.
        foreach (var (x, z) in ((float, float)[])[(1352.4f, 308.9f), (1354.8f, 310.2f)])
            OnLand(plot.Field, WorkModels.Pallets, x, z, 62, null, -0.38f);
        OnLand(plot.Field, WorkModels.Tyres, 1357.4f, 311.6f, 15);
        OnLand(plot.Field, WorkModels.CableDrum, 1344.5f, 318.6f, 30);
    }

    /// <summary>
    /// Things stand along the edges of the yard, mostly 9 or more from its middle on one axis.
    /// </summary>
    private static void FurnishRig(Plot plot)
    {
        plot.Add(WorkModels.Pallets, 14.6f, 13.4f, 12);
        plot.Add(WorkModels.Crates, 16.6f, 11, 95);
        plot.Add(WorkModels.CableDrum, 17.5f, 14.2f, 60);
        plot.Add(WorkModels.Tyres, 15.5f, -11, 25);
        plot.Add(WorkModels.Workbench, -9, 9.2f, 96);
        plot.Add(WorkModels.Gas, -12.6f, 8.2f, 6);
        plot.Add(WorkModels.SandHeap, 18, -14.5f, 30);
        plot.Add(WorkModels.Wheelbarrow, 15.4f, -13.2f, 60);
        plot.Add(Estate, -17.5f, 9, 96, Faded);
        foreach (var (x, z) in ((float, float)[])[(4.2f, 4.4f), (-1.8f, 3.2f), (10.6f, 5)])
            plot.Add(WorkModels.OilStain, x, z, x * 50, above: 0.02f);
    }

    private static void FurnishTerminal(Plot plot)
    {
        plot.Add(Van, 14.2f, 4.5f, 178, White);
        plot.Add(WorkModels.Pallets, 14.8f, -8.2f, 5);
        plot.Add(WorkModels.Crates, -14.8f, -8.6f, 90);
        plot.Add(WorkModels.CableDrum, -14.6f, -4.8f, 20);
        plot.Add(WorkModels.Gas, -14.8f, 0, 90);
        // Three cones in a row, 2.5 apart.
        foreach (var z in (float[])[8.5f, 11, 13.5f])
            plot.Add(WorkModels.Cone, -8.4f, z);
        foreach (var (x, z) in ((float, float)[])[(1.4f, 3.5f), (-2.2f, 1.5f)])
            plot.Add(WorkModels.OilStain, x, z, z * 40, above: 0.035f);
    }

    private static void FurnishGarage(Plot plot)
    {
        // The tyres and crates stand far out on either side, about 35 from the middle.
        plot.Add(WorkModels.Tyres, 35.6f, 4.5f, 10);
        plot.Add(WorkModels.Crates, -35.4f, 5, 90);
        foreach (var x in (float[])[-21, -4, 16])
            plot.Add(WorkModels.OilStain, x, 5, x * 9, above: 0.035f);
    }

    private static void FurnishPort(Plot plot)
    {
        plot.Add(Van, 9.5f, -1.5f, 90, Yellow);
        plot.Add(WorkModels.Pallets, -13.4f, 7.6f, 8);
        // The same prop twice, 3 apart. The turn of 84 instead of 90 keeps them from looking like
        // copies.
        plot.Add(WorkModels.Crates, -14, 4.6f, 90);
        plot.Add(WorkModels.Crates, -14, 1.6f, 84);
        plot.Add(WorkModels.CableDrum, 13.5f, -5, 70);
    }

    /// <summary>
    /// Serves each place of this kind, whatever its depth, so the furniture is placed from the rear
    /// edge and not from the middle.
    /// </summary>
    private static void FurnishFuelStation(Plot plot)
    {
        var wall = -(plot.Place.Depth / 2) + 8.2f;
        plot.Add(WorkModels.Gas, 5.2f, wall + 0.3f);
        plot.Add(WorkModels.Tyres, 8.6f, wall - 2, 20);
        plot.Add(WorkModels.Crates, -9, wall - 4.4f, 3);
        plot.Add(Saloon, 13.6f, wall - 3, 4, Yellow);
        foreach (var (x, z) in ((float, float)[])[(-3.5f, 8.4f), (4.2f, -0.6f)])
            plot.Add(WorkModels.OilStain, x, z, z * 30, above: 0.035f);
    }

    /// <summary>
    /// `above` is added to the height of the ground, so a negative value sinks the thing into it.
    /// Without paint the prop gets null for its colour.
    /// </summary>
    private static void OnLand(PropField field, Prop prop, float x, float z, float heading, Color? paint = null, float above = 0) =>
        field.Add(prop, Land.On(x, z) + new Vector3(0, above, 0), heading, paint);

    /// <summary>
    /// Takes the whole model, where the wreck takes only the body. The solids are the vehicle's own
    /// in both cases.
    /// </summary>
    private static Prop Parked(VehicleModel model) => new(model.Whole, model.Solids);
}
