/*
 * Makes the rape plant model and hands it to Crops.Plant, which sets it out in the scene. Grow
 * builds the mesh for one level of detail: a square of stalks, each a single triangle, with
 * blossoms of two triangles around the head. Vertices are not shared, so whatever calls Add has to
 * do so in threes.
 */
namespace Quarnby.Content;

/// <summary>Rape in bloom, to the hips.</summary>
internal static class RapeFields
{
    private static readonly Color Petals = Color.Hex("#E9CB2C"),
        Leaf = Color.Hex("#56722F");
    private const float Sway = 0.6f;

    /// <summary>
    /// Fewer stalks get larger blossoms, so the yellow stays about as dense when levels switch: 49
    /// stalks with 5 small blossoms have some 1.5 of petal area, the last 9 with one large blossom
    /// 1.9.
    /// </summary>
    private static readonly Model Model = new(
        "rape",
        static () => [Grow(7, 0.05f, 5), Grow(6, 0.1f, 2), Grow(4, 0.2f, 1), Grow(3, 0.3f, 1)],
        [9, 22, 45]
    )
    {
        VanishAt = 120,
    };

    public static void AddTo(Scene scene) => Crops.Plant(scene, "rape", Model);

    /// <param name="size">Of a blossom, which is a pane with a point above and below.</param>
    private static Mesh Grow(int rows, float size, int blossoms)
    {
        var vertices = new List<Vertex>();
        for (var i = 0; i < rows * rows; i++)
        {
            var foot = Crops.FootOf(i, rows);
            var head = foot + new Vector3(0.2f * (Crops.Dice(i, 3) - 0.5f), 0.6f + (0.35f * Crops.Dice(i, 2)), 0);
            // Half the width of the stalk. It grows with the blossoms but never falls under 0.06,
            // which is what the nearest level gets, as 0.05 * 0.8 is less.
            var stalk = Side(Crops.Dice(i, 4)) * MathF.Max(0.06f, size * 0.8f);
            // No sway at the foot, so that the wind bends the plant and does not push it over the
            // ground.
            Add(foot - stalk, Leaf.WithAlpha(0.45f), 0);
            Add(head, Leaf * 1.2f, Sway);
            Add(foot + stalk, Leaf.WithAlpha(0.45f), 0);
            for (var blossom = 0; blossom < blossoms; blossom++)
            {
                // Each blossom is 0.4 of a turn on from the last, a little lower and further out:
                // the fifth sits 0.18 below the head and 0.1 aside.
                var turn = (blossom * 0.4f) + Crops.Dice(i, 5);
                var middle = head + (Side(turn) * (blossom * 0.025f)) - new Vector3(0, blossom * 0.045f, 0);
                Bloom(middle, Side(turn + 0.3f) * size);
            }
        }
        return new("rape", [.. vertices], [.. Enumerable.Range(0, vertices.Count)]);

        void Bloom(Vector3 middle, Vector3 half)
        {
            var height = new Vector3(0, half.Length() * 1.2f, 0);
            // Two triangles on one shared edge, the lower one darker to give the flat pane some
            // shape.
            Add(middle - half, Petals, Sway);
            Add(middle + height, Petals, Sway);
            Add(middle + half, Petals, Sway);
            Add(middle - half, Petals, Sway);
            Add(middle - height, Petals * 0.7f, Sway);
            Add(middle + half, Petals, Sway);
        }

        void Add(Vector3 place, Color color, float sway) =>
            vertices.Add(new(place, Vector3.UnitY, color, new(Sway: sway) { LiesDown = true }));
    }

    /// <param name="turn">Share of a full one.</param>
    private static Vector3 Side(float turn)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        return new(cos, 0, sin);
    }
}
