/*
 * Furnishes the square of the city hall and places three people on it. Build and Park both dress
 * the same id, and neither reads what the other has placed, so their order doesn't matter.
 */
namespace Quarnby.Content;

/// <summary>The city hall and its square.</summary>
internal static class CityHallPlot
{
    [DressesPlace("city_hall")]
    private static void Build(Plot plot)
    {
        plot.Add(TownModels.CityHall, 0, -4);
        // The square is laid out once and mirrored by the sign; only the flags differ in colour.
        foreach (var side in (float[])[-1, 1])
        {
            plot.Add(TownModels.Flag, side * 9, 10, 0, side < 0 ? Palette.Teal.Color : Palette.Yellow.Color);
            plot.Add(StreetProps.Bench, side * 14, 6.5f);
            // Hedges at 15, 19 and 23 from the middle.
            for (var i = 0; i < 3; i++)
                plot.Add(StreetProps.Hedge, side * (15 + (i * 4)), 4.6f);
            plot.Add(PlantProps.StreetTrees[0], side * 25, 9);
        }
    }

    [DressesPlace("city_hall")]
    private static void Park(Plot plot)
    {
        plot.Add(ParkedCars.Saloon, -24, 4.5f, 180, Palette.Teal.Color);
        plot.Add(ParkedCars.Estate, -20.6f, 4.6f, 180, Palette.White.Color);
    }

    [PeoplesPlace("city_hall")]
    private static Haunt[] People(Place place) =>
        [.. Haunts.Pair(place, Townsfolk.Boss, Townsfolk.Clerk, -7, 8.5f, 20), Haunts.Worker(place, Townsfolk.OldMan, 13, 8.5f, 200)];
}
