/*
 * Holds the shapes for loading ships: the crane, the three separate pieces that hang from it,
 * containers, rails and the fittings of the quay. The crane itself is a fixed prop with solids at
 * its legs, while trolley, cables and spreader are bare models with origins chosen so that they
 * can be hung one below the other. BuildCrane makes the frame and then calls Houses and Stairs.
 * Most sizes follow from Track, Gauge and Boom, so a change to one of these moves legs, solids and
 * stairs together.
 */
namespace Quarnby.Content;

/// <summary>What loads ships.</summary>
internal static class PortModels
{
    public const int RailsLength = 24;
    /// <summary>
    /// The height of the boom, not its length; the girders lie just above it.
    /// </summary>
    public const float Boom = 25;
    /// <summary>
    /// Both are measured from the middle: legs stand at x -9 and 9 and at z -8 and 8, so the rails
    /// are 16 apart.
    /// </summary>
    private const float Track = 9,
        Gauge = 8;
    /// <summary>
    /// Four switching distances part five levels; change the two together.
    /// </summary>
    private static readonly Baking Tall = new()
    {
        Reach = 4,
        LongestEdge = 7,
        DropShare = 0.3f,
        Levels = 5,
        SwitchAt = [24, 100, 260, 480],
    };
    private static readonly Baking Hanging = Baking.Floating with { LongestEdge = 7, Levels = 2, SwitchAt = [60] };
    private static readonly Finish Paint = Palette.Orange,
        Ribs = Finish.Of("#B8592A", 0.3f);

    /// <summary>Trucks drive between its legs along x; the boom reaches forward, over the ship.</summary>
    public static readonly Prop Crane = new(ModelRecipe.Make("port crane", BuildCrane, Tall), [.. Legs()]) { Layer = "Buildings" };

    /// <summary>What runs along the boom, with the driver's cabin; it hangs below its origin.</summary>
    public static readonly Model Trolley = ModelRecipe.Make("crane trolley", BuildTrolley, Hanging, vanishAt: 500);

    /// <summary>A metre long, downward: stretched to the spreader.</summary>
    public static readonly Model Cables = ModelRecipe.Make("crane cables", BuildCables, Hanging with { Levels = 1 }, vanishAt: 300);

    /// <summary>What takes hold of a container, whose top is at its origin.</summary>
    public static readonly Model Spreader = ModelRecipe.Make("crane spreader", BuildSpreader, Hanging, vanishAt: 300);

    /// <summary>12 m long, 2.6 m high; every one has a paint of its own.</summary>
    public static readonly Prop Container = new(
        ModelRecipe.Make("container", BuildContainer, new() { LongestEdge = 4, SwitchAt = [14, 40, 100] }),
        Prop.Upright(12.2f, 2.6f, 2.44f)
    )
    {
        Layer = "Buildings",
    };

    /// <summary>The cranes' two rails, sunk into the quay between yellow lines.</summary>
    public static readonly Prop Rails = new(
        ModelRecipe.Make(
            "crane rails",
            static kit =>
            {
                // The half turn lays the same three stripes at -z, so one rail is enough here.
                foreach (var _ in kit.Round(2))
                {
                    Stripe(Gauge, 0.22f, Palette.DarkSteel);
                    Stripe(Gauge - 0.9f, 0.16f, Palette.Yellow);
                    Stripe(Gauge + 0.9f, 0.16f, Palette.Yellow);
                }

                void Stripe(float z, float width, Finish finish) =>
                    kit.Box(new(0, 0, z), new(RailsLength, 0.03f, width), finish.Flat with { Gloss = 0 }, 0);
            },
            Baking.Floating with
            {
                Levels = 1,
                LongestEdge = 30,
            },
            vanishAt: 80
        )
    )
    {
        CastsShadow = false,
    };

