namespace Quarnby;

[Pending]
public sealed class RegionProgressManager : Manager<RegionProgressManager>, ISaved<RegionSaveData>
{
    public event Action<int>? OnCycleStarted
    {
        add { }
        remove { }
    }

    public event Action<RegionRewardInboxItem>? OnRewardEarned
    {
        add { }
        remove { }
    }

    public event Action<RegionRewardInboxItem>? OnRewardClaimed
    {
        add { }
        remove { }
    }

    public bool HasActiveCycle => false;
    public int UnclaimedRewardsCount => 0;
    public static new bool IsEnabled => GameBalanceConfig.Instance.regionEnabled;

    public void LoadFromSave(RegionSaveData? record) { }

    public RegionSaveData GetSaveData() => new();
}
