namespace Quarnby;

[Pending]
public sealed class RegionRewardInboxItem : KeptRecord
{
    public int rewardMoney;
}
