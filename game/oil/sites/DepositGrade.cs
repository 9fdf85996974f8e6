/*
 * Ranks a site's oil potential within its kind's range, as DrillingSiteData.GetGrade picks it.
 */
namespace Quarnby;

public enum DepositGrade
{
    Poor = 0,
    Average = 1,
    Rich = 2,
}
