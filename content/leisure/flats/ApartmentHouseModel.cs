/*
 * Builds the model of the house at several levels of detail, with its origin on the ground in the
 * middle of the plan. Build raises the walls in three bands of two floors, then the staircase
 * tower, the storeys and the roof. Each storey moves the kit to a flat's place on the wall and
 * lets the floor decide which kind of balcony is drawn there. A number called room travels down
 * from Storey to the panes and varies windows, washing and plants without any random state. Higher
 * values of kit.Level leave out more of the small parts.
 */
namespace Quarnby.Content;

/// <summary>Six floors of ten flats around one staircase. The higher the tier, the finer its balconies.</summary>
internal static class ApartmentHouseModel
{
    public const float Width = 50,
        Depth = 12,
        Plinth = 0.45f;
    /// <summary>
    /// Width has to equal ten bays and the stairs: 10 * 4.6 + 4 = 50. Top comes to 0.45 + 6 * 3 =
    /// 18.45.
    /// </summary>
    private const float Floor = 3,
        Stairs = 4,
        Bay = 4.6f,
        Top = Plinth + (Floors * Floor);
    private const int Floors = 6,
        FlatsAside = 5;

    /// <summary>
    /// Static fields are set in the order of the text, so the finishes stand above House, whose
    /// recipe uses them.
    /// </summary>
    private static readonly Finish Base = Finish.Of("#CBB79A"),
        Plaster = Finish.Of("#E3D6BE"),
        Stone = Finish.Of("#F0E8DA"),
        Brick = Finish.Of("#B4603F"),
        Loggia = Finish.Of("#6F8F90"),
        Leaves = Finish.Of("#5E8F3E"),
        Teak = Finish.Of("#8A5C3A"),
        Rail = Palette.DarkSteel.Flat,
        Landing = Palette.Glass with { Glow = 0.55f };
    private static readonly Finish[] Washing = [Palette.White, Finish.Of("#7FB6C9"), Finish.Of("#E58A7B"), Finish.Of("#F0D27A")];

    /// <summary>
    /// The two low bounds cover the ground floor's balconies on either side of the door. Each is
    /// 21.6 wide around x = 13.5, so from 2.7 to 24.3, while the balconies reach from 2.8 to 24.2.
    /// Their height of 1.6 clears the rail, which lies at 1.45.
    /// </summary>
    public static readonly Prop House = new(
        ModelRecipe.Make(
            "house of flats",
            Build,
            new()
            {
                Reach = 2.5f,
                LongestEdge = 5,
                SwitchAt = [50, 100, 220],
            },
            vanishAt: 780
        ),
        Prop.Upright(Width, Top, Depth),
        Prop.Standing((Width + Stairs) / 4, (Depth / 2) + 0.55f, (Width - Stairs) / 2 - 1.4f, 1.6f, 1.1f),
        Prop.Standing(-(Width + Stairs) / 4, (Depth / 2) + 0.55f, (Width - Stairs) / 2 - 1.4f, 1.6f, 1.1f)
    )
    {
        Layer = "Buildings",
        Opaque = Prop.Inside(Width, Top - 1, Depth),
    };

    private static void Build(ModelKit kit)
    {
        // The three bands follow the tiers in Front: floors 0 and 1, 2 and 3, 4 and 5. A change to
        // one needs the same change to the other.
        HouseParts.Walls(kit, default, new(Width, Plinth + (2 * Floor), Depth), Base);
        kit.Block(new(0, Plinth + (2 * Floor), 0), new(Width, 2 * Floor, Depth), Plaster, 0);
        kit.Block(new(0, Plinth + (4 * Floor), 0), new(Width, 2 * Floor, Depth), Stone, 0);
        // Row moves the kit by its step each time round, so one box gives the ledges under the
        // second and third band. They stand 0.12 proud of the walls.
        if (!HouseParts.IsFar(kit))
            foreach (var _ in kit.Row(2, new(0, 2 * Floor, 0)))
                kit.Box(new(0, Plinth + (2 * Floor) - 0.1f, 0), new(Width + 0.24f, 0.2f, Depth + 0.24f), Stone.Flat, 0);
        Staircase(kit);
        for (var floor = 0; floor < Floors; floor++)
            using (kit.At(0, Plinth + (floor * Floor), 0))
                Storey(kit, floor);
        Roof(kit);
    }

