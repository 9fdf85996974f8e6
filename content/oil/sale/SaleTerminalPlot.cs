namespace Quarnby.Content;

/// <summary>What and who stands around the terminal that buys crude.</summary>
internal static class SaleTerminalPlot
{
    [DressesPlace("refinery_sale")]
    private static void Furnish(Plot plot)
    {
        plot.Write(SaleModels.Name);
        plot.Add(ParkedCars.Van, 14.2f, 4.5f, 178, Palette.White.Color);
        plot.Add(WorkModels.Pallets, 14.8f, -8.2f, 5);
        plot.Add(WorkModels.Crates, -14.8f, -8.6f, 90);
        plot.Add(WorkModels.CableDrum, -14.6f, -4.8f, 20);
        plot.Add(WorkModels.Gas, -14.8f, 0, 90);
        plot.Scatter(GoodsProps.Drums, Palette.Orange.Color, (-14.4f, -12), (-12.5f, -12.6f), (-14.2f, -14.2f));
        plot.Scatter(GoodsProps.Drums, Palette.Teal.Color, (-10.4f, -14), (-12.2f, -14.6f));
        plot.Put(YardMarkings.Arrow, 0, 12, 180);
        plot.Put(YardMarkings.Arrow, 0, -11.5f, 180);
        plot.Put(YardMarkings.KeepClear, 9.4f, 0, 90);
        plot.Put(YardMarkings.KeepClear, -11.6f, 2.4f, 90);
        plot.Add(StreetProps.YardLamp, -16, 5, 90);
        foreach (var x in (float[])[7.5f, 11.5f, 15.5f])
            plot.Add(StreetProps.Hedge, x - 1, -17);
        foreach (var z in (float[])[8.5f, 11, 13.5f])
            plot.Add(WorkModels.Cone, -8.4f, z);
        foreach (var (x, z) in ((float, float)[])[(1.4f, 3.5f), (-2.2f, 1.5f)])
            plot.Add(WorkModels.OilOnPaving, x, z, z * 40, above: 0.035f);
    }

    [PeoplesPlace("refinery_sale")]
    private static Haunt[] People(Place place) =>
        [
            .. Haunts.Pair(place, Townsfolk.Engineer, Townsfolk.Driller, 10.5f, -9.5f, 60),
            Haunts.Worker(place, Townsfolk.Roughneck, -8.6f, 4, 80),
        ];
}
