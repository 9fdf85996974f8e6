using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>The one OpenGL context of the process. Only the thread that opened the window draws.</summary>
internal static class Gpu
{
    private static readonly string[] SoftwareDevices = ["llvmpipe", "softpipe", "SwiftShader", "Basic Render"];
    private static GL? s_gl;

    public static bool IsReady => s_gl is not null;

    /// <summary>Whether the processor draws, for want of a graphics card.</summary>
    public static bool IsSoftware { get; private set; }

    public static GL GL => s_gl ?? throw new InvalidOperationException("Nothing can be drawn before a window is open.");

    public static void Begin(GL gl)
    {
        s_gl = gl;
        var device = gl.GetStringS(StringName.Renderer);
        IsSoftware = Array.Exists(SoftwareDevices, name => device.Contains(name, StringComparison.OrdinalIgnoreCase));
        // Depth runs from 1 at the eye to 0 far away: floating-point numbers then separate distant surfaces as well as near ones.
        gl.ClipControl(ClipControlOrigin.LowerLeft, ClipControlDepth.ZeroToOne);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.ClearDepth(0);
        // While the test is on, nothing is seen of a draw.
        gl.Scissor(0, 0, 0, 0);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
    }

    /// <summary>The usual state for opaque things; passes that need another one put this back.</summary>
    public static void UseOpaqueState()
    {
        var gl = GL;
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Greater);
        gl.DepthMask(true);
        gl.Enable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
    }

    /// <summary>For passes over the whole picture and for the flat interface.</summary>
    public static void UseFlatState()
    {
        var gl = GL;
        gl.Disable(EnableCap.DepthTest);
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
    }
}
