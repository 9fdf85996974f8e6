namespace Quarnby.Engine;

/// <summary>How much work a pixel of a quad is. Most of a screen is cheap, and only edges and pictures need the whole shader.</summary>
internal enum QuadClass : byte
{
    /// <summary>One colour, or a run between two.</summary>
    Flat,
    Glyph,

    /// <summary>Edges, corners and shadows without a picture or a mask.</summary>
    Box,

    /// <summary>A ring without a mask: mostly empty, so that a large one would waste the whole shader.</summary>
    Ring,
    Rich,
}
