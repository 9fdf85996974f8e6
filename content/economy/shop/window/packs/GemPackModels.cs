/*
 * Defines the ingot packs as models, each a name paired with a builder that draws into the
 * ModelKit it is given. The builders combine plain shapes with the ingots, trays, safe and pallet
 * of Valuables. A place opened with kit.At moves whatever is drawn until it is disposed, so the
 * order of the using lines decides what moves together. PackPictures takes the finished models
 * from the static fields.
 */
using static Quarnby.Content.Valuables;

namespace Quarnby.Content;

/// <summary>Ingots, from a pouch of them to a pallet.</summary>
internal static class GemPackModels
{
    /// <summary>
    /// Make puts the same prefix before these names and those of the money and offer models, so a
    /// name has to differ from theirs too: hence ingot-safe beside money-safe.
    /// </summary>
    public static readonly Model Pouch = Make("pouch", BuildPouch),
        Stack = Make("ingot-stack", BuildStack),
        Casket = Make("casket", BuildCasket),
        Crate = Make("ingot-crate", BuildCrate),
        Safe = Make("ingot-safe", BuildSafe),
        Pallet = Make("ingot-pallet", BuildPallet);

    public static void BuildCasket(ModelKit kit)
    {
        var (wood, velvet) = (Finish.Of("#7C3A26", 0.4f), Finish.Of("#B5283A"));
        kit.Tray(new(1.12f, 0.38f, 0.62f), 0.05f, wood);
        foreach (var _ in kit.BothSides())
            kit.Block(new(0.42f, 0, 0), new(0.08f, 0.3f, 0.64f), Gold, 0.006f);
        kit.Box(new(0, 0.27f, 0.32f), new(0.14f, 0.16f, 0.03f), Gold, 0.01f);
        // Two layers of 0.14 from 0.28 reach 0.56, so the ingots heap above the rim at 0.38. Four
        // across take 0.96 of the 1.02 between the walls.
        using (kit.At(0, 0.28f, 0))
            kit.IngotPile(4, 2);
        // The hinge lies on the back rim: 0.38 is the tray's height and -0.31 half its depth. The
        // lid's parts are centred at 0.31 to bring their back edge onto that line.
        using var lid = kit.At(0, 0.38f, -0.31f, pitch: -108);
        kit.Tapered(new(0, 0.07f, 0.31f), new(1.12f, 0.14f, 0.62f), new(0.94f, 0.7f), wood);
        kit.Box(new(0, 0, 0.31f), new(0.98f, 0.02f, 0.48f), velvet, 0.006f);
    }

    public static void BuildCrate(ModelKit kit)
    {
        var batten = Palette.Wood.Darker(0.75f);
        // Trays 0.18 high at steps of 0.19 leave slits of 0.01, which make the walls look like
        // planks.
        foreach (var _ in kit.Row(3, new(0, 0.19f, 0)))
            kit.Tray(new(1.34f, 0.18f, 1.06f), 0.05f, Palette.Wood);
        foreach (var _ in kit.BothSides())
        foreach (var z in Spread(2, 1))
            kit.Block(new(0.64f, 0, z), new(0.12f, 0.58f, 0.12f), batten, 0.01f);
        kit.Beam(new(-0.6f, 0.07f, 0.54f), new(0.6f, 0.5f, 0.54f), 0.03f, 0.1f, batten);
        using (kit.At(0, 0.46f, 0))
            kit.IngotPile(5, 3, deep: 2);
    }

    public static void BuildSafe(ModelKit kit)
    {
        // The shelf filler runs twice, so 4 + 3 + 2 ingots become 18 inside the safe.
        kit.Safe(Finish.Of("#44546B", 0.45f), () => kit.IngotPile(4, 3));
        using (kit.At(1.08f, 0, 0.1f, yaw: 10))
            kit.IngotPile(3, 3);
    }

    private static void BuildPouch(ModelKit kit)
    {
        var cloth = Finish.Of("#A8683A");
        // The pairs are radius and height. The last point drops from the rim at 0.66 to 0.56 on
        // the axis, which closes the mouth with a hollow for the ingots.
        kit.Lathe(cloth, 14, (0, 0), (0.26f, 0), (0.38f, 0.1f), (0.41f, 0.24f), (0.34f, 0.42f), (0.21f, 0.53f), (0.31f, 0.66f), (0, 0.56f));
        kit.Lathe(Palette.Red, 14, (0.21f, 0.49f), (0.255f, 0.51f), (0.255f, 0.55f), (0.21f, 0.57f));
        kit.Tube(Palette.Red, 0.018f, 6, new(0, 0.53f, 0.24f), new(-0.05f, 0.43f, 0.36f), new(-0.06f, 0.28f, 0.42f));
        kit.Tube(Palette.Red, 0.018f, 6, new(0, 0.53f, 0.24f), new(0.08f, 0.43f, 0.35f), new(0.12f, 0.33f, 0.38f));
        kit.Ingot(-0.09f, 0.62f, -0.03f, yaw: 200, pitch: -55);
        kit.Ingot(0.08f, 0.6f, -0.02f, yaw: 110, pitch: -48);
        kit.Ingot(0.66f, 0, 0.1f, yaw: -15);
    }

    private static void BuildStack(ModelKit kit)
    {
        kit.IngotPile(4, 4);
        kit.Ingot(0.8f, 0, 0.05f, yaw: -25);
    }

    private static void BuildPallet(ModelKit kit)
    {
        // Pallet draws the boards before At opens the raised place, so they stay on the ground and
        // the goods start at the height it returns.
        using var boards = kit.At(0, kit.Pallet(2.1f, 1.1f), 0);
        // Single layers are repeated because IngotPile would narrow them: three full layers of 16
        // make 48, and the heap above adds 44.
        foreach (var _ in kit.Row(3, new(0, IngotHeight, 0)))
            kit.IngotPile(8, 1, deep: 2);
        using (kit.At(0, 3 * IngotHeight, 0))
            kit.IngotPile(7, 4, deep: 2);
    }
}
