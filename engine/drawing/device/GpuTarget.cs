using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>Something to draw into: a colour picture, a depth picture or both.</summary>
internal sealed class GpuTarget : IDisposable
{
    private uint _id;

    public GpuTexture? Color { get; }
    public GpuTexture? Depth { get; }
    public int Width { get; }
    public int Height { get; }

    public GpuTarget(GpuTexture? color, GpuTexture? depth = null)
    {
        (Color, Depth) = (color, depth);
        (Width, Height) = (color?.Width ?? depth!.Width, color?.Height ?? depth!.Height);
        var gl = Gpu.GL;
        gl.CreateFramebuffers(1, out _id);
        if (color is not null)
            gl.NamedFramebufferTexture(_id, FramebufferAttachment.ColorAttachment0, color.Id, 0);
        else
            gl.NamedFramebufferDrawBuffer(_id, ColorBuffer.None);
        if (depth is not null)
            gl.NamedFramebufferTexture(_id, FramebufferAttachment.DepthAttachment, depth.Id, 0);
    }

    /// <summary>One layer of a depth picture that others use as well.</summary>
    public static GpuTarget LayerOf(GpuTexture depth, int layer)
    {
        var target = new GpuTarget(null, depth);
        Gpu.GL.NamedFramebufferTextureLayer(target._id, FramebufferAttachment.DepthAttachment, depth.Id, 0, layer);
        return target;
    }

    public void Bind()
    {
        Gpu.GL.BindFramebuffer(FramebufferTarget.Framebuffer, _id);
        Gpu.GL.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    /// <summary>Without a target, the window of this size.</summary>
    public static void Bind(GpuTarget? target, int width, int height)
    {
        if (target is not null)
        {
            target.Bind();
            return;
        }
        Gpu.GL.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Gpu.GL.Viewport(0, 0, (uint)width, (uint)height);
    }

    public PixelRead Read()
    {
        Gpu.GL.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _id);
        return new(Width, Height);
    }

    /// <summary>Gives back the target and its pictures.</summary>
    public void Dispose()
    {
        Color?.Dispose();
        Depth?.Dispose();
        if (_id != 0)
            Gpu.GL.DeleteFramebuffer(_id);
        _id = 0;
    }
}