    public static readonly Prop Bollard = new(
        ModelRecipe.Make(
            "bollard",
            static kit =>
            {
                // The pairs are radius and height, from the foot upward. Starting and ending at
                // radius 0 closes the shape below and on top.
                kit.Lathe(
                    Palette.DarkSteel,
                    12,
                    (0, 0),
                    (0.34f, 0),
                    (0.34f, 0.08f),
                    (0.2f, 0.12f),
                    (0.18f, 0.4f),
                    (0.3f, 0.5f),
                    (0.3f, 0.62f),
                    (0, 0.68f)
                );
                // Slightly wider than the head's 0.3, so that the paint lies outside the steel.
                kit.Lathe(Palette.Yellow, 12, (0.305f, 0.5f), (0.305f, 0.62f));
            }
        ),
        Prop.Upright(0.5f, 0.65f, 0.5f)
    )
    {
        Layer = "PropsSmall",
    };

    /// <summary>4 m of tyre fenders below the quay's edge, on the side of +z.</summary>
    public static readonly Prop Fender = new(
        ModelRecipe.Make(
            "quay fender",
            static kit =>
            {
                // Pitched by 90, the ring's axis points away from the wall. It is 0.4 thick and
                // centred at 0.22, so it starts 0.02 in front of the wall; its upper rim hangs 0.2
                // below the edge.
                using (kit.At(0, -0.9f, 0.22f, pitch: 90))
                    kit.Lathe(Palette.Rubber, 14, (0.34f, -0.2f), (0.62f, -0.2f), (0.7f, 0), (0.62f, 0.2f), (0.34f, 0.2f), (0.34f, -0.2f));
            }
        )
    )
    {
        Layer = "PropsSmall",
    };

    /// <summary>
    /// Two boxes for each of the four corners: the leg and the longer truck at its foot. The beams
    /// overhead get none, and the space between the legs stays free. Arrays serve here because an
    /// iterator cannot keep a span across a yield.
    /// </summary>
    private static IEnumerable<Bounds> Legs()
    {
        foreach (var x in (float[])[-Track, Track])
        foreach (var z in (float[])[-Gauge, Gauge])
        {
            yield return Prop.Standing(x, z, 1.8f, 24, 1.8f);
            yield return Prop.Standing(x, z, 3.6f, 1.3f, 1.1f);
        }
    }

    private static void BuildCrane(ModelKit kit)
    {
        // Given for +x and mirrored. Whatever crosses the middle is built once, after this loop.
        foreach (var _ in kit.BothSides())
        {
            foreach (var z in (ReadOnlySpan<float>)[-Gauge, Gauge])
            {
                kit.Box(new(Track, 0.8f, z), new(3.6f, 1, 1.1f), Palette.DarkSteel, 0.05f);
                foreach (var wheel in (ReadOnlySpan<float>)[-1.2f, 1.2f])
                    kit.Cylinder(new(Track + wheel, 0.4f, z - 0.4f), new(Track + wheel, 0.4f, z + 0.4f), 0.42f, Palette.Steel, 10);
                kit.Beam(new(Track, 1.2f, z), new(Track, Boom - 1, z), 1.3f, 1.3f, Paint, 0.08f);
            }
            // Its underside is at 10.85, which leaves the way along x open below.
            kit.Box(new(Track, 11.5f, 0), new(1, 1.3f, 2 * Gauge), Paint, 0.06f);
            kit.Box(new(Track, Boom - 1, 0), new(1.1f, 1.4f, 2 * Gauge), Paint, 0.06f);
            kit.Beam(new(Track, 12, -Gauge), new(Track, Boom - 1.4f, Gauge), 0.7f, 0.7f, Paint, 0.04f);
            // The boom's two girders, and the pylon whose stays hold them.
            kit.Box(new(2, Boom + 0.6f, 9), new(0.9f, 1.9f, 66), Paint, 0.06f);
            kit.Box(new(2.55f, Boom + 1.7f, 9), new(0.06f, 0.08f, 66), Palette.Yellow, 0);
            // The pylon leans inward from x 4.4 to 1. The next three beams run from its top down
            // to the girders at z -20, 22 and 38, and the last one goes back to the rear legs.
            kit.Beam(new(4.4f, Boom - 0.4f, Gauge - 2), new(1, Boom + 14, Gauge - 1), 0.9f, 0.9f, Paint, 0.05f);
            kit.Beam(new(1, Boom + 14, Gauge - 1), new(1.8f, Boom + 1.4f, -20), 0.4f, 0.4f, Paint, 0);
            kit.Beam(new(1, Boom + 14, Gauge - 1), new(1.8f, Boom + 1.4f, 22), 0.34f, 0.34f, Paint, 0);
            kit.Beam(new(1, Boom + 14, Gauge - 1), new(1.8f, Boom + 1.4f, 38), 0.34f, 0.34f, Paint, 0);
            kit.Beam(new(1, Boom + 13.6f, Gauge - 1), new(4.2f, Boom, -Gauge), 0.6f, 0.6f, Paint, 0);
        }
        foreach (var z in (ReadOnlySpan<float>)[-Gauge, Gauge])
            kit.Box(new(0, Boom - 1, z), new(2 * Track, 1.5f, 1.2f), Paint, 0.06f);
        // Only the rear has this lower cross beam; toward the water the crane is open up to the
        // boom.
        kit.Box(new(0, 11.5f, -Gauge), new(2 * Track, 1.2f, 0.9f), Paint, 0.06f);
        kit.Box(new(0, Boom + 14, Gauge - 1), new(3.2f, 0.9f, 1), Paint, 0.05f);
        // Ten ties from z -22.5 to 40.5 join the two girders, which themselves run from -24 to 42.
        foreach (var i in kit.Row(10, new(0, 0, 7)))
            kit.Box(new(0, Boom + 0.3f, -22.5f), new(4, 0.5f, 0.4f), Ribs, 0);
        foreach (var top in (ReadOnlySpan<Vector3>)[new(0, Boom + 14.9f, Gauge - 1), new(0, Boom + 2.1f, 41.5f)])
            kit.Box(top, new(0.5f, 0.6f, 0.5f), Palette.Warning, 0);
        Houses(kit);
        Stairs(kit);
    }

