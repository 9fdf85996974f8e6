namespace Quarnby.Engine;

internal enum QuadKind : byte
{
    /// <summary>A piece of the atlas as it is, in one colour.</summary>
    Glyph,

    /// <summary>A box with round corners, a border and perhaps a picture.</summary>
    Shape,
    Shadow,
    Ring,
    Sector,
}
