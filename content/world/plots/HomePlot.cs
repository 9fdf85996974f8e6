namespace Quarnby.Content;

/// <summary>The uncle's house and yard, where a new game begins.</summary>
internal static class HomePlot
{
    [DressesPlace("home_yard")]
    private static void Build(Plot plot)
    {
        plot.Add(HouseModels.All[0], 4, -3, paint: Palette.Cream.Color);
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

    [DressesPlace("home_yard")]
    private static void Furnish(Plot plot)
    {
        plot.Add(WorkModels.Workbench, -13, -5.4f, 4);
        plot.Add(WorkModels.Crates, -17, -6, 20);
        plot.Add(WorkModels.Wheelbarrow, 11.5f, -6, 130);
        plot.Add(WorkModels.Tyres, -9.4f, -7.5f, 40);
        foreach (var x in (float[])[-17, -13, 13, 17])
            plot.Add(StreetProps.Hedge, x, 13.4f);
        // Between the house and the road, where new players look first.
        plot.AddOnLand(ParkedCars.Wreck, 1353.5f, 309.5f, 62, Color.Hex("#7E4C36"), -0.12f);
        foreach (var (x, z) in ((float, float)[])[(1352.4f, 308.9f), (1354.8f, 310.2f)])
            plot.AddOnLand(WorkModels.Pallets, x, z, 62, null, -0.38f);
        plot.AddOnLand(WorkModels.Tyres, 1357.4f, 311.6f, 15);
        plot.AddOnLand(WorkModels.CableDrum, 1344.5f, 318.6f, 30);
    }
}
