/*
 * Draws the living room pieces: seats, sofas, tables, shelves and a desk. All pairs each name with
 * a method that draws the piece on a ModelKit from the shared FurnitureParts, and some sets chain
 * further methods through With, whose positions have to line up with the first. Seats holds the
 * frame and cushions common to the sofas, and each sofa adds its own arms. Small things are set at
 * the height of the surface beneath them, so a change to that surface means moving them too.
 */
using static Quarnby.Content.FurnitureParts;

namespace Quarnby.Content;

internal static class LivingRoomModels
{
    public static readonly FurnitureModel[] All =
    [
        new("stool", static kit => kit.Stool(Pine, 0.45f)),
        new("armchair", MotelFurniture.Armchair.Model),
        new("rocking_chair", RockingChair),
        new("sofa", Sofa),
        new FurnitureModel("corner_sofa", CornerSofa).With(CornerSofaWing).With(CornerSofaRug),
        new("leather_sofa", LeatherSofa),
        new("pouffe", Pouffe),
        new FurnitureModel("coffee_table", CoffeeTable).With(static kit => kit.Rug(Wine, Rust, 1.38f, 0.9f)),
        new FurnitureModel("low_table", LowTable).With(FeltAndCushions),
        new("bookcase", Bookcase),
        new("sideboard", Sideboard),
        new("desk", Desk),
    ];

