namespace Quarnby;

[Pending]
public sealed class RegionPlayerStatsSaveData : KeptRecord
{
    public long lifetimeBarrels; // ten for each barrel
}