    private static void Storey(ModelKit kit, int floor)
    {
        // The kit is already at this storey's floor. Each using moves it on to one flat and takes
        // that move back at the end, so the flats don't add up.
        for (var flat = 0; flat < 2 * FlatsAside; flat++)
        {
            // Flats 0 to 4 lie left of the stairs and 5 to 9 right of them, each half pushed out
            // by half the staircase. Flat 0 gets -4.5 * 4.6 - 2 = -22.7, and flats 4 and 5 get
            // -4.3 and 4.3.
            var x = ((flat - FlatsAside + 0.5f) * Bay) + (flat < FlatsAside ? -Stairs / 2 : Stairs / 2);
            // A fixed mix of flat and floor, so the same flat looks the same at every level of
            // detail. Flat 4 on floor 2 gives 16 + 8 + 6 + 1 = 31. It must not turn negative,
            // since it picks from Washing by remainder.
            var room = (flat * flat) + (flat * floor) + (floor * 3) + (flat / 3);
            using (kit.At(x, 0, Depth / 2))
                Front(kit, floor, room);
            using (kit.At(x, 0, -Depth / 2, yaw: 180))
                Glazing(kit, 1.65f, 2.2f, 1.4f, room + 2, 2);
        }
        // The cast cuts 2.6 to 2, and the 3 added keeps the number from falling below zero: floor
        // 0, side -1 and z -2.6 give 0 - 1 - 2 + 3 = 0.
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        foreach (var z in (ReadOnlySpan<float>)[-2.6f, 2.6f])
            using (kit.At(Width / 2 * side, 0, z, yaw: 90 * side))
                Glazing(kit, 1.65f, 1.4f, 1.4f, floor + side + (int)z + 3, 2);
    }

    private static void Front(ModelKit kit, int floor, int room)
    {
        if (floor < 2)
            RailedBalcony(kit, room);
        else if (floor < 4)
            GlazedLoggia(kit, room);
        else
            Terrace(kit, room);
    }

    private static void RailedBalcony(ModelKit kit, int room)
    {
        const float half = 1.5f,
            reach = 1.05f;
        Glazing(kit, 1.45f, 2.1f, 1.8f, room, 3);
        if (HouseParts.IsFar(kit))
            return;
        kit.Block(new(0, -0.12f, reach / 2), new(2 * half + 0.1f, 0.14f, reach + 0.1f), Palette.Concrete, 0);
        kit.Strut(new(-half, 1, reach), new(half, 1, reach), 0.06f, Rail);
        if (kit.Level > 1)
            return;
        // The bars include both ends, hence the division by one less: 11 bars over 3 stand 0.3
        // apart, 6 bars 0.6.
        var bars = kit.Level == 0 ? 11 : 6;
        foreach (var _ in kit.Row(bars, new(2 * half / (bars - 1), 0, 0)))
            kit.Strut(new(-half, 0, reach), new(-half, 1, reach), 0.035f, Rail);
        // The corner bar already belongs to the front row, so the side bars stop short of it, at
        // 0.03, 0.38 and 0.73. At level 1 the count is 0 and only the handrail is left.
        foreach (var _ in kit.BothSides())
        {
            kit.Strut(new(half, 1, 0), new(half, 1, reach), 0.06f, Rail);
            foreach (var bar in kit.Row(kit.Level == 0 ? 3 : 0, new(0, 0, reach / 3)))
                kit.Strut(new(half, 0, 0.03f), new(half, 1, 0.03f), 0.035f, Rail);
        }
        if (room % 3 != 1)
            return;
        // The middle piece is shorter but hangs higher, so all three end at the same line just
        // over the rail: 0.72 + 0.325 and 0.78 + 0.265 are both 1.045.
        foreach (var i in kit.Row(3, new(0.7f, 0, 0)))
            kit.Box(
                new(-0.8f, 0.72f + (0.06f * (i % 2)), reach),
                new(0.55f, 0.65f - (0.12f * (i % 2)), 0.1f),
                Washing[(room + i) % 4].Flat,
                0
            );
    }

    private static void GlazedLoggia(ModelKit kit, int room)
    {
        const float width = 3.4f,
            reach = 0.95f;
        if (HouseParts.IsFar(kit))
        {
            HouseParts.Pane(kit, Loggia, new(0, 0.5f, 0), width, 1, 0.05f);
            Glazing(kit, 1.8f, width, 1.5f, room, 1);
            return;
        }
        // Parapet and glazed part add up to 1.05 + 1.95 = 3, a whole floor, so loggias above each
        // other close without a gap.
        kit.Block(new(0, 0, reach / 2), new(width, 1.05f, reach), Loggia, 0);
        kit.Block(new(0, 1.05f, reach / 2), new(width - 0.06f, 1.95f, reach - 0.04f), HouseParts.Frame, 0);
        // The upper block is 0.04 shallower than the parapet, which puts its face at 0.93. The
        // panes go there, and they need no frame of their own because the block has that finish.
        using (kit.At(0, 0, reach - 0.02f))
            Panes(kit, 1.9f, width - 0.26f, 1.5f, room, kit.Level < 2 ? 4 : 1);
    }

    private static void Terrace(ModelKit kit, int room)
    {
        const float width = 4.2f,
            reach = 1.6f;
        Glazing(kit, 1.45f, 3.5f, 2.55f, room, 3);
        if (HouseParts.IsFar(kit))
            return;
        kit.Block(new(0, -0.2f, reach / 2), new(width, 0.22f, reach), Stone, 0);
        kit.Block(new(0, 0, reach - 0.22f), new(width - 0.1f, 0.55f, 0.4f), Teak, 0);
        kit.Block(new(0, 0.55f, reach - 0.2f), new(width - 0.25f, 0.26f, 0.46f), Leaves.Darker(0.85f), kit.Level == 0 ? 0.1f : 0);
        if (kit.Level > 1)
            return;
        // The bush goes to one end of the planter and the flower box to the other half, at -0.45
        // of the bush's x, so they can't meet. Even rooms have the bush at the right.
        var x = room % 2 == 0 ? 1.55f : -1.55f;
        kit.Ball(new(x, 1.3f, reach - 0.3f), new Vector3(0.42f, 0.7f, 0.42f), Leaves, 4, 0.15f, room);
        kit.Box(new(-x * 0.45f, 0.72f, reach - 0.05f), new(1.1f, 0.26f, 0.26f), Washing[2 + (room % 2)].Flat, 0);
    }