    private static void RockingChair(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            // The lowest point, at 0.022, equals the rod's radius, so the runner just touches the
            // floor.
            kit.Rod(Walnut, 0.022f, new(0.28f, 0.13f, -0.45f), new(0.28f, 0.04f, -0.2f), new(0.28f, 0.022f, 0.1f), new(0.28f, 0.1f, 0.42f));
            kit.Rod(
                Walnut,
                0.022f,
                new(0.28f, 0.05f, 0.26f),
                new(0.29f, 0.58f, 0.28f),
                new(0.29f, 0.66f, 0.18f),
                new(0.26f, 0.66f, -0.28f)
            );
            // Ends at X 0, where the mirrored rod meets it, so the two posts make the top rail
            // between them.
            kit.Rod(Walnut, 0.024f, new(0.28f, 0.04f, -0.18f), new(0.26f, 0.42f, -0.21f), new(0.25f, 1.06f, -0.39f), new(0, 1.15f, -0.42f));
        }
        foreach (var _ in kit.Row(5, new(0.09f, 0, 0)))
            kit.Rod(Oak, 0.012f, new(-0.18f, 0.4f, -0.21f), new(-0.18f, 1.1f, -0.4f));
        kit.Slab(Oak, new(0, 0.37f, 0.03f), new(0.56f, 0.04f, 0.52f));
        kit.Cushion(Cream, new(0, 0.41f, 0.04f), new(0.48f, 0.07f, 0.46f));
        kit.Cushion(Wine, new(0.06f, 0.64f, -0.275f), new(0.3f, 0.52f, 0.07f), lean: 16);
        kit.Cushion(Mustard, new(0.06f, 0.7f, -0.29f), new(0.305f, 0.05f, 0.08f), lean: 16);
    }

    /// <summary>Frame, back and loose cushions, 0.86 m deep, without arms.</summary>
    private static void Seats(ModelKit kit, Finish cloth, float width, int count)
    {
        // Width is the span of the legs and loose cushions; the frame is 0.1 wider, and callers
        // set their arms over its ends.
        kit.Legs(Walnut, width, 0.7f, 0.13f, 0.035f);
        kit.Cushion(cloth.Darker(0.85f), new(0, 0.12f, 0), new(width + 0.1f, 0.18f, 0.84f));
        kit.Cushion(cloth.Darker(0.85f), new(0, 0.2f, -0.35f), new(width + 0.1f, 0.58f, 0.16f));
        var each = width / count;
        foreach (var _ in kit.Row(count, new(each, 0, 0)))
        {
            // The first cushion's middle, from which the row steps on: 1.54 for three gives
            // -0.513, 0 and 0.513. The foot at 0.29 sinks 0.01 into the frame, so no gap shows.
            kit.Cushion(cloth, new((each - width) / 2, 0.29f, 0.09f), new(each - 0.01f, 0.16f, 0.68f));
            kit.Cushion(cloth, new((each - width) / 2, 0.43f, -0.19f), new(each - 0.02f, 0.44f, 0.17f), lean: 12);
        }
    }

    private static void Sofa(ModelKit kit)
    {
        Seats(kit, Teal, 1.54f, 3);
        foreach (var side in kit.BothSides())
        {
            kit.Cushion(Teal.Darker(0.9f), new(0.85f, 0.12f, 0), new(0.17f, 0.5f, 0.86f));
            // The side comes as a sign, which gives each cushion its colour. The turn is written
            // for the one at positive X, facing the middle, and is mirrored for the other.
            kit.Cushion(side > 0 ? Mustard : Cream, new(0.56f, 0.44f, 0.02f), new(0.34f, 0.32f, 0.11f), lean: 22, turn: -28);
        }
    }

    private static void CornerSofa(ModelKit kit)
    {
        using (kit.At(0, 0, -0.5f))
            Seats(kit, Oatmeal, 2.1f, 3);
        // Taller than the arm opposite, because it carries the back round the corner to the wing.
        // These cushions are outside the block above, so they repeat its -0.5.
        kit.Cushion(Oatmeal.Darker(0.85f), new(-1.09f, 0.12f, -0.5f), new(0.16f, 0.66f, 0.86f));
        kit.Cushion(Oatmeal.Darker(0.9f), new(1.09f, 0.12f, -0.5f), new(0.17f, 0.5f, 0.86f));
        kit.Cushion(Rust, new(-0.76f, 0.44f, -0.46f), new(0.42f, 0.38f, 0.13f), lean: 20, turn: 45);
        kit.Cushion(Mustard, new(-0.35f, 0.44f, -0.5f), new(0.34f, 0.32f, 0.11f), lean: 22, turn: 8);
        kit.Cushion(Navy, new(0.68f, 0.2f, -0.37f), new(0.44f, 0.265f, 0.64f));
    }

    private static void CornerSofaWing(ModelKit kit)
    {
        // The quarter turn sends the back to negative X: 0.35 behind -0.74 is -1.09, in line with
        // the tall end in CornerSofa. The wing's frame starts at -0.1 and the main one ends at
        // -0.08, so the two overlap.
        using (kit.At(-0.74f, 0, 0.36f, yaw: 90))
            Seats(kit, Oatmeal, 0.82f, 1);
        kit.Cushion(Oatmeal.Darker(0.9f), new(-0.74f, 0.12f, 0.84f), new(0.86f, 0.5f, 0.17f));
    }

    private static void CornerSofaRug(ModelKit kit)
    {
        using (kit.At(0.3f, 0, 0.42f))
            kit.Rug(Navy, Teal, 1.6f, 1);
    }

    private static void LeatherSofa(ModelKit kit)
    {
        Seats(kit, Leather, 1.42f, 2);
        // The roll's middle lies on the back's upper edge, 0.2 + 0.58; the arm rolls likewise lie
        // at 0.12 + 0.48.
        kit.Cylinder(new(-0.85f, 0.78f, -0.35f), new(0.85f, 0.78f, -0.35f), 0.1f, Leather, 10, 0.03f);
        foreach (var _ in kit.BothSides())
        {
            kit.Cushion(Leather, new(0.8f, 0.12f, 0), new(0.19f, 0.48f, 0.86f));
            kit.Cylinder(new(0.82f, 0.6f, -0.42f), new(0.82f, 0.6f, 0.43f), 0.125f, Leather, 12, 0.03f);
            // The studs climb from 0.24 to 0.6 and drift out by 0.02, ending on the middle of the
            // arm roll.
            foreach (var i in kit.Row(5, new(0, 0.09f, 0)))
                kit.Knob(Brass, new(0.8f + (i * 0.005f), 0.24f, 0.43f));
        }
        foreach (var _ in kit.Row(8, new(0.18f, 0, 0)))
            kit.Knob(Brass, new(-0.63f, 0.21f, 0.42f), 0.014f);
    }

    private static void Pouffe(ModelKit kit)
    {
        kit.Legs(Oak, 0.32f, 0.32f, 0.11f);
        kit.Block(new(0, 0.1f, 0), new(0.43f, 0.31f, 0.43f), Navy, 0.045f);
        // Each quarter draws one side and cuts the corner, ending exactly where a neighbouring
        // quarter's cord begins, so the four make a closed loop. The 0.215 is half the block's
        // width.
        foreach (var _ in kit.Round(4))
            kit.Rod(Cream.Flat, 0.008f, new(-0.17f, 0.35f, 0.215f), new(0.17f, 0.35f, 0.215f), new(0.215f, 0.35f, 0.17f));
        foreach (var _ in kit.FourCorners())
            kit.Knob(Brass, new(0.08f, 0.405f, 0.08f));
    }

    private static void CoffeeTable(ModelKit kit)
    {
        kit.Table(Oak, 0.95f, 0.42f, 0.5f);
        kit.Slab(Oak.Darker(0.85f), new(0, 0.15f, 0), new(0.82f, 0.02f, 0.38f));
        kit.Slab(Navy, new(0.15f, 0.17f, 0.03f), new(0.28f, 0.04f, 0.22f));
        kit.Teapot(Mint, new(-0.2f, 0.42f, -0.05f));
        kit.Cup(Mint, new(0.05f, 0.42f, 0.11f));
        kit.Cup(Mint, new(0.25f, 0.42f, -0.06f));
    }

    private static void FeltAndCushions(ModelKit kit)
    {
        kit.Drum(Wine, default, 0.94f, 0.01f);
        kit.Drum(Cream, default, 0.87f, 0.014f);
        kit.Drum(Rust, default, 0.82f, 0.018f);
        // Starts at colour 1, since 0 is the Rust of the felt beneath. The feet at 0.015 lie under
        // the felt's top of 0.018, so no gap shows.
        foreach (var i in kit.Round(5))
            kit.Cushion(Colour(i + 1), new(0, 0.015f, 0.7f), new(0.46f, 0.11f, 0.34f));
    }

    private static void LowTable(ModelKit kit)
    {
        kit.Legs(Walnut, 0.55f, 0.55f, 0.27f, 0.045f);
        kit.Cylinder(new(0, 0.26f, 0), new(0, 0.31f, 0), 0.5f, Oak, 22);
        kit.FruitBowl(new(0.12f, 0.31f, 0.05f));
        kit.Teapot(Navy, new(-0.15f, 0.31f, -0.08f));
        // The same five turns as the cushions in FeltAndCushions, so each cup stands before a
        // cushion.
        foreach (var _ in kit.Round(5))
            kit.Cup(Navy, new(0, 0.31f, 0.39f));
    }

    private static void Bookcase(ModelKit kit)
    {
        kit.Slab(Walnut.Darker(0.8f), new(0, 0, -0.16f), new(0.88f, 1.88f, 0.02f));
        kit.Slab(Walnut, new(0, 1.87f, 0), new(0.96f, 0.05f, 0.38f));
        foreach (var _ in kit.BothSides())
            kit.Slab(Walnut, new(0.44f, 0, 0), new(0.04f, 1.88f, 0.34f));
        foreach (var i in kit.Row(5, new(0, 0.36f, 0)))
        {
            kit.Slab(Walnut, new(0, 0.06f, 0), new(0.86f, 0.028f, 0.33f));
            // Shelves 0 and 4 are full; the others leave a gap, on the right for 2 and on the left
            // for 1 and 3. The vase and the ball below stand in the gaps of shelves 3 and 2, so
            // they move if this pattern does.
            kit.Books(new(i % 2 == 0 ? -0.41f : -0.12f, 0.088f, 0.04f), i % 4 == 0 ? 0.8f : 0.52f, i * 2);
        }
        kit.Turned(Mint, new(-0.28f, 1.168f, 0.04f), (0.04f, 0), (0.075f, 0.08f), (0.03f, 0.18f), (0.045f, 0.22f), (0, 0.21f));
        kit.Knob(Brass, new(0.28f, 0.87f, 0.05f), 0.065f);
    }

    private static void Sideboard(ModelKit kit)
    {
        kit.Legs(Walnut, 1.26f, 0.3f, 0.14f);
        kit.Slab(Walnut, new(0, 0.13f, 0), new(1.38f, 0.67f, 0.4f));
        kit.Fronts(Oak, new(0, 0.18f, 0.2f), new(1.32f, 0.6f), 4, 1);
        kit.Slab(Mirror.Darker(0.85f), new(0, 0.8f, -0.19f), new(1.3f, 0.8f, 0.02f));
        kit.Slab(Mirror, new(0, 1.2f, -0.05f), new(1.3f, 0.015f, 0.27f));
        kit.Slab(Walnut, new(0, 1.6f, -0.03f), new(1.4f, 0.06f, 0.36f));
        foreach (var _ in kit.BothSides())
        {
            kit.Slab(Walnut, new(0.66f, 0.8f, -0.04f), new(0.04f, 0.8f, 0.32f));
            kit.Slab(Oak, new(0.22f, 0.8f, 0.11f), new(0.03f, 0.8f, 0.02f));
            kit.Disc(Enamel, new(0.44f, 1.34f, -0.17f), 0.12f);
            // Starts 0.005 in front of the white disc, so its face is not buried in it.
            kit.Disc(Navy, new(0.44f, 1.34f, -0.165f), 0.06f);
            kit.Cup(Rose, new(0.36f, 0.8f, 0.02f));
            kit.Cup(Rose, new(0.52f, 0.8f, 0));
        }
        kit.Teapot(Rose, new(0, 0.8f, 0));
        kit.Bottle(Wine, new(0, 1.215f, -0.03f));
    }

    private static void Desk(ModelKit kit)
    {
        // The chair's turn ends with this block, before the desk takes its own placement. At 172
        // degrees instead of 180 it faces the desk slightly askew.
        using (kit.At(-0.15f, 0, 0.22f, yaw: 172))
            kit.Chair(Walnut, Green);
        using var _ = kit.At(0, 0, -0.17f);
        kit.Table(Oak, 1.36f, 0.75f, 0.58f);
        kit.Slab(Oak.Darker(0.9f), new(0.42f, 0.2f, 0), new(0.42f, 0.52f, 0.52f));
        kit.Fronts(Oak, new(0.42f, 0.23f, 0.26f), new(0.4f, 0.48f), 1, 3);
        kit.Slab(Green.Darker(0.7f), new(-0.1f, 0.75f, 0.05f), new(0.6f, 0.006f, 0.38f));
        kit.Slab(Linen, new(-0.18f, 0.755f, 0.06f), new(0.2f, 0.012f, 0.28f));
        kit.Books(new(0.3f, 0.75f, -0.15f), 0.3f, 1);
        kit.Drum(Brass, new(-0.52f, 0.75f, -0.14f), 0.07f, 0.025f);
        kit.Rod(Brass, 0.01f, new(-0.52f, 0.76f, -0.14f), new(-0.52f, 1.08f, -0.17f), new(-0.48f, 1.12f, -0.08f));
        kit.Cushion(Green.Glowing(0.25f), new(-0.48f, 1.07f, -0.06f), new(0.26f, 0.08f, 0.13f));
    }
}
