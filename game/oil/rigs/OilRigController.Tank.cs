/*
 * Keeps the tank's level and content and sells the tank, its extension and the pump. RunCycle puts
 * a barrel into the tank once all places around the rig are taken, offline income adds more, and
 * TakeOilFromTank draws it off. Each purchase checks its conditions first, then pays, then changes
 * the state, and saves last.
 */
namespace Quarnby;

// The crude tank and the turbo pump.
public sealed partial class OilRigController
{
    /// <summary>0 none, 1 built, 2 extended.</summary>
    public int TankLevel { get; private set; }
    /// <summary>
    /// Counted in barrels: RunCycle adds 1 where it would otherwise have spawned one.
    /// </summary>
    public int TankAmount { get; private set; }
    public bool TankBuilt => TankLevel > 0;
    /// <summary>
    /// While this holds, IsWaitingForRoom is false and the rig works on with its pad full.
    /// </summary>
    public bool CanOverflowToTank => TankBuilt && TankAmount < TankCapacity;
    public bool HasTurboPump { get; private set; }

    /// <summary>
    /// Read from the balance each time, so it is 0 as long as no tank stands.
    /// </summary>
    public int TankCapacity =>
        TankLevel switch
        {
            1 => GameBalanceConfig.Instance.rigTankCapacityL1,
            2 => GameBalanceConfig.Instance.rigTankCapacityL2,
            _ => 0,
        };

    public int GetTankBuildMetalCost() => WithTalent(GameBalanceConfig.Instance.rigTankBuildMetalCost, ResourceType.Metal);

    public int GetTankUpgradeMetalCost() => WithTalent(GameBalanceConfig.Instance.rigTankUpgradeMetalCost, ResourceType.Metal);

    public bool TryBuildTank(out string? error)
    {
        // Everything that can refuse without cost comes before the payment.
        if (TankLevel != 0)
            return Refuse(out error, Loc.GetOr("rig_tank_already_built", "Цистерна уже построена"));
        if (RigTier < TankRequiredTier)
            return Refuse(out error, NeedTierText(TankRequiredTier));
        // Only the metal goes through the talent factor; the money is taken as the balance has it.
        if (!TrySpendMoneyAndMetal(GameBalanceConfig.Instance.rigTankBuildCost, GetTankBuildMetalCost(), out error))
            return false;
        (TankLevel, TankAmount) = (1, 0);
        ApplyTierVisuals();
        SystemUnlockManager.Instance?.NotifyRigTankBuilt();
        // Bought saves, so level, visuals and the unlock have to be done by now.
        Bought("tank", 1, TankExp, "build_complete", 0.5f);
        return true;
    }

    public bool TryUpgradeTank(out string? error)
    {
        if (TankLevel < 1)
            return Refuse(out error, Loc.GetOr("rig_tank_not_built", "Цистерна не построена"));
        if (TankLevel >= 2)
            return Refuse(out error, Loc.GetOr("rig_tank_maxed", "Цистерна уже расширена"));
        if (RigTier < TankUpgradeRequiredTier)
            return Refuse(out error, NeedTierText(TankUpgradeRequiredTier));
        if (!TrySpendMoneyAndMetal(GameBalanceConfig.Instance.rigTankUpgradeCost, GetTankUpgradeMetalCost(), out error))
            return false;
        // The oil already in the tank stays; only the capacity changes.
        TankLevel = 2;
        Bought("tank", 2, TankExp);
        return true;
    }

    /// <summary>For pumping it into a vehicle; returns what came out.</summary>
    public int TakeOilFromTank(int maxUnits)
    {
        // A request for 10 from a tank of 4 gives 4. A negative one gives 0, so nothing can be put
        // in this way.
        var taken = Math.Clamp(maxUnits, 0, TankAmount);
        TankAmount -= taken;
        return taken;
    }

    public bool TryInstallTurboPump(out string? error)
    {
        error = null;
        if (HasTurboPump)
            return Refuse(out error, Loc.GetOr("rig_notify_turbo_already", "Турбонасос уже установлен"));
        if (ResourceWarehouse.Instance is not { } warehouse || !warehouse.TrySpendResource(ResourceType.TurboPump, 1))
            return Refuse(
                out error,
                Loc.GetOr("rig_notify_no_turbo", "Нет турбонасоса на складе — легендарный рецепт Нефтяника, куётся на минизаводе")
            );
        // Set before signal and save, so that both include it. CurrentProductionInterval reads it
        // anew each time, and the pump works from the next frame.
        HasTurboPump = true;
        PlaySound("rig_repair");
        AnalyticsManager.Track("rig_turbo_install", AnalyticsParam.Of("rig", Node.Name));
        OnUpgradePurchased.Raise(this, "turbo_pump", 1);
        SaveManager.Instance?.QuickSave();
        return true;
    }

    private bool TrySpendMoneyAndMetal(int money, int metal, out string? error)
    {
        error = null;
        // Needs a value of its own: without a wallet TryPay isn't called and never writes it. The
        // refusal then speaks of money.
        var lacksMetal = false;
        // Money and metal go into one call, so there is no separate step here that could take one
        // without the other.
        if (Wallet?.TryPay(money, new Dictionary<ResourceType, int> { [ResourceType.Metal] = metal }, out lacksMetal) == true)
            return true;
        return Refuse(out error, lacksMetal ? Loc.GetOr("rig_tank_need_metal", "Не хватает металла (нужно {0})", metal) : NoMoneyText);
    }

    private static string NeedTierText(int tier) => Loc.GetOr("rig_tank_need_tier", "Нужен уровень вышки {0}", tier);
}
