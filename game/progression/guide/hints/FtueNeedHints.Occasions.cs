namespace Quarnby;

// When each toast and bubble is due.
public sealed partial class FtueNeedHints
{
    private const float ForestRadius = 32,
        RunHintWalkMeters = 45,
        LongestStride = 25,
        LongestWalkingStride = 3.5f,
        UnloadPulseSeconds = 30;

    private List<LumberjackNpc>? _lumberjacks;
    private Vector3? _lastFootPos;
    private float _footDistance;
    private int _lastOrders = -1;

    /// <summary>Shift is held, the stick's press switches over, and only a touch screen has a toggle to point at.</summary>
    private static string RunText =>
        Input.Device switch
        {
            InputDevice.Touch => Loc.GetOr("ftue5_hint_hud_run", "Далеко пешком? Включи бег — тумблер на экране."),
            InputDevice.Gamepad => Loc.GetOr(
                "ftue5_hint_hud_run_pad",
                "Далеко пешком? Нажми {0} — побежишь.",
                KeyNames.Of(Key.GamepadLeftStick)
            ),
            _ => Loc.GetOr("ftue5_hint_hud_run_keys", "Далеко пешком? Держи {0} — побежишь.", KeyNames.Of(Key.LeftShift)),
        };

    /// <summary>Not what the player has just loaded, nor what somebody waits for, nor while the HUD's card sends him to load.</summary>
    public static bool IsUnloadingWise =>
        WarehouseTransferPanelUI.Instance is { IsOpen: true, unloadAllButton.IsInteractable: true, HasLoaded: false, Cargo: { } cargo }
        && !(cargo.HasFreeSlot && HudTaskFocus.Now.Haul is { IsDetour: true, From: HaulPlace.Warehouse })
        && !ResourceCategoryUtil.AllTypes.Any(type => cargo.CountPacks(type) > 0 && IsAwaited(type));

    private static string OrdersText => Loc.GetOr("ftue5_hint_orders", "Ордера — валюта автоматизации. Их дают контракты заказчиков.");
    private static string StaffText => Loc.GetOr("ftue5_hint_hud_staff", "Счётчик сотрудников — в верхней панели.");
    private static string WarehouseText => Loc.GetOr("ftue5_hint_hud_warehouse", "Нефть приехала на склад — счётчик в верхней панели.");

    private void ListenToOccasions()
    {
        ReadOrders();
        Listen(OilRigController.OnProductionStopped, OnRigStopped);
        Listen(OilRigController.OnRepaired, OnRigRepaired);
        Listen(BuildingPanelUI.OnOpened, OnBuildPanelOpened);
        Listen(BuildingPanelUI.OnClosed, OnBuildPanelClosed);
        Listen(PhonePanelUI.OnOpened, MoveRepairPulse);
        Listen(OilPriceManager.Instance?.OnHighDemandChanged, OnDemandChanged);
        Listen(ContractManager.Instance?.OnOrdersChanged, OnOrdersChanged);
        Listen(StaffManager.Instance?.OnStaffHired, OnStaffHired);
        Listen(GarageManager.Instance?.OnVehicleAdded, OnVehicleAdded);
        Listen(ManagementPanelUI.Instance?.OnPanelOpened, MoveRepairPulse);
        Listen(ManagementPanelUI.Instance?.OnPanelClosed, OnManagementClosed);
        var hands = Guide?.Player?.GetInChildren<PlayerInteraction>(evenInactive: true) ?? Guide?.Player?.GetInParents<PlayerInteraction>();
        Listen(hands?.OnInteractableChanged, OnFocusChanged);
    }

    private void OnRigStopped(OilRigController rig)
    {
        if (rig.ConditionNormalized > 0 || !CanShow(HintRigBreakdown))
            return;
        if (ConstructionManager.Instance is { IsOfficeBuilt: true })
            ShowToast(HintRigBreakdown, Loc.GetOr("ftue5_hint_rig_breakdown", "Вышка сломалась. Почини её через телефон → «Управление»."));
        else
            ShowToast(
                HintRigBreakdown,
                Loc.GetOr("ftue5_hint_rig_breakdown_panel", "Вышка сломалась. Подойди к ней и нажми «Починить»."),
                rig.Node
            );
        SetPulse(HintRigBreakdown, PulseHintSeconds);
    }

    private void OnRigRepaired(OilRigController rig)
    {
        if (_activePulseHint == HintRigBreakdown)
            ClearPulse();
    }

    private void MoveRepairPulse()
    {
        if (ActivePulseHint == HintRigBreakdown)
            OnActiveHintChanged.Raise();
    }