    private static void Houses(ModelKit kit)
    {
        // The machine house behind.
        kit.Box(new(0, Boom + 3.6f, -14), new(5.6f, 4, 9), Palette.Cream, 0.1f);
        kit.Box(new(0, Boom + 5.7f, -14), new(6, 0.3f, 9.4f), Palette.Plinth, 0.04f);
        // The vents are 0.1 wider than the house and go through it, so each shows on both sides.
        foreach (var i in kit.Row(4, new(0, 0, 2)))
            kit.Box(new(0, Boom + 3.6f, -17), new(5.7f, 1.6f, 0.9f), Palette.Steel.Flat, 0);
    }

    /// <summary>To and fro between the rear leg and a post of their own.</summary>
    private static void Stairs(ModelKit kit)
    {
        // Six flights of 4 reach 24, which is Boom - 1, the top of the legs. A new boom height
        // needs new numbers here.
        const int flights = 6;
        const float rise = 4,
            beside = Track + 1.2f,
            atLeg = -Gauge + 1.7f,
            atPost = atLeg + 3.6f;
        kit.Strut(new(beside, 0, atPost + 0.8f), new(beside, flights * rise, atPost + 0.8f), 0.2f, Palette.DarkSteel);
        // Halves the steps per level: 16 at level 0, 8 at level 1, and none from level 2 on, where
        // one slab stands for the flight.
        var steps = kit.Level < 2 ? 16 >> kit.Level : 0;
        for (var i = 0; i < flights; i++)
        {
            var goesToLeg = i % 2 == 0;
            // Even flights climb toward the leg and odd ones back. The first goes from z -2.7 at
            // height 0 to z -6.3 at height 4, where the second begins.
            var from = new Vector3(beside, i * rise, goesToLeg ? atPost : atLeg);
            var to = new Vector3(beside, from.Y + rise, goesToLeg ? atLeg : atPost);
            kit.Box(new(beside - 0.2f, to.Y, to.Z + (goesToLeg ? -0.6f : 0.45f)), new(1.2f, 0.1f, 1.3f), Palette.DarkSteel, 0);
            kit.Strut(from + new Vector3(0.42f, 1, 0), to + new Vector3(0.42f, 1, 0), 0.07f, Palette.Yellow);
            if (steps == 0)
                kit.Beam(from, to, 0.8f, 0.12f, Palette.DarkSteel, 0);
            // The half puts each tread in the middle of its share of the flight. With no steps the
            // loop does not run, so steps is never a divisor of 0.
            for (var step = 0; step < steps; step++)
                kit.Box(Vector3.Lerp(from, to, (step + 0.5f) / steps), new(0.8f, 0.06f, 4f / steps), Palette.Steel, 0);
            // The side beams belong to the separate treads, so the slab goes without them.
            foreach (var side in (ReadOnlySpan<float>)(steps == 0 ? [] : [-0.4f, 0.4f]))
                kit.Beam(from + new Vector3(side, 0, 0), to + new Vector3(side, 0, 0), 0.06f, 0.24f, Palette.DarkSteel, 0);
        }
    }

