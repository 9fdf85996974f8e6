using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

// A run takes the barrels from the rig when it starts, and ends by the trusted clock: also while the game is closed.
public sealed partial class StaffManager
{
    /// <summary>A driver left the rig with so many barrels.</summary>
    public Signal<StaffData, OilRigController, int> OnDeliveryStarted { get; } = new();

    /// <summary>The run is over: the driver, the rig's id and the barrels.</summary>
    public Signal<StaffData, string, int> OnDeliveryCompleted { get; } = new();

    /// <summary>The warehouse's free space, less what is on its way there already.</summary>
    public int RoomForDeliveries
    {
        get
        {
            var room = ResourceWarehouse.Instance?.FreeSpace ?? 0;
            foreach (var driver in _drivers)
                room -= driver.isOnDelivery ? driver.deliveryBarrels : 0;
            return Math.Max(0, room);
        }
    }

    public StaffData? GetDriverDeliveringFromRig(string? rigId)
    {
        if (string.IsNullOrEmpty(rigId))
            return null;
        foreach (var driver in _drivers)
            if (driver.isOnDelivery && driver.deliveryRigId == rigId)
                return driver;
        return null;
    }

    /// <summary>The barrels that a run would take now.</summary>
    public int PeekDeliveryBatch(OilRigController? rig) =>
        rig.Live is { BarrelsAround: > 0 } source && GetFreeAssignedDriver() is { } driver ? BatchOf(source, driver) : 0;

    /// <summary>How many runs drivers and warehouse allow, if one is started from each of these rigs in turn.</summary>
    public int CountRunsThatFit(List<OilRigController> rigs)
    {
        var unsent = ReadyDrivers();
        var runs = 0;
        for (var room = RoomForDeliveries; room > 0 && runs < rigs.Count && FastestOf(unsent) is { } next; runs++)
        {
            room -= Math.Min(rigs[runs].BarrelsAround, GetVehicleCapacity(next.assignedVehicleId));
            unsent.Remove(next);
        }
        return runs;
    }

    /// <summary>A refusal takes nothing and says why. Who starts many runs passes <paramref name="deferSave"/> and saves once.</summary>
    public bool TryStartDelivery(OilRigController? rig, [NotNullWhen(false)] out string? error, bool deferSave = false)
    {
        if (rig.Live is not { } source)
            return Refuse(Loc.GetOr("staff_err_no_rig", "Нет вышки"), out error);
        if (source.BarrelsAround <= 0)
            return Refuse(Loc.GetOr("staff_err_no_barrels", "Нет бочек на вышке"), out error);
        if (ResourceWarehouse.Instance is null)
            return Refuse(Loc.GetOr("staff_err_wh_unavailable", "Склад недоступен"), out error);
        if (RoomForDeliveries < 1)
            return Refuse(Loc.GetOr("staff_err_wh_full", "Склад переполнен"), out error);
        if (GetFreeAssignedDriver() is not { } driver)
            return Refuse(DeliveryDriverBlockText(GetDeliveryDriverBlock()), out error);
        var cost = GetDeliveryOrdersCost();
        if (!TrySpendOrders(cost))
            return Refuse(
                Loc.GetOr("staff_err_no_orders", "Не хватает ордеров ({0}). Выполняйте контракты заказчиков на карте", cost),
                out error
            );
        var taken = source.TakeBarrelsForDelivery(BatchOf(source, driver));
        if (taken <= 0)
        {
            ContractManager.Instance?.AddOrders(cost);
            return Refuse(Loc.GetOr("staff_err_take_failed", "Не удалось снять бочки с вышки"), out error);
        }
        SetOut(driver, source, taken);
        if (cost > 0 && !deferSave)
            RequestSave();
        error = null;
        return true;
    }

    public void TickDeliveries()
    {
        if (_drivers.Count == 0)
            return;
        for (var i = 0; i < _drivers.Count; i++)
            if (_drivers[i].isOnDelivery && _drivers[i].DeliverySecondsLeft < 1)
                CompleteDelivery(_drivers[i]);
    }

    public void CompleteDelivery(StaffData? driver)
    {
        if (driver is not { isOnDelivery: true })
            return;
        var (barrels, rigId) = (driver.deliveryBarrels, driver.deliveryRigId ?? "");
        driver.isOnDelivery = false;
        driver.deliveryStartUnixSec = driver.deliveryEndUnixSec = 0;
        driver.deliveryRigId = null;
        driver.deliveryBarrels = 0;
        if (barrels > 0)
            Unload(driver, barrels);
        OnDeliveryCompleted.Raise(driver, rigId, barrels);
        OnStaffListChanged.Raise();
    }

    private IEnumerator<Wait> TickEverySecond()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            TickDeliveries();
        }
    }

    private static bool Refuse(string reason, out string error)
    {
        error = reason;
        return false;
    }

    private int BatchOf(OilRigController rig, StaffData driver) =>
        Math.Min(Math.Min(rig.BarrelsAround, GetVehicleCapacity(driver.assignedVehicleId)), RoomForDeliveries);

    private static bool TrySpendOrders(int cost)
    {
        if (cost < 1 || ContractManager.Instance is not { } contracts || contracts.TrySpendOrders(cost))
            return true;
        MonetizationAnalytics.TrackShortfall("orders", "driver_delivery", cost, contracts.Orders);
        return false;
    }

    private void SetOut(StaffData driver, OilRigController rig, int barrels)
    {
        driver.isOnDelivery = driver.wasBusyToday = true;
        driver.deliveryBarrels = barrels;
        driver.deliveryStartUnixSec = GameClock.UtcNowUnix;
        driver.deliveryEndUnixSec = driver.deliveryStartUnixSec + (long)GetDeliveryDurationFor(driver);
        driver.deliveryRigId = RigRemoteActions.RigId(rig);
        OnDeliveryStarted.Raise(driver, rig, barrels);
        OnStaffListChanged.Raise();
    }

    /// <summary>Other goods may have taken the room meanwhile.</summary>
    private static void Unload(StaffData driver, int barrels)
    {
        var lost = barrels - (ResourceWarehouse.Instance?.AddResource(ResourceType.Oil, barrels) ?? 0);
        if (lost > 0)
            HudHintToastUI.Instance?.ShowNext(Loc.Get("staff_barrels_lost", driver.staffName, lost), NoticeHold);
    }
}
