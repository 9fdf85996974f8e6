using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// What steps, objectives and their numbers are called.
public static partial class MissionSteps
{
    private static string RegisterText => Loc.GetOr("mission_step_company", "Оформи компанию у нотариуса рядом с мэрией");
    private static string AssignDriverText => Loc.GetOr("mission_goal_assign_driver", "Назначь водителю машину");

    public static string GetText(MissionRuntime? mission, State state)
    {
        if (state.step is not { } step)
            return GetGoalText(mission?.Data);
        if (!string.IsNullOrEmpty(step.textKey))
            return Loc.Get(step.textKey);
        return state.check switch
        {
            MissionStepCheck.Main => GetGoalText(mission?.Data),
            MissionStepCheck.Unlock => GetUnlockText(step.param),
            MissionStepCheck.CompanyRegistered => RegisterText,
            MissionStepCheck.Building => BuildText(NameIn<BuildingType>(step, GetBuildingName)),
            MissionStepCheck.Staff => HireText(NameIn<StaffType>(step, GetStaffName)),
            MissionStepCheck.DriverWithVehicle when state.current >= 0 || state.done => AssignDriverText,
            MissionStepCheck.DriverWithVehicle => Loc.GetOr("mission_step_driver_buy_vehicle", "Купи машину для водителя у дилера"),
            MissionStepCheck.Orders => Loc.GetOr("mission_step_orders", "Ордера на рейс"),
            MissionStepCheck.PlayerLevel => Loc.GetOr("mission_step_level", "Достигни {0} уровня", step.target),
            MissionStepCheck.CargoUnits => Loc.GetOr(
                "mission_step_cargo",
                "Загрузи в кузов: {0}",
                NameIn<ResourceType>(step, GetResourceName)
            ),
            MissionStepCheck.ContractActive when ContractManager.Instance is { HasOfferByPhone: true } => Loc.Get(
                "mission_step_contract_phone"
            ),
            MissionStepCheck.ContractActive => Loc.GetOr("mission_step_contract_take", "Возьми задание у заказчика со значком «!»"),
            MissionStepCheck.ResearchStarted => Loc.GetOr("mission_step_research_start", "Запусти исследование у учёного"),
            MissionStepCheck.RefineryLoaded => Loc.GetOr("mission_step_refinery_crude", "Залей нефть в резервуар НПЗ"),
            MissionStepCheck.Harvested => NameIn<ResourceType>(step, HarvestText),
            MissionStepCheck.OwnTractor => Loc.GetOr("mission_step_tractor", "Купи трактор или тягач у дилера"),
            MissionStepCheck.CityOrderAccepted => Loc.GetOr("mission_step_city_order", "Прими заказ в мэрии"),
            MissionStepCheck.CityImportOrdered => Loc.GetOr("mission_step_city_import", "Закажи товар в порту"),
            MissionStepCheck.CityGoodsInCargo => Loc.GetOr("mission_step_city_cargo", "Привези товар в кузове"),
            _ => "",
        };
    }

