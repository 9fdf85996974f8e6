/*
 * Draws the bathroom pieces of the furniture catalog by stacking simple shapes on a ModelKit. All
 * pairs an id with a drawing method, and the FurnitureModel constructor hands that method to
 * ModelRecipe.Make. Tub is the shared helper: Bathtub and ClawfootTub call it for hull, water and
 * rim, then add their own parts at heights that suit the rim they passed. Slabs, blocks, drums and
 * cushions are placed by the middle of their underside, so a part's y plus its height is where the
 * next one can start.
 */
using static Quarnby.Content.FurnitureParts;

namespace Quarnby.Content;

internal static class BathroomModels
{
    /// <summary>
    /// The sauna's light goes to z = 1, ahead of its front wall at z = 0.68, so it shines from
    /// outside the glowing door and window.
    /// </summary>
    public static readonly FurnitureModel[] All =
    [
        new("toilet", Toilet),
        new("basin", Basin),
        new("shower", Shower),
        new("bathtub", Bathtub),
        new("clawfoot_tub", ClawfootTub),
        new("washer", Washer),
        new("towel_stand", TowelStand),
        new FurnitureModel("sauna", Sauna).Lit(1.4f, 1.6f, z: 1),
    ];

    private static void Toilet(ModelKit kit)
    {
        kit.Cushion(Teal, new(0, 0, 0.22f), new(0.44f, 0.015f, 0.4f));
        kit.Cushion(Enamel, new(-0.03f, 0, -0.2f), new(0.24f, 0.38f, 0.42f));
        kit.Turned(Enamel, new(-0.03f, 0, 0), (0.13f, 0), (0.11f, 0.14f), (0.19f, 0.32f), (0.195f, 0.39f), (0, 0.39f));
        kit.Cylinder(new(-0.03f, 0.39f, 0), new(-0.03f, 0.425f, 0), 0.2f, Oak, 14);
        kit.Cushion(Enamel, new(-0.03f, 0.37f, -0.32f), new(0.38f, 0.4f, 0.19f));
        kit.Slab(Enamel, new(-0.03f, 0.75f, -0.32f), new(0.4f, 0.035f, 0.21f));
        kit.Knob(Chrome, new(-0.03f, 0.79f, -0.32f), 0.025f);
        kit.Drum(Chrome, new(0.19f, 0, 0.28f), 0.008f, 0.62f);
        kit.Drum(Linen, new(0.19f, 0.48f, 0.28f), 0.05f, 0.1f);
    }

    private static void Basin(ModelKit kit)
    {
        kit.Legs(Chrome, 0.72f, 0.3f, 0.16f);
        kit.Slab(Oak.Darker(0.9f), new(0, 0.15f, 0), new(0.82f, 0.6f, 0.4f));
        kit.Fronts(Oak, new(0, 0.19f, 0.2f), new(0.78f, 0.55f), 2, 1);
        kit.Slab(Marble, new(0, 0.75f, 0), new(0.86f, 0.04f, 0.44f));
        // The pairs are radius and height. The profile climbs the outside to 0.11, steps in from
        // 0.17 to 0.155 for the lip, then drops inside to 0.03 at the axis; that order leaves the
        // bowl hollow.
        kit.Turned(Enamel, new(0, 0.79f, 0.04f), (0.1f, 0), (0.17f, 0.11f), (0.155f, 0.11f), (0.1f, 0.04f), (0, 0.03f));
        kit.Tap(Chrome, new(0, 0.79f, -0.15f));
        kit.Bottle(Teal, new(0.32f, 0.79f, -0.08f), 0.16f);
        kit.Slab(Oak, new(0, 0.79f, -0.205f), new(0.7f, 1.02f, 0.028f));
        kit.Slab(Mirror, new(0, 1.06f, -0.19f), new(0.6f, 0.68f, 0.01f));
        kit.Slab(Shade, new(0, 1.78f, -0.16f), new(0.4f, 0.04f, 0.06f));
    }

