namespace Quarnby;

// Trailers that come with a vehicle.
public sealed partial class TrailerManager
{
    public IapBundleRule[] iapBundles = [];

    /// <summary>Vehicles that the store is about to deliver, and how many of their model there were before.</summary>
    private readonly List<(VehicleData Vehicle, int OwnedBefore)> _awaited = [];

    /// <summary>None for a model that comes alone. Also answers in the menu, where there is no manager.</summary>
    public static string? GetBundledTrailerId(string? vehicleModelId) =>
        string.IsNullOrEmpty(vehicleModelId)
            ? null
            : BundledInStore(vehicleModelId) ?? Instance?.BundledInScene(vehicleModelId) ?? BundledAnyway(vehicleModelId);

    public GameTrailer? GrantBundledTrailerFor(VehicleData? vehicle)
    {
        if (vehicle is null || TrailerIdFor(vehicle) is not { } id)
            return null;
        if ((Array.Find(iapBundles, rule => rule.bundledTrailer?.trailerId == id)?.bundledTrailer ?? GetTrailerData(id)) is { } data)
            return GrantTrailer(data, $"в комплекте с '{vehicle.vehicleName}'");
        Log.Error(
            $"[TrailerManager] Прицеп '{id}' из комплекта '{vehicle.vehicleId}' не найден ни в iapBundles, ни в каталоге — прицеп НЕ выдан!",
            this
        );
        return null;
    }

    /// <summary>The store tells of a vehicle before it is there, and tells again when it failed to come: only its arrival counts.</summary>
    public void AwaitDelivery(VehicleData vehicle, bool wasLivePurchase)
    {
        _awaited.RemoveAll(delivery => !HasArrived(delivery));
        _awaited.Add((vehicle, OwnedOf(vehicle)));
        After(0, GrantForArrived);
    }

    private void GrantForArrived()
    {
        while (_awaited.Count > 0)
        {
            var delivery = _awaited[0];
            _awaited.RemoveAt(0);
            if (HasArrived(delivery))
                GrantBundledTrailerFor(delivery.Vehicle);
        }
    }

    /// <summary>The save that holds a vehicle holds its trailer, even before that stands in the park.</summary>
    private IEnumerable<TrailerSaveData> RecordsOfDue() =>
        _awaited
            .Where(HasArrived)
            .Select(static delivery => new TrailerSaveData { trailerId = TrailerIdFor(delivery.Vehicle) })
            .Where(static record => record.trailerId is not null);

    private void CheckBundleRules()
    {
        foreach (var (model, trailer) in iapBundles)
        {
            if (trailer is null || model.Length == 0)
                continue;
            var outside = BundledInStore(model) ?? BundledAnyway(model);
            if (outside != trailer.trailerId)
                Log.Warning(
                    $"[TrailerManager] Комплект '{model}' → '{trailer.trailerId}' задан только в сцене (вне сцены: '{outside ?? "нет"}'). Покупка этой машины в главном меню придёт БЕЗ прицепа — заполните VehicleData.bundledTrailerId в ассете машины.",
                    this
                );
        }
    }

    private static bool HasArrived((VehicleData Vehicle, int OwnedBefore) delivery) => OwnedOf(delivery.Vehicle) > delivery.OwnedBefore;

    private static int OwnedOf(VehicleData vehicle) => GarageManager.Instance?.CountOwnedOfModel(vehicle.vehicleId) ?? 0;

    private static string? TrailerIdFor(VehicleData vehicle) =>
        vehicle.bundledTrailerId.Length > 0 ? vehicle.bundledTrailerId : GetBundledTrailerId(vehicle.vehicleId);

    private static string? BundledInStore(string model) =>
        IAPManager.Instance?.VehicleIAPCatalog.FirstOrDefault(v => v.vehicleId == model && v.bundledTrailerId.Length > 0)?.bundledTrailerId;

    private string? BundledInScene(string model) =>
        Array
            .Find(iapBundles, rule => rule.vehicleModelId == model && rule.bundledTrailer?.trailerId.Length > 0)
            ?.bundledTrailer!.trailerId;

    private static string? BundledAnyway(string model) => model == "truck_mack" ? "trailer_plane" : null;
}
