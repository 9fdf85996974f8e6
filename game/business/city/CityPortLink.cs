namespace Quarnby;

[Pending]
public static class CityPortLink
{
    public record struct Chain(
        TradeGoodData? good,
        int remaining,
        int held,
        bool isLocal,
        int warehouse,
        int cratesRequired,
        int cratesDelivered
    );

    public static bool TryGetActiveChain(out Chain chain)
    {
        chain = default;
        return false;
    }
}
