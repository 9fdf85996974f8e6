namespace Quarnby.Engine;

/// <summary>A mesh in the memory of the graphics device.</summary>
internal sealed class SentMesh : IDisposable
{
    /// <summary>What the game has dropped goes at once, however long the device keeps it.</summary>
    private readonly WeakReference<Mesh> _mesh;

    public GpuBuffer Vertices { get; } = new();
    public GpuBuffer Indices { get; } = new();
    public GpuBuffer? Skin { get; }
    public int Version { get; private set; } = -1;
    public int LastFrame { get; set; }

    public SentMesh(Mesh mesh)
    {
        _mesh = new(mesh);
        if (mesh.Skin is { } skin)
            Skin = GpuBuffer.Of<SkinWeight>(skin);
        Update(mesh);
    }

    public void Update(Mesh mesh)
    {
        Vertices.Replace<Vertex>(mesh.Vertices);
        Indices.Replace<int>(mesh.Indices);
        Version = mesh.Version;
    }

    public void Dispose()
    {
        Vertices.Dispose();
        Indices.Dispose();
        Skin?.Dispose();
        if (_mesh.TryGetTarget(out var mesh))
            mesh.Sent = null;
    }
}
