using System.Text.Json.Nodes;

namespace Quarnby.Tests;

/// <summary>Reads what the game wrote to its analytics file.</summary>
internal static class Tracked
{
    public static List<JsonNode> Lines() =>
        DataFolder.PathOf(AnalyticsFile.FileName) is var path && File.Exists(path)
            ? [.. File.ReadLines(path).Select(line => JsonNode.Parse(line)!)]
            : [];

    /// <summary>The parameters of each event of this name.</summary>
    public static List<JsonNode> Events(string name) =>
        [.. Lines().Where(line => (string?)line["event"] == name).Select(line => line["params"]!)];

    public static string[] Values(string name, string parameter) => [.. Events(name).Select(values => $"{values[parameter]}")];

    public static long EarnedMinusSpent(string currency) =>
        Sum("earn_virtual_currency", currency) - Sum("spend_virtual_currency", currency);

    private static long Sum(string name, string currency) =>
        Events(name).Where(values => (string?)values["virtual_currency_name"] == currency).Sum(values => (long)values["value"]!);
}
