/*
 * Shows the lab's status in one of three layouts and passes its buttons on to the window's panel
 * or the lab manager. Refresh picks the mode from the manager, swaps the layout when the mode has
 * changed and fills in that mode's texts; between refreshes Tick moves only the countdown of a
 * running research. The _shown fields remember what is on screen so that Tick and the layout swap
 * can skip unchanged values, and resetting them forces a redraw. Init must run first, since the
 * queue handlers need the panel.
 */
namespace Quarnby;

/// <summary>What the lab is doing: it waits for its permit, stands idle, or runs a research with a queue behind it.</summary>
public sealed class ResearchLabStatusUI : Widget
{
    /// <summary>
    /// The skip is offered only above this many seconds left: at 46 the button is shown, at 45 it
    /// is hidden.
    /// </summary>
    public const long AdSkipMinSeconds = 45;

    private enum Mode
    {
        Permit,
        Idle,
        Active,
    }

    public Image portrait = null!,
        stateChip = null!;
    public Func<Sprite> scientistPicture = null!;
    public Label stateText = null!;

    public Node permitRoot = null!;
    public Button permitButton = null!;
    public Label permitButtonText = null!;

    public Node idleRoot = null!;
    public Label availableText = null!,
        affordableText = null!;

    public Node activeRoot = null!;
    public Button activeSelectButton = null!,
        speedUpButton = null!;
    public Image activeIcon = null!,
        activeFill = null!;
    public Label activeNameText = null!,
        activeTimeText = null!,
        speedUpCostText = null!;
    public RewardedButtonUI adSkipButton = null!;

    public Node queueRoot = null!;
    public Label queueCaptionText = null!;
    public Button[] queueSlotButtons = [],
        queueCancelButtons = [];
    public Label[] queueSlotNames = [];

    public Color freeColor = new(0.42f, 0.6f, 0.31f, 1);
    public Color busyColor = Theme.InkWarning;
    public Color lockedColor = new(0.55f, 0.56f, 0.58f, 1);
    public Color permitTint = Theme.GoldButton;
    public Color permitBlockedTint = Theme.Idle;
    public Color queueNameColor = Theme.Ink;
    public Color queueEmptyColor = Theme.Ink2;

    private ResearchLabPanelUI _panel = null!;
    /// <summary>
    /// Null before the first Refresh and after InvalidateTexts; it equals no mode, so the next
    /// Refresh runs ShowMode.
    /// </summary>
    private Mode? _shownMode;
    private int _shownActive = -1;
    /// <summary>
    /// Set to -1 for each newly drawn entry, so that Tick writes its clock even if the entry before
    /// it had the same time left.
    /// </summary>
    private long _shownSeconds = -1;

    private static ResearchLabManager? Lab => ResearchLabManager.Instance;

    public void Init(ResearchLabPanelUI panel)
    {
        _panel = panel;
        Listen(permitButton.Clicked, panel.BuyPermit);
        Listen(activeSelectButton.Clicked, panel.SelectActive);
        Listen(speedUpButton.Clicked, HandleSpeedUp);
        adSkipButton.Bind(HandleAdSkipReward, null);
        for (var i = 0; i < queueSlotButtons.Length; i++)
        {
            // A for loop has one i for all its passes, so a handler that captured it would see the
            // final length instead of its own slot.
            var slot = i;
            Listen(queueSlotButtons[i].Clicked, () => HandleQueueSelect(slot));
            Listen(queueCancelButtons[i].Clicked, () => HandleQueueCancel(slot));
        }
    }

    /// <summary>
    /// Clearing the mode is enough for a full rewrite: ShowMode resets _shownActive, which makes
    /// RefreshActive redo the name, icon and clock. Until that Refresh, Tick does nothing.
    /// </summary>
    public void InvalidateTexts() => _shownMode = null;

    public void Refresh(ResearchLabManager manager)
    {
        var mode =
            !manager.HasPermit ? Mode.Permit
            : manager.IsResearching ? Mode.Active
            : Mode.Idle;
        if (mode != _shownMode)
            ShowMode(mode);
        if (mode == Mode.Permit)
            RefreshPermit(manager);
        else if (mode == Mode.Idle)
            RefreshIdle(manager);
        else
            RefreshActive(manager);
    }

    public void Tick(ResearchLabManager manager)
    {
        // Only Refresh switches layouts, so a Tick between the end of a research and the next
        // Refresh leaves the last figures in place.
        if (_shownMode != Mode.Active || !manager.IsResearching || manager.RemainingSeconds == _shownSeconds)
            return;
        _shownSeconds = manager.RemainingSeconds;
        activeFill.FillAmount = manager.Progress01;
        activeTimeText.Text = ResearchInfo.Clock(_shownSeconds);
        speedUpCostText.Text = $"{manager.GetSpeedUpGemsCost()}";
        adSkipButton.SetHostVisible(_shownSeconds > AdSkipMinSeconds);
    }