    public static string GetGoalText(MissionData? data) =>
        data?.objectiveType switch
        {
            null => "",
            BuildOilRig => Loc.GetOr("mission_goal_rigs", "Вышки в работе"),
            BuildBuilding => BuildText(GetBuildingName(data.filterBuildingType)),
            HireStaff => HireText(GetStaffName(data.filterStaffType)),
            AssignDriver => AssignDriverText,
            SellAtMarket => Loc.GetOr("mission_goal_market_sales", "Продажи на рынке"),
            SellAtRefinery => Loc.GetOr("mission_goal_refinery_sales", "Продажи на НПЗ"),
            BuyVehicle => Loc.GetOr("mission_goal_buy_vehicle", "Купи машину у дилера"),
            AccumulateMoney => Loc.GetOr("mission_goal_balance", "Деньги на счету"),
            ReachLevel => Loc.GetOr("mission_goal_level", "Уровень игрока"),
            SellOilBarrels => Loc.GetOr("mission_goal_barrels_sold", "Продано бочек"),
            EarnMoneyTotal => Loc.GetOr("mission_goal_earn", "Выручка с продаж"),
            SellAtMarketTotal => Loc.GetOr("mission_goal_market_total", "Выручка на рынке"),
            CraftResource => Loc.GetOr("mission_goal_craft", "Произведено: {0}", FilteredName(data)),
            ResearchResource => Loc.GetOr("mission_goal_research", "Заверши исследование"),
            BuyGasStation => Loc.GetOr("mission_goal_gas_station", "Выкупи АЗС"),
            PortExportTripsTotal or PortExportTrip => Loc.GetOr("mission_goal_export_trips", "Рейсы экспорта"),
            CityOrdersTotal or CityOrderComplete => Loc.GetOr("mission_goal_city_orders", "Заказы мэрии"),
            ReachCityLevel => Loc.GetOr("mission_goal_city_level", "Уровень города"),
            UnlockSystem => GetUnlockText(data.filterUnlockId),
            HarvestResource => HarvestedText(FilteredName(data)),
            OpenLootContainer => Loc.GetOr("mission_goal_container", "Открой контейнер"),
            BuyTrailer => Loc.GetOr("mission_goal_trailer", "Купи прицеп на стоянке"),
            BuyTraderLot => Loc.GetOr("mission_goal_trader_lot", "Купи лот у скупщика"),
            RentMotelRoom => Loc.GetOr("mission_goal_motel", "Сними комнату в мотеле"),
            SleepAtHome => Loc.GetOr("mission_goal_sleep", "Поспи дома"),
            RegisterCompany => RegisterText,
            DriverDelivery => Loc.GetOr("mission_goal_driver_trip", "Отправь водителя в рейс"),
            CompleteContract => Loc.GetOr("mission_goal_contract", "Сдай груз заказчику"),
            BarterTrade => Loc.GetOr("mission_goal_barter", "Обменяй у продавца магазина"),
            _ => Loc.Get(data.objectiveText),
        };

    public static string GetUnlockText(string? unlockId) =>
        unlockId switch
        {
            SystemUnlockManager.HeavyWood => Loc.GetOr("mission_step_unlock_heavy_wood", "Исследуй «Производство досок» у учёного"),
            SystemUnlockManager.HeavyStone => Loc.GetOr("mission_step_unlock_heavy_stone", "Исследуй «Производство камня» у учёного"),
            SystemUnlockManager.HeavyMetal => Loc.GetOr("mission_step_unlock_heavy_metal", "Исследуй «Производство металла» у учёного"),
            SystemUnlockManager.Petrochem => Loc.GetOr("mission_step_unlock_petrochem", "Исследуй «Нефтехимия» у учёного"),
            SystemUnlockManager.AsphaltPlant => Loc.GetOr(
                "mission_step_unlock_asphalt_plant",
                "Исследуй «Асфальтобетонный завод» у учёного"
            ),
            SystemUnlockManager.Forge => Loc.GetOr("mission_step_unlock_forge", "Исследуй «Кузница» у учёного"),
            SystemUnlockManager.Joinery => Loc.GetOr("mission_step_unlock_joinery", "Исследуй «Столярная мастерская» у учёного"),
            SystemUnlockManager.LoggingPermit => Loc.GetOr("mission_step_unlock_logging_permit", "Купи лицензию у лесника"),
            SystemUnlockManager.QuarryPermit => Loc.GetOr("mission_step_unlock_quarry_permit", "Купи лицензию у каменотёса"),
            SystemUnlockManager.MinePermit => Loc.GetOr("mission_step_unlock_mine_permit", "Купи лицензию у рудокопа"),
            SystemUnlockManager.ResearchPermit => Loc.GetOr("mission_step_unlock_research_permit", "Купи разрешение у учёного"),
            SystemUnlockManager.RefineryAccess => Loc.GetOr("mission_step_unlock_refinery_access", "Купи доступ к НПЗ"),
            SystemUnlockManager.RigTank => Loc.GetOr("mission_step_unlock_rig_tank", "Построй цистерну у вышки"),
            _ => unlockId ?? "",
        };

