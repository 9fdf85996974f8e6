/*
 * Builds two moored vessels from shared parts: a coaster loaded with containers and a smaller tug.
 * Each builder lays down the hull first and then stacks deckhouses, funnel and masts by adding to
 * its own deck height. The part methods take a foot position and build upward from it, so the
 * caller decides what rests on what. DeckContainer is open to other classes too. Height 0 is the
 * waterline, and the hull reaches 1 below it.
 */
namespace Quarnby.Content;

/// <summary>What lies moored at the ends of the quay, bow toward +z, afloat at height 0.</summary>
internal static class BoatProps
{
    private static readonly Baking Afloat = Baking.Floating with
    {
        Reach = 2.5f,
        LongestEdge = 9,
        DropShare = 0.6f,
        SwitchAt = [60, 140, 300],
    };

    /// <summary>
    /// The solid is one plain box as high as the deck constant in BuildCoaster; change both
    /// together. Deckhouses, masts and cargo rise above it.
    /// </summary>
    public static readonly Prop Coaster = new(ModelRecipe.Make("coaster", BuildCoaster, Afloat, vanishAt: 700), Prop.Upright(9, 4.4f, 44))
    {
        Layer = "Buildings",
    };

    public static readonly Prop Tug = new(ModelRecipe.Make("tug", BuildTug, Afloat, vanishAt: 500), Prop.Upright(5, 2.6f, 16))
    {
        Layer = "Buildings",
    };

    private static void BuildCoaster(ModelKit kit)
    {
        const float deck = 4.4f;
        Hull(kit, 4.5f, 23, deck, Finish.Of("#27486E", 0.4f));
        // Storeys rise by 2.4, just under a deckhouse's 2.42 with its roof, so no gap shows
        // between them. Each is 1 shorter than the one below, and the topmost is wider and glazed
        // as the bridge.
        for (var floor = 0; floor < 3; floor++)
            Deckhouse(kit, new(0, deck + (floor * 2.4f), -16), floor == 2 ? 8.4f : 7.2f, 7 - floor, isBridge: floor == 2);
        Funnel(kit, new(0, deck + 4.8f, -19.6f), 1, 4.6f);
        Mast(kit, new(0, deck + 7.2f, -15), 4);
        Mast(kit, new(0, deck, 18.5f), 7);
        ReadOnlySpan<Finish> paints = [Palette.Red, Palette.Teal, Palette.Yellow, Palette.Cream, Palette.Orange];
        for (var i = 0; i < 19; i++)
        {
            // Whole-number division sorts the boxes: i % 3 is the place across, i / 3 % 4 the row
            // along, i / 12 the tier. Box 13 stands in the middle of the first row on the second
            // tier: x 0, height deck + 2.6, z -8. Nineteen boxes fill the lower tier with 12 and
            // leave 7 above.
            var foot = new Vector3(((i % 3) - 1) * 2.55f, deck + (i / 12 * 2.6f), -8 + (i / 3 % 4 * 6.4f));
            // Steps of 7 through five paints visit all of them before one returns: 0, 2, 4, 1, 3.
            // The middle column goes without ribs, as its sides face neighbours only 0.11 away.
            DeckContainer(kit, foot, paints[i * 7 % paints.Length], isRibbed: i % 3 != 1);
        }
    }

    /// <summary>6 m long, lengthwise.</summary>
    public static void DeckContainer(ModelKit kit, Vector3 foot, Finish paint, bool isRibbed)
    {
        paint = paint with { Gloss = 0.2f };
        kit.Block(foot, new(2.44f, 2.56f, 6.1f), paint, 0.04f);
        // Each rib is a block 2.5 wide through the 2.44 of the box, so it stands out 0.03 on both
        // sides at once. Eight of them run from z -2.45 to 2.45.
        if (kit.Level == 0 && isRibbed)
            foreach (var _ in kit.Row(8, new(0, 0, 0.7f)))
                kit.Block(foot + new Vector3(0, 0.2f, -2.45f), new(2.5f, 2.16f, 0.28f), paint.Darker(0.88f).Flat, 0);
    }

