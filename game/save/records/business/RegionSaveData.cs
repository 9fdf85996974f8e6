namespace Quarnby;

[Pending]
public sealed class RegionSaveData : KeptRecord
{
    public RegionPlayerStatsSaveData playerStats = new();
    public List<RegionRewardInboxItem> rewardInbox = [];
}
