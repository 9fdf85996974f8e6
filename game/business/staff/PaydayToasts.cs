/*
 * Gathers names from StaffManager's payday signals and shows them in a single toast. The first
 * name starts a short delay, later ones only join the lists, and Tell empties both so that the
 * next payday starts afresh.
 */
namespace Quarnby;

/// <summary>Tells who went unpaid, and who left over it. Goes when the news report the payroll.</summary>
[Pending]
public sealed class PaydayToasts : Component
{
    private const float Hold = 7;

    private readonly List<string> _unpaid = [],
        _gone = [];

    protected override void Started()
    {
        Listen(StaffManager.Instance, s => s.OnStaffSalaryDebt += Missed, s => s.OnStaffSalaryDebt -= Missed);
        Listen(StaffManager.Instance, s => s.OnStaffFiredForNonPayment += Left, s => s.OnStaffFiredForNonPayment -= Left);
    }

    private void Missed(StaffData staff, int salary) => Note(_unpaid, staff);

    private void Left(StaffData staff) => Note(_gone, staff);

    /// <summary>One toast for the whole payday.</summary>
    private void Note(List<string> names, StaffData staff)
    {
        // Two empty lists mean that no Tell is due yet, so this is checked before the name is
        // added.
        if (_unpaid.Count + _gone.Count == 0)
            After(0.1f, Tell);
        names.Add(staff.staffName);
    }

    private void Tell()
    {
        // Departures take precedence: if anyone left, those merely unpaid are not mentioned.
        HudHintToastUI.Instance?.Show(
            _gone.Count > 0 ? Loc.Get("staff_toast_left_unpaid", InShort(_gone)) : Loc.Get("staff_toast_salary_debt", InShort(_unpaid)),
            Hold
        );
        _unpaid.Clear();
        _gone.Clear();
    }

    /// <summary>
    /// Three names become the first one and +2. The list must not be empty, which Tell ensures by
    /// its choice.
    /// </summary>
    private static string InShort(List<string> names) => names.Count == 1 ? names[0] : $"{names[0]} +{names.Count - 1}";
}
