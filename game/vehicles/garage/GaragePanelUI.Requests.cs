namespace Quarnby;

// What the player asks for. The managers decide and say why not; the window asks back where it costs something.
public sealed partial class GaragePanelUI
{
    private Action? _pendingConfirmAction;

    public void RequestSell(Node? vehicle)
    {
        if (GarageManager.Instance is not { } garage || vehicle is null or { IsDestroyed: true })
            return;
        if (!garage.CanSellVehicle(vehicle, out var reason))
        {
            ShowToast(reason);
            return;
        }
        var name = GarageVehicleInfo.GetName(vehicle, GarageVehicleInfo.GetData(vehicle));
        var price = $"{garage.GetSellPrice(vehicle):N0}";
        ShowConfirm(
            GarageVehicleInfo.GetDriver(VehicleIdentity.IdOf(vehicle)) is { } driver
                ? Loc.GetOr(
                    "garage_sell_confirm_driver",
                    "Продать за ${1}: {0}? Водитель {2} останется без машины.",
                    name,
                    price,
                    driver.staffName
                )
                : Loc.GetOr("garage_sell_confirm", "Продать за ${1}: {0}?", name, price),
            () => Sell(vehicle, name),
            confirmNoButton
        );
    }

    public void RequestRepair(Node? vehicle)
    {
        if (!TryFindForRepair(vehicle, out var conditions, out var id))
            return;
        if (conditions.TryRepairVehicle(id, out var error))
            RefreshRowsLight();
        else
            ShowToast(error);
    }

    public void RequestKitRepair(Node? vehicle)
    {
        if (!TryFindForRepair(vehicle, out var conditions, out var id))
            return;
        var isRepaired = conditions.TryRepairVehicleWithKit(id, out var error);
        ShowToast(isRepaired ? Loc.GetOr("garage_repaired_kit", "Машина починена ремкомплектом") : error);
        if (isRepaired)
            RefreshRowsLight();
    }

    /// <summary>For a video that was watched to its end.</summary>
    public void RequestAdRepair(Node? vehicle)
    {
        if (!TryFindForRepair(vehicle, out var conditions, out var id) || !conditions.RepairVehicleFree(id))
        {
            RewardedPointsManager.RefundUse(RewardedPointId.VehicleRepair);
            return;
        }
        ShowToast(Loc.GetOr("ad_vehicle_repaired", "Машина отремонтирована — бесплатно!"));
        SaveManager.Instance?.QuickSave();
        RefreshRowsLight();
    }

    public void RequestAssignDriver(Node? vehicle)
    {
        if (StaffManager.Instance is not { } staff || VehicleIdentity.IdOf(vehicle) is not { } id)
            return;
        if (GarageVehicleInfo.IsPlayerOnly(GarageVehicleInfo.GetData(vehicle)))
            ShowToast(Loc.GetOr("mgmt_tanker_player_only", "Только игрок"));
        else if (StaffManager.IsPlayerVehicle(vehicle))
            DriverPickerPopupUI.ShowPlayerVehicleBlocked();
        else if (DriverPickerPopupUI.Instance is { } picker)
            picker.Open(id, RefreshRowsLight);
        else if (staff.GetFreeDrivers() is [var driver, ..])
        {
            staff.AssignDriverToVehicle(driver, id);
            RefreshRowsLight();
        }
        else
            ShowToast(Loc.GetOr("mgmt_no_free_drivers", "Нет свободных водителей"));
    }

    public void RequestUnassignDriver(Node? vehicle)
    {
        if (StaffManager.Instance is not { } staff || GarageVehicleInfo.GetDriver(VehicleIdentity.IdOf(vehicle)) is not { } driver)
            return;
        if (driver.isOnDelivery)
        {
            ShowToast(Loc.GetOr("garage_driver_on_delivery_err", "Водитель в рейсе — снять можно после возвращения"));
            return;
        }
        staff.UnassignDriverFromVehicle(driver);
        RefreshRowsLight();
    }

