using static Quarnby.Content.PoolHallModels;

namespace Quarnby.Content;

/// <summary>The pool hall on Main Street, which is walked into: six tables in two rows, and a bar along a side wall.</summary>
internal static class PoolHall
{
    private const string Id = "pool_hall";

    /// <summary>The hall's middle on its lot.</summary>
    private const float Back = -4;

    /// <summary>In the order of the opponents, who get better away from the door; the last is for two players.</summary>
    private static readonly Vector3[] Tables =
    [
        new(3.5f, 0, 3),
        new(-2.5f, 0, 3),
        new(3.5f, 0, -3),
        new(-2.5f, 0, -3),
        new(-8.5f, 0, -3),
        new(-8.5f, 0, 3),
    ];

    private static readonly Place Lot = WorldMap.Plan.PlaceOf(Id);
    private static readonly PersonLook Barman = Townsfolk.Boss with
    {
        Colours = "suit #F2EEE4, lapel #5A1F26, tie #1C1D21, hair #3A2A1E",
        Belly = 0.7f,
    };

    /// <summary>Nothing may grow there.</summary>
    public static bool Covers(float x, float z) => Lot.DistanceTo(x, z) == 0 && MathF.Abs(Lot.ToLocal(x, z).Right) < HalfWidth + 1.2f;

    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("BilliardDebugCommands").Add<BilliardDebugCommands>();

    [BuildsPlace(Id)]
    private static void Build(Node plot, Place place)
    {
        var room = new Node("PoolHall", plot) { LocalPosition = new(0, FloorTop, Back) };
        new Node("Door", room) { LocalPosition = new(DoorX, 0, HalfDepth + 1) }.OnMap("poi_pool_hall", "pool_ball", MapPoints.Town);
        foreach (var part in (Prop[])[Shell, Roof, PoolHallFurniture.Bar, PoolHallFurniture.Fittings])
            part.PutOn(room);
        PoolHallFurniture.Lights.PutOn(room).Get<ModelRenderer>()!.Glow = 1;
        PoolHallFurniture.Lining.PutOn(room).Tag = Flooring.WoodenTag;
        AddOpaque(room, ClosedSides);
        for (var i = 0; i < Tables.Length; i++)
        {
            var opponent = i < PoolOpponents.All.Length ? PoolOpponents.All[i].Profile : null;
            PoolTable.PutInto(room, i, Tables[i], opponent is { npcBreaksFirst: true } ? PoolTable.Blue : PoolTable.Green, opponent);
        }
        AddMurmur(room);
        if (!GraphicsSettings.CanDraw)
            return;
        room.Add<PoolHallSight>(sight =>
        {
            sight.lamps = AddLamps(room);
            sight.blinds = AddOpaque(room, Blinds);
            sight.facades = Facades.PutOn(room).Get<ModelRenderer>()!;
        });
    }

    private static Node AddOpaque(Node room, IEnumerable<Bounds> boxes)
    {
        var group = new Node("Opaque", room);
        foreach (var box in boxes)
            group.Add<OpaqueBox>(opaque => opaque.Box = box);
        return group;
    }

    private static Node AddLamps(Node room)
    {
        var lamps = new Node("Lamps", room) { IsActive = false };
        foreach (var table in Tables)
            AddLamp(table, new(3.2f, 2.7f, 1.9f), 4.6f);
        foreach (var z in (float[])[-4, -0.5f, 4.5f])
            AddLamp(new(9.2f, 0, z), new(2.2f, 1.35f, 0.6f), 4);
        foreach (var x in (float[])[-8.5f, -2.5f, 3.5f])
        foreach (var z in (float[])[-6.6f, 6.6f])
            AddLamp(new(x, 0, z), new(1.3f, 0.75f, 0.32f), 3);
        return lamps;

        void AddLamp(Vector3 below, Vector3 light, float radius) =>
            new Node("Lamp", lamps) { LocalPosition = below with { Y = 2 } }.Add<LampSource>(lamp =>
            {
                lamp.Strength = 1;
                lamp.Light = new()
                {
                    Light = light,
                    Radius = radius,
                    Height = 2,
                };
            });
    }

    private static void AddMurmur(Node room)
    {
        var zone = new Node("Ambience", room) { Layer = Layers.IgnoreRaycast, LocalPosition = new(0, Height / 2, 0) };
        zone.AddBoxTrigger(new((2 * HalfWidth) - 1, Height, (2 * HalfDepth) - 1));
        zone.Add<AmbienceZone>(static murmur => (murmur.clipName, murmur.volume) = ("amb_casino", 0.3f));
    }

    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            .. PoolOpponents.All.Zip(
                Tables,
                (opponent, table) =>
                    Haunts.Worker(place, opponent.Look, table.X - 1.2f, Back + table.Z - 1.7f, 35) with
                    {
                        Holds = PoolBallModels.UprightCue,
                        Serves = () => BilliardPanelUI.Offering == opponent.Profile,
                    }
            ),
            Haunts.Worker(place, Barman, 10.5f, Back - 2, -90),
            .. Haunts.Pair(place, Townsfolk.Girl, Townsfolk.Clerk, 8.1f, Back - 4.6f, 10),
            Haunts.At(place, Townsfolk.Driller, Pastime.Sit, -2.9f, Back - HalfDepth + 0.85f, 0),
            Haunts.Worker(place, Townsfolk.Roughneck, DoorX + 2.6f, Back + HalfDepth + 1.1f, -20),
        ];

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        plot.Add(Forecourt, 0, 0);
        plot.Add(ParkedCars.Saloon, -9, 8.6f, 180, Palette.Red.Color, FloorTop);
        plot.Add(ParkedCars.Estate, -3, 8.8f, 178, Palette.Cream.Color, FloorTop);
        plot.Add(StreetProps.Bench, 3.4f, Back + HalfDepth + 0.6f);
        plot.Add(StreetProps.Bin, 11.2f, Back + HalfDepth + 0.6f);
        plot.Add(StreetProps.YardLamp, -14, 10, 90);
        plot.Add(WorkModels.Crates, 14.2f, -7, 80);
        foreach (var (right, ahead) in ((float, float)[])[(-15, 2), (-15.3f, -8), (15.2f, 1)])
            plot.Add(PlantProps.StreetTrees[0], right, ahead, right * 30);
    }
}
