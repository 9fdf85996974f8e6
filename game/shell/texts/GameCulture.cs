using System.Globalization;

namespace Quarnby;

/// <summary>
/// How numbers and dates are written in a language of the game, whatever the computer is set to. It holds for what is shown;
/// files and links name the invariant culture.
/// </summary>
public static class GameCulture
{
    /// <summary>Drawn as the same small gap in every language.</summary>
    private const string BetweenThousands = "\u202F";

    public static CultureInfo Of(string language)
    {
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        var numbers = culture.NumberFormat;
        if (language is not ("en" or "ar" or "ja" or "ko"))
        {
            numbers.NumberDecimalSeparator = numbers.PercentDecimalSeparator = ",";
            numbers.NumberGroupSeparator = numbers.PercentGroupSeparator = BetweenThousands;
        }
        // "5 %", "%5" and "5%".
        (numbers.PercentPositivePattern, numbers.PercentNegativePattern) = language switch
        {
            "de" or "fr" or "es" => (0, 0),
            "tr" => (2, 2),
            _ => (1, 1),
        };
        var dates = culture.DateTimeFormat;
        (dates.DateSeparator, dates.ShortDatePattern) = language switch
        {
            "ja" => ("/", "yyyy/MM/dd"),
            "ko" => (".", "yyyy.MM.dd"),
            "de" or "pl" or "ru" or "kk" or "tr" => (".", "dd.MM.yyyy"),
            _ => ("/", "dd/MM/yyyy"),
        };
        return CultureInfo.ReadOnly(culture);
    }
}
