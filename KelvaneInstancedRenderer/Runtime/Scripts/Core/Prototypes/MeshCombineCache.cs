/*
 * Merges several placed meshes into one and keeps the result under a key made from the source
 * meshes and their matrices. GetOrCombine builds on the first request and counts a reference on
 * every one; AddRef and Release find the same entry by the combined mesh. _cache and _meshToEntry
 * hold the same entries and must change together, or a mesh could be found by one and not the
 * other.
 */
namespace Quarnby;

/// <summary>Puts meshes together into one, and shares the result among all who ask for the same meshes at the same places.</summary>
public sealed class MeshCombineCache
{
    private readonly Dictionary<long, Entry> _cache = [];
    private readonly Dictionary<Mesh, Entry> _meshToEntry = [];

    private sealed class Entry(Mesh mesh, long key)
    {
        public readonly Mesh mesh = mesh;
        public readonly long key = key;
        public int refCount;
    }

    public int Count => _cache.Count;

    /// <summary>Takes a reference, which <see cref="Release"/> gives back.</summary>
    public Mesh GetOrCombine(ReadOnlySpan<Mesh> meshes, ReadOnlySpan<Matrix4x4> localMatrices, string? debugName = null)
    {
        var key = ComputeKey(meshes, localMatrices);
        if (!_cache.TryGetValue(key, out var entry))
        {
            // Built before either dictionary is touched, so a failure leaves no entry behind. The
            // name isn't part of the key: later callers get the mesh under its first name.
            entry = new(CombineMeshesCore(meshes, localMatrices, debugName ?? $"Kelvane_Combined_{key:X16}"), key);
            _cache[key] = _meshToEntry[entry.mesh] = entry;
        }
        entry.refCount++;
        return entry.mesh;
    }

    public void AddRef(Mesh? mesh) => EntryOf(mesh)?.refCount += 1;

    /// <summary>True when that was the last reference.</summary>
    public bool Release(Mesh? mesh)
    {
        // A mesh that isn't in the cache answers false and changes nothing. After the last release
        // the same request builds a new mesh.
        if (EntryOf(mesh) is not { } entry || --entry.refCount > 0)
            return false;
        _cache.Remove(entry.key);
        _meshToEntry.Remove(entry.mesh);
        return true;
    }

    public bool Owns(Mesh? mesh) => EntryOf(mesh) is not null;

    public bool IsCombinedMesh(Mesh? mesh) => Owns(mesh);

    public IEnumerable<(Mesh mesh, int refCount)> GetEntries() => _cache.Values.Select(static entry => (entry.mesh, entry.refCount));

    /// <summary>
    /// Drops the entries whatever their counts; releasing one of their meshes afterwards answers
    /// false.
    /// </summary>
    public void Clear()
    {
        _cache.Clear();
        _meshToEntry.Clear();
    }

    /// <summary>
    /// Needs a matrix for each mesh. Meshes count by identity, so changing a mesh's vertices
    /// doesn't change the key. The fourth column is left out because it is 0, 0, 0, 1 in any affine
    /// matrix; the translation sits in the fourth row and is included.
    /// </summary>
    public static long ComputeKey(ReadOnlySpan<Mesh> meshes, ReadOnlySpan<Matrix4x4> matrices)
    {
        var key = new Hash64();
        for (var i = 0; i < meshes.Length; i++)
        {
            key.Add(KelvaneHelpers.IdentityHash(meshes[i]));
            for (var column = 0; column < 3; column++)
            for (var row = 0; row < 4; row++)
                key.Add(matrices[i][row, column]);
        }
        return key.ToHashCode();
    }

    /// <summary>Every part of every mesh stays a part of its own, in order.</summary>
    public static Mesh CombineMeshesCore(ReadOnlySpan<Mesh> meshes, ReadOnlySpan<Matrix4x4> localMatrices, string name)
    {
        var vertices = new List<Vertex>();
        var indices = new List<int>();
        var parts = new List<MeshPart>();
        for (var i = 0; i < meshes.Length; i++)
        {
            var (mesh, firstVertex) = (meshes[i], vertices.Count);
            AddVertices(vertices, mesh, localMatrices[i]);
            // A mirror turns every triangle's back to the front.
            var (second, third) = localMatrices[i].GetDeterminant() < 0 ? (2, 1) : (1, 2);
            foreach (var (first, count) in mesh.Parts)
            {
                parts.Add(new(indices.Count, count));
                for (var corner = first; corner < first + count; corner += 3)
                {
                    // Indices count from the start of the merged vertex list: after a first mesh
                    // of 24 vertices, index 5 of the second becomes 29.
                    indices.Add(firstVertex + mesh.Indices[corner]);
                    indices.Add(firstVertex + mesh.Indices[corner + second]);
                    indices.Add(firstVertex + mesh.Indices[corner + third]);
                }
            }
        }
        return new(name, [.. vertices], [.. indices]) { Parts = [.. parts] };
    }

    private static void AddVertices(List<Vertex> into, Mesh mesh, in Matrix4x4 matrix)
    {
        // The inverse transpose keeps normals upright on their surface under uneven scale: scaling
        // x by 2 turns (1, 1, 0) into (0.5, 1, 0) before it is normalised. A matrix without an
        // inverse leaves them unturned, and a zero normal stays zero, since normalising it would
        // give NaN.
        var forNormals = Matrix4x4.Invert(matrix, out var inverse) ? Matrix4x4.Transpose(inverse) : Matrix4x4.Identity;
        foreach (var vertex in mesh.Vertices)
        {
            var normal = Vector3.TransformNormal(vertex.Normal, forNormals);
            into.Add(
                vertex with
                {
                    Position = Vector3.Transform(vertex.Position, matrix),
                    Normal = normal == default ? normal : Vector3.Normalize(normal),
                }
            );
        }
    }

    private Entry? EntryOf(Mesh? mesh) => mesh is null ? null : _meshToEntry.GetValueOrDefault(mesh);
}
