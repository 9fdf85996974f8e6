/*
 * Hands out the glyphs of one font family, weight by weight. A weight's typeface is loaded on
 * first request and its face kept, so later lookups reuse the glyphs and widths that the face
 * remembers.
 */
using System.Diagnostics.CodeAnalysis;
using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>A family of letters in its weights.</summary>
public sealed class Font
{
    private readonly Func<FontWeight, SKTypeface?> _load;
    private readonly Dictionary<FontWeight, FontFace> _faces = [];

    internal string Name { get; set; }

    internal Font(string name, Func<FontWeight, SKTypeface?> load) => (Name, _load) = (name, load);

    internal static Font Of(string name, SKTypeface face) => new(name, _ => face);

    internal FontFace Face(FontWeight weight)
    {
        if (_faces.TryGetValue(weight, out var face))
            return face;
        // A loader that has nothing still yields a face, one without glyphs, so the search moves
        // on to other fonts.
        var typeface = _load(weight) ?? SKTypeface.Empty;
        // A font without bold letters of its own gets thicker ones.
        var thickens = weight >= FontWeight.SemiBold && typeface.FontWeight < (int)FontWeight.SemiBold;
        return _faces[weight] = new(typeface, thickens);
    }

    /// <summary>
    /// On failure the face is set too, but glyph is 0.
    /// </summary>
    internal bool TryFind(FontWeight weight, int rune, [NotNullWhen(true)] out FontFace? face, out ushort glyph)
    {
        face = Face(weight);
        glyph = face.GlyphOf(rune);
        return glyph != 0;
    }

    public override string ToString() => Name;
}
