namespace Quarnby;

// What opens by itself, as the player gets on.
public sealed partial class SystemUnlockManager
{
    private void ListenToProgress()
    {
        Listen(CompanyManager.Instance?.OnCompanyRegistered, Evaluate);
        Listen(ConstructionManager.Instance?.OnOfficeBuilt, Evaluate);
        Listen(ConstructionManager.Instance?.OnConstructionCompleted, Evaluate);
        Listen(ConstructionManager.Instance?.OnMarketUnlocked, Evaluate);
        Listen(MissionManager.Instance?.OnSystemActivated, Evaluate);
        Listen(LeaderboardManager.Instance?.OnLeagueChanged, Evaluate);
        Listen(ContractManager.Instance?.OnContractClaimed, Evaluate);
        Listen(CityDevelopmentManager.Instance?.OnCityLevelUp, Evaluate);
    }

    private void CatchUp(SaveData? data)
    {
        Evaluate();
        if (data is not null)
            GrantVeteranPermits(data);
    }

    private void Evaluate<T>(T news) => Evaluate();

    private void Evaluate<T1, T2>(T1 subject, T2 news) => Evaluate();

    /// <summary>The order here is that of the announcements.</summary>
    private void Evaluate()
    {
        var construction = ConstructionManager.Instance;
        Unlock(Passport);
        if (construction is { IsOfficeBuilt: true })
            Unlock(Management, Contracts);
        if (FtueManager.Instance?.IsFtueCompleted() == true)
        {
            Unlock(Missions, ResourceWarehouseApp);
            if (RegionProgressManager.IsEnabled)
                Unlock(Region);
            Unlock(Trader);
        }
        if (construction?.HasBuilding(BuildingType.Warehouse) == true)
            Unlock(BarrelWarehouseApp);
        if (construction is { IsMarketUnlocked: true })
            Unlock(Market);
        Unlock(Leaderboard, GemShop, Port, HeavyWood, HeavyStone, HeavyMetal);
        foreach (var reward in CityRewards)
            if (CityDevelopmentManager.Instance?.Level >= GetCityRewardLevel(reward))
                Unlock(reward);
    }

    /// <summary>Who used the laboratory or the refinery before they asked for a permit keeps them.</summary>
    private void GrantVeteranPermits(SaveData data)
    {
        var hasResearched = data.research is { researchedInts.Count: > 0 } or { activeTargetInt: >= 0 };
        if (!_unlocked.Contains(ResearchPermit) && (hasResearched || IsStoryClaimed(data, "story_research_center")))
        {
            Unlock(ResearchPermit);
            Note("Ветерану выдано разрешение учёного (исследования уже шли)");
        }
        if (_unlocked.Contains(RefineryAccess))
            return;
        if (data.refineries.Any(RefineryController.SaveShowsActivity) || IsStoryClaimed(data, "story_build_refinery"))
        {
            Unlock(RefineryAccess);
            Note("Ветерану выдан доступ к НПЗ (установкой уже пользовались)");
        }
    }

    private static bool IsStoryClaimed(SaveData data, string missionId) => data.missions?.completedStoryIds?.Contains(missionId) ?? false;
}
