using System.Text.RegularExpressions;

namespace Quarnby;

/// <summary>
/// Joins the letters of Arabic that comes from no language table, such as a player's name. Inside a line that runs from the
/// left it is turned round as well.
/// </summary>
public sealed partial class ArabicPreprocessor : ITextPreprocessor
{
    public static ArabicPreprocessor Instance { get; } = new();

    public string PreprocessText(string text)
    {
        if (!ArabicTextShaper.HasArabicLetters(text))
            return text;
        if (RtlTextEnforcer.ReadsFromRight(text))
            return ShapeInPlace(text);
        return ArabicRun().Replace(text, static run => string.Concat(ShapeInPlace(run.Value).Reverse()));
    }

    /// <summary>Where two letters become one, an unseen mark takes the place of the second: the caret of whoever types counts on it.</summary>
    private static string ShapeInPlace(string text)
    {
        var shaped = ArabicTextShaper.Shape(text);
        return shaped.Length == text.Length ? shaped : JoinedPair().Replace(shaped, "$0\u2060");
    }

    [GeneratedRegex(@"[\u0600-\u06FF]+(?:[ 0-9.,:!%]+[\u0600-\u06FF]+)*")]
    private static partial Regex ArabicRun();

    [GeneratedRegex(@"[\uFEF5-\uFEFC]")]
    private static partial Regex JoinedPair();
}
