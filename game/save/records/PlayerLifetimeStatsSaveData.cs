/*
 * Holds lifetime counters; CountExtractedOil45 fills oilExtracted if it is below 1.
 */
namespace Quarnby;

[Pending]
public sealed class PlayerLifetimeStatsSaveData : KeptRecord
{
    public long oilExtracted;
    public long boulderMined;
    public long logMined;
    public long oreMined;
}
