using static Quarnby.BlackjackRules;
using static Quarnby.Content.CasinoLook;

namespace Quarnby.Content;

/// <summary>Cards, face up with their top toward +z, and chips.</summary>
internal static class CardModels
{
    /// <summary>At their true size the dealer's can hardly be read on a small screen.</summary>
    public const float Enlarged = 1.55f;
    private const float Width = 0.063f,
        Length = 0.088f,
        Coat = 0.0003f,
        ChipRadius = 0.0195f,
        ChipHeight = 0.0034f;

    /// <summary>The pips keep clear of the large index, which is all that the next card leaves in sight.</summary>
    private static readonly Vector2 PipsAt = new(0.01f, -0.013f),
        PipsReach = new(0.0105f, 0.0215f);

    public static readonly Model[] Faces =
    [
        .. Enumerable.Range(0, CardsPerDeck).Select(static card => Make($"card {card}", kit => BuildFace(kit, card))),
    ];
    public static readonly Model Back = Make("card back", BuildBack);

    /// <summary>In the colours that they have to choose from.</summary>
    public static readonly Model[] ChipsByColor =
    [
        .. ChipButton.ChipPalette.Select(static (color, i) => Make($"chip {i}", kit => BuildChip(kit, color))),
    ];

    /// <summary>The player's gold, then the others' colours.</summary>
    public static readonly Model[] Chips = [.. ((int[])[6, 1, 2, 3, 5, 0]).Select(static color => ChipsByColor[color])];

    public static Node Template(Model card)
    {
        var node = card.Show(null);
        node.LocalScale = new(Enlarged);
        return node;
    }

    private static Model Make(string name, Action<ModelKit> build) => ModelRecipe.Make(name, build, Printed, vanishAt: 14);

    private static void BuildFace(ModelKit kit, int card)
    {
        var (suit, rank) = (SuitOf(card), RankOf(card));
        var ink = Prints.InkOf(suit);
        Blank(kit);
        kit.Write(RankLabel(card), ink, rank == 9 ? -0.01f : -0.017f, 0.0285f, 0.021f, 3 * Coat);
        kit.Suit(suit, -0.02f, 0.006f, 0.016f, 3 * Coat);
        if (rank == 0)
            kit.Suit(suit, PipsAt.X - 0.002f, PipsAt.Y - 0.004f, 0.036f, 2 * Coat);
        else if (rank > 9)
            Court(kit, RankLabel(card), ink);
        else
            foreach (var pip in Pips(rank + 1))
                kit.Suit(suit, PipsAt.X + (pip.X * PipsReach.X), PipsAt.Y + (pip.Y * PipsReach.Y), 0.011f, 2 * Coat, pip.Y < 0 ? 180 : 0);
    }

    /// <summary>From −1 to 1 in both directions.</summary>
    private static IEnumerable<Vector2> Pips(int count)
    {
        float[] pairs = count switch
        {
            < 4 => [],
            < 6 => [1, -1],
            < 9 => [1, 0, -1],
            _ => [1, 1 / 3f, -1 / 3f, -1],
        };
        float[] singles = count switch
        {
            2 => [1, -1],
            3 => [1, 0, -1],
            5 or 9 => [0],
            7 => [0.5f],
            8 => [0.5f, -0.5f],
            10 => [2 / 3f, -2 / 3f],
            _ => [],
        };
        return [.. pairs.SelectMany(static y => (Vector2[])[new(-1, y), new(1, y)]), .. singles.Select(static y => new Vector2(0, y))];
    }

    private static void Court(ModelKit kit, string letter, Finish ink)
    {
        using var _ = kit.At(PipsAt.X - 0.001f, 0, PipsAt.Y);
        var gold = Finish.Of("#D99A1E", 0);
        kit.Patch(Finish.Of("#F3DFA6", 0), 0, 0, 0.036f, 0.053f, 2 * Coat);
        kit.Write(letter, ink, 0, -0.01f, 0.022f, 3 * Coat);
        kit.Patch(gold, 0, 0.008f, 0.026f, 0.005f, 3 * Coat);
        foreach (var x in (float[])[-0.009f, 0, 0.009f])
            kit.Print(gold, 3 * Coat, new(x - 0.0045f, 0.01f), new(x * 1.5f, 0.022f), new(x + 0.0045f, 0.01f));
    }

    private static void BuildBack(ModelKit kit)
    {
        Blank(kit);
        kit.Patch(Velvet, 0, 0, Width - 0.008f, Length - 0.008f, 2 * Coat);
        foreach (var _ in kit.Row(4, new(0.0125f, 0, 0)))
        foreach (var __ in kit.Row(5, new(0, 0, 0.015f)))
            kit.Diamond(Gilt, -0.01875f, -0.03f, 0.008f, 0.011f, 3 * Coat);
    }

    /// <summary>A dark edge parts it from the card below.</summary>
    private static void Blank(ModelKit kit)
    {
        kit.Print(Finish.Of("#3A3A36", 0), 0, Rounded(0.0049f));
        kit.Print(Ivory, Coat, Rounded(0.0037f));

        static Vector2[] Rounded(float radius) =>
            [
                .. from quarter in Enumerable.Range(0, 4)
                let centre = new Vector2(
                    ((Width / 2) - 0.0037f) * (quarter < 2 ? 1 : -1),
                    ((Length / 2) - 0.0037f) * (quarter is 0 or 3 ? 1 : -1)
                )
                from step in Enumerable.Range(0, 4)
                select centre + (Prints.Toward((90 * quarter) + (30 * step)) * radius),
            ];
    }

    private static void BuildChip(ModelKit kit, Color color)
    {
        var clay = new Finish(color, 0.1f).Flat;
        var spot = color.B > 0.9f ? Palette.Blue.Flat : Ivory;
        // Under the lowest of a stack this is its shade, between the others the joint.
        kit.Disc(Leather, 0, 0, ChipRadius + 0.0008f, 0, 16);
        kit.Lathe(clay, 16, (ChipRadius, 0), (ChipRadius, ChipHeight - 0.0006f), (0, ChipHeight - 0.0006f));
        kit.Disc(spot, 0, 0, 0.0115f, ChipHeight - 0.0004f, 14);
        kit.Disc(clay, 0, 0, 0.009f, ChipHeight - 0.0002f, 14);
        foreach (var _ in kit.Round(6))
            kit.Block(new(0, 0.0002f, ChipRadius - 0.0022f), new(0.007f, ChipHeight - 0.0005f, 0.0048f), spot, 0);
    }
}
