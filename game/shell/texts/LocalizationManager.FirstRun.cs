namespace Quarnby;

// Which language the game starts in.
public sealed partial class LocalizationManager
{
    private const string PrefsKey = "Language";
    private const string DefaultLang = "en";
    private const string AutoUpgradeKey = "LanguageAutoUpgrade";
    private const string LegacyTurkishMigrationKey = "LanguageTrMigrated";

    // Languages that came after the first release, in order. Who was given English for want of them is moved once.
    private static readonly string[] AutoUpgradeLanguages = ["tr", "id"];

    private static readonly string[] CountryCodes = ["TR", "ID"];
    private static readonly string[] CountryLanguages = ["tr", "id"];

    private static string ChooseLanguage()
    {
        var saved = Prefs.GetText(PrefsKey);
        if (saved.Length > 0)
            return SavedAutoUpgradeVersion() < AutoUpgradeLanguages.Length ? UpgradeDefaultLanguage(saved) : saved;
        var detected = DetectSystemLanguage();
        Prefs.SetText(PrefsKey, detected);
        Prefs.SetInt(AutoUpgradeKey, AutoUpgradeLanguages.Length);
        Prefs.Flush();
        return detected;
    }

    private static string DetectSystemLanguage() =>
        DeviceRegion.CultureLanguage() switch
        {
            "be" or "ru" or "uk" => "ru",
            "in" => "id",
            { } language and ("kk" or "id" or "ar" or "fr" or "de" or "it" or "ja" or "ko" or "pl" or "pt" or "es" or "tr") => language,
            _ => LanguageByDeviceCountry(),
        };

    /// <summary>For devices in English or in a language without a table.</summary>
    private static string LanguageByDeviceCountry() =>
        DeviceRegion.MatchCountry(CountryCodes) is { } country ? CountryLanguages[Array.IndexOf(CountryCodes, country)] : DefaultLang;

    private static int SavedAutoUpgradeVersion()
    {
        var version = Math.Max(0, Prefs.GetInt(AutoUpgradeKey));
        return version == 0 && Prefs.GetInt(LegacyTurkishMigrationKey) == 1 ? 1 : version;
    }

    private static string UpgradeDefaultLanguage(string saved)
    {
        if (saved == DefaultLang)
        {
            var detected = DetectSystemLanguage();
            if (Array.IndexOf(AutoUpgradeLanguages, detected, SavedAutoUpgradeVersion()) >= 0)
            {
                saved = detected;
                Prefs.SetText(PrefsKey, saved);
            }
        }
        Prefs.Keep(AutoUpgradeKey, AutoUpgradeLanguages.Length);
        return saved;
    }
}
