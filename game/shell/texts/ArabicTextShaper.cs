using System.Text;

namespace Quarnby;

/// <summary>
/// Prepares Arabic for a text renderer that only lays characters out from the right: letters take their joined forms, and
/// numbers and words of other scripts are turned round in advance, so that they read correctly.
/// </summary>
public static class ArabicTextShaper
{
    private const char FirstLetter = '\u0621',
        LastLetter = '\u064A';
    private const char Lam = '\u0644';
    private const char Stretch = '\u0640';
    private const string RunEdges = "\"#$%&'()+,-./:[\\]{}−";

    // Four a letter: isolated, final, initial, medial.
    private static readonly char[] Forms = MakeForms();

    public static string Shape(string input)
    {
        if (!HasArabicLetters(input))
            return input;
        return input.Contains('<') ? ShapeWithTags(input) : ShapeCore(input);
    }

    /// <summary>Turns numbers round for a line of shaped Arabic; in a text that was shaped already, it turns them back.</summary>
    public static string TurnRuns(string text) => ShapeWithTags(text);

    /// <summary>A shaped text as it would be typed, for what is sent to others.</summary>
    public static string Unshape(string text) => IsShaped(text) ? string.Concat(TurnRuns(text).Select(PlainLetters)) : text;

    public static bool IsShaped(string text) => text.AsSpan().ContainsAnyInRange('\uFE70', '\uFEFC');

    /// <summary>Letters as they are typed. The stretch between two looks the same in a shaped text, which must not be turned again.</summary>
    public static bool HasArabicLetters(string? text) =>
        text is not null
        && (
            text.AsSpan().ContainsAnyInRange(FirstLetter, (char)(Stretch - 1))
            || text.AsSpan().ContainsAnyInRange((char)(Stretch + 1), LastLetter)
        );

    public static bool HasAnyArabic(string? text)
    {
        foreach (var c in text ?? "")
            if (IsAnyArabicChar(c))
                return true;
        return false;
    }

    public static bool IsAnyArabicChar(char c) =>
        c is (>= '\u0600' and <= '\u06FF') or (>= '\uFB50' and <= '\uFDFF') or (>= '\uFE70' and <= '\uFEFC');

    /// <summary>Copies rich-text tags as they are and shapes what stands between them.</summary>
    private static string ShapeWithTags(string input)
    {
        var shaped = new StringBuilder(input.Length + 16);
        for (var at = 0; at < input.Length; )
        {
            var end = input[at] == '<' ? input.IndexOf('>', at) : input.IndexOf('<', at) - 1;
            var isTag = input[at] == '<' && end >= 0;
            if (end < 0)
                end = input.Length - 1;
            var piece = input[at..(end + 1)];
            shaped.Append(isTag ? piece : ShapeCore(piece));
            at = end + 1;
        }
        return shaped.ToString();
    }

    private static string ShapeCore(string s)
    {
        var shaped = new StringBuilder(s.Length);
        var joinsBefore = false;
        for (var i = 0; i < s.Length; i++)
        {
            var c = s[i];
            if (IsHaraka(c))
            {
                shaped.Append(c);
                continue;
            }
            if (!IsShapeable(c))
            {
                shaped.Append(c);
                joinsBefore = false;
                continue;
            }
            var next = i + 1;
            while (next < s.Length && IsHaraka(s[next]))
                next++;
            var follower = next < s.Length ? s[next] : '\0';
            if (c == Lam && IsAlefVariant(follower))
            {
                shaped.Append(LamAlefLigature(follower, joinsBefore)).Append(s, i + 1, next - i - 1);
                joinsBefore = false;
                i = next;
                continue;
            }
            shaped.Append(Forms[((c - FirstLetter) * 4) + (AcceptsJoin(follower) ? 2 : 0) + (joinsBefore ? 1 : 0)]);
            joinsBefore = JoinsForward(c);
        }
        return FixDirectionRuns(shaped);
    }

    private static string FixDirectionRuns(StringBuilder text)
    {
        var isTurned = new bool[text.Length];
        for (var i = 0; i < text.Length; i++)
        {
            if (!IsLtrStrong(text[i]))
                continue;
            int start = i,
                end = i;
            for (var j = i + 1; j < text.Length && text[j] != '\n' && !IsAnyArabicChar(text[j]); j++)
                if (IsLtrStrong(text[j]))
                    end = j;
            while (start > 0 && RunEdges.Contains(text[start - 1]))
                start--;
            var last = end;
            while (end < text.Length - 1 && RunEdges.Contains(text[end + 1]))
                end++;
            // The full stop behind a number ends the Arabic sentence.
            while (end > last && text[end] is '.' or ',' or ':')
                end--;
            (start, end) = WithoutLoneBracket(text, start, end, i, last);
            Reverse(text, start, end);
            Array.Fill(isTurned, true, start, end - start + 1);
            i = end;
        }
        for (var i = 0; i < text.Length; i++)
            if (!isTurned[i])
                text[i] = Mirror(text[i]);
        return text.ToString();
    }

