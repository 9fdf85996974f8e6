/*
 * Furnishes a depot, a stock yard and a block of flats, and puts people in the depot and at the
 * block. The attributes tie each method to the id of a place, and the methods share no state.
 * Positions are given to the right and ahead in the plot's own directions, so a lot can be moved
 * or turned in the plan without a change here.
 */
namespace Quarnby.Content;

/// <summary>The lots on which the player has no business: stock yards behind the base, and one more block in the town.</summary>
internal static class BackLots
{
    [DressesPlace("base_spare")]
    private static void DressDepot(Plot plot)
    {
        plot.Add(TradeYardModels.OpenShed, -15, -10);
        plot.Scatter(GoodsProps.Pipes, null, (-15, -11), (-3.5f, -12), (-3.5f, -8.4f));
        Color[] paints = [Palette.Orange.Color, Palette.Teal.Color, Palette.White.Color];
        // One lorry per paint, 4.4 apart: at 5, 9.4 and 13.8. Another colour in the array adds
        // another lorry to the row.
        for (var i = 0; i < paints.Length; i++)
            plot.Add(ParkedCars.Lorry, 5 + (i * 4.4f), -9.5f, 0, paints[i]);
        // The step is the length of one piece, so the pieces join end to end and their number
        // follows from that length.
        for (var x = -24f; x <= 24; x += CountryProps.FenceLength)
            plot.Add(CountryProps.RailFence, x, -16.4f);
        // The sides end before z = 6 and no row closes that end, which leaves the lot open there.
        foreach (var side in (float[])[-25.4f, 25.4f])
            for (var z = -14.4f; z < 6; z += CountryProps.FenceLength)
                plot.Add(CountryProps.RailFence, side, z, 90);
        // The office with its bench, and opposite the fuel behind cones.
        plot.Add(TradeYardModels.Cabin, 21.5f, 0, -90, Palette.Teal.Color);
        plot.Add(StreetProps.Bench, 19.2f, 5.4f, -90);
        plot.Add(TownModels.Flag, 22.4f, 6.4f, 0, Palette.Orange.Color);
        plot.Add(TradeYardModels.FuelTank, -21.5f, 2, 90);
        plot.Scatter(GoodsProps.Drums, Palette.Teal.Color, (-22.4f, 6.6f), (-20.6f, 6.8f));
        // Evenly around the tank's z of 2, each 2.6 from the next, and 2.9 from the tank towards
        // the middle of the lot.
        plot.Scatter(WorkModels.Cone, null, (-18.6f, -0.6f), (-18.6f, 2), (-18.6f, 4.6f));
        plot.Add(GoodsProps.Forklift, -9, -3.4f, 20);
        plot.Scatter(WorkModels.Pallets, null, (-11.6f, -4.4f), (-17.4f, -4.6f));
        plot.Scatter(WorkModels.CableDrum, null, (1, -4.4f), (2.8f, -3.8f));
        plot.Add(StreetProps.YardLamp, 23.6f, 10.6f, -110);
        plot.Add(StreetProps.YardLamp, -24, -6, 90);
        plot.Add(StreetProps.YardLamp, 1, 14, 0);
        // Outside the fence, 2.6 behind its back row at -16.4.
        plot.Scatter(PlantProps.Poplar, null, (-24, -19), (0, -19), (24, -19));
    }

    /// <summary>
    /// The porter goes 12.4 from left to right in front of the goods. Keep that line clear when
    /// adding things: Bystander turns round at whatever blocks the way, as if it had arrived.
    /// </summary>
    [PeoplesPlace("base_spare")]
    private static Haunt[] Storemen(Place place) =>
        [
            Haunts.Porter(place, Townsfolk.Driller, -11, -0.8f, 1.4f, -0.6f),
            .. Haunts.Pair(place, Townsfolk.Engineer, Townsfolk.Man, 17.6f, 1.4f, 70),
        ];

    /// <summary>The far end belongs to the <see cref="CraneYard"/>.</summary>
    [DressesPlace("base_spare_2")]
    private static void DressStockYard(Plot plot)
    {
        plot.Scatter(TankModels.Small, Palette.White.Color, (-90, -5), (-79, -5));
        plot.Scatter(GoodsProps.Pipes, null, (-62, -8), (-62, -4), (-53, -8), (-53, -4), (-44, -8), (-57, 4), (52, -8), (61, -8));
        plot.Add(TradeYardModels.OpenShed, -22, -6);
        plot.Scatter(WorkModels.Crates, null, (-26, -7), (-22, -7.5f), (-11, 2), (40, 3));
        plot.Add(GoodsProps.Forklift, -16, 3, 70);
        plot.Add(ParkedCars.Tanker, -72, 5, 88, Palette.Red.Color);
        plot.Add(TradeYardModels.Cabin, -2, -8, 0, Palette.Yellow.Color);
        // Five stacks, 5 apart, alternately one and two high. Port.Stack is handed a point from
        // PointAt and a full heading, so the plot's own heading is added here, which the calls of
        // plot.Add don't need.
        foreach (var (right, high) in ((float, int)[])[(14, 1), (19, 2), (24, 1), (29, 2), (34, 1)])
            Port.Stack(plot.Field, plot.PointAt(right, -4), plot.Place.Heading + 90, high);
        plot.Scatter(WorkModels.CableDrum, null, (50, 1), (52.6f, 2), (55, 0.4f));
        plot.Scatter(GoodsProps.Drums, Palette.Red.Color, (68, -8), (69.8f, -7.6f), (68.6f, -6), (-36, 3), (-34.2f, 3.5f));
        plot.Scatter(StreetProps.YardLamp, null, (-68, -11), (-8, -11), (44, -11));
    }

    [DressesPlace("apartments_b2")]
    private static void DressBlock(Plot plot)
    {
        // The index needs a second model in BlockModels.All. The hex colour sets this block's
        // paint apart from the palette.
        plot.Add(BlockModels.All[1], 9, -4.5f, 0, Color.Hex("#E2C27F"));
        plot.Add(TownProps.Playground, -19, -4);
        plot.Add(TownProps.Kiosk, -25, 8, 0, Palette.Red.Color);
        plot.Add(ParkedCars.Hatchback, 19, 8, 90, Palette.Teal.Color);
        plot.Add(ParkedCars.Estate, 25, 8, 90, Palette.White.Color);
        foreach (var right in (float[])[-20, -14])
            plot.Add(StreetProps.Bench, right, 2.5f, 180);
        // The second bed has the same 9 to the right as the block, 10 ahead of the block's own
        // position.
        foreach (var right in (float[])[-4, 9])
            plot.Add(ApartmentYardModels.FlowerBed, right, 5.5f);
        plot.Scatter(PlantProps.StreetTrees[0], null, (-26, -9), (-12, -9.5f), (-26.5f, 1));
    }

    /// <summary>
    /// A turn of 80 puts the second almost beside the first in the lot's directions: about 1.13
    /// sideways and 0.2 ahead.
    /// </summary>
    [PeoplesPlace("apartments_b2")]
    private static Haunt[] Neighbours(Place place) => [.. Haunts.Pair(place, Townsfolk.OldMan, Townsfolk.Woman, -12, 6, 80)];
}
