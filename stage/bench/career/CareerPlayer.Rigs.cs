namespace Quarnby.Bench;

// Building, improving and emptying the rigs. The landman serves them.
internal partial class CareerPlayer
{
    /// <summary>So many times its price he must have for what hardly pays back.</summary>
    private const int Plenty = 8;

    protected static IReadOnlyList<OilRigController> Rigs => OilRigController.All;
    private static DrillingSiteController NextSite =>
        DrillingSiteController
            .All.Where(static site => site.State == DrillingSiteState.Empty)
            .MinBy(static site => Vector3.Distance(site.Node.Position, Rigs[0].Node.Position))!;
    private static int RigPrice => NextSite.EffectiveScoutCost + NextSite.EffectiveLandCost + NextSite.EffectiveBuildCost;

    private void BuildRig()
    {
        Afford(RigPrice);
        var site = NextSite;
        BeginRig(site);
        WaitFor(() => site.SpawnedRig is not null, site.RemainingSeconds + 5, "the rig is built");
        diary.Reward();
        TendRigs();
    }

    /// <summary>The land may be his already.</summary>
    protected void BeginRig(DrillingSiteController site)
    {
        DriveUpTo(site.Node, 4);
        if (site.State == DrillingSiteState.Empty)
        {
            Must(site.TryStartScout(), "scout a site");
            WalkTo(site.depositPockets[0]!.Position);
            Must(site.CommitScan() && site.TryBuyLand(), "buy the land");
        }
        Must(site.TryStartBuild(), "build a rig", site.GetBuildBlockReason());
        CloseWindows();
    }

    /// <summary>Only out of what he has: as many rigs as his league allows, and at a time one of them faster and one with a tank.</summary>
    private void Invest()
    {
        while (OilRigLimitManager.Instance!.CanBuildNewRig() && CanSpare(RigPrice))
            BuildRig();
        if (Rigs.Any(TrySpeedUp) || Rigs.Any(TryExtendPad) || TryImproveRefinery() || TryImproveBuilding())
            diary.Reward();
        if (Tanker is not null && CanSpare(Balance.rigTankBuildCost) && Rigs.FirstOrDefault(CanHaveTank) is { } rig)
            BuildTank(rig);
        if (CanSpare(Plenty * Balance.rigTankUpgradeCost) && Rigs.FirstOrDefault(CanExtendTank) is { } cramped)
            ExtendTank(cramped);
    }

    private static bool CanExtendTank(OilRigController rig) =>
        rig is { TankLevel: 1, RigTier: >= OilRigController.TankUpgradeRequiredTier };

    private static bool CanHaveTank(OilRigController rig) => rig is { TankBuilt: false, RigTier: >= OilRigController.TankRequiredTier };

    private bool TrySpeedUp(OilRigController rig)
    {
        var level = rig.SpeedLevelIndex + 1;
        var needsTier = level > rig.RigTier;
        rig.GetUpgradeResourceCost(level, out var wood, out var stone, out var metal);
        if (level > OilRigController.MaxRigTier || (wood > 0 && !Construction.HasBuilding(BuildingType.Smelter)))
            return false;
        var price = rig.GetSpeedUpgradeCost(level) + (needsTier ? rig.GetTierMoneyCost(level) : 0);
        // The last step pays back after weeks.
        if (!CanSpare(level > OilRigController.TankRequiredTier ? Plenty * price : price))
            return false;
        if (needsTier)
            RaiseTier(rig);
        Stock(wood, stone, metal);
        DriveUpTo(rig.Node, 12);
        return rig.TryUpgradeSpeed();
    }

    private bool TryExtendPad(OilRigController rig)
    {
        var level = rig.StorageLevelIndex + 1;
        if (level > rig.RigTier || level >= rig.StorageLevelCount || !CanSpare(Plenty * rig.GetStorageUpgradeCost(level)))
            return false;
        rig.GetUpgradeResourceCost(level, out var wood, out var stone, out var metal);
        if (wood > 0 && !Construction.HasBuilding(BuildingType.Smelter))
            return false;
        Stock(wood, stone, metal);
        DriveUpTo(rig.Node, 12);
        return rig.TryUpgradeBarrelStorage();
    }

    protected void RaiseTier(OilRigController rig)
    {
        rig.GetTierResourceCost(rig.RigTier + 1, out var wood, out var stone, out var metal);
        Stock(wood, stone, metal);
        DriveUpTo(rig.Node, 12);
        Must(rig.TryUpgradeTier(out var refusal), "raise a rig's tier", refusal);
        diary.Reward();
    }

    private void BuildRigTank()
    {
        const int Tier = OilRigController.TankRequiredTier;
        EarnUntil(static () => Rigs[0].RigTier >= Tier || CanSpare(Enumerable.Range(2, Tier - 1).Sum(Rigs[0].GetTierMoneyCost)));
        while (Rigs[0].RigTier < Tier)
            RaiseTier(Rigs[0]);
        Afford(Balance.rigTankBuildCost);
        BuildTank(Rigs[0]);
    }

    private void ExtendTank(OilRigController rig)
    {
        Stock(ResourceType.Metal, rig.GetTankUpgradeMetalCost());
        DriveUpTo(rig.Node, 12);
        Must(rig.TryUpgradeTank(out var refusal), "extend a rig's tank", refusal);
        diary.Reward();
    }

    protected void BuildTank(OilRigController rig)
    {
        Stock(ResourceType.Metal, rig.GetTankBuildMetalCost());
        DriveUpTo(rig.Node, 12);
        Must(rig.TryBuildTank(out var refusal), "build a rig's tank", refusal);
        diary.Reward();
    }

    /// <param name="forAbsence">A worn rig earns less alone.</param>
    protected virtual void TendRigs(bool forAbsence = false)
    {
        Must(StaffManager.Instance!.HasLandman, "serve the rigs without a landman");
        foreach (var rig in Rigs)
        {
            if (rig.ConditionNormalized < (forAbsence ? 0.9f : 0.3f))
                rig.TryRepairRemote();
            if (rig.FuelNormalized < 0.5f)
                rig.TryBuyFuelRemote(rig.MaxFuel, Balance.rigFuelPricePerLiter);
            rig.TryStartProductionRemote();
        }
    }

    private OilRigController WaitForBarrels()
    {
        TendRigs();
        WaitFor(static () => Rigs.Any(static rig => rig.IsStorageFull || rig.BarrelsAround >= 4), 150, "a rig has pumped some barrels");
        return Rigs.MaxBy(static rig => rig.BarrelsAround)!;
    }

    /// <summary>Until so many are aboard, or the truck is full.</summary>
    private void LoadCrude(int barrels)
    {
        while (HasRoom())
        {
            var rig = WaitForBarrels();
            DriveUpTo(rig.Node, 12);
            do LoadBarrel(rig);
            while (rig.BarrelsAround > 0 && HasRoom());
        }

        bool HasRoom() => Bed.HasFreeSlot && Bed.TotalOilAmount < barrels;
    }

    protected void LoadBarrel(OilRigController rig)
    {
        TakeBarrel(rig);
        PutOnTruck();
    }

    protected void TakeBarrel(OilRigController rig)
    {
        var barrel = rig.FindNearestGroundBarrel(Truck.Position);
        Must(barrel is not null, $"find the {rig.BarrelsAround} barrels that {rig.Node.Name} counts");
        WalkTo(barrel!.Position + (rig.Node.Forward * 1.2f));
        Use(barrel.Get<BarrelInteractable>()!);
    }
}
