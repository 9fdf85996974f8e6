using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>
/// Brings the drawn scene to the screen: occlusion at half size, bloom at a quarter, then one pass for all the rest. That one has
/// the scene's size, too, and what is smaller than the screen is enlarged when it is finished: a software renderer pays by the pixel.
/// What is larger is shrunk, which smooths lines thinner than a pixel.
/// </summary>
internal sealed class FinishPass
{
    /// <summary>Metres from the last sharp thing to the full blur, and the height of a picture whose blur is one step wide.</summary>
    private const float SoftRamp = 6,
        SoftHeight = 900;

    private readonly GpuProgram _occlusion = new("occlusion"),
        _square = new("blur", "SQUARE"),
        _glowing = new("blur", "GLOWING"),
        _line = new("blur"),
        _soften = new("soft");
    private readonly GpuProgram _finish = new("finish"),
        _plain = new("finish", "PLAIN"),
        _softFinish = new("finish", "SOFT"),
        _enlarge = new("enlarge");

    // Seldom used, so not made at the start.
    private readonly Lazy<GpuProgram> _blocky = new(static () => new("finish", "BLOCKY"));
    private readonly Lazy<GpuProgram> _plainBlocky = new(static () => new("finish", "PLAIN", "BLOCKY"));
    private readonly Lazy<GpuProgram> _fog = new(static () => new("fog"));
    private readonly Lazy<GpuProgram> _average = new(static () => new("enlarge", "AVERAGE"));

    public void DrawOcclusion(SceneTargets targets, FootprintPass footprints)
    {
        Gpu.UseFlatState();
        targets.Scene.Depth!.Bind(0);
        Cover(_occlusion, targets.RawOcclusion);
        footprints.Draw();
        targets.RawOcclusion.Color!.Bind(0);
        _square.Set("pixel", PixelOf(targets.RawOcclusion));
        Cover(_square, targets.Occlusion);
    }

    /// <param name="scale">Of the scene, against what it is shown in: with more points, as many of them are a narrower glow.</param>
    public void DrawBloom(SceneTargets targets, float scale)
    {
        var step = Math.Max(1, scale);
        Gpu.UseFlatState();
        targets.Scene.Color!.Bind(0);
        _glowing.Set("pixel", PixelOf(targets.Scene));
        Cover(_glowing, targets.Bloom);
        for (var round = 0; round < 2; round++)
        {
            Blur(targets.Bloom, targets.BloomAside, new Vector2((1 + round) * step, 0));
            Blur(targets.BloomAside, targets.Bloom, new Vector2(0, (1 + round) * step));
        }
    }

    /// <summary>What lies beyond so many metres, blurred at half size.</summary>
    public void DrawSoft(SceneTargets targets, float sharpUntil)
    {
        Gpu.UseFlatState();
        targets.Scene.Color!.Bind(0);
        Cover(Focused(_soften, targets, sharpUntil), targets.Soft);
        var width = targets.Height / SoftHeight;
        Blur(targets.Soft, targets.SoftAside, new Vector2(width, 0));
        Blur(targets.SoftAside, targets.Soft, new Vector2(0, width));
    }

    private static GpuProgram Focused(GpuProgram program, SceneTargets targets, float sharpUntil)
    {
        targets.Scene.Depth!.Bind(4);
        program.Set("focus", new Vector2(sharpUntil, sharpUntil + SoftRamp));
        return program;
    }

    public void Blur(GpuTarget from, GpuTarget to, Vector2 way)
    {
        from.Color!.Bind(0);
        _line.Set("pixel", PixelOf(from) * way);
        Cover(_line, to);
    }

    /// <summary>Lays a picture over whatever is bound, as a whole or shining through.</summary>
    public void Cover(GpuTarget picture, float share)
    {
        var gl = Gpu.GL;
        Gpu.UseFlatState();
        gl.Enable(EnableCap.Blend);
        gl.BlendColor(0, 0, 0, share);
        gl.BlendFunc(BlendingFactor.ConstantAlpha, BlendingFactor.OneMinusConstantAlpha);
        picture.Color!.Bind(0);
        _line.Set("pixel", Vector2.Zero);
        Cover(_line, null);
        gl.Disable(EnableCap.Blend);
    }

    /// <summary>Into a target, or the window, of this size.</summary>
    public void DrawFinal(SceneTargets targets, bool plain, float sharpUntil, GpuTarget? target, int width, int height)
    {
        var isResized = targets.Width != width && !plain && !GraphicsSettings.BlockyUpscaling;
        if (isResized)
            targets.Finished.Bind();
        else
            GpuTarget.Bind(target, width, height);
        Gpu.UseFlatState();
        targets.Scene.Color!.Bind(0);
        targets.Occlusion.Color!.Bind(1);
        targets.Bloom.Color!.Bind(2);
        if (sharpUntil > 0)
            targets.Soft.Color!.Bind(3);
        Cover(sharpUntil > 0 ? Focused(_softFinish, targets, sharpUntil) : FinalProgram(plain), null);
        if (isResized)
        {
            GpuTarget.Bind(target, width, height);
            targets.Finished.Color!.Bind(0);
            Cover(targets.Width > width ? Average(width, height) : _enlarge, null);
        }
        if (GraphicsSettings.Fog && GraphicsSettings.LinearFog is { } fog)
            DrawFog(targets, fog);
    }

    private GpuProgram Average(int width, int height)
    {
        _average.Value.Set("pixel", new Vector2(1f / width, 1f / height));
        return _average.Value;
    }

    private GpuProgram FinalProgram(bool plain)
    {
        if (GraphicsSettings.BlockyUpscaling)
            return plain ? _plainBlocky.Value : _blocky.Value;
        return plain ? _plain : _finish;
    }

    private void DrawFog(SceneTargets targets, LinearFog fog)
    {
        targets.Scene.Depth!.Bind(0);
        _fog.Value.Set("reach", new Vector2(fog.Start, fog.End));
        _fog.Value.Set("color", new Vector4(fog.Color.R, fog.Color.G, fog.Color.B, 1));
        Gpu.GL.Enable(EnableCap.Blend);
        Gpu.GL.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.One);
        Cover(_fog.Value, null);
        Gpu.GL.Disable(EnableCap.Blend);
    }

    private void Cover(GpuProgram program, GpuTarget? target)
    {
        target?.Bind();
        program.Use();
        DrawCover();
    }

    /// <summary>One triangle over the whole picture.</summary>
    public void DrawCover()
    {
        VertexLayout.Empty.Use();
        Gpu.GL.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    private static Vector2 PixelOf(GpuTarget target) => new(1f / target.Width, 1f / target.Height);
}
