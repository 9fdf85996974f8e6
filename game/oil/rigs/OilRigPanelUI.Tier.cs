namespace Quarnby;

// The rig's tier, and its crude tank.
public sealed partial class OilRigPanelUI
{
    public Label tierText = null!;
    public Label tierUpgradeButtonText = null!;
    public Label tankStatusText = null!;
    public Label tankActionButtonText = null!;
    public Button tierUpgradeButton = null!;
    public Button tankActionButton = null!;
    public Node tankSectionRoot = null!;
    public Slider tankFillSlider = null!;

    private void UpdateTierAndTank(OilRigController rig)
    {
        var tier = rig.RigTier;
        tierText.Show(Loc.GetOr("rig_tier_label", "Уровень вышки: {0}/{1}", tier, OilRigController.MaxRigTier));
        tierUpgradeButton.IsInteractable = FtueGated(!rig.IsTierMaxed);
        var price = rig.GetTierMoneyCost(tier + 1);
        ShowOffer(
            tierUpgradeButton,
            tierUpgradeButtonText,
            price,
            rig.IsTierMaxed
                ? Loc.GetOr("rig_tier_max", "Макс. уровень")
                : Loc.GetOr("rig_tier_upgrade_btn", "Улучшить: ${0}{1}", price, rig.GetTierResourceSuffix(tier + 1)),
            rig.HasTierResources(tier + 1, out _)
        );

        tankSectionRoot.IsActive = true;
        tankStatusText.Show(
            rig.TankBuilt ? Loc.GetOr("rig_tank_status", "Цистерна: {0}/{1}", rig.TankAmount, rig.TankCapacity)
            : tier < OilRigController.TankRequiredTier
                ? Loc.GetOr("rig_tank_locked", "Цистерна: откроется на ур. вышки {0}", OilRigController.TankRequiredTier)
            : Loc.GetOr("rig_tank_not_built", "Цистерна не построена")
        );
        tankFillSlider.Node.IsActive = rig.TankBuilt;
        (tankFillSlider.Max, tankFillSlider.Value) = (Math.Max(1, rig.TankCapacity), rig.TankAmount);
        ShowTankAction(rig, tier);
    }

    private void ShowTankAction(OilRigController rig, int tier)
    {
        var balance = GameBalanceConfig.Instance;
        tankActionButton.Node.IsActive = rig.TankLevel == 1 || (rig.TankLevel == 0 && tier >= OilRigController.TankRequiredTier);
        var isOpen = rig.TankLevel == 0 || tier >= OilRigController.TankUpgradeRequiredTier;
        tankActionButton.IsInteractable = FtueGated(isOpen);
        var (price, metal) =
            rig.TankLevel == 0
                ? (balance.rigTankBuildCost, rig.GetTankBuildMetalCost())
                : (balance.rigTankUpgradeCost, rig.GetTankUpgradeMetalCost());
        ShowOffer(
            tankActionButton,
            tankActionButtonText,
            price,
            rig.TankLevel == 0 ? Loc.GetOr("rig_tank_build_btn", "Построить: ${0} + {1} Мет", price, metal)
                : isOpen ? Loc.GetOr("rig_tank_upgrade_btn", "Расширить: ${0} + {1} Мет", price, metal)
                : Loc.GetOr("rig_tank_upgrade_need_tier", "Расширение: нужен ур. {0}", OilRigController.TankUpgradeRequiredTier),
            ResourceWarehouse.Instance is not { } warehouse || warehouse.GetAmount(ResourceType.Metal) >= metal
        );
    }

    private void OnTierUpgradeClicked()
    {
        if (Rig is not { } rig)
            return;
        ReportPurchase(
            rig.TryUpgradeTier(out var error),
            Loc.GetOr("rig_notify_tier_upgraded", "Вышка улучшена до уровня {0}!", rig.RigTier),
            error
        );
    }

    private void OnTankActionClicked()
    {
        if (Rig is not { } rig)
            return;
        if (!rig.TankBuilt)
            ReportPurchase(
                rig.TryBuildTank(out var error),
                Loc.GetOr("rig_notify_tank_built", "Цистерна построена! Наполняется при полных слотах бочек"),
                error
            );
        else
            ReportPurchase(
                rig.TryUpgradeTank(out var error),
                Loc.GetOr("rig_notify_tank_upgraded", "Цистерна расширена: {0} нефти", rig.TankCapacity),
                error
            );
    }

    private void ReportPurchase(bool isDone, string success, string? error) =>
        Report(isDone, success, string.IsNullOrEmpty(error) ? Loc.Get("rig_notify_not_enough_or_max") : error);
}
