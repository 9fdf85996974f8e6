/*
 * Draws the kitchen pieces: counters, cookers, a fridge, tables and a samovar. All pairs each name
 * with a method that takes a ModelKit and draws the piece on it from the floor up, using the
 * shared FurnitureParts. Cabinet and Cooker hold what several pieces have in common, and their
 * callers then add what stands on top. Both finish at the Worktop height, so things are set down
 * at Worktop plus the thickness of whatever lies beneath them.
 */
using static Quarnby.Content.FurnitureParts;

namespace Quarnby.Content;

internal static class KitchenModels
{
    private const float Worktop = 0.9f;

    public static readonly FurnitureModel[] All =
    [
        new("counter", Counter),
        new("sink_unit", SinkUnit),
        new("stove", Stove),
        new("range", Range),
        new("fridge", Fridge),
        new("kitchen_table", KitchenTable),
        new("chair", static kit => kit.Chair(Oak, Rust, spindles: 5)),
        new FurnitureModel("dining_set", DiningSet).With(static kit => kit.Rug(Navy, Navy.Darker(1.3f), 2.36f, 1.86f)),
        new("island", Island),
        new("samovar", Samovar),
    ];

    /// <summary>
    /// Stacks up to Worktop exactly: plinth to 0.1, body from 0.09 to 0.86, top from there to 0.9.
    /// Doors reach from 0.13 to 0.67 and drawers from there to 0.85, both on the body's front face
    /// at 0.21. Fronts places the knobs by shape, so a width that makes the lower fronts wider than
    /// 0.54 would move their knobs to the middle.
    /// </summary>
    private static void Cabinet(ModelKit kit, Finish paint, Finish top, float width, int doors)
    {
        kit.Slab(Iron, default, new(width - 0.04f, 0.1f, 0.36f));
        kit.Slab(paint.Darker(0.88f), new(0, 0.09f, 0), new(width - 0.02f, Worktop - 0.13f, 0.42f));
        kit.Slab(top, new(0, Worktop - 0.04f, 0.01f), new(width, 0.04f, 0.47f));
        kit.Fronts(paint, new(0, 0.13f, 0.21f), new(width - 0.05f, 0.54f), doors, 1);
        kit.Fronts(paint, new(0, 0.67f, 0.21f), new(width - 0.05f, 0.18f), doors, 1);
    }

    private static void Counter(ModelKit kit)
    {
        Cabinet(kit, Mint, Oak, 0.98f, 2);
        kit.Slab(Pine, new(-0.12f, Worktop, 0.04f), new(0.42f, 0.02f, 0.26f));
        kit.Ball(new(-0.15f, Worktop + 0.06f, 0.04f), new Vector3(0.14f, 0.055f, 0.07f), Finish.Of("#C98A45"), 5);
        foreach (var i in kit.Row(2, new(0.12f, 0, 0)))
        {
            kit.Drum(Enamel, new(0.26f, Worktop, -0.1f), 0.05f, 0.12f + (i * 0.05f));
            kit.Drum(Red, new(0.26f, Worktop + 0.12f + (i * 0.05f), -0.1f), 0.053f, 0.018f);
        }
    }

    private static void SinkUnit(ModelKit kit)
    {
        Cabinet(kit, Mint, Oak, 0.98f, 2);
        kit.Slab(Chrome, new(0, Worktop, 0.01f), new(0.88f, 0.012f, 0.4f));
        // The basin is no hole but a darker patch, 0.004 higher than the steel around it so that
        // it shows.
        kit.Slab(Palette.Steel.Darker(0.7f), new(-0.19f, Worktop, 0.04f), new(0.4f, 0.016f, 0.27f));
        kit.Tap(Chrome, new(-0.19f, Worktop, -0.14f));
        kit.Slab(Red, new(0.25f, Worktop, 0.02f), new(0.3f, 0.04f, 0.26f));
        // Comes last because it holds until the method ends. The turn points the discs along X,
        // and the row's steps along Z become steps along X, from 0.15 to 0.33.
        using var _ = kit.At(0.15f, Worktop + 0.12f, 0.02f, yaw: 90);
        foreach (var i in kit.Row(4, new(0, 0, 0.06f)))
            kit.Disc(i % 2 == 0 ? Enamel : Navy, default, 0.1f);
    }

