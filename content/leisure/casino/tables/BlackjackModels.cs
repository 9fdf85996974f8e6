using static Quarnby.Content.CasinoLook;

namespace Quarnby.Content;

/// <summary>The half-round table. Its origin lies on the felt, between the dealer's cards and the player's, who looks toward +z.</summary>
internal static class BlackjackModels
{
    public const float DealerEdge = 0.55f,
        HalfWidth = 1,
        Depth = 1.1f;

    public static readonly Model Table = ModelRecipe.Make("blackjack table", BuildTable, CasinoTables.Wood),
        Felt = ModelRecipe.Make("blackjack felt", BuildFelt, Printed);

    /// <summary>0 degrees is the player's place.</summary>
    public static Vector2 Rim(float degrees, float outward = 0) =>
        new Vector2(0, DealerEdge) - (Prints.Toward(degrees) * new Vector2(HalfWidth + outward, Depth + outward));

    private static Vector2[] Outline(float outward) => [.. Enumerable.Range(0, 21).Select(i => Rim(-90 + (9 * i), outward))];

    private static void BuildTable(ModelKit kit)
    {
        using (kit.At(0, -0.07f, 0))
            kit.Plate(Mahogany, Facing.Up, 0.12f, 0.01f, Outline(0.03f));
        kit.Tube(Leather, 0.05f, 8, [.. Outline(0).Select(static point => new Vector3(point.X, 0.005f, point.Y))]);
        kit.Box(new(0, -0.01f, DealerEdge), new(2 * HalfWidth, 0.06f, 0.05f), Mahogany, 0.01f);
        foreach (var _ in kit.BothSides())
            CasinoTables.Leg(kit, 0.5f, 0.15f);
        ChipTray(kit);
        using (kit.At(0.5f, 0, 0.35f, yaw: 35))
            Shoe(kit);
        using (kit.At(-0.5f, 0, 0.32f, yaw: -15))
        {
            kit.Block(default, new(0.09f, 0.012f, 0.115f), Leather, 0.003f);
            kit.Block(new(0, 0, 0.054f), new(0.09f, 0.07f, 0.008f), Leather, 0.003f);
            kit.Block(default, new(0.063f, 0.035f, 0.088f), Ivory, 0.002f);
            kit.Patch(Velvet, 0, 0, 0.055f, 0.08f, 0.0355f);
        }
    }

    private static void ChipTray(ModelKit kit)
    {
        kit.Block(new(0, 0, 0.45f), new(0.52f, 0.012f, 0.14f), Leather, 0.004f);
        foreach (var i in kit.Row(10, new(0.049f, 0, 0)))
        {
            var length = 0.07f + (i * 3 % 4 * 0.014f);
            kit.Cylinder(
                new(-0.22f, 0.012f, 0.39f),
                new(-0.22f, 0.012f, 0.39f + length),
                0.0195f,
                new(ChipButton.ChipPalette[i * 6 / 10]),
                10,
                0
            );
        }
    }

    private static void Shoe(ModelKit kit)
    {
        kit.Plate(Leather, Facing.Side, 0.1f, 0.004f, new(-0.11f, 0), new(-0.05f, 0.075f), new(0.12f, 0.075f), new(0.12f, 0));
        using (kit.At(0, 0.0375f, -0.08f, pitch: -51.3f))
        {
            kit.Patch(Ivory, 0, 0, 0.078f, 0.07f, 0.001f);
            kit.Patch(Velvet, 0, 0, 0.07f, 0.062f, 0.002f);
        }
    }

    private static void BuildFelt(ModelKit kit)
    {
        const float ink = 0.0006f;
        kit.Print(Baize, 0, Outline(0));
        using (kit.At(0, ink, -0.27f))
            kit.Lathe(Gilt, 28, (0.04f, 0), (0.036f, 0));
        foreach (var radius in (float[])[0.62f, 0.72f])
            for (var angle = -56; angle < 56; angle += 4)
                kit.Print(
                    Gilt,
                    ink,
                    Arc(angle, radius),
                    Arc(angle, radius + 0.004f),
                    Arc(angle + 4, radius + 0.004f),
                    Arc(angle + 4, radius)
                );
        kit.Write("3:2  ·  17", Gilt, 0, Arc(0, 0.668f).Y, 0.04f, ink);
        foreach (var (suit, angle) in ((float[])[37, 29, -29, -37]).Index())
        {
            var at = Arc(angle, 0.672f);
            kit.Disc(Gilt, at.X, at.Y, 0.032f, ink, 20);
            kit.Suit(Prints.AlternatingSuits[suit], at.X, at.Y, 0.04f, 2 * ink);
        }

        static Vector2 Arc(float degrees, float radius) => new Vector2(0, 0.72f) - (Prints.Toward(degrees) * radius);
    }
}
