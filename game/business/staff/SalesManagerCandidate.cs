/*
 * Describes a sales manager for hire and hands his chances, growth cap and seniority to the
 * employee.
 */
namespace Quarnby;

public sealed class SalesManagerCandidate : StaffCandidate
{
    /// <summary>In percentage points.</summary>
    public float baseAvgChance = 50,
        baseGoodChance = 30,
        growthCapPp = 8;

    /// <summary>Leads two deals at once.</summary>
    public bool isSenior;

    public SalesManagerCandidate() => (hireCost, salaryPerDay) = (20_000, 700);

    public override StaffType Role => StaffType.SalesManager;

    protected override void GiveSkills(StaffData employee)
    {
        // These are copies of plain values, so a later change to the candidate does not reach
        // someone already hired.
        employee.salesBaseAvgChance = baseAvgChance;
        employee.salesBaseGoodChance = baseGoodChance;
        employee.salesGrowthCapPp = growthCapPp;
        employee.salesIsSenior = isSenior;
    }
}
