namespace Quarnby;

/// <summary>What the windows say of roles and employees.</summary>
public static class StaffUiText
{
    public enum ActivityKind
    {
        None = 0,
        Ready = 1,
        Busy = 2,
        Idle = 3,
    }

    private const float NotablyFast = 1.001f;

    private static bool HasOpenDeals => MarketDealManager.Instance is { IsNegotiating: true };

    public static string RoleName(StaffType type) =>
        type switch
        {
            StaffType.Landman => Loc.Get("staff_landman"),
            StaffType.Driver => Loc.Get("staff_driver"),
            StaffType.Financier => Loc.Get("staff_financier"),
            StaffType.SalesManager => Loc.GetOr("staff_salesmanager", "Менеджер по продажам"),
            _ => Loc.Get("staff_employee"),
        };

    public static string RoleHint(StaffType type) =>
        type switch
        {
            StaffType.Landman => Loc.GetOr("mgmt_role_hint_landman", "Даёт управлять вышками удалённо"),
            StaffType.Financier => Loc.GetOr("mgmt_role_hint_financier", "Скидки на зарплаты и апгрейды или +% к цене нефти"),
            StaffType.SalesManager => Loc.GetOr("mgmt_role_hint_sales", "Ведёт сделки на рынке за вас"),
            _ => Loc.GetOr("mgmt_role_hint_driver", "Возит бочки с вышек на склад"),
        };

    public static string HireLabel(StaffType type) =>
        type switch
        {
            StaffType.Landman => Loc.GetOr("mgmt_hire_landman", "Нанять лендмена"),
            StaffType.Financier => Loc.GetOr("mgmt_hire_financier", "Нанять финансиста"),
            StaffType.SalesManager => Loc.GetOr("mgmt_hire_salesmanager", "Нанять менеджера по продажам"),
            _ => Loc.GetOr("mgmt_hire_driver", "Нанять водителя"),
        };

    public static string Bonus(StaffData? staff) =>
        staff?.staffType switch
        {
            StaffType.Landman => LandmanBonus(staff),
            StaffType.Driver => Loc.Get("staff_income_per_day", staff.passiveIncomePerDay),
            StaffType.Financier => FinancierBonus(staff),
            StaffType.SalesManager => SalesBonus(staff),
            _ => "",
        };

    /// <summary>What a candidate would bring, in figures.</summary>
    public static string CandidateBonus(StaffCandidate candidate) =>
        candidate switch
        {
            DriverCandidate driver => Loc.Get("staff_income_per_day", driver.passiveIncomePerDay),
            SalesManagerCandidate seller => Loc.GetOr(
                "staff_salesmanager_bonus",
                "Шанс сделки: {0:0}% / {1:0}%{2}",
                seller.baseAvgChance,
                seller.baseGoodChance,
                seller.isSenior ? Loc.GetOr("staff_salesmanager_senior_suffix", " + 2-й слот сделок") : ""
            ),
            _ => BonusDescription(candidate),
        };

    public static string BonusDescription(StaffCandidate candidate) =>
        candidate is FinancierCandidate financier
            ? Loc.Get(financier.bonusDescription, financier.bonusValue)
            : Loc.Get(candidate.bonusDescription);

    /// <summary>Empty for a driver of the usual speed.</summary>
    public static string SpeedLine(float multiplier) =>
        multiplier > NotablyFast ? Loc.GetOr("staff_delivery_speed", "Рейсы ×{0:0.#} быстрее", multiplier) : "";

    public static string ActivityLine(StaffData? staff, out ActivityKind activity)
    {
        (activity, var line) = staff switch
        {
            { staffType: StaffType.Driver, isOnDelivery: true } => (
                ActivityKind.Busy,
                Loc.GetOr("mgmt_on_delivery", "В рейсе: {0}", FormatTimer(staff.DeliverySecondsLeft))
            ),
            { staffType: StaffType.Driver, IsDriverAssigned: true } => (
                ActivityKind.Ready,
                Loc.GetOr("mgmt_assigned_to", "Машина: {0}", VehicleName(staff.assignedVehicleId))
            ),
            { staffType: StaffType.Driver } => (ActivityKind.Idle, Loc.Get("staff_not_assigned")),
            { staffType: StaffType.SalesManager } when HasOpenDeals => (
                ActivityKind.Busy,
                Loc.GetOr("mgmt_in_negotiation", "Переговоры: {0}", FormatTimer(Math.Max(DealSecondsLeft(0), DealSecondsLeft(1))))
            ),
            { staffType: StaffType.SalesManager } => (ActivityKind.Ready, Loc.GetOr("mgmt_sales_ready", "Готов к сделкам")),
            _ => (ActivityKind.None, ""),
        };
        return line;
    }

    public static Color ActivityColor(ActivityKind activity, Color ready, Color busy, Color idle, Color fallback) =>
        activity switch
        {
            ActivityKind.Ready => ready,
            ActivityKind.Busy => busy,
            ActivityKind.Idle => idle,
            _ => fallback,
        };

    /// <summary>Minutes, however many, and seconds.</summary>
    public static string FormatTimer(long seconds) => TimeText.Countdown(seconds);

    /// <summary>As the garage calls it; the id itself where the catalog doesn't know it.</summary>
    public static string VehicleName(string? vehicleId) =>
        GarageManager.Instance?.GetVehicleData(vehicleId) is { vehicleName.Length: > 0 } data ? data.LocalizedName : vehicleId ?? "";

    /// <summary>The activity line holds a running timer.</summary>
    public static bool NeedsTick(StaffData? staff) => staff is { staffType: StaffType.Driver, isOnDelivery: true } || IsFireBlocked(staff);

    public static bool IsFireBlocked(StaffData? staff) => staff?.staffType == StaffType.SalesManager && HasOpenDeals;

    private static long DealSecondsLeft(int slot) => MarketDealManager.Instance?.GetDeal(slot)?.RemainingSeconds ?? 0;

    private static string LandmanBonus(StaffData landman) =>
        landman.landmanBonusType switch
        {
            LandmanBonusType.RigSpeedBonus => Loc.Get("staff_bonus_rig_speed"),
            LandmanBonusType.OilPriceBonus => Loc.Get("staff_bonus_oil_price"),
            LandmanBonusType.ExtraRigSlots => Loc.Get("staff_bonus_extra_rigs"),
            _ => "",
        };

    private static string FinancierBonus(StaffData financier) =>
        financier.financierBonusType switch
        {
            FinancierBonusType.SalaryDiscount => Loc.Get("staff_bonus_salary_discount", financier.financierBonusValue),
            FinancierBonusType.OilPriceBonus => Loc.Get("staff_bonus_fin_oil_price", financier.financierBonusValue),
            FinancierBonusType.UpgradeDiscount => Loc.Get("staff_bonus_upgrade_discount", financier.financierBonusValue),
            _ => "",
        };

    private static string SalesBonus(StaffData manager)
    {
        var growth = StaffManager.Instance?.GetSalesManagerGrowthPp() ?? 0;
        return Loc.GetOr(
            "staff_bonus_salesmanager",
            "Сделки: {0} успешных из {1} • Шанс {2:0}%/{3:0}%{4}",
            manager.salesDealsSucceeded,
            manager.salesDealsCompleted,
            manager.salesBaseAvgChance + growth,
            manager.salesBaseGoodChance + growth,
            manager.salesIsSenior ? Loc.GetOr("staff_bonus_senior_suffix", " • Senior: 2-й слот") : ""
        );
    }
}