    public void RequestBuySlot()
    {
        if (GarageManager.Instance is not { } garage)
            return;
        if (!garage.CanPurchaseNextSlot(out var reason))
        {
            ShowToast(reason);
            TrackSlotMoneyShortfall("garage_slot");
            return;
        }
        garage.GetNextSlotInfo(out var money, out _, out _, out _, out _);
        var question = Loc.GetOr("garage_buy_confirm", "Купить место за ${0}?", $"{money:N0}");
        var materials = garage.BuildNextSlotResourcesLine();
        var purchased = garage.PurchasedSlots;
        ShowConfirm(materials.Length > 0 ? $"{question}\n{materials}" : question, () => BuySlot(purchased), confirmYesButton);
    }

    public void RequestBuySlotWithGems()
    {
        if (GarageManager.Instance is not { } garage || HardCurrencyConfirmUI.Instance is not { } dialog)
            return;
        var price = garage.GetNextSlotGemsCost();
        if (price <= 0)
            return;
        var purchased = garage.PurchasedSlots;
        dialog.Show(
            Loc.GetOr("garage_buy_slot_gems_title", "Место за слитки"),
            Loc.GetOr("garage_buy_slot_gems_desc", "Купить парковочное место №{0} без денег и ресурсов?", garage.UnlockedSlots + 1),
            price,
            () => GrantSlotForGems(purchased, price),
            null,
            "garage_slot"
        );
    }

    /// <summary>Tells the analytics when money is the one thing that the next spot lacks.</summary>
    public static void TrackSlotMoneyShortfall(string source)
    {
        if (GarageManager.Instance is not { } garage || PlayerWallet.Instance is not { } wallet)
            return;
        if (!garage.GetNextSlotInfo(out var money, out var wood, out var stone, out var metal, out _) || wallet.Money >= money)
            return;
        if (
            ResourceWarehouse.Instance is { } store
            && !(
                store.HasResource(ResourceType.Wood, wood)
                && store.HasResource(ResourceType.Stone, stone)
                && store.HasResource(ResourceType.Metal, metal)
            )
        )
            return;
        MonetizationAnalytics.TrackShortfall("money", source, money, wallet.Money);
    }

    private void Sell(Node vehicle, string name)
    {
        if (GarageManager.Instance is not { } garage)
            return;
        if (!garage.TrySellVehicle(vehicle, out var refund, out var error))
        {
            ShowToast(error);
            return;
        }
        ShowToast(Loc.GetOr("garage_sold_toast", "Продано: {0} за ${1}", name, $"{refund:N0}"));
        RebuildAll();
    }

    /// <summary>Never for another price than the one that was asked about.</summary>
    private void BuySlot(int purchasedBefore)
    {
        if (GarageManager.Instance is not { } garage)
            return;
        if (garage.PurchasedSlots != purchasedBefore)
            RequestBuySlot();
        else if (garage.TryPurchaseNextSlot(out var error))
            ShowToast(Loc.GetOr("garage_slot_bought_toast", "Куплено новое место!"));
        else
        {
            ShowToast(error);
            TrackSlotMoneyShortfall("garage_slot");
        }
    }

    /// <summary>The gems are paid already: they come back when there is no spot for them any more.</summary>
    private static void GrantSlotForGems(int purchasedBefore, int price)
    {
        string? error = null;
        if (GarageManager.Instance is { } garage && garage.PurchasedSlots == purchasedBefore && garage.TryGrantSlotFromGems(out error))
        {
            ShowToast(Loc.GetOr("garage_slot_bought_toast", "Куплено новое место!"));
            return;
        }
        PlayerWallet.Instance?.AddGems(price);
        ShowToast(error ?? Loc.GetOr("garage_err_all_slots", "Все места куплены"));
    }

    private static bool TryFindForRepair(Node? vehicle, out VehicleConditionManager conditions, out string id)
    {
        (conditions, id) = (VehicleConditionManager.Instance!, VehicleIdentity.IdOf(vehicle)!);
        return conditions is not null && id is not null;
    }

    private void ShowConfirm(string message, Action onYes, Button start)
    {
        (_pendingConfirmAction, confirmRoot.start) = (onYes, start);
        confirmText.Text = message;
        confirmRoot.Show();
        confirmRoot.Node.SiblingIndex = int.MaxValue;
    }

    private void OnConfirmYes()
    {
        var action = _pendingConfirmAction;
        HideConfirm();
        action?.Invoke();
    }

    private void HideConfirm()
    {
        _pendingConfirmAction = null;
        confirmRoot.Hide();
    }
}
