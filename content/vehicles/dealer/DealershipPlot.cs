/*
 * Furnishes the dealership's plot through three methods marked with DressesPlace and one marked
 * with PeoplesPlace, bound to the same Id and not calling each other. They lay out the show room
 * with its edging, the vehicles with their price stands, and the smaller yard things. Most
 * positions are fixed numbers on the plot, but the stage and the price stands are placed by
 * Dealership, so they follow whatever it keeps on the yard.
 */
using static Quarnby.Content.DealerYardModels;

namespace Quarnby.Content;

/// <summary>The show room and its yard. Along the street the ground is free: there bought vehicles and trailers wait, and lorries turn.</summary>
internal static class DealershipPlot
{
    private const string Id = "dealership";
    /// <summary>
    /// Shared by the pennants, the post and the lamps on the left side, so that they stay in one
    /// line when it moves.
    /// </summary>
    private const float BehindLorries = -7;

    /// <summary>Behind the lorries, for whoever has less money.</summary>
    private static readonly (Prop Vehicle, Color Paint)[] Stock =
    [
        (ParkedCars.Whole(PickupModel.Vehicle), Palette.Blue.Color),
        (ParkedCars.Whole(JeepModel.Vehicle), Color.Hex("#5C7048")),
        (ParkedCars.Whole(ClassicPickupModel.Vehicle), Palette.Red.Color),
    ];

    [DressesPlace(Id)]
    private static void Build(Plot plot)
    {
        plot.Add(TownModels.ShowRoom, 10, -9.5f);
        Color[] cloths = [Palette.Teal.Color, Palette.Red.Color, Palette.Yellow.Color];
        foreach (var (i, x) in ((float[])[-38, -33, -28, 30, 35, 40]).Index())
            plot.Add(TownModels.Flag, x, -17, 0, cloths[i % 3]);
        // Nine hedges from x = -42 to -10. The rest of the front stays open for driving in.
        for (var x = -42f; x < -8; x += 4)
            plot.Add(StreetProps.Hedge, x, -18.6f);
        // Two hedges a side, at z = -16 and -12, since -8 itself no longer passes the test.
        foreach (var side in (float[])[-43.4f, 43.4f])
            for (var z = -16f; z < -8; z += 4)
                plot.Add(StreetProps.Hedge, side, z, 90);
    }

    [DressesPlace(Id)]
    private static void ShowVehicles(Plot plot)
    {
        plot.Add(Stage, Dealership.StageAt.X, Dealership.StageAt.Z);
        foreach (var vehicle in Dealership.OnYard)
        {
            var (at, turn) = Dealership.PriceSpotOf(vehicle);
            plot.Add(PriceStand, at.X, at.Z, turn);
        }
        // Nine cars from x = -40.4 to -10.8, each turned by -3 to 3 degrees so that the row looks
        // parked by hand: the first five get -3, 2, 0, -2 and 3. The paint index runs 0, 2, 1
        // against the vehicle's 0, 1, 2, so the jeep takes the red and the classic pickup the
        // green. Both indexes count on Stock having three entries.
        for (var i = 0; i < 9; i++)
            plot.Add(Stock[i % 3].Vehicle, -40.4f + (i * 3.7f), -12.4f, ((i * 5) % 7) - 3, Stock[i * 2 % 3].Paint);
    }

    /// <summary>Whoever comes by the street drives in anywhere along the front, and tractors turn to take their trailer, so nothing stands there.</summary>
    [DressesPlace(Id)]
    private static void Decorate(Plot plot)
    {
        foreach (var x in (float[])[-43, -32, -21])
            plot.Add(Pennants, x, BehindLorries);
        plot.Add(Post, -10, BehindLorries);
        plot.Add(Pennants, 30, -11);
        plot.Add(Post, 41, -11);
        foreach (var x in (float[])[-37, -26.4f, -15.8f, 33])
            plot.Add(StreetProps.YardLamp, x, x < 0 ? BehindLorries : -10.4f);
        plot.Add(Pylon, 42.7f, 14.5f, 90);
        plot.Put(DeliveryBay, -25, 16);
        plot.Put(YardMarkings.Arrow, 3.4f, 14);
        plot.Put(YardMarkings.Arrow, -3, 14, 180);
        plot.Put(YardMarkings.SkidMarks, 20, 9, 80);
        plot.Put(YardMarkings.KeepClear, 8, -0.8f);
        plot.Add(ApartmentYardModels.FlowerBed, 0.4f, -1.4f);
        plot.Add(ApartmentYardModels.FlowerBed, 17, -1.4f);
    }

    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            .. Haunts.Pair(place, Townsfolk.Clerk, Townsfolk.Girl, 2, 0.5f, 70),
            .. Haunts.Pair(place, Townsfolk.Man, Townsfolk.Boss, -20.6f, 7, 80),
        ];
}
