using System.Globalization;

namespace Quarnby;

/// <summary>The language and country that the device is set to.</summary>
public static class DeviceRegion
{
    /// <summary>The device's country as it is written in the list, or none.</summary>
    public static string? MatchCountry(IReadOnlyList<string>? codes) => codes is null ? null : Match(CultureCountry(), codes);

    public static string? Match(string? value, IReadOnlyList<string> codes) =>
        string.IsNullOrWhiteSpace(value) ? null : codes.FirstOrDefault(c => c.Equals(value.Trim(), StringComparison.OrdinalIgnoreCase));

    /// <summary>"TR" of "tr-TR"; none for a culture without a country.</summary>
    public static string? CultureCountry()
    {
        var name = CultureInfo.CurrentCulture.Name;
        var dash = name.LastIndexOf('-');
        return dash >= 0 && name.Length - dash == 3 ? name[(dash + 1)..] : null;
    }

    public static string? CultureLanguage()
    {
        var language = CultureInfo.CurrentUICulture.TwoLetterISOLanguageName.ToLowerInvariant();
        return language is "" or "iv" ? null : language;
    }
}
