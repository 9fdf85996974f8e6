namespace Quarnby;

// Bending. Each vehicle bends copies of its own, which it makes when they are first needed: models take long to come.
public sealed partial class Veltra_Damage
{
    private Mesh?[] _ownMeshes = [];
    private Veltra_Octree?[] _octrees = [];
    private Routine? _pass;

    /// <summary>One for each of <see cref="meshFilters"/>; empty before the first hit.</summary>
    public OriginalMeshVerts[] originalMeshData { get; private set; } = [];
    public OriginalMeshVerts[] damagedMeshData { get; private set; } = [];

    public Vector3 NearestVertexWithOctree(int meshIndex, Vector3 localPoint)
    {
        if (_octrees.ElementAtOrDefault(meshIndex) is { } octree)
            return octree.FindNearestVertex(localPoint);
        Log.Warning("Invalid Octree or mesh index.");
        return Vector3.Zero;
    }

    private void CheckMeshData()
    {
        if (originalMeshData.Length == meshFilters.Length)
            return;
        originalMeshData = Array.ConvertAll(
            meshFilters,
            static r => new OriginalMeshVerts(Array.ConvertAll(r.Live?.Model?.Levels[0].Vertices ?? [], static v => v.Position))
        );
        damagedMeshData = CopyOf(originalMeshData);
        _ownMeshes = new Mesh?[meshFilters.Length];
        _octrees = new Veltra_Octree?[meshFilters.Length];
    }

    private static OriginalMeshVerts[] CopyOf(OriginalMeshVerts[] meshes) =>
        Array.ConvertAll(meshes, static m => new OriginalMeshVerts([.. m.meshVerts]));

    private void DamageMesh(Veltra_CarController car, float impulse)
    {
        CheckMeshData();
        var push = -Maths.DirectionOf(car.Node.ToLocal(contactPoint.Point)) * (impulse * deformationMultiplier / 10);
        for (var i = 0; i < meshFilters.Length; i++)
        {
            if (meshFilters[i] is not { IsDestroyed: false, Node.IsActiveInTree: true, Model: { } model } renderer)
                continue;
            _octrees[i] ??= OctreeOf(model.Levels[0]);
            var point = renderer.Node.ToLocal(contactPoint.Point);
            if (Vector3.Distance(NearestVertexWithOctree(i, point), point) <= deformationRadius)
                Bend(damagedMeshData[i].meshVerts, originalMeshData[i].meshVerts, point, push);
        }
    }

    private static Veltra_Octree OctreeOf(Mesh mesh)
    {
        var octree = new Veltra_Octree(mesh.Bounds);
        foreach (var vertex in mesh.Vertices)
            octree.Insert(vertex.Position);
        return octree;
    }

    private void Bend(Vector3[] vertices, Vector3[] original, Vector3 point, Vector3 push)
    {
        for (var i = 0; i < vertices.Length; i++)
        {
            var distance = Vector3.Distance(vertices[i], point);
            if (distance >= deformationRadius)
                continue;
            vertices[i] += push * (1 - (distance / deformationRadius));
            if (maximumDamage > 0)
                vertices[i] = Maths.MoveTowards(original[i], vertices[i], maximumDamage);
        }
    }

    /// <summary>A pass writes all there is to show, so it takes over from one that still runs.</summary>
    private void WriteMeshes(bool inBackground)
    {
        _pass?.Stop();
        if (inBackground)
        {
            _pass = Run(WriteInBackground());
            return;
        }
        for (var i = 0; i < damagedMeshData.Length; i++)
            if (OwnMesh(i) is { } mesh)
                mesh.Change(Moved(mesh.Vertices, mesh.Indices, damagedMeshData[i].meshVerts));
    }

    private IEnumerator<Wait> WriteInBackground()
    {
        for (var i = 0; i < damagedMeshData.Length; i++)
        {
            if (OwnMesh(i) is not { } mesh)
                continue;
            // A hit may bend the vertices further while the worker reads them.
            var (vertices, places) = (mesh.Vertices, damagedMeshData[i].meshVerts.ToArray());
            var moving = Task.Run(() => Moved(vertices, mesh.Indices, places));
            yield return Wait.For(moving);
            mesh.Change(moving.Result);
        }
    }

    /// <summary>None for a mesh that was never bent: it stays the one that all vehicles share.</summary>
    private Mesh? OwnMesh(int index)
    {
        if (meshFilters[index] is not { IsDestroyed: false, Model: { } model } renderer)
            return null;
        if (_ownMeshes[index] is null && !damagedMeshData[index].meshVerts.SequenceEqual(originalMeshData[index].meshVerts))
            renderer.Model = Model.Of(_ownMeshes[index] = new(model.Name, model.Levels[0].Vertices, model.Levels[0].Indices));
        return _ownMeshes[index];
    }

    private Vertex[] Moved(Vertex[] vertices, int[] indices, Vector3[] places)
    {
        var moved = vertices.ToArray();
        for (var i = 0; i < moved.Length; i++)
            moved[i].Position = places[i];
        if (recalculateNormals)
            MeshEdits.RenewNormals(moved, indices);
        return moved;
    }
}
