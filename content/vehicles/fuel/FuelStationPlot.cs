namespace Quarnby.Content;

/// <summary>Roof, shop and yard of every fuel station.</summary>
internal static class FuelStationPlot
{
    /// <summary>The roof stands near the road, so that a lorry halts under it or beside it.</summary>
    [DressesPlace("fuel")]
    private static void Build(Plot plot)
    {
        var brand = BrandOf(plot.Place);
        plot.Add(FuelStationModels.Roof, 0, 4, paint: brand);
        plot.Add(FuelStationModels.Shop, 0, -(plot.Place.Depth / 2) + 4.5f, paint: brand);
        plot.Add(FuelStationModels.PriceBoard, (plot.Place.Width / 2) - 3, (plot.Place.Depth / 2) - 2, 90, brand);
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
        plot.Put(YardMarkings.FourBays, 15, wall - 3);
        foreach (var (x, z) in ((float, float)[])[(-3.5f, 8.4f), (4.2f, -0.6f)])
            plot.Add(WorkModels.OilOnPaving, x, z, z * 30, above: 0.035f);
    }

    /// <summary>Along the lanes beside and under the roof.</summary>
    [DressesPlace("fuel")]
    private static void PaintLanes(Plot plot)
    {
        foreach (var x in (float[])[-13.5f, 13.5f])
        {
            plot.Put(YardMarkings.Arrow, x, 4, 90);
            plot.Put(YardMarkings.Arrow, x, 10.6f, 90);
        }
        plot.Put(YardMarkings.KeepClear, 0, 7 - (plot.Place.Depth / 2) + 3);
    }

    /// <summary>Newcomers halt here first: there is coffee.</summary>
    [DressesPlace("fuel_station")]
    private static void AddCafe(Plot plot)
    {
        plot.Add(TownProps.Kiosk with { Signs = [TownProps.OnKiosk("sign_cafe")] }, -12.6f, -12.2f, 0, Palette.Teal.Color);
        plot.Scatter(TownProps.Table, Palette.Orange.Color, (-15.4f, -10.2f), (-11, -8.8f));
        plot.Add(ParkedCars.Saloon, 13.5f, -10.8f, 2, Palette.Yellow.Color);
        plot.Add(ParkedCars.Hatchback, 19.4f, -10.9f, 178, Palette.White.Color);
    }

    [DressesPlace("city_fuel")]
    private static void AddCarWash(Plot plot)
    {
        plot.Add(FuelStationModels.CarWash, 21.5f, -4, 0, BrandOf(plot.Place));
        plot.Add(ParkedCars.Hatchback, 21.5f, -3, 0, Palette.Red.Color);
        plot.Add(ParkedCars.Estate, 21.3f, 5, 180, Palette.Yellow.Color);
        plot.Add(ParkedCars.Van, 10.5f, -13.8f, 3, Palette.Teal.Color);
    }

    /// <summary>Far from everything, lorries stay overnight.</summary>
    [DressesPlace("field_fuel")]
    private static void AddLorryPark(Plot plot)
    {
        plot.Add(ParkedCars.Tanker, 13.5f, -8.8f, 1, Palette.Yellow.Color);
        plot.Add(ParkedCars.Lorry, 19.6f, -9.4f, -2, Palette.Blue.Color);
        plot.Add(PartyYardModels.LongTable, -12, -5.6f, 8);
        plot.Add(PartyYardModels.LampString, -12.6f, -4);
        plot.Add(WorkModels.Tyres, 9.6f, -5, 60);
    }

    [DressesPlace("hill_fuel")]
    private static void AddWoodsmansCorner(Plot plot)
    {
        plot.Add(HarvestModels.Cabin, 16.5f, -10.5f);
        plot.Add(HarvestModels.LogStack, 11.1f, -12, 88);
        plot.Add(PartyYardModels.FireBarrel, 13, -4.6f);
        plot.Add(StreetProps.Bench, 15, -4.4f, -80);
        plot.Add(ParkedCars.Tractor, -12, -7, 20, Palette.Red.Color);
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

    [PeoplesPlace("field_fuel")]
    private static Haunt[] Drivers(Place place) => [.. Haunts.Pair(place, Townsfolk.Driller, Townsfolk.OldMan, -9.4f, -7.4f, 60)];

    [PeoplesPlace("hill_fuel")]
    private static Haunt[] Woodsmen(Place place) => [Haunts.Worker(place, Townsfolk.Roughneck, 12, -5.2f, 50)];

    [PeoplesPlace("fuel_station")]
    private static Haunt[] PeopleAtOilRoad(Place place) =>
        [Haunts.Worker(place, Townsfolk.Man, -8, -4, 30), .. Haunts.Pair(place, Townsfolk.Woman, Townsfolk.OldMan, 6.5f, -5.5f, 80)];

    [PeoplesPlace("city_fuel")]
    private static Haunt[] PeopleInTown(Place place) => [Haunts.Worker(place, Townsfolk.Man, -8, -4, 30)];

    private static Color BrandOf(Place place) =>
        place.Id switch
        {
            "city_fuel" => Palette.Blue.Color,
            "field_fuel" => Palette.Orange.Color,
            "hill_fuel" => Color.Hex("#4E7F45"),
            _ => Palette.Red.Color,
        };
}
