/*
 * Holds the small props of yards and workshops, each drawn by a lambda on a ModelKit. They go
 * through Small, which gives them the same baking, vanishing distance and layer and decides from
 * their solids whether they topple. Spill builds on Small for flat patches of oil, with outlines
 * from Blot, while Crate and Tyre draw parts that are used several times. Heights matter
 * throughout: stacked things repeat at the height of one piece, and the solids roughly follow the
 * pile.
 */
namespace Quarnby.Content;

/// <summary>What lies around where people work.</summary>
internal static class WorkModels
{
    /// <summary>
    /// Must stay above the props, since Small reads it while their static fields are being set.
    /// </summary>
    private static readonly Baking Near = new()
    {
        Reach = 0.8f,
        DropShare = 0.6f,
        SwitchAt = [10, 24, 50],
    };
    private static readonly Finish Pale = Finish.Of("#C2A273"),
        Grey = Finish.Of("#9C8E7B"),
        Sand = Finish.Of("#CDB186");

    public static readonly Prop Pallets = Small(
        "pallets",
        static kit =>
        {
            // A pallet is 0.13 high and the next begins 0.15 up, so a thin gap shows between them.
            // Four make the 0.6 of the solid.
            foreach (var layer in kit.Row(4, new(0, 0.15f, 0)))
                using (kit.At(layer % 2 * 0.05f, 0, 0, yaw: layer * 3 % 5))
                {
                    foreach (var i in kit.Row(3, new(0, 0, 0.5f)))
                        kit.Block(new(0, 0, -0.5f), new(1.2f, 0.1f, 0.1f), Grey, 0);
                    foreach (var i in kit.Row(5, new(0.27f, 0, 0)))
                        kit.Block(new(-0.54f, 0.1f, 0), new(0.2f, 0.03f, 1.1f), i % 2 == 0 ? Pale : Palette.Wood, 0);
                }
        },
        Prop.Upright(1.3f, 0.6f, 1.2f)
    );

    /// <summary>Goods under a net of straps.</summary>
    public static readonly Prop Crates = Small(
        "crates",
        static kit =>
        {
            Crate(kit, new(-0.55f, 0, 0), 1);
            Crate(kit, new(0.6f, 0, 0.1f), 0.9f);
            // Rests on the first crate only, whose top is at 1; the second is just 0.9 high.
            Crate(kit, new(-0.3f, 1, 0), 0.75f);
        },
        Prop.Upright(2.2f, 1.7f, 1.1f)
    );

    public static readonly Prop CableDrum = Small(
        "cable drum",
        static kit =>
        {
            // Lays the drum on its side: the pitch turns the cylinders' axis to z. The height of
            // 0.75 is the radius of the discs, so they touch the ground, and -0.42 centres the
            // length of 0.84.
            using var _ = kit.At(0, 0.75f, -0.42f, pitch: 90);
            kit.Cylinder(default, new(0, 0.07f, 0), 0.75f, Palette.Wood, 16, 0.01f);
            kit.Cylinder(new(0, 0.77f, 0), new(0, 0.84f, 0), 0.75f, Palette.Wood, 16, 0.01f);
            kit.Cylinder(new(0, 0.07f, 0), new(0, 0.77f, 0), 0.5f, Palette.DarkSteel, 14, 0);
            // Sticks out 0.01 at both ends, so that its caps don't share a plane with the discs.
            kit.Cylinder(new(0, -0.01f, 0), new(0, 0.85f, 0), 0.12f, Grey, 8, 0);
        },
        Prop.Upright(1.5f, 1.5f, 0.85f)
    );

    public static readonly Prop Tyres = Small(
        "old tyres",
        static kit =>
        {
            // The step of 0.25 is the height of one tyre. Together with the shift of each second
            // one, the pile stands at x = 0, 0.06, 0.04 and 0.1.
            foreach (var i in kit.Row(4, new(0.02f, 0.25f, 0)))
                Tyre(kit, i % 2 * 0.04f);
            // This tyre and the leaning one lie beside the pile. The solid is fitted to the pile,
            // so widen it if they should stop anything.
            using (kit.At(0.95f, 0, 0.35f))
                Tyre(kit, 0);
            using (kit.At(-0.62f, 0.42f, 0.2f, roll: 72))
                Tyre(kit, 0);
        },
        Prop.Upright(1.1f, 1, 1.1f)
    );