    private static void BuildTrolley(ModelKit kit)
    {
        kit.Box(new(0, -0.8f, 0), new(4.4f, 0.8f, 3.4f), Palette.DarkSteel, 0.04f);
        // The cabin hangs behind the middle, at z below -1, and so keeps clear of the cables at z
        // 0.
        kit.Tapered(new(2.6f, -2.6f, -2.6f), new(2.2f, 2.6f, 2.6f), new(1.1f, 1.2f), Palette.Cream, 0.06f);
        kit.Box(new(2.6f, -2.7f, -2.4f), new(2.3f, 1.1f, 2.7f), Palette.Glass with { Glow = 0.8f }, 0);
    }

    private static void BuildCables(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Strut(new(1.6f, 0, 0), new(1.6f, -1, 0), 0.1f, Palette.DarkSteel);
    }

    private static void BuildSpreader(ModelKit kit)
    {
        kit.Block(new(0, 0.1f, 0), new(11.6f, 0.4f, 0.9f), Palette.Yellow, 0.04f);
        kit.Block(new(0, 0.5f, 0), new(4, 0.6f, 1.4f), Palette.DarkSteel, 0.04f);
        // The ends reach x 6.1 and are 2.5 wide, just enough to cover the corners of a container.
        foreach (var _ in kit.BothSides())
            kit.Block(new(5.9f, 0, 0), new(0.4f, 0.5f, 2.5f), Palette.Yellow, 0.04f);
    }

    private static void BuildContainer(ModelKit kit)
    {
        const float length = 12.19f,
            width = 2.44f,
            height = 2.59f;
        // Paint = 1 goes with the colour Port.Stack hands over for each box; the colour here is
        // only the base.
        var paint = Finish.Of("#2F7F83", 0.25f) with { Paint = 1 };
        kit.Block(new(0, 0.02f, 0), new(length, height - 0.04f, width), paint, 0.03f);
        // From afar the plain block is enough; ribs come at level 1 and the frame at level 0.
        if (kit.Level > 1)
            return;
        foreach (var _ in kit.Round(2))
        {
            // Twenty ribs, 0.59 apart, from x -5.6 to 5.61.
            foreach (var i in kit.Row(20, new(0.59f, 0, 0)))
                HouseParts.Pane(kit, HouseParts.Shade(0.91f), new(-5.6f, height / 2, width / 2), 0.26f, height - 0.36f, 0.03f);
            // Must be continue and not return, or at level 1 the second long side would have no
            // ribs.
            if (kit.Level > 0)
                continue;
            foreach (var y in (ReadOnlySpan<float>)[0.1f, height - 0.08f])
                kit.Box(new(0, y, width / 2), new(length, 0.16f, 0.1f), HouseParts.Shade(0.86f).Flat, 0);
            foreach (var x in (ReadOnlySpan<float>)[-length / 2, length / 2])
                kit.Box(new(x * 0.995f, height / 2, width / 2), new(0.16f, height, 0.12f), HouseParts.Shade(0.86f).Flat, 0);
        }
        // Outside the loop because the bars belong to one end only, the doors at +x.
        if (kit.Level == 0)
            foreach (var z in (ReadOnlySpan<float>)[-0.8f, -0.3f, 0.3f, 0.8f])
                kit.Box(new((length / 2) + 0.04f, height / 2, z), new(0.05f, height - 0.3f, 0.05f), Palette.Steel.Flat, 0);
    }
}
