/*
 * Sets up the yard where goods reach the city. Build creates the door point and the stack first,
 * because the intake at the counter and the delivery bay are both given that stack. Dress puts the
 * models at the same positions, and People adds the staff. HandPoint also serves the city hall's
 * square.
 */
using static Quarnby.Content.CityHallModels;
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Where the city takes its goods: a bay along the street, and behind it the rack, the counter and the store.</summary>
internal static class CityHallYard
{
    /// <summary>
    /// This id ties the building, dressing and peopling methods to one place.
    /// </summary>
    private const string Id = "city_hall_drop";
    private const float BayHeight = 4;

    /// <summary>
    /// These positions depend on one another: the store's front is at -7.5 + 3.5 = -4, which is
    /// where the counter's awning has to begin.
    /// </summary>
    private static readonly Vector3 BayAt = new(0, 0, 5.8f),
        StoreAt = new(0, 0, -7.5f),
        RackAt = new(-5, 0, -0.8f),
        CounterAt = new(8, 0, -2.6f);

    [BuildsPlace(Id)]
    private static void Build(Node site, Place place)
    {
        // The door point lies 1.2 inside the front wall, at z -7.5 + 3.5 - 1.2 = -5.2, in the dark
        // of the half-open door.
        var door = new Node("Door", site) { LocalPosition = StoreAt + new Vector3(0, 0.3f, (StoreDepth / 2) - 1.2f) };
        // The height comes from the rack's model, so the stack follows when the rack's floor is
        // changed.
        var stack = new Node("Stack", site) { LocalPosition = RackAt with { Y = RackFloor } }.Add<CityHallStack>(s => s.doorPoint = door);
        HandPoint(site, "CityIntake", CounterAt).Add<CityHallIntakePoint>(point => point.stack = stack);
        TradeSigns.AddTo<CityHallStatusUI>(site, RackAt + new Vector3(-3, 2.9f, 0));
        AddBay(site, stack).Node.OnMap("city_sign_yard", "box", MapPoints.Town);
    }

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        plot.Add(WarehouseModels.BayMarkings, BayAt.X, BayAt.Z, above: 0.06f);
        plot.Add(Store, StoreAt.X, StoreAt.Z);
        plot.Add(Rack, RackAt.X, RackAt.Z);
        plot.Add(Counter, CounterAt.X, CounterAt.Z);
        plot.Add(StreetProps.YardLamp, 13.5f, 0.6f);
        plot.Add(StreetProps.YardLamp, -13.5f, 0.6f);
        plot.Add(TownModels.Flag, 15, -3, 0, Palette.Teal.Color);
        plot.Add(WorkModels.Pallets, -10.4f, -2.4f, 8);
        plot.Add(WorkModels.Crates, -15, -5, 12);
        plot.Add(GoodsProps.Sacks, -14.6f, -8, -6);
        plot.Add(WarehouseModels.Forklift, -17.6f, -4, 30);
        plot.Add(ParkedCars.Van, 18.5f, -6, 0, Palette.Teal.Color);
        plot.Add(StreetProps.Bench, 4.2f, -3.3f);
        plot.Add(StreetProps.Bin, 11, -3.2f);
        foreach (var side in (float[])[-1, 1])
            plot.Add(PlantProps.StreetTrees[side < 0 ? 0 : 1], side * 23.5f, -7.5f);
    }

    /// <summary>
    /// The clerk stands 0.85 behind the counter's middle, at z -3.45, between the counter and the
    /// store's wall.
    /// </summary>
    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Worker(place, Townsfolk.Clerk, CounterAt.X, CounterAt.Z - 0.85f, 0),
            Haunts.Porter(place, Townsfolk.Driller, -13.4f, -3.4f, -1.2f, -3.3f),
            .. Haunts.Pair(place, Townsfolk.Roughneck, Townsfolk.Woman, 16.4f, -1, 70),
        ];

    /// <summary>
    /// The height of the given position is replaced by 1, so the trigger, 2 high, reaches from the
    /// ground to 2. Callers need to set just x and z.
    /// </summary>
    public static Node HandPoint(Node site, string name, Vector3 at)
    {
        var point = new Node(name, site) { LocalPosition = at with { Y = 1 } };
        point.AddBoxTrigger(new(2, 2, 1.2f));
        return point;
    }

    private static CityHallDropZone AddBay(Node site, CityHallStack stack)
    {
        // On this layer the large trigger does not stop default raycasts aimed at what lies behind
        // it.
        var bay = new Node("CityDelivery", site) { LocalPosition = BayAt, Layer = Layers.IgnoreRaycast };
        var size = new Vector3(WarehouseModels.BayLength, BayHeight, WarehouseModels.BayWidth);
        // The centre is raised by half the height, so that the box stands on the ground and spans
        // 0 to 4.
        bay.AddBoxTrigger(size, new(0, BayHeight / 2, 0));
        var (open, deliver) = (BoardButton("bank", out var openText), BoardButton("give", out var deliverText));
        // The zone gets root, button and text of both boards, since it shows and labels them
        // itself. The boards hang at 2.9 and 3.7, one above the other, and can be seen together.
        return bay.Add<CityHallDropZone>(zone =>
        {
            zone.stack = stack;
            (zone.panelButtonRoot, zone.panelButton, zone.panelButtonText) = (Board(bay, open, 2.9f), open, openText);
            (zone.deliverButtonRoot, zone.deliverButton) = (Board(bay, deliver, 3.7f), deliver);
            zone.deliverButtonText = deliverText;
        });
    }

    /// <summary>Before the store's door, out of the driver's view of the road.</summary>
    private static Node Board(Node bay, Button button, float height)
    {
        // The shared helper makes the board; its position and scale are then overwritten, so this
        // order matters. Seen from the site the board ends up at z 5.8 - 5.5 = 0.3.
        var board = LoadingBay.Board(bay, button, height);
        (board.LocalPosition, board.LocalScale) = (new(2, height, -5.5f), new(0.009f));
        return board;
    }

    /// <summary>
    /// The text starts empty and is handed out, so that the zone can change it later.
    /// </summary>
    private static Button BoardButton(string icon, out Label text) =>
        Button(ButtonStyle.Accent, 64, Icon(icon, 30), Text("", 24, weight: FontWeight.SemiBold).Out(out text));
}
