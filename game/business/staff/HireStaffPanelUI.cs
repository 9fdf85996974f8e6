namespace Quarnby;

/// <summary>The candidates for one role, each on a card with its price. Where the office is full it sells a seat.</summary>
public sealed partial class HireStaffPanelUI : WindowPanel<HireStaffPanelUI>
{
    private const float SaveDelay = 3;

    public Label subtitleText = null!;
    public ScrollView candidatesContainer = null!;
    public RowList<StaffCandidateSlotUI> slots = null!;
    public Node noCandidatesRoot = null!;
    public Label noCandidatesText = null!;
    public Button noCandidatesActionButton = null!;
    public Label noCandidatesActionText = null!;

    /// <summary>The window is low while one row holds all cards.</summary>
    public int cardsInRow;
    public float lowHeight,
        fullHeight;

    public Label titleText => window.title;

    private StaffType _currentStaffType;
    private Action? _onHiredCallback;
    private Button? _pulsedButton;

    private static int Money => PlayerWallet.Instance?.Money ?? 0;
    private static string AlreadyHiredText => Loc.GetOr("mgmt_hire_already", "Уже нанят — в компании может быть только один");
    private static string NoSeatsText => Loc.GetOr("mgmt_hire_no_seats", "Нет свободных мест — купите место или улучшите офис");

    protected override void Prepare() => noCandidatesActionButton.Clicked += OnBuySeatClicked;

    protected override void ListenWhileOpen(Subscriptions events) =>
        events.Listen(PlayerWallet.Instance, w => w.OnMoneyChanged += MoneyChanged, w => w.OnMoneyChanged -= MoneyChanged);

    public void OpenForLandman(Action? onHiredCallback = null) => OpenFor(StaffType.Landman, onHiredCallback);

    public void OpenForDriver(Action? onHiredCallback = null) => OpenFor(StaffType.Driver, onHiredCallback);

    public void OpenForFinancier(Action? onHiredCallback = null) => OpenFor(StaffType.Financier, onHiredCallback);

    public void OpenForSalesManager(Action? onHiredCallback = null) => OpenFor(StaffType.SalesManager, onHiredCallback);

    /// <summary>The callback runs after a hire, when the window has closed.</summary>
    public void OpenFor(StaffType role, Action? onHiredCallback = null)
    {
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
        StopRoutines();
        Pulse(null);
        _onHiredCallback = null;
        base.Close();
    }

    private void OnCardHireClicked(StaffCandidateSlotUI slot)
    {
        if (StaffManager.Instance is not { } staff)
            return;
        if (staff.TryHire(slot.Candidate))
        {
            var onHired = _onHiredCallback;
            Toast(Loc.GetOr("mgmt_hire_done", "Нанят: {0}", slot.Candidate.candidateName));
            Close();
            onHired?.Invoke();
            return;
        }
        Toast(GetHireFailReason(staff, slot, out var shortfall));
        if (shortfall > 0)
            MonetizationAnalytics.TrackShortfall("money", "staff_hire", shortfall, Money, _currentStaffType.ToString());
        Rebuild();
    }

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
        return NoMoneyText(slot.Cost);
    }

    private void OnBuySeatClicked()
    {
        if (OfficeManager.Instance is not { } office)
            return;
        if (!office.CanPurchaseWorkplace)
            Toast(Loc.GetOr("mgmt_buy_seat_max", "Куплено максимум мест — дальше только улучшение офиса"));
        else if (office.TryPurchaseWorkplace())
        {
            Toast(Loc.GetOr("mgmt_buy_seat_done", "Новое рабочее место! Мест: {0}", office.TotalSlots));
            SaveManager.Instance?.RequestDeferredSave(SaveDelay);
            Rebuild();
            StartKeysAt(FirstChoice);
        }
        else
        {
            Toast(NoMoneyText(office.WorkplaceCost));
            MonetizationAnalytics.TrackShortfall("money", "office_workplace", office.WorkplaceCost, Money);
        }
    }

    private void MoneyChanged(int money) => RefreshCardStates();

    private static string NoMoneyText(int price) => Loc.GetOr("mgmt_hire_no_money", "Не хватает денег: нужно ${0}", $"{price:N0}");

    private static void Toast(string text) => HudHintToastUI.Instance?.Show(text);
}
