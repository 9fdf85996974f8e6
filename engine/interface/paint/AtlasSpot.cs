namespace Quarnby.Engine;

/// <summary>Where a glyph or a picture lies in the atlas.</summary>
/// <param name="Uv">Lower left and upper right corner, 0 to 1.</param>
/// <param name="Size">In pixels; nothing for a glyph without ink.</param>
/// <param name="Offset">From the baseline point to the lower left corner.</param>
internal readonly record struct AtlasSpot(AtlasPage Page, Vector4 Uv, Vector2 Size, Vector2 Offset);
