/*
 * Assembles showy furniture pieces, from a fireplace to an oil fountain, out of simple solids. The
 * table `All` pairs a string key with a private builder method, and the builders are reached only
 * through it. A builder returns nothing: its result is the parts it adds to the `ModelKit` passed
 * in. That kit also carries the current placement, which `At` and loops such as `Row`, `BothSides`
 * and `Round` move, so the same coordinates land elsewhere on each pass, and the order of calls
 * and the extent of a `using` matter.
 */
using static Quarnby.Content.FurnitureParts;

namespace Quarnby.Content;

/// <summary>
/// Heights run upwards in metres along Y. The numbers join up when `Slab`, `Block` and `Drum` are
/// given the height of their underside but `Tapered` that of its middle: the chimney at 1.73, 1.1
/// high, starts at 1.18, just where the mantelshelf ends.
/// </summary>
internal static class PremiumModels
{
    /// <summary>
    /// A builder needs an entry here to be used. The first entry spells out its type because a bare
    /// `new(...)` takes its type from the array and cannot have a method such as `Lit` called on
    /// it.
    /// </summary>
    public static readonly FurnitureModel[] All =
    [
        new FurnitureModel("fireplace", Fireplace).Lit(0.5f, 2.2f, z: 0.6f),
        new("home_bar", HomeBar),
        new("grand_piano", GrandPiano),
        new("gold_safe", GoldSafe),
        new("tycoon_chair", TycoonChair),
        new("canopy_bed", CanopyBed),
        new("hot_tub", HotTub),
        new("golden_horse", GoldenHorse),
        new("oil_fountain", OilFountain),
    ];

    private static void Fireplace(ModelKit kit)
    {
        kit.Slab(Stone.Darker(0.8f), default, new(1.4f, 0.08f, 0.86f));
        kit.Slab(Iron.Darker(0.7f), new(0, 0.08f, -0.36f), new(1.2f, 1, 0.1f));
        // Four courses, 0.19 high and 0.19 apart, rise from 0.08 to 0.84, where the lintel row
        // starts. Widths alternate between 0.24 and 0.31 so that the stones look bonded.
        foreach (var side in kit.BothSides())
        foreach (var i in kit.Row(4, new(0, 0.19f, 0)))
            kit.Block(
                new(0.52f, 0.08f, -0.16f),
                new(0.24f + (i % 2 * 0.07f), 0.19f, 0.52f),
                Stone.Darker(0.92f + ((i + side + 1) % 3 * 0.07f))
            );
        foreach (var i in kit.Row(5, new(0.268f, 0, 0)))
            kit.Block(new(-0.536f, 0.84f, -0.16f), new(0.268f, 0.26f, 0.53f), Stone.Darker(0.95f + (i % 2 * 0.1f)));
        kit.Slab(Walnut, new(0, 1.1f, -0.12f), new(1.42f, 0.08f, 0.62f));
        kit.Tapered(new(0, 1.73f, -0.24f), new(1.14f, 1.1f, 0.38f), new(0.7f, 1), Cream);
        kit.Disc(Brass, new(0, 1.68f, -0.05f), 0.22f, 0.02f);
        kit.Disc(Mirror, new(0, 1.68f, -0.035f), 0.18f);
        foreach (var side in kit.BothSides())
        {
            kit.Cylinder(new(-0.28f, 0.14f, 0.02f), new(0.25f, 0.19f + (side * 0.04f), -0.14f), 0.055f, Walnut.Darker(0.7f), 8);
            kit.Drum(Brass, new(0.56f, 1.18f, 0.06f), 0.04f, 0.1f, 0.015f);
            kit.Drum(Shade, new(0.56f, 1.28f, 0.06f), 0.015f, 0.16f);
        }
        foreach (var i in kit.Row(5, new(0.1f, 0, 0)))
        {
            // Flames are tallest in the middle: for i from 0 to 4 the height is 0.26, 0.38, 0.5,
            // 0.38, 0.26. Even ones are orange, odd ones yellow and set 0.07 further forward.
            var (height, fire) = (0.5f - (Math.Abs(i - 2) * 0.12f), Finish.Of(i % 2 == 0 ? "#FF8A2B" : "#FFD04D").Glowing(0.6f));
            kit.Turned(
                fire,
                new(-0.2f, 0.16f, -0.1f + (i % 2 * 0.07f)),
                (0.03f, 0),
                (0.075f, height * 0.25f),
                (0.035f, height * 0.6f),
                (0, height)
            );
        }
    }

