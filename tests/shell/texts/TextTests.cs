using System.Globalization;

namespace Quarnby.Tests;

public sealed class TextTests : IDisposable
{
    private readonly CultureInfo _culture = CultureInfo.CurrentCulture,
        _uiCulture = CultureInfo.CurrentUICulture;
    private readonly CaughtLog _log = new();
    private readonly Run _run;

    public TextTests()
    {
        (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture) = (new("en-US"), new("en-US"));
        _run = new(withGame: true);
    }

    public void Dispose()
    {
        _run.Dispose();
        _log.Dispose();
        (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture) = (_culture, _uiCulture);
    }

    private LocalizationManager Manager() => _run.Scene.Add("texts").Add<LocalizationManager>();

    [Fact]
    public void A_message_of_the_system_is_in_the_players_language_where_that_has_the_letters()
    {
        Prefs.SetText("Language", "de");
        Assert.StartsWith("Quarnby läuft bereits", LocalizationManager.GetWithoutGame("already_running"));
        Prefs.SetText("Language", "ru");
        Assert.Equal(SystemMessage.CanShow("уже"), LocalizationManager.GetWithoutGame("already_running").Contains("уже"));
    }

    [Fact]
    public void A_missing_text_falls_back_and_a_wrong_one_shows_as_it_is()
    {
        Assert.Equal("Вышка 3", Loc.GetOr("no_such_key", "Вышка {0}", 3));
        Assert.Equal("no_such_key", Loc.Get("no_such_key"));
        var manager = Manager();
        Assert.Equal("en", manager.CurrentLanguage);
        Assert.Equal("Вышка 3", Loc.GetOr("no_such_key", "Вышка {0}", 3));
        Assert.Equal("Вышка {1}", Loc.GetOr("no_such_key", "Вышка {1}", 3));
        Assert.Equal("Day {0}, {1}", Loc.Get("staff_day_time"));
        Assert.Empty(_log.Warnings);
        Assert.Equal("Day {0}, {1}", Loc.Get("staff_day_time", 1));
        Assert.Contains("staff_day_time", Assert.Single(_log.Warnings));
    }

    [Theory]
    [InlineData("uk-UA", "ru")]
    [InlineData("de-TR", "de")]
    [InlineData("en-TR", "tr")]
    [InlineData("sv-ID", "id")]
    [InlineData("kk-KZ", "kk")]
    [InlineData("sv-SE", "en")]
    public void The_first_run_speaks_the_device_s_language(string culture, string expected)
    {
        (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture) = (new(culture), new(culture));
        Assert.Equal(expected, Manager().CurrentLanguage);
    }

    [Theory]
    [InlineData("tr-TR", "en", 0, "en")]
    [InlineData("id-ID", "en", 0, "id")]
    [InlineData("id-ID", "en", 2, "en")]
    [InlineData("id-ID", "fr", 0, "fr")]
    public void Who_got_English_for_want_of_a_table_is_moved_once(string culture, string saved, int version, string expected)
    {
        (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture) = (new(culture), new(culture));
        Prefs.SetText("Language", saved);
        Prefs.SetInt("LanguageAutoUpgrade", version);
        Prefs.SetInt("LanguageTrMigrated", 1);
        Assert.Equal(expected, Manager().CurrentLanguage);
        Assert.Equal(2, Prefs.GetInt("LanguageAutoUpgrade"));
    }

    [Fact]
    public void A_new_language_is_told_once_and_remembered()
    {
        var manager = Manager();
        var told = 0;
        LocalizationManager.OnLanguageChanged.Join(() => told++);
        manager.SetLanguage("en");
        manager.SetLanguage("de");
        manager.SetLanguage("de");
        Assert.Equal((1, "Öl", "de"), (told, Loc.Get("res_oil"), Prefs.GetText("Language")));
        manager.SetLanguage("ar");
        Assert.Equal("\uFEE7\uFED4\uFEC2", Loc.Get("res_oil"));
    }

    [Theory]
    [InlineData("en", "1,234.5 5% 31/01/2027")]
    [InlineData("de", "1\u202F234,5 5 % 31.01.2027")]
    [InlineData("tr", "1\u202F234,5 %5 31.01.2027")]
    [InlineData("ja", "1,234.5 5% 2027/01/31")]
    public void Numbers_and_dates_follow_the_game_s_language_and_not_the_computer_s(string language, string expected)
    {
        CultureInfo.CurrentCulture = new("fr-FR");
        Manager().SetLanguage(language);
        Assert.Equal(expected, $"{1234.5:N1} {Percents.Of(5)} {new DateTime(2027, 1, 31):d}");
        // Files and links hold whole numbers that are written and read without naming a culture.
        Assert.Equal("-1234567", $"{-1234567}");
        Assert.Equal(-1234567, int.Parse("-1234567"));
    }
}
