/*
 * Builds the tall models of the refinery from turned profiles, blocks and struts. Most props pair
 * a recipe, whose build method draws into a ModelKit, with a few plain solids. The Tower tables
 * drive both columns and lamps: Column draws platforms at Tower.Floors and LampsOf hangs lamps
 * over the same floors, so the two agree by themselves. Pipes, frames and solids, however, repeat
 * places and heights as numbers and have to be changed along with the tables. Column asks
 * kit.Level and leaves out its finest parts on the coarser levels.
 */
namespace Quarnby.Content;

/// <summary>Columns, chimney and flare: the skyline of the refinery.</summary>
internal static class RefineryModels
{
    /// <summary>
    /// Static fields are set in the order in which they are written. Tall, Bright, Gold and Rail
    /// have to stay above the towers and props that read them, or those would receive default
    /// values. The four distances in SwitchAt separate the five levels.
    /// </summary>
    private static readonly Baking Tall = new()
    {
        Reach = 4,
        LongestEdge = 6,
        DropShare = 0.45f,
        Levels = 5,
        SwitchAt = [50, 130, 240, 420],
    };
    private static readonly Finish Bright = Finish.Of("#B7BEC0", 0.4f),
        Gold = Finish.Of("#C9A04E", 0.35f),
        Rail = Palette.Yellow;

    /// <summary>Where smoke and flame leave, above the foot.</summary>
    public const float ChimneyHeight = 50,
        FlareHeight = 56;

    /// <summary>
    /// Shared by the mast, its heads and the light, so that the light stays at the heads.
    /// </summary>
    private const float MastHeight = 12;

    private readonly record struct Tower(float X, float Z, float Radius, float Height, Finish Finish)
    {
        private const float FirstFloor = 6,
            Storey = 7.5f;

        /// <summary>How high its platforms are.</summary>
        public IEnumerable<float> Floors
        {
            get
            {
                // Platforms count down from the head, so the top one is always 1.8 m below it and
                // none comes near the ground. A height of 36 gives 34.2, 26.7, 19.2 and 11.7, as
                // 4.2 is not above 6; a height of 14 gives 12.2 alone.
                for (var floor = Height - 1.8f; floor > FirstFloor; floor -= Storey)
                    yield return floor;
            }
        }
    }

    /// <summary>
    /// The pipes in BuildColumns start over the first, third and fifth of these towers, with place
    /// and height written out as numbers: the one 44 m high has its pipe at 44.8. A change here
    /// needs one there as well.
    /// </summary>
    private static readonly Tower[] Large =
    [
        new(-12, 0, 1.9f, 36, Bright),
        new(-6.5f, 2, 1.3f, 27, Gold),
        new(0, -0.5f, 2.5f, 44, Bright),
        new(6.5f, 2, 1.5f, 32, Bright),
        new(12, 0, 1.6f, 22, Palette.Cream),
    ];
    private static readonly Tower[] Small =
    [
        new(-6, 0, 1.8f, 14, Palette.Cream),
        new(0, 0, 1.1f, 20, Bright),
        new(5.5f, 0, 1.6f, 17, Gold),
    ];

    /// <summary>Where lamps hang over the platforms of <see cref="Columns"/> and <see cref="SmallColumns"/>.</summary>
    public static IEnumerable<Vector3> ColumnLamps => LampsOf(Large);
    public static IEnumerable<Vector3> SmallColumnLamps => LampsOf(Small);

    /// <summary>Over a platform: it glitters from afar, and lights nothing on the ground.</summary>
    public static readonly Prop PlatformLamp = new(
        ModelRecipe.Make(
            "platform lamp",
            static kit =>
            {
                kit.Box(new(0, 0.2f, -0.1f), new(0.44f, 0.08f, 0.6f), Palette.DarkSteel, 0);
                kit.Box(default, new(0.3f, 0.25f, 0.3f), Palette.Lit.Flat, 0);
            }
        )
    )
    {
        CastsShadow = false,
        Light = LampLight.Street with { Radius = 0, Halo = 0.8f },
    };

