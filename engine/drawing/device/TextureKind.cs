namespace Quarnby.Engine;

internal enum TextureKind
{
    /// <summary>Four bytes a pixel: red, green, blue, alpha.</summary>
    Color,

    /// <summary>One byte, for masks and glyphs.</summary>
    Mask,

    /// <summary>Four half-size floating-point numbers.</summary>
    Light,

    /// <summary>One full-size floating-point number.</summary>
    Float,
    Depth,

    /// <summary>Depth that compares as it is read.</summary>
    Shadow,
}
