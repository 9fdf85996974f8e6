using System.Text.RegularExpressions;

namespace Quarnby.Tests;

public sealed partial class TextsEverywhereTests : IDisposable
{
    private const string Original = "ru";

    private readonly Run _run = new(withGame: true);

    public void Dispose() => _run.Dispose();

    /// <summary>How a key looks, and no text that a player should read.</summary>
    [GeneratedRegex(@"\b[a-z][a-z0-9]*(_[A-Za-z0-9]+)+\b")]
    internal static partial Regex Key();

    [GeneratedRegex(@"\{\d+[^}]*\}")]
    internal static partial Regex Placeholder();

    [GeneratedRegex(@"\p{IsCyrillic}")]
    internal static partial Regex Cyrillic();

    private static IEnumerable<string> Folders =>
        Resources.NamesIn("").Where(static n => n.Contains("/texts.")).Select(static n => n[..n.LastIndexOf('/')]).Distinct();

    [Fact]
    public void Every_key_in_the_code_has_a_text()
    {
        var known = Folders.SelectMany(static f => Read(f, Original)).Select(static e => e.key).ToHashSet();
        var asked = Literals.PassedTo(typeof(Loc), nameof(Loc.Get), nameof(Loc.GetOr));
        // This one gets there through a window, a label and a field.
        Assert.Contains(asked, static l => l.Text == "offline_income_title");
        Findings.None(
            asked
                .Where(l => !known.Contains(l.Text) && Key().Match(l.Text).Length == l.Text.Length && !l.IsExcused)
                .Select(static l => $"no text for {l}"),
            "add the key to its feature's folder in content/, in 14 languages at once by content/texts.cs."
        );
    }

    /// <summary>The code shows its own words where a table lacks the key.</summary>
    [Fact]
    public void The_Russian_beside_a_key_is_that_of_the_table()
    {
        var table = Folders.SelectMany(static f => Read(f, Original)).ToLookup(static e => e.key, static e => e.value);
        Findings.None(
            from pair in Literals.InPairs()
            where Cyrillic().IsMatch(pair.Second.Text) && table[pair.First.Text].FirstOrDefault() is { } text && text != pair.Second.Text
            select $"{pair.First} has another text in the table: {table[pair.First.Text].First()}",
            "copy the table's text into the code, or write it anew in both."
        );
    }

    [Fact]
    public void Every_key_stands_once_and_in_one_folder() =>
        Findings.None(
            from folder in Folders
            from entry in Read(folder, Original)
            group folder by entry.key into folders
            where folders.Count() > 1
            select $"{folders.Key} stands in {string.Join(" and ", folders)}",
            "keep the key in the folder of the feature that owns it, and delete its line from the 14 files of the other."
        );

    [Fact]
    public void Every_text_is_there_in_every_language_with_the_same_places_to_fill() =>
        Findings.None(Folders.SelectMany(Differences), "give each of the folder's 14 files the keys and the {0} places of texts.ru.json.");

    [Fact]
    public void Kazakh_is_written_in_one_alphabet() =>
        Findings.None(
            from folder in Folders
            from entry in Read(folder, "kk")
            where Cyrillic().IsMatch(entry.value ?? "")
            select $"{entry.key} has Cyrillic letters in content/{folder}/texts.kk.json",
            "write it in the Latin alphabet of 2021, as the language's own name Qazaqşa is."
        );

    private static IEnumerable<string> Differences(string folder)
    {
        var original = Read(folder, Original).ToLookup(static e => e.key, static e => e.value);
        foreach (var (code, _) in LocalizationManager.SupportedLanguages)
        {
            var texts = Read(folder, code).ToLookup(static e => e.key, static e => e.value);
            foreach (var key in original.Concat(texts).Select(static t => t.Key).Distinct())
                if (FaultOf([.. texts[key]], original[key].FirstOrDefault()) is { } fault)
                    yield return $"{key} {fault} in content/{folder}/texts.{code}.json";
        }
    }

    private static string? FaultOf(string[] texts, string? original) =>
        texts switch
        {
            [] => "is missing",
            [_, _, ..] => "stands twice",
            _ when original is null => "has no Russian original",
            [var text] when string.IsNullOrWhiteSpace(text) => "is empty",
            [var text] when !Fills(text).SequenceEqual(Fills(original)) => "has other places to fill",
            _ => null,
        };

    private static IEnumerable<string> Fills(string text) => Placeholder().Matches(text).Select(static m => m.Value).Order();

    private static List<LocalizationManager.LocalizationEntry> Read(string folder, string code) =>
        Resources.Load<string>($"{folder}/texts.{code}.json") is { } json
            ? RecordJson.Read<LocalizationManager.LocalizationData>(json)!.entries!
            : [];
}
