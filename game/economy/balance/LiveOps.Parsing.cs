/*
 * Checks the names and values that a live document may hold and turns a document into cache text
 * and back. The parser of server documents and the cache reader share TryNormalizeKey, IsGroupName
 * and the finite-number rule, so both let in the same kinds of entry. BuildCache writes what
 * TryParseCache reads, and the two must change together. A text that TryParseCache refuses gives
 * none, and EnsureLoaded then starts with an empty document.
 */
using System.Globalization;
using static System.FormattableString;

namespace Quarnby;

// What a document may hold, and the text in which it is kept: "LO1", then "f⇥time", "v⇥version" and "group⇥key⇥value" lines.
public static partial class LiveOps
{
    public const int MaxEntries = 512;
    public const int MaxKeyLength = 48;
    public const string VersionKey = "v";
    public const string PlatformAndroid = "p_android";
    public const string PlatformIos = "p_ios";
    public const string PlatformPc = "p_pc";
    public const string VersionGroupPrefix = "ver_";
    public const string CachePrefsPrefix = "liveops.cache.";
    /// <summary>
    /// The first line of the cache text. TryParseCache drops a text that begins otherwise, so a new
    /// layout needs a new mark here.
    /// </summary>
    public const string CacheFormat = "LO1";

    public static string CacheKey(string path) => CachePrefsPrefix + (path == DevPath ? "config_dev" : "config");

    public static bool IsGroupName(string name) =>
        name is PlatformAndroid or PlatformIos or PlatformPc
        || (name.Length > VersionGroupPrefix.Length && name.StartsWith(VersionGroupPrefix, StringComparison.Ordinal));

    /// <summary>"1.4" is "ver_1_4".</summary>
    public static string MakeVersionGroup(string version) =>
        VersionGroupPrefix + string.Concat(version.ToLowerInvariant().Select(c => char.IsAsciiLetterOrDigit(c) ? c : '_'));

    /// <summary>
    /// Lower case is applied before the check, so "Ads_On" becomes "ads_on". The key is filled in
    /// even on failure; callers must heed the result.
    /// </summary>
    public static bool TryNormalizeKey(string? raw, out string key)
    {
        key = raw?.ToLowerInvariant() ?? "";
        return raw is { Length: > 0 and <= MaxKeyLength } && raw.All(c => c == '_' || char.IsAsciiLetterOrDigit(c));
    }

    public static bool TryParseValue(object? raw, out double value)
    {
        if (raw is string text)
            return TryParseString(text, out value);
        // Anything that is neither a switch nor one of these number types, null included, becomes
        // NaN and fails the finite test below.
        value = raw switch
        {
            bool isOn => isOn ? 1 : 0,
            int or long or float or double => Convert.ToDouble(raw, CultureInfo.InvariantCulture),
            _ => double.NaN,
        };
        return double.IsFinite(value);
    }

    /// <summary>
    /// Words become switches: " Yes " gives 1 and "off" gives 0. Other text must be a number in
    /// invariant form, so "1.5" passes and "1,5" does not.
    /// </summary>
    public static bool TryParseString(string text, out double value) =>
        text.Trim().ToLowerInvariant() switch
        {
            "true" or "on" or "yes" => TryParseValue(true, out value),
            "false" or "off" or "no" => TryParseValue(false, out value),
            _ => TryParseNumber(text, out value),
        };

    private static bool TryParseNumber(string text, out double value) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && double.IsFinite(value);

    /// <summary>
    /// "R" writes a double so that it reads back bit for bit. Otherwise the hash after a restart
    /// would differ, and an unchanged server document would count as new.
    /// </summary>
    private static string BuildCache(LiveOpsDocument document) =>
        Invariant($"{CacheFormat}\nf\t{document.FetchedUnix}\nv\t{document.Version}\n")
        + string.Concat(document.Entries.Select(entry => Invariant($"{entry.Group}\t{entry.Key}\t{entry.Value:R}\n")));

    /// <summary>None for a text of another format; bad lines are skipped.</summary>
    private static LiveOpsDocument? TryParseCache(string text)
    {
        if (text.Split('\n') is not [CacheFormat, .. var lines])
            return null;
        var (entries, fetched, version) = (new List<RawEntry>(), 0L, 0);
        // The count is tested before each line, so reading stops after 512 entries. BuildCache
        // puts time and version first, so they are read by then.
        foreach (var line in lines.TakeWhile(_ => entries.Count < MaxEntries))
            switch (line.Split('\t', 3))
            {
                case ["f", var number] when long.TryParse(number, CultureInfo.InvariantCulture, out var time):
                    fetched = time;
                    break;
                case [VersionKey, var number] when int.TryParse(number, CultureInfo.InvariantCulture, out var read):
                    version = read;
                    break;
                // An empty group is lawful and means all devices. The split stops at three parts,
                // so a further tab stays in the number and makes it fail.
                case [var group, var name, var number] when group.Length == 0 || IsGroupName(group):
                    if (TryNormalizeKey(name, out var key) && TryParseNumber(number, out var value))
                        entries.Add(new(group, key, value));
                    break;
            }
        return new(entries, version, fetched, LiveOpsSource.Cache);
    }
}
