namespace Quarnby;

public sealed record RegionCycleSaveData
{
    public int cycleId; // 0 before the first
    public int phase; // one of RegionPhase
    public long phaseStartedAtUnix;
    public long phaseEndsAtUnix; // 0 during extraction, which has no end
    public long currentBarrels;
    public List<int> achievedTierIndices = [];
    public long[] minContributions = []; // what each tier asks of the player, as the cycle began with it
    public long lastSimulatedUnix; // the other participants have produced up to here
}
