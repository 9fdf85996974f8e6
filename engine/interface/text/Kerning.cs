using HarfBuzzSharp;
using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>The distances that a font's designer gave to pairs of letters, such as "То", where the o moves below the T.</summary>
internal sealed class Kerning
{
    private const int UnitSize = 1000;

    /// <summary>Signs that the font would replace by others belong to programmers, not to prices.</summary>
    private static readonly Feature[] Features =
    [
        .. new[] { "calt", "liga", "clig" }.Select(static name => new Feature(Tag.Parse(name), 0)),
    ];

    private readonly Dictionary<(int, int), float> _pairs = [];
    private readonly HarfBuzzSharp.Font _font;
    private readonly HarfBuzzSharp.Buffer _buffer = new();

    public unsafe Kerning(SKTypeface typeface)
    {
        using var stream = typeface.OpenStream(out var index);
        using var data = SKData.Create(stream);
        // A copy of its own: the library reads it as long as the process lives.
        using var blob = new Blob(data.Data, (int)data.Size, MemoryMode.Duplicate);
        _font = new(new Face(blob, index));
        _font.SetScale(UnitSize, UnitSize);
    }

    /// <summary>Latin and Cyrillic letters, not digits: these stand in columns.</summary>
    public static bool Concerns(int rune) => rune is >= 'A' and < 0x0530 || rune is ',' or '.' or '-' or '"';

    public float Between(int left, int right)
    {
        if (_pairs.TryGetValue((left, right), out var distance))
            return distance;
        return _pairs[(left, right)] = (float)(Length(left, right) - Length(left) - Length(right)) / UnitSize;
    }

    private int Length(params ReadOnlySpan<int> runes)
    {
        _buffer.ClearContents();
        foreach (var rune in runes)
            _buffer.AddUtf16(char.ConvertFromUtf32(rune));
        _buffer.GuessSegmentProperties();
        _font.Shape(_buffer, Features);
        var length = 0;
        foreach (var glyph in _buffer.GetGlyphPositionSpan())
            length += glyph.XAdvance;
        return length;
    }
}
