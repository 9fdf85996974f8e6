/*
 * Describes a landman for hire, with texts, price and kind of bonus already filled in.
 */
namespace Quarnby;

public sealed class LandmanCandidate : StaffCandidate
{
    public LandmanBonusType bonusType = LandmanBonusType.RigSpeedBonus;

    public LandmanCandidate()
    {
        (candidateId, candidateName) = ("landman_01", "Timur Askel");
        description = "Опытный специалист по нефтедобыче.";
        // The figure is only text here: GiveSkills hands on the kind of bonus and no amount.
        bonusDescription = "+15% к скорости всех вышек";
        (hireCost, salaryPerDay) = (50_000, 650);
    }

    public override StaffType Role => StaffType.Landman;

    protected override void GiveSkills(StaffData employee) => employee.landmanBonusType = bonusType;
}
