/*
 * Draws beds and other bedroom furniture for the catalog from ModelKit shapes. All binds ids to
 * drawing methods, except that the double bed takes its model and mattress height from
 * MotelFurniture. SingleBed and CarvedBed share Bedding for the soft parts and build their own
 * frames around it, while Nightstand and Dresser borrow pieces from MotelFurniture and RoomLamps.
 * Much of the drawing happens in local frames: kit.At moves and turns what follows until it is
 * disposed, so where a using begins and ends decides where parts land.
 */
using static Quarnby.Content.FurnitureParts;

namespace Quarnby.Content;

internal static class BedroomModels
{
    /// <summary>
    /// The beds drawn here measure their bedding from this height, so they need no MattressTop of
    /// their own in All.
    /// </summary>
    private const float Top = BedInteractable.UsualMattressTop;

    public static readonly FurnitureModel[] All =
    [
        new("cot", Cot),
        new("single_bed", SingleBed),
        new("double_bed", MotelFurniture.Bed.Model) { MattressTop = MotelFurniture.MattressTop },
        new("carved_bed", CarvedBed),
        new FurnitureModel("nightstand", Nightstand).Lit(0.95f),
        new("wardrobe", Wardrobe),
        new("dresser", Dresser),
        new("dressing_table", DressingTable),
        new("dowry_chest", DowryChest),
        new("folding_screen", FoldingScreen),
    ];

    /// <summary>Mattress, quilt and pillows, with the foot end forward.</summary>
    public static void Bedding(ModelKit kit, Finish quilt, float width, float length)
    {
        kit.Cushion(Linen, new(0, Top - 0.18f, 0), new(width, 0.16f, length));
        // The quilt reaches 0.03 past the mattress on each side and covers it from about -0.2 to
        // just over 0.5 of the length. The linen band after it is wider and higher, which hides
        // the quilt's edge at the head end.
        kit.Cushion(quilt, new(0, Top - 0.2f, length * 0.15f), new(width + 0.06f, 0.21f, length * 0.71f));
        kit.Cushion(Linen, new(0, Top - 0.15f, length * -0.18f), new(width + 0.075f, 0.175f, 0.2f));
        // The x below centres the row: one pillow gets 0, while two start at -width / 4 and step
        // by width / 2. A width of 1.6 puts them at -0.4 and 0.4.
        var pillows = width > 1.2f ? 2 : 1;
        foreach (var _ in kit.Row(pillows, new(width / 2, 0, 0)))
            kit.Cushion(Linen, new((1 - pillows) * width / 4, Top - 0.02f, 0.22f - (length / 2)), new(0.6f, 0.13f, 0.36f), lean: -12);
    }

    private static void Cot(ModelKit kit)
    {
        var canvas = Finish.Of("#A9A273", 0);
        foreach (var _ in kit.BothSides())
        {
            kit.Rod(Palette.Steel, 0.018f, new(0.38f, Top - 0.04f, -0.95f), new(0.38f, Top - 0.04f, 0.95f));
            // Each leg runs from the rail on one side to the floor on the other. BothSides mirrors
            // it, so the pairs cross in an X at z = -0.8, 0 and 0.8.
            foreach (var i in kit.Row(3, new(0, 0, 0.8f)))
                kit.Rod(Palette.Steel, 0.014f, new(0.38f, Top - 0.04f, -0.8f), new(-0.34f, 0.012f, -0.8f));
        }
        kit.Slab(canvas, new(0, Top - 0.05f, 0), new(0.74f, 0.035f, 1.86f));
        kit.Cushion(Finish.Of("#5D6B45", 0), new(0, Top - 0.07f, 0.32f), new(0.82f, 0.08f, 1.15f));
        foreach (var _ in kit.Row(2, new(0, 0, 0.1f)))
            kit.Slab(Cream, new(0, Top, 0.62f), new(0.77f, 0.014f, 0.04f));
        kit.Cushion(Linen, new(0, Top - 0.02f, -0.72f), new(0.5f, 0.1f, 0.32f));
    }

    private static void SingleBed(ModelKit kit)
    {
        Bedding(kit, Navy, 0.82f, 1.86f);
        kit.Slab(Iron, new(0, 0.18f, 0), new(0.86f, 0.04f, 1.9f));
        // The stripes are 0.01 wider than the quilt and end 0.008 above it; at the same size they
        // would share its surface and flicker.
        foreach (var _ in kit.Row(3, new(0, 0, 0.3f)))
            kit.Cushion(Navy.Darker(1.3f), new(0, Top - 0.19f, 0.1f), new(0.89f, 0.208f, 0.07f));
        // The head end comes first, at z = -0.955 and 1 high, then the lower foot end. The rods,
        // bars, posts and knobs take their heights from this pair, so changing it reshapes the
        // whole end.
        foreach (var (z, height) in (ReadOnlySpan<(float, float)>)[(-0.955f, 1), (0.955f, 0.72f)])
        {
            kit.Rod(Iron, 0.014f, new(-0.42f, height - 0.1f, z), new(0, height - 0.02f, z), new(0.42f, height - 0.1f, z));
            foreach (var _ in kit.Row(5, new(0.14f, 0, 0)))
                kit.Rod(Iron, 0.009f, new(-0.28f, 0.2f, z), new(-0.28f, height - 0.06f, z));
            foreach (var _ in kit.BothSides())
            {
                kit.Drum(Iron, new(0.42f, 0, z), 0.02f, height);
                kit.Knob(Brass, new(0.42f, height + 0.02f, z), 0.035f);
            }
        }
    }

