/*
 * Models a four-bay factory: the open-fronted hall, its yard and belts, the stations people walk
 * up to, and the boards that name things. A Prop pairs a recipe, whose build method draws into a
 * ModelKit, with solid boxes and lettering written out separately, so a size changed in one has to
 * be changed in the others. BayMiddle and LineColors turn a line's number into its place and
 * colour, while Stretches and BeltSolids derive the belts from the two lanes. Static fields are
 * filled from top to bottom, so the lanes, Name and Board must stand above whatever reads them.
 */
namespace Quarnby.Content;

/// <summary>The factory's hall, belts and yard. The first three are drawn in the axes of the lot.</summary>
internal static class FactoryModels
{
    /// <summary>
    /// The parking bays' size serves both the frames painted by BuildGround and the triggers in
    /// FactorySite.
    /// </summary>
    public const float BayLength = 14,
        BayWidth = 6,
        BeltWidth = 1,
        MachinesZ = -4,
        HallHeight = 6;
    /// <summary>
    /// Four bays of 14 fill the hall from -28 to 28. Back is negative, so the hall's depth of 10 is
    /// written -Back.
    /// </summary>
    private const float Pitch = 14,
        Half = 2 * Pitch,
        Back = -10,
        ToothHeight = 2.4f,
        BeltHeight = 0.85f,
        TunnelX = 11.5f;

    /// <summary>Low and to the reader's right, where no buttons on the screen cover it for who stands on the road.</summary>
    private static readonly Vector3 Name = new(-1.4f, HallHeight + 1.05f, 0.5f);

    /// <summary>
    /// Both lanes list their points in the direction of travel. Their ends at z 0.5 lie inside the
    /// tunnels, whose fronts are at 1.3, so the flaps hide where the belts stop.
    /// </summary>
    public static readonly Vector3[] InLane = [new(-16, BeltHeight, 4), new(-TunnelX, BeltHeight, 4), new(-TunnelX, BeltHeight, 0.5f)];
    public static readonly Vector3[] OutLane = [new(TunnelX, BeltHeight, 0.5f), new(TunnelX, BeltHeight, 4), new(18.5f, BeltHeight, 4)];

    public static readonly Finish Brick = Finish.Of("#B0654A");
    private static readonly Finish Plaster = Finish.Of("#E4DAC4"),
        Roof = Finish.Of("#6F7C82", 0.25f),
        Navy = Finish.Of("#24384A", 0.3f),
        Screen = (Finish.Of("#5FE0C8") with { Glow = 1 }).Flat;
    /// <summary>
    /// The index is the line's number, for the bays and for the terminal's buttons alike.
    /// </summary>
    private static readonly Finish[] LineColors = [Palette.Red, Finish.Of("#3E8E5A", 0.35f), Palette.Blue, Palette.Orange];

    /// <summary>
    /// The boxes repeat BuildHall's walls, beam and pillars. None closes the front between the
    /// pillars, and the one overhead starts at 4.6, the underside of the beam, so a walker can pass
    /// beneath it into the bays.
    /// </summary>
    public static readonly Prop Hall = new(
        ModelRecipe.Make(
            "factory hall",
            BuildHall,
            new()
            {
                Reach = 2,
                LongestEdge = 3,
                SwitchAt = [70, 140, 260],
            }
        ),
        [
            Prop.Standing(0, Back, 2 * Half, HallHeight, 0.4f),
            Prop.Standing(-Half, Back / 2, 0.4f, HallHeight, -Back),
            Prop.Standing(Half, Back / 2, 0.4f, HallHeight, -Back),
            new(new(-Half, HallHeight - 1.4f, Back), new(Half, HallHeight + 1, 0.3f)),
            .. Enumerable.Range(-2, 5).Select(static pillar => Prop.Standing(pillar * Pitch, 0, 0.9f, HallHeight, 0.7f)),
        ]
    )
    {
        Layer = "Buildings",
        Signs =
        [
            new("mf_title", Name + new Vector3(0, 0, 0.12f), 13, 1.6f),
            .. Enum.GetValues<MiniFactoryLine>()
                .Select(static line => new Sign(MiniFactoryLineUtil.LocKey(line), new(BayMiddle((int)line), 5.3f, 0.42f), 6.4f, 0.85f)),
        ],
    };

