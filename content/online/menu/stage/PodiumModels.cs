namespace Quarnby.Content;

internal static class PodiumModels
{
    public const float Height = 0.22f;

    private const float Radius = 0.5f;
    private const int Segments = 40;

    private static readonly Baking Close = new()
    {
        Reach = 0.25f,
        LongestEdge = 0.3f,
        Levels = 1,
        SwitchAt = [],
    };

    public static readonly Model Drum = ModelRecipe.Make("podium", BuildDrum, Close);

    /// <summary>It takes paint, and glows.</summary>
    public static readonly Model Rim = ModelRecipe.Make("podium rim", BuildRim, Close with { StandsOnGround = false });
    public static readonly Model Chevron = ModelRecipe.Make("podium marker", BuildChevron, Close with { StandsOnGround = false });

    public static Model[] All => [Drum, Rim, Chevron];

    /// <summary>It reaches into the ground, from where the chosen one rises.</summary>
    private static void BuildDrum(ModelKit kit)
    {
        const float top = Height - 0.004f;
        kit.Lathe(
            Finish.Of("#39424E", 0.4f),
            Segments,
            (Radius, -0.12f),
            (Radius, 0.02f),
            (Radius, 0.05f),
            (0.48f, 0.065f),
            (0.47f, 0.19f)
        );
        kit.Lathe(Finish.Of("#4C5766", 0.3f), Segments, (0.45f, top), (0.3f, top), (0.15f, top), (0, top));
        foreach (var _ in kit.Round(14))
            kit.Cylinder(new(0, 0.115f, 0.465f), new(0, 0.115f, 0.492f), 0.019f, Palette.Steel, 6, 0.004f);
    }

    private static void BuildRim(ModelKit kit) =>
        kit.Lathe(
            Palette.Chrome.Painted() with
            {
                Glow = 1,
            },
            Segments,
            (0.468f, 0.172f),
            (0.486f, 0.178f),
            (0.488f, 0.208f),
            (0.474f, Height + 0.004f),
            (0.448f, Height + 0.004f),
            (0.44f, Height - 0.006f)
        );

    private static void BuildChevron(ModelKit kit) =>
        kit.Plate(
            new(Theme.Gold, 0.5f, Glow: 1),
            Facing.Front,
            0.04f,
            0.008f,
            new(0, -0.06f),
            new(0.11f, 0.035f),
            new(0.075f, 0.075f),
            new(0, 0.012f),
            new(-0.075f, 0.075f),
            new(-0.11f, 0.035f)
        );
}
