namespace Quarnby;

/// <summary>The shop's tabs, each with an id for lookups and analytics. The bar colours them, shows their pages and hears the keys.</summary>
public sealed class ShopTabsUI : Widget
{
    private const string NoTab = "none",
        KeyPrefix = "shop_tab_",
        PagePrefix = "Tab";
    private const float SoundVolume = 0.9f;

    [Authored]
    public sealed class Tab
    {
        public Button button = null!;
        public Node content = null!;
        public Node newDot = null!;
        public ScrollView scroll = null!;
        public string labelLocKey = "";

        /// <summary>Empty: the id comes from the label's key, or else from the page's name.</summary>
        public string analyticsId = "";
    }

    public Tab[] tabs = [];
    public TabBar bar = null!;

    /// <summary>At every selection, also of the same tab again.</summary>
    public Signal<int> OnTabShown { get; } = new();

    public int TabCount => tabs.Length;

    /// <summary>−1 before the first selection.</summary>
    public int CurrentIndex { get; private set; } = -1;
    public string CurrentTabId => GetTabId(CurrentIndex);

    private string[] TabIds => field ??= [.. tabs.Select(IdOf)];

    protected override void Prepare() => Listen(bar.Chosen, Show);

    protected override void Activated() =>
        Select(CurrentIndex >= 0 ? CurrentIndex : Array.FindIndex(tabs, static tab => tab.button.Node.IsActive));

    /// <summary>What a tap does: another tab comes with its sound, and is reported.</summary>
    public void Show(int index)
    {
        if (index == CurrentIndex)
            return;
        GameSfx.Play2D("ui_tab_switch", SoundVolume);
        Select(index);
        MonetizationAnalytics.TrackShopTab(CurrentTabId);
    }

    public void SwitchTo(int index) => Show(index);

    /// <summary>Without sound and analytics.</summary>
    public void Select(int index)
    {
        if (TabCount == 0)
            return;
        CurrentIndex = Math.Clamp(index, 0, TabCount - 1);
        bar.Select(CurrentIndex);
        var list = tabs[CurrentIndex].scroll;
        list.StopMovement();
        list.Offset = Vector2.Zero;
        OnTabShown.Raise(CurrentIndex);
    }

    /// <summary>−1 when no tab has the id.</summary>
    public int IndexOf(string? tabId) => Array.IndexOf(TabIds, tabId);

    public string GetTabId(int index) => TabIds.ElementAtOrDefault(index) ?? NoTab;

    public Node? GetContent(int index) => TabAt(index)?.content;

    public ScrollView? GetScroll(int index) => TabAt(index)?.scroll;

    public bool IsTabVisible(int index) => TabAt(index)?.button.Node.IsActive ?? false;

    public void SetTabVisible(int index, bool visible) => TabAt(index)?.button.Node.IsActive = visible;

    public void SetNewDot(int index, bool on) => TabAt(index)?.newDot.IsActive = on;

    private Tab? TabAt(int index) => tabs.ElementAtOrDefault(index);

    private static string IdOf(Tab tab, int index) =>
        tab.analyticsId.Length > 0 ? tab.analyticsId.Trim()
        : tab.labelLocKey.Length > 0 ? Without(KeyPrefix, tab.labelLocKey.Trim())
        : Without(PagePrefix, tab.content.Name.Trim()) is { Length: > 0 } page ? page.ToLowerInvariant()
        : $"tab{index}";

    private static string Without(string prefix, string name) =>
        name.Length > prefix.Length && name.StartsWith(prefix, StringComparison.Ordinal) ? name[prefix.Length..] : name;
}
