/*
 * Draws plants in pots and boxes, from a cactus to a lemon tree. All pairs each name with its
 * method, which builds on the shared FurnitureParts, while Frond gives Fern and Palm their
 * two-part leaves. Remainders of the loop number vary length, height and colour, so the spread of
 * leaves and flowers is fixed. Stems start a little below the surface of the earth, so a pot and
 * what grows in it have to be moved together.
 */
using static Quarnby.Content.FurnitureParts;

namespace Quarnby.Content;

internal static class PlantModels
{
    public static readonly FurnitureModel[] All =
    [
        new("cactus", Cactus),
        new("geranium", Geranium),
        new("fern", Fern),
        new("tulip_box", TulipBox),
        new("ficus", Ficus),
        new("palm", Palm),
        new("lemon_tree", LemonTree),
        new("bonsai", Bonsai),
    ];

    private static void Cactus(ModelKit kit)
    {
        kit.Pot(Clay, 0, 0.17f, 0.28f);
        kit.Turned(Green, default, (0.06f, 0.25f), (0.078f, 0.5f), (0.074f, 0.88f), (0.045f, 0.95f), (0, 0.97f));
        foreach (var side in kit.BothSides())
        {
            // The side is 1 or -1, so the arms leave the stem at 0.59 and 0.45.
            var y = 0.52f + (side * 0.07f);
            kit.Rod(Green, 0.042f, new(0.04f, y, 0), new(0.13f, y + 0.01f, 0), new(0.17f, y + 0.07f, 0), new(0.17f, y + 0.22f, 0));
            kit.Knob(Green, new(0.17f, y + 0.22f, 0), 0.043f);
        }
        kit.Knob(Rose, new(0.02f, 0.98f, 0.02f), 0.038f);
    }

    private static void Geranium(ModelKit kit)
    {
        kit.Stool(Enamel, 0.45f, 0.16f);
        kit.Pot(Clay, 0.45f, 0.12f, 0.18f);
        kit.Crown(Green, 3, (new(0, 0.72f, 0), new(0.19f, 0.11f, 0.19f)));
        kit.Ball(new(0, 0.92f, 0), new Vector3(0.06f), Red.Flat, 4, 0.3f);
        foreach (var i in kit.Round(5))
            kit.Ball(new(0, 0.82f + (i % 2 * 0.04f), 0.12f), new Vector3(0.055f), (i % 2 == 0 ? Red : Rose).Flat, 4, 0.3f, i);
    }

    /// <summary>Rises from the origin and hangs over forward.</summary>
    private static void Frond(ModelKit kit, Finish finish, float length, float width, float lean, float droop)
    {
        // Two leaves make one bent frond: the second starts half the length along the first and
        // bends on by the droop. The first is 0.62 of the length, so the two overlap at the joint.
        // The start is turned by the same lean that Leaf applies, or the parts would come apart.
        // In Palm, 55 and 62 give 117 degrees, past level, so the tip hangs.
        kit.Leaf(finish, length * 0.62f, width * 0.6f, lean);
        using (kit.At(Vector3.Transform(new(0, length * 0.5f, 0), Maths.FromAngles(lean, 0, 0))))
            kit.Leaf(finish, length * 0.5f, width, lean + droop);
    }

    private static void Fern(ModelKit kit)
    {
        kit.Turned(Pine, default, (0.17f, 0), (0.08f, 0.3f), (0.16f, 0.6f), (0, 0.6f));
        kit.Turned(Oak.Flat, default, (0.095f, 0.26f), (0.095f, 0.34f));
        kit.Pot(Enamel, 0.6f, 0.12f, 0.16f);
        using var _ = kit.At(0, 0.74f, 0);
        // Remainders 0, 1 and 2 give lengths 0.25, 0.33 and 0.41 with leans 48, 28 and 8, so the
        // longest fronds stand steepest.
        foreach (var i in kit.Round(18))
            Frond(kit, i % 2 == 0 ? Green : Lime, 0.25f + (i % 3 * 0.08f), 0.09f, 48 - (i % 3 * 20), 55 - (i % 3 * 8));
    }

    private static void TulipBox(ModelKit kit)
    {
        kit.Legs(Walnut, 0.76f, 0.2f, 0.2f);
        kit.Slab(Enamel, new(0, 0.18f, 0), new(0.88f, 0.24f, 0.3f));
        kit.Slab(Teal, new(0, 0.27f, 0), new(0.885f, 0.06f, 0.305f));
        kit.Slab(Walnut.Darker(0.6f), new(0, 0.42f, 0), new(0.82f, 0.006f, 0.24f));
        foreach (var i in kit.Row(11, new(0.072f, 0, 0)))
        {
            using var _ = kit.At(-0.36f, 0.42f, i % 2 == 0 ? 0.06f : -0.06f, yaw: i * 70);
            // Heights run 0.24, 0.34, 0.29 and repeat; the yellow flowers share remainder 0, so
            // they are the short ones.
            var height = 0.24f + (i * 2 % 3 * 0.05f);
            kit.Rod(Green, 0.006f, default, new(0, height, 0));
            kit.Leaf(Lime, 0.24f, 0.06f, 20);
            kit.Turned((i % 3 == 0 ? Palette.Yellow : Red).Flat, new(0, height, 0), (0, 0), (0.037f, 0.03f), (0.026f, 0.09f), (0, 0.07f));
        }
    }

