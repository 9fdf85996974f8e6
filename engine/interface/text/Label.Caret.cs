namespace Quarnby.Engine;

// Between places in the text and places on the screen, for whoever types.
public sealed partial class Label
{
    /// <summary>How far from the label's left edge the text before a character reaches. For one line that begins at the left.</summary>
    internal float LengthBefore(int character)
    {
        ReadLetters();
        var length = 0f;
        for (int i = 0, at = 0; i < _letters.Count && at < character; i++)
        {
            length += _letters[i].Advance * FontSize;
            at += _letters[i].Rune > 0xFFFF ? 2 : 1;
        }
        return length;
    }

    /// <summary>The gap between characters that is nearest to a distance from the left edge.</summary>
    internal int CharacterAt(float x)
    {
        ReadLetters();
        var at = 0;
        foreach (var letter in _letters)
        {
            var width = letter.Advance * FontSize;
            if (x < width / 2)
                break;
            x -= width;
            at += letter.Rune > 0xFFFF ? 2 : 1;
        }
        return at;
    }

    /// <summary>Where the gap before a character lies in a wrapped text: from the left edge, and in which line.</summary>
    internal (float X, int Line) GapBefore(int character)
    {
        ReadLetters();
        BreakLines(Rect.Width, FontSize);
        var line = Math.Max(0, Lines.FindLastIndex(one => CharactersBefore(one.Start) <= character));
        return Lines.Count == 0 ? default : (LengthBefore(character) - LengthBefore(CharactersBefore(Lines[line].Start)), line);
    }

    /// <summary>The gap in a line of a wrapped text that is nearest to a distance from the left edge.</summary>
    internal int CharacterAt(float x, int line)
    {
        ReadLetters();
        BreakLines(Rect.Width, FontSize);
        if (Lines.Count == 0)
            return 0;
        var found = Lines[Math.Clamp(line, 0, Lines.Count - 1)];
        var (first, last) = (CharactersBefore(found.Start), CharactersBefore(found.End));
        return Math.Clamp(CharacterAt(LengthBefore(first) + x), first, last);
    }

    private int CharactersBefore(int letter) => _letters.Take(letter).Sum(static one => one.Rune > 0xFFFF ? 2 : 1);
}
