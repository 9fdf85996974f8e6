/*
 * Builds goods standing about a quay and the forklift that carries them. Every prop goes through
 * Goods, which gives them the same baking, vanishing distance and nearby-only solidity; drums and
 * sacks are then copied with Topples set. The builders draw a single part and let the kit repeat
 * it by turning, mirroring or shifting. At higher levels they drop details or, for the sacks, swap
 * the whole load for one block.
 */
namespace Quarnby.Content;

/// <summary>Goods that wait for a ship or a lorry, and what moves them.</summary>
internal static class GoodsProps
{
    /// <summary>
    /// Has to come before the props, whose initialisers read it through Goods.
    /// </summary>
    private static readonly Baking Near = new()
    {
        Reach = 0.8f,
        DropShare = 0.5f,
        LongestEdge = 4,
        SwitchAt = [14, 32, 70],
    };

    /// <summary>Four strapped to a pallet; they take paint.</summary>
    public static readonly Prop Drums = Goods("drums", BuildDrums, Prop.Upright(1.3f, 1.05f, 1.3f)) with { Topples = true };
    public static readonly Prop Sacks = Goods("sacks", BuildSacks, Prop.Upright(1.4f, 1.1f, 1.3f)) with { Topples = true };

    /// <summary>Seven metres long, along x.</summary>
    public static readonly Prop Pipes = Goods("stacked pipes", BuildPipes, Prop.Upright(7, 1.7f, 2.6f));
    /// <summary>
    /// The solid's middle lies 0.4 forward, because the forks and their load reach out in front of
    /// the truck.
    /// </summary>
    public static readonly Prop Forklift = Goods("forklift", BuildForklift, Prop.Standing(0, 0.4f, 1.3f, 2.3f, 3.4f));

    private static Prop Goods(string name, Action<ModelKit> build, Bounds solid) =>
        new(ModelRecipe.Make(name, build, Near, vanishAt: 130), solid) { IsSolidOnlyNearby = true };

    /// <summary>
    /// Its top is at 0.14, the height at which drums and sacks start.
    /// </summary>
    private static void Pallet(ModelKit kit) => kit.Block(default, new(1.36f, 0.14f, 1.3f), Palette.Wood, 0);

    private static void BuildDrums(ModelKit kit)
    {
        var paint = Palette.Blue.Painted();
        Pallet(kit);
        // One drum off the middle, repeated at each quarter turn, gives four. With radius 0.29 at
        // 0.31 from both axes, neighbours stay 0.04 apart.
        foreach (var _ in kit.Round(4))
        {
            kit.Cylinder(new(0.31f, 0.14f, 0.31f), new(0.31f, 1.02f, 0.31f), 0.29f, paint, 12, 0.02f);
            // A lathe turns its outline about the kit's own axis, so the origin first moves to the
            // drum's. The pairs are radius and height; 0.297 keeps the band just outside the
            // drum's 0.29.
            if (kit.Level < 2)
                using (kit.At(0.31f, 0, 0.31f))
                    kit.Lathe(Palette.White.Flat, 12, (0.297f, 0.48f), (0.297f, 0.68f));
        }
    }

    private static void BuildSacks(ModelKit kit)
    {
        var cloth = Finish.Of("#D9C7A0", 0);
        Pallet(kit);
        if (kit.Level > 1)
        {
            // One block about as high and wide as the stacked sacks, so the outline hardly changes
            // at the switch.
            kit.Block(new(0, 0.14f, 0), new(1.25f, 0.9f, 1.25f), cloth, 0);
            return;
        }
        for (var layer = 0; layer < 3; layer++)
            using (kit.At(0, 0.29f + (0.3f * layer), 0, yaw: layer * 88))
                foreach (var side in kit.BothSides())
                    kit.Box(new(0.32f, 0, 0), new(0.62f, 0.31f, 1.22f), cloth.Darker(side * (layer - 0.5f) > 0 ? 1 : 0.9f), 0.11f);
    }

