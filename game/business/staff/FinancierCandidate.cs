/*
 * Describes a financier for hire and copies the kind and size of his bonus to the employee.
 */
namespace Quarnby;

public sealed class FinancierCandidate : StaffCandidate
{
    /// <summary>
    /// Stays None, the enum's zero, until it is set.
    /// </summary>
    public FinancierBonusType bonusType;

    /// <summary>In percent.</summary>
    public float bonusValue = 20;

    public FinancierCandidate() => (hireCost, salaryPerDay) = (100_000, 1000);

    public override StaffType Role => StaffType.Financier;

    protected override void GiveSkills(StaffData employee) =>
        (employee.financierBonusType, employee.financierBonusValue) = (bonusType, bonusValue);
}
