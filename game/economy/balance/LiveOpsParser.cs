/*
 * Turns a stored document into a version, a list of entries and a note on what was skipped. The
 * constructor does all the work: TakeAll walks the children, Take sorts them into version, entry
 * or group, and a group leads back to TakeAll one level down. Refusals gather in one list, from
 * which Note is built. LiveOpsRunner hands the three results to LiveOps.ApplyFromServer.
 */
namespace Quarnby;

/// <summary>Takes the entries of the operator's document. What is wrong with one of them is noted, and spoils no other.</summary>
public sealed class LiveOpsParser
{
    private const int MaxSkippedListed = 10;
    private const int LongestKeyListed = 64;

    private readonly List<string> _skipped = [];
    private bool _isFull;

    public LiveOpsParser(StoredValue document)
    {
        // A lone value where an object belongs is noted. A missing document is not: it gives
        // version 0 and no entries.
        if (document is { Exists: true, HasChildren: false })
            Skip("", "(узел)", "не объект — конфиг считается пустым");
        TakeAll("", document);
    }

    public int Version { get; private set; }
    public List<LiveOps.RawEntry> Entries { get; } = [];

    /// <summary>
    /// Lists the first ten and then the total, so 13 refusals end with "… всего 13".
    /// </summary>
    public string Note =>
        string.Join("; ", _skipped.Take(MaxSkippedListed)) + (_skipped.Count > MaxSkippedListed ? $" … всего {_skipped.Count}" : "");

    private void TakeAll(string group, StoredValue parent)
    {
        // The flag is shared by both levels, so a full list inside a group ends the outer walk
        // too. Names that are empty or begin with "_" are passed over without a note.
        foreach (var child in parent.Children.TakeWhile(_ => !_isFull))
            if (child.Key is not ("" or ['_', ..]))
                Take(group, child);
    }

    private void Take(string group, StoredValue child)
    {
        var isOnTop = group.Length == 0;
        // The version is sorted out before the entries, or "v" would be taken for an ordinary key.
        if (child.Key == LiveOps.VersionKey && isOnTop)
            TakeVersion(child);
        else if (child.Key == LiveOps.VersionKey)
            Skip(group, child.Key, "«v» только на верхнем уровне");
        else if (!child.HasChildren)
            TakeEntry(group, child);
        else if (!isOnTop)
            Skip(group, child.Key, "вложенность глубже групп");
        else if (LiveOps.TryNormalizeKey(child.Key, out var name) && LiveOps.IsGroupName(name))
            TakeAll(name, child);
        else
            Skip(group, child.Key, "объект с именем не p_android / p_ios / p_pc / ver_*");
    }

    private void TakeVersion(StoredValue child)
    {
        // Rounds halves up, so 2.5 is version 3, and caps at the largest int before the cast. A
        // refused value leaves the version at 0.
        if (LiveOps.TryParseValue(child.Value, out var version) && version >= 0)
            Version = (int)Math.Min(Math.Round(version, MidpointRounding.AwayFromZero), int.MaxValue);
        else
            Skip("", child.Key, "не число ≥ 0");
    }

    private void TakeEntry(string group, StoredValue child)
    {
        // Names that differ in case alone, such as "Ads_On" and "ads_on", are both kept; within
        // one group the later wins in LiveOpsDocument.
        if (!LiveOps.TryNormalizeKey(child.Key, out var key))
            Skip(group, child.Key, $"имя: только [a-z0-9_], до {LiveOps.MaxKeyLength} символов");
        else if (!LiveOps.TryParseValue(child.Value, out var value))
            Skip(group, child.Key, "значение не bool и не число");
        else if (Entries.Count < LiveOps.MaxEntries)
            Entries.Add(new(group, key, value));
        else
        {
            // Set by the first good entry beyond 512, so a document of exactly 512 is not reported
            // as cut.
            _isFull = true;
            Skip("", "…", $"больше {LiveOps.MaxEntries} записей — хвост отброшен");
        }
    }

    private void Skip(string group, string key, string reason)
    {
        // A lawful key ends at 48 characters, so this shortens refused names alone and keeps the
        // note readable.
        var shown = key.Length > LongestKeyListed ? key[..LongestKeyListed] + "…" : key;
        _skipped.Add(group.Length == 0 ? $"{shown} — {reason}" : $"{group}/{shown} — {reason}");
    }
}
