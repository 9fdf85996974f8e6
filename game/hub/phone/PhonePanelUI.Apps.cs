using static Quarnby.SystemUnlockManager;

namespace Quarnby;

// What each tile opens, and what unlocks it.
public sealed partial class PhonePanelUI
{
    public PhoneAppEntry managementApp = null!,
        leaderboardApp = null!,
        warehouseApp = null!,
        marketApp = null!,
        contractsApp = null!,
        barrelWarehouseApp = null!,
        passportApp = null!,
        regionApp = null!,
        garageApp = null!,
        researchApp = null!,
        refineryApp = null!,
        portApp = null!,
        missionsApp = null!,
        globalLeaderboardApp = null!,
        supportApp = null!,
        dailyRewardApp = null!,
        skillsApp = null!,
        wardrobeApp = null!,
        apartmentApp = null!;

    private static bool HasOffice => CompanyManager.Instance is { IsRegistered: true } && OfficeManager.Instance is { IsOfficeBuilt: true };

    /// <summary>In the order of the screen: keys and gamepad begin at the first that is unlocked.</summary>
    private PhoneApp[] ListApps() =>
        [
            new PhoneApp(passportApp, "passport_app_label", static () => PassportPanelUI.Open()).LockedUntil(
                Gate(Passport),
                "phone_lock_company"
            ),
            Opens<ResourceWarehousePanelUI>(warehouseApp, "phone_app_warehouse", static panel => panel.Toggle())
                .LockedUntil(Gate(ResourceWarehouseApp), "phone_lock_ftue", "phone_lock_ftue_short"),
            Opens<ManagementPanelUI>(managementApp, "phone_app_management", static panel => panel.Toggle())
                .As(App.Management)
                .LockedUntil(Gate(Management, static () => HasOffice), "phone_lock_office", "phone_lock_office_short"),
            Opens<MissionJournalPanelUI>(missionsApp, "phone_app_missions", static panel => panel.Open())
                .As(App.Missions)
                .LockedUntil(Gate(Missions), "phone_lock_ftue", "phone_lock_ftue_short"),
            Opens<ContractsPanelUI>(contractsApp, "phone_app_contracts", static panel => panel.Toggle())
                .As(App.Contracts)
                .LockedUntil(Gate(Contracts, static () => Stands(BuildingType.Warehouse)), "phone_lock_office", "phone_lock_office_short"),
            Opens<MarketPanelUI>(marketApp, "phone_app_market", static panel => panel.Toggle())
                .As(App.Market)
                .LockedUntil(
                    Gate(Market, static () => ConstructionManager.Instance is { IsMarketUnlocked: true }),
                    "phone_lock_market_bld",
                    "phone_lock_market_bld_short"
                ),
            new PhoneApp(portApp, "phone_app_port", static () => PortUI.OpenPort())
                .As(App.Port)
                .LockedUntil(
                    Gate(Port, static () => PortManager.Instance is { IsPortUnlocked: true }),
                    "phone_lock_port_contract",
                    "phone_lock_port_contract_short"
                ),
            Opens<RefineryPanelUI>(refineryApp, "phone_app_refinery", OpenRefinery)
                .LockedUntil(static () => Stands(BuildingType.Refinery), "phone_lock_refinery_bld", "phone_lock_refinery_bld_short"),
            Opens<ResearchLabPanelUI>(researchApp, "phone_app_research", static panel => panel.Open())
                .As(App.Research)
                .LockedUntil(
                    static () => ResearchNpc.Any || Stands(BuildingType.ResearchCenter),
                    "phone_lock_research_bld",
                    "phone_lock_research_bld_short"
                ),
            Opens<WarehousePanelUI>(barrelWarehouseApp, "phone_app_barrel_warehouse", static panel => panel.Open())
                .LockedUntil(Gate(BarrelWarehouseApp, static () => Stands(BuildingType.Warehouse)), "phone_lock_warehouse_bld"),
            Opens<GaragePanelUI>(garageApp, "phone_app_garage", static panel => panel.Open()).As(App.Garage),
            Opens<LeaderboardPanelUI>(leaderboardApp, "phone_app_networth", static panel => panel.Open())
                .As(App.NetWorth)
                .LockedUntil(Gate(Leaderboard)),
            Opens<GlobalLeaderboardPanelUI>(globalLeaderboardApp, "phone_app_global_lb", static panel => panel.Open())
                .LockedUntil(Gate(Leaderboard)),
            Opens<RegionPanelUI>(regionApp, "region_app_label", static panel => panel.Open())
                .LockedUntil(
                    Gate(Region, static () => RegionProgressManager.Instance is { HasActiveCycle: true }),
                    "phone_lock_ftue",
                    "phone_lock_ftue_short"
                ),
            new PhoneApp(skillsApp, "phone_app_professions", TalentTreePanelUI.Open).As(App.Professions),
            Opens<WardrobePanelUI>(wardrobeApp, "phone_app_wardrobe", static panel => panel.Open()),
            new PhoneApp(apartmentApp, "phone_app_apartment", static () => MailInboxPanelUI.Show())
                .As(App.Apartment)
                .LockedUntil(
                    static () => ApartmentManager.Instance is { HasApartment: true },
                    "phone_lock_apartment",
                    "phone_lock_apartment_short"
                ),
            Opens<DailyRewardPanelUI>(dailyRewardApp, "phone_app_daily_reward", static panel => panel.Open()).As(App.DailyReward),
            Opens<BugReportPanelUI>(supportApp, "phone_app_support", static panel => panel.Open()),
        ];

    private static PhoneApp Opens<T>(PhoneAppEntry tile, string labelKey, Action<T> open)
        where T : Component =>
        new(
            tile,
            labelKey,
            () =>
            {
                if (Scenes.Find<T>(evenInactive: true) is { } panel)
                    open(panel);
                else
                    Log.Warning($"[PhonePanelUI] {typeof(T).Name} not found!");
            }
        );

    private static void OpenRefinery(RefineryPanelUI panel)
    {
        if (RefineryController.All is [var refinery, ..])
            panel.Open(refinery);
        else
            Log.Warning("[PhonePanelUI] RefineryPanelUI or RefineryController not found!");
    }

    /// <param name="withoutGates">Decides in a scene that has no unlocks; none: open.</param>
    private static Func<bool> Gate(string id, Func<bool>? withoutGates = null) =>
        () => SystemUnlockManager.Instance?.IsUnlocked(id) ?? withoutGates?.Invoke() ?? true;

    private static bool Stands(BuildingType type) => ConstructionManager.Instance?.HasBuilding(type) ?? false;
}
