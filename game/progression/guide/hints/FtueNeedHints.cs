namespace Quarnby;

/// <summary>After the guide's core steps, explains a situation when the player first meets it: each once in a saved game.</summary>
public sealed partial class FtueNeedHints : Manager<FtueNeedHints>, ISaved<FtueHintsSaveData>
{
    public const string HintRigBreakdown = "rig_breakdown",
        HintOilBoom = "oil_boom",
        HintShop = "shop",
        HintForest = "forest",
        HintWarehouse = "warehouse_unload",
        HintMarket = "market",
        HintOrders = "orders",
        HintSalary = "salary",
        HintGarage = "garage",
        HintOfficeMaterials = "office_materials",
        HintDriverVehicle = "driver_vehicle",
        HintHudRun = "hud_run",
        HintHudStaff = "hud_staff",
        HintHudWarehouse = "hud_warehouse";

    private const float PollInterval = 1,
        PulseHintSeconds = 90,
        TempMarkerSeconds = 25,
        ToastSeconds = 6,
        SaveDelaySeconds = 3,
        JoiningSeconds = 0.5f;
    private const int RestoringFrames = 3;

    /// <summary>A pulse began or ended, or the control that it means may be another one now.</summary>
    public static Signal OnActiveHintChanged { get; } = new();

    private readonly HashSet<string> _shown = [];
    private float _pollTimer;
    private string? _activePulseHint;
    private double _pulseExpiresAt;
    private Node? _tempMarkerTarget;
    private double _tempMarkerUntil;

    public string? ActivePulseHint => Time.RealNow < _pulseExpiresAt ? _activePulseHint : null;

    private static FtueManager? Guide => FtueManager.Instance;
    private static bool IsCoreCompleted => Guide?.IsFtueCompleted() == true;

    protected override void Started() => Run(ListenOnceRestored());

    protected override void Frame()
    {
        if ((_pollTimer += Time.RealDelta) < PollInterval)
            return;
        _pollTimer = 0;
        UpdateTempMarker();
        // On a slow computer the first poll comes before the hints know what is no news.
        if (!IsCoreCompleted || !_isRestored)
            return;
        CheckForest();
        CheckWarehouse();
        CheckMarket();
        CheckRun();
        IntroduceHud();
        if (ActivePulseHint is null)
            ClearPulse();
    }

    protected override void Destroyed() => FtueHintBubble.Hide();

    public bool IsShown(string? id) => id is not null && _shown.Contains(id);

    public bool CanShow(string? id) => IsCoreCompleted && !string.IsNullOrEmpty(id) && !IsShown(id);

    public void MarkShown(string? id)
    {
        if (!string.IsNullOrEmpty(id) && _shown.Add(id))
            SaveManager.Instance?.RequestDeferredSave(SaveDelaySeconds);
    }

    /// <summary>For the hints whose moment the first day's guide knows. False for any other, and for one that was shown.</summary>
    public bool Trigger(string? id)
    {
        if (!CanShow(id))
            return false;
        switch (id)
        {
            case HintGarage:
                ShowToast(id, Loc.GetOr("ftue5_hint_garage", "Пикап отправлен в гараж — забрать его можно там."), FindParkedVehicleSpot());
                return true;
            case HintHudStaff:
                ShowOnHud(id, StaffText, Guide?.HudStaffCounter, FtueHighlightId.HudStaffCounter);
                return true;
            case HintHudWarehouse:
                ShowOnHud(id, WarehouseText, Guide?.HudWarehouseCounter, FtueHighlightId.HudWarehouseCounter);
                return true;
            case HintSalary:
                MarkShown(id);
                return true;
            default:
                return false;
        }
    }

    public bool WantsRigRepairPulse(OilRigController? rig) =>
        ActivePulseHint == HintRigBreakdown && rig.Live is { ConditionNormalized: <= 0 };

    /// <summary>Vehicles that a load puts into the garage are no news to the player.</summary>
    private IEnumerator<Wait> ListenOnceRestored()
    {
        yield return Wait.Frames(RestoringFrames);
        RememberHud();
        ListenToOccasions();
    }

    private void Record(string id)
    {
        MarkShown(id);
        FtueAnalytics.Hint(id, FtueAnalytics.ReasonNeed);
    }

    private void ShowToast(string id, string text, Node? place = null)
    {
        Record(id);
        HudHintToastUI.Instance?.ShowNext(text, ToastSeconds);
        ShowTempMarker(place);
    }

    private void ShowOnHud(string id, string text, Rectangle? anchor, FtueHighlightId highlight)
    {
        Record(id);
        Run(PointWhenHudIsSeen(text, anchor, highlight));
    }

    /// <summary>The counters change while the management window covers them.</summary>
    private IEnumerator<Wait> PointWhenHudIsSeen(string text, Rectangle? anchor, FtueHighlightId highlight)
    {
        // It may only just be joining the HUD.
        yield return Wait.RealSeconds(JoiningSeconds);
        while (anchor is not null && (Input.IsHeldBack || IsMentorSpeaking || FtueHintBubble.IsShown))
            yield return Wait.Frame;
        if (!FtueHintBubble.Show(anchor, text, ToastSeconds, this, highlight))
            HudHintToastUI.Instance?.ShowNext(text, ToastSeconds);
    }

    /// <summary>Only a marker that nobody else is using.</summary>
    private void ShowTempMarker(Node? target)
    {
        if (
            target is null
            || Guide?.Player is not { } player
            || FtueTargetMarker.Instance is not { } marker
            || marker.GetCurrentTarget() is not null
        )
            return;
        marker.Show(target, player);
        (_tempMarkerTarget, _tempMarkerUntil) = (target, Time.RealNow + TempMarkerSeconds);
    }

    private void UpdateTempMarker()
    {
        if (_tempMarkerTarget.Live is not { } target)
            return;
        var isReached =
            Guide is { Player: { } player } guide && Vector3.Distance(player.Position, target.Position) <= guide.WalkReachDistance;
        if (!isReached && Time.RealNow < _tempMarkerUntil)
            return;
        if (FtueTargetMarker.Instance is { } marker && marker.GetCurrentTarget() == target)
            marker.Hide();
        _tempMarkerTarget = null;
    }

    private void SetPulse(string id, float seconds)
    {
        (_activePulseHint, _pulseExpiresAt) = (id, Time.RealNow + seconds);
        OnActiveHintChanged.Raise();
    }

    private void ClearPulse()
    {
        if (_activePulseHint is null)
            return;
        _activePulseHint = null;
        OnActiveHintChanged.Raise();
    }

    public void LoadFromSave(FtueHintsSaveData? record)
    {
        _shown.Clear();
        _shown.UnionWith((record?.shownHintIds ?? []).Where(static id => !string.IsNullOrEmpty(id)));
        _knownHud.Clear();
        _knownHud.UnionWith(record?.knownHudIds ?? []);
        ReadOrders();
    }

    public FtueHintsSaveData GetSaveData() => new() { shownHintIds = [.. _shown], knownHudIds = [.. _knownHud] };
}
