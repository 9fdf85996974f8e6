namespace Quarnby;

/// <summary>Which style each highlight has, and how the hint bubble looks.</summary>
public sealed class FtueHighlightConfig
{
    public sealed class Entry
    {
        public string label = "";
        public FtueHighlightId id;
        public bool enabled = true;
        public FtueHighlightStyle? style;
    }

    public const string ResourcesName = "FtueHighlightConfig";

    public bool highlightsEnabled = true;
    public FtueHighlightStyle? defaultButtonStyle,
        defaultFrameStyle,
        defaultTextStyle;
    public Entry[] entries = [];

    public Color bubbleBackground = new(0.07f, 0.09f, 0.13f, 0.97f);
    public bool bubbleOutline = true;
    public Color bubbleOutlineColor = new(1, 0.82f, 0.2f);
    public float bubbleOutlineWidth = 3;
    public float bubbleWidth = 560;
    public float bubbleFontSize = 30;
    public Color bubbleTextColor = Color.White;

    public static Signal Changed { get; } = new();

    private static FtueHighlightConfig? s_instance;
    private Dictionary<FtueHighlightId, Entry>? _index;

    public static FtueHighlightConfig Instance =>
        s_instance ??= (Resources.Exists(ResourcesName) ? Resources.Load<FtueHighlightConfig>(ResourcesName) : null) ?? new();

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_instance = null;

    /// <summary>After an edit: the highlights on the screen look up their styles again.</summary>
    public static void NotifyChanged() => Changed.Raise();

    /// <summary>None: that element isn't highlighted.</summary>
    public FtueHighlightStyle? Resolve(FtueHighlightId id) =>
        !highlightsEnabled || Find(id) is { enabled: false } ? null : Find(id)?.style ?? DefaultFor(FtueHighlightIds.KindOf(id));

    public Entry? Find(FtueHighlightId id) => EnsureIndex().GetValueOrDefault(id);

    public FtueHighlightStyle DefaultFor(FtueHighlightKind kind) =>
        kind switch
        {
            FtueHighlightKind.Text => defaultTextStyle,
            FtueHighlightKind.Frame => defaultFrameStyle,
            _ => defaultButtonStyle,
        } ?? FtueHighlightStyle.BuiltIn(kind);

    public void Reindex() => _index = null;

    /// <summary>Of two entries with one id the first counts.</summary>
    private Dictionary<FtueHighlightId, Entry> EnsureIndex() =>
        _index ??= entries.Where(static entry => entry.id >= 0).DistinctBy(static entry => entry.id).ToDictionary(static entry => entry.id);
}
