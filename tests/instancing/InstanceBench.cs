/*
 * Sets up a KelvaneRenderer for tests and makes the meshes, signatures, prototypes and chunks that
 * they need. The constructor builds the config and registers it as a resource, and the first
 * access to Renderer may then start the renderer, so settings for its start belong in the
 * configure callback.
 */
namespace Quarnby.Tests;

/// <summary>The instanced renderer in an empty scene, with the least room that it takes, so that everything has to grow.</summary>
public sealed class InstanceBench : IDisposable
{
    public static readonly Bounds Everywhere = Bounds.Around(default, new(1000));

    private readonly GameWindow? _window;

    public Run Run { get; }
    public KelvaneInstancedRendererConfig Config { get; }
    public KelvaneRenderer Renderer => KelvaneRenderer.Instance!;

    /// <summary>With a device the kernels run, and the buffers can be read back.</summary>
    public InstanceBench(Action<KelvaneInstancedRendererConfig>? configure = null, bool withDevice = false)
    {
        // Opened before the run and closed after it, so the device outlives whatever the scene
        // holds on it.
        _window = withDevice ? Offscreen.Open(16, 16) : null;
        Run = new(only: typeof(KelvaneRenderer).Assembly);
        Config = new()
        {
            cullingShader = KelvanePrograms.Culling,
            uploadShader = KelvanePrograms.Upload,
            TextureGrassShader = KelvanePrograms.TextureGrass,
            initialChunkCount = 1,
            initialPoolCapacity = 1,
            maxPoolRefsPerChunk = 8,
            enablePerInstanceColor = true,
        };
        // Runs after the defaults, so a caller can override them.
        configure?.Invoke(Config);
        Resources.Add(KelvaneInstancedRendererConfig.ResourceName, () => Config);
    }

    /// <summary>A triangle that stands on the origin.</summary>
    public static Mesh Spike(float height = 2) => new("spike", [Corner(-1, 0), Corner(0, height), Corner(1, 0)], [0, 1, 2]);

    public static RenderSignature NewSignature() =>
        new()
        {
            asset = new() { mesh = Spike(), materials = [Material.Standard] },
        };

    /// <summary>
    /// The instances stand one unit apart: a count of 3 gives x = 0, 1 and 2. A count of 0 gives an
    /// empty row, with which NewChunk makes an empty chunk.
    /// </summary>
    public static InstanceData[] Row(int count, int prototype) =>
        [.. Enumerable.Range(0, count).Select(i => new InstanceData(new(i, 0, 0), Quaternion.Identity, Vector3.One, prototype))];

    public int NewPrototype() => Renderer.RegisterRenderSignature(NewSignature());

    public int NewChunk(int instances, int prototype)
    {
        var chunk = Renderer.AllocateChunk();
        Renderer.WriteChunk(chunk, Row(instances, prototype), Everywhere, 500);
        return chunk;
    }

    public void Dispose()
    {
        // The window has to close even if ending the run throws.
        try
        {
            Run.Dispose();
        }
        finally
        {
            _window?.Dispose();
        }
    }

    private static Vertex Corner(float x, float y) => new(new(x, y, 0), -Vector3.UnitZ, Color.White);
}
