namespace Quarnby.Content;

/// <summary>Collects triangles that lie on the ground like a skin: roads, junctions, painted lines.</summary>
internal sealed class GroundSkin(GroundPaint paint)
{
    private readonly HeightGrid _heights = Land.Heights;
    private readonly List<Vertex> _vertices = [];
    private readonly Dictionary<(Vector3 Place, uint Color, uint Surface), int> _known = [];
    private readonly List<int> _triangles = [];

    /// <summary>A paved corner on the ground; without paving it is bare ground of the colour that lies there.</summary>
    public int Corner(Vector3 place, Paving? paving, float above = 0)
    {
        const float reach = 2;
        var (x, z) = (place.X, place.Z);
        var normal = new Vector3(
            _heights.HeightAt(x - reach, z) - _heights.HeightAt(x + reach, z),
            2 * reach,
            _heights.HeightAt(x, z - reach) - _heights.HeightAt(x, z + reach)
        );
        var vertex = new Vertex(
            new(x, _heights.HeightAt(x, z) + above, z),
            Vector3.Normalize(normal),
            paving?.Color ?? paint.ColorAt(x, z),
            paving?.Surface ?? paint.VergeAt(x, z)
        );
        if (_known.TryAdd((vertex.Position, vertex.PackedColor, vertex.PackedSurface), _vertices.Count))
            _vertices.Add(vertex);
        return _known[(vertex.Position, vertex.PackedColor, vertex.PackedSurface)];
    }

    /// <summary>Three corners, clockwise from above.</summary>
    public void Triangle(int a, int b, int c) => _triangles.AddRange([a, b, c]);

    public void Quad(int a, int b, int c, int d) => _triangles.AddRange([a, b, c, a, c, d]);

    public Mesh ToMesh(string name) => new(name, [.. _vertices], [.. _triangles]);
}
