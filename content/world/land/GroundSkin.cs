namespace Quarnby.Content;

/// <summary>Collects triangles that lie on the ground like a skin: roads, junctions, painted lines.</summary>
internal sealed class GroundSkin(GroundPaint paint)
{
    private readonly HeightGrid _heights = Land.Heights;
    private readonly List<Vertex> _vertices = [];
    private readonly List<int> _triangles = [];

    private static readonly Surface Paved = new(Glow: 1);

    /// <summary>A paved corner on the ground; without a colour it is bare ground of the colour that lies there.</summary>
    public int Corner(Vector3 place, Color? color, float above = 0)
    {
        const float reach = 2;
        var (x, z) = (place.X, place.Z);
        var normal = new Vector3(
            _heights.HeightAt(x - reach, z) - _heights.HeightAt(x + reach, z),
            2 * reach,
            _heights.HeightAt(x, z - reach) - _heights.HeightAt(x, z + reach)
        );
        _vertices.Add(
            new(
                new(x, _heights.HeightAt(x, z) + above, z),
                Vector3.Normalize(normal),
                color ?? paint.ColorAt(x, z),
                color is null ? default : Paved
            )
        );
        return _vertices.Count - 1;
    }

    /// <summary>Three corners, clockwise from above.</summary>
    public void Triangle(int a, int b, int c) => _triangles.AddRange([a, b, c]);

    public void Quad(int a, int b, int c, int d) => _triangles.AddRange([a, b, c, a, c, d]);

    public Mesh ToMesh(string name) => new(name, [.. _vertices], [.. _triangles]);
}
