/*
 * Defines the banknote packs as models, from a single wad up to a loaded pallet. The builders lay
 * out wads with Spread and WadPile, using the wad's measures as steps, and put them in or beside a
 * case, a bag, a safe or a pallet. The static fields hold the results for PackPictures, while
 * BuildCase is also called by the foreman's bundle, so a change to the case shows there too.
 */
using static Quarnby.Content.Valuables;

namespace Quarnby.Content;

/// <summary>Banknotes, from one wad to a pallet.</summary>
internal static class MoneyPackModels
{
    public static readonly Model Wad = Make("wad", BuildWad),
        Stack = Make("wad-stack", BuildStack),
        Case = Make("money-case", BuildCase),
        Bag = Make("money-bag", BuildBag),
        Safe = Make("money-safe", BuildSafe),
        Pallet = Make("money-pallet", BuildPallet);

    public static void BuildCase(ModelKit kit)
    {
        var leather = Finish.Of("#4A3328", 0.35f);
        kit.Tray(new(1.36f, 0.22f, 1.04f), 0.05f, leather);
        // Two by three wads take 1.24 by 0.93 of the 1.26 by 0.94 inside the walls, so larger wads
        // would cut into the leather. Their tops lie at 0.16 + 0.12 = 0.28, the height at which
        // the foreman's bundle sets its goods.
        foreach (var x in Spread(2, WadWidth))
        foreach (var z in Spread(3, WadDepth))
            kit.Wad(x, 0.16f, z);
        foreach (var _ in kit.BothSides())
            kit.Box(new(0.45f, 0.15f, 0.53f), new(0.14f, 0.09f, 0.03f), Gold, 0.008f);
        kit.Tube(
            leather,
            0.028f,
            6,
            new(-0.18f, 0.1f, 0.52f),
            new(-0.15f, 0.08f, 0.66f),
            new(0.15f, 0.08f, 0.66f),
            new(0.18f, 0.1f, 0.52f)
        );
        // Hinged on the back rim, at half the tray's depth of 1.04; a pitch beyond 90 degrees
        // makes the lid lean backwards.
        using var lid = kit.At(0, 0.22f, -0.52f, pitch: -112);
        kit.Block(new(0, 0, 0.45f), new(1.36f, 0.08f, 0.9f), leather);
        kit.Box(new(0, 0, 0.45f), new(1.22f, 0.02f, 0.76f), Finish.Of("#D9B98A"), 0.006f);
    }

    public static void BuildBag(ModelKit kit)
    {
        var (canvas, strap) = (Finish.Of("#35608F"), Finish.Of("#E3B25A"));
        kit.Tapered(new(0, 0.32f, 0), new(1.6f, 0.64f, 0.86f), new(0.92f, 0.78f), canvas, 0.14f);
        kit.Box(new(0, 0.26f, 0.4f), new(0.5f, 0.28f, 0.08f), canvas.Darker(0.8f), 0.03f);
        foreach (var _ in kit.BothSides())
            kit.Tapered(new(0.42f, 0.32f, 0), new(0.1f, 0.65f, 0.88f), new(1, 0.78f), strap, 0.03f);
        kit.Tube(strap, 0.03f, 6, new(-0.42f, 0.6f, 0.37f), new(-0.25f, 0.46f, 0.5f), new(0.25f, 0.46f, 0.5f), new(0.42f, 0.6f, 0.37f));
        // Yaw grows with x, so the two sides turn opposite ways: at x = 0.31 the lower wad turns
        // 6.2 degrees, at -0.31 it turns -6.2.
        foreach (var x in Spread(2, WadWidth))
        {
            kit.Wad(x, 0.62f, 0.14f, yaw: x * 20, pitch: 20);
            kit.Wad(x, 0.72f, -0.12f, yaw: x * -35, pitch: 42);
        }
        kit.Wad(0, 0.8f, 0.05f, yaw: 12, pitch: 28);
        kit.WadPile(1.12f, 0.1f, 2, yaw: 70);
    }

    private static void BuildWad(ModelKit kit) => kit.Wad(0, 0, 0, yaw: 8);

    private static void BuildStack(ModelKit kit)
    {
        kit.WadPile(0, 0, 4);
        kit.WadPile(0.62f, 0.1f, 2, yaw: 65);
    }

    private static void BuildSafe(ModelKit kit)
    {
        kit.Safe(
            Finish.Of("#8F3A34", 0.45f),
            () =>
            {
                // A yaw of 90 lays the wads with their short side across, so the step is WadDepth
                // and not WadWidth. Three piles of three on two levels make 18 wads.
                foreach (var x in Spread(3, WadDepth + 0.02f))
                    kit.WadPile(x, 0, 3, yaw: 90, untidy: 3);
            }
        );
        kit.WadPile(0.95f, 0.1f, 5, yaw: 80);
    }

    private static void BuildPallet(ModelKit kit)
    {
        using var boards = kit.At(0, kit.Pallet(2.05f, 1.1f), 0);
        foreach (var x in Spread(3, WadWidth + 0.02f))
        foreach (var z in Spread(3, WadDepth + 0.02f))
            kit.WadPile(x, z, 6 + (x == 0 ? 1 : 0) - MathF.Sign(z), untidy: 2);
    }
}
