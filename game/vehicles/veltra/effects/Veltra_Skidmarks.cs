namespace Quarnby;

/// <summary>
/// The tyre marks on one kind of ground, as one mesh for the <see cref="ModelRenderer"/> beside it. Their sections lie in a ring:
/// new ones take the place of the oldest.
/// </summary>
public sealed class Veltra_Skidmarks : Veltra_GenericComponent
{
    /// <summary>Metres between two sections from which the vehicle was put there.</summary>
    private const float Jump = 10;

    public int maxMarks = 1024;

    /// <summary>Metres above the ground.</summary>
    public float groundOffset = 0.02f;

    /// <summary>Square metres between two sections.</summary>
    public float minDistance = 0.04f;

    private MarkSection[] _sections = [];

    // What a build reads and fills is its own until it is over.
    private MarkSection[] _built = [];
    private int _builtMarks;
    private Vertex[] _vertices = [];
    private Task? _building;
    private Mesh? _mesh;
    private bool _updated;

    /// <summary>Sections since the last cleaning; a section's index is their number before it.</summary>
    public int numMarks { get; private set; }

    /// <param name="lastIndex">The section before it in its strip; −1 for the first.</param>
    private record struct MarkSection(Vector3 pos, Vector3 normal, float intensity, int lastIndex)
    {
        /// <summary>From its middle to its left edge.</summary>
        public Vector3 side;
    }

    protected override void LateFrame()
    {
        if (_building is { IsCompleted: false })
            return;
        if (_building is not null)
            ShowBuilt();
        if (!_updated)
            return;
        _updated = false;
        _sections.CopyTo(_built);
        _builtMarks = numMarks;
        if (Veltra_SceneManager.multithreadingSupported)
            _building = Task.Run(Build);
        else
        {
            Build();
            ShowBuilt();
        }
    }

    /// <summary>Answers the section to go on from; −1 ends the strip.</summary>
    public int AddSkidMark(Vector3 pos, Vector3 normal, float intensity, float width, int lastIndex)
    {
        if (intensity < 0 || pos.LengthSquared() < 1e-10f || normal.LengthSquared() < 1e-10f)
            return -1;
        if (_mesh is null)
            MakeRoom();
        // The strip may have been cleaned away or overwritten meanwhile.
        if (lastIndex >= numMarks || lastIndex <= numMarks - maxMarks)
            lastIndex = -1;
        var section = new MarkSection(pos + (normal * groundOffset), normal, MathF.Min(intensity, 1), lastIndex);
        if (lastIndex >= 0)
        {
            ref var before = ref _sections[lastIndex % maxMarks];
            if (Vector3.DistanceSquared(pos, before.pos) < minDistance)
                return lastIndex;
            section.side = Maths.DirectionOf(Vector3.Cross(section.pos - before.pos, normal)) * (width / 2);
            if (before.lastIndex < 0)
                before.side = section.side;
        }
        _sections[numMarks % maxMarks] = section;
        _updated = true;
        return numMarks++;
    }

    public void Clean() => (numMarks, _updated) = (0, _mesh is not null);

    private void MakeRoom()
    {
        _sections = new MarkSection[maxMarks];
        _built = new MarkSection[maxMarks];
        _vertices = new Vertex[maxMarks * 4];
        int[] quad = [0, 2, 1, 2, 3, 1];
        var indices = Enumerable.Range(0, maxMarks * 6).Select(i => (i / 6 * 4) + quad[i % 6]);
        _mesh = new("skid marks", new Vertex[maxMarks * 4], [.. indices]);
        Get<ModelRenderer>()?.Model = Model.Of(_mesh);
    }

    /// <summary>Each slot has its quad, which is a point while it has nothing to show.</summary>
    private void Build()
    {
        var nothing = new Vertex { Position = _built[0].pos };
        for (var slot = 0; slot < _built.Length; slot++)
        {
            var quad = _vertices.AsSpan(slot * 4, 4);
            var section = _built[slot];
            var goesOn = slot < _builtMarks && section.lastIndex >= 0 && section.lastIndex >= _builtMarks - _built.Length;
            if (goesOn && _built[section.lastIndex % _built.Length] is var before && Vector3.Distance(before.pos, section.pos) < Jump)
            {
                (quad[0], quad[1]) = (Edge(before, 1), Edge(before, -1));
                (quad[2], quad[3]) = (Edge(section, 1), Edge(section, -1));
            }
            else
                quad.Fill(nothing);
        }
    }

    private static Vertex Edge(in MarkSection section, int side) =>
        new(section.pos + (section.side * side), section.normal, new(0, 0, 0, section.intensity));

    private void ShowBuilt()
    {
        _building = null;
        var shown = _mesh!.Vertices;
        _mesh.Change(_vertices);
        _vertices = shown;
    }
}
