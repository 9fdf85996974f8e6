/*
 * Draws the motel's buildings and yard pieces and offers them as props with standing boxes, lights
 * and signs. A prop wraps a recipe, whose Build method draws into a ModelKit; helpers such as
 * Doorway, Roof and Desk draw their part in the frame that kit.At has opened. Unit and office
 * share Roof, Post and the wall measures, so they line up when set side by side. Positions are
 * repeated between drawings and props, so a piece that moves may need its box, lamp or sign moved
 * too.
 */
namespace Quarnby.Content;

/// <summary>The motel from outside. Rooms and office have their origin at the foot of the front wall, which faces forward (+z).</summary>
internal static class MotelModels
{
    /// <summary>
    /// DoorX is the middle of a door one wide, so the opening runs from 0.8 to 1.8 in a unit that
    /// reaches from -2.5 to 2.5.
    /// </summary>
    public const float UnitWidth = 5,
        DoorX = 1.3f;
    /// <summary>
    /// Walkway is how far the roofed strip reaches in front of the wall, Vestibule how deep the
    /// hollow behind a room's door goes.
    /// </summary>
    private const float OfficeWidth = 11,
        Depth = 7,
        WallHeight = 3.1f,
        Walkway = 2.6f,
        Vestibule = 1.3f;

    /// <summary>
    /// Stands on the walkway, 1.9 before the wall. It must stay above PriceList, since static
    /// fields are filled in textual order and PriceList subtracts its Z.
    /// </summary>
    public static readonly Vector3 DeskAt = new(-1, 0, 1.9f);

    /// <summary>The middle of the board with the price, seen from the desk.</summary>
    public static readonly Vector3 PriceList = new(-0.95f, 1.9f, 0.07f - DeskAt.Z);

    /// <summary>On the pylon.</summary>
    public static readonly Sign Name = new("motel_name", new(0, 7.7f, 0.29f), 4.6f, 1.5f) { Color = Color.Hex("#FFE9B8"), SeenFrom = 260 };

    /// <summary>Beside a door, from its middle.</summary>
    public static readonly Sign Number = new("", new(-1.02f, 1.86f, 0.06f), 0.5f, 0.34f) { IsLiteral = true },
        Plate = new("", new(-1.02f, 1.55f, 0.06f), 0.66f, 0.16f) { IsLiteral = true, Color = Color.Hex("#FFD877") };

    /// <summary>
    /// These finishes and Building below have to precede the props: an initialiser that ran before
    /// them would read unset values.
    /// </summary>
    private static readonly Finish Stucco = Finish.Of("#EFDDB8"),
        Band = Finish.Of("#6F9C98"),
        Tiles = Finish.Of("#A9533C"),
        Board = Finish.Of("#1F4A4E", 0.2f),
        Brass = Finish.Of("#D9B25A", 0.6f),
        Walnut = Finish.Of("#8A5C3A", 0.25f),
        Line = Finish.Of("#E9E3D2").Flat,
        LitPane = Palette.Glass with { Glow = 0.75f },
        Hall = Finish.Of("#E8B979").Flat with { Glow = 0.22f },
        PinkNeon = Finish.Of("#FF5E7A").Flat with { Glow = 1 },
        BlueNeon = Finish.Of("#5FE0D8").Flat with { Glow = 0.8f };
    /// <summary>
    /// Unit and office use it as it is; leaf and pylon copy it with one value changed.
    /// </summary>
    private static readonly Baking Building = new()
    {
        Reach = 1.2f,
        LongestEdge = 2.6f,
        SwitchAt = [22, 50, 120],
        DropShare = 0.7f,
    };

    /// <summary>
    /// The first box fills the whole building, the hollow behind the door included. The second
    /// stands at x -2.4, z 2.4, where BuildUnit puts the post.
    /// </summary>
    public static readonly Prop Unit = new(
        ModelRecipe.Make("motel unit", BuildUnit, Building),
        Prop.Standing(0, -Depth / 2, UnitWidth, 4, Depth),
        Prop.Standing(-(UnitWidth / 2) + 0.1f, Walkway - 0.2f, 0.16f, WallHeight, 0.16f)
    )
    {
        // The light hangs at the height of the lit box in Doorway, 0.85 beside the door, and a
        // little further from the wall.
        Layer = "Buildings",
        Light = Porch(new(DoorX + 0.85f, 2.2f, 0.25f), 5),
    };

