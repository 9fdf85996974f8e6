namespace Quarnby.Engine;

/// <summary>
/// A letter where it is drawn: its baseline point from the label's lower left corner, in units. With a bar length it is a
/// line that strikes letters out, or the ground behind them.
/// </summary>
internal readonly record struct PlacedGlyph(
    FontFace Face,
    ushort Glyph,
    float X,
    float Y,
    float Size,
    uint Color,
    float Bar = 0,
    bool IsGround = false
);