    private static void CarvedBed(ModelKit kit)
    {
        Bedding(kit, Wine, 1.6f, 2.1f);
        kit.Slab(Walnut, new(0, 0.08f, 0), new(1.72f, 0.16f, 2.16f));
        foreach (var (z, height) in (ReadOnlySpan<(float, float)>)[(-1.1f, 1.3f), (1.1f, 0.7f)])
        {
            // Lasts to the end of this pass of the loop, so the board, carving and posts can be
            // drawn around z = 0 for both ends.
            using var _ = kit.At(0, 0, z);
            // Left half of the outline, from the bottom up. The plate adds the same points in
            // reverse with x negated, so the path comes down the right side and closes along the
            // bottom; without the reversal it would cross itself. At height 1.3 the peak goes from
            // (-0.2, 1.3) to (0.2, 1.3). Enumerable.Reverse leaves this array unchanged.
            Vector2[] crest = [new(-0.85f, 0.1f), new(-0.85f, height - 0.25f), new(-0.45f, height - 0.17f), new(-0.2f, height)];
            kit.Plate(
                Walnut,
                Facing.Front,
                0.06f,
                0.012f,
                [.. crest, .. Enumerable.Reverse(crest).Select(static p => p with { X = -p.X })]
            );
            foreach (var i in kit.Row(5, new(0.3f, 0, 0)))
                kit.Diamond(i == 2 ? Brass : Oak, new(-0.6f, height - 0.36f, 0.034f), 0.24f, i == 2 ? 0.42f : 0.22f);
            foreach (var side in kit.BothSides())
            {
                kit.Drum(Walnut, new(0.87f, 0, 0), 0.055f, height - 0.15f);
                kit.Knob(Oak, new(0.87f, height - 0.1f, 0), 0.07f);
            }
        }
        // The step of 0.07 is less than the thickness of 0.075, so the folded layers press into
        // each other. They narrow from 0.7 to 0.6 and turn by -4, 1 and 6 degrees.
        foreach (var i in kit.Row(3, new(0, 0.07f, 0)))
            kit.Cushion(Colour(i + 2), new(0.35f, Top, 0.75f), new(0.7f - (i * 0.05f), 0.075f, 0.45f), turn: (i * 5) - 4);
    }

    private static void Nightstand(ModelKit kit)
    {
        const float top = MotelFurniture.NightstandTop;
        MotelFurniture.BuildNightstand(kit);
        using (kit.At(-0.06f, top, -0.03f))
            RoomLamps.BuildTableLamp(kit);
        // A disc is placed by its centre, so raising it by its radius of 0.055 makes it stand on
        // the nightstand.
        kit.Disc(Red, new(0.15f, top + 0.055f, 0.1f), 0.055f, 0.04f);
        kit.Disc(Linen, new(0.15f, top + 0.055f, 0.135f), 0.042f);
    }

    private static void Wardrobe(ModelKit kit)
    {
        kit.Slab(Walnut, default, new(1.3f, 0.1f, 0.38f));
        kit.Slab(Oak.Darker(0.9f), new(0, 0.09f, 0), new(1.34f, 1.9f, 0.4f));
        kit.Slab(Walnut, new(0, 1.98f, 0.01f), new(1.42f, 0.07f, 0.44f));
        kit.Fronts(Oak, new(0, 0.13f, 0.2f), new(1.28f, 0.28f), 2, 1);
        // Starts at 0.13 + 0.28 = 0.41, where the lower fronts end. The mirror and the panel lie
        // just ahead of these doors, one on each.
        kit.Fronts(Oak, new(0, 0.41f, 0.2f), new(1.28f, 1.55f), 2, 1);
        kit.Slab(Mirror, new(0.36f, 0.52f, 0.21f), new(0.4f, 1.32f, 0.012f));
        kit.Slab(Oak.Darker(0.86f), new(-0.36f, 0.52f, 0.21f), new(0.4f, 1.32f, 0.012f));
        kit.Cushion(Rust, new(-0.25f, 2.05f, 0), new(0.58f, 0.16f, 0.36f));
    }

