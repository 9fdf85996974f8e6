namespace Quarnby;

/// <summary>
/// The mode in which the owner furnishes his flat, looking down on it. It changes nothing itself: every placing, move and sale
/// goes through <see cref="ApartmentDecorManager"/>.
/// </summary>
public sealed partial class FurnitureEditController : Manager<FurnitureEditController>
{
    public float sellConfirmSeconds = 4;
    public bool hideWholeHud = true;
    public List<string> keepInEditMode = [];
    public List<string> hideInEditMode = ["MobileControlsWalk"];
    public Vector2 editButtonOffset = new(-140, 40);

    private readonly List<Node> _hiddenHud = new(64);
    private readonly WalkingLock _walking = new();
    private Node[]? _hudCache;

    public enum EditState
    {
        Off = 0,
        Idle = 1,
        Placing = 2,
        Selected = 3,
        Moving = 4,
    }

    /// <summary>After every change that the HUD shows.</summary>
    public Signal OnStateChanged { get; } = new();

    public EditState State { get; private set; }
    public bool IsActive => State != EditState.Off;
    public bool HasGhost => State is EditState.Placing or EditState.Moving;
    public Vector2 EditButtonOffset => editButtonOffset;

    /// <summary>Known from the first opening on.</summary>
    public ApartmentDecorManager Decor { get; private set; } = null!;

    protected override void Activated() => WhileActive.Listen(ApartmentSession.OnChanged, SessionChanged);

    protected override void Started() => Listen(ApartmentDecorManager.Instance?.OnDecorApplied, FurnitureEditButtonUI.RefreshVisibility);

    protected override void Frame()
    {
        if (!IsActive)
            return;
        if (FurnitureEditHudUI.Instance is not { } hud || Modal.LetsKeysReach(hud.Node))
        {
            HandlePointer();
            HandleKeys();
        }
        if (_sell.Lapses())
            OnStateChanged.Raise();
    }

    public bool Enter()
    {
        if (IsActive)
            return true;
        if (ApartmentDecorManager.Instance is not { } decor || !ApartmentSession.IsOwner)
            return Refuse(FurnitureTexts.NotOwner);
        if (!decor.CanEdit || ApartmentInteriorLoader.Instance is { IsBusy: true })
            return Refuse(FurnitureTexts.Blocked);
        (Decor, State, _pointerDown) = (decor, EditState.Idle, false);
        _walking.Take();
        SetupCamera();
        HideHud(true);
        FurnitureGridOverlay.ShowAll(decor.Grids, true);
        FurnitureEditHudUI.Ensure()?.Show(this);
        FurnitureCatalogPanelUI.Ensure()?.Show(this);
        FurnitureEditButtonUI.RefreshVisibility();
        LogAnalytics("furn_edit_open", decor.PlacedCount);
        OnStateChanged.Raise();
        return true;
    }

    /// <summary>Closes the mode, saves and publishes.</summary>
    public void Done()
    {
        if (!IsActive)
            return;
        ForceClose();
        Decor.Commit(static isPublished => Toast(FurnitureTexts.Committed(isPublished)));
        LogAnalytics("furn_edit_done", Decor.PlacedCount);
    }

    /// <summary>What was changed stays in the document, marked as not published.</summary>
    public void ForceClose()
    {
        if (!IsActive)
            return;
        CancelGhost();
        Deselect();
        Close();
    }

    /// <summary>Escape: drops the ghost, else the selection, else finishes.</summary>
    public void Back()
    {
        if (State == EditState.Idle)
            Done();
        else
            CancelCurrent();
    }

    private void Close()
    {
        HideHud(false);
        FurnitureGridOverlay.ShowAll(Decor.Grids, false);
        ReleaseCamera();
        FurnitureCatalogPanelUI.Instance?.Hide();
        FurnitureEditHudUI.Instance?.Hide();
        _walking.Release();
        Decor.FreePlayer();
        (State, _pointerDown) = (EditState.Off, false);
        FurnitureEditButtonUI.RefreshVisibility();
        OnStateChanged.Raise();
    }

    private void SessionChanged()
    {
        if (!ApartmentSession.IsInside)
            ForceClose();
        if (ApartmentSession.IsOwner)
            FurnitureEditButtonUI.Ensure(this);
        FurnitureEditButtonUI.RefreshVisibility();
    }

    private void Become(EditState state)
    {
        State = state;
        OnStateChanged.Raise();
    }

    private void HideHud(bool hide)
    {
        if (!hide)
            _hiddenHud.ForEach(static node => node.Live?.IsActive = true);
        _hiddenHud.Clear();
        if (!hide)
            return;
        _hudCache ??= [.. hideInEditMode.Select(static name => Scenes.FindNamed(name)).OfType<Node>()];
        if (hideWholeHud && PartyUiBuild.ResolveHudCanvas()?.Node is { } canvas)
        {
            Component?[] kept =
            [
                FurnitureEditHudUI.Instance,
                FurnitureCatalogPanelUI.Instance,
                FurnitureEditButtonUI.Instance,
                HudHintToastUI.Instance,
            ];
            HideChildren(canvas, [.. kept.OfType<Component>().Select(static one => one.Node)]);
        }
        foreach (var node in _hudCache)
            SwitchOff(node);
    }

    private void HideChildren(Node parent, Node[] kept)
    {
        foreach (var child in parent.Children)
        {
            if (kept.Contains(child) || keepInEditMode.Contains(child.Name))
                continue;
            if (kept.Any(one => one.IsBelow(child)))
                HideChildren(child, kept);
            else
                SwitchOff(child);
        }
    }

    private void SwitchOff(Node node)
    {
        if (node.Live is not { IsActive: true })
            return;
        node.IsActive = false;
        _hiddenHud.Add(node);
    }

    private static bool Refuse(string why)
    {
        UISoundManager.PlayError();
        Toast(why);
        return false;
    }

    private static void Toast(string message) => HudHintToastUI.Instance?.Show(message);

    private static void LogAnalytics(string eventName, int value) =>
        AnalyticsManager.Instance?.LogCustomEvent(eventName, AnalyticsParam.Of("n", value));
}
