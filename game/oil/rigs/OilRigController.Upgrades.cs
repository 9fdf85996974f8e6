/*
 * Prices and sells levels for speed, storage and fuel tank, and the tiers of the rig. The three
 * branches share TryUpgrade, which works on the level field passed by reference; tiers have
 * TryUpgradeTier. Both check materials, then take money, then materials, then write the new level
 * and finish in Bought, which saves. Prices shown and prices taken come from the same methods, so
 * they agree. Wallet, Refuse and Bought also serve the other parts of the class.
 */
namespace Quarnby;

// What the player buys for a rig. Whatever is refused takes nothing.
public sealed partial class OilRigController
{
    private const int UpgradeExp = 15,
        TierExp = 20,
        TankExp = 25;

    public int SpeedLevelCount => speedSecondsPerBarrel.Length;
    public int StorageLevelCount => storageMaxBarrels.Length;
    public int FuelLevelCount => fuelMaxValues.Length;
    public bool IsTierMaxed => RigTier >= MaxRigTier;

    /// <summary>
    /// An empty table gives 0, here and in the two methods below.
    /// </summary>
    public float GetSpeedIntervalAt(int level) => EntryAt(speedSecondsPerBarrel, level);

    public int GetStorageCapacityAt(int level) => EntryAt(storageMaxBarrels, level);

    public float GetFuelMaxAt(int level) => EntryAt(fuelMaxValues, level);

    /// <summary>
    /// The level is the one being bought, not the present one. Past the last level the price is 0,
    /// so a price of 0 doesn't mean that a level can be had.
    /// </summary>
    public int GetSpeedUpgradeCost(int level) => WithTalent(level < SpeedLevelCount ? GetResourceAt(speedCosts, level) : 0);

    public int GetStorageUpgradeCost(int level) => WithTalent(level < StorageLevelCount ? GetResourceAt(storageCosts, level) : 0);

    public int GetFuelUpgradeCost(int level) => WithTalent(level < FuelLevelCount ? GetResourceAt(fuelCosts, level) : 0);

    /// <summary>
    /// The tier itself is the index: going from tier 2 to 3 reads entry 3.
    /// </summary>
    public int GetTierMoneyCost(int tier) => WithTalent(GetResourceAt(GameBalanceConfig.Instance.rigTierMoneyCosts, tier));

    /// <summary>The same for all branches.</summary>
    public void GetUpgradeResourceCost(int level, out int wood, out int stone, out int metal) =>
        (wood, stone, metal) = Materials(
            GetResourceAt(upgradeWoodByLevel, level),
            GetResourceAt(upgradeStoneByLevel, level),
            GetResourceAt(upgradeMetalByLevel, level)
        );

    /// <summary>
    /// Indexed by the tier to be reached, like the money.
    /// </summary>
    public void GetTierResourceCost(int tier, out int wood, out int stone, out int metal)
    {
        var balance = GameBalanceConfig.Instance;
        (wood, stone, metal) = Materials(
            GetResourceAt(balance.rigTierWoodCosts, tier),
            GetResourceAt(balance.rigTierStoneCosts, tier),
            GetResourceAt(balance.rigTierMetalCosts, tier)
        );
    }

    /// <summary>The materials as they stand behind the price in money: " + 4 Дер 4 Кам".</summary>
    public string GetUpgradeResourceSuffix(int level)
    {
        GetUpgradeResourceCost(level, out var wood, out var stone, out var metal);
        return Suffix(wood, stone, metal);
    }

    public string GetTierResourceSuffix(int tier)
    {
        GetTierResourceCost(tier, out var wood, out var stone, out var metal);
        return Suffix(wood, stone, metal);
    }

    /// <summary>None outside the table.</summary>
    public static int GetResourceAt(int[]? table, int index) =>
        table is not null && (uint)index < table.Length ? Math.Max(0, table[index]) : 0;

    public bool TryUpgradeProduction() => TryUpgradeSpeed();