    /// <summary>A window in its frame, on a wall at the origin.</summary>
    private static void Glazing(ModelKit kit, float y, float width, float height, int room, int panes)
    {
        // The frame is one sheet, 0.08 larger on each side than the glass in front of it. It also
        // shows between the panes and so makes the bars. Without it, from level 2 on, a single
        // pane is enough.
        if (kit.Level < 2)
            HouseParts.Pane(kit, HouseParts.Frame, new(0, y, 0), width + 0.16f, height + 0.16f, 0.02f);
        Panes(kit, y, width, height, room, kit.Level < 2 ? panes : 1);
    }

    private static void Panes(ModelKit kit, float y, float width, float height, int room, int count)
    {
        const float bar = 0.07f;
        // One bar is added to the width because there is one bar fewer than panes. A width of 2.1
        // in 3 panes gives a step of 0.723 and panes of 0.653, whose outer edges lie exactly at
        // 1.05. The 2f below keeps the half for even counts.
        var step = (width + bar) / count;
        for (var i = 0; i < count; i++)
            HouseParts.Pane(kit, HouseParts.Room(room), new((i - ((count - 1) / 2f)) * step, y, 0), step - bar, height, 0.05f);
    }

    /// <summary>A brick tower over the door, whose landings are lit all night. It ends in the lift's house.</summary>
    private static void Staircase(ModelKit kit)
    {
        // The tower's face comes to 0.1 before the front wall, since 3.6 + 2.5 is 6.1. The
        // entrance's Wall has the same 0.1, so door and intercom sit on the brick.
        kit.Block(new(0, 0, (Depth / 2) - 2.4f), new(Stairs, Top + 3, 5), Brick, 0.04f);
        kit.Block(new(0, Top + 3, (Depth / 2) - 2.4f), new(Stairs + 0.5f, 0.25f, 5.5f), Stone, 0.03f);
        HouseParts.Pane(kit, Rail, new(0, 13, (Depth / 2) + 0.1f), 1.9f, 14.2f, 0.02f);
        // Ten panes 1.41 apart are centred on the dark strip at 13 and leave 0.11 of it between
        // them as bars.
        foreach (var _ in kit.Row(10, new(0, 1.41f, 0)))
            HouseParts.Pane(kit, Landing, new(0, 6.655f, (Depth / 2) + 0.1f), 1.7f, 1.3f, 0.05f);
    }

    private static void Roof(ModelKit kit)
    {
        kit.Block(new(0, Top, -0.05f), new(Width + 0.9f, 0.3f, Depth + 0.2f), Stone, 0.04f);
        kit.Block(new(0, Top + 0.3f, -0.1f), new(Width - 0.4f, 0.06f, Depth - 0.8f), HouseParts.Slate.Flat, 0);
        // The eaves over the balconies come in two wings, from x = 2 outward, so that the tower
        // can rise between them.
        foreach (var _ in kit.BothSides())
            kit.Block(
                new((Width + Stairs) / 4 + 0.22f, Top, (Depth / 2) + 0.7f),
                new(((Width - Stairs) / 2) + 0.45f, 0.3f, 1.4f),
                Stone,
                0.04f
            );
        using (kit.At(14, Top + 0.3f, -1))
        {
            kit.Cylinder(new(0, 1.2f, 0), new(0, 3.6f, 0), 1.5f, Teak, 12, 0.03f);
            kit.Cylinder(new(0, 3.6f, 0), new(0, 4.3f, 0), 1.65f, HouseParts.Slate, 12, 0, 0.1f);
            foreach (var _ in kit.Round(4))
                kit.Strut(new(1, 0, 1), new(0.9f, 1.3f, 0.9f), 0.14f, Rail);
        }
        if (HouseParts.IsFar(kit))
            return;
        // The gap between 7 and 21 is left for the tank at 14, which is 3.3 wide under its lid.
        // The masts below stand between the blocks at the left.
        foreach (var x in (ReadOnlySpan<float>)[-21, -12, -6, 7, 21])
            kit.Block(new(x, Top + 0.3f, -2), new(1.2f, 1.3f, 0.7f), Brick, 0.03f);
        foreach (var x in (ReadOnlySpan<float>)[-17, -9])
        {
            kit.Strut(new(x, Top, 2), new(x, Top + 4.4f, 2), 0.07f, Rail);
            foreach (var _ in kit.Row(3, new(0, 0.5f, 0)))
                kit.Strut(new(x - 0.7f, Top + 3.1f, 2), new(x + 0.7f, Top + 3.1f, 2), 0.05f, Rail);
        }
    }
}
