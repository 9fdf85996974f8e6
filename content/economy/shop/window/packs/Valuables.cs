/*
 * Supplies the measures, finishes and building pieces shared by the pack models, as extensions of
 * ModelKit. A piece usually opens a place with kit.At, draws around zero, and closes the place on
 * return, so pieces can be nested and callers need not undo a move. Blocks are placed by the
 * middle of their base, while Box and Tapered are placed by their centre, hence the half heights.
 * Spread turns a count and a step into centred positions, and the piles are built on it.
 */
namespace Quarnby.Content;

/// <summary>The pieces that the shop's packs are put together from. They are only photographed, and far larger than life.</summary>
internal static class Valuables
{
    /// <summary>
    /// These serve as sizes and as steps between neighbours. Cases, trays and resting heights
    /// elsewhere are plain numbers fitted to them, so a change here means checking those.
    /// </summary>
    public const float IngotWidth = 0.24f,
        IngotHeight = 0.14f,
        IngotLength = 0.46f,
        WadWidth = 0.62f,
        WadHeight = 0.12f,
        WadDepth = 0.31f;

    public static readonly Finish Gold = Finish.Of("#F7A81E", 0.7f);
    public static readonly Finish Paper = Finish.Of("#FAF6EA");
    private static readonly Finish Note = Finish.Of("#4FA35F");
    private static readonly Finish PaleNote = Finish.Of("#A9DCA2");
    private static readonly Finish Band = Finish.Of("#F4E3B4");

    /// <summary>
    /// The prefix is added here, so callers pass the bare name, and the same settings hold for the
    /// packs throughout.
    /// </summary>
    public static Model Make(string name, Action<ModelKit> build) =>
        ModelRecipe.Make(
            "shop-" + name,
            build,
            new()
            {
                Levels = 1,
                Reach = 0.25f,
                LongestEdge = 0.6f,
            }
        );

    public static void Ingot(this ModelKit kit, float x, float y, float z, float yaw = 0, float pitch = 0)
    {
        using var place = kit.At(x, y, z, yaw, pitch);
        // The body is 0.01 narrower than IngotWidth, which leaves a fine gap between ingots set at
        // that step.
        kit.Tapered(new(0, IngotHeight / 2, 0), new(IngotWidth - 0.01f, IngotHeight, IngotLength), new(0.7f, 0.85f), Gold, 0.014f);
        kit.Block(new(0, IngotHeight, 0), new(0.08f, 0.003f, 0.22f), Gold.Darker(0.8f).Flat, 0);
    }

    /// <summary>Each layer has one ingot less across than the one below.</summary>
    public static void IngotPile(this ModelKit kit, int across, int layers, int deep = 1)
    {
        // Layers may exceed across by one at most: the count then reaches zero and adds nothing,
        // but a negative count makes Enumerable.Range throw. Three across gives -0.24, 0, 0.24 and
        // the next layer -0.12, 0.12, so upper ingots lie over the joints.
        for (var layer = 0; layer < layers; layer++)
        {
            foreach (var x in Spread(across - layer, IngotWidth))
            foreach (var z in Spread(deep, IngotLength + 0.01f))
                kit.Ingot(x, layer * IngotHeight, z);
        }
    }

    /// <summary>Banknotes in their band.</summary>
    public static void Wad(this ModelKit kit, float x, float y, float z, float yaw = 0, float pitch = 0)
    {
        using var place = kit.At(x, y, z, yaw, pitch);
        // The notes end at 0.108, below the full height, to leave room for the print and for the
        // band, which reaches 0.116.
        const float top = WadHeight - 0.012f;
        kit.Block(default, new(WadWidth - 0.02f, top, WadDepth - 0.02f), Note, 0);
        // These pale slabs stick out 0.002 beyond the notes on each side, so only their edges
        // show, as lines between bundles.
        foreach (var _ in kit.Row(2, new(0, 0.04f, 0)))
            kit.Block(new(0, 0.026f, 0), new(WadWidth - 0.016f, 0.014f, WadDepth - 0.016f), PaleNote.Flat, 0);
        kit.Block(new(0, top, 0), new(0.52f, 0.002f, 0.22f), PaleNote.Flat, 0);
        foreach (var _ in kit.BothSides())
            kit.Cylinder(new(0.17f, top, 0), new(0.17f, top + 0.005f, 0), 0.055f, Note.Flat, 10, 0);
        kit.Block(default, new(0.13f, WadHeight - 0.004f, WadDepth - 0.008f), Band.Flat, 0);
    }

    public static void WadPile(this ModelKit kit, float x, float z, int high, float yaw = 0, float untidy = 7)
    {
        // Wads turn by a sine, so a pile is uneven yet the same at each build. At the origin layer
        // 0 turns 0 degrees and layer 1 about 4.7. Adding x and z makes neighbouring piles differ;
        // a height of zero draws nothing.
        for (var layer = 0; layer < high; layer++)
            kit.Wad(x, layer * WadHeight, z, yaw + (untidy * MathF.Sin((layer * 2.4f) + x + z)));
    }