    private static void Dresser(ModelKit kit)
    {
        kit.Legs(Walnut, 0.78f, 0.28f, 0.13f);
        kit.Slab(Teal.Darker(0.9f), new(0, 0.12f, 0), new(0.88f, 0.8f, 0.39f));
        kit.Slab(Oak, new(0, 0.91f, 0), new(0.92f, 0.035f, 0.42f));
        kit.Fronts(Teal.Darker(1.1f), new(0, 0.16f, 0.195f), new(0.84f, 0.74f), 1, 4);
        kit.Bottle(Rose, new(-0.26f, 0.945f, 0), 0.2f);
        // Tilts the rest of the method, so the frame and its picture lean as one; anything that
        // should stand upright has to be drawn before this. The picture is placed by its centre,
        // hence 0.095 for a frame 0.19 high.
        using var _ = kit.At(0.2f, 0.945f, 0, yaw: -15, pitch: -12);
        kit.Slab(Brass, default, new(0.24f, 0.19f, 0.015f));
        using (kit.At(0, 0.095f, 0.009f))
            MotelFurniture.Landscape(kit, 0.2f, 0.15f, "#9CC4D6", glow: 0);
    }

    private static void DressingTable(ModelKit kit)
    {
        // The stool gets a frame of its own that ends before the table's begins. Drawn after the
        // table's using, it would move back by 0.22.
        using (kit.At(0, 0, 0.26f))
            kit.Stool(Enamel, 0.4f);
        kit.Cylinder(new(0, 0.39f, 0.26f), new(0, 0.47f, 0.26f), 0.19f, Rose, 14, 0.03f);
        using var _ = kit.At(0, 0, -0.22f);
        kit.Table(Enamel, 0.92f, 0.76f, 0.44f);
        kit.Slab(Enamel, new(0, 0.58f, 0), new(0.84f, 0.15f, 0.38f));
        kit.Fronts(Cream, new(0, 0.6f, 0.19f), new(0.8f, 0.13f), 3, 1);
        // The middle leaf is larger and stands furthest back. The yaw of side * -30 gives the left
        // leaf 30 and the right one -30 degrees, which turns both inwards, and the bottle drawn in
        // the same frame follows its leaf.
        foreach (var side in (ReadOnlySpan<int>)[-1, 0, 1])
        {
            var (width, height) = side == 0 ? (0.44f, 0.72f) : (0.24f, 0.58f);
            using var leaf = kit.At(side * 0.325f, 0.76f, side == 0 ? -0.19f : -0.13f, yaw: side * -30);
            kit.Slab(Brass, default, new(width, height, 0.02f));
            kit.Slab(Mirror, new(0, 0.025f, 0.005f), new(width - 0.05f, height - 0.05f, 0.02f));
            kit.Bottle(Colour(side + 6), new(0.04f, 0, 0.16f), 0.13f);
        }
    }

    private static void DowryChest(ModelKit kit)
    {
        kit.Legs(Iron, 0.78f, 0.32f, 0.06f, 0.04f);
        kit.Slab(Wine, new(0, 0.05f, 0), new(0.9f, 0.38f, 0.42f));
        kit.Cushion(Wine.Darker(1.15f), new(0, 0.42f, 0), new(0.92f, 0.17f, 0.44f));
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(0.17f, 0.045f, 0), new(0.05f, 0.44f, 0.445f), Iron.Flat, 0);
            kit.Slab(Iron, new(0.17f, 0.58f, 0), new(0.05f, 0.016f, 0.33f));
        }
        foreach (var _ in kit.Row(3, new(0.32f, 0, 0)))
        {
            // The chest's front is at z = 0.21. The large diamond at 0.213 and the small one at
            // 0.216 keep the layers apart.
            kit.Diamond(Mustard, new(-0.32f, 0.22f, 0.213f), 0.21f, 0.28f);
            kit.Diamond(Teal, new(-0.32f, 0.22f, 0.216f), 0.11f, 0.15f);
        }
        kit.Slab(Brass, new(0, 0.38f, 0.22f), new(0.07f, 0.11f, 0.02f));
    }

    private static void FoldingScreen(ModelKit kit)
    {
        foreach (var i in kit.Row(3, new(0.44f, 0, 0)))
        {
            // The row puts the panels at x = -0.44, 0 and 0.44, and the yaw of 24, -24, 24 degrees
            // folds them into a zigzag.
            using var _ = kit.At(-0.44f, 0, 0, yaw: i % 2 == 0 ? 24 : -24);
            kit.Slab(Cream, new(0, 0.14f, 0), new(0.44f, 1.5f, 0.016f));
            foreach (var side in kit.BothSides())
                kit.Slab(Walnut, new(0.225f, 0, 0), new(0.035f, 1.72f, 0.035f));
            foreach (var rail in kit.Row(2, new(0, 1.52f, 0)))
                kit.Slab(Walnut, new(0, 0.1f, 0), new(0.44f, 0.06f, 0.028f));
            // Round(2) repeats the pattern after a half turn, so it shows on the back as well.
            // Taking i + k modulo 2 makes neighbours differ both up a panel and across: panel 0
            // starts with Teal at the bottom, panel 1 with Rust.
            foreach (var face in kit.Round(2))
            foreach (var k in kit.Row(4, new(0, 0.35f, 0)))
            {
                kit.Diamond((i + k) % 2 == 0 ? Teal : Rust, new(0, 0.36f, 0.011f), 0.32f, 0.35f);
                kit.Diamond(Mustard, new(0, 0.36f, 0.014f), 0.12f, 0.13f);
            }
        }
    }
}