    public static readonly Prop Ground = new(
        ModelRecipe.Make("factory yard", BuildGround, Baking.Floating with { Levels = 1, LongestEdge = 8 })
    )
    {
        Layer = "Buildings",
        CastsShadow = false,
    };

    /// <summary>
    /// BeltSolids reads the lanes while this field is being filled; declared below it, they would
    /// still be null. The last two boxes are the tunnels.
    /// </summary>
    public static readonly Prop Belts = new(
        ModelRecipe.Make("factory belts", BuildBelts),
        [
            .. BeltSolids(InLane),
            .. BeltSolids(OutLane),
            Prop.Standing(-TunnelX, 0, 1.8f, 2.2f, 2.6f),
            Prop.Standing(TunnelX, 0, 1.8f, 2.2f, 2.6f),
        ]
    );

    public static readonly Prop Hopper = Station("factory hopper", BuildHopper, "mf_block_inputs", 1.6f);
    public static readonly Prop Counter = Station("factory counter", BuildCounter, "mf_block_outputs", 1.6f);
    public static readonly Prop Terminal = Station("factory terminal", BuildTerminal, "mf_sign_orders", 1.1f) with
    {
        Light = LampLight.Street with { Position = new(0, 2.6f, 0.8f), Height = 2.6f, Radius = 7, Halo = 0 },
    };
    /// <summary>
    /// Only the cabinet at the back is solid, which leaves the plate in front free for the
    /// canisters' outlet.
    /// </summary>
    public static readonly Prop CanisterStand = new(
        ModelRecipe.Make("factory canister stand", BuildCanisterStand),
        Prop.Standing(0, -0.9f, 0.7f, 1.6f, 0.5f)
    );

    private static readonly Prop Board = new(
        ModelRecipe.Make("factory bay board", static kit => SignOnPosts(kit, 4.6f, 1.1f, 3, 0)),
        Prop.Upright(4.6f, 3.5f, 0.2f)
    );

    /// <summary>
    /// Lines count from 0, and 1.5 is the middle of 0 to 3, which gives -21, -7, 7 and 21. Another
    /// number of bays needs another middle.
    /// </summary>
    public static float BayMiddle(int line) => (line - 1.5f) * Pitch;

    public static Prop BoardNamed(string key) => Board with { Signs = [new(key, new(0, 3, 0.11f), 4.2f, 0.8f)] };

    /// <summary>The straight pieces of a belt, each along its own x axis. The first stops short of the corner, which the second covers.</summary>
    public static IEnumerable<(Vector3 Middle, float Turn, float Length)> Stretches(Vector3[] lane)
    {
        for (var i = 1; i < lane.Length; i++)
        {
            // Successive points must differ, as a step of zero has no direction.
            var along = Vector3.Normalize(lane[i] - lane[i - 1]);
            var from = lane[i - 1] - (along * BeltWidth / 2);
            // The last piece runs half a width past its point, the others end half a width before
            // theirs. InLane's first piece goes from x -16.5 to -12 and its second from z 4.5 to
            // 0, so the second alone fills the corner square.
            var to = lane[i] + (along * BeltWidth / 2 * (i == lane.Length - 1 ? 1 : -1));
            // Z is negated because a positive yaw turns the x axis towards -z: InLane's second
            // piece heads that way and gets 90 degrees.
            yield return ((from + to) / 2, float.RadiansToDegrees(MathF.Atan2(-along.Z, along.X)), Vector3.Distance(from, to));
        }
    }

    /// <summary>
    /// Each box spans two points plus half a belt's width, from the ground up to the belt. It is
    /// square to the axes, so a slanting stretch would get a box far wider than its belt. The 0.5
    /// is half of BeltWidth and has to change with it.
    /// </summary>
    private static IEnumerable<Bounds> BeltSolids(Vector3[] lane) =>
        lane.Zip(
            lane.Skip(1),
            static (a, b) =>
                new Bounds(Vector3.Min(a, b) - new Vector3(0.5f, BeltHeight, 0.5f), Vector3.Max(a, b) + new Vector3(0.5f, 0, 0.5f))
        );

