using static System.FormattableString;

namespace Quarnby;

/// <summary>
/// Switches and numbers that the operators can change without an update. Each reader brings its own fallback and range, so
/// that no document, or a wrong one, can do harm. The last document is kept for the next start.
/// </summary>
public static partial class LiveOps
{
    public const string ProdPath = "liveops/config";
    public const string DevPath = "liveops/config_dev";

    /// <summary>A window lies between 2025 and 2100; anything else is a slip of the hand.</summary>
    public const long MinUnix = 1_735_689_600,
        MaxUnix = 4_102_444_800;

    /// <param name="Group">The devices that it is for; empty for all.</param>
    public readonly record struct RawEntry(string Group, string Key, double Value);

    /// <param name="Entries">How many were received.</param>
    /// <param name="Keys">How many are in effect here.</param>
    public readonly record struct ApplyResult(
        bool Ignored,
        bool ValuesChanged,
        bool ContentChanged,
        int Version,
        int PrevVersion,
        uint Hash,
        uint PrevHash,
        int Entries,
        int Keys
    );

    /// <summary>The server has sent other values.</summary>
    public static Signal OnChanged { get; } = new();

    /// <summary>How often that has happened.</summary>
    public static int Revision { get; private set; }

    private static readonly HashSet<string> ClampWarned = [],
        LowerOnlyWarned = [];
    private static LiveOpsDocument? s_current;
    private static string s_path = ProdPath;

    public static int ConfigVersion => Current.Version;
    public static LiveOpsSource Source => Current.Source;

    public static string ActivePath
    {
        get
        {
            EnsureLoaded();
            return s_path;
        }
    }

    private static LiveOpsDocument Current
    {
        get
        {
            EnsureLoaded();
            return s_current!;
        }
    }

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics()
    {
        (s_current, Revision) = (null, 0);
        ForgetWarnings();
    }

    public static void EnsureLoaded()
    {
        if (s_current is not null)
            return;
        s_path = DeviceFacts.IsDevelopment ? DevPath : ProdPath;
        s_current = TryParseCache(Prefs.GetText(CacheKey(s_path))) ?? new([], 0, 0, LiveOpsSource.Defaults);
    }

    public static bool TryGet(string? key, out double value) => Current.Values.TryGetValue(key ?? "", out value);

    public static bool Has(string? key) => TryGet(key, out _);

    public static bool IsOn(string? key, bool fallback) => TryGet(key, out var value) ? value != 0 : fallback;

    public static int GetInt(string key, int fallback, int min, int max) => (int)GetLong(key, fallback, min, max);

    public static long GetLong(string key, long fallback, long min, long max) =>
        max < min ? fallback
        : TryGet(key, out var value) ? (long)ClampChecked(key, Math.Round(value, MidpointRounding.AwayFromZero), min, max)
        : Math.Clamp(fallback, min, max);

    public static float GetFloat(string key, float fallback, float min, float max) =>
        !(min <= max) ? fallback
        : TryGet(key, out var value) ? (float)ClampChecked(key, value, min, max)
        : Math.Clamp(fallback, min, max);

    /// <summary>Warns once for each key until the values change.</summary>
    public static double ClampChecked(string key, double value, double min, double max)
    {
        var used = Math.Clamp(value, min, max);
        if (used != value && ClampWarned.Add(key))
            Log.Warning(Invariant($"[LiveOps] {key} = {value:0.####} вне [{min:0.####}..{max:0.####}] — использую {used:0.####}"));
        return used;
    }

    /// <summary>Whether now lies between the two times, which are unix seconds.</summary>
    public static bool IsWindowOpen(string startKey, string endKey, bool requireVerified) =>
        TryGet(startKey, out var start)
        && TryGet(endKey, out var end)
        && start >= MinUnix
        && end <= MaxUnix
        && (!requireVerified || GameClock.IsVerified)
        && start <= GameClock.UtcNowUnix
        && GameClock.UtcNowUnix < end;

    public static void RequestRefresh() => LiveOpsRunner.RequestFetch();

    public static void ReportVersionProperty() =>
        AnalyticsManager.SetProperty("liveops_v", Invariant($"{(ActivePath == DevPath ? "d" : "")}{ConfigVersion}"));

    /// <param name="parseNote">What the fetcher had to skip.</param>
    public static ApplyResult ApplyFromServer(string path, int version, List<RawEntry>? entries, string? parseNote)
    {
        if (path != ActivePath)
            return new() { Ignored = true };
        var before = Current;
        var now = new LiveOpsDocument([.. entries ?? []], version, GameClock.UtcNowUnix, LiveOpsSource.Server, parseNote ?? "");
        Prefs.Keep(CacheKey(path), BuildCache(now));
        s_current = now;
        var valuesChanged = !now.SameValues(before);
        if (valuesChanged)
        {
            ForgetWarnings();
            Revision++;
            OnChanged.Raise();
        }
        return new()
        {
            ValuesChanged = valuesChanged,
            ContentChanged = now.Version != before.Version || now.Hash != before.Hash,
            Version = now.Version,
            PrevVersion = before.Version,
            Hash = now.Hash,
            PrevHash = before.Hash,
            Entries = now.Entries.Count,
            Keys = now.Values.Count,
        };
    }

    private static void ForgetWarnings()
    {
        ClampWarned.Clear();
        LowerOnlyWarned.Clear();
    }
}