    /// <summary>12 m high, with four heads.</summary>
    public static readonly Prop Floodlights = new(ModelRecipe.Make("floodlights", BuildFloodlights), Prop.Upright(0.4f, 6, 0.4f))
    {
        Light = LampLight.Street with { Position = new(0, MastHeight, 0), Height = MastHeight, Radius = 24, Halo = 1.6f },
    };

    /// <summary>Five columns in one steel frame, 30 × 14 m.</summary>
    public static readonly Prop Columns = Of("refinery columns", BuildColumns, Prop.Upright(30, 30, 11));

    public static readonly Prop SmallColumns = Of("reactors", BuildSmallColumns, Prop.Upright(17, 20, 7));
    /// <summary>
    /// The second solid is the furnace beside the chimney; its centre at -6 and its sides of 7 and
    /// 8 m match the block in BuildChimney.
    /// </summary>
    public static readonly Prop Chimney = Of("striped chimney", BuildChimney, Prop.Upright(4, 38, 4), Prop.Standing(-6, 0, 7, 9, 8));
    public static readonly Prop Flare = Of("flare", BuildFlare, Prop.Upright(3.4f, 30, 3.4f));

    /// <summary>12 m of pipes on their trestle, along x.</summary>
    public static readonly Prop PipeRack = new(
        ModelRecipe.Make("pipe rack", BuildPipeRack, Tall, vanishAt: 300),
        Prop.Standing(-5.5f, 0, 0.4f, 5, 4),
        Prop.Standing(5.5f, 0, 0.4f, 5, 4)
    )
    {
        Layer = "Buildings",
    };

    /// <summary>What the second to the fifth level add before the plant, in its axes: each a taller pair of columns.</summary>
    public static readonly Prop[] Extensions = [Extension(-26, 24), Extension(26, 30), Extension(-9, 36), Extension(9, 42)];

    /// <summary>
    /// The solid takes the same x and ahead as the model, and the height goes into the name so that
    /// each extension has its own.
    /// </summary>
    private static Prop Extension(float x, float height)
    {
        const float ahead = 9.5f;
        return Of($"refinery extension {height}", kit => BuildExtension(kit, new(x, 0, ahead), height), Prop.Standing(x, ahead, 10, 20, 6));
    }

    private static void BuildExtension(ModelKit kit, Vector3 foot, float height)
    {
        using var _ = kit.At(foot);
        var lower = height * 0.6f;
        kit.Block(new(0, -1, 0), new(12, 1.3f, 7.5f), Palette.Concrete, 0.06f);
        Column(kit, new(-2.5f, 0, 1.9f, height, Palette.Teal));
        Column(kit, new(3, 0, 1.3f, lower, Palette.White));
        Line(kit, new(-2.5f, height + 0.5f, 0), new(3, height + 0.5f, 0), new(3, lower, 0));
        Frame(kit, 10, 3, 2, 4);
    }