    public void HandleEntryCompleted(int entry)
    {
        if (_shownMode == Mode.Active && entry == _shownActive)
            DropStaleAdSkipRequest();
    }

    /// <summary>A video that is still loading was asked for another research than the one it would now shorten.</summary>
    public void DropStaleAdSkipRequest()
    {
        var placement = RewardedPointsManager.GetPlacement(adSkipButton.PointId);
        // The pending request gets a guard that answers false whatever the state of the lab. The
        // log line is written only if there was a request and the ads manager took the guard.
        if (adSkipButton.IsRequestPending && AdsManager.Instance?.SetPendingRewardedGuard(placement, AdSkipNoLongerWanted) == true)
            Log.Info("[ResearchLabStatusUI] Исследование сменилось, пока грузился ролик «−30 мин» — запрос рекламы снят.");
    }

    private static bool AdSkipNoLongerWanted() => false;

    private static void HandleSpeedUp() => Lab?.RequestSpeedUpWithGems();

    private void HandleAdSkipReward()
    {
        // With no lab, or when the lab declines the skip, the result is not true and the use of
        // the rewarded point is given back.
        if (Lab?.ApplyAdSkip() != true)
            RewardedPointsManager.RefundUse(adSkipButton.PointId);
    }

    /// <summary>
    /// The entry is looked up at the press, not in Init, because a slot holds different entries
    /// over time; an absent lab gives -1.
    /// </summary>
    private void HandleQueueSelect(int slot) => _panel.SelectEntry(Lab?.GetQueuedEntry(slot) ?? -1, scroll: true);

    private void HandleQueueCancel(int slot) => _panel.CancelQueued(Lab?.GetQueuedEntry(slot) ?? -1);

    private void ShowMode(Mode mode)
    {
        (_shownMode, _shownActive) = (mode, -1);
        portrait.Sprite ??= scientistPicture();
        permitRoot.IsActive = mode == Mode.Permit;
        idleRoot.IsActive = mode == Mode.Idle;
        activeRoot.IsActive = mode == Mode.Active;
        (stateText.Text, stateChip.Color) = mode switch
        {
            Mode.Active => (Loc.GetOr("research3_lab_busy", "ИДЁТ ИССЛЕДОВАНИЕ"), busyColor),
            Mode.Idle => (Loc.GetOr("research3_lab_free", "СВОБОДНА"), freeColor),
            _ => (Loc.GetOr("research3_lab_locked", "НУЖЕН ДОПУСК"), lockedColor),
        };
    }

    private void RefreshPermit(ResearchLabManager manager)
    {
        permitButtonText.Text = Loc.GetOr("research3_permit_btn", "Купить допуск · {0}", ResearchInfo.Money(manager.PermitCost));
        // Without a wallet the comparison with null is false, so the button keeps its normal tint.
        // Only the tint changes here; a press still goes to BuyPermit.
        permitButton.BaseColor = PlayerWallet.Instance?.Money < manager.PermitCost ? permitBlockedTint : permitTint;
    }

    private void RefreshIdle(ResearchLabManager manager)
    {
        availableText.Text = $"{manager.CountAvailable(out var affordable)}";
        affordableText.Text = $"{affordable}";
    }

    private void RefreshActive(ResearchLabManager manager)
    {
        if (manager.ActiveEntryIndex != _shownActive)
        {
            // A value of 0 or more means one research followed another without leaving this
            // layout. After ShowMode it is -1, and there is no earlier entry whose video request
            // could be stale.
            if (_shownActive >= 0)
                DropStaleAdSkipRequest();
            (_shownActive, _shownSeconds) = (manager.ActiveEntryIndex, -1);
            activeNameText.Text = manager.ActiveTitle;
            activeIcon.ShowOrHide(ResearchInfo.Icon(manager.EntryAt(_shownActive)));
        }
        RefreshQueue(manager);
        Tick(manager);
    }

    private void RefreshQueue(ResearchLabManager manager)
    {
        // A queue longer than its capacity keeps all its rows: 3 queued with a capacity of 2 gives
        // 3 rows and the caption 3 / 3.
        var rows = Math.Max(manager.QueueCount, manager.QueueCapacity);
        queueRoot.IsActive = rows > 0;
        queueCaptionText.Text = Loc.GetOr("research_queue_caption", "ОЧЕРЕДЬ {0} / {1}", manager.QueueCount, rows);
        // The slot buttons set the count, and the cancel buttons and names are read at the same
        // index, so those two arrays must be at least as long.
        for (var slot = 0; slot < queueSlotButtons.Length; slot++)
        {
            var entry = manager.GetQueuedEntry(slot);
            queueSlotButtons[slot].Show(slot < rows, canPress: entry >= 0);
            queueCancelButtons[slot].Show(entry >= 0);
            queueCancelButtons[slot].Subject = entry;
            if (entry >= 0)
                queueSlotNames[slot].Show(manager.TitleAt(entry), queueNameColor);
            else
                queueSlotNames[slot].Show(Loc.GetOr("research_queue_free", "свободно"), queueEmptyColor);
        }
    }
}