    private static void HomeBar(ModelKit kit)
    {
        kit.Slab(Walnut, new(0, 0, -0.42f), new(1.8f, 2, 0.05f));
        kit.Slab(Finish.Of("#E8A85C").Glowing(0.25f), new(0, 1.1f, -0.39f), new(1.66f, 0.82f, 0.008f));
        foreach (var shelf in kit.Row(2, new(0, 0.4f, 0)))
        {
            kit.Slab(Brass, new(0, 1.16f, -0.32f), new(1.7f, 0.02f, 0.16f));
            // Doubling i and adding the shelf gives the lower shelf even colour numbers and the
            // upper one odd, so no number occurs on both. The bottles stand at 1.18, the shelf's
            // 1.16 plus its thickness of 0.02.
            foreach (var i in kit.Row(9, new(0.18f, 0, 0)))
                kit.Bottle(Colour((i * 2) + shelf), new(-0.72f, 1.18f, -0.32f), 0.24f + (i % 3 * 0.035f));
        }
        kit.Slab(Walnut, new(0, 0, -0.1f), new(1.76f, 1, 0.34f));
        foreach (var _ in kit.Row(6, new(0.28f, 0, 0)))
            kit.Cushion(Green.Darker(0.65f), new(-0.7f, 0.3f, 0.07f), new(0.27f, 0.64f, 0.06f));
        kit.Slab(Marble, new(0, 1, -0.03f), new(1.86f, 0.05f, 0.42f));
        kit.Rod(Brass, 0.018f, new(-0.84f, 0.2f, 0.06f), new(-0.84f, 0.2f, 0.16f), new(0.84f, 0.2f, 0.16f), new(0.84f, 0.2f, 0.06f));
        foreach (var _ in kit.BothSides())
        {
            // The profile is read as pairs of radius and height. Its last point returns to the
            // axis at 0.14, just under the rim at 0.15, which closes the glass with a shallow
            // hollow.
            kit.Turned(Mirror, new(0.4f, 1.05f, 0.05f), (0.035f, 0), (0.005f, 0.01f), (0.005f, 0.08f), (0.055f, 0.15f), (0, 0.14f));
            using (kit.At(0.45f, 0, 0.31f))
                KitchenModels.BarStool(kit, Leather);
        }
    }

