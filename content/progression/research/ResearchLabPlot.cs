/*
 * Sets up the research centre in the world. AddLab puts the manager into the scene, while the
 * other three entry points are tied to the place by Id: Build makes the live nodes, Dress lays out
 * the still props and People says who stands there. They share Front and Stand, which keep the
 * house, the lamp, the steam, the trigger and the figure in line.
 */
namespace Quarnby.Content;

/// <summary>The research centre on the hill road, and the scientist at his bench under its porch.</summary>
internal static class ResearchLabPlot
{
    private const string Id = "research_lab";

    /// <summary>
    /// The lab window takes its portrait from this same look, so a change here shows in both.
    /// </summary>
    public static readonly PersonLook Scientist = new("scientist", Hair: "hair_short") { Helmet = false };

    private static readonly PersonLook Assistant = new("scientist", "hair #4A3426, skin #D9A27C, tie #8A3F4A", "hair_long")
    {
        Helmet = false,
        Glasses = false,
        Width = 0.9f,
    };

    /// <summary>
    /// Front is where the model's z = 0 lies on the site. Stand works out at (-1, 0, 10.2), under
    /// the porch, which reaches from 7 to 12.5.
    /// </summary>
    private static readonly Vector3 Front = new(0, 0, 7),
        Stand = Front + new Vector3(-1, 0, 3.2f);

    [JoinsGame]
    private static void AddLab(Scene scene) => scene.Add("ResearchLabManager").Add<ResearchLabManager>();

    /// <summary>His figure comes with the other people, when the camera is near.</summary>
    [BuildsPlace(Id)]
    private static void Build(Node site, Place place)
    {
        // This node carries the trigger, the map point and the marker but no figure. People puts
        // the figure at the same Stand, so the two stay together.
        var scientist = new Node("Scientist", site) { LocalPosition = Stand };
        scientist.AddSphereTrigger(0.6f);
        scientist.Add<ResearchNpc>();
        scientist.OnMap("bld_research", "research", MapPoints.Work);
        OverheadMarker.PutOn(scientist, "research", Palette.Blue.Color, new(0, 2.4f, 0))?.Add<Billboard>();
        var lamp = RigTemplate.Part(site, "Lamp", ResearchLabModels.Lamp, Front + ResearchLabModels.LampAt).Get<ModelRenderer>()!;
        (lamp.Glow, lamp.CastsShadow) = (1, false);
        var steam = Array.ConvertAll(ResearchLabModels.StackTops, top => AddSteam(site, Front + top));
        // Lamp and steam are made first because the callback hands them to the activity.
        site.Add<ResearchLabActivity>(activity => (activity.lamp, activity.steam) = (lamp, steam));
    }

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        var bench = Front + ResearchLabModels.BenchAt;
        plot.Add(ResearchLabModels.House, Front.X, Front.Z);
        plot.Add(ResearchLabModels.Bench, bench.X, bench.Z);
        plot.Add(ResearchLabModels.PilotPlant, 18.5f, 3);
        plot.Add(WorkModels.Gas, 14.6f, 7.6f);
        plot.Add(WorkModels.Crates, 22, 8, 15);
        plot.Add(TankModels.Small, 19, -7, paint: Palette.White.Color);
        plot.Add(StreetProps.Bench, 3.9f, 7.8f);
        plot.Add(StreetProps.Bin, 6.4f, 13.4f);
        plot.Add(StreetProps.YardLamp, -8, 19, 90);
        plot.Add(ParkedCars.Hatchback, -12, 13, 178, Palette.Teal.Color);
        plot.Add(ParkedCars.Van, -15.6f, 12.4f, 3, Palette.White.Color);
        // The turn is worked out from the position, so the trees differ from each other yet stand
        // the same way each time. Each gets a bush 2.5 to the right and 1.5 ahead.
        foreach (var (right, ahead) in ((float, float)[])[(-22, 15), (-19, 3), (-21, -8), (12, 17), (23, 16)])
        {
            plot.Add(PlantProps.StreetTrees[0], right, ahead, right * 30);
            plot.Add(PlantProps.Bushes[0], right + 2.5f, ahead + 1.5f);
        }
    }

    /// <summary>
    /// Serves is a delegate and follows the window as it opens and closes. The pattern also gives
    /// false while there is no panel instance.
    /// </summary>
    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Worker(place, Scientist, Stand.X, Stand.Z, 0) with
            {
                Serves = static () => ResearchLabPanelUI.Instance is { IsOpen: true },
            },
            .. Haunts.Pair(place, Assistant, Townsfolk.Engineer, 17, 7.5f, 80),
        ];

    /// <summary>
    /// Rate times Life is 3 * 4 = 12 puffs at once, which stays under the limit of 14. Raise Most
    /// along with either of them.
    /// </summary>
    private static ParticleEmitter AddSteam(Node site, Vector3 top) =>
        new Node("Steam", site) { LocalPosition = top }.Add<ParticleEmitter>(static steam =>
        {
            (steam.Rate, steam.Life, steam.Most) = (3, 4, 14);
            (steam.Size, steam.Growth, steam.Width) = (0.8f, 3.5f, 0.2f);
            (steam.Speed, steam.Gravity, steam.Drift) = (1.6f, -0.01f, 1);
            steam.Color = new(0.96f, 0.98f, 1, 0.55f);
        });
}
