namespace Quarnby;

/// <summary>An employee in one line. Its button fires without asking.</summary>
[Unplaced("The management window shows employees as cards.")]
public sealed class ManagementStaffRowUI : Widget
{
    private static readonly Color AssignedColor = new(0, 1, 0),
        NotAssignedColor = new(1, 0.92156863f, 0.015686275f);

    public Image portraitImage = null!;
    public Image staffTypeIcon = null!;
    public Label staffNameText = null!,
        staffTypeText = null!,
        salaryText = null!,
        bonusText = null!,
        assignmentText = null!;
    public Button fireButton = null!;
    public Sprite? defaultPortrait,
        landmanTypeIcon,
        driverTypeIcon,
        financierTypeIcon;
    public Color landmanColor = new(0.9f, 0.7f, 0.2f),
        driverColor = new(0.2f, 0.7f, 0.9f),
        financierColor = new(0.2f, 0.9f, 0.4f);

    private StaffData? _staff;

    protected override void Prepare() => Listen(fireButton.Clicked, () => StaffManager.Instance?.FireStaff(_staff));

    public void Setup(StaffData staff)
    {
        _staff = staff;
        Refresh();
    }

    public void Refresh()
    {
        if (_staff is not { } staff)
            return;
        portraitImage.Show(staff, defaultPortrait);
        staffNameText.Text = staff.staffName;
        ShowType(staff.staffType);
        var salary = StaffManager.Instance?.GetActualSalary(staff) ?? staff.baseSalaryPerDay;
        salaryText.Text =
            salary < staff.baseSalaryPerDay
                ? Loc.Get("staff_salary_discounted", staff.baseSalaryPerDay, salary)
                : Loc.Get("staff_salary_daily", salary);
        bonusText.ShowOrHide(staff.staffType == StaffType.SalesManager ? null : StaffUiText.Bonus(staff));
        assignmentText.Node.IsActive = staff.staffType == StaffType.Driver;
        if (staff.IsDriverAssigned)
            assignmentText.Show($"→ {StaffUiText.VehicleName(staff.assignedVehicleId)}", AssignedColor);
        else
            assignmentText.Show(Loc.Get("staff_not_assigned"), NotAssignedColor);
    }

    private void ShowType(StaffType type)
    {
        var (name, icon, color) = type switch
        {
            StaffType.Landman => (StaffUiText.RoleName(type), landmanTypeIcon, landmanColor),
            StaffType.Driver => (StaffUiText.RoleName(type), driverTypeIcon, driverColor),
            StaffType.Financier => (StaffUiText.RoleName(type), financierTypeIcon, financierColor),
            _ => (Loc.Get("staff_employee"), null, Color.White),
        };
        staffTypeText.Show(name, color);
        staffTypeIcon.ShowOrHide(icon);
        staffTypeIcon.Color = color;
    }
}