    /// <summary>
    /// After the building come the desk, its two sides and the drinks machine. The sides are as
    /// deep as DeskAt.Z, so they run from the wall to the desk and close off the space behind it.
    /// The sign lies 0.02 before the face of the roof board: 2.6 + 0.42 against 2.6 + 0.3 + 0.1.
    /// </summary>
    public static readonly Prop Office = new(
        ModelRecipe.Make("motel office", BuildOffice, Building),
        Prop.Standing(0, -Depth / 2, OfficeWidth, 4, Depth),
        Prop.Standing(DeskAt.X, DeskAt.Z, 3.6f, 1.1f, 0.7f),
        Prop.Standing(DeskAt.X - 1.68f, DeskAt.Z / 2, 0.2f, 1.1f, DeskAt.Z),
        Prop.Standing(DeskAt.X + 1.68f, DeskAt.Z / 2, 0.2f, 1.1f, DeskAt.Z),
        Prop.Standing(-4.4f, 0.4f, 1, 1.9f, 0.8f)
    )
    {
        Layer = "Buildings",
        Light = Porch(new(DeskAt.X, 2.85f, 2), 9) with { Halo = 0.3f },
        Signs = [new("motel_prompt_reception", new(DeskAt.X, 3.72f, Walkway + 0.42f), 4.2f, 0.8f) { Color = Name.Color }],
    };

    /// <summary>
    /// The leaf is a prop of its own, apart from the unit, so it can be turned without redrawing
    /// the building. It has no standing box.
    /// </summary>
    public static readonly Prop Leaf =
            new(ModelRecipe.Make("motel door", BuildLeaf, Building with { Reach = 0.2f })) { CastsShadow = false },
        Planter = new(ModelRecipe.Make("motel planter", BuildPlanter), Prop.Upright(2.4f, 0.5f, 2.4f)),
        Pylon =
            new(ModelRecipe.Make("motel pylon", BuildPylon, Building with { DropShare = 0.3f }), Prop.Upright(3, 6, 0.9f))
            {
                Layer = "Buildings",
                Light = new()
                {
                    Position = new(0, 6, 0),
                    Height = 6,
                    Light = new(1.4f, 0.45f, 0.6f),
                    Radius = 11,
                },
            };

    /// <summary>
    /// Height is read from the position, so the two can't drift apart. The office replaces the halo
    /// on the result.
    /// </summary>
    private static LampLight Porch(Vector3 at, float radius) =>
        new()
        {
            Position = at,
            Height = at.Y,
            Light = new(1.7f, 1.1f, 0.5f),
            Radius = radius,
            Halo = 0.25f,
        };

    /// <summary>
    /// A Block is placed by the middle of its foot, a Box by its middle. The wall can't be cut, so
    /// the doorway is left free between four blocks: one behind from z -7 to -1.3, one on either
    /// side and a lintel.
    /// </summary>
    private static void BuildUnit(ModelKit kit)
    {
        const float half = UnitWidth / 2;
        kit.Block(new(0, 0, -(Depth + Vestibule) / 2), new(UnitWidth, WallHeight, Depth - Vestibule), Stucco, 0);
        // The left piece runs from -2.5 to 0.8, so it is 3.3 wide around -0.85; the right one from
        // 1.8 to 2.5, 0.7 wide around 2.15. The coloured band is laid per piece to keep it out of
        // the doorway.
        foreach (var (left, right) in (ReadOnlySpan<(float, float)>)[(-half, DoorX - 0.5f), (DoorX + 0.5f, half)])
        {
            kit.Block(new((left + right) / 2, 0, -Vestibule / 2), new(right - left, WallHeight, Vestibule), Stucco, 0);
            kit.Block(new((left + right) / 2, 0, 0), new(right - left, 0.85f, 0.04f), Band.Flat, 0);
        }
        // The lintel fills what is left above the opening, from 2.15 up to 3.1.
        kit.Block(new(DoorX, 2.15f, -Vestibule / 2), new(1, WallHeight - 2.15f, Vestibule), Stucco, 0);
        // Inside this frame x counts from the middle of the door, as it does for the signs Number
        // and Plate.
        using (kit.At(DoorX, 0, 0))
            Doorway(kit);
        kit.Window(new(-1.25f, 1.65f, 0.01f), 1.6f, 1.2f, Palette.White, LitPane);
        // Curtains just inside the ends of the window, which spans -2.05 to -0.45.
        foreach (var x in (float[])[-1.88f, -0.62f])
            kit.Box(new(x, 1.65f, 0.02f), new(0.3f, 1.14f, 0.02f), Finish.Of("#D9883B").Flat with { Glow = 0.25f }, 0);
        // Half a turn at the rear wall makes +z point outwards there, so the window is drawn as on
        // the front.
        using (kit.At(0, 0, -Depth, yaw: 180))
            kit.Window(new(0, 1.7f, 0.01f), 2, 1.2f, Palette.White, Palette.Glass);
        AirConditioner(kit, new(-1.6f, 0.3f, 0.16f));
        using (kit.At(-0.45f, 0.05f, 0.5f, yaw: 12))
            Chair(kit);
        Roof(kit, UnitWidth);
        // One post, on the left edge: units set 5 apart find their right-hand post in the next
        // unit.
        Post(kit, -half + 0.1f);
        // Half a parking line on either edge, 0.07 wide; two units side by side complete it to
        // 0.14.
        foreach (var _ in kit.BothSides())
            kit.Panel(Line, 0, new(2.43f, 0.04f, 3.4f), new(2.43f, 0.04f, 8.6f), new(half, 0.04f, 8.6f), new(half, 0.04f, 3.4f));
        kit.Block(new(0, 0, 3.5f), new(1.7f, 0.13f, 0.18f), Palette.Yellow with { Gloss = 0.1f });
    }