    private static void BuildPipes(ModelKit kit)
    {
        const float radius = 0.3f;
        foreach (var _ in kit.BothSides())
            kit.Block(new(2.2f, 0, 0), new(0.25f, 0.16f, 2.8f), Palette.Wood, 0);
        for (var layer = 0; layer < 3; layer++)
        for (var i = 0; i < 4 - layer; i++)
        {
            // Layers hold 4, 3 and 2 pipes, each centred on z 0: the lowest at -0.918 to 0.918,
            // the next at -0.612, 0 and 0.612. Each pipe thus lies in a hollow, 0.53 higher. The
            // first height is the timber's 0.16 plus the radius.
            var axis = new Vector3(0, 0.46f + (layer * 0.53f), (i - ((3 - layer) / 2f)) * 2.04f * radius);
            kit.Cylinder(axis with { X = -3.5f }, axis with { X = 3.5f }, radius, Finish.Of("#9A5538", 0.3f), 10, 0);
            // A dark core, 0.01 longer at both ends, makes the solid cylinder look like an open
            // pipe.
            if (kit.Level < 2)
                kit.Cylinder(axis with { X = -3.51f }, axis with { X = 3.51f }, 0.8f * radius, Palette.Rubber.Flat, 8, 0);
        }
    }

    private static void BuildForklift(ModelKit kit)
    {
        kit.Block(new(0, 0.25f, -0.1f), new(1.15f, 0.6f, 2), Palette.Yellow, 0.08f);
        kit.Block(new(0, 0.4f, -0.95f), new(1.2f, 0.85f, 0.6f), Palette.Yellow, 0.14f);
        kit.Block(new(0, 0.85f, -0.3f), new(0.55f, 0.16f, 0.5f), Palette.Plastic, 0.04f);
        kit.Block(new(0, 0.95f, -0.56f), new(0.55f, 0.55f, 0.12f), Palette.Plastic, 0.04f);
        kit.Beam(new(0, 0.85f, 0.6f), new(0, 1.35f, 0.35f), 0.3f, 0.08f, Palette.Plastic);
        kit.Box(new(0, 2.15f, -0.05f), new(1.1f, 0.07f, 1.35f), Palette.DarkSteel);
        kit.Cylinder(new(0, 2.18f, -0.5f), new(0, 2.34f, -0.5f), 0.08f, Palette.Orange with { Glow = 1 }, 8);
        // All that comes in pairs is given once at +x and mirrored: roof posts, mast, forks and
        // wheels.
        foreach (var _ in kit.BothSides())
        {
            kit.Strut(new(0.5f, 0.8f, 0.75f), new(0.5f, 2.15f, 0.55f), 0.07f, Palette.DarkSteel);
            kit.Strut(new(0.5f, 1.2f, -0.7f), new(0.5f, 2.15f, -0.68f), 0.07f, Palette.DarkSteel);
            kit.Block(new(0.33f, 0.15f, 1.02f), new(0.12f, 2.5f, 0.14f), Palette.DarkSteel);
            kit.Box(new(0.33f, 0.62f, 1.65f), new(0.12f, 0.05f, 1.2f), Palette.Steel, 0);
            foreach (var z in (ReadOnlySpan<float>)[-0.75f, 0.55f])
            {
                kit.Cylinder(new(0.42f, 0.34f, z), new(0.66f, 0.34f, z), 0.34f, Palette.Rubber, 14, 0.04f);
                // The hub sticks out 0.01 past the tyre, or it would be hidden inside.
                kit.Cylinder(new(0.6f, 0.34f, z), new(0.67f, 0.34f, z), 0.17f, Palette.Steel.Flat, 8, 0);
            }
        }
        // The load rests on the forks, whose upper side is at 0.645.
        kit.Block(new(0, 0.65f, 1.7f), new(1.15f, 0.95f, 1.1f), Palette.Wood, 0.03f);
    }
}