    private static void GrandPiano(ModelKit kit)
    {
        // Case, brass inlay and lid are all cut from this outline, so moving a point changes the
        // three together.
        Vector2[] wing =
        [
            new(-0.7f, 0.28f),
            new(0.7f, 0.28f),
            new(0.7f, -0.68f),
            new(0.58f, -0.88f),
            new(0.3f, -0.94f),
            new(0.04f, -0.8f),
            new(-0.1f, -0.45f),
            new(-0.35f, -0.22f),
            new(-0.7f, -0.1f),
        ];
        using (kit.At(0, 0.78f, 0))
            kit.Plate(Ebony, Facing.Up, 0.28f, 0.015f, wing);
        using (kit.At(0.02f, 0.92f, -0.02f))
            kit.Plate(Brass.Flat, Facing.Up, 0.01f, 0, [.. wing.Select(static p => p * 0.88f)]);
        // The outline is shifted by -0.7 so that its straight edge at x = 0.7 lies on the axis of
        // the roll, and `At` carries it back; the lid thus turns about that edge as on a hinge.
        // Capping Y at 0.12 ends the lid short of the keyboard.
        using (kit.At(0.7f, 0.94f, 0, roll: -30))
            kit.Plate(Ebony, Facing.Up, 0.025f, 0, [.. wing.Select(static p => new Vector2(p.X - 0.7f, MathF.Min(p.Y, 0.12f)))]);
        // The prop has to agree with the lid's angle: its top is 1.06 from the hinge, and 1.06
        // times the tangent of 30 degrees is 0.61, which added to 0.94 gives 1.55.
        kit.Rod(Ebony, 0.012f, new(-0.55f, 0.92f, -0.05f), new(-0.36f, 1.55f, -0.05f));
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-0.6f, 0.2f), (0.6f, 0.2f), (0.35f, -0.75f)])
        {
            kit.Drum(Ebony, new(x, 0.05f, z), 0.035f, 0.6f, 0.065f);
            kit.Knob(Brass, new(x, 0.035f, z), 0.035f);
        }
        kit.Slab(Ebony, new(0, 0.64f, 0.36f), new(1.4f, 0.08f, 0.2f));
        kit.Slab(Enamel, new(0, 0.72f, 0.365f), new(1.28f, 0.02f, 0.17f));
        // Leaving out 2 and 6 of every seven places groups the black keys in twos and threes: 0,
        // 1, then 3, 4, 5, then 7, 8. Skipped places still advance the row, so the gaps remain; 20
        // of 27 are drawn.
        foreach (var i in kit.Row(27, new(0.046f, 0, 0)))
            if (i % 7 is not (2 or 6))
                kit.Slab(Ebony, new(-0.6f, 0.74f, 0.335f), new(0.024f, 0.014f, 0.1f));
        kit.Cushion(Linen, new(0, 0.92f, 0.24f), new(0.4f, 0.26f, 0.012f), lean: 15);
        // This placement lasts to the end of the method, so parts of the piano itself must be
        // added before it.
        using var bench = kit.At(0, 0, 0.74f);
        kit.Table(Ebony, 0.8f, 0.44f, 0.34f);
        kit.Cushion(Wine, new(0, 0.44f, 0), new(0.76f, 0.07f, 0.31f));
    }

    private static void GoldSafe(ModelKit kit)
    {
        var steel = Finish.Of("#2F5548", 0.5f);
        using var _ = kit.At(-0.04f, 0, -0.17f);
        kit.Legs(Gold, 0.62f, 0.42f, 0.1f, 0.05f);
        kit.Slab(steel, new(0, 0.1f, -0.15f), new(0.74f, 1.1f, 0.26f));
        foreach (var side in kit.BothSides())
            kit.Slab(steel, new(0.34f, 0.1f, 0), new(0.08f, 1.1f, 0.56f));
        foreach (var shelf in kit.Row(3, new(0, 0.52f, 0)))
        {
            kit.Slab(steel, new(0, 0.1f, 0), new(0.75f, 0.07f, 0.555f));
            // The lower two shelves hold a pyramid of 4, 3, 2 and 1 bars, the top only a single
            // row of 2. Every row starts 0.07 further in, half the spacing of 0.14, so a bar rests
            // across the two beneath it.
            for (var row = 0; row < (shelf == 2 ? 1 : 4); row++)
                foreach (var i in kit.Row((shelf == 2 ? 2 : 4) - row, new(0.14f, 0, 0)))
                    kit.Tapered(
                        new(-0.21f + (row * 0.07f), 0.205f + (row * 0.07f), 0.14f),
                        new(0.13f, 0.07f, 0.24f),
                        new(0.72f, 0.88f),
                        Gold.Glowing(0.15f),
                        0
                    );
        }
        // Nested in the shift at the top of the method. The door's slab reaches from -0.33 to
        // 0.01, so the yaw swings it about its edge by the side wall and leaves the bars in view.
        using var door = kit.At(0.34f, 0.16f, 0.3f, yaw: 98);
        kit.Slab(steel, new(-0.16f, 0, 0), new(0.34f, 0.98f, 0.07f));
        foreach (var face in kit.Row(2, new(0, 0, 0.085f)))
            kit.Disc(Gold, new(-0.16f, 0.55f, -0.055f), 0.11f, 0.025f);
    }

    private static void TycoonChair(ModelKit kit)
    {
        var hide = Wine with { Gloss = 0.45f };
        kit.Legs(Gold, 0.6f, 0.56f, 0.18f, 0.05f);
        kit.Cushion(hide.Darker(0.8f), new(0, 0.16f, 0), new(0.76f, 0.2f, 0.72f));
        kit.Cushion(hide, new(0, 0.34f, 0.05f), new(0.6f, 0.15f, 0.62f));
        foreach (var _ in kit.BothSides())
        {
            // Three pieces form one tapering tusk. Each starts slightly before the last one ends,
            // at nearly the same radius (0.052 to 0.053, then 0.035), so no gap shows at the
            // bends.
            kit.Cylinder(new(0.36f, 0.62f, -0.28f), new(0.39f, 0.62f, 0.12f), 0.06f, Cream, 8, 0, 0.052f);
            kit.Cylinder(new(0.39f, 0.62f, 0.1f), new(0.41f, 0.68f, 0.3f), 0.053f, Cream, 8, 0, 0.035f);
            kit.Cylinder(new(0.41f, 0.675f, 0.29f), new(0.42f, 0.84f, 0.4f), 0.035f, Ebony, 8, 0, 0.004f);
            kit.Rod(Gold, 0.022f, new(0.33f, 0.33f, 0.2f), new(0.39f, 0.6f, 0.12f));
        }
        using var back = kit.At(0, 0.34f, -0.26f, pitch: -6);
        kit.Cushion(hide, default, new(0.7f, 1.05f, 0.17f));
        kit.Rod(Gold, 0.025f, new(-0.35f, 0, 0), new(-0.36f, 1.02f, 0), new(0, 1.12f, 0), new(0.36f, 1.02f, 0), new(0.35f, 0, 0));
        kit.Knob(Gold, new(0, 1.16f, 0), 0.06f);
        // Steps of two through a grid of 3 columns and 5 rows leave a staggered pattern: i = 0 and
        // 2 fill the outer columns of row 0, 4 the middle of row 1, 6 and 8 the outer ones of row
        // 2. The division must stay an integer one. The depth of 0.085 is half the cushion's 0.17,
        // its front face.
        for (var i = 0; i < 15; i += 2)
            kit.Knob(Gold, new(((i % 3) - 1) * 0.19f, 0.3f + (i / 3 * 0.15f), 0.085f));
    }

    private static void CanopyBed(ModelKit kit)
    {
        BedroomModels.Bedding(kit, Navy, 1.85f, 2.1f);
        kit.Slab(Walnut, new(0, 0.06f, 0), new(2.04f, 0.18f, 2.2f));
        kit.Cushion(Gold with { Gloss = 0.2f }, new(0, 0.18f, 0.7f), new(1.94f, 0.235f, 0.36f));
        foreach (var _ in kit.Row(5, new(0.38f, 0, 0)))
            kit.Cushion(Navy, new(-0.76f, 0.24f, -1.08f), new(0.38f, 1.05f, 0.1f));
        foreach (var _ in kit.FourCorners())
        {
            // Disposed at the end of each pass, so the next corner doesn't start from this one's
            // shift.
            using var post = kit.At(1.03f, 0, 1.1f);
            kit.Turned(Walnut, default, (0.06f, 0), (0.06f, 0.45f), (0.03f, 0.52f), (0.06f, 0.7f), (0.03f, 2.2f));
            kit.Knob(Gold, new(0, 2.32f, 0), 0.06f);
            // The curtain is two tapers meeting under the gold band near 1.09. There the upper is
            // 0.12 deep and the lower 0.26 times 0.45, about 0.117; the lower one's top is moved
            // by 0.07 from -0.15 to -0.08, in line with the upper.
            kit.Tapered(new(0, 1.62f, -0.08f), new(0.08f, 1.06f, 0.12f), new(1, 4.4f), Cream, 0.03f, new(0, -0.2f));
            kit.Tapered(new(0, 0.64f, -0.15f), new(0.08f, 0.92f, 0.26f), new(1, 0.45f), Cream, 0.03f, new(0, 0.07f));
            kit.Slab(Gold, new(0, 1.07f, -0.08f), new(0.1f, 0.05f, 0.15f));
        }
        foreach (var _ in kit.Round(2))
        {
            kit.Slab(Navy, new(1.03f, 2.08f, 0), new(0.1f, 0.18f, 2.28f));
            // Slightly lower than the side beams, 0.178 against 0.18, so the top faces don't share
            // a plane where the beams cross.
            kit.Slab(Navy, new(0, 2.08f, 1.1f), new(2.1f, 0.178f, 0.1f));
        }
    }

    private static void HotTub(ModelKit kit)
    {
        kit.Slab(Oak, new(0, 0, 0.8f), new(0.7f, 0.2f, 0.32f));
        kit.Slab(Oak, new(0, 0.2f, 0.72f), new(0.7f, 0.2f, 0.2f));
        // The steps above are placed before this shift and stay where they are; only the tub and
        // what lies on it move back.
        using var _ = kit.At(0, 0, -0.12f);
        // Twenty staves round a radius of 0.76 need about 0.239 each, so a width of 0.245 makes
        // them overlap. The shades run 0.85, 0.99, 0.92, and the last stave gets 0.99, so it
        // differs from the first as well.
        foreach (var i in kit.Round(20))
            kit.Block(new(0, 0, 0.76f), new(0.245f, 0.7f, 0.04f), Oak.Darker(0.85f + (i * 2 % 3 * 0.07f)), 0);
        foreach (var hoop in kit.Row(2, new(0, 0.36f, 0)))
            kit.Turned(Brass.Flat, default, (0.8f, 0.14f), (0.8f, 0.18f));
        kit.Turned(Enamel, default, (0.78f, 0.68f), (0.83f, 0.7f), (0.82f, 0.76f), (0.68f, 0.76f), (0.64f, 0.62f));
        kit.Drum(Water.Glowing(0.25f), new(0, 0.65f, 0), 0.67f, 0.01f);
        // The distance from the middle runs 0.18, 0.36, 0.54, 0.27, 0.45 and repeats, which
        // scatters the foam instead of forming a ring.
        foreach (var i in kit.Round(9))
            kit.Ball(new(0, 0.66f, 0.18f + (i * 2 % 5 * 0.09f)), new Vector3(0.07f, 0.025f, 0.07f), Linen.Flat, 4);
        kit.Bottle(Green, new(0.5f, 0.76f, -0.56f));
        kit.Cushion(Navy, new(-0.45f, 0.76f, -0.6f), new(0.3f, 0.08f, 0.15f), turn: 37);
    }

    private static void GoldenHorse(ModelKit kit)
    {
        kit.Slab(Ebony, default, new(1.24f, 0.08f, 0.68f));
        kit.Block(new(0, 0.08f, 0), new(1.12f, 0.42f, 0.56f), Marble);
        kit.Slab(Brass, new(0, 0.24f, 0.28f), new(0.36f, 0.12f, 0.008f));
        // Puts the origin on top of the plinth, 0.08 plus 0.42, so the horse's heights count from
        // there.
        using var _ = kit.At(-0.05f, 0.5f, 0);
        // The block ends the roll before the limbs, whose points are given upright.
        using (kit.At(0, 0.72f, 0, roll: 42))
        {
            kit.Ball(default, new Vector3(0.38f, 0.155f, 0.135f), Gold, 8);
            kit.Ball(new(-0.22f, 0, 0), new Vector3(0.19f, 0.175f, 0.155f), Gold);
            kit.Ball(new(0.22f, 0, 0), new Vector3(0.17f, 0.175f, 0.145f), Gold);
        }
        Limb(new(0.17f, 0.9f, 0), new(0.22f, 1.28f, 0), 0.125f, 0.065f);
        Limb(new(0.23f, 1.28f, 0), new(0.45f, 1.17f, 0), 0.075f, 0.04f);
        kit.Plate(
            Brass,
            Facing.Front,
            0.035f,
            0,
            new(0.2f, 1.37f),
            new(0.07f, 1.29f),
            new(0.1f, 1.23f),
            new(-0.01f, 1.14f),
            new(0.03f, 1.08f),
            new(-0.05f, 0.94f),
            new(0.16f, 0.96f)
        );
        Limb(new(-0.28f, 0.56f, 0), new(-0.44f, 0.48f, 0), 0.025f, 0.06f);
        Limb(new(-0.44f, 0.48f, 0), new(-0.46f, 0.04f, 0), 0.06f, 0.015f);
        // The sign is worked into the coordinates because the two sides differ: with 1 the front
        // hoof ends at (0.59, 0.82), with -1 at (0.49, 0.62). Where one limb ends the next begins,
        // so such shared points must be changed together.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var (z, step) = (side * 0.085f, side * 0.05f);
            Limb(new(-0.15f, 0.54f, z), new(-0.04f + step, 0.34f, z), 0.1f, 0.05f);
            Limb(new(-0.04f + step, 0.34f, z), new(-0.19f + step, 0.2f, z), 0.05f, 0.032f);
            Limb(new(-0.19f + step, 0.2f, z), new(-0.11f + step, 0.02f, z), 0.03f, 0.04f);
            Limb(new(0.22f, 0.84f, z), new(0.47f, 0.9f + step, z), 0.06f, 0.033f);
            Limb(new(0.47f, 0.9f + step, z), new(0.54f + step, 0.72f + (2 * step), z), 0.028f, 0.034f);
            kit.Drum(Gold, new(0.22f, 1.33f, z / 2), 0.022f, 0.09f, 0.002f);
        }

        // Uses the kit's placement at the time of the call. The ball, 5% wider than the thin end,
        // rounds off the joint at `to`; the end at `from` gets none and should start inside the
        // body or another limb.
        void Limb(Vector3 from, Vector3 to, float thick, float thin)
        {
            kit.Cylinder(from, to, thick, Gold, 8, 0, thin);
            kit.Ball(to, thin * 1.05f, Gold, 4);
        }
    }

    private static void OilFountain(ModelKit kit)
    {
        var oil = Finish.Of("#17161A", 0.95f);
        kit.Turned(
            Marble,
            default,
            (0.68f, 0),
            (0.68f, 0.06f),
            (0.62f, 0.1f),
            (0.63f, 0.3f),
            (0.69f, 0.34f),
            (0.69f, 0.39f),
            (0.58f, 0.39f),
            (0.57f, 0.28f)
        );
        kit.Turned(Gold.Flat, default, (0.632f, 0.18f), (0.636f, 0.23f));
        // The basin's profile stops at a radius of 0.57 without a bottom. This disc of 0.59
        // reaches into the wall and covers the opening.
        kit.Drum(oil, new(0, 0.31f, 0), 0.59f, 0.01f);
        kit.Slab(Marble, new(0, 0.3f, 0), new(0.52f, 0.12f, 0.52f));
        using var _ = kit.At(0, 0.42f, 0);
        kit.Lattice(Gold, 0.44f, 0.12f, 1.2f, 4, 0.018f);
        kit.Slab(Gold, new(0, 1.19f, 0), new(0.22f, 0.035f, 0.22f));
        kit.Turned(oil, default, (0.025f, 0), (0.025f, 1.25f), (0.07f, 1.45f), (0.04f, 1.53f), (0, 1.55f));
        foreach (var jet in kit.Round(6))
        {
            kit.Rod(oil, 0.014f, new(0, 1.42f, 0.03f), new(0, 1.54f, 0.14f), new(0, 1.48f, 0.27f), new(0, 1.22f, 0.37f));
            // Three drops continue the jet's fall, at 1.04, 0.68 and 0.32, drifting outwards to
            // 0.5, still inside the basin. Odd jets have theirs 0.14 lower, so neighbours don't
            // drip in step.
            foreach (var i in kit.Row(3, new(0, -0.36f, 0.045f)))
                kit.Ball(new(0, 1.04f - (jet % 2 * 0.14f), 0.41f), new Vector3(0.022f, 0.05f, 0.022f), oil.Flat, 3);
        }
    }
}
