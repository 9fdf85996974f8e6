namespace Quarnby.Content;

/// <summary>Roof, shop and yard of every fuel station.</summary>
internal static class FuelStationPlot
{
    /// <summary>The roof stands near the road, so that a lorry halts under it or beside it.</summary>
    [DressesPlace("fuel")]
    private static void Build(Plot plot)
    {
        plot.Add(FuelStationModels.Roof, 0, 4);
        plot.Add(FuelStationModels.Shop, 0, -(plot.Place.Depth / 2) + 4.5f, paint: Palette.White.Color);
        plot.Add(FuelStationModels.PriceBoard, (plot.Place.Width / 2) - 3, (plot.Place.Depth / 2) - 2, 90);
        plot.Add(StreetProps.Bin, -7.4f, -(plot.Place.Depth / 2) + 9);
        plot.Add(TankModels.Small, -(plot.Place.Width / 2) + 5, -(plot.Place.Depth / 2) + 5, paint: Palette.White.Color);
    }

    [DressesPlace("fuel")]
    private static void Furnish(Plot plot)
    {
        var wall = -(plot.Place.Depth / 2) + 8.2f;
        plot.Add(WorkModels.Gas, 5.2f, wall + 0.3f);
        plot.Add(WorkModels.Tyres, 8.6f, wall - 2, 20);
        plot.Add(WorkModels.Crates, -9, wall - 4.4f, 3);
        plot.Add(ParkedCars.Saloon, 13.6f, wall - 3, 4, Palette.Yellow.Color);
        foreach (var (x, z) in ((float, float)[])[(-3.5f, 8.4f), (4.2f, -0.6f)])
            plot.Add(WorkModels.OilStain, x, z, z * 30, above: 0.035f);
    }

    /// <summary>Only at the back, where nobody drives.</summary>
    [DressesPlace("fuel")]
    private static void Plant(Plot plot)
    {
        var (side, back) = (plot.Place.Width / 2, -plot.Place.Depth / 2);
        for (var right = 10f; right < side - 2; right += 4)
            plot.Add(StreetProps.Hedge, right, back + 0.7f);
        plot.Add(StreetProps.YardLamp, side - 1.5f, back + 3, -60);
        foreach (var (number, right) in ((float[])[-12, 9, 15, side - 2]).Index())
        {
            var foot = plot.PointAt(right, back - 3);
            plot.AddOnLand(PlantProps.StreetTrees[number % 2], foot.X, foot.Z, right * 20);
        }
    }

    [PeoplesPlace("fuel_station")]
    private static Haunt[] PeopleAtOilRoad(Place place) =>
        [Haunts.Worker(place, Townsfolk.Man, -8, -4, 30), .. Haunts.Pair(place, Townsfolk.Woman, Townsfolk.OldMan, 6.5f, -5.5f, 80)];

    [PeoplesPlace("city_fuel")]
    private static Haunt[] PeopleInTown(Place place) => [Haunts.Worker(place, Townsfolk.Man, -8, -4, 30)];
}
