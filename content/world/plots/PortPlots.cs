namespace Quarnby.Content;

/// <summary>Goods and dockers on the lots of the port.</summary>
internal static class PortPlots
{
    [DressesPlace("port_containers")]
    private static void StackContainers(Plot plot) => Port.Stack(plot);

    [DressesPlace("port_office")]
    private static void FurnishOffice(Plot plot)
    {
        plot.Add(StreetProps.YardLamp, 16.6f, 3, -90);
        plot.Add(YardOrnaments.Anchor, 12.6f, 8.4f, -20);
        plot.Put(YardMarkings.FourBays, 13.4f, -5.6f);
        plot.Add(ParkedCars.Van, 8.9f, -5.8f, 2, Palette.Yellow.Color);
        plot.Add(ParkedCars.Saloon, 14.9f, -5.4f, 181, Palette.Teal.Color);
        plot.Add(ApartmentYardModels.FlowerBed, 1.1f, -3.9f);
        Port.Stack(plot.Field, plot.PointAt(-15, -9), plot.Place.Heading + 90, 2);
        foreach (var (x, paint) in ((float, Color)[])[(7.4f, Palette.Blue.Color), (12.6f, Palette.White.Color), (17.8f, Palette.Red.Color)])
            plot.Add(TownModels.Flag, x, -11, 0, paint);
        plot.Add(WorkModels.Pallets, -13.4f, 7.6f, 8);
        plot.Add(WorkModels.Crates, -14, 4.6f, 90);
        plot.Add(WorkModels.Crates, -14, 1.6f, 84);
    }

    [PeoplesPlace("port_containers")]
    private static Haunt[] PeopleAtContainers(Place place) => [.. Haunts.Pair(place, Townsfolk.Engineer, Townsfolk.Roughneck, -8, 13, 40)];

    [PeoplesPlace("port_office")]
    private static Haunt[] PeopleAtOffice(Place place) => [Haunts.Porter(place, Townsfolk.Driller, -12, 9, 10, 10)];
}