    /// <summary>
    /// The field goes by reference, not the SpeedLevelIndex property, so that TryUpgrade can write
    /// the new level into it.
    /// </summary>
    public bool TryUpgradeSpeed() => TryUpgrade(ref speedLevelIndex, SpeedLevelCount, GetSpeedUpgradeCost, "speed");

    public bool TryUpgradeBarrelStorage() => TryUpgrade(ref storageLevelIndex, StorageLevelCount, GetStorageUpgradeCost, "storage");

    public bool TryUpgradeFuelTank() => TryUpgrade(ref fuelLevelIndex, FuelLevelCount, GetFuelUpgradeCost, "fuel_tank");

    public bool HasUpgradeResources(int level, out string? error)
    {
        GetUpgradeResourceCost(level, out var wood, out var stone, out var metal);
        return HasMaterials(wood, stone, metal, out error);
    }

    /// <summary>
    /// Checks nothing itself; HasUpgradeResources has to be asked first.
    /// </summary>
    public void SpendUpgradeResources(int level)
    {
        GetUpgradeResourceCost(level, out var wood, out var stone, out var metal);
        SpendMaterials(wood, stone, metal);
    }

    public bool HasTierResources(int tier, out string? error)
    {
        GetTierResourceCost(tier, out var wood, out var stone, out var metal);
        return HasMaterials(wood, stone, metal, out error);
    }

    /// <summary>
    /// Needs HasTierResources beforehand, as TryUpgradeTier does.
    /// </summary>
    public void SpendTierResources(int tier)
    {
        GetTierResourceCost(tier, out var wood, out var stone, out var metal);
        SpendMaterials(wood, stone, metal);
    }

    public bool TryUpgradeTier(out string? error)
    {
        error = null;
        if (IsTierMaxed)
            return Refuse(out error, Loc.GetOr("rig_tier_maxed", "Вышка уже максимального уровня"));
        // The error stays null here; the Wallet property has logged the reason.
        if (Wallet is not { } wallet)
            return false;
        var tier = RigTier + 1;
        // Materials are only looked at here and taken after the money. A refusal by the wallet
        // thus leaves the warehouse untouched.
        if (!HasTierResources(tier, out error))
            return false;
        if (!wallet.TrySpendMoney(GetTierMoneyCost(tier)))
            return Refuse(out error, NoMoneyText);
        SpendTierResources(tier);
        // Written before visuals and Bought, so that the signal and the save carry the new tier.
        rigTier = tier;
        ApplyTierVisuals();
        Bought("tier", tier, TierExp);
        return true;
    }

    /// <summary>Checks the level against the tier, too: level 3 needs a rig of tier 3.</summary>
    private bool TryUpgrade(ref int level, int levels, Func<int, int> costOf, string branch)
    {
        // A branch without a table can't be bought, and Clamp below would throw with an upper
        // bound of -1.
        if (levels == 0)
            return false;
        // A level outside the table is pulled in first. With 4 levels, a stored 7 becomes 3, next
        // is 4, and the line below refuses it.
        var next = Math.Clamp(level, 0, levels - 1) + 1;
        if (next >= levels || next > RigTier || Wallet is not { } wallet)
            return false;
        // Money is the last thing that can fail, so it is tried last. The text about missing
        // materials is dropped, as this method only returns a bool.
        if (!HasUpgradeResources(next, out _) || !wallet.TrySpendMoney(costOf(next)))
            return false;
        SpendUpgradeResources(next);
        level = next;
        ApplyUpgradeValuesFromLevels();
        // Keeps the fuel within the limit of the new level. A larger tank isn't filled: the litres
        // stay as they were.
        CurrentFuel = Math.Clamp(CurrentFuel, 0, maxFuel);
        Bought(branch, next, UpgradeExp);
        return true;
    }

    /// <summary>
    /// The common end of a purchase. The caller must have paid and written the new state; the save
    /// comes last, after listeners have reacted and the experience is granted.
    /// </summary>
    private void Bought(string branch, int level, int exp, string sound = "rig_upgrade", float volume = 1)
    {
        GameSfx.Play2D(sound, volume);
        OnUpgradePurchased.Raise(this, branch, level);
        GrantExp(exp);
        SaveManager.Instance?.QuickSave();
    }

