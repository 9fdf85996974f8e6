namespace Quarnby.Engine;

/// <summary>Triangles. The front of one is where its corners run clockwise for the viewer: normal = (b − a) × (c − a).</summary>
public sealed class Mesh(string name, Vertex[] vertices, int[] indices, SkinWeight[]? skin = null)
{
    private const float FootHeight = 0.6f;

    /// <summary>What is higher leaves light below it.</summary>
    private const float ShadeHeight = 2;

    /// <summary>A trunk or post is solid, though its sides cover no ground.</summary>
    private const float PostWidth = 1;

    private Bounds? _foot;
    private float? _footCover;
    private MeshPart[]? _parts;

    public string Name { get; } = name;
    public Vertex[] Vertices { get; private set; } = vertices;
    public int[] Indices { get; private set; } = indices;

    /// <summary>One for all triangles, unless it was put together from several meshes.</summary>
    public MeshPart[] Parts
    {
        get => _parts ??= [new(0, Indices.Length)];
        init => _parts = value;
    }

    /// <summary>For figures with bones, one for each vertex.</summary>
    public SkinWeight[]? Skin { get; } = skin;

    public Bounds Bounds { get; private set; } = Measure(vertices);

    /// <summary>The bounds of its lowest part: a lamp post stands on less ground than its arm reaches over.</summary>
    internal Bounds Foot => _foot ??= MeasureFoot();

    /// <summary>The share of its <see cref="Foot"/> that it keeps the light from: next to nothing for a mast between its wires.</summary>
    internal float FootCover => _footCover ??= MeasureFootCover();

    /// <summary>Off for what hangs high in the air: it would darken other things instead of the ground.</summary>
    internal bool HasFootprint { get; init; } = true;

    /// <summary>Grows with every change, so that the renderer knows to send the mesh again.</summary>
    internal int Version { get; private set; }

    /// <summary>The mesh in the memory of the graphics device, once it was drawn.</summary>
    internal SentMesh? Sent { get; set; }

    public int TriangleCount => Indices.Length / 3;

    public void Change(Vertex[] vertices, int[]? indices = null)
    {
        Vertices = vertices;
        if (indices is not null)
            (Indices, _parts) = (indices, null);
        Bounds = Measure(vertices);
        (_foot, _footCover) = (null, null);
        Version++;
    }

    private static Bounds Measure(Vertex[] vertices)
    {
        var bounds = Bounds.None;
        foreach (ref readonly var vertex in vertices.AsSpan())
            bounds = bounds.With(vertex.Position);
        return vertices.Length == 0 ? default : bounds;
    }

    private Bounds MeasureFoot()
    {
        var foot = Bounds.None;
        foreach (ref readonly var vertex in Vertices.AsSpan())
            if (vertex.Position.Y <= Bounds.Min.Y + FootHeight)
                foot = foot.With(vertex.Position);
        return foot;
    }

    private float MeasureFootCover()
    {
        if (MathF.Max(Foot.Size.X, Foot.Size.Z) < PostWidth)
            return 1;
        var (covered, highest) = (0f, Bounds.Min.Y + ShadeHeight);
        for (var i = 0; i < Indices.Length; i += 3)
        {
            var (a, b, c) = (Vertices[Indices[i]].Position, Vertices[Indices[i + 1]].Position, Vertices[Indices[i + 2]].Position);
            // Half of it faces up, and half down.
            if (MathF.Min(a.Y, MathF.Min(b.Y, c.Y)) < highest)
                covered += MathF.Abs(Vector3.Cross(b - a, c - a).Y) / 4;
        }
        return covered / (Foot.Size.X * Foot.Size.Z);
    }
}
