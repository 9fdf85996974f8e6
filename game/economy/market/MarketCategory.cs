namespace Quarnby;

/// <summary>The filters of the market's list.</summary>
public enum MarketCategory
{
    All = 0,
    Fuel = 1,
    Materials = 2,
    Goods = 3,
}
