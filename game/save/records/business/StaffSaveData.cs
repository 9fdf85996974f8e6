namespace Quarnby;

[Pending]
public sealed class StaffSaveData : KeptRecord
{
    public List<StaffData> allStaff = [];
}
