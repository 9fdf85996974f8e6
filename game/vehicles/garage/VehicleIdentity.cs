using System.Globalization;

namespace Quarnby;

/// <summary>
/// Tells the player's vehicles apart. Two of one model differ by their instance id, which is the model's id, "#" and a
/// number; everything that is kept for a vehicle is kept under it.
/// </summary>
public sealed class VehicleIdentity : Component
{
    public const char Separator = '#';

    [Authored]
    private string? vehicleDataId;

    /// <summary>The model.</summary>
    public string? VehicleDataId => vehicleDataId;
    public string? InstanceId { get; private set; }

    /// <summary>−1 for none.</summary>
    public int ParkingSpotIndex { get; set; } = -1;

    public string? EffectiveId => string.IsNullOrEmpty(InstanceId) ? vehicleDataId : InstanceId;

    public void SetVehicleDataId(string id) => vehicleDataId = id;

    public void SetInstanceId(string id) => InstanceId = id;

    /// <summary>The id under which everything is kept for a vehicle; none for one that isn't the player's.</summary>
    public static string? IdOf(Node? vehicle) => vehicle.Live?.Get<VehicleIdentity>()?.EffectiveId;

    /// <summary>The model of a vehicle or trailer, whichever id it is asked by.</summary>
    public static string ModelIdOf(string anyId) =>
        !string.IsNullOrEmpty(anyId) && anyId.IndexOf(Separator) is >= 0 and var at ? anyId[..at] : anyId;

    /// <summary>For another vehicle or trailer of the model: one above the highest number in use.</summary>
    /// <param name="bare">The number of an id from the time before there were any.</param>
    public static string NextInstanceId(string modelId, IEnumerable<string?> ids, int bare)
    {
        var highest = ids.Where(id => !string.IsNullOrEmpty(id) && ModelIdOf(id) == modelId)
            .Select(id => NumberOf(id!, bare))
            .DefaultIfEmpty(0)
            .Max();
        return string.Create(CultureInfo.InvariantCulture, $"{modelId}{Separator}{highest + 1}");
    }

    private static int NumberOf(string id, int bare)
    {
        var digits = id.AsSpan(id.IndexOf(Separator) + 1);
        if (digits.Length == 0 || digits.Length == id.Length)
            return bare;
        return int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }
}
