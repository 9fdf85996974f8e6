/*
 * Gathers what the garage's card and details show about a vehicle, so that both word and colour it
 * alike. It holds no state: each method asks the manager concerned, by vehicle id, and falls back
 * to a neutral answer when that manager is missing. Callers usually fetch the data and the driver
 * once and pass them to the label methods.
 */
namespace Quarnby;

/// <summary>What panels say about a vehicle of the player.</summary>
public static class GarageVehicleInfo
{
    public static readonly Color ConditionOk = new(0.42f, 0.66f, 0.3f),
        ConditionWarn = new(0.93f, 0.62f, 0.18f),
        ConditionBad = new(0.8f, 0.28f, 0.22f);

    public static VehicleData? GetData(Node? vehicle) => GarageManager.Instance?.GetVehicleData(VehicleIdentity.IdOf(vehicle));

    /// <summary>
    /// The catalog name comes first; without data, or with an empty name there, the node's own name
    /// is used, and an empty text if the node is gone too.
    /// </summary>
    public static string GetName(Node? vehicle, VehicleData? data) =>
        data is { vehicleName.Length: > 0 } ? data.LocalizedName : vehicle.Live?.Name ?? "";

    /// <summary>The model in the vehicle's own colour.</summary>
    public static Sprite? GetPicture(string? vehicleId, VehicleData? data) =>
        data?.PictureIn(VehiclePaintManager.Instance?.GetPaintIndex(vehicleId) ?? VehiclePaint.FactoryIndex);

    /// <summary>
    /// A vehicle counts as like new when nobody keeps track of wear.
    /// </summary>
    public static float GetCondition(string? vehicleId) => VehicleConditionManager.Instance?.GetCondition(vehicleId) ?? 1;

    /// <summary>
    /// The lower bounds belong to the better colour: exactly 0.7 is still ConditionOk and exactly
    /// 0.35 still ConditionWarn.
    /// </summary>
    public static Color GetConditionColor(float condition) =>
        condition >= 0.7f ? ConditionOk
        : condition >= 0.35f ? ConditionWarn
        : ConditionBad;

    public static int GetPercent(float condition) => Maths.Round(condition * 100);

    public static StaffData? GetDriver(string? vehicleId) =>
        string.IsNullOrEmpty(vehicleId) ? null : StaffManager.Instance?.GetDriverForVehicle(vehicleId);

    /// <summary>Drivers carry barrels only, so these are never given to one.</summary>
    public static bool IsPlayerOnly(VehicleData? data) => data is { IsTanker: true } or { isTractor: true };

    public static string GetTypeLabel(VehicleData? data) =>
        data switch
        {
            null => "",
            { IsTanker: true } => Loc.GetOr("garage_type_tanker", "Нефтевоз"),
            { isTractor: true } => Loc.GetOr("garage_type_tractor", "Седельный тягач"),
            _ => Loc.GetOr("garage_type_cargo", "Грузовой, мест: {0}", data.cargoCapacity),
        };

    /// <summary>
    /// The order matters: an assigned driver is named before anything else, and a tanker or tractor
    /// is marked as player-only before it is asked whether the player uses it.
    /// </summary>
    public static string GetDriverLabel(Node? vehicle, VehicleData? data, StaffData? driver)
    {
        if (driver is not null)
            return driver.staffName;
        if (IsPlayerOnly(data))
            return Loc.GetOr("mgmt_tanker_player_only", "Только игрок");
        return StaffManager.IsPlayerVehicle(vehicle)
            ? Loc.GetOr("mgmt_vehicle_player_own", "Ваша машина")
            : Loc.GetOr("garage_driver_none", "Без водителя");
    }
}