    /// <summary>
    /// Logs an error at each read without a wallet, so it suits single purchases, not a check in
    /// each frame. Callers take null as a refusal.
    /// </summary>
    private PlayerWallet? Wallet
    {
        get
        {
            if (PlayerWallet.Instance is { } wallet)
                return wallet;
            Log.Error("[OilRigController] PlayerWallet.Instance is null!", this);
            return null;
        }
    }

    private static string NoMoneyText => Loc.GetOr("rig_tier_no_money", "Недостаточно денег для улучшения вышки");

    /// <summary>
    /// Returns false in each case, so a caller can set the reason and leave in one statement.
    /// </summary>
    private static bool Refuse(out string? error, string reason)
    {
        error = reason;
        return false;
    }

    /// <summary>
    /// What costs something never becomes free: a cost of 1 at a factor of 0.4 would round to 0 and
    /// is raised to 1. Costs below 1 stay 0.
    /// </summary>
    private static int WithTalent(int cost) => cost < 1 ? 0 : Math.Max(1, Maths.Round(cost * TalentManager.RigUpgradeMoneyMult));

    /// <summary>
    /// Display, check and spending all get their amounts from here, so the talent factor is applied
    /// once and alike for each.
    /// </summary>
    private static (int Wood, int Stone, int Metal) Materials(int wood, int stone, int metal) =>
        (WithTalent(wood, ResourceType.Wood), WithTalent(stone, ResourceType.Stone), WithTalent(metal, ResourceType.Metal));

    private static int WithTalent(int amount, ResourceType material) =>
        TalentManager.ApplyMaterial(amount, TalentManager.RigMaterialMult(material));

    /// <summary>
    /// Without a warehouse no materials are asked for, and SpendMaterials then takes none. The two
    /// have to treat that case alike.
    /// </summary>
    private static bool HasMaterials(int wood, int stone, int metal, out string? error)
    {
        error = null;
        if (ResourceWarehouse.Instance is not { } warehouse)
            return true;
        if (
            warehouse.GetAmount(ResourceType.Wood) >= wood
            && warehouse.GetAmount(ResourceType.Stone) >= stone
            && warehouse.GetAmount(ResourceType.Metal) >= metal
        )
            return true;
        return Refuse(out error, Loc.GetOr("rig_upgrade_need_resources", "Не хватает ресурсов:{0}", Listed(wood, stone, metal)));
    }

    /// <summary>
    /// The results aren't looked at, so all three amounts must have been checked with HasMaterials
    /// just before; otherwise one could be taken and another not.
    /// </summary>
    private static void SpendMaterials(int wood, int stone, int metal)
    {
        if (ResourceWarehouse.Instance is not { } warehouse)
            return;
        warehouse.TrySpendResource(ResourceType.Wood, wood);
        warehouse.TrySpendResource(ResourceType.Stone, stone);
        warehouse.TrySpendResource(ResourceType.Metal, metal);
    }

    /// <summary>
    /// Adding up is enough to find that nothing is due, as no amount is expected below 0. The list
    /// brings its own space after the plus.
    /// </summary>
    private static string Suffix(int wood, int stone, int metal) => wood + stone + metal == 0 ? "" : " +" + Listed(wood, stone, metal);

    private static string Listed(int wood, int stone, int metal)
    {
        return Part(wood, "res_wood_short", "Дер") + Part(stone, "res_stone_short", "Кам") + Part(metal, "res_metal_short", "Мет");

        // Each part starts with a space and a zero amount gives no text: 4, 0 and 2 list only wood
        // and metal.
        static string Part(int amount, string key, string fallback) => amount > 0 ? Loc.Line($" {amount} {Loc.GetOr(key, fallback)}") : "";
    }

    /// <summary>
    /// The empty table is caught first, as it has no entry that any index could reach.
    /// </summary>
    private static T? EntryAt<T>(T[] table, int level) => table.Length == 0 ? default : table[LevelIn(table, level)];
}
