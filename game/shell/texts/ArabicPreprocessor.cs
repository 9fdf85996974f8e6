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
            return ArabicTextShaper.Shape(text);
        return ArabicRun().Replace(text, static run => string.Concat(ArabicTextShaper.Shape(run.Value).Reverse()));
    }

    [GeneratedRegex(@"[\u0600-\u06FF]+(?:[ 0-9.,:!%]+[\u0600-\u06FF]+)*")]
    private static partial Regex ArabicRun();
}
