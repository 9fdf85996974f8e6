/*
 * Fills the staff screens' hiring lists when the scene is set up. AddTo makes the manager nodes
 * and gives StaffManager one freshly built array for each role. Each row in the tables runs
 * through the same chain: a role helper creates the candidate with its own figures, Being adds
 * identity, texts and looks, and Costing adds the money. An id ties a row to its description key,
 * to its entry in CandidateLooks and to the DeskWorker that later sits at the desk, so the three
 * must agree.
 */
namespace Quarnby.Content;

/// <summary>Who can be hired. Ids and names are saved, so names are in Latin letters for all languages.</summary>
internal static class Candidates
{
    /// <summary>
    /// Each list method builds new objects when called, so the arrays given here are the ones to
    /// read later; calling Landmen() again would give other instances.
    /// </summary>
    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        scene
            .Add("StaffManager")
            .Add<StaffManager>(static staff =>
            {
                staff.landmanCandidates = Landmen();
                staff.driverCandidates = Drivers();
                staff.financierCandidates = Financiers();
                staff.salesManagerCandidates = SalesManagers();
            });
        scene.Add("OfficeManager").Add<OfficeManager>();
    }

    /// <summary>
    /// The size of a landman's bonus is not set here, only its type. The text key is written beside
    /// the type by hand, so change both together.
    /// </summary>
    private static LandmanCandidate[] Landmen() =>
        [
            Landman("landman_01", "Timur Askel", LandmanBonusType.RigSpeedBonus, "staff_bonus_rig_speed").Costing(36_000, 2400),
            Landman("landman_02", "Vera Dolmat", LandmanBonusType.OilPriceBonus, "staff_bonus_oil_price").Costing(220_000, 5200),
            Landman("landman_03", "Osip Karrow", LandmanBonusType.ExtraRigSlots, "staff_bonus_extra_rigs").Costing(480_000, 7500),
        ];

    /// <summary>
    /// The last argument is a percentage. The 35 of financier_04 is the deepest single salary
    /// discount and so bounds the drivers' idle income: driver_06 costs 1250 a day, or 812.5 after
    /// 35 percent off, just above the 800 earned idle. A larger discount needs lower idle incomes.
    /// </summary>
    private static FinancierCandidate[] Financiers() =>
        [
            Financier("financier_01", "Lida Fenwar", FinancierBonusType.SalaryDiscount, 20).Costing(25_000, 300),
            Financier("financier_02", "Anton Brisk", FinancierBonusType.UpgradeDiscount, 10).Costing(140_000, 3000),
            Financier("financier_03", "Samat Orlen", FinancierBonusType.OilPriceBonus, 4).Costing(180_000, 3600),
            Financier("financier_04", "Greta Solvin", FinancierBonusType.SalaryDiscount, 35).Costing(120_000, 1500),
            Financier("financier_05", "Ilyas Tormund", FinancierBonusType.UpgradeDiscount, 20).Costing(600_000, 7000),
            Financier("financier_06", "Nora Velkan", FinancierBonusType.OilPriceBonus, 8).Costing(750_000, 8500),
        ];

    /// <summary>
    /// The arguments are named because three plain numbers in a row are easily swapped. Seniority
    /// is given only to the last two.
    /// </summary>
    private static SalesManagerCandidate[] SalesManagers() =>
        [
            Seller("sales_01", "Pavel Minsko", average: 50, good: 30, growth: 8).Costing(40_000, 1400),
            Seller("sales_02", "Dana Rusk", average: 54, good: 36, growth: 10).Costing(130_000, 3000),
            Seller("sales_03", "Emil Zhardin", average: 56, good: 38, growth: 10, isSenior: true).Costing(380_000, 5500),
            Seller("sales_04", "Aliya Korvet", average: 60, good: 43, growth: 12, isSenior: true).Costing(800_000, 9000),
        ];

    /// <summary>Idle income stays below the most discounted salary, so that a parked driver never makes money.</summary>
    private static DriverCandidate[] Drivers() =>
        [
            Driver("driver_01", "Misha Dobren", speed: 1.0f, idleIncome: 500).Costing(15_000, 900),
            Driver("driver_02", "Erlan Tusk", speed: 1.0f, idleIncome: 500).Costing(22_000, 800),
            Driver("driver_03", "Zoya Marlen", speed: 1.1f, idleIncome: 600).Costing(30_000, 1100),
            Driver("driver_04", "Boris Yantar", speed: 1.1f, idleIncome: 600).Costing(38_000, 1000),
            Driver("driver_05", "Kostya Renn", speed: 1.2f, idleIncome: 800).Costing(50_000, 1400),
            Driver("driver_06", "Gulya Sarven", speed: 1.2f, idleIncome: 800).Costing(62_000, 1250),
            Driver("driver_07", "Fedor Lunt", speed: 1.3f, idleIncome: 1000).Costing(80_000, 1800),
            Driver("driver_08", "Rustam Okker", speed: 1.3f, idleIncome: 1000).Costing(95_000, 1600),
            Driver("driver_09", "Inga Talvik", speed: 1.4f, idleIncome: 1200).Costing(120_000, 2200),
            Driver("driver_10", "Danil Veresk", speed: 1.4f, idleIncome: 1200).Costing(140_000, 2000),
            Driver("driver_11", "Marat Zelen", speed: 1.5f, idleIncome: 1500).Costing(175_000, 2700),
            Driver("driver_12", "Olya Brand", speed: 1.5f, idleIncome: 1500).Costing(200_000, 2400),
            Driver("driver_13", "Stepan Kurgal", speed: 1.6f, idleIncome: 1800).Costing(250_000, 3200),
            Driver("driver_14", "Aidar Holm", speed: 1.7f, idleIncome: 2100).Costing(320_000, 3700),
            Driver("driver_city", "Yana Strell", speed: 2.0f, idleIncome: 2200, SystemUnlockManager.CityStaff).Costing(260_000, 3600),
        ];

    /// <summary>
    /// Gives back the exact type, so that Costing can follow and the result still fits the typed
    /// array.
    /// </summary>
    private static LandmanCandidate Landman(string id, string name, LandmanBonusType bonus, string bonusKey) =>
        new LandmanCandidate { bonusType = bonus }.Being(id, name, bonusKey);

    /// <summary>
    /// Unlike a landman, a financier gets the text key from the bonus type, so a row cannot pair
    /// the two wrongly.
    /// </summary>
    private static FinancierCandidate Financier(string id, string name, FinancierBonusType bonus, float percent)
    {
        // UpgradeDiscount has no arm of its own and lands in the default. A new bonus type would
        // show the upgrade text until it gets an arm here.
        var bonusKey = bonus switch
        {
            FinancierBonusType.SalaryDiscount => "staff_bonus_salary_discount",
            FinancierBonusType.OilPriceBonus => "staff_bonus_fin_oil_price",
            _ => "staff_bonus_upgrade_discount",
        };
        return new FinancierCandidate { bonusType = bonus, bonusValue = percent }.Being(id, name, bonusKey);
    }

    /// <summary>
    /// Sellers have no bonus type; their bonus line is the hint for the role, the same for each.
    /// </summary>
    private static SalesManagerCandidate Seller(string id, string name, float average, float good, float growth, bool isSenior = false) =>
        new SalesManagerCandidate
        {
            baseAvgChance = average,
            baseGoodChance = good,
            growthCapPp = growth,
            isSenior = isSenior,
        }.Being(id, name, "mgmt_role_hint_sales");

    /// <summary>
    /// Only driver_city passes an unlock id; the other rows leave the default.
    /// </summary>
    private static DriverCandidate Driver(string id, string name, float speed, int idleIncome, string unlock = "") =>
        new DriverCandidate
        {
            deliverySpeedMultiplier = speed,
            passiveIncomePerDay = idleIncome,
            requiredUnlockId = unlock,
        }.Being(id, name, "mgmt_role_hint_driver");

    /// <summary>
    /// Generic so that the caller keeps the derived type through the chain instead of falling back
    /// to StaffCandidate.
    /// </summary>
    private static T Being<T>(this T candidate, string id, string name, string bonusKey)
        where T : StaffCandidate
    {
        // Looked up while the list is built, not when a portrait is wanted, so a new id needs its
        // entry in CandidateLooks first.
        var look = CandidateLooks.ById[id];
        candidate.candidateId = id;
        candidate.candidateName = name;
        // For landman_01 the key is staff_landman_01_desc, so a new id also needs a text under
        // such a key.
        candidate.description = $"staff_{id}_desc";
        candidate.bonusDescription = bonusKey;
        // Only stored here: the picture is asked for when the delegate is called, with the look
        // captured above.
        candidate.drawPortrait = () => Pictures.Of(FigureKinds.Human, look, Photo.Portrait);
        // Each call makes another node. The worker gets the id rather than the look, and finds the
        // look again by that id when it dresses.
        candidate.makeFigure = () => new Node(name).Add<DeskWorker>(worker => worker.CandidateId = id).Node;
        return candidate;
    }

    /// <summary>
    /// Kept apart from Being so that the two prices stand at the end of each row: first the one-off
    /// hire cost, then the salary per day.
    /// </summary>
    private static T Costing<T>(this T candidate, int hire, int salary)
        where T : StaffCandidate
    {
        (candidate.hireCost, candidate.salaryPerDay) = (hire, salary);
        return candidate;
    }
}
