/*
 * Sets up the motel in three passes over the same ground: Build makes the nodes that the game acts
 * on, Dress places the models and People the figures. They never pass anything to each other; what
 * keeps a door in its wall and the clerk behind the desk is that all of them reckon from MiddleOf,
 * OfficeAt, SignAt and Front. Build also fills the fields of MotelZone and of each MotelRoomDoor
 * with the nodes and texts it makes. The manager is added to the game scene apart from the place.
 */
namespace Quarnby.Content;

/// <summary>The motel on the cape: seen from the road, the office at the left and then ten rooms under one long roof.</summary>
internal static class Motel
{
    /// <summary>
    /// The three attributes below carry this same id, which joins the methods to one place.
    /// </summary>
    private const string Id = "motel";
    private const int RoomCount = 10;

    /// <summary>Of the wall with the doors.</summary>
    private const float Front = -4;

    /// <summary>At the walkway's edge, so that the camera has room behind who comes out.</summary>
    private const float ExitAhead = 2.7f;

    private static readonly Vector3 OfficeAt = new(25.5f, 0, Front),
        SignAt = new(10, 0, 11.5f);

    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("MotelManager").Add<MotelManager>().Add<MotelDebugCommands>();

    [BuildsPlace(Id)]
    private static void Build(Node site, Place place)
    {
        var zone = site.Add<MotelZone>();
        for (var room = 1; room <= RoomCount; room++)
            AddDoor(site, room);
        // Everything at the desk is a child of this node, so it moves along when OfficeAt or
        // DeskAt changes.
        var desk = new Node("Reception", site) { LocalPosition = OfficeAt + MotelModels.DeskAt };
        desk.AddSphereTrigger(0.6f, Vector3.UnitY);
        desk.Add<MotelReceptionInteractable>();
        desk.Add<MissionWorldTarget>(static target => target.primaryMissionId = "story_motel");
        desk.OnMap("motel_name", "bed", MapPoints.Town);
        zone.receptionSpawn = new Node("Before the desk", desk) { LocalPosition = new(0, 0.05f, 2) };
        AddPriceList(desk);
        var pylon = new Node("Pylon", site);
        // Dress places the pylon's model with the same spot and the same 90 degrees; change both,
        // or the name leaves its board.
        pylon.SetLocalPlace(SignAt, Maths.Yaw(90));
        // The name stands on both faces: the second copy has its z negated and is turned by 180
        // degrees.
        zone.signText = MotelModels.Name.Write(pylon);
        (MotelModels.Name with { At = MotelModels.Name.At * new Vector3(1, 1, -1), Turn = 180 }).PutOn(pylon);
    }

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        for (var room = 1; room <= RoomCount; room++)
            plot.Add(MotelModels.Unit, MiddleOf(room), Front);
        plot.Add(MotelModels.Office, OfficeAt.X, OfficeAt.Z);
        plot.Add(MotelModels.Pylon, SignAt.X, SignAt.Z, 90);
        plot.Add(StreetProps.Bin, 32.2f, Front + 1);
        plot.Add(StreetProps.Bench, 33.5f, 2, -90);
        // The cars stand before rooms 4, 7 and 10, a few degrees off straight at most.
        plot.Add(ParkedCars.Estate, MiddleOf(4), 2.2f, 182, Palette.Teal.Color);
        plot.Add(ParkedCars.Saloon, MiddleOf(7), 2.1f, 177, Palette.Red.Color);
        plot.Add(ParkedCars.Van, MiddleOf(10), 2.5f, 180, Palette.Cream.Color);
        foreach (var x in (float[])[-33.5f, -15, 33.5f])
        {
            plot.Add(MotelModels.Planter, x, 11.2f);
            // The turn is derived from x, -234.5, -105 and 234.5 degrees, so the same tree shows a
            // different side each time.
            plot.Add(PlantProps.StreetTrees[0], x, 11.2f, x * 7);
        }
        foreach (var x in (float[])[-24, -8, 24])
            plot.Add(StreetProps.Lamp, x, 12.6f, 180);
    }

    /// <summary>
    /// The clerk stands 0.85 behind the desk's middle and serves while the panel is open; the
    /// pattern also holds when there is no panel instance yet. The pair keeps to the front of room
    /// 4.
    /// </summary>
    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Worker(place, Townsfolk.Woman, OfficeAt.X + MotelModels.DeskAt.X, OfficeAt.Z + MotelModels.DeskAt.Z - 0.85f, 0) with
            {
                Serves = static () => MotelPanelUI.Instance is { IsOpen: true },
            },
            .. Haunts
                .Pair(place, Townsfolk.OldMan, Townsfolk.Man, MiddleOf(4) - 3.2f, 1.2f, 30)
                .Select(static one => one with { SleepsAtNight = true }),
        ];

    /// <summary>
    /// Rooms count from 1, starting next to the office, and each higher number lies one unit width
    /// further towards negative x.
    /// </summary>
    private static float MiddleOf(int room) => 22.5f - (room * MotelModels.UnitWidth);

    private static void AddPriceList(Node desk)
    {
        // The price is read once, when the place is built, and formatted by the panel's own
        // method, so that both write money alike.
        var price = "$" + MotelPanelUI.FormatMoney(GameBalanceConfig.Instance.motelRoomPrice);
        new Sign("motel_name", MotelModels.PriceList + new Vector3(0, 0.2f, 0), 1.2f, 0.26f).PutOn(desk);
        // IsLiteral marks a finished text; the sign above gives a text key instead.
        new Sign(price, MotelModels.PriceList - new Vector3(0, 0.14f, 0), 1.2f, 0.36f) { IsLiteral = true, Color = Theme.Gold }.PutOn(desk);
    }

    private static void AddDoor(Node site, int room)
    {
        // The node sits at the doorway in the front wall, and leaf, exit and both texts are placed
        // relative to it.
        var node = new Node($"Door {room}", site) { LocalPosition = new(MiddleOf(room) + MotelModels.DoorX, 0, Front) };
        node.AddSphereTrigger(0.1f, Vector3.UnitY);
        var door = node.Add<MotelRoomDoor>();
        door.roomNumber = room;
        // PutOn returns the node of the leaf it adds, and the door keeps that as its pivot.
        door.doorPivot = MotelModels.Leaf.PutOn(node);
        door.exitPoint = new Node("Exit", node) { LocalPosition = new(0, 0.05f, ExitAhead) };
        door.numberText = MotelModels.Number.Write(node);
        // The plate shows a nickname, so tags are off and any markup in it stays plain text.
        door.plateText = MotelModels.Plate.Write(node).But(static nick => nick.UsesTags = false);
    }
}