    public static readonly Prop Gas = Small(
        "gas bottles",
        static kit =>
        {
            ReadOnlySpan<Finish> colours = [Palette.Blue, Palette.Red, Palette.Blue];
            for (var i = 0; i < 3; i++)
                using (kit.At((i - 1) * 0.32f, 0, i % 2 * 0.05f))
                    kit.Lathe(
                        colours[i],
                        10,
                        (0.13f, 0),
                        (0.14f, 0.04f),
                        (0.14f, 1.15f),
                        (0.08f, 1.32f),
                        (0.04f, 1.34f),
                        (0.04f, 1.45f),
                        (0, 1.45f)
                    );
            kit.Box(new(0, 0.8f, 0.16f), new(1, 0.05f, 0.03f), Palette.DarkSteel, 0);
            kit.Box(new(0, 0.6f, -0.2f), new(1.1f, 1.2f, 0.06f), Palette.Steel, 0.01f);
        },
        Prop.Upright(1.1f, 1.4f, 0.5f)
    );

    public static readonly Prop Workbench = Small(
        "workbench",
        static kit =>
        {
            // The top reaches from 0.84 to 0.92. What stands on it starts at 0.92, and the legs of
            // 0.86 go 0.02 into it.
            kit.Box(new(0, 0.88f, 0), new(2, 0.08f, 0.7f), Pale, 0.01f);
            foreach (var _ in kit.BothSides())
            foreach (var z in (ReadOnlySpan<float>)[-0.28f, 0.28f])
                kit.Block(new(0.85f, 0, z), new(0.09f, 0.86f, 0.09f), Grey, 0);
            kit.Block(new(-0.55f, 0.92f, 0), new(0.5f, 0.22f, 0.26f), Palette.Red, 0.02f);
            kit.Strut(new(-0.75f, 1.25f, 0), new(-0.35f, 1.25f, 0), 0.03f, Palette.DarkSteel);
            kit.Block(new(0.5f, 0.92f, 0.05f), new(0.2f, 0.2f, 0.3f), Palette.Teal, 0.02f);
            kit.Cylinder(new(0.1f, 0.96f, 0.1f), new(0.34f, 0.96f, -0.14f), 0.04f, Palette.Steel, 6, 0);
            kit.Block(new(0.2f, 0.12f, 0), new(0.9f, 0.3f, 0.4f), Palette.Wood, 0.01f);
        },
        Prop.Upright(2, 1, 0.7f)
    );

    /// <summary>
    /// Small makes whatever has a solid topple, so the heap has to take that back at the end.
    /// </summary>
    public static readonly Prop SandHeap = Small(
        "heap of sand",
        static kit =>
        {
            // The middle lies under the ground, so only a flat dome shows, about 0.9 high.
            kit.Ball(new(0, -0.25f, 0), new Vector3(1.9f, 1.15f, 1.5f), Sand, 6, 0.12f, 4);
            kit.Ball(new(1.3f, -0.2f, 0.5f), new Vector3(1, 0.6f, 0.9f), Sand, 5, 0.12f, 7);
            kit.Strut(new(-0.5f, 0.55f, 0.4f), new(-0.9f, 1.75f, 0.75f), 0.045f, Palette.Wood);
            kit.Box(new(-0.93f, 1.78f, 0.78f), new(0.18f, 0.04f, 0.04f), Palette.DarkSteel, 0);
        },
        Prop.Upright(2.6f, 0.8f, 2)
    ) with
    {
        Topples = false,
    };

    /// <summary>
    /// Without solids, so Small leaves Topples off.
    /// </summary>
    public static readonly Prop Cone = Small(
        "cone",
        static kit =>
        {
            kit.Block(default, new(0.4f, 0.04f, 0.4f), Palette.DarkSteel, 0);
            // Each of the three bands begins with the radius and height at which the one below
            // ends, such as 0.105 at 0.26. Change these pairs together, or a slit opens.
            kit.Lathe(Palette.Orange, 10, (0.15f, 0.04f), (0.105f, 0.26f));
            kit.Lathe(Palette.White, 10, (0.105f, 0.26f), (0.075f, 0.42f));
            kit.Lathe(Palette.Orange, 10, (0.075f, 0.42f), (0.03f, 0.66f), (0, 0.67f));
        }
    );

    public static readonly Prop OilOnSand = Spill("oil on sand", rim: "#7A6347"),
        OilOnPaving = Spill("oil on paving", rim: "#565350");

