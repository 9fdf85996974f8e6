namespace Quarnby;

/// <summary>One set of live values as it was received, and what of it holds on this device.</summary>
internal sealed class LiveOpsDocument
{
    private const uint HashBasis = 2166136261,
        HashPrime = 16777619;

    /// <summary>
    /// The groups that apply here; a later one overrides an earlier one. The operators' documents know the game under
    /// the group of its first platform.
    /// </summary>
    public static readonly string[] OwnGroups = ["", LiveOps.PlatformAndroid, LiveOps.MakeVersionGroup(DeviceFacts.Version)];

    public LiveOpsDocument(List<LiveOps.RawEntry> entries, int version, long fetchedUnix, LiveOpsSource source, string parseNote = "")
    {
        Entries = entries;
        Version = Math.Max(0, version);
        FetchedUnix = fetchedUnix;
        Source = source;
        ParseNote = parseNote;
        Hash = ComputeHash(entries);
        foreach (var entry in InPrecedence)
            Values[entry.Key] = entry.Value;
    }

    public IReadOnlyList<LiveOps.RawEntry> Entries { get; }
    public int Version { get; }
    public long FetchedUnix { get; }
    public LiveOpsSource Source { get; }
    public string ParseNote { get; }
    public uint Hash { get; }
    public Dictionary<string, double> Values { get; } = [];

    private IEnumerable<LiveOps.RawEntry> InPrecedence => OwnGroups.SelectMany(group => Entries.Where(entry => entry.Group == group));

    /// <summary>The group whose value is in effect.</summary>
    public string GroupOf(string key) => InPrecedence.Last(entry => entry.Key == key).Group;

    public bool SameValues(LiveOpsDocument other) => Values.Count == other.Values.Count && Values.All(other.Values.Contains);

    /// <summary>FNV-1a; 0 stands for no entries alone.</summary>
    private static uint ComputeHash(List<LiveOps.RawEntry> entries)
    {
        if (entries.Count == 0)
            return 0;
        var hash = HashBasis;
        foreach (var (group, key, value) in entries)
        {
            foreach (var unit in $"{group}\t{key}\t")
                Step(unit);
            for (var shift = 0; shift < 64; shift += 8)
                Step((byte)(BitConverter.DoubleToUInt64Bits(value) >> shift));
            Step('\n');
        }
        return Math.Max(1, hash);

        void Step(uint unit) => hash = unchecked((hash ^ unit) * HashPrime);
    }
}
