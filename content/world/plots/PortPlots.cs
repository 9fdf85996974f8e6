namespace Quarnby.Content;

/// <summary>Goods and dockers on the lots of the port.</summary>
internal static class PortPlots
{
    [DressesPlace("port_containers")]
    private static void StackContainers(Plot plot) => Port.Stack(plot);

    [DressesPlace("port_office")]
    private static void FurnishOffice(Plot plot)
    {
        plot.Add(ParkedCars.Van, 9.5f, -1.5f, 90, Palette.Yellow.Color);
        plot.Add(WorkModels.Pallets, -13.4f, 7.6f, 8);
        plot.Add(WorkModels.Crates, -14, 4.6f, 90);
        plot.Add(WorkModels.Crates, -14, 1.6f, 84);
        plot.Add(WorkModels.CableDrum, 13.5f, -5, 70);
    }

    [PeoplesPlace("port_containers")]
    private static Haunt[] PeopleAtContainers(Place place) => [.. Haunts.Pair(place, Townsfolk.Engineer, Townsfolk.Roughneck, -8, 13, 40)];

    [PeoplesPlace("port_office")]
    private static Haunt[] PeopleAtOffice(Place place) => [Haunts.Porter(place, Townsfolk.Driller, -12, 9, 10, 10)];
}
