namespace Quarnby.Content;

/// <summary>Fields of sunflowers, in square patches of blooms that look toward the morning, each its own way.</summary>
internal static class Sunflowers
{
    private static readonly Color Petals = Color.Hex("#F0B022"),
        Seeds = Color.Hex("#3E2A18"),
        Leaf = Color.Hex("#44662F");
    private static readonly Vector3 Across = Vector3.Normalize(new(0.45f, 0, 0.9f)),
        Upward = Vector3.Normalize(new(-0.3f, 0.94f, 0.15f)),
        Ahead = Vector3.Normalize(new(0.87f, 0.22f, -0.43f));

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
            var turn = Maths.Yaw(70 * (Crops.Dice(i, 4) - 0.5f));
            var (across, ahead) = (Vector3.Transform(Across, turn), Vector3.Transform(Ahead, turn));
            var head = foot + new Vector3(0, 1.6f - radius + (0.4f * Crops.Dice(i, 2)) - 0.1f, 0);
            Disc(head, radius, corners, Petals * (0.9f + (0.1f * Crops.Dice(i, 3))));
            if (rows > 2)
                Disc(head + (ahead * 0.03f), 0.42f * radius, Math.Max(3, corners - 1), Seeds);
            // A stalk with its leaves is one broad blade, aslant to the bloom: from each side one of them is seen.
            var leaves = Vector3.Normalize(across + (ahead with { Y = 0 })) * (1.4f * radius);
            Add(foot - leaves, Leaf.WithAlpha(0.45f), 0);
            Add(head - (ahead * 0.05f), Leaf * 1.2f, 0.5f);
            Add(foot + leaves, Leaf.WithAlpha(0.45f), 0);

            // Folded back on both sides, or it would be a thin line from there.
            void Disc(Vector3 middle, float size, int count, Color color)
            {
                for (var last = 2; last < count; last++)
                    foreach (var corner in (ReadOnlySpan<int>)[0, last - 1, last])
                    {
                        var (sin, cos) = MathF.SinCos(corner * MathF.Tau / count);
                        Add(middle + (((across * sin) + (Upward * cos) - (ahead * (0.6f * MathF.Abs(sin)))) * size), color, 0.5f);
                    }
            }
        }
        return new("sunflowers", [.. vertices], [.. Enumerable.Range(0, vertices.Count)]);

        void Add(Vector3 place, Color color, float sway) =>
            vertices.Add(new(place, Vector3.UnitY, color, new(Sway: sway) { LiesDown = true }));
    }
}
