/*
 * Puts new or changed words into the text files of each language, line by line, so that other
 * entries keep their order and form. Edits are gathered in memory and written only after the whole
 * input has passed, so a Fail leaves the files untouched.
 */
#:property PublishAot=false
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

// dotnet run content/texts.cs [FILE]
// Writes texts into the files of all languages. They come from the file, else from standard input:
// { "oil/rigs": { "rig_btn_start": { "en": "Start", "ru": "Запустить", … } } }

var content = (string)AppContext.GetData("EntryPointFileDirectoryPath")!;
// A language is known once any folder has a file for it: texts.en.json gives en.
var languages = Directory
    .GetFiles(content, "texts.*.json", SearchOption.AllDirectories)
    .Select(static path => path.Split('.')[^2])
    .ToHashSet();

using var input = args is [var file] ? File.OpenRead(file) : Console.OpenStandardInput();
var changed = new Dictionary<string, List<string>>();
foreach (var (folder, texts) in JsonNode.Parse(input)!.AsObject())
foreach (var (key, words) in texts!.AsObject())
{
    if (!Directory.Exists(Path.Combine(content, folder)))
        return Fail($"there is no folder content/{folder}");
    // If all languages are known, the default pair has a null key and the pattern does not match.
    if (words!.AsObject().FirstOrDefault(w => !languages.Contains(w.Key)).Key is { } unknown)
        return Fail($"{key} has words in {unknown}, which is none of {string.Join(' ', languages.Order())}");
    foreach (var language in languages)
    {
        var path = Path.Combine(content, folder, $"texts.{language}.json");
        if (!changed.TryGetValue(path, out var lines))
            changed[path] = lines = File.Exists(path) ? [.. File.ReadAllLines(path)] : ["{\"entries\": [", "]}"];
        var start = $"  {{ \"key\": \"{key}\", \"value\": ";
        var at = lines.FindIndex(line => line.StartsWith(start, StringComparison.Ordinal));
        // A known key may come with words in some languages only, and the others keep theirs. A
        // new key needs them all.
        if (words[language] is not { } text)
        {
            if (at < 0)
                return Fail($"{key} is new in content/{folder} and has no words in {language}");
            continue;
        }
        // Where two branches changed a text, git has kept both.
        lines.RemoveAll(line => line.StartsWith(start, StringComparison.Ordinal));
        var value = JsonEncodedText.Encode((string)text!, JavaScriptEncoder.UnsafeRelaxedJsonEscaping);
        // A new entry goes in before the closing line. A changed one returns to the index of its
        // first match, which the removal has not shifted.
        lines.Insert(at < 0 ? lines.Count - 1 : at, $"{start}\"{value}\" }},");
    }
}

foreach (var (path, lines) in changed)
    File.WriteAllText(path, string.Join('\n', lines) + "\n");
return 0;

static int Fail(string why)
{
    Console.Error.WriteLine($"Nothing was written: {why}.");
    return 1;
}
