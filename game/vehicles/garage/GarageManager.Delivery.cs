namespace Quarnby;

// Vehicles that come from the save, and those that were paid for outside the dealership. What finds no spot is owned all the
// same, and waits without a place in the world until a sale makes room.
public sealed partial class GarageManager
{
    private const float WaitingNoticeDelayAfterLoad = 5,
        WaitingNoticeSeconds = 6,
        DeliveredNoticeSeconds = 3;

    /// <summary>From now on a delivery can't be undone by the save.</summary>
    public bool IsReadyForDelivery => _loadedFromSave || _started;
    public bool HasFreePhysicalSpot => FindPhysicalSpot() >= 0;

    /// <summary>A sale could make room.</summary>
    public bool CanFreeSpotBySelling =>
        VehicleCount > 1
        && Array.Exists(_vehiclesInGarage, v => GetVehicleData(VehicleIdentity.IdOf(v)) is { currencyType: CurrencyType.Soft });

    public int WaitingVehicleCount => _ownedVehicleIds.Count(IsWaiting);

    public string? WaitingVehiclesNotice =>
        WaitingVehicleCount is > 0 and var count
            ? Loc.GetOr(
                "garage_vehicles_waiting",
                "Гараж заполнен. Купленные машины ждут места: {0}. Продайте машину, купленную за доллары, — и они приедут сами.",
                count
            )
            : null;

    public void LoadFromSave(List<string>? vehicleIds, string? activeVehicleId)
    {
        _loadedFromSave = true;
        if (vehicleIds is not { Count: > 0 })
        {
            RegisterVehiclesOfScene();
            return;
        }
        foreach (var vehicle in FindVehiclesOfScene())
            vehicle.Destroy();
        Array.Clear(_vehiclesInGarage);
        _activeVehicle = null;
        _ownedVehicleIds.Clear();
        _ownedVehicleIds.AddRange(vehicleIds);
        if (parkingSpots.Count == 0)
        {
            Log.Error("[GarageManager] parkingSpots не назначен", this);
            return;
        }
        WarnOfTwins();
        ParkOwned(activeVehicleId);
        if (ActiveVehicle is null && Array.Find(_vehiclesInGarage, static v => v.Live is not null) is { } first)
            SetActiveVehicle(first);
        var waiting = WaitingVehicleCount;
        if (waiting == 0)
            return;
        Log.Warning($"[GarageManager] Машин, ждущих места: {waiting} — приедут после продажи любой продаваемой машины");
        if (IsActiveAndEnabled)
            Run(RemindOfWaiting());
    }

    /// <summary>Puts a paid vehicle on the first empty spot, bought or not; none when all are taken.</summary>
    public Node? SpawnIAPVehicleToGarage(VehicleData? vehicleData)
    {
        if (vehicleData?.vehiclePrefab is null)
        {
            Log.Error("[GarageManager] SpawnIAPVehicleToGarage: VehicleData или vehiclePrefab не назначен", this);
            return null;
        }
        var spot = FindPhysicalSpot();
        if (spot < 0)
        {
            Log.Warning($"[GarageManager] Нет свободного физического спота для оплаченной машины {vehicleData.vehicleId}");
            return null;
        }
        var vehicle = Deliver(vehicleData, spot, GenerateInstanceId(vehicleData.vehicleId));
        if (VehicleIdentity.IdOf(vehicle) is { Length: > 0 } id && !_ownedVehicleIds.Contains(id))
            _ownedVehicleIds.Add(id);
        OnVehicleAdded.Raise(vehicle, spot);
        SaveManager.Instance?.QuickSave();
        return vehicle;
    }

    /// <summary>Hands over a paid vehicle now, or as soon as there is room.</summary>
    public Node? DeliverPaidVehicle(VehicleData? vehicleData, out bool waiting, bool notifyDelivered = true)
    {
        waiting = false;
        if (vehicleData?.vehiclePrefab is null || string.IsNullOrEmpty(vehicleData.vehicleId))
        {
            Log.Error(
                $"[GarageManager] DeliverPaidVehicle: битый ассет машины '{vehicleData?.vehicleName ?? "null"}' — нет префаба или vehicleId",
                this
            );
            return null;
        }
        if (FindVehicleData(vehicleData.vehicleId) is null)
            Log.Error(
                $"[GarageManager] Модели '{vehicleData.vehicleId}' нет в vehicleCatalog гаража — сейчас машина встанет, но после перезахода не заспавнится (владение сохранится). Добавь ассет в каталог GarageManager.",
                this
            );
        if (SpawnIAPVehicleToGarage(vehicleData) is { } vehicle)
        {
            if (notifyDelivered)
                TellDelivered(vehicleData);
            return vehicle;
        }
        waiting = RegisterWaitingVehicle(vehicleData);
        return null;
    }

    /// <summary>Makes the player the owner of a vehicle for which there is no room yet.</summary>
    public bool RegisterWaitingVehicle(VehicleData? vehicleData)
    {
        if (vehicleData is null || GenerateInstanceId(vehicleData.vehicleId) is not { } id)
        {
            Log.Error("[GarageManager] RegisterWaitingVehicle: у машины нет vehicleId — записать во владение нельзя", this);
            return false;
        }
        _ownedVehicleIds.Add(id);
        var waiting = WaitingVehicleCount;
        Log.Warning($"[GarageManager] Заняты все парковочные споты — машина '{id}' записана во владение и ждёт места (ждут: {waiting})");
        SaveManager.Instance?.QuickSave();
        AnalyticsManager.Track(
            "garage_vehicle_waiting",
            AnalyticsParam.Of("vehicle_id", vehicleData.vehicleId),
            AnalyticsParam.Of("count", waiting)
        );
        ShowGarageNotice(WaitingVehiclesNotice, WaitingNoticeSeconds);
        OnWaitingVehiclesChanged.Raise(waiting);
        return true;
    }

