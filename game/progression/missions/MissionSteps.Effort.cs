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
        var minutes = (data.targetAmount - mission.CurrentProgress) * MinutesForOne(data);
        if (ResearchFor(data) >= 0)
            minutes += MinutesForResearch;
        if (data.objectiveType == BuildBuilding)
            minutes += MinutesFor(MissionHaul.LackingFor(data.filterBuildingType));
        if (data.filterUnlockId == SystemUnlockManager.RigTank)
            minutes += MinutesForRigTank();
        if (TryGetCurrent(mission, out var now))
            for (var i = now.index; i < data.steps.Length; i++)
                minutes += MinutesForStep + MinutesForMaterials(data.steps[i]);
        return minutes;
    }

    private static float MinutesForMaterials(MissionStep? step) =>
        step switch
        {
            { check: MissionStepCheck.Building } when step.TryGetEnumParam(out BuildingType building) => MinutesFor(
                MissionHaul.LackingFor(building)
            ),
            { check: MissionStepCheck.Unlock, param: SystemUnlockManager.RigTank } => MinutesForRigTank(),
            _ => 0,
        };

    private static float MinutesForRigTank() =>
        (MinutesForStep * Math.Max(0, OilRigController.TankRequiredTier - (NearestPlace.RigForTank()?.RigTier ?? 0)))
        + MinutesFor(MissionHaul.LackingForRigTank());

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
