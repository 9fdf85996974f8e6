namespace Quarnby;

// The four buttons.
public sealed partial class ManagementRigRowUI
{
    public enum SendState
    {
        Unavailable = 0,
        Ready = 1,
        InTransit = 2,
        NoBarrels = 3,
        WarehouseFull = 4,
        NoDriver = 5,
        NeedOrders = 6,
    }

    /// <summary>Asking who could drive goes through all drivers, so only every fifth refresh does.</summary>
    private const int SendRefreshEvery = 5;

    public Button toggleButton = null!,
        buyFuelButton = null!,
        sendToWarehouseButton = null!;
    public Label toggleButtonText = null!,
        buyFuelCostText = null!,
        sendToWarehouseCostText = null!;

    public Button ToggleButtonRef => toggleButton;
    public Button BuyFuelButtonRef => buyFuelButton;
    public Button RepairButtonRef => repairButton;
    public Button SendToWarehouseButtonRef => sendToWarehouseButton;

    private int _sendCountdown;

    private void ShowToggle(OilRigController rig)
    {
        var status = rig.Status;
        toggleButton.IsInteractable = CanRemoteControl && (rig.IsRunning || status == RigStatus.Stopped);
        if (!_shown.Toggle.Changes((rig.IsRunning, status)))
            return;
        var start = Loc.GetOr("mgmt_rig_start", "Запустить");
        var (look, title, reason) = status switch
        {
            _ when rig.IsRunning => (Look.Idle, Loc.GetOr("mgmt_rig_stop", "Остановить"), ""),
            RigStatus.Broken => (Look.Idle, start, Loc.GetOr("mgmt_rig_reason_broken", "сломана")),
            RigStatus.NoFuel => (Look.Idle, start, Loc.GetOr("mgmt_rig_reason_no_fuel", "нет топлива")),
            _ => (Remotely(Look.Go), start, ""),
        };
        SetButtonLook(toggleButton, toggleButtonText, look, title, reason);
    }

    private void ShowRefuel(OilRigController rig)
    {
        var cost = RigRemoteActions.RefuelToFullCost(rig, _pricePerLiter);
        buyFuelButton.IsInteractable = CanRemoteControl && cost > 0;
        if (!_shown.Refuel.Changes((cost, ForPrice(cost))))
            return;
        if (cost > 0)
            SetButtonLook(buyFuelButton, buyFuelCostText, ForPrice(cost), Loc.GetOr("mgmt_rig_refuel", "Заправить"), Dollars.Of(cost));
        else
            SetButtonLook(buyFuelButton, buyFuelCostText, Look.Idle, Loc.GetOr("mgmt_rig_tank_full", "Бак полон"));
    }

    private void ShowRepair(OilRigController rig)
    {
        var (isNeeded, cost) = (rig.ConditionNormalized < 1, rig.GetRepairCostPreview());
        repairButton.IsInteractable = CanRemoteControl && isNeeded;
        var look = rig.IsWorthRepair ? ForPrice(cost) : Look.Idle;
        if (!_shown.Repair.Changes((isNeeded, cost, look)))
            return;
        if (isNeeded)
            SetButtonLook(repairButton, repairCostText, look, Loc.GetOr("mgmt_rig_repair", "Починить"), Dollars.Of(cost));
        else
            SetButtonLook(repairButton, repairCostText, Look.Idle, Loc.GetOr("mgmt_rig_repair_ok", "Исправна"));
    }

    private void ShowSendWhenDue(OilRigController rig)
    {
        if (--_sendCountdown > 0)
            return;
        _sendCountdown = SendRefreshEvery;
        if (!SendChanges(rig, out var offer))
            return;
        var title =
            offer.State == SendState.InTransit ? Loc.GetOr("mgmt_rig_in_transit", "В пути") : Loc.GetOr("mgmt_rig_send", "Отправить");
        var look = offer.State == SendState.Ready ? Remotely(Look.Go) : Look.Idle;
        SetButtonLook(sendToWarehouseButton, sendToWarehouseCostText, look, title, Explain(offer));
    }

