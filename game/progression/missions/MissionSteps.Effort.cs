using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// How much work a mission still is, so that the card can name the one that is done soonest.
public static partial class MissionSteps
{
    private const float MinutesForStep = 4,
        MinutesForResearch = 30,
        MinutesForUnit = 0.3f;

    /// <summary>A rough guess, in minutes of play.</summary>
    public static float MinutesOfWork(MissionRuntime mission)
    {
        var data = mission.Data;
        var minutes = ((data.targetAmount - mission.CurrentProgress) * MinutesForOne(data)) + MinutesForMaterials(data);
        if (NextResearch(data) >= 0)
            minutes += MinutesForResearch;
        if (TryGetCurrent(mission, out var now))
            for (var i = now.index; i < data.steps.Length; i++)
                minutes += MinutesForStep + (data.steps[i] is { } step ? MinutesForMaterials(step.AsObjective) : 0);
        return minutes;
    }

    private static float MinutesForMaterials(MissionData data) =>
        data switch
        {
            { objectiveType: BuildBuilding } => MinutesFor(MissionHaul.LackingFor(data.filterBuildingType)),
            { objectiveType: UnlockSystem, filterUnlockId: SystemUnlockManager.RigTank } => MinutesFor(MissionHaul.LackingForRigTank())
                + (MinutesForStep * Math.Max(0, OilRigController.TankRequiredTier - (NearestPlace.RigForTank()?.RigTier ?? 0))),
            _ => 0,
        };

    private static float MinutesFor(List<ContractRequirement> lacking) => MinutesForUnit * lacking.Sum(static need => need.amount);

    private static float MinutesForOne(MissionData data) =>
        data.objectiveType switch
        {
            EarnMoneyTotal or SellAtMarketTotal => 1 / 10_000f,
            CraftResource when data.useResourceFilter && ResourceTypeUtil.IsCraftedGood(data.filterResourceType) => 2,
            SellOilBarrels or CraftResource or HarvestResource => MinutesForUnit,
            SellAtRefinery or SellAtMarket or DriverDelivery => 4,
            CompleteContract => 6,
            BuildOilRig => 10,
            BuyTraderLot or BarterTrade or PortExportTripsTotal or PortExportTrip or CityOrdersTotal or CityOrderComplete => 12,
            ReachCityLevel => 60,
            _ => 2,
        };
}
