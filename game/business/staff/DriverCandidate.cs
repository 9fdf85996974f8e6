namespace Quarnby;

public sealed class DriverCandidate : StaffCandidate
{
    public int passiveIncomePerDay = 250;
    public float deliverySpeedMultiplier = 1;

    /// <summary>Empty for one who can be hired from the start.</summary>
    public string requiredUnlockId = "";

    public DriverCandidate() => (hireCost, salaryPerDay) = (15_000, 450);

    public override StaffType Role => StaffType.Driver;

    protected override void GiveSkills(StaffData employee) => employee.passiveIncomePerDay = passiveIncomePerDay;
}