    private static void Cooker(ModelKit kit, Finish enamel, Finish metal, float width, int ovens)
    {
        kit.Legs(Iron, width - 0.12f, 0.5f, 0.08f);
        kit.Block(new(0, 0.07f, 0), new(width, Worktop - 0.08f, 0.64f), enamel, 0.025f);
        kit.Slab(Iron, new(0, Worktop - 0.012f, 0), new(width - 0.06f, 0.012f, 0.56f));
        // Splits the width into equal bays, the first centred at (each - width) / 2: two in 1.32
        // stand at -0.33 and 0.33. Handle, knobs and rings have fixed sizes and need a bay about
        // 0.5 wide.
        var each = width / ovens;
        foreach (var _ in kit.Row(ovens, new(each, 0, 0)))
        {
            using var oven = kit.At((each - width) / 2, 0, 0);
            kit.Slab(enamel.Darker(0.9f), new(0, 0.16f, 0.32f), new(each - 0.08f, 0.54f, 0.02f));
            kit.Slab(Finish.Of("#6B3F22", 0.7f).Glowing(0.15f), new(0, 0.26f, 0.33f), new(each - 0.24f, 0.28f, 0.012f));
            kit.Rod(metal, 0.012f, new(-0.22f, 0.63f, 0.36f), new(0.22f, 0.63f, 0.36f));
            foreach (var knob in kit.Row(4, new(0.12f, 0, 0)))
                kit.Disc(metal, new(-0.18f, 0.79f, 0.32f), 0.025f, 0.03f);
            // Ring tops lie 0.014 above Worktop, which is the height Stove and Range add for their
            // pots.
            foreach (var ring in kit.FourCorners())
                kit.Drum(Palette.Steel, new(0.15f, Worktop, 0.14f), 0.085f, 0.014f);
        }
    }

    private static void Stove(ModelKit kit)
    {
        Cooker(kit, Enamel, Chrome, 0.7f, 1);
        kit.Slab(Enamel, new(0, Worktop - 0.02f, -0.3f), new(0.7f, 0.16f, 0.04f));
        kit.Teapot(Red, new(0.15f, Worktop + 0.014f, 0.14f));
        kit.Slab(Mustard, new(-0.1f, 0.36f, 0.375f), new(0.16f, 0.28f, 0.012f));
    }

    private static void Range(ModelKit kit)
    {
        var enamel = Navy with { Gloss = 0.55f };
        Cooker(kit, enamel, Brass, 1.32f, 2);
        kit.Slab(Cream, new(0, Worktop - 0.02f, -0.31f), new(1.32f, 0.85f, 0.04f));
        kit.Slab(Brass, new(0, 1.68f, -0.06f), new(1.34f, 0.06f, 0.54f));
        kit.Tapered(new(0, 1.95f, -0.06f), new(1.3f, 0.42f, 0.5f), new(0.4f, 0.6f), enamel, topShift: new(0, -0.1f));
        kit.Drum(Copper, new(0.18f, Worktop + 0.014f, 0.12f), 0.12f, 0.16f);
        kit.Knob(Brass, new(0.18f, Worktop + 0.19f, 0.12f));
        foreach (var i in kit.Row(3, new(0.26f, 0, 0)))
        {
            kit.Disc(Copper, new(-0.45f, 1.3f, -0.29f), 0.11f - (i * 0.02f), 0.04f);
            kit.Rod(Iron, 0.01f, new(-0.45f, 1.35f, -0.28f), new(-0.45f, 1.58f, -0.28f));
        }
    }

    private static void Fridge(ModelKit kit)
    {
        kit.Legs(Chrome, 0.56f, 0.48f, 0.07f);
        kit.Cushion(Mint.Darker(0.94f), new(0, 0.06f, -0.04f), new(0.74f, 1.66f, 0.6f));
        kit.Cushion(Mint, new(0, 0.09f, 0.28f), new(0.73f, 1.12f, 0.13f));
        // Starts 0.01 above the lower door, which ends at 1.21, so the two doors read apart.
        kit.Cushion(Mint, new(0, 1.22f, 0.28f), new(0.73f, 0.49f, 0.13f));
        foreach (var y in (ReadOnlySpan<float>)[0.9f, 1.3f])
            kit.Rod(
                Chrome,
                0.014f,
                new(0.27f, y, 0.33f),
                new(0.27f, y + 0.03f, 0.38f),
                new(0.27f, y + 0.2f, 0.38f),
                new(0.27f, y + 0.23f, 0.33f)
            );
        kit.Slab(Linen, new(-0.12f, 0.82f, 0.345f), new(0.16f, 0.22f, 0.006f));
        // Scatters the discs by number: X offsets run 0, 0.18, 0.12, 0.06, and odd ones go 0.38
        // higher, onto the upper door. The first, at 1.03, pins the top of the sheet.
        for (var i = 0; i < 4; i++)
            kit.Disc(Colour(i), new(-0.12f + (i * 3 % 4 * 0.06f), 1.03f + (i % 2 * 0.38f) + (i * 0.03f), 0.345f), 0.028f);
    }

