/*
 * Models the office's furniture: two kinds of desk, and one prop with all that is fixed in the
 * room. Each prop pairs a build method, which draws into a ModelKit, with solid boxes written by
 * hand, so a piece that is moved in the drawing must be moved in its box too. OfficeRoom puts the
 * fittings down once and a desk at each workplace. Lengths are measured from the prop's origin at
 * floor level, with the street ahead on positive z and the back wall at negative z.
 */
namespace Quarnby.Content;

/// <summary>What stands in the office. A desk has its sitter's place at the origin, facing forward.</summary>
internal static class OfficeFurniture
{
    /// <summary>
    /// Upper face of the desks, and the planes of the walls on which things hang or against which
    /// they stand.
    /// </summary>
    private const float DeskTop = 0.74f,
        BackWall = -5.2f,
        SideWall = 8.7f;

    /// <summary>Where who comes up the path sees it whole between the posts of the door.</summary>
    public static readonly Vector3 NameAt = new(0.6f, 2.65f, BackWall + 0.14f);
    /// <summary>
    /// Shared by the plate drawn in BuildFittings and the name that OfficeRoom puts over it, so
    /// both grow together.
    /// </summary>
    public static readonly Vector2 NameSize = new(2.9f, 0.56f);

    private static readonly Finish Oak = Finish.Of("#D2A874", 0.3f),
        Walnut = Finish.Of("#8A5C3A", 0.35f),
        Paper = Finish.Of("#FBF8F0").Flat,
        Cloth = Finish.Of("#3F8F92"),
        Screen = Finish.Of("#8FD0E0", 0.6f).Flat with { Glow = 1 };
    /// <summary>
    /// The index formulas below take the remainder by this length, so colours can be added or
    /// removed freely.
    /// </summary>
    private static readonly Finish[] Binders = [Palette.Red, Palette.Blue, Palette.Yellow, Palette.Teal, Palette.Cream];
    /// <summary>
    /// Must stay above the props: static fields are set in the order they are written, and
    /// Furniture reads this one while the props are being made.
    /// </summary>
    private static readonly Baking Indoors = new()
    {
        Reach = 0.4f,
        Levels = 3,
        SwitchAt = [12, 30],
    };

    /// <summary>
    /// Among the fittings only the reception counter, the sofa and the shelves have solids, in that
    /// order; the rug, low table, plants and water stand have none.
    /// </summary>
    public static readonly Prop AdminDesk = Furniture("office desk", BuildAdminDesk, Prop.Standing(0, 0.25f, 2, 1, 1.4f)),
        DriverDesk = Furniture("driver's desk", BuildDriverDesk, Prop.Standing(0, 0.22f, 1.4f, 1, 1.3f)),
        Fittings = Furniture(
            "office fittings",
            BuildFittings,
            Prop.Standing(-3.2f, 2.9f, 2.6f, 1.1f, 0.7f),
            Prop.Standing(-8.2f, 3.2f, 1, 0.9f, 2.3f),
            Prop.Standing(-5.6f, BackWall + 0.2f, 4.8f, 1.9f, 0.4f)
        );

