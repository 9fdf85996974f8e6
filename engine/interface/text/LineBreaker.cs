namespace Quarnby.Engine;

/// <summary>Decides where a text goes on in the next line.</summary>
internal static class LineBreaker
{
    /// <summary>A line without spaces ends with a phrase when that fills this share of it.</summary>
    private const float LeastFilled = 0.7f;

    /// <summary>Widths are shares of the font size. An empty text has one empty line.</summary>
    public static void Break(List<Letter> letters, float room, List<TextLine> into)
    {
        var start = 0;
        while (true)
        {
            var (end, next) = FindEnd(letters, start, room);
            var (width, size) = Measure(letters, start, end);
            into.Add(new(start, end, width, size) { SplitsWord = next == end && !MayPart(letters[end - 1], letters[end]) });
            if (next < 0)
                return;
            start = next;
        }
    }

    /// <summary>The end of the line that begins here, and where the next one begins (−1: nowhere).</summary>
    private static (int End, int Next) FindEnd(List<Letter> letters, int start, float room)
    {
        float width = 0,
            filled = 0;
        // Some spaces are used only when there is no better place: "9 бочек" and "« Prêt ? »" stay together.
        int good = -1,
            poor = -1,
            withinPhrase = -1;
        for (var i = start; i < letters.Count; i++)
        {
            var letter = letters[i];
            if (letter.IsLineEnd)
                return (i, i + 1);
            if (letter.IsSpace)
            {
                if ((i > start && letters[i - 1].IsHeldByNext) || (i + 1 < letters.Count && letters[i + 1].IsHeldByLast))
                    poor = i;
                else
                    (good, filled) = (i, width);
            }
            else if (i > start && MayPart(letters[i - 1], letter))
            {
                if (BeginsPhrase(letters[i - 1], letter))
                    (good, filled) = (i, width);
                else
                    withinPhrase = i;
            }
            width += letter.Advance;
            if (width <= room || letter.IsSpace)
                continue;
            var end =
                withinPhrase > good && filled < LeastFilled * room ? withinPhrase
                : good > start ? good
                : poor > start ? poor
                : Math.Max(i, start + 1);
            return (end, SkipSpaces(letters, end));
        }
        return (letters.Count, -1);
    }

    private static bool MayPart(Letter last, Letter next) =>
        (last.IsIdeograph || next.IsIdeograph) && !last.IsOpening && !last.IsDigit && !next.IsClosing;

    /// <summary>In Japanese a phrase ends in hiragana, but for the polite "お" and "ご" before a noun.</summary>
    private static bool BeginsPhrase(Letter last, Letter next) =>
        char.IsPunctuation((char)last.Rune) || (last.IsHiragana && !next.IsHiragana && last.Rune is not ('お' or 'ご'));

    private static int SkipSpaces(List<Letter> letters, int at)
    {
        while (at < letters.Count && letters[at].IsSpace)
            at++;
        return at < letters.Count ? at : -1;
    }

    private static (float Width, float Size) Measure(List<Letter> letters, int start, int end)
    {
        while (end > start && letters[end - 1].IsSpace)
            end--;
        float width = 0,
            size = 0;
        for (var i = start; i < end; i++)
        {
            width += letters[i].Advance;
            size = Math.Max(size, letters[i].Size);
        }
        return (width, size == 0 ? 1 : size);
    }
}