    private static void KitchenTable(ModelKit kit)
    {
        kit.Table(Pine, 0.84f, 0.74f, 0.84f);
        kit.Slab(Linen, new(0, 0.65f, 0), new(0.88f, 0.1f, 0.88f));
        // Every second number of a seven by seven grid gives a chequer, because the odd row length
        // shifts each row by one: 0, 2, 4, 6, then 8 in column 1. An even row length would give
        // stripes.
        for (var i = 0; i < 49; i += 2)
            kit.Slab(Red, new(((i % 7) - 3) * 0.122f, 0.75f, ((i / 7) - 3) * 0.122f), new(0.122f, 0.003f, 0.122f));
        kit.FruitBowl(new(0, 0.752f, 0));
    }

    private static void DiningSet(ModelKit kit)
    {
        kit.Table(Walnut, 1.9f, 0.76f, 0.92f);
        kit.Slab(Cream, new(0, 0.76f, 0), new(1.9f, 0.005f, 0.26f));
        kit.FruitBowl(new(0, 0.765f, 0));
        foreach (var _ in kit.Round(2))
        {
            kit.Drum(Brass, new(0.45f, 0.76f, 0), 0.04f, 0.1f, 0.012f);
            kit.Drum(Shade, new(0.45f, 0.86f, 0), 0.012f, 0.16f);
            foreach (var place in kit.Row(3, new(0.58f, 0, 0)))
            {
                // Plate and chair share this placement, so the plate follows the chair. It ends
                // with each pass, before the row moves on.
                using var seat = kit.At(-0.58f, 0, -0.6f);
                kit.Chair(Walnut, Cream);
                kit.Drum(Enamel, new(0, 0.76f, 0.3f), 0.11f, 0.012f);
            }
        }
    }

    private static void Island(ModelKit kit)
    {
        // Turned so the doors face the back, leaving the front to the stools under the overhanging
        // marble.
        using (kit.At(0, 0, -0.2f, yaw: 180))
            Cabinet(kit, Navy, Marble, 1.7f, 4);
        // Laid over the cabinet's own top, from 0.88 to 0.94, hence the 0.04 added to Worktop for
        // what stands on it.
        kit.Slab(Marble, new(0, Worktop - 0.02f, -0.1f), new(1.84f, 0.06f, 0.72f));
        kit.FruitBowl(new(0.45f, Worktop + 0.04f, -0.15f));
        kit.Bottle(Green, new(-0.55f, Worktop + 0.04f, -0.25f));
        kit.Cup(Mustard, new(-0.38f, Worktop + 0.04f, 0.08f));
        foreach (var _ in kit.BothSides())
            using (kit.At(0.42f, 0, 0.29f))
                BarStool(kit, Mustard);
    }

    public static void BarStool(ModelKit kit, Finish seat)
    {
        // The open end of the column at 0.64 is hidden inside the seat, which starts at 0.62.
        kit.Turned(Brass, default, (0.16f, 0), (0.15f, 0.02f), (0.025f, 0.05f), (0.025f, 0.64f));
        kit.Cylinder(new(0, 0.62f, 0), new(0, 0.71f, 0), 0.17f, seat, 14, 0.03f);
    }

    private static void Samovar(ModelKit kit)
    {
        kit.Table(Walnut, 0.44f, 0.66f, 0.44f);
        kit.Slab(Walnut, new(0, 0.22f, 0), new(0.36f, 0.02f, 0.36f));
        // Table puts its legs at (0.44 - 0.12) / 2, which is 0.16, so the balls sit around their
        // feet.
        foreach (var _ in kit.FourCorners())
            kit.Knob(Brass, new(0.16f, 0.03f, 0.16f), 0.03f);
        kit.Cup(Red, new(0.08f, 0.24f, 0.06f));
        kit.Cup(Red, new(0, 0.66f, 0.16f));
        // From here heights count from the table top, until the method ends.
        using var top = kit.At(0, 0.66f, -0.04f);
        kit.Turned(
            Gold,
            default,
            (0.09f, 0),
            (0.04f, 0.07f),
            (0.11f, 0.13f),
            (0.145f, 0.26f),
            (0.12f, 0.36f),
            (0.05f, 0.4f),
            (0.06f, 0.46f),
            (0, 0.46f)
        );
        kit.Rod(Gold, 0.012f, new(0, 0.15f, 0.1f), new(0, 0.15f, 0.19f), new(0, 0.11f, 0.2f));
        foreach (var _ in kit.BothSides())
            kit.Rod(Ebony, 0.012f, new(0.13f, 0.32f, 0), new(0.2f, 0.33f, 0), new(0.19f, 0.25f, 0), new(0.13f, 0.22f, 0));
        kit.Teapot(Enamel, new(0, 0.45f, 0));
    }
}
