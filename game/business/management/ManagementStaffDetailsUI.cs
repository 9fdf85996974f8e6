/*
 * Shows one employee in a window of its own, lets a vehicle be assigned or taken away, and handles
 * dismissal with a confirmation. Open stores the employee and the assignment callback, and the
 * button handlers, Frame and StaffChanged work from these two fields until Close clears them.
 * Refresh fills the whole window, while RefreshStatus redoes only the status line and the buttons
 * that depend on it. A change in the staff list refills the window, or closes it if the employee
 * is no longer listed.
 */
using static Quarnby.ManagementFeedback;

namespace Quarnby;

/// <summary>One employee: what he brings and costs, his vehicle, and his dismissal.</summary>
public sealed class ManagementStaffDetailsUI : WindowPanel<ManagementStaffDetailsUI>
{
    private const float TickInterval = 1;

    public Image portraitImage = null!;
    public Sprite? defaultPortrait;
    public Label roleText = null!,
        bonusText = null!,
        salaryText = null!,
        statusText = null!,
        fireConfirmText = null!;
    public Node debtRoot = null!,
        actionsRoot = null!,
        fireConfirmRoot = null!;
    public Button assignVehicleButton = null!,
        unassignVehicleButton = null!,
        fireButton = null!,
        fireConfirmYesButton = null!,
        fireConfirmNoButton = null!;
    public Color readyColor = new(0.3f, 0.55f, 0.22f),
        busyColor = new(0.27f, 0.46f, 0.66f),
        idleColor = new(0.85f, 0.55f, 0.15f);

    public Label nameText => window.title;

    private StaffData? _staff;
    /// <summary>
    /// Null when the opener offers no assignment; the assign button then stays hidden.
    /// </summary>
    private Action<StaffData>? _onAssignVehicle;
    private RefreshTimer _tickTimer;

    protected override void Prepare()
    {
        // Reads the fields at the time of the click, so one binding serves whoever is shown. Open
        // and Close set both fields together, so a callback comes with its employee.
        Listen(assignVehicleButton.Clicked, () => _onAssignVehicle?.Invoke(_staff!));
        Listen(unassignVehicleButton.Clicked, OnUnassignClicked);
        Listen(fireButton.Clicked, OnFireClicked);
        Listen(fireConfirmYesButton.Clicked, OnFireConfirmed);
        Listen(fireConfirmNoButton.Clicked, OnFireDeclined);
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(StaffManager.Instance?.OnStaffListChanged, StaffChanged);

    protected override void Frame()
    {
        // The timer is asked only for an employee whose status needs ticking; for others, nothing
        // is redrawn here.
        if (_staff is { } staff && StaffUiText.NeedsTick(staff) && _tickTimer.IsDue(TickInterval))
            RefreshStatus(staff);
    }

    public void Open(StaffData? staff, Action<StaffData>? onAssignVehicle)
    {
        // A null employee leaves the window as it is, whether open or closed.
        if (staff is null)
            return;
        (_staff, _onAssignVehicle, _tickTimer) = (staff, onAssignVehicle, default);
        ShowWindow();
        ShowConfirmation(false);
        Refresh(staff);
        // Comes after Refresh, which decides whether the assign button can be used; otherwise the
        // keys start at the close button.
        StartKeysAt(assignVehicleButton.IsUsable ? assignVehicleButton : closeButton);
    }

    public override void Close()
    {
        (_staff, _onAssignVehicle) = (null, null);
        base.Close();
    }

    private void StaffChanged()
    {
        // The comparison with true also covers a missing manager, so the window closes instead of
        // showing someone who can't be looked up.
        if (_staff is { } staff && StaffManager.Instance?.AllStaff.Contains(staff) == true)
            Refresh(staff);
        else
            Close();
    }

    private void Refresh(StaffData staff)
    {
        portraitImage.Show(staff, defaultPortrait);
        nameText.Text = staff.staffName;
        roleText.Text = StaffUiText.RoleName(staff.staffType);
        bonusText.ShowOrHide(StaffUiText.Bonus(staff));
        // Falls back to the base salary when there is no manager to work out the actual one.
        salaryText.Text = Loc.Get("staff_salary_per_day", StaffManager.Instance?.GetActualSalary(staff) ?? staff.baseSalaryPerDay);
        debtRoot.IsActive = staff.salaryDebt;
        RefreshStatus(staff);
    }

    private void RefreshStatus(StaffData staff)
    {
        // Has to run first: the activity it gives out decides the color and the assign button
        // below.
        statusText.ShowOrHide(StaffUiText.ActivityLine(staff, out var activity));
        statusText.Color = StaffUiText.ActivityColor(activity, readyColor, busyColor, idleColor, statusText.Color);
        assignVehicleButton.Show(activity == StaffUiText.ActivityKind.Idle && _onAssignVehicle is not null);
        // During a delivery the button stays in view but can't be pressed.
        unassignVehicleButton.Show(staff.IsDriverAssigned, canPress: !staff.isOnDelivery);
        fireButton.IsInteractable = !StaffUiText.IsFireBlocked(staff);
    }

    /// <summary>
    /// Exactly one of the two groups is active, so the question takes the place of the action
    /// buttons.
    /// </summary>
    private void ShowConfirmation(bool isAsking) => (fireConfirmRoot.IsActive, actionsRoot.IsActive) = (isAsking, !isAsking);

    private void OnUnassignClicked()
    {
        // Checked again at the press, since a delivery may have begun after the button was last
        // refreshed.
        if (_staff is { isOnDelivery: true })
            ToastDriverOnRun();
        else
            StaffManager.Instance?.UnassignDriverFromVehicle(_staff);
    }

    private void OnFireClicked()
    {
        if (_staff is not { } staff || !CheckCanFire(staff))
            return;
        fireConfirmText.Text = Loc.GetOr("mgmt_fire_confirm", "Уволить: {0}? Деньги за найм не вернутся.", staff.staffName);
        ShowConfirmation(true);
        // The keys start at "no", so a second quick press doesn't dismiss anyone.
        StartKeysAt(fireConfirmNoButton);
    }

    private void OnFireDeclined()
    {
        ShowConfirmation(false);
        StartKeysAt(fireButton);
    }

    private void OnFireConfirmed()
    {
        ShowConfirmation(false);
        // Checked a second time, as the employee may have become blocked while the question stood
        // open. The local copy is needed because Close sets _staff to null before the dismissal
        // and the toast use it.
        if (_staff is not { } staff || !CheckCanFire(staff))
            return;
        // First, so that it doesn't answer the roster's change.
        Close();
        StaffManager.Instance?.FireStaff(staff);
        Toast(Loc.GetOr("mgmt_fire_done", "Сотрудник уволен: {0}", staff.staffName));
    }

    /// <summary>
    /// Shows the reason itself when dismissal is blocked, so callers simply return on false.
    /// </summary>
    private static bool CheckCanFire(StaffData staff)
    {
        if (!StaffUiText.IsFireBlocked(staff))
            return true;
        Toast(Loc.GetOr("mgmt_fire_blocked_deals", "Идут переговоры — уволить нельзя"));
        return false;
    }
}
