namespace Quarnby;

// What landman, financier and sales manager are paid for. Others ask whenever they work out a time or a price.
public sealed partial class StaffManager
{
    private const float LandmanRigSpeed = 0.15f,
        LandmanOilPrice = 0.10f;
    private const int LandmanRigSlots = 2;

    public float GetRigSpeedBonusMultiplier() => Landman?.landmanBonusType == LandmanBonusType.RigSpeedBonus ? LandmanRigSpeed : 0;

    public float GetOilPriceBonusMultiplier() => Landman?.landmanBonusType == LandmanBonusType.OilPriceBonus ? LandmanOilPrice : 0;

    public int GetExtraRigSlots() => Landman?.landmanBonusType == LandmanBonusType.ExtraRigSlots ? LandmanRigSlots : 0;

    public float GetFinancierOilPriceBonus() => FinancierShare(FinancierBonusType.OilPriceBonus);

    public float GetFinancierUpgradeDiscount() => FinancierShare(FinancierBonusType.UpgradeDiscount);

    /// <summary>The percentage points that the premiums earned so far add to both chances.</summary>
    public float GetSalesManagerGrowthPp()
    {
        if (SalesManager is not { } manager)
            return 0;
        var step = Math.Max(1, GameBalanceConfig.Instance.marketManagerGrowthPremiumStep);
        return Math.Min(MathF.Floor((float)manager.salesPremiumEarned / step), manager.salesGrowthCapPp);
    }

    /// <summary>Of a good or an average deal, in percent.</summary>
    public float GetSalesManagerChance(bool isGood)
    {
        if (SalesManager is not { } manager)
            return 0;
        var chance = isGood ? manager.salesBaseGoodChance : manager.salesBaseAvgChance;
        return chance + GetSalesManagerGrowthPp();
    }

    public int GetSalesManagerSuccessRatePercent() =>
        SalesManager is { salesDealsCompleted: > 0 } manager
            ? Maths.Round(manager.salesDealsSucceeded * 100f / manager.salesDealsCompleted)
            : 0;

    public void RegisterSalesDealResult(bool success, long premium)
    {
        if (SalesManager is not { } manager)
            return;
        manager.salesDealsCompleted++;
        if (success)
        {
            manager.salesDealsSucceeded++;
            manager.salesPremiumEarned += Math.Max(0, premium);
        }
        OnStaffListChanged.Raise();
    }

    private float FinancierShare(FinancierBonusType bonus) =>
        Financier?.financierBonusType == bonus ? Financier.financierBonusValue / 100 : 0;
}
