/*
 * Runs the factory window: opening, closing, listening, refreshing and short messages. Open hands
 * a factory to the panel, and OpenInternal drops the choices of the last visit before it picks a
 * start selection. While the window is open most events only set _dirty, and Frame turns any
 * number of such marks into one RefreshAll. Without a mark, Frame calls just RefreshLive once its
 * time has come.
 */
using static Quarnby.MiniFactoryController;

namespace Quarnby;

/// <summary>The factory's desk. It asks and shows; every change goes through the factory, whose events bring a refresh.</summary>
public sealed partial class MiniFactoryPanelUI : WindowPanel<MiniFactoryPanelUI>
{
    private const float LiveInterval = 0.25f,
        MessageSeconds = 2.4f;

    /// <summary>
    /// Texts of Times for 0 to 127, each built on first use and then kept. The cast to uint there
    /// turns a negative number into a huge one, so it misses this array instead of indexing before
    /// its start.
    /// </summary>
    private static readonly string?[] s_times = new string?[128];

    public TimedMessage message = null!;

    private MiniFactoryController _factory = null!;
    private bool _dirty;
    private double _nextLiveAt;

    // What a colour says here: at hand; missing or blocked; to come from the queue or from part jobs.
    private static Color OkColor => Theme.Good;
    private static Color BadColor => Theme.CannotPay;
    private static Color PlannedColor => Theme.Gold;
    private static Color SubColor => Theme.Text2;

    protected override float OpeningVolume => 1;

    protected override void Prepare()
    {
        Listen(tabBar.Chosen, line => SelectTab((MiniFactoryLine)line));
        Listen(lineLockButton.Clicked, OnLineLockClicked);
        Listen(inputTakeButton.Clicked, OnTakeInputClicked);
        Listen(roads.upgrade.Clicked, OnRoadsClicked);
        PrepareOrderCard();
    }

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        // RefreshAll ends with RefreshLive, so a frame needs only one of the two.
        if (_dirty)
            RefreshAll();
        else if (Time.RealNow >= _nextLiveAt)
            RefreshLive();
        MoveBelt();
    }

    public static void Open(MiniFactoryController? factory)
    {
        // An open panel keeps its factory: a call for another one does nothing until the window is
        // closed.
        if (factory is not null && Instance is { IsOpen: false } panel)
            panel.OpenInternal(factory);
    }

    public static void Hide() => Instance?.Close();

    public override void Close()
    {
        HideFlyer();
        base.Close();
    }

    /// <summary>"×5"</summary>
    public static string Times(int n) => (uint)n < s_times.Length ? s_times[n] ??= $"×{n}" : $"×{n}";

    /// <summary>
    /// Uses _factory without a check, so it must be set before the window starts to listen.
    /// </summary>
    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(_factory.OnStateChanged, MarkDirty);
        events.Listen(_factory.OnCycleFinished, OnCycleFinished);
        events.Listen(RecipeBookManager.Instance?.OnBookChanged, MarkDirty);
        events.Listen(ProfessionManager.Instance?.OnLevelUp, OnLevelUp);
        events.Listen(RoadManager.Instance?.OnChanged, MarkDirty);
        events.Listen(ResourceWarehouse.Instance?.OnResourceChanged, OnStored);
        events.Listen(ResearchLabManager.Instance?.OnStateChanged, MarkDirty);
        events.Listen(ToolManager.Instance?.OnToolsChanged, MarkDirty);
        events.Listen(LocalizationManager.OnLanguageChanged, MarkDirty);
    }

    private void OpenInternal(MiniFactoryController factory)
    {
        (_factory, _inputSel) = (factory, null);
        // Forgotten together with _inputSel, as the factory may be another one than last time.
        Array.Clear(_tabRecipe);
        ShowWindow();
        message.Hide();
        HideFlyer();
        ScrollToStart(listScroll, outputScroll, queueScroll);
        PickStartSelection();
        if (Input.Device != InputDevice.Gamepad)
            StartKeysAt(mainButton);
    }

    private void MarkDirty() => _dirty = true;

    /// <summary>
    /// Neither profession nor level is looked at, so any level-up brings a full refresh.
    /// </summary>
    private void OnLevelUp(ProfessionType profession, int level) => MarkDirty();

    /// <summary>Rigs and staff change the warehouse all the time; few of its amounts are shown here.</summary>
    private void OnStored(ResourceType type, int amount) =>
        _dirty |=
            type is ResourceType.Asphalt or ResourceType.Crate
            || type == _cityType
            || (_plan.verdict == OrderVerdict.MissingInput && type == _plan.missingType);

    private void RefreshAll()
    {
        // Cleared first, so that a mark set by an event during the refresh survives and brings
        // another one in the next frame.
        _dirty = false;
        window.title.Text = Loc.GetOr(_factory.titleKey, "Минизавод");
        RefreshCityOrder();
        RefreshTabs();
        RefreshRecipes();
        RefreshOrder();
        RefreshInputs();
        RefreshOutputs();
        RefreshQueue();
        RefreshLive();
    }

    private void ShowMessage(string? text, bool isError = false)
    {
        // An empty text is ignored and leaves an earlier message standing.
        if (!string.IsNullOrEmpty(text))
            message.Show(text, MessageSeconds, isError ? BadColor : Theme.Text);
    }

    /// <summary>
    /// The error sound plays even when there is no reason to show.
    /// </summary>
    private void Refuse(string? reason)
    {
        GameSfx.Play2D("ui_error");
        ShowMessage(reason, isError: true);
    }

    /// <summary>
    /// Without a warehouse everything counts as zero in stock.
    /// </summary>
    private static int InWarehouse(ResourceType type) => ResourceWarehouse.Instance?.GetAmount(type) ?? 0;

    /// <summary>None for what isn't traded.</summary>
    private static string? MarketPrice(ResourceType type) =>
        MarketDealManager.IsTradable(type) && ProductPriceService.Instance is { } prices ? ResearchInfo.Money(prices.GetPrice(type)) : null;

    /// <summary>
    /// Rounded up, so that a wait never reads as zero while a fraction of a second is left: 0.2
    /// becomes 1, and 61 stays 61.
    /// </summary>
    private static string Clock(float seconds) => ResearchInfo.Clock((long)MathF.Ceiling(seconds));

    private static void ScrollToStart(params ReadOnlySpan<ScrollView> views)
    {
        foreach (var view in views)
        {
            // Stopped before the offset is reset, since leftover scrolling could carry the view
            // away from its start again.
            view.StopMovement();
            view.Offset = Vector2.Zero;
        }
    }
}
