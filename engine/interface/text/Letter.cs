namespace Quarnby.Engine;

/// <summary>One character of a label before it has a place.</summary>
internal struct Letter
{
    public int Rune;

    /// <summary>Its place in the text.</summary>
    public int At;
    public ushort Glyph;
    public FontFace Face;

    /// <summary>As a share of the label's font size, for a text may shrink.</summary>
    public float Size;
    public float Advance;

    /// <summary>0: the label's own colour.</summary>
    public uint Color;
    public bool IsStruck;

    public readonly bool IsSpace => Rune is ' ' or '\t';
    public readonly bool IsLineEnd => Rune == '\n';
    public readonly bool IsDigit => Rune is >= '0' and <= '9';
    public readonly bool IsAlphabetic => Rune <= char.MaxValue && char.IsLetter((char)Rune);
    public readonly bool IsArabic => Rune is >= 0x0600 and <= 0x06FF or >= 0xFB50 and <= 0xFDFF or >= 0xFE70 and <= 0xFEFC;

    /// <summary>Chinese, Japanese and Korean may go on in the next line after any character.</summary>
    public readonly bool IsIdeograph => Rune is >= 0x2E80 and <= 0x9FFF or >= 0xAC00 and <= 0xD7A3 or >= 0xF900 and <= 0xFAFF;

    /// <summary>The word after it belongs to the same line, though a space lies between.</summary>
    public readonly bool IsHeldByNext => IsDigit || Rune == '«';

    /// <summary>Stands in the line of the word before it, though French sets a space between.</summary>
    public readonly bool IsHeldByLast => Rune is ':' or ';' or '!' or '?' or '»';

    /// <summary>Never begins a line.</summary>
    public readonly bool IsClosing =>
        Rune is 0x3001 or 0x3002 or 0x300D or 0x300F or 0x30FC or '!' or '?' or ',' or '.' or ')' or 0xFF01 or 0xFF1F or 0xFF09;
}
