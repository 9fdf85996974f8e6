/*
 * Draws small stacks of goods and maps resource types to them. Make turns a builder into a model
 * with a shared prefix and baking, and Of pairs the model with its size. Those sizes are written
 * by hand, so a change to a stack's measures needs the same change in Of.
 */
namespace Quarnby.Content;

/// <summary>Packs of goods that show what they are. All others travel in a box.</summary>
internal static class PackModels
{
    /// <summary>
    /// Has to stay above the models: Make passes it on while the static fields are being filled.
    /// </summary>
    private static readonly Baking Small = new() { Reach = 0.4f };
    private static readonly Finish Bark = Finish.Of("#7A5B40"), Cut = Finish.Of("#C9A06A"), Card = Finish.Of("#B98D5B"), Tape = Finish.Of("#D8C79A"), Ore = Finish.Of("#8A5A44");

    /// <summary>
    /// Column plus row, modulo 3, picks a shade of 0.9, 0.96 or 1.02, so planks on top of or beside
    /// each other differ.
    /// </summary>
    private static readonly Model Planks = Make("planks", static kit =>
    {
        for (var row = 0; row < 3; row++)
            foreach (var i in kit.Row(4, new(0.14f, 0, 0)))
                kit.Box(new(-0.21f, 0.04f + (row * 0.085f), 0), new(0.13f, 0.07f, 1.1f), Palette.Wood.Darker(0.9f + ((i + row) % 3 * 0.06f)), 0.008f);
        Straps(kit, 0.58f, 0.27f);
    });

    private static readonly Model Blocks = Make("blocks", static kit =>
    {
        for (var row = 0; row < 2; row++)
            foreach (var _ in kit.Row(2, new(0.3f, 0, 0))) kit.Box(new(-0.15f, 0.1f + (row * 0.2f), 0), new(0.28f, 0.185f, 0.46f), Palette.Plinth.Darker(1 - (row * 0.05f)), 0.015f);
    });

    /// <summary>
    /// Rows of four, three and two. A row starts 0.065 further in, half the spacing, so its bars
    /// rest over the gaps below.
    /// </summary>
    private static readonly Model Bars = Make("bars", static kit =>
    {
        for (var row = 0; row < 3; row++)
            foreach (var _ in kit.Row(4 - row, new(0.13f, 0, 0))) kit.Tapered(new(-0.195f + (row * 0.065f), 0.045f + (row * 0.085f), 0), new(0.12f, 0.08f, 0.8f), new(0.75f, 0.95f), Palette.Steel, 0.008f);
        Straps(kit, 0.5f, 0.27f);
    });

    private static readonly Model Log = Make("log", static kit =>
    {
        kit.Cylinder(new(0, 0.17f, -0.6f), new(0, 0.17f, 0.6f), 0.17f, Bark, 12, 0);
        // The cut faces are narrower than the trunk and stick out by 0.01, leaving a ring of bark.
        foreach (var end in (float[])[-1, 1]) kit.Cylinder(new(0, 0.17f, end * 0.6f), new(0, 0.17f, end * 0.61f), 0.15f, Cut, 12, 0);
    });

    private static readonly Model Boulder = Make("boulder", static kit => kit.Rock(Vector3.Zero, new(0.36f, 0.5f, 0.33f), Palette.Plinth, 5));

    private static readonly Model OreCrate = Make("ore", static kit =>
    {
        Crate(kit, Palette.Wood);
        // The two remainders spread five lumps over a grid of three by two without using a spot
        // twice; (0.2, 0.1) stays free.
        for (var i = 0; i < 5; i++) kit.Rock(new(-0.2f + (i % 3 * 0.2f), 0.34f, -0.1f + (i % 2 * 0.2f)), new(0.13f, 0.13f, 0.12f), Ore, i);
    });

    /// <summary>
    /// Meant for types where Of returns null.
    /// </summary>
    public static readonly Model Box = Make("box", static kit =>
    {
        kit.Block(Vector3.Zero, new(0.62f, 0.5f, 0.5f), Card, 0.015f);
        // Larger than the card by 0.003 on a side, so the tape lies on the surface instead of in
        // the same plane.
        kit.Box(new(0, 0.25f, 0), new(0.07f, 0.506f, 0.506f), Tape, 0);
    });

    /// <summary>The model and the room it takes; none for what comes in a box.</summary>
    public static (Model Model, Vector3 Size)? Of(ResourceType type) => type switch
    {
        ResourceType.Wood => (Planks, new(0.56f, 0.26f, 1.1f)),
        ResourceType.Stone => (Blocks, new(0.6f, 0.4f, 0.46f)),
        ResourceType.Metal => (Bars, new(0.52f, 0.26f, 0.8f)),
        ResourceType.Log => (Log, new(0.34f, 0.34f, 1.2f)),
        ResourceType.Boulder => (Boulder, new(0.66f, 0.5f, 0.6f)),
        ResourceType.Ore => (OreCrate, new(0.62f, 0.48f, 0.5f)),
        _ => null,
    };

    /// <summary>
    /// Solid plates through the whole load; they show because they are slightly wider and higher
    /// than it.
    /// </summary>
    private static void Straps(ModelKit kit, float width, float height)
    {
        foreach (var z in (float[])[-0.28f, 0.28f]) kit.Box(new(0, height / 2, z), new(width, height, 0.03f), Palette.DarkSteel, 0);
    }

    private static void Crate(ModelKit kit, Finish wood)
    {
        kit.Block(Vector3.Zero, new(0.6f, 0.36f, 0.48f), wood, 0.01f);
        // The side boards rise to 0.4, above the crate's 0.36, and hold the ore in.
        foreach (var _ in kit.BothSides()) kit.Box(new(0.3f, 0.2f, 0), new(0.03f, 0.4f, 0.5f), wood.Darker(0.85f), 0.006f);
    }

    private static Model Make(string name, Action<ModelKit> build) => ModelRecipe.Make("pack-" + name, build, Small);
}
