/*
 * Records one bot's contribution to the cycle and its lifetime total, compared by value.
 */
namespace Quarnby;

public sealed record RegionBotSaveData
{
    public string name = "";
    public long contributionThisCycle;
    public long lifetimeBarrels;
    public int rank; // always 0
    public bool isOnline; // always true
}
