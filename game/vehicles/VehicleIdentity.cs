namespace Quarnby;

/// <summary>
/// Tells the player's vehicles apart. Two of one model differ by their instance id, which is the model's id, "#" and a
/// number; everything that is kept for a vehicle is kept under it.
/// </summary>
public sealed class VehicleIdentity : Component
{
    public const char Separator = '#';

    [Authored] private string? vehicleDataId;

    /// <summary>The model.</summary>
    public string? VehicleDataId => vehicleDataId;
    public string? InstanceId { get; private set; }

    /// <summary>−1 for none.</summary>
    public int ParkingSpotIndex { get; set; } = -1;

    public string? EffectiveId => string.IsNullOrEmpty(InstanceId) ? vehicleDataId : InstanceId;

    public void SetVehicleDataId(string id) => vehicleDataId = id;
    public void SetInstanceId(string id) => InstanceId = id;

    /// <summary>The model of a vehicle or trailer, whichever id it is asked by.</summary>
    public static string ModelIdOf(string anyId)
        => !string.IsNullOrEmpty(anyId) && anyId.IndexOf(Separator) is >= 0 and var at ? anyId[..at] : anyId;
}
