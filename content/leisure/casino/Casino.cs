namespace Quarnby.Content;

/// <summary>The casino at the end of the cape, behind its drive and fountain.</summary>
internal static class Casino
{
    public const string Id = "casino";

    /// <summary>Of the wall with the door.</summary>
    private const float Front = -1;
    private const float FountainAt = 14.5f;

    private static readonly Place Lot = WorldMap.Plan.PlaceOf(Id);

    /// <summary>Nothing may grow there.</summary>
    public static bool Covers(float x, float z) => Lot.DistanceTo(x, z) == 0 && MathF.Abs(Lot.ToLocal(x, z).Right) < CasinoModels.HalfDrive;

    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("CasinoManager").Add<CasinoManager>().Add<CasinoDebugCommands>();

    [BuildsPlace(Id)]
    private static void Build(Node site, Place place)
    {
        var door = new Node("Entrance", site) { LocalPosition = new(0, 0, Front) };
        door.AddSphereTrigger(0.8f, Vector3.UnitY);
        door.Add<CasinoEntranceInteractable>();
        door.OnMap("casino_name", "chip", MapPoints.Town);
        new Node("Fountain", site) { LocalPosition = new(0, 1.5f, FountainAt) }.Add<RunningWater>();
        site.Add<CasinoZone>(zone =>
        {
            zone.signText = CasinoModels.Name.Write(door).But(static name => name.IsUpperCase = true);
            // Far enough out for the camera to have room behind who leaves.
            zone.exitSpawn = new Node("Exit", door) { LocalPosition = new(0, 0.08f, 4.5f) };
        });
    }

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        plot.Add(CasinoModels.Drive, 0, 0);
        plot.Add(CasinoModels.Building, 0, Front);
        plot.Add(CasinoModels.Canopy, 0, Front);
        plot.Add(CasinoModels.Fountain, 0, FountainAt);
        plot.Add(ParkedCars.Saloon, -14, 8, 175, Palette.Plastic.Color);
        plot.Add(ParkedCars.Saloon, -17.5f, 8.2f, 182, Palette.Cream.Color);
        plot.Add(ParkedCars.Estate, 16, 8, 178, Palette.Red.Color);
        foreach (var side in (float[])[-1, 1])
        {
            plot.Add(StreetProps.Lamp, side * 11, 20.5f, 180);
            plot.Add(StreetProps.Lamp, side * 22, 12, -90 * side);
            foreach (var z in (float[])[-14, -5, 4, 13])
                plot.Add(PlantProps.Poplar, side * 27, z, z * 20);
        }
    }

    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Worker(place, CasinoPeople.Doorman, 2.6f, Front + 1, -10),
            .. Haunts.Pair(place, CasinoPeople.Lady, CasinoPeople.Gentleman, -7.8f, Front + 5, 60),
        ];
}
