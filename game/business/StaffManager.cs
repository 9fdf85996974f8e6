namespace Quarnby;

[Pending]
public sealed class StaffManager : Manager<StaffManager>
{
    public float GetOilPriceBonusMultiplier() => 0;
    public float GetFinancierOilPriceBonus() => 0;
}