    private static void Shower(ModelKit kit)
    {
        kit.Block(default, new(0.9f, 0.12f, 0.9f), Enamel, 0.03f);
        kit.Drum(Chrome, new(0, 0.12f, 0), 0.05f, 0.005f);
        kit.Slab(Enamel, new(0, 0.1f, -0.425f), new(0.86f, 1.95f, 0.028f));
        // Nine rows of four tiles, with i % 4 as the column and i / 4 as the row. Tiles of 0.2 on
        // a 0.21 grid leave joints of 0.01. The shade i * 7 % 3 cycles through 0, 1, 2, and as a
        // row holds four it shifts by one per row: tile 5 is in row 1, column 1, with 1.1 + 0.2 =
        // 1.3.
        for (var i = 0; i < 36; i++)
            kit.Slab(
                Teal.Darker(1.1f + (i * 7 % 3 * 0.1f)),
                new(((i % 4) - 1.5f) * 0.21f, 0.14f + (i / 4 * 0.21f), -0.41f),
                new(0.2f, 0.2f, 0.004f)
            );
        foreach (var _ in kit.FourCorners())
            kit.Slab(Chrome, new(0.425f, 0.1f, 0.425f), new(0.028f, 1.95f, 0.028f));
        foreach (var side in kit.Round(4))
            kit.Slab(Chrome, new(0, 2.04f, 0.425f), new(0.88f, 0.035f, 0.028f));
        foreach (var _ in kit.BothSides())
            kit.Slab(Mirror, new(0.425f, 0.6f, 0), new(0.008f, 0.85f, 0.83f));
        // Covers x = 0 to 0.42 only, which leaves the other half of the front open as the way in.
        kit.Slab(Mirror, new(0.21f, 0.6f, 0.425f), new(0.42f, 0.85f, 0.008f));
        kit.Rod(Chrome, 0.014f, new(0, 1, -0.38f), new(0, 1.95f, -0.38f), new(0, 1.98f, -0.1f));
        kit.Drum(Chrome, new(0, 1.93f, -0.1f), 0.11f, 0.04f, 0.03f);
    }

    /// <summary>An oval tub with water in it, standing on that height.</summary>
    private static void Tub(ModelKit kit, Finish outside, float foot, float rim)
    {
        var line = Oval(0.37f);
        // The plate is placed by its middle, so this height and thickness make the hull run from
        // foot to rim - 0.04: for the clawfoot tub, from 0.14 to 0.62.
        using (kit.At(0, (foot + rim - 0.04f) / 2, 0))
            kit.Plate(outside, Facing.Up, rim - foot - 0.04f, foot > 0 ? 0.09f : 0.01f, line);
        using (kit.At(0, rim - 0.08f, 0))
            kit.Plate(outside, Facing.Up, 0.1f, 0, line);
        using (kit.At(0, rim - 0.025f, 0))
            kit.Plate(Water.Flat, Facing.Up, 0.01f, 0, Oval(0.35f));
        // Appending the first point closes the ring, and the second carries the tube on over its
        // own start, so no open joint shows.
        kit.Rod(Enamel, 0.045f, [.. line.Append(line[0]).Append(line[1]).Select(p => new Vector3(p.X, rim, p.Y))]);
        for (var i = 0; i < 5; i++)
            kit.Ball(new(0.35f + (i * 0.07f), rim - 0.01f, (i * 3 % 5 * 0.08f) - 0.16f), new Vector3(0.09f, 0.05f, 0.09f), Linen.Flat, 4);

        // Two half circles of seven points in steps of 30 degrees, one about x = 0.48 from -90 to
        // 90, the other about x = -0.48 from 90 to 270. Points 6 and 7 are (0.48, radius) and
        // (-0.48, radius), so the straight sides come from joining the halves. The points must
        // keep going round in order, or the outline would cross itself.
        static Vector2[] Oval(float radius) =>
            [
                .. from i in Enumerable.Range(0, 14)
                let angle = ((i % 7 * 30) - 90 + (i / 7 * 180)) * Maths.ToRadians
                select new Vector2((MathF.Cos(angle) * radius) + (i < 7 ? 0.48f : -0.48f), MathF.Sin(angle) * radius),
            ];
    }

    private static void Bathtub(ModelKit kit)
    {
        kit.Block(default, new(1.84f, 0.5f, 0.86f), Enamel, 0.03f);
        kit.Slab(Teal, new(0, 0.3f, 0), new(1.85f, 0.07f, 0.87f));
        Tub(kit, Enamel, foot: 0, rim: 0.55f);
        // The yaw turns the tap from facing +z to facing +x, so it reaches over the water from the
        // end of the tub.
        using (kit.At(-0.85f, 0.57f, 0, yaw: 90))
            kit.Tap(Chrome, default, 0.12f);
        kit.Cushion(Rose, new(-0.1f, 0.24f, 0.39f), new(0.34f, 0.37f, 0.13f));
        kit.Knob(Mustard, new(-0.3f, 0.55f, -0.05f), 0.055f);
        kit.Knob(Mustard, new(-0.26f, 0.62f, -0.05f), 0.033f);
    }