    private static Prop Of(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build, Tall), solids) { Layer = "Buildings" };

    private static void BuildColumns(ModelKit kit)
    {
        kit.Block(new(0, -1, 0), new(32, 1.3f, 14), Palette.Concrete, 0.06f);
        foreach (var tower in Large)
            Column(kit, tower);
        // Vapour leaves at the heads and comes down to the coolers.
        Line(kit, new(-12, 36.6f, 0), new(-9.4f, 36.6f, 0), new(-9.4f, 9, 0), new(-9.4f, 9, 4));
        Line(kit, new(0, 44.8f, -0.5f), new(3.2f, 44.8f, -0.5f), new(3.2f, 9, -0.5f), new(3.2f, 9, 4));
        Line(kit, new(12, 22.6f, 0), new(9.6f, 22.6f, 0), new(9.6f, 9, 0), new(9.6f, 9, 4));
        Frame(kit, 30, 5.5f, 3, 4);
        // Row shifts the kit by 5.6 m for each turn, so the one cylinder written here lands at
        // five places with x from -11.2 to 11.2.
        foreach (var i in kit.Row(5, new(5.6f, 0, 0)))
            kit.Cylinder(new(-11.2f, 5.2f, 1.6f), new(-11.2f, 5.2f, 7), 0.75f, i % 2 == 0 ? Palette.Cream : Bright, 12, 0.1f);
    }

    private static void BuildSmallColumns(ModelKit kit)
    {
        kit.Block(new(0, -1, 0), new(18, 1.3f, 8), Palette.Concrete, 0.06f);
        foreach (var tower in Small)
            Column(kit, tower);
        Line(kit, new(0, 20.5f, 0), new(-2.6f, 20.5f, 0), new(-2.6f, 15, 0), new(-6, 15, 0));
        Frame(kit, 17, 3, 2, 4);
    }

    /// <summary>With rings, round platforms and a ladder.</summary>
    private static void Column(ModelKit kit, Tower tower)
    {
        var (x, z, radius, height, finish) = tower;
        using var _ = kit.At(x, 0, z);
        // Each pair is a radius and a height, turned around the upright axis: a foot 10 % wider up
        // to 2.2 m, the straight wall, then a head that closes 0.2 m above the tower's height.
        kit.Lathe(
            finish,
            18,
            (0, 0),
            (radius * 1.1f, 0),
            (radius * 1.1f, 2.2f),
            (radius, 2.8f),
            (radius, height - (radius * 0.5f)),
            (radius * 0.7f, height - 0.1f),
            (0, height + 0.2f)
        );
        for (var ring = 4.5f; ring < height - 2; ring += 3)
            kit.Lathe(
                finish.Darker(0.88f),
                18,
                (radius, ring),
                (radius + 0.07f, ring),
                (radius + 0.07f, ring + 0.18f),
                (radius, ring + 0.18f)
            );
        foreach (var floor in tower.Floors)
        {
            kit.Lathe(
                Palette.DarkSteel,
                14,
                (radius, floor),
                (radius + 1.1f, floor),
                (radius + 1.1f, floor + 0.14f),
                (radius, floor + 0.14f)
            );
            kit.Lathe(
                Rail,
                14,
                (radius + 1.04f, floor + 0.95f),
                (radius + 1.1f, floor + 0.95f),
                (radius + 1.1f, floor + 1.15f),
                (radius + 1.04f, floor + 1.15f)
            );
            // Posts, and the ladder's rungs further down, are drawn on the most detailed level
            // only. The rail and the two sides of the ladder stay on the others, so the outline
            // holds from afar.
            if (kit.Level == 0)
                foreach (var post in kit.Round(10))
                    kit.Strut(new(radius + 1.07f, floor, 0), new(radius + 1.07f, floor + 1, 0), 0.05f, Rail);
        }
        foreach (var side in (ReadOnlySpan<float>)[-0.25f, 0.25f])
            kit.Strut(new(side, 0.3f, radius + 0.32f), new(side, height - 1, radius + 0.32f), 0.06f, Rail);
        if (kit.Level == 0)
            for (var rung = 0.8f; rung < height - 1; rung += 0.5f)
                kit.Strut(new(-0.25f, rung, radius + 0.32f), new(0.25f, rung, radius + 0.32f), 0.035f, Rail);
    }

    /// <summary>
    /// A lamp hangs 1.9 m over its platform and 0.2 m in front of the wall, well within the
    /// platform's width of 1.1 m. The first tower's top lamp comes to (-12, 36.1, 2.1).
    /// </summary>
    private static IEnumerable<Vector3> LampsOf(Tower[] towers) =>
        from tower in towers
        from floor in tower.Floors
        select new Vector3(tower.X, floor + 1.9f, tower.Z + tower.Radius + 0.2f);

    private static void BuildFloodlights(ModelKit kit)
    {
        kit.Block(new(0, -0.3f, 0), new(0.9f, 0.6f, 0.9f), Palette.Concrete, 0.03f);
        kit.Cylinder(default, new(0, MastHeight, 0), 0.13f, Palette.Steel, 8, 0);
        kit.Box(new(0, MastHeight, 0), new(2.2f, 0.1f, 0.1f), Palette.DarkSteel, 0);
        // Round turns the kit, here by half a circle, so the two values of x become four heads
        // that look two ways.
        foreach (var _ in kit.Round(2))
        foreach (var x in (ReadOnlySpan<float>)[-0.75f, 0.75f])
        {
            kit.Box(new(x, MastHeight + 0.06f, 0.24f), new(0.55f, 0.4f, 0.26f), Palette.DarkSteel, 0);
            kit.Box(new(x, MastHeight + 0.02f, 0.38f), new(0.45f, 0.3f, 0.04f), Palette.Lit.Flat, 0);
        }
    }

    private static void Line(ModelKit kit, params ReadOnlySpan<Vector3> path) => kit.Tube(Palette.Steel, 0.32f, 8, path);

    /// <summary>Open floors of steel between the columns.</summary>
    private static void Frame(ModelKit kit, float length, float depth, int floors, float floor)
    {
        // Bays are 5 m or a little more: a length of 30 gives 6 bays and 7 posts, 17 gives 3 bays
        // of 5.67 m. The length must be at least 5, since posts would otherwise be 0 and x not a
        // number.
        var posts = (int)(length / 5);
        for (var i = 0; i <= posts; i++)
        {
            var x = (i * length / posts) - (length / 2);
            // The frame isn't centred in z: it reaches from -depth / 2 to depth. The plates below
            // therefore lie at depth / 4 and are 1.5 times the depth wide, which for a depth of 3
            // covers -1.5 to 3.
            foreach (var z in (ReadOnlySpan<float>)[-depth / 2, depth])
                kit.Block(new(x, 0, z), new(0.3f, floors * floor, 0.3f), Palette.DarkSteel, 0);
            if (i > 0 && i % 2 == 0)
                kit.Strut(new(x, 0.3f, depth), new(x - (length / posts), floor, depth), 0.16f, Palette.DarkSteel);
        }
        for (var i = 1; i <= floors; i++)
        {
            foreach (var z in (ReadOnlySpan<float>)[-depth / 2, depth])
            {
                kit.Box(new(0, i * floor, z), new(length, 0.34f, 0.26f), Palette.Steel, 0);
                kit.Box(new(0, (i * floor) + 1.15f, z), new(length, 0.07f, 0.07f), Rail, 0);
            }
            kit.Box(new(0, i * floor, depth / 4), new(length, 0.08f, depth * 1.5f), Palette.Steel.Darker(0.7f), 0);
        }
    }

    private static void BuildChimney(ModelKit kit)
    {
        const int bands = 10;
        const float band = ChimneyHeight / bands;
        // Each band ends at the radius where the next one begins. The wall narrows from 2.1 at the
        // foot to 1.3 at the head, and the topmost band is red.
        for (var i = 0; i < bands; i++)
            kit.Lathe(i % 2 == 0 ? Palette.White : Palette.Red, 16, (Radius(i), i * band), (Radius(i + 1), (i + 1) * band));
        kit.Lathe(
            Palette.DarkSteel,
            14,
            (Radius(bands), ChimneyHeight),
            (Radius(bands) - 0.25f, ChimneyHeight),
            (Radius(bands) - 0.25f, ChimneyHeight - 1),
            (0, ChimneyHeight - 1)
        );
        foreach (var height in (ReadOnlySpan<float>)[ChimneyHeight - 2, ChimneyHeight / 2])
        {
            // The wall's radius is about 1.33 at 48 m and 1.7 at 25 m, so an inner radius of 1
            // leaves no gap at either platform.
            kit.Lathe(Palette.DarkSteel, 14, (1, height), (2.1f, height), (2.1f, height + 0.15f), (1, height + 0.15f));
            foreach (var _ in kit.Round(3))
                kit.Box(new(0, height + 0.5f, 2), new(0.45f, 0.5f, 0.45f), Palette.Warning, 0);
        }
        // The furnace that it serves.
        kit.Block(new(-6, -0.6f, 0), new(7, 8.6f, 8), Palette.Cream, 0.08f);
        foreach (var i in kit.Row(5, new(1.5f, 0, 0)))
            kit.Box(new(-9, 4, 0), new(0.25f, 8, 8.3f), Palette.Steel, 0);
        kit.Tapered(new(-6, 9, 0), new(6.6f, 2, 7.6f), new(0.4f, 0.3f), Palette.Steel, 0.05f);
        kit.Tube(Palette.Steel, 0.9f, 10, new(-6, 9.6f, 0), new(-6, 11.5f, 0), new(0, 11.5f, 0));

        static float Radius(int i) => 2.1f - (i * 0.08f);
    }

    private static void BuildFlare(ModelKit kit)
    {
        const float mast = FlareHeight - 2;
        kit.Cylinder(new(0, -0.5f, 0), new(0, mast, 0), 0.4f, Palette.Red, 10, 0);
        foreach (var _ in kit.Round(3))
        {
            kit.Beam(new(0, 0, 1.7f), new(0, mast - 4, 0.55f), 0.16f, 0.16f, Palette.Red, 0);
            for (var i = 0; i < 12; i++)
            {
                float low = i * 4,
                    high = low + 4;
                // Each strut climbs 4 m from this leg to the next, so its upper end is turned by
                // 120 degrees, the same angle that Round(3) puts between the legs. The twelfth
                // ends at 48 m, below the end of the legs at 50.
                kit.Strut(new(0, low, Out(low)), Vector3.Transform(new(0, high, Out(high)), Maths.Yaw(120)), 0.09f, Palette.Red);
            }
        }
        kit.Cylinder(new(0, mast, 0), new(0, FlareHeight, 0), 0.5f, Palette.Yellow, 10, 0, 0.75f);
        kit.Cylinder(new(0, FlareHeight - 0.05f, 0), new(0, FlareHeight, 0), 0.6f, Palette.DarkSteel, 10, 0);
        kit.Block(new(0, -1, 0), new(5, 1.3f, 5), Palette.Concrete, 0.05f);

        // How far a leg stands from the axis. It has to match the ends of the beam above: 1.7 at
        // the ground and 0.55 at mast - 4, which is 50 m.
        static float Out(float height) => 1.7f - (height / (mast - 4) * 1.15f);
    }

    private static void BuildPipeRack(ModelKit kit)
    {
        foreach (var x in (ReadOnlySpan<float>)[-5.5f, 5.5f])
        {
            foreach (var z in (ReadOnlySpan<float>)[-1.8f, 1.8f])
                kit.Block(new(x, -0.5f, z), new(0.3f, 5.8f, 0.3f), Palette.Steel, 0.02f);
            foreach (var y in (ReadOnlySpan<float>)[3.6f, 5])
                kit.Box(new(x, y, 0), new(0.3f, 0.3f, 4), Palette.Steel, 0.02f);
        }
        ReadOnlySpan<Finish> paints = [Palette.Cream, Palette.Yellow, Bright, Palette.Teal, Bright, Palette.Red];
        for (var i = 0; i < 6; i++)
        {
            // The first three pipes lie on the lower bar and the others on the upper, 1.15 m
            // apart, and thick and thin alternate. Index 4 gives height 5.35, z 0 and radius 0.26.
            var (y, z, radius) = (i < 3 ? 3.95f : 5.35f, ((i % 3) - 1) * 1.15f, i % 2 == 0 ? 0.26f : 0.17f);
            kit.Cylinder(new(-6, y, z), new(6, y, z), radius, paints[i], 8, 0);
        }
    }
}