    private static void BuildTug(ModelKit kit)
    {
        const float deck = 2.3f;
        Hull(kit, 2.6f, 8.5f, deck, Palette.Red);
        Deckhouse(kit, new(0, deck, 0.6f), 3.6f, 6, isBridge: false);
        // The bridge stands on the roof of the lower house, 2.4 up, and the mast another 2.4 above
        // that.
        Deckhouse(kit, new(0, deck + 2.4f, 1.8f), 3, 3, isBridge: true);
        Funnel(kit, new(0, deck + 2.4f, -1.2f), 0.6f, 2.8f);
        Mast(kit, new(0, deck + 4.8f, 1.6f), 3);
    }

    /// <summary>
    /// Stacks four slabs of one outline: the part at the waterline, the painted side, a white rim
    /// that juts out slightly, and the deck. The painted slab runs from 0.7 to deck - 0.3, so deck
    /// must be more than 1.
    /// </summary>
    private static void Hull(ModelKit kit, float halfWidth, float halfLength, float deck, Finish paint)
    {
        Layer(-1, 0.7f, 0.96f, Finish.Of("#8E3B2E"));
        Layer(0.7f, deck - 0.3f, 1, paint);
        Layer(deck - 0.3f, deck, 1.015f, Palette.White);
        Layer(deck, deck + 0.03f, 0.96f, Finish.Of("#5F7A62"));

        void Layer(float from, float to, float size, Finish finish)
        {
            var (x, z) = (halfWidth * size, halfLength * size);
            // The plate is centred on the kit's origin, so the origin goes to the middle of the
            // slab's height.
            using (kit.At(0, (from + to) / 2, 0))
                kit.Plate(
                    finish,
                    Facing.Up,
                    to - from,
                    0,
                    new(-0.7f * x, -z),
                    new(-x, -0.88f * z),
                    new(-x, 0.62f * z),
                    new(-0.65f * x, 0.85f * z),
                    new(0, 1.05f * z),
                    new(0.65f * x, 0.85f * z),
                    new(x, 0.62f * z),
                    new(x, -0.88f * z),
                    new(0.7f * x, -z)
                );
        }
    }

    private static void Deckhouse(ModelKit kit, Vector3 foot, float width, float length, bool isBridge)
    {
        var glass = Palette.Glass with { Glow = 0.7f };
        kit.Block(foot, new(width, 2.3f, length), Palette.White, 0.1f);
        kit.Block(foot + new Vector3(0, 2.3f, 0), new(width + 0.7f, 0.12f, length + 0.7f), isBridge ? Palette.Orange : Palette.White, 0);
        if (isBridge)
        {
            // The glass is shorter than the house and moved forward, so that its front stands out
            // by 0.03 while its rear end stays inside the wall. With length 5 it runs from -1.93
            // to 2.53, and the wall ends at 2.5.
            kit.Block(foot + new Vector3(0, 1.15f, 0.3f), new(width + 0.06f, 0.8f, length - 0.54f), glass, 0);
            return;
        }
        // Each pane is a block right through the house and shows on both sides. With length 7 they
        // sit at z -2, 0 and 2; the next loop does the same for front and rear.
        foreach (var _ in kit.Row(3, new(0, 0, length / 3.5f)))
            kit.Block(foot + new Vector3(0, 1.2f, -length / 3.5f), new(width + 0.06f, 0.6f, 0.7f), glass, 0);
        foreach (var _ in kit.Row(3, new(width / 3.5f, 0, 0)))
            kit.Block(foot + new Vector3(-width / 3.5f, 1.2f, 0), new(0.7f, 0.6f, length + 0.06f), glass, 0);
    }

    private static void Funnel(ModelKit kit, Vector3 foot, float radius, float height)
    {
        kit.Cylinder(foot, foot + new Vector3(0, 0.8f * height, 0), radius, Palette.Yellow, 12, 0);
        kit.Cylinder(foot + new Vector3(0, 0.8f * height, 0), foot + new Vector3(0, height, 0), radius, Palette.DarkSteel, 12, 0);
    }

    private static void Mast(ModelKit kit, Vector3 foot, float height)
    {
        kit.Strut(foot, foot + new Vector3(0, height, 0), 0.18f, Palette.White);
        kit.Strut(foot + new Vector3(-1.1f, 0.7f * height, 0), foot + new Vector3(1.1f, 0.7f * height, 0), 0.1f, Palette.White);
        kit.Box(foot + new Vector3(0, height, 0), new(0.3f), Palette.Warning, 0);
    }
}