    private void OnDemandChanged(bool isHigh)
    {
        var cargo = CarEnterExit.CurrentDrivenCar?.Node.Root.GetInChildren<VehicleCargo>(evenInactive: true);
        if (!isHigh || !CanShow(HintOilBoom) || cargo?.CountUnits(ResourceType.Oil) is not > 0)
            return;
        ShowToast(HintOilBoom, Loc.GetOr("ftue5_hint_oil_boom", "Ажиотаж на нефть: сейчас продать выгоднее."));
        SetPulse(HintOilBoom, PulseHintSeconds);
    }

    private void OnFocusChanged(Interactable? thing)
    {
        if (thing is ItemShopNPC && CanShow(HintShop))
            ShowToast(HintShop, Loc.GetOr("ftue5_hint_shop", "Еда и напитки дают бонусы: бег, опыт."));
    }

    private void ReadOrders() => _lastOrders = ContractManager.Instance?.Orders ?? -1;

    private void OnOrdersChanged(int orders)
    {
        if (orders < _lastOrders && CanShow(HintOrders))
            ShowToast(HintOrders, OrdersText);
        _lastOrders = orders;
    }

    private void OnStaffHired(StaffData staff)
    {
        if (!CanShow(HintSalary))
            return;
        var salary = (StaffManager.Instance?.GetActualSalary(staff) ?? staff.baseSalaryPerDay).ToString("N0");
        ShowToast(HintSalary, Loc.GetOr("ftue5_hint_salary", "Зарплата ${0} в день списывается сама. Без денег сотрудник уйдёт.", salary));
    }

    private void OnVehicleAdded(Node vehicle, int spot)
    {
        if (GarageManager.Instance is not { VehicleCount: > 1 } garage || FtueGates.IsDayOneGuideActive || !CanShow(HintGarage))
            return;
        // Only on the first day is it the pick-up.
        var name = GarageVehicleInfo.GetData(vehicle)?.LocalizedName ?? "";
        ShowToast(HintGarage, Loc.Get("news_self_vehicle_title", name), garage.GetSpotTransform(spot) ?? vehicle);
    }

    /// <summary>Of the first vehicle that the player isn't using.</summary>
    private static Node? FindParkedVehicleSpot()
    {
        if (GarageManager.Instance is not { } garage)
            return null;
        var inUse = CarEnterExit.CurrentDrivenCar?.Node ?? garage.ActiveVehicle;
        for (var spot = 0; spot < garage.TotalSpots; spot++)
            if (garage.GetVehicleAtSpot(spot) is { } vehicle && vehicle.Root != inUse?.Root)
                return garage.GetSpotTransform(spot) ?? vehicle;
        return null;
    }

    private void CheckForest()
    {
        if (!CanShow(HintForest) || Guide?.Player is not { } player)
            return;
        foreach (var forester in _lumberjacks ??= Scenes.FindAll<LumberjackNpc>())
        {
            if (forester.IsDestroyed || Vector3.Distance(forester.Node.Position, player.Position) > ForestRadius)
                continue;
            ShowToast(HintForest, Loc.GetOr("ftue5_hint_forest", "Лес: лицензия у лесника, брёвна — на пилораму."), forester.Node);
            return;
        }
    }

    private void CheckWarehouse()
    {
        if (!CanShow(HintWarehouse) || !IsUnloadingWise)
            return;
        ShowToast(HintWarehouse, Loc.GetOr("ftue5_hint_warehouse", "Нажми «Выгрузить всё» — груз уйдёт на склад."));
        SetPulse(HintWarehouse, UnloadPulseSeconds);
    }

    private static bool IsAwaited(ResourceType type) =>
        Intake.IsAwaited(type) || (HudTaskFocus.Now.Haul is { To: not HaulPlace.Warehouse } way && way.IsFor(type));

    private void CheckMarket()
    {
        if (CanShow(HintMarket) && MarketPanelUI.Instance is { IsOpen: true })
            ShowToast(HintMarket, Loc.GetOr("ftue5_hint_market", "Купленное на рынке сразу попадает на склад."));
    }

    private void CheckRun()
    {
        if (!CanShow(HintHudRun) || Guide?.Player is not { } player)
            return;
        if (CarEnterExit.CurrentDrivenCar is not null)
        {
            (_lastFootPos, _footDistance) = (null, 0);
            return;
        }
        // Being put somewhere else is no walk, and who runs knows how.
        if (Vector3.Distance(player.Position, _lastFootPos ?? player.Position) is < LongestStride and var stride)
            _footDistance = stride > LongestWalkingStride ? 0 : _footDistance + stride;
        _lastFootPos = player.Position;
        if (_footDistance >= RunHintWalkMeters)
            ShowOnHud(HintHudRun, RunText, Guide.HudRunToggle, FtueHighlightId.HudRunToggle);
    }
}
