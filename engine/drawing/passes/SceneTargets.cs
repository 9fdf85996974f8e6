namespace Quarnby.Engine;

/// <summary>The pictures that a view of one size is drawn in.</summary>
internal sealed class SceneTargets : IDisposable
{
    private GpuTarget? _soft,
        _softAside,
        _finished;

    public GpuTarget Scene { get; }
    public GraphicsPicture Depth { get; }
    public GpuTarget RawOcclusion { get; }
    public GpuTarget Occlusion { get; }
    public GpuTarget Bloom { get; }
    public GpuTarget BloomAside { get; }

    /// <summary>The scene out of focus. Few views need it.</summary>
    public GpuTarget Soft => _soft ??= Make(TextureKind.Color, 2);
    public GpuTarget SoftAside => _softAside ??= Make(TextureKind.Color, 2);

    /// <summary>What is then enlarged.</summary>
    public GpuTarget Finished => _finished ??= Make(TextureKind.Color, 1);
    public int Width => Scene.Width;
    public int Height => Scene.Height;
    public long LastFrame { get; set; }

    public SceneTargets(int width, int height)
    {
        Scene = new(new GpuTexture(TextureKind.Color, width, height), new GpuTexture(TextureKind.Depth, width, height, smooth: false));
        Depth = new(Scene.Depth!, "scene depth");
        RawOcclusion = Make(TextureKind.Mask, 2);
        Occlusion = Make(TextureKind.Mask, 2);
        Bloom = Make(TextureKind.Color, 4);
        BloomAside = Make(TextureKind.Color, 4);
    }

    public void Dispose()
    {
        Scene.Dispose();
        RawOcclusion.Dispose();
        Occlusion.Dispose();
        Bloom.Dispose();
        BloomAside.Dispose();
        _soft?.Dispose();
        _softAside?.Dispose();
        _finished?.Dispose();
    }

    private GpuTarget Make(TextureKind kind, int part) => new(new GpuTexture(kind, Math.Max(1, Width / part), Math.Max(1, Height / part)));
}
