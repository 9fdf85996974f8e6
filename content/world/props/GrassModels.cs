namespace Quarnby.Content;

/// <summary>Tufts of steppe grass: single blades, whose roots take the colour of the ground under them.</summary>
internal static class GrassModels
{
    private const float Reach = 0.75f;

    /// <summary>Share of the light that falls between the blades down to the ground.</summary>
    private const float Below = 0.6f;
    private const int Flowers = 7;

    private static readonly Surface Blade = new(Sway: 0.6f) { LiesDown = true };
    private static readonly float[] SwitchAt = [7, 14, 28];
    private static readonly Color Root = Color.Hex("#8A7F45"),
        Tip = Color.Hex("#969443"),
        GreenTip = Color.Hex("#557832");

    public static readonly Model Tuft = Make("grass", null);
    public static readonly Model WhiteFlowers = Make("white flowers", Color.Hex("#F4EFE2"));
    public static readonly Model RedFlowers = Make("poppies", Color.Hex("#D4452C"));

    /// <summary>Small enough to step over.</summary>
    public static readonly Model Pebble = ModelRecipe.Make(
        "pebble",
        static kit => kit.Rock(new(0, -0.03f, 0), new(0.24f, 0.15f, 0.19f), Finish.Of("#A2988A"), 5),
        new()
        {
            Reach = 0.3f,
            DropShare = 0.1f,
            Levels = 2,
            SwitchAt = [15],
        },
        vanishAt: 45
    );

    private static Model Make(string name, Color? flower) =>
        new(
            name,
            () =>
                [
                    MakeLevel(name, 60, 0.018f, flower),
                    MakeLevel(name, 22, 0.038f, flower),
                    MakeLevel(name, 8, 0.075f, flower),
                    MakeLevel(name, 3, 0.17f, null),
                ],
            SwitchAt
        )
        {
            VanishAt = 46,
        };

    private static Mesh MakeLevel(string name, int blades, float width, Color? flower)
    {
        var vertices = new List<Vertex>();
        for (var i = 0; i < blades; i++)
        {
            var (sin, cos) = MathF.SinCos(Dice(i, 1) * MathF.Tau);
            var root = new Vector3(cos, 0, sin) * (Reach * MathF.Sqrt(Dice(i, 2)));
            var height = 0.2f + (0.36f * Dice(i, 3));
            var lean = new Vector3(Dice(i, 4) - 0.5f, 0, Dice(i, 5) - 0.5f) * 0.35f;
            var side = new Vector3(sin, 0, -cos) * width;
            var top = root + lean + new Vector3(0, height, 0);
            vertices.Add(new(root - side, Vector3.UnitY, Root.WithAlpha(Below), new(Paint: 1)));
            vertices.Add(new(top, Vector3.UnitY, Color.Lerp(Tip, GreenTip, Dice(i, 6)), Blade));
            vertices.Add(new(root + side, Vector3.UnitY, Root.WithAlpha(Below), new(Paint: 1)));
            // As many flowers at each level.
            if (flower is { } petal && i < Flowers)
                AddFlower(vertices, top, petal, isRound: blades > 50);
        }
        return new(name, [.. vertices], [.. Enumerable.Range(0, vertices.Count)]);
    }

    /// <summary>Two panes crosswise, so that it looks round from everywhere.</summary>
    private static void AddFlower(List<Vertex> vertices, Vector3 top, Color petal, bool isRound)
    {
        const float size = 0.042f;
        for (var pane = 0; pane < 2; pane++)
        {
            var side = pane == 0 ? Vector3.UnitX : Vector3.UnitZ;
            var corners = isRound ? 6 : 4;
            for (var i = 2; i < corners; i++)
            {
                Petal(0);
                Petal(i - 1);
                Petal(i);
            }

            void Petal(int corner)
            {
                var (sin, cos) = MathF.SinCos(corner * MathF.Tau / corners);
                vertices.Add(new(top + (((side * cos) + new Vector3(0, 0.8f * sin, 0)) * size), Vector3.UnitY, petal, Blade));
            }
        }
    }

    private static float Dice(int blade, int what) => Patches.Dice(blade, what, 77);
}
