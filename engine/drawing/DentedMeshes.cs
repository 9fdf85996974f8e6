namespace Quarnby.Engine;

/// <summary>
/// The shader of <see cref="MaterialKind.Body"/> can only move corners. Where a body has dents this gives it enough of them;
/// everywhere else, and on whole bodies, the triangles stay as few as they are.
/// </summary>
internal sealed class DentedMeshes
{
    /// <summary>Longest edge within a dent, for the levels of detail at which one sees it.</summary>
    private static readonly float[] Edges = [0.17f, 0.4f];

    private readonly (Mesh? From, int Version, Mesh? Fine)[] _levels = new (Mesh?, int, Mesh?)[Edges.Length];
    private Vector4[] _dents = [];

    /// <param name="dents">Centres, with the radius in w.</param>
    public Mesh Of(Mesh mesh, int level, ReadOnlySpan<Vector4> dents)
    {
        if (level >= Edges.Length)
            return mesh;
        if (!dents.SequenceEqual(_dents))
        {
            _dents = dents.ToArray();
            Array.Clear(_levels);
        }
        ref var known = ref _levels[level];
        if (known.From != mesh || known.Version != mesh.Version)
            known = (mesh, mesh.Version, Refine(mesh, Edges[level]));
        return known.Fine!;
    }

    private Mesh Refine(Mesh mesh, float edge) =>
        MeshEdits.Refine(mesh, (a, b) => Vector3.Distance(a, b) is var length && length > edge && IsNearDent((a + b) / 2, length / 2));

    private bool IsNearDent(Vector3 point, float within)
    {
        // The rim of a dent is nearly flat.
        foreach (var dent in _dents)
            if (Vector3.Distance(point, dent.AsVector3()) < (dent.W * 0.85f) + within)
                return true;
        return false;
    }
}