    public static readonly Prop Wheelbarrow = Small(
        "wheelbarrow",
        static kit =>
        {
            kit.Tapered(new(0, 0.5f, 0.05f), new(0.5f, 0.3f, 0.62f), new(1.35f, 1.4f), Palette.Teal, 0.02f);
            // The roll lays the wheel's axis along x. Its middle is as high as its radius, 0.2, so
            // it stands on the ground.
            using (kit.At(0, 0.2f, 0.62f, roll: 90))
                kit.Cylinder(new(0, -0.05f, 0), new(0, 0.05f, 0), 0.2f, Palette.Rubber, 12, 0.01f);
            foreach (var _ in kit.BothSides())
            {
                kit.Strut(new(0.08f, 0.2f, 0.66f), new(0.3f, 0.58f, -0.85f), 0.045f, Palette.Wood);
                kit.Strut(new(0.22f, 0.42f, -0.25f), new(0.24f, 0, -0.35f), 0.04f, Palette.Steel);
            }
        }
    );

    /// <summary>
    /// A prop can topple only if it is given at least one solid. A `with` after the call can still
    /// change that, as for the heap of sand.
    /// </summary>
    private static Prop Small(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build, Near, vanishAt: 110), solids) { Layer = "PropsSmall", Topples = solids.Length > 0 };

    /// <summary>Oil that ran out. Its rim is the ground's colour, damp. It doesn't shine: the sky in it would turn it blue.</summary>
    private static Prop Spill(string name, string rim) =>
        Small(
            name,
            kit =>
            {
                // The big pool and a splash beside it. Other seeds give them other outlines.
                Pool(default, 0.6f, 3);
                Pool(new(0.75f, 0, -0.3f), 0.16f, 8);

                void Pool(Vector3 at, float radius, int seed)
                {
                    using var _ = kit.At(at.X, at.Y, at.Z);
                    // The rim has the same seed as the oil and 1.3 times its radius, so it follows
                    // the same outline: 0.78 around 0.6.
                    kit.Plate(Finish.Of(rim, 0).Flat, Facing.Up, 0, 0, Blot(radius * 1.3f, seed));
                    // Lifts the oil by 0.004 above its rim, for two plates at one height would
                    // flicker.
                    using (kit.At(0, 0.004f, 0))
                        kit.Plate(Finish.Of("#2B2119", 0).Flat, Facing.Up, 0, 0, Blot(radius, seed));
                }
            }
        ) with
        {
            CastsShadow = false,
        };

    /// <summary>
    /// `foot` is the middle of the underside, so a crate is stacked by giving it the height of the
    /// one below.
    /// </summary>
    private static void Crate(ModelKit kit, Vector3 foot, float size)
    {
        kit.Block(foot, new(size), Palette.Wood, 0.02f);
        // The bands are too thin to matter from afar, so the coarser levels do without them.
        if (kit.Level > 1)
            return;
        // The bands are 0.12 thick at each size. At 0.75 the lower one is centred at 0.06 and just
        // touches the ground; a smaller crate would push it below.
        foreach (var y in (ReadOnlySpan<float>)[0.08f, 0.92f])
            kit.Box(foot + new Vector3(0, y * size, 0), new(size + 0.05f, 0.12f, size + 0.05f), Pale, 0.01f);
    }

    private static void Tyre(ModelKit kit, float aside)
    {
        using var _ = kit.At(aside, 0, 0);
        // The profile ends on the point where it began, which closes the ring on its inner side
        // too.
        kit.Lathe(
            Palette.Rubber,
            14,
            (0.26f, 0.02f),
            (0.42f, 0),
            (0.47f, 0.05f),
            (0.47f, 0.2f),
            (0.42f, 0.25f),
            (0.26f, 0.23f),
            (0.26f, 0.02f)
        );
    }

    /// <summary>
    /// Gives a closed, uneven outline, flattened to 0.7 along its second axis. The same radius and
    /// seed give the same corners each time.
    /// </summary>
    private static Vector2[] Blot(float radius, int seed)
    {
        var corners = new Vector2[28];
        for (var i = 0; i < corners.Length; i++)
        {
            // Runs backward, which gives the corners the same clockwise order as in the other
            // calls of Plate.
            var turn = -i * MathF.Tau / corners.Length;
            var (sin, cos) = MathF.SinCos(turn);
            // The waves have whole numbers of periods in a turn, so the last corner meets the
            // first without a jump. Together they stay within 0.29, so the factor lies between
            // 0.66 and 1.24 and the outline can't cross itself.
            var bulge =
                (0.14f * MathF.Sin((2 * turn) + seed)) + (0.1f * MathF.Sin((3 * turn) + (2 * seed))) + (0.05f * MathF.Sin(5 * turn));
            corners[i] = new Vector2(cos, 0.7f * sin) * (radius * (0.95f + bulge));
        }
        return corners;
    }
}
