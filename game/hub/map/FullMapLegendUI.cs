namespace Quarnby;

/// <summary>Explains the signs of the full map: a row for each kind of place, with how many of them there are.</summary>
public sealed class FullMapLegendUI : Widget
{
    private const int PlayerOrder = -2,
        TargetOrder = -1;
    private const float ScrollSpeed = 900;

    private static readonly Comparison<Entry> EntryComparison = CompareEntries;

    public Node panelRoot = null!;
    public Button toggleButton = null!;
    public Label toggleLabel = null!;
    public Button closeButton = null!;
    public Label titleText = null!;
    public ScrollView scrollRect = null!;
    public RowList<FullMapLegendRowUI> rows = null!;
    public Image playerIconSource = null!;

    private readonly List<Entry> _entries = [];

    /// <summary>By the data's name in the legend where it has one, else by the data itself.</summary>
    private readonly Dictionary<object, int> _entryOf = [];
    private bool _dirty;

    public bool IsOpen { get; private set; }

    private Subscriptions WhileOpen => field ??= NewSubscriptions();

    private readonly record struct Entry(Sprite? Sprite, Color Color, string Name, int Order, int Count = 0);

    protected override void Prepare()
    {
        Listen(toggleButton.Clicked, Toggle);
        Listen(closeButton.Clicked, Hide);
        panelRoot.IsActive = IsOpen;
    }

    protected override void LateFrame()
    {
        if (_dirty)
            Rebuild();
        if (IsOpen && Modal.LetsKeysReach(Node))
            FollowKeys();
    }

    public void Show()
    {
        Hide();
        IsOpen = panelRoot.IsActive = true;
        WhileOpen.Listen(MapManager.Instance?.OnPOIRegistered, MarkDirty);
        WhileOpen.Listen(MapManager.Instance?.OnPOIUnregistered, MarkDirty);
        WhileOpen.Listen(LocalizationManager.OnLanguageChanged, MarkDirty);
        Rebuild();
        scrollRect.Offset = Vector2.Zero;
    }

    public void Hide()
    {
        IsOpen = _dirty = panelRoot.IsActive = false;
        WhileOpen.LeaveAll();
    }

    public void Toggle()
    {
        if (IsOpen)
            Hide();
        else
            Show();
    }

    public void OnMapOpened() => Show();

    public void OnMapClosed() => Hide();

    private void MarkDirty() => _dirty = true;

    private void MarkDirty(MapPOI poi) => MarkDirty();

    /// <summary>The arrows belong to the map.</summary>
    private void FollowKeys()
    {
        var way = Held(Key.PageDown, Key.GamepadRightShoulder) - Held(Key.PageUp, Key.GamepadLeftShoulder);
        if (way != 0)
            scrollRect.Offset += new Vector2(0, way * ScrollSpeed * Time.RealDelta);

        static int Held(Key key, Key padKey) => Input.IsHeldAnew(key) || Input.IsHeldAnew(padKey) ? 1 : 0;
    }

    private void Rebuild()
    {
        _dirty = false;
        _entries.Clear();
        _entryOf.Clear();
        if (playerIconSource.Sprite is { } arrow)
            _entries.Add(new(arrow, playerIconSource.Color, Loc.Get("map_legend_you"), PlayerOrder));
        if (FullMapPanelUI.Instance is { TargetMarkerSprite: { } marker } map)
            _entries.Add(new(marker, map.TargetMarkerColor, Loc.Get("map_legend_target"), TargetOrder));
        foreach (var poi in MapManager.Instance?.RegisteredPOIs ?? [])
            if (poi is { IsVisible: true, Data: { showOnFullmap: true, showInLegend: true } data })
                Count(data);
        _entries.Sort(EntryComparison);
        rows.Show(
            _entries,
            static (row, entry) => row.Set(entry.Sprite, entry.Color, entry.Name, entry.Count < 2 ? "" : $"×{entry.Count}")
        );
    }

    private void Count(MapPOIData data)
    {
        object key = data.legendNameKey != "" ? data.legendNameKey : data;
        if (_entryOf.TryAdd(key, _entries.Count))
            _entries.Add(new(data.icon, data.iconColor, ResolveName(data), (int)data.poiType));
        var index = _entryOf[key];
        _entries[index] = _entries[index] with { Count = _entries[index].Count + 1 };
    }

    private static string ResolveName(MapPOIData data) =>
        data.legendNameKey != "" ? Loc.Get(data.legendNameKey)
        : data.displayName != "" ? Loc.Get(data.displayName)
        : data.poiType.ToString();

    private static int CompareEntries(Entry a, Entry b) =>
        a.Order != b.Order ? a.Order.CompareTo(b.Order) : string.CompareOrdinal(a.Name, b.Name);
}
