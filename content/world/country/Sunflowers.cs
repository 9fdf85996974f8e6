namespace Quarnby.Content;

/// <summary>Fields of sunflowers, in square patches of flat blooms that all look toward the morning.</summary>
internal static class Sunflowers
{
    private static readonly Color Petals = Color.Hex("#F0B022"),
        Seeds = Color.Hex("#3E2A18"),
        Leaf = Color.Hex("#44662F");
    private static readonly Vector3 Across = Vector3.Normalize(new(0.45f, 0, 0.9f)),
        Upward = Vector3.Normalize(new(-0.3f, 0.94f, 0.15f));

    private static readonly Model Model = new(
        "sunflowers",
        static () => [Grow(5, 0.25f, 7), Grow(4, 0.31f, 5), Grow(3, 0.42f, 4), Grow(2, 0.48f, 4)],
        [12, 26, 50]
    )
    {
        VanishAt = 135,
    };

    public static void AddTo(Scene scene) => Crops.Plant(scene, "sunflowers", Model);

    private static Mesh Grow(int rows, float radius, int corners)
    {
        var vertices = new List<Vertex>();
        for (var i = 0; i < rows * rows; i++)
        {
            var foot = Crops.FootOf(i, rows);
            var head = foot + new Vector3(0, 1.6f - radius + (0.4f * Crops.Dice(i, 2)) - 0.1f, 0);
            Disc(head, radius, corners, Petals * (0.9f + (0.1f * Crops.Dice(i, 3))));
            if (rows > 2)
                Disc(head + new Vector3(0.04f, 0.01f, -0.02f), 0.42f * radius, Math.Max(3, corners - 1), Seeds);
            // A stalk with its leaves is one broad blade.
            Add(foot - (Across * 1.5f * radius), Leaf.WithAlpha(0.45f), 0);
            Add(head - new Vector3(0.05f, 0, 0), Leaf * 1.2f, 0.5f);
            Add(foot + (Across * 1.5f * radius), Leaf.WithAlpha(0.45f), 0);
        }
        return new("sunflowers", [.. vertices], [.. Enumerable.Range(0, vertices.Count)]);

        void Disc(Vector3 middle, float size, int count, Color color)
        {
            for (var i = 2; i < count; i++)
                foreach (var corner in (ReadOnlySpan<int>)[0, i - 1, i])
                {
                    var (sin, cos) = MathF.SinCos(corner * MathF.Tau / count);
                    Add(middle + (((Across * cos) + (Upward * sin)) * size), color, 0.5f);
                }
        }

        void Add(Vector3 place, Color color, float sway) =>
            vertices.Add(new(place, Vector3.UnitY, color, new(Sway: sway) { LiesDown = true }));
    }
}