    private static void ClawfootTub(ModelKit kit)
    {
        Tub(kit, Copper, foot: 0.14f, rim: 0.66f);
        foreach (var _ in kit.FourCorners())
        {
            kit.Rod(Brass, 0.04f, new(0.5f, 0.26f, 0.27f), new(0.57f, 0.16f, 0.33f), new(0.56f, 0.05f, 0.31f));
            kit.Ball(new(0.58f, 0.04f, 0.33f), new Vector3(0.065f, 0.04f, 0.065f), Brass, 4);
        }
        kit.Tap(Brass, new(0, 0.69f, -0.37f));
        // The rim tube tops out at 0.66 + 0.045 = 0.705, so a board from 0.7 to 0.72 rests on it
        // and carries the next two items at 0.72.
        kit.Slab(Oak, new(-0.35f, 0.7f, 0), new(0.2f, 0.02f, 0.84f));
        kit.Bottle(Wine, new(-0.35f, 0.72f, -0.1f), 0.22f);
        kit.Drum(Shade, new(-0.35f, 0.72f, 0.15f), 0.03f, 0.08f);
    }

    private static void Washer(ModelKit kit)
    {
        kit.Block(default, new(0.68f, 0.88f, 0.64f), Enamel, 0.03f);
        kit.Disc(Chrome, new(0, 0.4f, 0.32f), 0.24f, 0.025f);
        kit.Ball(new(0, 0.4f, 0.335f), new Vector3(0.185f, 0.185f, 0.045f), (Navy with { Gloss = 0.9f }).Flat);
        kit.Slab(Palette.Steel, new(0, 0.72f, 0.32f), new(0.6f, 0.11f, 0.006f));
        kit.Disc(Enamel, new(0, 0.775f, 0.32f), 0.04f, 0.03f);
        kit.Slab(Lime.Glowing(), new(0.19f, 0.755f, 0.325f), new(0.12f, 0.04f, 0.006f));
        kit.Drum(Pine, new(0.06f, 0.88f, -0.02f), 0.17f, 0.2f, 0.22f);
        for (var i = 0; i < 3; i++)
            kit.Cushion(Colour(i + 2), new((i * 0.09f) - 0.03f, 1.06f, (i % 2 * 0.1f) - 0.06f), new(0.17f, 0.08f, 0.2f), turn: i * 40);
        kit.Bottle(Red, new(-0.26f, 0.88f, 0.16f), 0.24f);
    }

    private static void TowelStand(ModelKit kit)
    {
        kit.Slab(Oak, default, new(0.44f, 0.03f, 0.3f));
        // The cloth starts 0.46 below the bar and is 0.49 tall, so it covers the bar: with height
        // 1 it runs from 0.54 to 1.03. The stripe is 0.004 wider and deeper than the cloth, which
        // keeps it visible.
        foreach (var (z, height, cloth) in (ReadOnlySpan<(float, float, Finish)>)[(-0.07f, 1, Teal), (0.08f, 0.7f, Rose)])
        {
            kit.Rod(Chrome, 0.012f, new(-0.2f, 0.02f, z), new(-0.2f, height, z), new(0.2f, height, z), new(0.2f, 0.02f, z));
            kit.Cushion(cloth, new(0, height - 0.46f, z), new(0.32f, 0.49f, 0.06f));
            kit.Slab(Linen, new(0, height - 0.39f, z), new(0.324f, 0.028f, 0.064f));
        }
    }

    private static void Sauna(ModelKit kit)
    {
        var cedar = Finish.Of("#CE9560", 0.15f);
        // Ten courses of 0.2 reach y = 2, where the roof starts. i * 2 % 3 gives 0, 2, 1, so
        // neighbouring courses differ in shade: 0.92, 1.02, 0.97, then again.
        foreach (var i in kit.Row(10, new(0, 0.2f, 0)))
            kit.Block(new(0, 0, -0.1f), new(1.76f, 0.2f, 1.56f), cedar.Darker(0.92f + (i * 2 % 3 * 0.05f)), 0.025f);
        kit.Slab(Walnut, new(0, 2, -0.1f), new(1.86f, 0.08f, 1.66f));
        kit.Slab(Walnut, new(0.38f, 0.02f, 0.69f), new(0.72f, 1.86f, 0.04f));
        kit.Slab(Finish.Of("#F2A14B").Glowing(), new(0.38f, 0.5f, 0.71f), new(0.46f, 1.25f, 0.012f));
        kit.Rod(Pine, 0.018f, new(0.08f, 0.85f, 0.74f), new(0.08f, 1.2f, 0.74f));
        kit.Disc(Walnut, new(-0.42f, 1.4f, 0.68f), 0.26f, 0.03f);
        kit.Disc(Finish.Of("#F2A14B").Glowing(), new(-0.42f, 1.4f, 0.705f), 0.2f);
        kit.Drum(Oak, new(-0.62f, 0, 0.82f), 0.1f, 0.22f, 0.125f);
        kit.Rod(Pine, 0.012f, new(-0.62f, 0.2f, 0.82f), new(-0.5f, 0.48f, 0.8f));
        foreach (var i in kit.Row(2, new(0, 0.08f, 0)))
            kit.Cushion(i == 0 ? Teal : Linen, new(-0.25f, 0, 0.82f), new(0.3f, 0.08f, 0.22f));
    }
}
