namespace Quarnby;

// Sending the barrels to the warehouse with a driver.
public sealed partial class OilRigPanelUI
{
    public Button sendToWarehouseButton = null!;
    public Label sendToWarehouseText = null!;

    private void UpdateSendButton(OilRigController rig)
    {
        var (canSend, text, lacksOrders) = FindDelivery(rig);
        sendToWarehouseButton.IsInteractable = canSend;
        sendToWarehouseText.Show(text);
        adOrdersButton.SetHostVisible(lacksOrders);
    }

    private (bool CanSend, string Text, bool LacksOrders) FindDelivery(OilRigController rig)
    {
        if (StaffManager.Instance is not { } staff)
            return Refusal(Loc.Get("rig_delivery_needs_driver"));
        if (staff.GetDriverDeliveringFromRig(RigRemoteActions.RigId(rig)) is { } onTheRoad)
            return Refusal(Loc.GetOr("rig_delivery_timer", "Рейс: {0}", StaffUiText.FormatTimer(onTheRoad.DeliverySecondsLeft)));
        if (rig.BarrelsAround <= 0)
            return Refusal(Loc.Get("rig_storage_not_full"));
        var room = staff.RoomForDeliveries;
        if (room < 1)
            return Refusal(Loc.GetOr("rig_delivery_wh_full", "Склад полон"));
        if (staff.GetFreeAssignedDriver() is not { } driver)
            return Refusal(StaffManager.DeliveryDriverBlockShort(staff.GetDeliveryDriverBlock()));
        var capacity = staff.GetVehicleCapacity(driver.assignedVehicleId);
        if (capacity <= 0)
            return Refusal(Loc.GetOr("rig_delivery_no_vehicle", "Нет машины"));
        var cost = staff.GetDeliveryOrdersCost();
        if (cost > 0 && ContractManager.Instance is { } contracts && !contracts.HasOrders(cost))
        {
            MonetizationAnalytics.TrackShortfallOnce("orders", "driver_delivery", cost, contracts.Orders, this);
            return (false, Loc.GetOr("rig_delivery_need_orders", "Нужно {0} орд.", cost), true);
        }
        var amount = Math.Min(Math.Min(rig.BarrelsAround, capacity), room);
        return (
            FtueGated(true),
            cost > 0
                ? Loc.GetOr("rig_delivery_send_orders_fmt", "Отправить: {0}/{1} — {2} орд.", amount, capacity, cost)
                : Loc.GetOr("rig_delivery_send_fmt", "Отправить: {0}/{1}", amount, capacity),
            false
        );
    }

    private static (bool CanSend, string Text, bool LacksOrders) Refusal(string text) => (false, text, false);

    private void OnSendToWarehouseClicked()
    {
        if (Rig is not { } rig)
            return;
        if (StaffManager.Instance is not { } staff)
        {
            ShowNotification(Loc.GetOr("rig_staff_manager_unavailable", "Менеджер персонала недоступен"));
            return;
        }
        if (staff.TryStartDelivery(rig, out var error, deferSave: false))
            ShowNotification(Loc.Get("rig_notify_sent_to_warehouse"));
        else
            ShowNotification(string.IsNullOrEmpty(error) ? Loc.Get("rig_notify_send_failed") : error);
        RefreshUI();
    }
}
