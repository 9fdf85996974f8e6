namespace Quarnby;

/// <summary>What the terminal offers for the oil of a vehicle.</summary>
public sealed record SaleData
{
    public string RefineryName { get; init; } = "";

    /// <summary>What a unit pays, with all bonuses.</summary>
    public int PricePerUnit { get; init; }

    /// <summary>The price of the market, with the character's bonus only.</summary>
    public int BasePricePerUnit { get; init; }
    public PriceTrend PriceTrend { get; init; } = PriceTrend.Stable;

    public bool IsHighDemand { get; init; }
    public int BonusPercent { get; init; }

    /// <summary>Of the surge alone.</summary>
    public int DemandPercent { get; init; }
    public string TimeUntilPriceUpdate { get; init; } = "";

    /// <summary>Each pack counts as a unit.</summary>
    public int BarrelCount { get; init; }
    public int CargoCapacity { get; init; }
    public int TankAmount { get; init; }
    public int TankCapacity { get; init; }

    public int TotalOilAmount => BarrelCount + TankAmount;
    public int TotalCapacity => CargoCapacity + TankCapacity;
    public int BaseTotal => BasePricePerUnit * TotalOilAmount;
    public int BonusAmount => IsHighDemand ? Maths.Round(BonusPercent / 100f * BaseTotal) : 0;
    public int FinalTotal => TotalOilAmount * PricePerUnit;
}