    /// <summary>A written order with its seal, lying on its back.</summary>
    public static void Order(this ModelKit kit, float thickness = 0.012f)
    {
        // Print and seal are placed from thickness, so the same order can be a thin sheet or the
        // thick sheaf of the large pack.
        kit.Block(default, new(0.5f, thickness, 0.68f), Paper, 0);
        kit.Block(new(0, thickness, -0.22f), new(0.36f, 0.003f, 0.06f), Palette.Blue.Flat, 0);
        foreach (var _ in kit.Row(3, new(0, 0, 0.075f)))
            kit.Block(new(0, thickness, -0.1f), new(0.36f, 0.003f, 0.022f), Palette.Steel.Flat, 0);
        kit.Cylinder(new(-0.1f, thickness, 0.2f), new(-0.1f, thickness + 0.012f, 0.2f), 0.075f, Palette.Red, 14, 0);
    }

    /// <summary>Orders on a board that leans back.</summary>
    public static void Clipboard(this ModelKit kit, float x, float y, float z, float yaw = 0)
    {
        using var foot = kit.At(x, y, z, yaw, pitch: 68);
        // Moves by half the board's length of 0.8, so that it tilts about its lower edge and x, y,
        // z name the point where it stands.
        using var middle = kit.At(0, 0, -0.4f);
        kit.Block(default, new(0.58f, 0.025f, 0.8f), Palette.Wood, 0.008f);
        kit.Block(new(0, 0.03f, -0.35f), new(0.22f, 0.045f, 0.09f), Palette.Chrome, 0.012f);
        using (kit.At(0, 0.025f, 0.02f))
            kit.Order();
    }

    /// <summary>A box that is open above, standing on its middle.</summary>
    public static void Tray(this ModelKit kit, Vector3 size, float wall, Finish finish)
    {
        kit.Block(default, size with { X = size.X - wall, Y = wall, Z = size.Z - wall }, finish, 0);
        foreach (var side in (int[])[-1, 1])
        {
            // Walls are centred half a wall inside the edge, so the outer size is exact: a width
            // of 1.12 with walls of 0.05 puts them at 0.535 and the outer face at 0.56.
            kit.Block(new(side * (size.X - wall) / 2, 0, 0), size with { X = wall }, finish, 0.012f);
            kit.Block(new(0, 0, side * (size.Z - wall) / 2), size with { X = size.X - wall, Z = wall }, finish, 0.012f);
        }
    }

    /// <summary>Its door stands open; <paramref name="fillShelf"/> is called on the floor and on the shelf.</summary>
    public static void Safe(this ModelKit kit, Finish steel, Action fillShelf)
    {
        // The body is a tray tipped forward by 90 degrees: its opening becomes the front, its
        // height of 0.7 the depth, and 1.3 the height, from 0.05 to 1.35.
        using (kit.At(0, 0.7f, -0.35f, pitch: 90))
            kit.Tray(new(1.2f, 0.7f, 1.3f), 0.09f, steel);
        kit.Block(new(0, 0.66f, 0), new(1.04f, 0.04f, 0.6f), Palette.Steel, 0);
        // The filler starts at 0.14, the top of the floor (0.05 + 0.09), then at 0.70, the top of
        // the shelf (0.66 + 0.04). Goods on the floor have 0.52 below the shelf; three layers of
        // ingots take 0.42.
        foreach (var _ in kit.Row(2, new(0, 0.56f, 0)))
        {
            using (kit.At(0, 0.14f, 0.14f))
                fillShelf();
        }
        foreach (var _ in kit.BothSides())
            kit.Block(new(0.48f, 0, 0), new(0.14f, 0.06f, 0.6f), Palette.DarkSteel, 0);
        // The door is drawn from its hinge at the left edge, and the hub opens inside that place,
        // so the wheel swings with the door when the yaw changes.
        using var hinge = kit.At(-0.6f, 0.7f, 0.36f, yaw: -130);
        kit.Box(new(0.5f, 0, 0), new(1, 1.2f, 0.1f), steel);
        kit.Box(new(0.5f, 0, -0.06f), new(0.82f, 1.02f, 0.05f), Palette.Steel);
        using var hub = kit.At(0.5f, 0, -0.08f, pitch: -90);
        kit.Cylinder(default, new(0, 0.12f, 0), 0.08f, Gold);
        kit.Lathe(Gold, 18, (0.22f, 0.07f), (0.27f, 0.07f), (0.27f, 0.11f), (0.22f, 0.11f), (0.22f, 0.07f));
        foreach (var _ in kit.Round(5))
            kit.Cylinder(new(0, 0.09f, 0), new(0.34f, 0.09f, 0), 0.02f, Gold, 6, 0);
    }

    /// <returns>The height of its boards.</returns>
    public static float Pallet(this ModelKit kit, float width, float depth)
    {
        foreach (var x in Spread(3, (width - 0.14f) / 2))
            kit.Block(new(x, 0, 0), new(0.14f, 0.12f, depth), Palette.Wood.Darker(0.8f), 0.01f);
        foreach (var z in Spread(5, (depth - 0.2f) / 4))
            kit.Block(new(0, 0.12f, z), new(width, 0.04f, 0.2f), Palette.Wood, 0.01f);
        // The sum of the beams' 0.12 and the boards' 0.04. Goods are stacked from this value, so
        // it must follow any change to those heights.
        return 0.16f;
    }

    /// <summary>Places in a line around zero.</summary>
    public static IEnumerable<float> Spread(int count, float step) =>
        Enumerable.Range(0, count).Select(place => (place - ((count - 1) / 2f)) * step);
}