    /// <summary>A bracket at the run's edge whose partner stands among the Arabic words belongs to those.</summary>
    private static (int Start, int End) WithoutLoneBracket(StringBuilder text, int start, int end, int firstStrong, int lastStrong)
    {
        var run = text.ToString(start, end - start + 1).AsSpan();
        if (run.CountAny('(', ')') % 2 == 0)
            return (start, end);
        var (first, last) = (start + run.IndexOfAny('(', ')'), start + run.LastIndexOfAny('(', ')'));
        return last > lastStrong ? (start, last - 1)
            : first < firstStrong ? (first + 1, end)
            : (start, end);
    }

    private static void Reverse(StringBuilder text, int start, int end)
    {
        for (int a = start, b = end; a < b; a++, b--)
            (text[a], text[b]) = (text[b], text[a]);
        // An emoji is two code units that only mean something in their own order.
        for (var i = start; i < end; i++)
            if (char.IsLowSurrogate(text[i]) && char.IsHighSurrogate(text[i + 1]))
                (text[i], text[i + 1]) = (text[i + 1], text[i]);
    }

    private static char Mirror(char c) =>
        c switch
        {
            '(' => ')',
            ')' => '(',
            '[' => ']',
            ']' => '[',
            '{' => '}',
            '}' => '{',
            '«' => '»',
            '»' => '«',
            _ => c,
        };

    private static bool IsShapeable(char c) => c is >= FirstLetter and <= LastLetter && !IsUnassigned(c);

    private static bool IsUnassigned(char c) => c is >= '\u063B' and <= '\u063F';

    private static bool IsHaraka(char c) => c is (>= '\u064B' and <= '\u065F') or '\u0670';

    private static bool IsAlefVariant(char c) => c is '\u0622' or '\u0623' or '\u0625' or '\u0627';

    private static bool AcceptsJoin(char c) => c > FirstLetter && IsShapeable(c);

    private static bool JoinsForward(char c) =>
        c
            is '\u0626'
                or '\u0628'
                or (>= '\u062A' and <= '\u062E')
                or (>= '\u0633' and <= '\u063A')
                or (>= '\u0640' and <= '\u0647')
                or LastLetter;

    /// <summary>Whatever is read from the left: digits and the letters of all scripts but the Arabic one.</summary>
    private static bool IsLtrStrong(char c) =>
        char.IsAsciiDigit(c) || (char.IsLetter(c) && !IsAnyArabicChar(c)) || c is '\u00D7' or '\u00F7';

    private static char LamAlefLigature(char alef, bool joinsBefore)
    {
        var isolated = alef switch
        {
            '\u0622' => '\uFEF5',
            '\u0623' => '\uFEF7',
            '\u0625' => '\uFEF9',
            _ => '\uFEFB',
        };
        return joinsBefore ? (char)(isolated + 1) : isolated;
    }

    private static string PlainLetters(char glyph)
    {
        foreach (var alef in "\u0622\u0623\u0625\u0627")
            if (glyph == LamAlefLigature(alef, joinsBefore: false) || glyph == LamAlefLigature(alef, joinsBefore: true))
                return $"{Lam}{alef}";
        return $"{(Array.IndexOf(Forms, glyph) is >= 0 and var place ? (char)(FirstLetter + (place / 4)) : glyph)}";
    }

    private static char[] MakeForms()
    {
        var forms = new char[(LastLetter - FirstLetter + 1) * 4];
        // The glyphs follow each other in the order of the letters: one, two or four for each.
        var glyph = '\uFE80';
        for (var letter = FirstLetter; letter <= LastLetter; letter++)
        {
            var place = (letter - FirstLetter) * 4;
            var count =
                letter == FirstLetter ? 1
                : JoinsForward(letter) ? 4
                : 2;
            var isPlain = IsUnassigned(letter) || letter == Stretch;
            for (var form = 0; form < 4; form++)
                forms[place + form] = isPlain ? letter : (char)(glyph + (form % count));
            if (!isPlain)
                glyph += (char)count;
        }
        return forms;
    }
}