    /// <summary>All that both layouts do for the send button but its words.</summary>
    private bool SendChanges(OilRigController rig, out SendOffer offer)
    {
        offer = EvaluateSend(rig);
        sendToWarehouseButton.IsInteractable = CanRemoteControl && offer.State == SendState.Ready;
        if (!_shown.Send.Changes(offer))
            return false;
        if (offer.State == SendState.NeedOrders && CanRemoteControl && ContractManager.Instance is { Orders: var have })
            MonetizationAnalytics.TrackShortfallOnce("orders", "driver_delivery", offer.Orders, have, ManagementPanelUI.AnalyticsScope);
        return true;
    }

    private SendOffer EvaluateSend(OilRigController rig)
    {
        if (StaffManager.Instance is not { } staff)
            return new(SendState.Unavailable);
        if (staff.GetDriverDeliveringFromRig(_rigId) is { } away)
            return new(SendState.InTransit, SecondsLeft: away.DeliverySecondsLeft);
        if (rig.BarrelsAround < 1)
            return new(SendState.NoBarrels);
        if (staff.RoomForDeliveries < 1)
            return new(SendState.WarehouseFull);
        if (staff.GetFreeAssignedDriver() is not { } driver)
            return new(SendState.NoDriver, Block: staff.GetDeliveryDriverBlock());
        var orders = staff.GetDeliveryOrdersCost();
        return ManagementFeedback.HasOrders(orders)
            ? new(SendState.Ready, staff.PeekDeliveryBatch(rig), staff.GetVehicleCapacity(driver.assignedVehicleId), orders)
            : new(SendState.NeedOrders, Orders: orders);
    }

    private static string Explain(SendOffer offer) =>
        offer.State switch
        {
            SendState.Ready when offer.Orders < 1 => Loc.GetOr("mgmt_rig_send_batch", "бочки {0}/{1}", offer.Batch, offer.Capacity),
            SendState.Ready => Loc.GetOr("mgmt_rig_send_batch_orders", "{0}/{1} · {2} орд.", offer.Batch, offer.Capacity, offer.Orders),
            SendState.InTransit => StaffUiText.FormatTimer(offer.SecondsLeft),
            SendState.NoBarrels => Loc.GetOr("mgmt_rig_no_barrels", "нет бочек"),
            SendState.WarehouseFull => Loc.GetOr("rig_delivery_wh_full", "Склад полон"),
            SendState.NoDriver => StaffManager.DeliveryDriverBlockShort(offer.Block),
            SendState.NeedOrders => Loc.GetOr("rig_delivery_need_orders", "Нужно {0} орд.", offer.Orders),
            _ => "",
        };

    private void Act(Action<OilRigController> action)
    {
        if (Rig.Live is not { } rig)
            return;
        action(rig);
        _sendCountdown = 0;
        Refresh();
    }

    private static void OnToggleClicked(OilRigController rig)
    {
        if (rig.IsRunning)
            RigRemoteActions.Stop(rig);
        else
            RigRemoteActions.Start(rig);
    }

    private void OnBuyFuelClicked(OilRigController rig)
    {
        if (!v4Layout)
            BuyFuelPack(rig);
        else if (RigRemoteActions.RefuelToFull(rig, _pricePerLiter))
            Punch(fuelText);
    }

    private void OnRepairClicked(OilRigController rig)
    {
        if (RigRemoteActions.Repair(rig))
            Punch(conditionText);
    }

    private void OnSendToWarehouseClicked(OilRigController rig)
    {
        if (RigRemoteActions.SendToWarehouse(rig))
            Punch(barrelsText);
    }

    private readonly record struct SendOffer(
        SendState State,
        int Batch = 0,
        int Capacity = 0,
        int Orders = 0,
        long SecondsLeft = 0,
        StaffManager.DeliveryDriverBlock Block = default
    );
}