    private static void Ficus(ModelKit kit)
    {
        kit.Pot(Teal with { Gloss = 0.5f }, 0, 0.18f, 0.32f);
        // Three copies of one spiral, a third of a turn apart, wind about each other as a plait.
        // Each point goes 1.3 radians on and 0.1 up, from 0.3 inside the pot to 1.
        foreach (var _ in kit.Round(3))
            kit.Rod(
                Oak,
                0.014f,
                [
                    .. from i in Enumerable.Range(0, 8)
                    select new Vector3(MathF.Sin(i * 1.3f) * 0.02f, 0.3f + (i * 0.1f), MathF.Cos(i * 1.3f) * 0.02f),
                ]
            );
        kit.Crown(Green, 5, (new(0, 1.14f, 0), new(0.2f, 0.22f, 0.2f)), (new(0.02f, 1.4f, 0), new(0.15f, 0.18f, 0.15f)));
        // Multiplying by 5 visits 0 to 7 in scattered order, each twice in sixteen, so neighbours
        // differ in height. Higher leaves lie closer in, from 0.15 down to 0.094.
        foreach (var i in kit.Round(16))
            using (kit.At(0, 1 + (i * 5 % 8 * 0.055f), 0.15f - (i * 5 % 8 * 0.008f)))
                kit.Leaf(Lime, 0.13f, 0.08f, 36);
    }

    private static void Palm(ModelKit kit)
    {
        kit.Pot(Cream, 0, 0.24f, 0.4f);
        // Pieces 0.16 high step by 0.15, so they overlap, and each flares upwards to ring the
        // trunk.
        foreach (var i in kit.Row(6, new(0, 0.15f, 0)))
            kit.Drum(Oak.Darker(0.8f + (i % 2 * 0.1f)), new(0, 0.38f, 0), 0.045f, 0.16f, 0.068f - (i * 0.002f));
        using var _ = kit.At(0, 1.26f, 0);
        foreach (var i in kit.Round(12))
            Frond(kit, i % 2 == 0 ? Green : Lime, i % 2 == 0 ? 0.54f : 0.72f, 0.2f, i % 2 == 0 ? 55 : 15, i % 2 == 0 ? 62 : 48);
    }

    private static void LemonTree(ModelKit kit)
    {
        kit.Pot(Clay, 0, 0.26f, 0.42f);
        kit.Rod(Walnut, 0.03f, new(0, 0.4f, 0), new(0.03f, 0.7f, 0.01f), new(-0.01f, 1.1f, 0));
        kit.Crown(Green, 2, (new(0, 1.28f, 0), new(0.39f, 0.33f, 0.39f)), (new(0.05f, 1.52f, 0.03f), new(0.26f, 0.22f, 0.26f)));
        // Swings each fruit about a point inside the crown, 0.385 out: pitches run from -48, high
        // up, to 30, low down. Fourteen fruits use each of seven pitches twice, half a turn apart.
        foreach (var i in kit.Round(14))
            using (kit.At(0, 1.3f, 0, pitch: (i * 5 % 7 * 13) - 48))
                kit.Ball(new(0, 0, 0.385f), new Vector3(0.04f, 0.054f, 0.04f), Finish.Of("#F7D733", 0.4f).Flat, 4);
    }

    private static void Bonsai(ModelKit kit)
    {
        kit.Table(Ebony, 0.4f, 0.8f, 0.36f);
        kit.Slab(Ebony, new(0, 0.2f, 0), new(0.3f, 0.02f, 0.26f));
        using var _ = kit.At(0, 0.8f, 0);
        kit.Slab(Wine with { Gloss = 0.6f }, default, new(0.34f, 0.07f, 0.22f));
        kit.Slab(Lime, new(0, 0.07f, 0), new(0.3f, 0.008f, 0.18f));
        kit.Rock(new(0.09f, 0.075f, 0.03f), new(0.08f, 0.06f, 0.07f), Stone, 2);
        kit.Rod(Walnut, 0.022f, new(-0.05f, 0.06f, 0), new(-0.08f, 0.16f, 0), new(0.04f, 0.26f, 0), new(-0.01f, 0.42f, 0));
        kit.Rod(Walnut, 0.012f, new(0.14f, 0.29f, 0), new(0.02f, 0.24f, 0), new(-0.13f, 0.25f, 0.03f));
        Vector3 pad = new(0.085f, 0.04f, 0.085f);
        // The pads sit 0.02 or 0.03 above the ends of the trunk and branch, so they move with
        // those points.
        kit.Crown(Green.Darker(0.85f), 1, (new(0, 0.44f, 0), pad * 1.4f), (new(0.14f, 0.32f, 0), pad), (new(-0.14f, 0.28f, 0.03f), pad));
    }
}
