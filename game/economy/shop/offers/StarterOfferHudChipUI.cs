/*
 * Shows the offer's time left on the HUD and opens the shop on a click. StarterPackManager gets
 * the chip from Ensure and then calls Show or Hide; Show stores the bundle and snapshot that the
 * texts, the timer and the analytics read. Between those calls Frame polls to dock the chip, count
 * down and withdraw it at zero. ApplyVisible alone decides whether the visual is drawn, from
 * _isWanted, the dock's compact state and the room left in it.
 */
using ShopTab = Quarnby.GemShopPanelUI.ShopTab;

namespace Quarnby;

/// <summary>Counts the starter offer down at the left of the HUD, and leads to the shop. Its manager says when it is wanted.</summary>
public sealed partial class StarterOfferHudChipUI : Manager<StarterOfferHudChipUI>
{
    private const string AnalyticsSource = "hud_offer";
    private const string VisualObjectName = "Visual";
    private const int DockOrder = -100;
    private const float DockWaitSeconds = 10;
    private const float PollInterval = 0.25f;

    /// <summary>
    /// Default is left out, so ResolveShopTab can't return it for a matching id.
    /// </summary>
    private static readonly ShopTab[] ShopTabs = [.. Enum.GetValues<ShopTab>().Where(static tab => tab != ShopTab.Default)];

    /// <summary>Comes and goes, so it is a child.</summary>
    public Node? visualRoot;
    public Button? button;
    public Image? picture;
    public Label? titleText,
        bonusText,
        timerText;
    public string shopTabId = "special";
    public bool hideInCar;
    public bool attachToDock = true;
    public float fullHeight = 64;
    public float compactHeight = 36;

    /// <summary>
    /// The scene in which the wait for the dock began, and when. Static, because no chip exists yet
    /// while the wait runs.
    /// </summary>
    private static (Scene Scene, double Since)? s_dockWait;

    private BundlePackData? _bundle;
    private StarterOfferSnapshot _snapshot;
    private bool _isInDock;
    private bool _isWanted;
    private bool _isShowTracked;
    /// <summary>
    /// Null until a height was applied, so the first call of ApplyHeight goes through in either
    /// state.
    /// </summary>
    private bool? _appliedCompact;
    private float _pollTimer;

    public bool HasRequiredRefs => visualRoot is not null && visualRoot != Node && timerText is not null;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_dockWait = null;

    protected override void Created()
    {
        if (visualRoot is null || visualRoot == Node)
            visualRoot = Node.Find(VisualObjectName);
        if (visualRoot is null)
            Log.Warning("[StarterOfferHudChip] Не задан visualRoot (дочерний объект с визуалом) — чип не покажется.");
        Listen((button ??= visualRoot?.GetInChildren<Button>(evenInactive: true))?.Clicked, OnClicked);
        // Until Show is called _isWanted is false, so this hides the visual.
        ApplyVisible();
    }

    protected override void Activated() => WhileActive.Listen(LocalizationManager.OnLanguageChanged, RefreshTexts);

    protected override void Frame()
    {
        if (!_isWanted || (_pollTimer += Time.RealDelta) < PollInterval)
            return;
        _pollTimer = 0;
        TryMoveToDock();
        // RemainingSeconds reads the clock at each call, so the stored snapshot goes on counting
        // without a new Show. At zero the chip withdraws by itself and doesn't wait for its
        // manager.
        _isWanted = _snapshot.RemainingSeconds > 0;
        UpdateTimer();
        ApplyVisible();
    }

    protected override void Destroyed()
    {
        HudLeftDock.Instance?.Detach(Node.Rect);
        // The next chip gets the full wait for the dock again, even in the same scene.
        s_dockWait = null;
    }

    /// <summary>The chip of this scene, made at the first call. None while it waits for a place.</summary>
    public static StarterOfferHudChipUI? Ensure(Node? template)
    {
        if (Instance is { } known)
            return known;
        var model = template?.Get<StarterOfferHudChipUI>();
        // With no template, or one without this component, the dock is wanted. A null parent means
        // that the caller should ask again; SyncHudChip does so on its next tick.
        if (FindParent(wantsDock: model?.attachToDock ?? true) is not { } parent)
            return null;
        if (template is not null && model is not { HasRequiredRefs: true })
            Log.Warning(
                "[StarterOfferHudChip] В корне hudChipPrefab нет StarterOfferHudChipUI либо пусты visualRoot / timerText — чип собран кодом."
            );
        var chip = model is { HasRequiredRefs: true } ? model.Node.Copy(parent).Get<StarterOfferHudChipUI>()! : BuildPlain(parent);
        // Docks at once if the dock is there. A chip that went to the canvas can still move later,
        // since Frame repeats the attempt.
        chip.TryMoveToDock();
        return chip;
    }

