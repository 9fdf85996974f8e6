namespace Quarnby.Content;

/// <summary>The sand around the podiums: a trodden yard, steppe beyond it, and dunes that reach the haze.</summary>
internal static class MenuGround
{
    private const int Rings = 44,
        Spokes = 96;
    private const float FirstRing = 1.2f,
        RingGrowth = 1.17f;

    private static readonly Color Yard = Color.Hex("#A08868"),
        Steppe = Color.Hex("#858550"),
        Dune = Color.Hex("#C29B78");

    public static readonly Model Model = new("menu ground", static () => [MakeMesh()], []);

    /// <summary>0 in the yard, 1 where grass grows.</summary>
    public static float WildnessAt(float x, float z) =>
        Maths.SmoothStep(0.8f, 1.25f, new Vector2(x / 22, (z - 16) / 30).Length() + (0.12f * MathF.Sin(x * 0.4f) * MathF.Cos(z * 0.3f)));

    public static Color ColorAt(float x, float z) =>
        Color.Lerp(Color.Lerp(Yard, Steppe, WildnessAt(x, z)), Dune, Maths.SmoothStep(90, 170, new Vector2(x, z).Length()));

    private static float HeightAt(float x, float z)
    {
        var distance = new Vector2(x, z).Length();
        var swell = 0.55f + (0.3f * MathF.Sin((x * 0.017f) + (z * 0.006f) + 1)) + (0.15f * MathF.Sin((x * 0.041f) - (z * 0.019f)));
        return Maths.SmoothStep(110, 620, distance) * 46 * swell;
    }

    private static Mesh MakeMesh()
    {
        var (vertices, indices) = (new List<Vertex>(), new List<int>());
        for (var ring = 0; ring <= Rings; ring++)
        {
            var radius = ring == 0 ? 0 : FirstRing * MathF.Pow(RingGrowth, ring);
            for (var spoke = 0; spoke < Spokes; spoke++)
            {
                var (sin, cos) = MathF.SinCos(spoke * MathF.Tau / Spokes);
                vertices.Add(VertexAt(sin * radius, cos * radius));
                var (here, next) = ((ring * Spokes) + spoke, (ring * Spokes) + ((spoke + 1) % Spokes));
                if (ring < Rings)
                    indices.AddRange(here, here + Spokes, next + Spokes, here, next + Spokes, next);
            }
        }
        return new("menu ground", [.. vertices], [.. indices]);
    }

    private static Vertex VertexAt(float x, float z)
    {
        var normal = new Vector3(HeightAt(x - 1, z) - HeightAt(x + 1, z), 2, HeightAt(x, z - 1) - HeightAt(x, z + 1));
        return new(new(x, HeightAt(x, z), z), Vector3.Normalize(normal), ColorAt(x, z), new(Gloss: 0.2f, Paint: 1 - WildnessAt(x, z)));
    }
}
