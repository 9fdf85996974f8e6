namespace Quarnby;

public enum PriceTrend
{
    Up,
    Down,
    Stable,
}
