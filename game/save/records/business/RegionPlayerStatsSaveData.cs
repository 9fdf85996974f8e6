namespace Quarnby;

public sealed record RegionPlayerStatsSaveData
{
    public long contributionThisCycle;
    public long lifetimeBarrels; // ten for each barrel
    public List<int> qualifiedTierIndices = [];
}
