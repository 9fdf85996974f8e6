namespace Quarnby;

// Each purchase of a vehicle brings another one: to whoever asked for it, to the garage, or into the slot.
public sealed partial class IAPManager
{
    /// <summary>A paid vehicle is due, and whether the player bought it just now. What no subscriber places, the garage takes.</summary>
    public Signal<VehicleData, bool> OnVehicleIAPPurchased { get; } = new();

    private PurchaseAnswer DeliverVehicle(Paid paid, VehicleData vehicle)
    {
        var id = paid.ProductId;
        if (vehicle.vehiclePrefab is null || vehicle.vehicleId.Length == 0)
            return DeferPurchase(id, $"битый ассет машины '{vehicle.vehicleName}' (нет префаба или vehicleId)");
        if (SaveManager.Instance is { IsGameplaySceneActive: false } saves)
            return DeliverVehicleInMenu(paid, vehicle.vehicleId, saves);
        if (GarageManager.Instance is not { IsReadyForDelivery: true } garage)
            return DeferPurchase(id, "GarageManager (сцена ещё грузится)");
        using (SaveManager.Instance?.HoldSaves())
        {
            if (!DeliverVehicleInGame(vehicle, paid.WasLive, garage))
                return DeferPurchase(id, $"доставка машины '{vehicle.vehicleId}' не подтверждена (см. лог выше)");
            StageDeliveredTransaction(paid.Tx);
        }
        var answer = SaveAndCommit(paid);
        RaisePurchaseSuccess(id, 0);
        return answer;
    }

    private bool DeliverVehicleInGame(VehicleData vehicle, bool wasLive, GarageManager garage)
    {
        var model = vehicle.vehicleId;
        var before = garage.CountOwnedOfModel(model);
        OnVehicleIAPPurchased.Raise(vehicle, wasLive);
        if (garage.IsDestroyed)
        {
            Log.Error($"[IAPManager] GarageManager уничтожен во время доставки '{model}' — покупка будет отложена");
            return false;
        }
        var mode = "dealer";
        if (!HasArrived())
        {
            Node? placed = null;
            Attempt(() => placed = garage.DeliverPaidVehicle(vehicle, out _), $"GarageManager.DeliverPaidVehicle упал на '{model}'");
            mode = placed is null ? "waiting" : "garage";
        }
        if (!HasArrived())
        {
            Log.Error($"[IAPManager] Машина '{model}' не записана во владение — покупка будет отложена (стор доставит её снова)");
            return false;
        }
        TrackVehicleDelivered(model, mode, wasLive);
        return true;

        bool HasArrived() => !garage.IsDestroyed && garage.CountOwnedOfModel(model) > before;
    }

    private PurchaseAnswer DeliverVehicleInMenu(Paid paid, string model, SaveManager saves)
    {
        var isInSlot = saves.GrantVehicleFromMenu(model, DeliveredTransactionKey(paid.Tx) ?? "");
        if (!isInSlot && !TryQueueVehicle(model, paid.Tx))
            return DeferPurchase(paid.ProductId, "IapVehicleLedger");
        CommitDeliveredTransaction(paid.Tx);
        TrackVehicleDelivered(model, isInSlot ? "menu_save" : "menu_queue", paid.WasLive);
        RaisePurchaseSuccess(paid.ProductId, 0);
        return PurchaseAnswer.Complete;
    }

    /// <summary>The vehicle and its key reach the disk with one write of the preferences, or not at all.</summary>
    private static bool TryQueueVehicle(string model, string transactionId)
    {
        var before = DeliveredTxPrefs();
        TryAddToDeviceRing(transactionId);
        if (IapVehicleLedger.Enqueue(model))
            return true;
        DeviceRing.Set(before);
        return false;
    }
}
