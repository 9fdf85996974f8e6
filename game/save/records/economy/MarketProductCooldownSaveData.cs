/*
 * Pairs a resource type with the Unix time until which it cools down.
 */
namespace Quarnby;

public sealed class MarketProductCooldownSaveData
{
    public int resourceTypeInt;
    public long untilUnix;
}
