namespace Quarnby;

[Pending]
public sealed class StaffManager : Manager<StaffManager>
{
    public bool HasLandman => false;

    public float GetOilPriceBonusMultiplier() => 0;
    public float GetFinancierOilPriceBonus() => 0;
    public float GetRigSpeedBonusMultiplier() => 0;
    public StaffData? GetDriverOfVehicle(Node vehicle) => null;
}
