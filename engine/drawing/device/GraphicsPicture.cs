namespace Quarnby.Engine;

/// <summary>A picture for materials and kernels. It comes into the memory of the graphics device with its first use.</summary>
public sealed class GraphicsPicture : IDisposable
{
    private readonly TextureKind _kind;
    private readonly uint[]? _pixels;
    private GpuTexture? _texture;

    public int Width { get; }
    public int Height { get; }
    public string Name { get; }

    /// <summary>Of all pictures that were used and not given back.</summary>
    public static long BytesInUse { get; private set; }

    internal GpuTexture Texture => _texture ??= Send();

    private long Bytes => (long)Width * Height * 4;

    /// <summary>Colours as <see cref="Color.Packed"/> gives them, the lowest row first.</summary>
    public GraphicsPicture(int width, int height, uint[] pixels, string name)
        : this(TextureKind.Color, width, height, name)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(pixels.Length, width * height);
        _pixels = pixels;
    }

    /// <summary>A picture that belongs to a pass; whoever made it gives it back.</summary>
    internal GraphicsPicture(GpuTexture texture, string name)
        : this(TextureKind.Depth, texture.Width, texture.Height, name) => _texture = texture;

    private GraphicsPicture(TextureKind kind, int width, int height, string name)
    {
        _kind = kind;
        (Width, Height, Name) = (width, height, name);
    }

    /// <summary>One float a pixel, for a kernel to write and others to read.</summary>
    public static GraphicsPicture OfFloats(int width, int height, string name) => new(TextureKind.Float, width, height, name);

    /// <summary>Gives back the memory of the graphics device; a further use would take it again.</summary>
    public void Dispose()
    {
        if (_texture is null || _kind == TextureKind.Depth)
            return;
        BytesInUse -= Bytes;
        if (GraphicsSettings.CanDraw)
            _texture.Dispose();
        _texture = null;
    }

    public override string ToString() => Name;

    private GpuTexture Send()
    {
        var texture = new GpuTexture(_kind, Width, Height, smooth: _pixels is not null);
        if (_pixels is not null)
            texture.Write<uint>(_pixels);
        BytesInUse += Bytes;
        return texture;
    }
}
