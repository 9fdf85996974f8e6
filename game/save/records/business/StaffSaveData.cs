/*
 * Holds staff and candidate ids; RebalanceMoney27 scales each member's money.
 */
namespace Quarnby;

public sealed class StaffSaveData
{
    public List<StaffData> allStaff = [];
    public List<string> hiredCandidateIds = [];
}
