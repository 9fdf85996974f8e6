/*
 * Puts the block of flats into the town: its manager into the scene, the trigger and intercom into
 * its place, and the house, yard and a resident around them. The same Building is given to the
 * manager and to the zone at the door. Positions are measured from the place's origin, with z
 * growing from the house toward the street and the wall with the door at Front.
 */
namespace Quarnby.Content;

/// <summary>The house in which the players of a server have their flats, and its yard toward the street.</summary>
internal static class ApartmentHouse
{
    private const string Id = "apartments_b1";

    /// <summary>Of the wall with the door.</summary>
    private const float Front = 0.5f;

    /// <summary>Clear of steps and canopy, so that the camera has room behind who comes out.</summary>
    private const float ExitAhead = 5;
    private const float BenchAhead = 5.6f,
        BaysAt = -19;

    private static readonly ApartmentBuildingData Building = ApartmentBuildingData.CreateDefault();

    [JoinsGame]
    private static void AddTo(Scene scene) =>
        scene.Add("ApartmentManager").Add<ApartmentManager>(static flats => flats.building = Building).Add<ApartmentDebugCommands>();

    [BuildsPlace(Id)]
    private static void Build(Node site, Place place)
    {
        var door = new Node("Entrance", site) { LocalPosition = new(0, 0, Front) };
        // The centre lies half the size out, so the trigger runs from the wall to 8 ahead of it.
        // The exit, 5 ahead, is therefore inside the zone.
        door.AddBoxTrigger(new(14, 4, 8), new(0, 2, 4));
        var zone = door.Add<ApartmentBuildingZone>();
        zone.building = Building;
        zone.signText = ApartmentYardModels.Name.Write(door);
        zone.exitSpawn = new Node("Exit", door) { LocalPosition = new(0, 0.05f, ExitAhead) };
        var intercom = new Node("Intercom", door)
        {
            LocalPosition = ApartmentYardModels.IntercomAt with { Y = ApartmentHouseModel.Plinth },
        };
        // The node is at porch height, 0.45, and the sphere's centre 1 above it. The drawn panel
        // hangs at 1.85, still within the radius of 0.6.
        intercom.AddSphereTrigger(0.6f, Vector3.UnitY);
        intercom.Add<ApartmentIntercomInteractable>();
        door.OnMap("apt_building_b1", "home", MapPoints.Town);
    }

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        // The house is placed by its middle: 0.5 - 6 gives -5.5, which brings the front wall to
        // Front.
        plot.Add(ApartmentHouseModel.House, 0, Front - (ApartmentHouseModel.Depth / 2));
        plot.Add(ApartmentYardModels.Entrance, 0, Front);
        foreach (var side in (float[])[-1, 1])
        {
            plot.Add(StreetProps.Bench, side * 4.6f, BenchAhead, side * -90);
            plot.Add(ApartmentYardModels.FlowerBed, side * 8.5f, 3.6f);
            plot.Add(StreetProps.Lamp, side * 12.5f, 11.2f, 180);
        }
        plot.Add(StreetProps.Bin, 4.6f, 7.2f);
        plot.Add(ApartmentYardModels.BicycleStand, -8.5f, 7.4f);
        plot.Add(ApartmentYardModels.Bins, 27.2f, -2, 90);
        foreach (var x in (float[])[15.5f, 22.5f])
        {
            plot.Add(ApartmentYardModels.FlowerBed, x, 8.8f);
            plot.Add(PlantProps.StreetTrees[1], x, 8.8f, x * 9);
        }
        plot.Add(ApartmentYardModels.Bays, BaysAt, 6.5f);
        // The middles of the bays lie 1.4 and 4.2 to each side of BaysAt, so the cars fall between
        // the lines, each turned 2 degrees off straight.
        plot.Add(ParkedCars.Hatchback, BaysAt + 4.2f, 6.3f, 178, Palette.Yellow.Color);
        plot.Add(ParkedCars.Saloon, BaysAt - 1.4f, 6.4f, 182, Palette.Blue.Color);
    }

    /// <summary>
    /// He shares x and turn with the bench that Dress puts at side 1, so the two have to move
    /// together.
    /// </summary>
    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [Haunts.At(place, Townsfolk.OldMan, Pastime.Sit, 4.6f, BenchAhead + 0.3f, -90) with { SleepsAtNight = true }];
}
