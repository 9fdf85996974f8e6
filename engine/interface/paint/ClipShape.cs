using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>A shape outside of which nothing is drawn, for the shader interface.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct ClipShape
{
    /// <summary>From pixels to the shape's own space, whose origin is its centre.</summary>
    public Vector4 Turn;
    public Vector2 Offset;
    public Vector2 HalfSize;
    public Vector4 Picture;
    public float Corners;

    /// <summary>The clip around this one; 0 is none.</summary>
    public float Outer;
    public float Page;
    public float Unused;
}
