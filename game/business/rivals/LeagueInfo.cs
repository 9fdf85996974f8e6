namespace Quarnby;

[Pending]
public sealed class LeagueInfo
{
    public float oilPriceBonus;
    public int maxOilRigs;
}