    public static string GetBuildingName(BuildingType type) =>
        type switch
        {
            BuildingType.Warehouse => Loc.GetOr("bld_warehouse", "Склад"),
            BuildingType.Office => Loc.GetOr("bld_office", "Офис"),
            BuildingType.Market => Loc.GetOr("bld_market", "Рынок"),
            BuildingType.Refinery => Loc.GetOr("bld_refinery", "НПЗ"),
            BuildingType.ResearchCenter => Loc.GetOr("bld_research", "Исследовательский центр"),
            BuildingType.Sawmill => Loc.GetOr("bld_sawmill", "Пилорама"),
            BuildingType.StoneCrusher => Loc.GetOr("bld_crusher", "Дробилка"),
            BuildingType.Smelter => Loc.GetOr("bld_smelter", "Плавильня"),
            _ => type.ToString(),
        };

    public static string GetStaffName(StaffType type) =>
        type switch
        {
            StaffType.Landman => Loc.GetOr("staff_landman", "Лендмен"),
            StaffType.Driver => Loc.GetOr("staff_driver", "Водитель"),
            StaffType.Financier => Loc.GetOr("staff_financier", "Финансист"),
            StaffType.SalesManager => Loc.GetOr("staff_salesmanager", "Менеджер по продажам"),
            _ => type.ToString(),
        };

    public static string GetResourceName(ResourceType type) => ResourceWarehouse.NameOf(type);

    public static bool IsMoneyType(MissionObjectiveType type) => type is AccumulateMoney or EarnMoneyTotal or SellAtMarketTotal;

    public static string FormatPair(long current, long target, bool money) =>
        money ? $"${current:N0} / ${target:N0}"
        : target > 999 ? $"{current:N0} / {target:N0}"
        : $"{current} / {target}";

    /// <summary>Empty where there is nothing to count.</summary>
    public static string FormatProgress(MissionRuntime mission, State state) =>
        state.HasCount
            ? FormatPair(Math.Clamp(state.current, 0, state.target), state.target, state.isMain && IsMoneyType(mission.Data.objectiveType))
            : "";

    public static string FormatMainProgress(MissionRuntime? mission)
    {
        if (mission is null)
            return "";
        var target = mission.Data.targetAmount;
        if (target < 2)
            return mission.IsObjectiveComplete ? "✓" : "0 / 1";
        return FormatPair(Math.Clamp(mission.CurrentProgress, 0, target), target, IsMoneyType(mission.Data.objectiveType));
    }

    private static string NameIn<T>(MissionStep step, Func<T, string> nameOf)
        where T : struct, Enum => step.TryGetEnumParam(out T value) ? nameOf(value) : step.param;

    /// <summary>Without the filter every good counts, and the filter's default, crude, would mislead.</summary>
    private static string FilteredName(MissionData data) =>
        data.useResourceFilter ? GetResourceName(data.filterResourceType) : Loc.GetOr("mission_goal_anything", "что угодно");

    private static string BuildText(string building) => Loc.GetOr("mission_goal_building", "Построй: {0}", building);

    private static string HireText(string staff) => Loc.GetOr("mission_goal_hire", "Найми: {0}", staff);

    private static string HarvestedText(string resource) => Loc.GetOr("mission_goal_harvest", "Добыто: {0}", resource);

    private static string HarvestText(ResourceType raw) =>
        raw switch
        {
            ResourceType.Ore => Loc.GetOr("mission_step_harvest_ore", "Добудь руду в шахте"),
            ResourceType.Boulder => Loc.GetOr("mission_step_harvest_boulder", "Добудь валун в карьере"),
            ResourceType.Log => Loc.GetOr("mission_step_harvest_log", "Сруби дерево в лесу"),
            _ => HarvestedText(GetResourceName(raw)),
        };
}
