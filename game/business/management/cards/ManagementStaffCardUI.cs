/*
 * A reusable card with two faces: an employee, or an empty place that offers hiring or buying a
 * workplace. One of the three Setup methods must be called to choose the face and store the
 * callbacks; the clicks wired in Prepare look these up when they happen. While an employee's
 * activity needs a running display, Frame renews the assignment line by a timer, and the rest
 * stays as Setup left it.
 */
namespace Quarnby;

/// <summary>An employee, or the empty place for one.</summary>
public sealed class ManagementStaffCardUI : Widget
{
    private const float RefreshInterval = 1;

    public Node occupiedRoot = null!,
        emptyRoot = null!,
        hiredBadgeRoot = null!,
        debtBadgeRoot = null!;
    public Image portraitImage = null!;
    public Sprite? defaultPortrait;
    public Label nameText = null!,
        roleText = null!,
        salaryText = null!,
        bonusText = null!,
        assignmentText = null!,
        limitBadgeText = null!,
        emptyLabelText = null!,
        emptyHintText = null!;
    public Button openButton = null!,
        emptyButton = null!,
        assignVehicleButton = null!;

    /// <summary>Fires without asking.</summary>
    public Button? fireButton;
    public Color assignedColor = new(0.25f, 0.65f, 0.3f),
        deliveryColor = new(0.2f, 0.55f, 0.8f),
        notAssignedColor = new(0.75f, 0.6f, 0.15f);

    /// <summary>
    /// Null while the card shows an empty place.
    /// </summary>
    public StaffData? Staff { get; private set; }
    public bool IsHireSlot { get; private set; }
    /// <summary>
    /// Has meaning only while IsHireSlot is true; the other Setup methods leave the last role in
    /// it.
    /// </summary>
    public StaffType HireSlotType { get; private set; }
    public Button HireButton => emptyButton;

    /// <summary>What the guide lets pulse.</summary>
    public Node HighlightRoot => emptyRoot;

    private Action? _emptyAction;
    private Action<StaffData>? _onOpen,
        _onAssignVehicle;
    private RefreshTimer _refreshTimer;

    /// <summary>
    /// The handlers read the fields at the moment of the click, so a card can be set up again for
    /// someone else without listening anew.
    /// </summary>
    protected override void Prepare()
    {
        Listen(emptyButton.Clicked, () => _emptyAction?.Invoke());
        Listen(openButton.Clicked, () => WithStaff(_onOpen));
        Listen(assignVehicleButton.Clicked, () => WithStaff(_onAssignVehicle));
        Listen(fireButton?.Clicked, () => WithStaff(Fire));
    }

    protected override void Frame()
    {
        // The timer is asked only for an employee whose line changes with time.
        if (StaffUiText.NeedsTick(Staff) && _refreshTimer.IsDue(RefreshInterval))
            UpdateAssignment();
    }

    /// <summary>
    /// Overwrites whatever the card held before, the empty place's action and the timer included,
    /// so no callback of an earlier use remains. The callbacks must be stored before
    /// UpdateAssignment, which reads one of them to decide on the vehicle button.
    /// </summary>
    public void SetupOccupied(StaffData staff, Action<StaffData>? onOpen = null, Action<StaffData>? onAssignVehicle = null)
    {
        (Staff, _onOpen, _onAssignVehicle) = (staff, onOpen, onAssignVehicle);
        (IsHireSlot, _emptyAction, _refreshTimer) = (false, null, default);
        (occupiedRoot.IsActive, emptyRoot.IsActive) = (true, false);
        // Without a callback the card is for looking at only.
        openButton.IsInteractable = onOpen is not null;
        portraitImage.Show(staff, defaultPortrait);
        nameText.Text = staff.staffName;
        roleText.Text = StaffUiText.RoleName(staff.staffType);
        // Falls back on the base salary when there is no manager to tell the actual one.
        salaryText.Text = Loc.Get("staff_salary_daily", StaffManager.Instance?.GetActualSalary(staff) ?? staff.baseSalaryPerDay);
        bonusText.ShowOrHide(StaffUiText.Bonus(staff));
        (hiredBadgeRoot.IsActive, debtBadgeRoot.IsActive) = (!staff.salaryDebt, staff.salaryDebt);
        UpdateAssignment();
        UpdateLimitBadge(staff.staffType);
    }

    public void SetupHireSlot(StaffType role, Action onHire)
    {
        ShowEmpty(StaffUiText.HireLabel(role), onHire);
        (IsHireSlot, HireSlotType) = (true, role);
        SetHireHint(StaffUiText.RoleHint(role));
        UpdateLimitBadge(role);
    }

    /// <summary>
    /// Shares the empty face with hiring; IsHireSlot set to false is what tells the two apart.
    /// </summary>
    public void SetupBuyWorkplace(int cost, Action onBuy)
    {
        ShowEmpty(Loc.GetOr("mgmt_buy_workplace_card", "Купить место\n${0}", $"{cost:N0}"), onBuy);
        IsHireSlot = false;
        SetHireHint(null);
        limitBadgeText.ShowOrHide(null);
    }

    public void SetHireHint(string? text) => emptyHintText.ShowOrHide(text);

    /// <summary>
    /// The Setup methods don't touch this button's IsInteractable, so a reused card stays locked
    /// until this is called with false.
    /// </summary>
    public void SetFtueLocked(bool locked)
    {
        FtueHudLock.Apply(HighlightRoot, locked);
        emptyButton.IsInteractable = !locked;
    }

    private static void Fire(StaffData staff)
    {
        // Asked again at the click, because the button's state dates from the last
        // UpdateAssignment and the employee may have become busy since.
        if (!StaffUiText.IsFireBlocked(staff))
            StaffManager.Instance?.FireStaff(staff);
    }

    /// <summary>
    /// Does nothing for an empty place or an absent callback, which spares the click handlers their
    /// own checks.
    /// </summary>
    private void WithStaff(Action<StaffData>? action)
    {
        if (Staff is { } staff)
            action?.Invoke(staff);
    }

    /// <summary>
    /// Clearing Staff makes the open, vehicle and fire clicks find nobody.
    /// </summary>
    private void ShowEmpty(string label, Action action)
    {
        (Staff, _onOpen, _onAssignVehicle) = (null, null, null);
        _emptyAction = action;
        (occupiedRoot.IsActive, emptyRoot.IsActive) = (false, true);
        emptyLabelText.Text = label;
    }

    private void UpdateAssignment()
    {
        // Must come first: it yields the activity on which the colour and the vehicle button
        // depend.
        assignmentText.ShowOrHide(StaffUiText.ActivityLine(Staff, out var activity));
        assignmentText.Color = StaffUiText.ActivityColor(activity, assignedColor, deliveryColor, notAssignedColor, assignmentText.Color);
        fireButton?.IsInteractable = !StaffUiText.IsFireBlocked(Staff);
        // Offered only to an idle employee, and only if the card's owner supplied a way to assign
        // a vehicle.
        assignVehicleButton.Show(_onAssignVehicle is not null && activity == StaffUiText.ActivityKind.Idle);
    }

    /// <summary>
    /// Drivers have no limit to show, so their badge is hidden; other roles show a limit of 1.
    /// </summary>
    private void UpdateLimitBadge(StaffType role) =>
        limitBadgeText.ShowOrHide(role == StaffType.Driver ? null : Loc.GetOr("mgmt_role_limit", "Лимит: {0}", 1));
}
