namespace Quarnby;

// What is settled when a game day begins.
public sealed partial class StaffManager
{
    /// <summary>A salary was missed for the first time; a second in a row ends the employment.</summary>
    public Signal<StaffData, int> OnStaffSalaryDebt { get; } = new();
    public Signal<int> OnSalariesPaid { get; } = new();
    public Signal<int> OnPassiveIncomeReceived { get; } = new();

    public int ApplyFinancierSalaryDiscount(int baseSalary) =>
        Maths.Round(baseSalary * (1 - FinancierShare(FinancierBonusType.SalaryDiscount)));

    /// <summary>The financier cuts every salary but his own.</summary>
    public int GetActualSalary(StaffData? staff) =>
        staff is null ? 0
        : staff.staffType == StaffType.Financier ? staff.baseSalaryPerDay
        : ApplyFinancierSalaryDiscount(staff.baseSalaryPerDay);

    public int GetCandidateSalary(int baseSalaryPerDay) => ApplyFinancierSalaryDiscount(baseSalaryPerDay);

    public int GetTotalDailySalaries()
    {
        var total = 0;
        foreach (var staff in _allStaff)
            total += GetActualSalary(staff);
        return total;
    }

    /// <summary>Of the drivers who have a vehicle and no run all day.</summary>
    public int GetTotalPassiveIncomePerDay()
    {
        var total = 0;
        foreach (var driver in _drivers)
            if (driver.IsAvailableForDelivery && !driver.wasBusyToday)
                total += driver.passiveIncomePerDay;
        return total;
    }

    /// <summary>Income first, so that it can pay salaries.</summary>
    private void OnDayStarted(int day)
    {
        ProcessPassiveIncome();
        PaySalaries();
    }

    private void ProcessPassiveIncome()
    {
        if (GetTotalPassiveIncomePerDay() is > 0 and var amount && PlayerWallet.Instance is { } wallet)
        {
            wallet.AddMoney(amount);
            OnPassiveIncomeReceived.Raise(amount);
        }
        foreach (var driver in _drivers)
            driver.wasBusyToday = driver.isOnDelivery;
    }

    private void PaySalaries()
    {
        if (_allStaff.Count == 0)
            return;
        if (PlayerWallet.Instance is not { } wallet)
        {
            Log.Error("[StaffManager] PlayerWallet.Instance is null!");
            return;
        }
        var total = 0;
        List<StaffData> leaving = [];
        foreach (var staff in _allStaff)
        {
            var salary = GetActualSalary(staff);
            if (wallet.TrySpendMoney(salary))
                (total, staff.salaryDebt) = (total + salary, false);
            else if (staff.salaryDebt)
                leaving.Add(staff);
            else
                BeginGraceDay(staff, salary);
        }
        foreach (var staff in leaving)
            FireStaff(staff, forNonPayment: true);
        if (total < 1)
            return;
        GameSfx.Play2D("salary_paid", 0.9f);
        OnSalariesPaid.Raise(total);
    }

    private void BeginGraceDay(StaffData staff, int salary)
    {
        staff.salaryDebt = true;
        GameSfx.Play2D("salary_alarm", minInterval: 1);
        OnStaffSalaryDebt.Raise(staff, salary);
    }
}
