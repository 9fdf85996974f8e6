namespace Quarnby.Engine;

// What is left of a line that is too long.
public sealed partial class Label
{
    private Letter Ellipsis(TextLine line)
    {
        var like = line.End > line.Start ? _letters[line.Start] : new Letter { Size = 1 };
        Fonts.Find(Font, Weight, '…', out var face, out var glyph);
        return like with { Rune = '…', Face = face, Glyph = glyph, Advance = face.AdvanceOf(glyph) * like.Size, IsStruck = false };
    }

    /// <summary>
    /// The letters up to <c>End</c> stand before the dots. Words that are read against the line come turned round, with their beginning
    /// last: where those are cut, it stands behind the dots as the <c>Tail</c>.
    /// </summary>
    private (int End, (int Start, int End) Tail, float Width) Cut(TextLine line, float room, float size)
    {
        var (end, width) = (line.Start, 0f);
        while (end < line.End && width + (_letters[end].Advance * size) <= room)
            width += _letters[end++].Advance * size;
        if (TurnedRunAround(end, line) is not { } run)
        {
            // No gap before the dots.
            while (end > line.Start && _letters[end - 1].IsSpace)
                width -= _letters[--end].Advance * size;
            return (end, default, width);
        }
        while (end > run.Start)
            width -= _letters[--end].Advance * size;
        var from = run.End;
        while (from > end && width + (_letters[from - 1].Advance * size) <= room)
            width += _letters[--from].Advance * size;
        while (from < run.End && _letters[from].IsSpace)
            width -= _letters[from++].Advance * size;
        return (end, (from, run.End), width);
    }

    /// <summary>None unless such words stand on both sides of the place. Another colour begins another run.</summary>
    private (int Start, int End)? TurnedRunAround(int place, TextLine line)
    {
        if (place >= line.End)
            return null;
        var color = _letters[place].Color;
        var (start, end) = (place, place);
        for (var i = place - 1; i >= line.Start && MayBelong(_letters[i]); i--)
            start = _letters[i].IsAlphabetic ? i : start;
        for (var i = place; i < line.End && MayBelong(_letters[i]); i++)
            end = _letters[i].IsAlphabetic ? i + 1 : end;
        return start < place && place < end ? (start, end) : null;

        bool MayBelong(in Letter letter) => letter.Color == color && !(letter.IsAlphabetic && letter.IsArabic == IsRightToLeft);
    }
}
