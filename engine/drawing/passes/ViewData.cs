using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>What all shaders know of a view; shaders/view.glsl has the same fields in the same order.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct ViewData
{
    public Matrix4x4 ToScreen,
        ToNearShadow,
        ToFarShadow;

    /// <summary>Position; near plane.</summary>
    public Vector4 Eye;

    /// <summary>Direction to the sun; its height.</summary>
    public Vector4 Sun;

    /// <summary>Light; shadow strength.</summary>
    public Vector4 SunLight;

    /// <summary>Light from above; exposure.</summary>
    public Vector4 SkyAmbient;

    /// <summary>Light from below; haze a metre.</summary>
    public Vector4 GroundAmbient;

    /// <summary>Colour; curve to the zenith.</summary>
    public Vector4 Horizon;

    /// <summary>Colour; how much it is night.</summary>
    public Vector4 Zenith;

    /// <summary>Around the sun; share of mirrored light.</summary>
    public Vector4 Glow;

    /// <summary>Colour; how far the lamps are on.</summary>
    public Vector4 CloudLit;

    /// <summary>Colour; bloom.</summary>
    public Vector4 CloudShade;

    /// <summary>x, z; seconds; saturation.</summary>
    public Vector4 Wind;

    /// <summary>Colour; vignette.</summary>
    public Vector4 ShadowTint;
    public Vector4 HighlightTint;

    /// <summary>Corner x, z and 1 / size of the lamp map.</summary>
    public Vector4 LampArea;

    /// <summary>Size of the picture in pixels; one pixel.</summary>
    public Vector4 Picture;

    /// <summary>To the right and upper edge of the picture at one metre, and forward; layer of the wide shadow map; one of its pixels.</summary>
    public Vector4 Right,
        Up,
        Forward;

    /// <summary>Speed, spread and depth of the plants' swaying, as multiples of the usual; how many boxes press plants down.</summary>
    public Vector4 Gusts;

    /// <summary>Two for each box: its middle x and z, and its direction over half its length; height and slope of its underside, and length over width.</summary>
    public PressingBoxes Pressing;

    [InlineArray(2 * PressesPlants.Most)]
    public struct PressingBoxes
    {
        private Vector4 _first;
    }
}
