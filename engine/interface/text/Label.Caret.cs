namespace Quarnby.Engine;

// Between places in the text and places on the screen, for whoever types.
public sealed partial class Label
{
    /// <summary>The characters from one place up to another that stand on a ground of the <see cref="MarkColor"/>.</summary>
    internal (int From, int To) Marked
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    internal Color MarkColor { get; set; }

    /// <summary>Where the gap before a character lies: from the label's left edge, and in which line.</summary>
    internal (float X, int Line) GapBefore(int character)
    {
        BreakForTyping();
        var line = Math.Max(0, Lines.FindLastIndex(one => CharactersBefore(one.Start) <= character));
        var reach = 0f;
        for (var i = Lines[line].Start; i < _letters.Count && _letters[i].At < character; i++)
            reach += _letters[i].Advance * FontSize;
        return (FromStart(reach), line);
    }

    /// <summary>The gap in a line that is nearest to a distance from the left edge.</summary>
    internal int CharacterAt(float x, int line)
    {
        BreakForTyping();
        var (start, end, _, _) = Lines[Math.Clamp(line, 0, Lines.Count - 1)];
        var left = FromStart(x);
        for (var i = start; i < end; i++)
        {
            var width = _letters[i].Advance * FontSize;
            if (left < width / 2)
                return _letters[i].At;
            left -= width;
        }
        return CharactersBefore(end);
    }

    private void BreakForTyping()
    {
        ReadLetters();
        BreakLines(Wraps ? Rect.Width : float.PositiveInfinity, FontSize);
    }

    /// <summary>Turns a distance from the left edge into one from where the line begins, and back.</summary>
    private float FromStart(float x) => IsRightToLeft ? Rect.Width - x : x;

    private int CharactersBefore(int letter) => letter < _letters.Count ? _letters[letter].At : Text.Length;

    private void PlaceMark(in Letter letter, float x, float baseline, float size)
    {
        if (letter.At >= Marked.From && letter.At < Marked.To)
            _marks.Add(new(letter.Face, 0, x, baseline, letter.Size * size, MarkColor.Packed, Bar: letter.Advance * size, IsGround: true));
    }
}
