using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>One rectangle for the shader interface.glsl, which reads this very layout.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Quad
{
    /// <summary>Lower left corner in pixels, then width and height before it is turned.</summary>
    public Vector4 Place;

    /// <summary>Where a pixel to the right and one up lead.</summary>
    public Vector4 Axes;

    /// <summary>Lower left and upper right corner in the atlas; without a picture from there, the part of the box that is drawn.</summary>
    public Vector4 Picture;

    /// <summary>Pixels, but for the share that is filled. A shadow has its way to the right in Border and up in Fill.</summary>
    public float Corners,
        Border,
        Blur,
        Fill;
    public uint Color,
        LowerColor,
        BorderColor,
        Flags;

    public static readonly Vector4 Upright = new(1, 0, 0, 1);

    public void SetFlags(QuadKind kind, AtlasPage page, int clip) => Flags = (uint)kind | ((uint)page << 4) | ((uint)clip << 8);
}
