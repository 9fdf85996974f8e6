namespace Quarnby.Content;

/// <summary>
/// What and who stands around the first rig, off the ways of trucks. Newcomers come from the right, and cut the corner: there the front of
/// the yard is bare.
/// </summary>
internal static class FirstRigPlot
{
    [DressesPlace("rig_first")]
    private static void Light(Plot plot)
    {
        plot.Add(StreetProps.YardLamp, 14, -15, -50);
        plot.Add(StreetProps.YardLamp, -10.8f, 10.9f, 110);
        plot.Add(StreetProps.YardLamp, 21.5f, 7, -100);
        plot.Add(StreetProps.YardLamp, -19, 15, 130);
    }

    [DressesPlace("rig_first")]
    private static void Furnish(Plot plot)
    {
        plot.Add(WorkModels.Pallets, 16.4f, 4.6f, 12);
        plot.Add(WorkModels.Crates, 18.6f, 2.4f, 95);
        plot.Add(WorkModels.CableDrum, 19.6f, 5, 60);
        plot.Add(WorkModels.Tyres, 15.5f, -11, 25);
        plot.Add(WorkModels.Workbench, -9, 9.2f, 96);
        plot.Add(WorkModels.Gas, -12.6f, 8.2f, 6);
        plot.Add(WorkModels.SandHeap, 18, -14.5f, 30);
        plot.Add(WorkModels.Wheelbarrow, 15.4f, -13.2f, 60);
        plot.Add(ParkedCars.Estate, -17.5f, 9, 96, Color.Hex("#A9BDB8"));
        foreach (var (x, z) in ((float, float)[])[(4.2f, 4.4f), (-1.8f, 3.2f), (10.6f, 5)])
            plot.Add(WorkModels.OilOnSand, x, z, x * 50, above: 0.02f);
    }

    [PeoplesPlace("rig_first")]
    private static Haunt[] People(Place place) =>
        [
            .. Haunts.Pair(place, Townsfolk.Engineer, Townsfolk.Roughneck, -6.6f, 6, 30),
            Haunts.Worker(place, Townsfolk.Driller, -4.5f, -1, 130),
            Haunts.Porter(place, Townsfolk.Roughneck, 14, 5.4f, 14.6f, -8),
        ];
}
