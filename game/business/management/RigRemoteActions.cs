namespace Quarnby;

[Pending]
public static class RigRemoteActions
{
    public static int FuelPricePerLiter => Math.Max(1, GameBalanceConfig.Instance.rigFuelPricePerLiter);
}