    /// <summary>With a warm little hall behind it, for when the door stands open.</summary>
    private static void Doorway(ModelKit kit)
    {
        // BothSides repeats the drawing mirrored in x, so the jamb at 0.54 also appears at -0.54.
        // The thin second block lines the raw side of the hollow in the hall's colour.
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(0.54f, 0, 0.01f), new(0.1f, 2.15f, 0.08f), Palette.White.Flat, 0.01f);
            kit.Block(new(0.495f, 0, -Vestibule / 2), new(0.01f, 2.15f, Vestibule - 0.2f), Hall.Darker(0.9f), 0);
        }
        kit.Box(new(0, 2.19f, 0.01f), new(1.18f, 0.1f, 0.08f), Palette.White.Flat, 0.01f);
        // Stands 0.01 clear of the block behind it, which begins at -1.3; in the same plane the
        // two faces would flicker.
        kit.Block(new(0, 0, -Vestibule + 0.02f), new(1, 2.15f, 0.02f), Hall, 0);
        kit.Block(new(0, 0, -Vestibule / 2), new(1, 0.055f, Vestibule), Finish.Of("#9C6B4E").Flat, 0);
        kit.Box(new(0, 1.55f, -Vestibule + 0.05f), new(0.46f, 0.36f, 0.03f), Walnut.Flat, 0);
        kit.Box(new(0, 1.55f, -Vestibule + 0.06f), new(0.38f, 0.28f, 0.03f), Palette.Teal.Flat, 0);
        kit.Block(new(0, 0.05f, 0.4f), new(0.85f, 0.015f, 0.5f), Walnut.Darker(0.7f).Flat, 0);
        // Backs both signs: it reaches from 1.44 to 2.06, Plate begins at 1.47 and Number ends at
        // 2.03. Its face is at 0.04, the signs float at 0.06.
        kit.Box(new(Number.At.X, 1.75f, 0.02f), new(0.72f, 0.62f, 0.04f), Board.Flat, 0.012f);
        kit.Box(new(0.85f, 2.33f, 0.08f), new(0.17f, 0.04f, 0.18f), Palette.DarkSteel, 0.01f);
        kit.Box(new(0.85f, 2.2f, 0.09f), new(0.13f, 0.22f, 0.13f), Palette.Lit.Flat, 0.02f);
    }

    /// <summary>
    /// The origin is the middle of the leaf's foot, not its hinged edge, so swinging it needs a
    /// shift of half its width.
    /// </summary>
    private static void BuildLeaf(ModelKit kit)
    {
        kit.Block(new(0, 0.05f, -0.04f), new(1, 2.1f, 0.05f), Palette.Teal, 0.008f);
        // The panels are 0.07 deep in a leaf of 0.05 and so stand out by 0.01 on both faces, one
        // box serving inside and outside. The handle passes through in the same way, in the gap
        // between 0.89 and 1.15.
        foreach (var (y, height) in (ReadOnlySpan<(float, float)>)[(0.58f, 0.62f), (1.55f, 0.8f)])
            kit.Box(new(0, y, -0.04f), new(0.68f, height, 0.07f), Palette.Teal.Darker(0.86f).Flat, 0.01f);
        kit.Box(new(0.37f, 1.04f, -0.04f), new(0.14f, 0.03f, 0.15f), Brass, 0.01f);
    }

    /// <summary>
    /// A solid block without a doorway: the desk stands outside, under the roof.
    /// </summary>
    private static void BuildOffice(ModelKit kit)
    {
        kit.Block(new(0, 0, -Depth / 2), new(OfficeWidth, WallHeight, Depth), Stucco, 0);
        // Wider by 0.02 and shifted by half of that, so the band stands out on the right but ends
        // flush at -5.5 on the left, where another building can adjoin.
        kit.Block(new(0.01f, 0, -Depth / 2), new(OfficeWidth + 0.02f, 0.85f, Depth + 0.04f), Band.Flat, 0);
        kit.Window(new(3.4f, 1.7f, 0.01f), 3, 1.3f, Palette.White, LitPane, columns: 3);
        using (kit.At(OfficeWidth / 2, 0, -Depth / 2, yaw: 90))
            kit.Window(new(0, 1.7f, 0.01f), 3, 1.3f, Palette.White, LitPane, columns: 3);
        Roof(kit, OfficeWidth);
        foreach (var x in (float[])[-5.4f, 5.4f])
            Post(kit, x);
        using (kit.At(DeskAt.X, 3.72f, Walkway + 0.3f))
        {
            kit.Box(default, new(4.8f, 1.1f, 0.2f), Board, 0.04f);
            Outline(kit, BlueNeon, 2.28f, 0.46f, 0.12f, 0.025f);
        }
        kit.Box(new(DeskAt.X, 2.98f, 2), new(0.5f, 0.1f, 0.5f), Palette.Lit.Flat);
        using (kit.At(DeskAt))
            Desk(kit);
        // This frame starts at the wall, not at the desk, though it shares the desk's x.
        using (kit.At(DeskAt.X, 0, 0))
            BehindTheDesk(kit);
        using (kit.At(-4.4f, 0.05f, 0.4f))
            DrinksMachine(kit);
        foreach (var x in (float[])[2.8f, 3.9f])
            using (kit.At(x, 0.05f, 0.55f))
                Chair(kit);
    }

    /// <summary>
    /// The body of 1.02 and the top of 0.06 put the surface at 1.08, the height at which the things
    /// on it start.
    /// </summary>
    private static void Desk(ModelKit kit)
    {
        kit.Block(default, new(3.5f, 1.02f, 0.55f), Walnut);
        kit.Block(new(0, 1.02f, 0), new(3.7f, 0.06f, 0.72f), Palette.Cream);
        // Row leaves the first piece in place and moves the rest by the step: -1.26, -0.42, 0.42
        // and 1.26, even about the middle.
        foreach (var _ in kit.Row(4, new(0.84f, 0, 0)))
            kit.Box(new(-1.26f, 0.56f, 0.28f), new(0.72f, 0.7f, 0.03f), Band.Flat, 0.01f);
        // Reaches back by DeskAt.Z, exactly to the wall; the office's side boxes follow the same
        // measure.
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.68f, 0, -DeskAt.Z / 2), new(0.12f, 1.02f, DeskAt.Z), Walnut);
        using (kit.At(0.75f, 1.08f, 0.15f))
            kit.Lathe(Brass, 12, (0.085f, 0), (0.08f, 0.04f), (0.05f, 0.08f), (0.01f, 0.09f), (0.012f, 0.12f), (0, 0.12f));
        using (kit.At(-0.55f, 1.08f, 0.08f, yaw: 10))
        {
            kit.Block(default, new(0.5f, 0.02f, 0.34f), Palette.Red, 0.005f);
            kit.Block(new(0, 0.02f, 0), new(0.46f, 0.02f, 0.3f), Palette.White, 0.008f);
        }
        kit.Cylinder(new(-1.45f, 1.08f, 0), new(-1.45f, 1.26f, 0), 0.08f, Tiles, 10, 0.01f, 0.11f);
        kit.Ball(new(-1.45f, 1.42f, 0), new Vector3(0.19f, 0.21f, 0.19f), Finish.Of("#5E8F3E"), 5, 0.2f);
    }

    private static void BehindTheDesk(ModelKit kit)
    {
        kit.Box(new(0.85f, 1.9f, 0.03f), new(1.4f, 0.85f, 0.05f), Walnut.Flat, 0.01f);
        // Two rows of five hooks from 0.35 to 1.35, centred on the board at 0.85. The tags
        // alternate by column, beginning and ending with red.
        foreach (var _ in kit.Row(2, new(0, 0.38f, 0)))
        foreach (var i in kit.Row(5, new(0.25f, 0, 0)))
        {
            kit.Box(new(0.35f, 1.79f, 0.07f), new(0.025f, 0.12f, 0.015f), Brass.Flat, 0);
            kit.Box(new(0.35f, 1.67f, 0.07f), new(0.09f, 0.14f, 0.02f), (i % 2 == 0 ? Palette.Red : Palette.Cream).Flat, 0);
        }
        kit.Box(new(PriceList.X, PriceList.Y, 0.03f), new(1.4f, 0.85f, 0.05f), Board.Flat, 0.01f);
    }

    private static void DrinksMachine(ModelKit kit)
    {
        kit.Block(default, new(0.95f, 1.85f, 0.75f), Palette.Red, 0.04f);
        kit.Box(new(0.11f, 1.17f, 0.375f), new(0.58f, 1.1f, 0.02f), Palette.Lit.Flat with { Glow = 0.4f }, 0);
        kit.Box(new(0.11f, 0.33f, 0.375f), new(0.58f, 0.18f, 0.02f), Palette.Plastic.Flat, 0);
        kit.Box(new(-0.32f, 1.2f, 0.375f), new(0.14f, 0.45f, 0.02f), Palette.Steel.Flat, 0);
        Finish[] drinks = [Palette.Orange, Palette.Teal, Palette.Red, Palette.Blue];
        // Adding the shelf shifts the colours by one per row: the lowest begins with orange, the
        // next with teal, the third with red. The modulo brings the fourth column back into the
        // array.
        foreach (var shelf in kit.Row(3, new(0, 0.34f, 0)))
        foreach (var i in kit.Row(4, new(0.135f, 0, 0)))
            kit.Box(new(-0.09f, 0.82f, 0.385f), new(0.08f, 0.22f, 0.02f), drinks[(i + shelf) % drinks.Length].Flat, 0);
    }

    private static void AirConditioner(ModelKit kit, Vector3 foot)
    {
        kit.Block(foot, new(0.75f, 0.48f, 0.3f), Palette.White);
        foreach (var _ in kit.Row(4, new(0, 0.085f, 0)))
            kit.Box(foot + new Vector3(0, 0.11f, 0.15f), new(0.6f, 0.035f, 0.015f), Palette.Steel.Flat, 0);
    }

    /// <summary>
    /// Faces +z. A single bent tube makes front leg, armrest and rear leg, and is mirrored for the
    /// other side.
    /// </summary>
    private static void Chair(ModelKit kit)
    {
        kit.Box(new(0, 0.42f, 0.02f), new(0.48f, 0.04f, 0.46f), Palette.Orange);
        kit.Box(new(0, 0.72f, -0.23f), new(0.48f, 0.38f, 0.04f), Palette.Orange);
        foreach (var _ in kit.BothSides())
            kit.Tube(
                Palette.White,
                0.016f,
                4,
                new(0.26f, 0, 0.23f),
                new(0.26f, 0.62f, 0.21f),
                new(0.26f, 0.62f, -0.23f),
                new(0.26f, 0, -0.27f)
            );
    }

    /// <summary>Over the rooms and the walkway, with a strip of neon along its edge.</summary>
    private static void Roof(ModelKit kit, float width)
    {
        // The gable is drawn in side view as (z, y) points and stretched over the width; two slabs
        // then cover its slopes, reaching 0.15 past the eaves.
        const float back = -Depth - 0.4f,
            ridge = -2.6f;
        kit.Plate(Stucco, Facing.Side, width, 0, new(back, WallHeight), new(ridge, 4.6f), new(Walkway, WallHeight));
        kit.Beam(new(0, WallHeight + 0.02f, Walkway + 0.15f), new(0, 4.68f, ridge), width, 0.12f, Tiles, 0);
        kit.Beam(new(0, WallHeight + 0.02f, back - 0.15f), new(0, 4.68f, ridge), width, 0.12f, Tiles, 0);
        // Ribs start 0.25 from the edge and stand 0.5 apart, ten on a unit, so the spacing carries
        // on across a neighbour's roof. From level 2 on the condition fails at once and they are
        // left out.
        for (var x = 0.25f - (width / 2); x < width / 2 && kit.Level < 2; x += 0.5f)
            kit.Strut(new(x, WallHeight + 0.1f, Walkway + 0.12f), new(x, 4.75f, ridge), 0.09f, Tiles.Darker(0.9f).Flat);
        kit.Box(new(0, 4.76f, ridge), new(width, 0.14f, 0.3f), Tiles.Darker(0.85f), 0);
        kit.Box(new(0, WallHeight - 0.1f, Walkway), new(width, 0.34f, 0.12f), Palette.White, 0);
        kit.Box(new(0, WallHeight - 0.12f, Walkway + 0.07f), new(width, 0.06f, 0.04f), BlueNeon, 0);
        // The slab is 0.05 thick, which is why chairs and the drinks machine are placed at y 0.05.
        kit.Block(new(0, 0, Walkway / 2), new(width, 0.05f, Walkway), Finish.Of("#C9A98A").Flat, 0);
    }

    /// <summary>
    /// The unit's second standing box repeats this z and thickness.
    /// </summary>
    private static void Post(ModelKit kit, float x) => kit.Block(new(x, 0, Walkway - 0.2f), new(0.16f, WallHeight, 0.16f), Palette.White);

    private static void BuildPylon(ModelKit kit)
    {
        kit.Block(default, new(3, 0.5f, 0.9f), Palette.Plinth, 0.05f);
        foreach (var _ in kit.BothSides())
            kit.Block(new(1, 0, 0), new(0.24f, 6.8f, 0.24f), Palette.White);
        kit.Box(new(0, 7.7f, 0), new(5.4f, 2.2f, 0.5f), Board, 0.1f);
        kit.Box(new(0, 5.6f, 0), new(3, 1.4f, 0.36f), Palette.Red, 0.08f);
        kit.Plate(
            Palette.Lit.Flat with
            {
                Color = Color.Hex("#FFCB45"),
            },
            Facing.Front,
            0.24f,
            0,
            [.. Enumerable.Range(0, 10).Select(StarPoint)]
        );
        // The second pass is turned by half, which gives the back of both boards the same neon.
        foreach (var _ in kit.Round(2))
        {
            using (kit.At(0, Name.At.Y, 0))
                Outline(kit, PinkNeon, 2.52f, 0.94f, 0.27f, 0.05f);
            // A bed.
            using (kit.At(0, 5.6f, 0.2f))
            {
                var neon = Palette.Lit.Flat;
                kit.Tube(neon, 0.045f, 4, new(0.9f, 0.45f, 0), new(0.9f, -0.45f, 0));
                kit.Tube(neon, 0.045f, 4, new(0.9f, -0.22f, 0), new(-0.9f, -0.22f, 0));
                kit.Tube(
                    neon,
                    0.045f,
                    4,
                    new(0.25f, -0.22f, 0),
                    new(0.25f, 0.2f, 0),
                    new(-0.7f, 0.2f, 0),
                    new(-0.9f, 0, 0),
                    new(-0.9f, -0.45f, 0)
                );
                kit.Ball(new(0.57f, 0.08f, 0), new Vector3(0.16f, 0.16f, 0.04f), neon);
            }
        }

        // Ten points 36 degrees apart, from the top. Even ones lie 0.95 from the centre, odd ones
        // 0.42: point 0 is at (0, 10.5), point 1 near (0.25, 9.89). The two lowest tips end near
        // 8.78, just inside the board's top edge at 8.8.
        static Vector2 StarPoint(int i)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            return new Vector2(0, 9.55f) + (new Vector2(sin, cos) * (i % 2 == 0 ? 0.95f : 0.42f));
        }
    }

    /// <summary>
    /// The green ends at 0.42, showing 0.02 above the tub's rim.
    /// </summary>
    private static void BuildPlanter(ModelKit kit)
    {
        kit.Block(default, new(2.4f, 0.4f, 2.4f), Stucco, 0.04f);
        kit.Block(new(0, 0.3f, 0), new(2.1f, 0.12f, 2.1f), Finish.Of("#7C9142").Flat, 0);
    }

    /// <summary>
    /// Takes half the width and height. The tube begins and ends in the middle of the lower edge,
    /// so the seam falls on a straight stretch and the four corners bend alike.
    /// </summary>
    private static void Outline(ModelKit kit, Finish neon, float x, float y, float z, float radius) =>
        kit.Tube(neon, radius, 4, new(0, -y, z), new(x, -y, z), new(x, y, z), new(-x, y, z), new(-x, -y, z), new(0, -y, z));
}
