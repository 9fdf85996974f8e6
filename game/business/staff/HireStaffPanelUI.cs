/*
 * Hires someone for one role at a time. OpenFor asks the guide's gate, stores the role and the
 * callback, shows the window and has Rebuild fill it. HireCandidate leaves the hire to
 * StaffManager: success closes the window and then runs the callback, while a refusal is explained
 * in a toast and the slots are rebuilt. A change of money while the window is open refreshes only
 * the slots' states.
 */
using static Quarnby.ManagementFeedback;

namespace Quarnby;

/// <summary>The candidates for one role, on cards or in a list. Where the office is full it sells a seat.</summary>
public sealed partial class HireStaffPanelUI : WindowPanel<HireStaffPanelUI>
{
    public Label subtitleText = null!;
    public ScrollView candidatesContainer = null!;
    public RowList<StaffCandidateSlotUI> slots = null!;
    public Node noCandidatesRoot = null!;
    public Label noCandidatesText = null!;
    public Button noCandidatesActionButton = null!;
    public Label noCandidatesActionText = null!;

    /// <summary>Only beside a list, whose lines have no hire button.</summary>
    public SelectedCandidateUI? selectedInfoRoot;

    /// <summary>The window is low while one row holds all cards.</summary>
    public int cardsInRow;
    public float lowHeight,
        fullHeight;

    public Label titleText => window.title;

    private StaffType _currentStaffType;
    private Action? _onHiredCallback;
    private Button? _pulsedButton;
    /// <summary>
    /// What the side panel shows and its button hires; Rebuild sets it anew each time.
    /// </summary>
    private StaffCandidateSlotUI? _selected;

    private static string AlreadyHiredText => Loc.GetOr("mgmt_hire_already", "Уже нанят — в компании может быть только один");
    private static string NoSeatsText => Loc.GetOr("mgmt_hire_no_seats", "Нет свободных мест — купите место или улучшите офис");

    protected override void Prepare()
    {
        Listen(noCandidatesActionButton.Clicked, OnBuySeatClicked);
        // The selection is read at the press, so the one listener serves whichever line is
        // selected then.
        Listen(selectedInfoRoot?.hireButton.Clicked, () => HireCandidate(_selected));
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);

    public void OpenForLandman(Action? onHiredCallback = null) => OpenFor(StaffType.Landman, onHiredCallback);

    public void OpenForDriver(Action? onHiredCallback = null) => OpenFor(StaffType.Driver, onHiredCallback);

    public void OpenForFinancier(Action? onHiredCallback = null) => OpenFor(StaffType.Financier, onHiredCallback);

    public void OpenForSalesManager(Action? onHiredCallback = null) => OpenFor(StaffType.SalesManager, onHiredCallback);

    /// <summary>The callback runs after a hire, when the window has closed.</summary>
    public void OpenFor(StaffType role, Action? onHiredCallback = null)
    {
        // A role the guide still locks is refused before the fields are written, so an open window
        // keeps its role and callback.
        if (!FtueGates.IsHireAllowed(role))
        {
            Toast(Loc.GetOr("ftue_locked_hint", "Доступно после обучения"));
            return;
        }
        (_currentStaffType, _onHiredCallback) = (role, onHiredCallback);
        ShowWindow();
        titleText.Text = StaffUiText.HireLabel(role);
        Rebuild();
        candidatesContainer.Offset = default;
        StartKeysAt(FirstChoice);
    }

    public override void Close()
    {
        // Detaches the guide's pulse, which would otherwise stay on a button of a closed window.
        Pulse(null);
        _onHiredCallback = null;
        base.Close();
    }

    /// <summary>
    /// Does nothing without a selection or a staff manager.
    /// </summary>
    private void HireCandidate(StaffCandidateSlotUI? slot)
    {
        if (slot is null || StaffManager.Instance is not { } staff)
            return;
        if (staff.TryHire(slot.Candidate))
        {
            // Copied because Close drops the field; the callback then runs with the window already
            // closed.
            var onHired = _onHiredCallback;
            Toast(Loc.GetOr("mgmt_hire_done", "Нанят: {0}", slot.Candidate.candidateName));
            Close();
            onHired?.Invoke();
            return;
        }
        Toast(GetHireFailReason(staff, slot, out var shortfall));
        if (shortfall > 0)
            MonetizationAnalytics.TrackShortfall("money", "staff_hire", shortfall, Money, _currentStaffType.ToString());
        // The refusal may come from something that changed since the slots were made, so obstacle,
        // locks and selection are worked out again.
        Rebuild();
    }

    /// <summary>
    /// Looks for the cause after the refusal, in this order: the slot's lock, the seats, the role
    /// already held, the money. Enough money leaves only the general text. The shortfall stays 0
    /// for all causes but money, which is how the caller knows whether to track it.
    /// </summary>
    private string GetHireFailReason(StaffManager staff, StaffCandidateSlotUI slot, out int shortfall)
    {
        shortfall = 0;
        if (slot.LockReason is { } reason)
            return reason;
        if (!staff.HasFreeStaffSlot())
            return NoSeatsText;
        if (staff.HolderOf(_currentStaffType) is not null)
            return AlreadyHiredText;
        if (Money >= slot.Cost)
            return Loc.GetOr("mgmt_hire_failed", "Не удалось нанять");
        shortfall = slot.Cost;
        return SeatSale.NoMoneyText(slot.Cost);
    }

    private void OnBuySeatClicked()
    {
        // TryBuy tells the player about success and refusal alike, so nothing is added here.
        if (!SeatSale.TryBuy())
            return;
        Rebuild();
        // With the new seat the slots may have replaced the offer, so the keys must leave the
        // button just pressed.
        StartKeysAt(FirstChoice);
    }

    /// <summary>
    /// The slots themselves are kept, and with them the selection.
    /// </summary>
    private void MoneyChanged(int money) => RefreshCardStates();
}
