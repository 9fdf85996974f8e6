namespace Quarnby.Engine;

/// <summary>One character of a label before it has a place.</summary>
internal struct Letter
{
    private const string NeverFirst = "!?,.)%…、。」』！？）：・ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ";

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

    /// <summary>Chinese and Japanese have no spaces, and may go on in the next line after nearly any character.</summary>
    public readonly bool IsIdeograph => Rune is >= 0x2E80 and <= 0x9FFF or >= 0xF900 and <= 0xFAFF;
    public readonly bool IsHiragana => Rune is >= 0x3041 and <= 0x309F;

    /// <summary>The word after it belongs to the same line, though a space lies between.</summary>
    public readonly bool IsHeldByNext => IsDigit || Rune == '«';

    /// <summary>Stands in the line of the word before it, though there is a space between: "Wood ×18", "Prêt ?".</summary>
    public readonly bool IsHeldByLast => Rune is ':' or ';' or '!' or '?' or '»' or '×';

    /// <summary>Never begins a line.</summary>
    public readonly bool IsClosing => Rune <= char.MaxValue && NeverFirst.Contains((char)Rune);

    /// <summary>Never ends a line.</summary>
    public readonly bool IsOpening => Rune is '(' or '「' or '『' or '（';
}
