/*
 * Names the kind of bonus that a hired financier brings.
 */
namespace Quarnby;

public enum FinancierBonusType
{
    None = 0,
    SalaryDiscount = 1,
    OilPriceBonus = 2,
    UpgradeDiscount = 3,
}