    /// <summary>Parks as many of the waiting vehicles as there is room for, and returns how many those were.</summary>
    public int TrySpawnWaitingVehicles()
    {
        var arrived = 0;
        foreach (var id in _ownedVehicleIds.ToArray())
        {
            if (!IsWaiting(id))
                continue;
            var spot = FindPhysicalSpot();
            if (spot < 0)
                break;
            var data = GetVehicleData(id)!;
            var vehicle = Deliver(data, spot, id);
            SaveManager.Instance?.RestoreVehicle(vehicle.Get<VehicleIdentity>()!, toItsPlace: false);
            OnVehicleAdded.Raise(vehicle, spot);
            TellDelivered(data);
            arrived++;
        }
        if (arrived == 0)
            return 0;
        SaveManager.Instance?.QuickSave();
        OnWaitingVehiclesChanged.Raise(WaitingVehicleCount);
        return arrived;
    }

    private bool IsWaiting(string id) =>
        id is not null
        && id.Contains(VehicleIdentity.Separator)
        && !Array.Exists(_vehiclesInGarage, v => VehicleIdentity.IdOf(v) == id)
        && GetVehicleData(id)?.vehiclePrefab is not null;

    private void WarnOfTwins()
    {
        foreach (
            var twins in _ownedVehicleIds
                .Where(static id => !string.IsNullOrEmpty(id))
                .GroupBy(static id => id)
                .Where(static g => g.Count() > 1)
        )
            Log.Warning(
                $"[GarageManager] Save содержит {twins.Count()} записей с одинаковым id='{twins.Key}' — возможно баг в purchase/IAP flow"
            );
    }

    private void ParkOwned(string? activeVehicleId)
    {
        var spot = 0;
        foreach (var id in _ownedVehicleIds)
        {
            if (spot >= Math.Min(parkingSpots.Count, _vehiclesInGarage.Length))
            {
                Log.Warning(
                    $"[GarageManager] Не хватило физических спотов ({parkingSpots.Count}) — машина '{id}' и последующие не заспавнены, но владение сохранено"
                );
                return;
            }
            if (GetSpotTransform(spot) is null)
                Log.Warning($"[GarageManager] parkingSpots[{spot++}] null — пропуск");
            else if (GetVehicleData(id) is not { } data)
                Log.Warning($"[GarageManager] VehicleData not found for ID: {id}");
            else if (data.vehiclePrefab is null)
                Log.Warning($"[GarageManager] vehiclePrefab null for: {id}");
            else
            {
                var vehicle = Spawn(
                    data,
                    spot,
                    id.Contains(VehicleIdentity.Separator) ? id : GenerateInstanceId(data.vehicleId, countsOwned: false)!
                );
                if (ActiveVehicle is null && id == activeVehicleId)
                    SetActiveVehicle(vehicle);
                else
                    Sleep(vehicle);
                OnVehicleAdded.Raise(vehicle, spot++);
            }
        }
    }

    private Node Deliver(VehicleData data, int spot, string? instanceId)
    {
        var vehicle = Spawn(data, spot, instanceId);
        vehicle.Name += "_IAP";
        MoveToSpot(vehicle, spot);
        Sleep(vehicle);
        return vehicle;
    }

    /// <summary>The vehicle knows who it is before it wakes.</summary>
    private Node Spawn(VehicleData data, int spot, string? instanceId)
    {
        var marker = GetSpotTransform(spot)!;
        var vehicle = data.vehiclePrefab!.Copy(position: marker.Position, rotation: marker.Rotation, isAsleep: true);
        var identity = vehicle.GetOrAdd<VehicleIdentity>();
        identity.SetVehicleDataId(data.vehicleId);
        if (instanceId is not null)
            identity.SetInstanceId(instanceId);
        identity.ParkingSpotIndex = spot;
        vehicle.Name = $"Vehicle_{identity.EffectiveId}";
        vehicle.Get<Veltra_CarController>()?.IsEnabled = false;
        vehicle.IsActive = true;
        return _vehiclesInGarage[spot] = vehicle;
    }

    private IEnumerator<Wait> DeliverNextFrame()
    {
        yield return Wait.Frame;
        TrySpawnWaitingVehicles();
    }

    private IEnumerator<Wait> RemindOfWaiting()
    {
        yield return Wait.RealSeconds(WaitingNoticeDelayAfterLoad);
        ShowGarageNotice(WaitingVehiclesNotice, WaitingNoticeSeconds);
    }

    private static void TellDelivered(VehicleData data) =>
        ShowGarageNotice(Loc.GetOr("shop_vehicle_delivered", "Доставлено в гараж: {0}", data.LocalizedName), DeliveredNoticeSeconds);

    /// <summary>In the shop while it is open, for it covers the HUD.</summary>
    private static void ShowGarageNotice(string? text, float seconds)
    {
        if (string.IsNullOrEmpty(text))
            return;
        if (GemShopPanelUI.Instance is { IsOpen: true } shop)
            shop.ShowMessage(text, seconds);
        else
            HudHintToastUI.Instance?.ShowNext(text, seconds);
    }
}
