/*
 * Answers as if nobody were employed: no landman, no drivers, and bonuses, slots and costs of 0.
 * It keeps no state.
 */
namespace Quarnby;

[Pending]
public sealed class StaffManager : Manager<StaffManager>
{
    public bool HasLandman => false;

    /// <summary>Why no driver can start, in a few words.</summary>
    public static string DeliveryDriverBlockShort(int block) => "";

    public float GetOilPriceBonusMultiplier() => 0;
    public float GetFinancierOilPriceBonus() => 0;
    public float GetRigSpeedBonusMultiplier() => 0;
    public StaffData? GetDriverOfVehicle(Node vehicle) => null;
    public int GetExtraRigSlots() => 0;

    public StaffData? GetDriverDeliveringFromRig(string rigId) => null;
    public StaffData? GetFreeAssignedDriver() => null;
    public int GetDeliveryDriverBlock() => 1;
    public int GetVehicleCapacity(string? vehicleId) => 0;
    public int GetDeliveryOrdersCost() => 0;

    /// <summary>
    /// Refuses each delivery and leaves error null, so a caller must go by the result and not take
    /// a missing error for success.
    /// </summary>
    public bool TryStartDelivery(OilRigController rig, out string? error, bool deferSave)
    {
        error = null;
        return false;
    }
}
