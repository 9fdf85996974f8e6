namespace Quarnby;

/// <summary>One contract customer.</summary>
public sealed class NpcContractSaveData
{
    public string? npcId;
    public bool unlocked;
    public int offerIndex;
    public long cooldownUntilUnix;
    public string? currentOfferId;
    public List<string> currentOfferIds = []; // the offers to choose from
    public string? activeContractId;
    public int activeStatusInt; // ContractStatus: Available 0, Active 1, Completed 2, Failed 3, Claimed 4
    public List<int> deliveredUnits = [];
}
