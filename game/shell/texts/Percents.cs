using System.Globalization;

namespace Quarnby;

/// <summary>"5%", "5 %" or "%5", as the game's language writes it.</summary>
public static class Percents
{
    /// <summary>Several rows write the next one in each second.</summary>
    private static readonly string?[] Whole = new string?[101];

    private static CultureInfo? s_culture;

    public static string Of(int value)
    {
        if (CultureInfo.CurrentCulture != s_culture)
        {
            Array.Clear(Whole);
            s_culture = CultureInfo.CurrentCulture;
        }
        return (uint)value < Whole.Length ? Whole[value] ??= Write($"{value}") : Write($"{value}");
    }

    /// <summary>With a decimal only where there is one.</summary>
    public static string Of(float value) => Write($"{value:0.#}");

    /// <summary>With a decimal even where that is 0, for a number that is watched as it grows.</summary>
    public static string WithDecimal(float value) => Write($"{value:F1}");

    /// <summary>The sign stands before all else.</summary>
    public static string Signed(int value) =>
        value switch
        {
            > 0 => "+" + Of(value),
            < 0 => "-" + Of(-value),
            _ => Of(0),
        };

    /// <summary>Brings a share to the whole percent that <see cref="Of(int)"/> names, as the format P0 alone rounds halves differently.</summary>
    public static float ToWhole(float share) => Maths.Round(share * 100) / 100f;

    private static string Write(string number) =>
        CultureInfo.CurrentCulture.NumberFormat.PercentPositivePattern switch
        {
            0 => number + " %",
            2 => "%" + number,
            _ => number + "%",
        };
}
