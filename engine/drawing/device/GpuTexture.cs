using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>A picture in the memory of the graphics device.</summary>
internal sealed unsafe class GpuTexture : IDisposable
{
    private readonly TextureKind _kind;

    public uint Id { get; private set; }
    public int Width { get; }
    public int Height { get; }

    private PixelFormat FormatOfBytes => _kind == TextureKind.Mask ? PixelFormat.Red : PixelFormat.Rgba;

    public GpuTexture(TextureKind kind, int width, int height, bool repeats = false, bool smooth = true, int levels = 1, int layers = 1)
    {
        (_kind, Width, Height) = (kind, width, height);
        var gl = Gpu.GL;
        gl.CreateTextures(layers > 1 ? TextureTarget.Texture2DArray : TextureTarget.Texture2D, 1, out uint id);
        Id = id;
        if (layers > 1)
            gl.TextureStorage3D(id, (uint)levels, FormatOf(kind), (uint)width, (uint)height, (uint)layers);
        else
            gl.TextureStorage2D(id, (uint)levels, FormatOf(kind), (uint)width, (uint)height);
        var wrap = (int)(repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TextureParameter(id, TextureParameterName.TextureWrapS, wrap);
        gl.TextureParameter(id, TextureParameterName.TextureWrapT, wrap);
        gl.TextureParameter(
            id,
            TextureParameterName.TextureMinFilter,
            (int)(
                levels > 1 ? GLEnum.LinearMipmapNearest
                : smooth ? GLEnum.Linear
                : GLEnum.Nearest
            )
        );
        gl.TextureParameter(id, TextureParameterName.TextureMagFilter, (int)(smooth ? GLEnum.Linear : GLEnum.Nearest));
        Clear();
        if (kind != TextureKind.Shadow)
            return;
        gl.TextureParameter(id, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        gl.TextureParameter(id, TextureParameterName.TextureCompareFunc, (int)GLEnum.Gequal);
    }

    /// <summary>All zeros, as it is when new: a graphics card would show whatever lay in its memory before.</summary>
    public void Clear()
    {
        var (format, type) = _kind switch
        {
            TextureKind.Depth or TextureKind.Shadow => (PixelFormat.DepthComponent, PixelType.Float),
            TextureKind.Light => (PixelFormat.Rgba, PixelType.Float),
            TextureKind.Float => (PixelFormat.Red, PixelType.Float),
            _ => (FormatOfBytes, PixelType.UnsignedByte),
        };
        Gpu.GL.ClearTexImage(Id, 0, format, type, null);
    }

    public void Write<T>(ReadOnlySpan<T> pixels)
        where T : unmanaged => Write(0, 0, Width, Height, pixels);

    /// <summary>Changes a part of the picture; the first row is the lowest.</summary>
    public void Write<T>(int x, int y, int width, int height, ReadOnlySpan<T> pixels)
        where T : unmanaged
    {
        fixed (T* from = pixels)
            Gpu.GL.TextureSubImage2D(Id, 0, x, y, (uint)width, (uint)height, FormatOfBytes, PixelType.UnsignedByte, from);
    }

    public void MakeLevels() => Gpu.GL.GenerateTextureMipmap(Id);

    public void Bind(int slot) => Gpu.GL.BindTextureUnit((uint)slot, Id);

    private static SizedInternalFormat FormatOf(TextureKind kind) =>
        kind switch
        {
            TextureKind.Color => SizedInternalFormat.Rgba8,
            TextureKind.Mask => SizedInternalFormat.R8,
            TextureKind.Light => SizedInternalFormat.Rgba16f,
            TextureKind.Float => SizedInternalFormat.R32f,
            _ => SizedInternalFormat.DepthComponent32f,
        };

    public void Dispose()
    {
        if (Id != 0)
            Gpu.GL.DeleteTexture(Id);
        Id = 0;
        GC.SuppressFinalize(this);
    }

    ~GpuTexture() => ForgottenMemory.Add($"a {_kind} texture of {Width} × {Height}");
}
