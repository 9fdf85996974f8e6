/*
 * Sets up the city hall's square through methods that attributes tie to the game or to the place
 * "city_hall". Build adds the working parts, Dress and Park the scenery, and People those who
 * stand or walk there. The terminal's position is shared by them, so that the trigger, the sign,
 * the board and the worker stay together.
 */
namespace Quarnby.Content;

/// <summary>The city hall and its square.</summary>
internal static class CityHallPlot
{
    private static readonly Vector3 TerminalAt = new(5.4f, 0, 11.6f);

    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("CityDevelopmentManager").Add<CityDevelopmentManager>();

    [BuildsPlace("city_hall")]
    private static void Build(Node site, Place place)
    {
        // The 0.6 matches the desk in the notice board's model, so the trigger surrounds the desk
        // and not the board behind it.
        CityHallYard.HandPoint(site, "CityTerminal", TerminalAt + new Vector3(0, 0, 0.6f)).Add<CityHallTerminal>();
        // At 3.3 the sign's lower edge just clears the board's roof, whose top is at 3.25.
        TradeSigns.AddTo<CityHallStatusUI>(site, TerminalAt with { Y = 3.3f });
        site.OnMap("sign_city_hall", "bank", MapPoints.Town);
    }

    [DressesPlace("city_hall")]
    private static void Dress(Plot plot)
    {
        plot.Add(TownModels.CityHall, 0, -4);
        plot.Add(CityHallModels.NoticeBoard, TerminalAt.X, TerminalAt.Z);
        plot.Add(CityHallModels.Signpost, 11.5f, 13.6f);
        plot.Add(CityHallModels.Signpost, 28.5f, 13.6f);
        plot.Add(CityHallModels.Fountain, -15, 11.4f);
        plot.Add(StreetProps.Bin, 16, 6.5f);
        // Mirrors the furniture about the middle: the hedges stand at 15, 19 and 23 on either
        // side.
        foreach (var side in (float[])[-1, 1])
        {
            plot.Add(TownModels.Flag, side * 9, 10, 0, side < 0 ? Palette.Teal.Color : Palette.Yellow.Color);
            plot.Add(StreetProps.Bench, side * 14, 6.5f);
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

    /// <summary>
    /// The stroller walks between x 21 and x 10. The worker haunt made for the far end lends its
    /// place and is not itself in the list, so nobody stands there.
    /// </summary>
    [PeoplesPlace("city_hall")]
    private static Haunt[] People(Place place) =>
        [
            .. Haunts.Pair(place, Townsfolk.Boss, Townsfolk.Clerk, -7, 8.5f, 20),
            .. Haunts.Pair(place, Townsfolk.Girl, Townsfolk.Man, -12, 12.6f, 110),
            Haunts.Worker(place, Townsfolk.Woman, TerminalAt.X + 0.9f, TerminalAt.Z - 0.1f, 0),
            Haunts.Worker(place, Townsfolk.OldMan, 13, 8.5f, 200),
            Haunts.At(place, Townsfolk.Man, Pastime.Stroll, 21, 11.4f, 0) with
            {
                OtherEnd = Haunts.Worker(place, Townsfolk.Man, 10, 11.4f, 0).Place,
                SleepsAtNight = true,
            },
        ];
}
