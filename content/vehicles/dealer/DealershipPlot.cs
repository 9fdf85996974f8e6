namespace Quarnby.Content;

/// <summary>The show room with its flags and customers.</summary>
internal static class DealershipPlot
{
    [DressesPlace("dealership")]
    private static void Build(Plot plot)
    {
        plot.Add(TownModels.ShowRoom, 10, -9.5f);
        foreach (
            var (x, paint) in ((float, Color)[])
                [
                    (-38, Palette.Teal.Color),
                    (-33, Palette.Red.Color),
                    (-28, Palette.Yellow.Color),
                    (34, Palette.Teal.Color),
                    (39, Palette.Red.Color),
                ]
        )
            plot.Add(TownModels.Flag, x, -17, 0, paint);
        for (var i = 0; i < 4; i++)
            plot.Add(StreetProps.Hedge, -24 + (i * 4), -17);
        plot.Add(StreetProps.YardLamp, -30, -14);
        plot.Add(StreetProps.YardLamp, 32, -14);
    }

    [PeoplesPlace("dealership")]
    private static Haunt[] People(Place place) => [.. Haunts.Pair(place, Townsfolk.Clerk, Townsfolk.Girl, 2, 0.5f, 70)];
}
