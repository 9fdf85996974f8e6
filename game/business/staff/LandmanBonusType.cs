/*
 * Names the kind of bonus that a hired landman brings.
 */
namespace Quarnby;

public enum LandmanBonusType
{
    None = 0,
    RigSpeedBonus = 1,
    OilPriceBonus = 2,
    ExtraRigSlots = 3,
}