    public void Show(BundlePackData? bundle, StarterOfferSnapshot snapshot)
    {
        // The snapshot is a record struct and compares by value, so the manager's repeated calls
        // do nothing until the phase, the bounds or the bonus change. _isWanted is part of the
        // test so that a Show after Hide works with the same data.
        if (_isWanted && bundle == _bundle && snapshot == _snapshot)
            return;
        (_bundle, _snapshot, _isWanted) = (bundle, snapshot, bundle is not null);
        RefreshTexts();
        ApplyVisible();
    }

    public void Hide()
    {
        _isWanted = false;
        ApplyVisible();
    }

    /// <summary>
    /// Prefers the dock. While it is missing, the result is null for up to DockWaitSeconds in a
    /// scene, and after that the HUD canvas: a wait begun at 100 still gives null at 109 and the
    /// canvas at 110. A chip that doesn't want the dock gets the canvas at once.
    /// </summary>
    private static Node? FindParent(bool wantsDock)
    {
        if (wantsDock && HudLeftDock.Instance is { } dock)
            return dock.Content.Node;
        if (s_dockWait?.Scene != Scenes.Active)
            s_dockWait = (Scenes.Active, Time.RealNow);
        return wantsDock && Time.RealNow - s_dockWait!.Value.Since < DockWaitSeconds ? null : PartyUiBuild.ResolveHudCanvas()?.Node;
    }

    private void TryMoveToDock()
    {
        if (!attachToDock || _isInDock || HudLeftDock.Instance is not { } dock)
            return;
        dock.Attach(Node.Rect, DockOrder);
        _isInDock = true;
    }

    private void ApplyVisible()
    {
        var isCompact = HudLeftDock.Instance is { IsCompact: true };
        var isVisible = _isWanted && !(isCompact && hideInCar) && visualRoot is not null && HasRoom(isCompact);
        if (isVisible)
            ApplyHeight(isCompact);
        Node.GetOrAdd<LayoutItem>().IsFree = !isVisible;
        visualRoot?.IsActive = isVisible;
        // The state in the tree is tested, so a chip under a hidden parent isn't counted as shown.
        // An active visual also implies _isWanted, which Show sets only with a bundle, so _bundle
        // isn't null below.
        if (_isShowTracked || visualRoot is not { IsActiveInTree: true })
            return;
        _isShowTracked = true;
        MonetizationAnalytics.TrackOfferShow(_bundle!.iapProductId, AnalyticsSource, StarterPackManager.HoursLeft(_snapshot));
        visualRoot.Rect.Punch(0.12f, 0.4f);
    }

    /// <summary>In a crowded column an offer goes first, before a reward that waits below it.</summary>
    private bool HasRoom(bool compact) =>
        !_isInDock || HudLeftDock.Instance is not { } dock || dock.MostRoomFor(Node.Rect) >= HeightWhen(compact);

    /// <summary>
    /// The floor of 1 matters to HasRoom: with a height of 0, a column with no room left would
    /// still pass.
    /// </summary>
    private float HeightWhen(bool compact) => Math.Max(1, compact ? compactHeight : fullHeight);

    private void ApplyHeight(bool compact)
    {
        if (_appliedCompact == compact)
            return;
        _appliedCompact = compact;
        this.Height(HeightWhen(compact));
        bonusText?.Node.IsActive = !compact;
        picture?.Node.IsActive = !compact;
    }

    private void RefreshTexts()
    {
        if (_bundle is not { } bundle)
            return;
        var bonus = _snapshot.bonusActive ? StarterPackManager.FormatBonus(bundle) : "";
        // The second line shows the bonus if there is one, else this price. The bundle's own price
        // text stands in when the store gives none.
        var price = IAPManager.Instance?.GetLocalizedPriceByProductId(bundle.iapProductId) ?? bundle.fallbackPriceString;
        picture?.Sprite = bundle.icon;
        titleText?.Text = bundle.LocalizedName;
        bonusText?.Text = bonus.Length > 0 ? bonus : price;
        UpdateTimer();
    }

    private void UpdateTimer() => timerText?.Text = StarterPackManager.FormatRemaining(_snapshot.RemainingSeconds);

    private void OnClicked()
    {
        if (_bundle is null)
            return;
        UISoundManager.PlayClick();
        MonetizationAnalytics.TrackOfferClick(_bundle.iapProductId, AnalyticsSource, StarterPackManager.HoursLeft(_snapshot));
        if (GemShopPanelUI.Instance is not { } shop)
        {
            Log.Warning("[StarterOfferHudChip] GemShopPanelUI не найден в сцене — магазин не открыт.");
            return;
        }
        shop.OpenTab(ResolveShopTab(), AnalyticsSource);
    }

    private ShopTab ResolveShopTab()
    {
        foreach (var tab in ShopTabs)
            if (ShopValueMath.Is(GemShopPanelUI.TabId(tab), shopTabId.Trim()))
                return tab;
        // An empty id that matches no tab leads to Special without a warning.
        if (shopTabId.Length > 0)
            Log.Warning($"[StarterOfferHudChip] Неизвестная вкладка магазина «{shopTabId}» — открываю «Акции».");
        return ShopTab.Special;
    }
}