    private static Prop Station(string name, Action<ModelKit> build, string key, float width) =>
        new(
            ModelRecipe.Make(
                name,
                kit =>
                {
                    build(kit);
                    SignOnPosts(kit, 2, 0.55f, 2.5f, -0.7f);
                }
            ),
            Prop.Upright(width, 1.4f, 1.1f)
        )
        {
            Signs = [new(key, new(0, 2.5f, -0.59f), 1.8f, 0.4f)],
        };

    /// <summary>
    /// The board is centred at the height "above", and its face comes to z + 0.09. Lettering has to
    /// lie further out or it sinks in: the hall's is at z + 0.12, that of the stations and bay
    /// boards at z + 0.11.
    /// </summary>
    private static void SignOnPosts(ModelKit kit, float width, float height, float above, float z)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new((width / 2) - 0.1f, 0, z - 0.08f), new(0.09f, above, 0.09f), Palette.DarkSteel);
        kit.Box(new(0, above, z), new(width + 0.12f, height + 0.12f, 0.1f), Palette.Yellow);
        kit.Box(new(0, above, z + 0.04f), new(width, height, 0.1f), Navy, 0);
    }

    /// <summary>
    /// BothSides repeats its body mirrored in x, and Row repeats it with the origin moved on by one
    /// step each time, so parts inside them are placed for the first copy only.
    /// </summary>
    private static void BuildHall(ModelKit kit)
    {
        kit.Block(new(0, -0.5f, Back), new(2 * Half, 2.3f, 0.44f), Brick, 0);
        kit.Block(new(0, 1.8f, Back), new(2 * Half, HallHeight - 1.8f, 0.36f), Plaster, 0);
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(Half, -0.5f, Back / 2), new(0.4f, HallHeight + 0.5f, -Back), Brick, 0);
            using (kit.At(Half + 0.2f, 0, Back / 2, yaw: 90))
                foreach (var x in (float[])[-2.4f, 2.4f])
                    kit.Window(new(x, 3.4f, 0), 2.6f, 2.4f, Palette.White, Palette.Glass, 3, 3);
        }
        foreach (var _ in kit.Row(5, new(Pitch, 0, 0)))
        {
            kit.Block(new(-Half, -0.5f, 0), new(0.9f, HallHeight + 0.5f, 0.7f), Brick, 0.03f);
            kit.Block(new(-Half, 0, 0), new(1, 0.9f, 0.8f), Palette.Yellow, 0.04f);
            kit.Block(new(-Half, -0.5f, Back), new(0.9f, HallHeight + 0.5f, 0.7f), Brick, 0.03f);
        }
        kit.Box(new(0, HallHeight - 0.7f, 0), new(2 * Half, 1.4f, 0.5f), Brick, 0);
        // Subtracting the negative Back makes the slab 11.1 deep. Its top, at 6.15, is where the
        // teeth are set.
        kit.Box(new(0, HallHeight + 0.05f, Back / 2), new((2 * Half) + 1.2f, 0.2f, 1.1f - Back), Plaster, 0.03f);
        // Row already adds 14 for each bay, so the frame stays at BayMiddle(0); BayMiddle(line)
        // would count the step twice.
        foreach (var line in kit.Row(4, new(Pitch, 0, 0)))
            using (kit.At(BayMiddle(0), 0, 0))
                BuildBay(kit, LineColors[line]);
        // Two teeth to a bay: 8 of them, each 7 wide, fill the 56 between the side walls.
        foreach (var _ in kit.Row(8, new(Pitch / 2, 0, 0)))
            using (kit.At(-Half, HallHeight + 0.15f, 0))
                BuildTooth(kit);
        using (kit.At(Name.X, HallHeight, 0))
            SignOnPosts(kit, 14, 1.9f, Name.Y - HallHeight, Name.Z);
        kit.Cylinder(FactoryMachines.ChimneyTop with { Y = 3 }, FactoryMachines.ChimneyTop, 0.85f, Brick, endRadius: 0.6f);
        kit.Cylinder(
            FactoryMachines.ChimneyTop - new Vector3(0, 1.4f, 0),
            FactoryMachines.ChimneyTop - new Vector3(0, 0.7f, 0),
            0.7f,
            Palette.White
        );
    }

    private static void BuildBay(ModelKit kit, Finish color)
    {
        kit.Box(new(0, 5.3f, 0.3f), new(7, 1.05f, 0.18f), color);
        kit.Box(new(0, 2, Back + 0.2f), new(Pitch - 0.9f, 0.4f, 0.06f), color, 0);
        foreach (var x in (float[])[-4.2f, 0, 4.2f])
        {
            // The plaster's faces lie 0.18 from Back, so a window at 0.19 stands just clear of the
            // wall, once inside and once turned round outside.
            kit.Window(new(x, 3.9f, Back + 0.19f), 2.8f, 2, Palette.White, Palette.Glass, 4, 2);
            using (kit.At(x, 3.9f, Back - 0.19f, yaw: 180))
                kit.Window(default, 2.8f, 2, Palette.White, Palette.Glass, 4, 2);
            kit.Box(new(x, HallHeight - 0.2f, -3), new(2, 0.12f, 0.3f), Palette.Lit.Flat, 0);
        }
    }

    /// <summary>
    /// The tooth rises from its low edge at x 0 to a glazed upright at x 7, and the roof sheet runs
    /// 0.2 further to cover the glass.
    /// </summary>
    private static void BuildTooth(ModelKit kit)
    {
        const float width = Pitch / 2;
        foreach (var z in (float[])[0.1f, Back])
            kit.Panel(Brick, 0.3f, new(0, 0, z), new(width, 0, z), new(width, ToothHeight, z));
        kit.Panel(
            Roof,
            0.14f,
            new(0, 0.08f, 0.5f),
            new(width + 0.2f, ToothHeight + 0.15f, 0.5f),
            new(width + 0.2f, ToothHeight + 0.15f, Back - 0.4f),
            new(0, 0.08f, Back - 0.4f)
        );
        kit.Block(new(width - 0.1f, 0, Back / 2), new(0.1f, ToothHeight, -Back), Palette.Glass, 0);
        foreach (var _ in kit.Row(7, new(0, 0, Back / 6)))
            kit.Block(new(width - 0.04f, 0, 0), new(0.12f, ToothHeight, 0.12f), Palette.White, 0);
    }

    private static void BuildGround(ModelKit kit)
    {
        // Between the bays it stops short of the road's verge, which slopes.
        kit.Box(new(0, -0.1f, -1.75f), new(92, 0.2f, 18.5f), Palette.Plinth, 0);
        foreach (var _ in kit.BothSides())
            kit.Box(new(38, -0.1f, 9.25f), new(16, 0.2f, 3.5f), Palette.Plinth, 0);
        // Surfaces that share a height would flicker, so they are stacked: the slab ends at 0, the
        // concrete at 0.01 and the paint at 0.017.
        kit.Box(new(0, 0, -2.2f), new((2 * Half) + 3, 0.02f, 16), Palette.Concrete, 0);
        foreach (var _ in kit.Row(14, new(4, 0, 0)))
            kit.Box(new(-26, 0.012f, 6.1f), new(2.4f, 0.01f, 0.16f), Palette.White.Flat, 0);
        foreach (var _ in kit.BothSides())
        foreach (var side in (float[])[-1, 1])
        {
            // The long sides are longer than the bay by one stripe's width, which fills the
            // corners that the short sides leave open.
            kit.Box(new(38, 0.012f, 7.5f + (side * BayWidth / 2)), new(BayLength + 0.25f, 0.01f, 0.25f), Palette.Yellow.Flat, 0);
            kit.Box(new(38 + (side * BayLength / 2), 0.012f, 7.5f), new(0.25f, 0.01f, BayWidth), Palette.Yellow.Flat, 0);
        }
    }

    private static void BuildBelts(ModelKit kit)
    {
        foreach (var (middle, turn, length) in Stretches(InLane).Concat(Stretches(OutLane)))
            using (kit.At(middle, Maths.Yaw(turn)))
            {
                // The origin is at belt height, and the frame's top lies 0.01 below it to leave
                // room for the moving band that FactorySite lays there.
                kit.Box(new(0, -0.12f, 0), new(length, 0.22f, BeltWidth + 0.06f), Palette.Yellow);
                // A stretch of 4.5 gets 4 legs 1.33 apart, one of 8 gets 6 legs 1.5 apart. A
                // stretch must be at least 1.5 long, or a single leg is left and the step divides
                // by zero.
                var legs = (int)(length / 1.5f) + 1;
                foreach (var _ in kit.Row(legs, new((length - 0.5f) / (legs - 1), 0, 0)))
                foreach (var z in (float[])[-0.42f, 0.42f])
                    kit.Block(new(0.25f - (length / 2), -BeltHeight, z), new(0.09f, BeltHeight - 0.2f, 0.09f), Palette.DarkSteel, 0);
            }
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(TunnelX, 0, 0), new(1.8f, 2.2f, 2.6f), Palette.Teal, 0.1f);
            kit.Box(new(TunnelX, 1.86f, 1.32f), new(1.4f, 0.14f, 0.08f), Palette.Yellow);
            kit.Cylinder(new(TunnelX, 2.2f, -0.6f), new(TunnelX, HallHeight, -0.6f), 0.3f, Palette.Steel);
            foreach (var flap in kit.Row(5, new(0.23f, 0, 0)))
                kit.Box(new(TunnelX - 0.46f, 1.33f, 1.31f), new(0.21f, 0.92f, 0.04f), Palette.Rubber, 0);
        }
    }

    private static void BuildHopper(ModelKit kit)
    {
        kit.Block(default, new(1, 0.5f, 0.8f), Palette.DarkSteel, 0.04f);
        kit.Tapered(new(0, 0.85f, 0), new(0.9f, 0.7f, 0.7f), new(1.7f, 1.6f), Palette.Teal, 0.03f);
        kit.Box(new(0, 1.22f, 0), new(1.62f, 0.08f, 1.2f), Palette.Yellow);
        kit.Box(new(0, 1.26f, 0), new(1.4f, 0.02f, 0.98f), Palette.Rubber, 0);
    }

    private static void BuildCounter(ModelKit kit)
    {
        kit.Block(new(0, 0, -0.35f), new(1.6f, 1.9f, 0.5f), Palette.Teal, 0.05f);
        kit.Box(new(0, 1.3f, -0.1f), new(1.1f, 0.75f, 0.04f), Palette.Rubber, 0);
        kit.Block(new(0, 0, 0.2f), new(1.4f, 0.82f, 0.7f), Palette.Yellow, 0.04f);
        foreach (var _ in kit.Row(5, new(0, 0, 0.13f)))
            kit.Cylinder(new(-0.6f, 0.85f, -0.02f), new(0.6f, 0.85f, -0.02f), 0.05f, Palette.Chrome, 8);
    }

    private static void BuildTerminal(ModelKit kit)
    {
        kit.Block(default, new(1.1f, 1, 0.6f), Palette.Teal, 0.05f);
        kit.Box(new(0, 1.02f, 0.2f), new(1.16f, 0.07f, 0.6f), Palette.Steel);
        foreach (var (i, color) in LineColors.Index())
            kit.Cylinder(new((i - 1.5f) * 0.22f, 1.05f, 0.34f), new((i - 1.5f) * 0.22f, 1.1f, 0.34f), 0.06f, color, 8);
        using (kit.At(0, 1.48f, -0.1f))
        {
            kit.Box(default, new(1.14f, 0.84f, 0.14f), Palette.DarkSteel, 0.04f);
            kit.Box(new(0, 0, 0.07f), new(1, 0.7f, 0.02f), Screen, 0);
            // Each bar is 0.14 shorter than the last and moved by half of that, so all end flush
            // at x 0.4: the first starts at -0.4, the fourth at 0.02.
            foreach (var row in kit.Row(4, new(0, -0.15f, 0)))
                kit.Box(new(row * 0.07f, 0.22f, 0.085f), new(0.8f - (row * 0.14f), 0.07f, 0.01f), Navy, 0);
        }
    }

    private static void BuildCanisterStand(ModelKit kit)
    {
        kit.Box(new(0, 0.03f, 0), new(2.4f, 0.04f, 1), Palette.DarkSteel, 0);
        kit.Block(new(0, 0, -0.9f), new(0.7f, 1.6f, 0.5f), Palette.Red, 0.06f);
        kit.Box(new(0, 1.2f, -0.64f), new(0.46f, 0.3f, 0.03f), Palette.White, 0);
        kit.Tube(Palette.Steel, 0.04f, 6, new(0, 1.6f, -0.9f), new(0, 1.8f, -0.8f), new(0, 1.8f, -0.1f), new(0, 1.4f, 0));
    }
}
