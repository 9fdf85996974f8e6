namespace Quarnby.Content;

/// <summary>The buildings on the places of the plan. What one does there is added by the features.</summary>
internal static class Plots
{
    private const int GarageSpots = 16;
    private static readonly Color Teal = Palette.Teal.Color,
        Red = Palette.Red.Color,
        Yellow = Palette.Yellow.Color,
        Cream = Palette.Cream.Color,
        White = Palette.White.Color;

    public static void Place(PropField field)
    {
        foreach (var place in WorldMap.Plan.Places)
        {
            Build(new(field, place));
            Yards.Furnish(new(field, place));
        }
        foreach (var landmark in WorldMap.Plan.Landmarks)
            if (LandmarkProps.For(landmark) is { } prop)
                field.Add(prop, Land.On(landmark.Position.X, landmark.Position.Y), 0);
    }

    private static void Build(Plot plot)
    {
        switch (plot.Place.Id)
        {
            case "rig_first":
                LightRig(plot);
                break;
            case "home_yard":
                BuildHome(plot);
                break;
            case "garage":
                BuildGarage(plot);
                break;
            case "dealership":
                BuildDealership(plot);
                break;
            case "city_hall":
                BuildCityHall(plot);
                break;
            case "big_warehouse":
                plot.Add(StorageModels.Warehouse, 0, -5);
                break;
            case "refinery_gate" or "port_office":
                BuildOffice(plot);
                break;
            case "port_containers":
                Port.Stack(plot);
                break;
            default:
                if (plot.Place.Kind == "fuel")
                    BuildFuelStation(plot);
                else if (IsVacant(plot.Place))
                    MarkOut(plot);
                break;
        }
    }

    /// <summary>Nothing was built there yet, and nobody works there.</summary>
    public static bool IsVacant(Place place) =>
        place.Kind is "shop" or "leisure" or "apartments" or "spare" or "factory" or "lab" && GameParts.BuilderOf(place) is null;

    /// <summary>Stakes at the corners and a board at the road.</summary>
    private static void MarkOut(Plot plot)
    {
        var (right, ahead) = ((plot.Place.Width / 2) - 1, (plot.Place.Depth / 2) - 1);
        foreach (var x in (float[])[-right, right])
        foreach (var z in (float[])[-ahead, ahead])
            plot.Add(StreetProps.Stake, x, z);
        plot.Add(StreetProps.PlotBoard, right - 4, ahead - 1);
        plot.Add(StreetProps.Bricks, 8 - right, 5 - ahead, 12);
        plot.Add(StreetProps.Bricks, 11 - right, 5.4f - ahead, -4);
    }

    /// <summary>From its corners, off the ways of trucks.</summary>
    private static void LightRig(Plot plot)
    {
        plot.Add(StreetProps.Lamp, 14, -15, -50);
        plot.Add(StreetProps.Lamp, 10, 17, -150);
        plot.Add(StreetProps.Lamp, -19, 15, 130);
    }

    /// <summary>The roof stands near the road, so that a lorry halts under it or beside it.</summary>
    private static void BuildFuelStation(Plot plot)
    {
        plot.Add(FuelStationModels.Roof, 0, 4);
        plot.Add(FuelStationModels.Shop, 0, -(plot.Place.Depth / 2) + 4.5f, paint: White);
        plot.Add(FuelStationModels.PriceBoard, (plot.Place.Width / 2) - 3, (plot.Place.Depth / 2) - 2, 90);
        plot.Add(StreetProps.Bin, -7.4f, -(plot.Place.Depth / 2) + 9);
        plot.Add(TankModels.Small, -(plot.Place.Width / 2) + 5, -(plot.Place.Depth / 2) + 5, paint: White);
    }

    private static void BuildHome(Plot plot)
    {
        plot.Add(HouseModels.All[0], 4, -3, paint: Cream);
        plot.Add(YardModels.Shed, -13, -9, 90);
        plot.Add(YardModels.Beds, 15, -8);
        for (var i = 0; i < 9; i++)
            plot.Add(StreetProps.Hedge, -16 + (i * 4), -14);
        for (var i = 0; i < 5; i++)
            plot.Add(StreetProps.Hedge, 19, -11 + (i * 4), 90);
        plot.Add(StreetProps.Bench, 8.5f, 2);
        plot.Add(PlantProps.StreetTrees[0], -6, -10);
        plot.Add(PlantProps.StreetTrees[1], 15, 4);
    }

    private static void BuildGarage(Plot plot)
    {
        var rear = -(plot.Place.Depth / 2) + StorageModels.BayDepth + 1;
        for (var i = 0; i < GarageSpots; i++)
            plot.Add(StorageModels.GarageBay, (i - ((GarageSpots - 1) / 2f)) * StorageModels.BayWidth, rear);
    }

    private static void BuildDealership(Plot plot)
    {
        plot.Add(TownModels.ShowRoom, 10, -9.5f);
        foreach (var (x, paint) in ((float, Color)[])[(-38, Teal), (-33, Red), (-28, Yellow), (34, Teal), (39, Red)])
            plot.Add(TownModels.Flag, x, -17, 0, paint);
        for (var i = 0; i < 4; i++)
            plot.Add(StreetProps.Hedge, -24 + (i * 4), -17);
        plot.Add(StreetProps.YardLamp, -30, -14);
        plot.Add(StreetProps.YardLamp, 32, -14);
    }

    private static void BuildCityHall(Plot plot)
    {
        plot.Add(TownModels.CityHall, 0, -4);
        foreach (var side in (float[])[-1, 1])
        {
            plot.Add(TownModels.Flag, side * 9, 10, 0, side < 0 ? Teal : Yellow);
            plot.Add(StreetProps.Bench, side * 14, 6.5f);
            for (var i = 0; i < 3; i++)
                plot.Add(StreetProps.Hedge, side * (15 + (i * 4)), 4.6f);
            plot.Add(PlantProps.StreetTrees[0], side * 25, 9);
        }
    }

    private static void BuildOffice(Plot plot)
    {
        plot.Add(TownModels.Office, 0, -9, paint: Cream);
        plot.Add(TownModels.Flag, -9, -6, 0, Teal);
        plot.Add(StreetProps.Bench, 5, -3.5f);
    }
}