    /// <summary>
    /// Gives each piece the same baking, layer and lack of shadow, so that these are changed in one
    /// place.
    /// </summary>
    private static Prop Furniture(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build, Indoors), solids) { Layer = "PropsSmall", CastsShadow = false };

    /// <summary>
    /// The sitter is at the origin, so the chair is there and the table begins at z = 0.26.
    /// </summary>
    private static void BuildAdminDesk(ModelKit kit)
    {
        Chair(kit, Finish.Of("#6B3A2E", 0.35f), backHeight: 0.72f);
        // A Box is placed by its centre: 0.71 with half of 0.06 above it ends at DeskTop. A Block
        // stands on its base, so the cabinets below start at 0 and reach the underside at 0.68.
        kit.Box(new(0, DeskTop - 0.03f, 0.66f), new(2, 0.06f, 0.8f), Walnut);
        kit.Block(new(0, 0.2f, 0.98f), new(1.3f, 0.48f, 0.03f), Walnut.Darker(0.85f), 0);
        // Drawn once for positive x; the loop gives the other side.
        foreach (var _ in kit.BothSides())
            kit.Block(new(0.76f, 0, 0.66f), new(0.42f, DeskTop - 0.06f, 0.72f), Walnut);
        // From here to the end of the method, height 0 is the table's surface. The nested blocks
        // shift and turn from there, and undo only their own step when they close.
        using var top = kit.At(0, DeskTop, 0);
        Keyboard(kit);
        using (kit.At(0.52f, 0, 0.76f, yaw: 28))
        {
            kit.Block(default, new(0.24f, 0.02f, 0.16f), Palette.Plastic, 0);
            kit.Block(new(0, 0, 0.03f), new(0.05f, 0.2f, 0.03f), Palette.Plastic, 0);
            kit.Block(new(0, 0.12f, 0), new(0.56f, 0.35f, 0.03f), Palette.Plastic, 0.01f);
            kit.Block(new(0, 0.145f, -0.016f), new(0.51f, 0.3f, 0.01f), Screen, 0);
        }
        using (kit.At(-0.75f, 0, 0.8f))
        {
            kit.Lathe(Palette.Yellow, 10, (0.09f, 0), (0.08f, 0.02f), (0.015f, 0.04f), (0.015f, 0.32f));
            kit.Lathe(Finish.Of("#4F9A6A", 0.6f) with { Glow = 0.8f }, 10, (0, 0.3f), (0.16f, 0.3f), (0.07f, 0.44f), (0, 0.44f));
        }
        kit.Block(new(-0.48f, 0, 0.55f), new(0.22f, 0.06f, 0.3f), Paper, 0);
    }

    /// <summary>
    /// Follows the same plan as the other desk with a thinner top, 0.04, so its legs end at 0.70.
    /// </summary>
    private static void BuildDriverDesk(ModelKit kit)
    {
        Chair(kit, Cloth, backHeight: 0.48f);
        kit.Box(new(0, DeskTop - 0.02f, 0.6f), new(1.4f, 0.04f, 0.68f), Oak, 0.01f);
        kit.Block(new(0, 0.36f, 0.88f), new(1.26f, 0.32f, 0.02f), Cloth, 0);
        // Two sides times two depths make the four legs.
        foreach (var _ in kit.BothSides())
        foreach (var z in (ReadOnlySpan<float>)[0.32f, 0.88f])
            kit.Block(new(0.64f, 0, z), new(0.05f, DeskTop - 0.04f, 0.05f), Palette.White, 0);
        // Holds until the method returns, so the things on the desk are placed by their height
        // above the top.
        using var top = kit.At(0, DeskTop, 0);
        Keyboard(kit);
        using (kit.At(0.44f, 0, 0.72f, yaw: 25))
        {
            kit.Block(default, new(0.32f, 0.15f, 0.2f), Palette.Orange);
            kit.Block(new(0, 0.05f, -0.1f), new(0.2f, 0.06f, 0.01f), Screen, 0);
            kit.Cylinder(new(0.11f, 0.15f, 0.05f), new(0.14f, 0.52f, 0.05f), 0.01f, Palette.Plastic, 4, 0);
        }
        kit.Block(new(-0.44f, 0, 0.56f), new(0.24f, 0.012f, 0.32f), Paper, 0);
        kit.Cylinder(new(-0.3f, 0, 0.82f), new(-0.3f, 0.1f, 0.82f), 0.045f, Palette.Red, 8, 0);
    }

    private static void Keyboard(ModelKit kit) => kit.Block(new(0, 0, 0.42f), new(0.46f, 0.025f, 0.16f), Palette.Plastic, 0.005f);

    /// <summary>
    /// Moved back a little from the sitter's origin. The post ends at 0.36, just inside the seat,
    /// whose underside is at 0.35, so no gap shows.
    /// </summary>
    private static void Chair(ModelKit kit, Finish cover, float backHeight)
    {
        using var _ = kit.At(0, 0, -0.05f);
        // One leg reaching from the centre to 0.3, repeated in five directions.
        foreach (var leg in kit.Round(5))
            kit.Box(new(0, 0.04f, 0.15f), new(0.05f, 0.05f, 0.3f), Palette.Plastic, 0);
        kit.Cylinder(new(0, 0.04f, 0), new(0, 0.36f, 0), 0.03f, Palette.Chrome, 6, 0);
        kit.Box(new(0, 0.39f, 0), new(0.52f, 0.08f, 0.48f), cover, 0.03f);
        kit.Block(new(0, 0.45f, -0.27f), new(0.5f, backHeight, 0.08f), cover, 0.03f);
    }

    /// <summary>
    /// Pieces with many parts have their own methods, drawn around a local origin that is set here
    /// or inside them.
    /// </summary>
    private static void BuildFittings(ModelKit kit)
    {
        kit.Block(new(0, 0, 1.6f), new(1.8f, 0.015f, 7), Finish.Of("#3F7A68", 0), 0);
        // The plate's face lies 0.1 before the wall and the name 0.14, so the name is 0.04 clear
        // of it and does not flicker.
        kit.Box(NameAt with { Z = BackWall + 0.05f }, new(NameSize.X + 0.4f, NameSize.Y + 0.3f, 0.1f), BuildingParts.Navy);
        Reception(kit);
        Lounge(kit);
        // Same centre as the third solid of Fittings.
        using (kit.At(-5.6f, 0, BackWall + 0.2f))
            Shelves(kit);
        using (kit.At(5.2f, 2.1f, BackWall + 0.03f))
            RouteMap(kit);
        // Turned so that its front, built towards positive z, looks from the side wall into the
        // room. KeyBoard is this rack; Keyboard, with a small b, is the one on a desk.
        using (kit.At(SideWall - 0.03f, 1.6f, 1.1f, yaw: -90))
            KeyBoard(kit);
        using (kit.At(SideWall - 0.4f, 0, 4.6f))
        {
            kit.Block(default, new(0.36f, 1, 0.36f), Palette.White);
            kit.Lathe(BuildingParts.Water, 10, (0.06f, 1), (0.16f, 1.1f), (0.16f, 1.42f), (0, 1.46f));
        }
        foreach (var side in kit.BothSides())
        {
            // The side goes into the seed, and the next plant adds 4, so that the crowns are not
            // all grown from the same number.
            Plant(kit, new(7.4f, 0, 4.85f), side);
            Plant(kit, new(2.45f, 0, BackWall + 0.45f), side + 4);
            // Columns at x = 2.2 and 6.4 and rows at z = 3.1, 0 and -3.1 make six lamps, twelve
            // with the mirrored half.
            foreach (var column in kit.Row(2, new(4.2f, 0, 0)))
            foreach (var row in kit.Row(3, new(0, 0, -3.1f)))
                kit.Box(new(2.2f, OfficeModels.Ceiling - 0.1f, 3.1f), new(1.8f, 0.06f, 0.4f), Palette.Lit.Flat, 0);
        }
    }

    /// <summary>
    /// The origin is the centre of the first solid of Fittings, so the counter moves by changing
    /// both.
    /// </summary>
    private static void Reception(ModelKit kit)
    {
        using var _ = kit.At(-3.2f, 0, 2.9f);
        kit.Block(default, new(2.5f, 1, 0.6f), Palette.White, 0.04f);
        // Wider than the body by 0.02 on each side, so the coloured band stands out instead of
        // sharing its surface.
        kit.Block(new(0, 0.55f, 0), new(2.54f, 0.16f, 0.64f), Palette.Teal, 0);
        kit.Block(new(0, 1, 0), new(2.7f, 0.05f, 0.76f), Oak);
        kit.Lathe(Palette.Yellow, 8, (0.07f, 1.05f), (0.06f, 1.1f), (0, 1.14f));
        kit.Cylinder(new(-0.9f, 1.05f, 0), new(-0.9f, 1.33f, 0), 0.1f, Palette.Blue, 10);
        kit.Block(new(0.7f, 1.05f, 0), new(0.4f, 0.04f, 0.28f), Paper, 0);
    }

    private static void Lounge(ModelKit kit)
    {
        var leather = Finish.Of("#C8743C", 0.25f);
        kit.Block(new(-7, 0, 3.2f), new(3, 0.015f, 2.9f), Finish.Of("#E4D6B6"), 0);
        kit.Block(new(-8.15f, 0.06f, 3.2f), new(0.9f, 0.38f, 2.2f), leather, 0.07f);
        kit.Block(new(-8.52f, 0.06f, 3.2f), new(0.26f, 0.85f, 2.2f), leather, 0.07f);
        // The two armrests, at the ends of the seat.
        foreach (var z in (ReadOnlySpan<float>)[2.15f, 4.25f])
            kit.Block(new(-8.18f, 0.06f, z), new(0.95f, 0.58f, 0.22f), leather.Darker(0.9f), 0.07f);
        using var _ = kit.At(-6.9f, 0, 3.2f);
        kit.Lathe(Walnut, 14, (0.24f, 0), (0.05f, 0.05f), (0.05f, 0.38f), (0.46f, 0.38f), (0.46f, 0.43f), (0, 0.43f));
    }

    /// <summary>
    /// The origin is on the floor in the middle of the case, so the five uprights run from -2.4 to
    /// 2.4.
    /// </summary>
    private static void Shelves(ModelKit kit)
    {
        kit.Block(new(0, 0, -0.17f), new(4.8f, 1.9f, 0.04f), Oak.Darker(0.85f), 0);
        foreach (var _ in kit.Row(5, new(1.2f, 0, 0)))
            kit.Block(new(-2.4f, 0, 0), new(0.05f, 1.92f, 0.4f), Oak, 0);
        foreach (var shelf in kit.Row(5, new(0, 0.46f, 0)))
        {
            kit.Block(new(0, 0.03f, 0), new(4.8f, 0.04f, 0.38f), Oak, 0);
            // The fifth board is the top of the case and carries no binders.
            if (shelf == 4)
                continue;
            // Leaves gaps that shift from shelf to shelf: places 0, 5 and 10 are empty on the
            // lowest, 3 and 8 on the next. The colour moves two steps per place, so neighbours
            // differ.
            foreach (var i in kit.Row(12, new(0.4f, 0, 0)))
                if ((i + (shelf * 2)) % 5 != 0)
                    kit.Block(new(-2.2f, 0.07f, 0), new(0.26f, 0.33f, 0.28f), Binders[((i * 2) + shelf) % Binders.Length], 0);
        }
    }

    /// <summary>
    /// Land and water meet at y = -0.5, and both stand 0.01 proud of the wooden back so that they
    /// are not hidden in it.
    /// </summary>
    private static void RouteMap(ModelKit kit)
    {
        kit.Box(default, new(3.8f, 2, 0.05f), Walnut, 0.01f);
        kit.Box(new(0, 0.2f, 0.01f), new(3.6f, 1.4f, 0.05f), Finish.Of("#D9D6A4").Flat, 0);
        kit.Box(new(0, -0.7f, 0.01f), new(3.6f, 0.4f, 0.05f), BuildingParts.Water, 0);
        Vector3[] stops =
        [
            new(-1.5f, -0.35f, 0.05f),
            new(-0.8f, 0.3f, 0.05f),
            new(0, 0, 0.05f),
            new(0.7f, 0.6f, 0.05f),
            new(1.5f, 0.1f, 0.05f),
        ];
        // The line and the balls use the same points, so a stop that is moved stays on its route.
        kit.Tube(Palette.Red.Flat, 0.025f, 4, stops);
        foreach (var stop in stops)
            kit.Ball(stop, 0.08f, Palette.Blue, 4);
    }

    /// <summary>
    /// Fifteen keys whose colours run diagonally, since row and place are added. They start at the
    /// board's face, at 0.02.
    /// </summary>
    private static void KeyBoard(ModelKit kit)
    {
        kit.Box(default, new(1.3f, 0.8f, 0.04f), Walnut, 0.01f);
        foreach (var row in kit.Row(3, new(0, 0.23f, 0)))
        foreach (var i in kit.Row(5, new(0.24f, 0, 0)))
            kit.Box(new(-0.48f, -0.23f, 0.03f), new(0.07f, 0.13f, 0.02f), Binders[(row + i) % Binders.Length], 0);
    }

    /// <summary>
    /// The foot is on the floor; the pot ends at 0.45 and the two clumps of leaves overlap above
    /// it.
    /// </summary>
    private static void Plant(ModelKit kit, Vector3 foot, int seed)
    {
        using var _ = kit.At(foot);
        kit.Lathe(Finish.Of("#B8643C"), 8, (0.17f, 0), (0.25f, 0.45f), (0, 0.45f));
        kit.Crown(
            BuildingParts.Leaves,
            seed,
            (new(0, 0.85f, 0), new(0.38f, 0.45f, 0.38f)),
            (new(0.05f, 1.3f, 0), new(0.27f, 0.35f, 0.27f))
        );
    }
}
