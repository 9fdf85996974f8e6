using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>The letters of one weight: which there are and how wide they are, in shares of the font size.</summary>
internal sealed class FontFace
{
    private const int UnitSize = 1000;
    private static int s_count;

    private readonly Dictionary<int, ushort> _glyphs = [];
    private readonly Dictionary<ushort, float> _advances = [];
    private readonly SKFont _unitFont;

    private Kerning? _kerning;

    public SKTypeface Typeface { get; }
    public bool Thickens { get; }
    public int Number { get; } = ++s_count;

    public float Ascent { get; }
    public float Descent { get; }

    public FontFace(SKTypeface typeface, bool thickens)
    {
        (Typeface, Thickens) = (typeface, thickens);
        _unitFont = new SKFont(typeface, UnitSize)
        {
            LinearMetrics = true,
            Hinting = SKFontHinting.None,
            Subpixel = true,
        };
        var metrics = _unitFont.Metrics;
        (Ascent, Descent) = (-metrics.Ascent / UnitSize, metrics.Descent / UnitSize);
    }

    /// <summary>0 when the face lacks the character.</summary>
    public ushort GlyphOf(int rune)
    {
        if (_glyphs.TryGetValue(rune, out var glyph))
            return glyph;
        return _glyphs[rune] = _unitFont.GetGlyph(rune);
    }

    public float AdvanceOf(ushort glyph)
    {
        if (_advances.TryGetValue(glyph, out var advance))
            return advance;
        return _advances[glyph] = _unitFont.GetGlyphWidths([glyph])[0] / UnitSize;
    }

    /// <summary>How much closer (below 0) or farther two letters stand than others do.</summary>
    public float KerningOf(int left, int right) =>
        Kerning.Concerns(left) && Kerning.Concerns(right) ? (_kerning ??= new(Typeface)).Between(left, right) : 0;
}
