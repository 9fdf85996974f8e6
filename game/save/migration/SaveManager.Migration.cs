namespace Quarnby;

// Brings a document that was just read to the current version. That happens in memory only: a refund reaches the disk in
// one write with the version that says it was paid, and a game that is killed before then starts from the old file again.
public sealed partial class SaveManager
{
    /// <summary>A failure leaves the version at the last step that was completed, and reaches the caller.</summary>
    private void MigrateSaveData(SaveData data)
    {
        for (var version = Math.Max(data.version, 1); version < SaveData.CurrentVersion; data.version = ++version)
            StepTo(version + 1)?.Invoke(data);
        Repair(data);
    }

    /// <summary>Most versions only added a section and need no step: reading gives every missing record its defaults.</summary>
    private Action<SaveData>? StepTo(int version) =>
        version switch
        {
            9 => NameCharacter9,
            20 => CountSoldOil20,
            24 => static data => data.houseLevel = Math.Max(1, data.houseLevel),
            26 => ReturnMarketOffers26,
            27 => RebalanceMoney27,
            28 => NumberVehicles28,
            29 => GiveRigsTiers29,
            30 => CountGarageSlots30,
            35 => static data => data.lifetimeEarnedMoney = Math.Max(0, data.lifetimeEarnedMoney),
            43 => RestoreAdVehicles43,
            45 => CountExtractedOil45,
            47 => MigratePacksToUnitSize47,
            48 => RefundRefineryQueueLevels48,
            49 => RestartTradeAndCityOrders49,
            50 => WearClassWithoutSkin,
            51 => static data => data.rigLimitPeakLeague = Math.Max(data.rigLimitPeakLeague, (int)InferPeakLeague51(data)),
            55 => CashOutCasino55,
            56 => (Action<SaveData>)MigrateWorkstationsToConveyor56 + RemoveGoldMine56,
            57 => MigrateRefineryToPlant57,
            _ => null,
        };

    private void NameCharacter9(SaveData data)
    {
        if (string.IsNullOrEmpty(data.selectedCharacterId))
            data.selectedCharacterId = _activeSlotId ?? "";
        data.playerName ??= "";
    }

    private static void CountSoldOil20(SaveData data)
    {
        if (data.contracts.totalOilSold < 1 && data.region.playerStats.lifetimeBarrels is > 0 and var units)
            data.contracts.totalOilSold = units;
    }

    private static void GiveRigsTiers29(SaveData data)
    {
        const int topTier = 4;
        foreach (var rig in data.oilRigs)
        {
            (rig.tankLevel, rig.tankAmount) = (0, 0);
            rig.rigTier = Math.Clamp(Math.Max(rig.storageLevel, Math.Max(rig.fuelTankLevel, rig.speedLevel)), 1, topTier);
        }
    }

    private static void CountExtractedOil45(SaveData data)
    {
        const int unitsPerBarrel = 10;
        if (data.playerStats.oilExtracted < 1 && data.region.playerStats.lifetimeBarrels is > 0 and var units)
            data.playerStats.oilExtracted = units / unitsPerBarrel;
    }

    private static void RestartTradeAndCityOrders49(SaveData data)
    {
        if (data.portTrade is { exportTrips: 0, totalTrips: > 0 })
            data.portTrade.exportTrips = data.portTrade.totalTrips;
        data.portTrade.totalTrips = 0;
        data.city.activeOrder = null;
        data.city.offeredOrders.Clear();
    }

    private static LeagueType InferPeakLeague51(SaveData data) =>
        IsStoryMissionDone51(data, "story_quarnby") ? LeagueType.Quarnbyes
        : IsStoryMissionDone51(data, "story_regional_league") ? LeagueType.RegionalPlayers
        : LeagueType.GarageStartups;

    private static bool IsStoryMissionDone51(SaveData data, string missionId) =>
        data.missions.completedStoryIds.Contains(missionId)
        || data.missions.missionProgress.Exists(entry => entry.missionId == missionId && entry.statusInt > (int)MissionStatus.Active);

    /// <summary>What is negative adds nothing, and no sum overflows.</summary>
    private static void Credit(ref int balance, long amount) => balance = int.CreateSaturating(balance + Math.Max(0, amount));
}
