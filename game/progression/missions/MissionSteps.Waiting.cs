using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// While a mission goes on by itself, or can't go on yet, the player could do something else.
public static partial class MissionSteps
{
    /// <summary>The scientist is at it, or a ship that is the last one needed.</summary>
    public static bool OnlyTakesTime(MissionRuntime mission) =>
        TryGetCurrent(mission, out var now)
        && (now.isMain ? IsObjectiveUnderWay(mission) : now.check == MissionStepCheck.Unlock && IsBeingResearched(now.step!.param));

    /// <summary>For want of money, an offer, a recipe, a level or a higher league.</summary>
    public static bool IsBarred(MissionRuntime mission) =>
        TryGetCurrent(mission, out var now) && (IsTooDear(mission) || (now.isMain ? IsBarred(mission.Data) : IsBarred(now.step!)));

    /// <summary>What the scientist has to find out before the mission's good can be made; −1 for nothing.</summary>
    public static int NextResearch(MissionData data) =>
        data is { objectiveType: CraftResource, useResourceFilter: true }
            ? ResearchLabManager.Instance?.NextFor(data.filterResourceType) ?? -1
            : -1;

    private static bool IsBarred(MissionStep step) =>
        step.check switch
        {
            MissionStepCheck.PlayerLevel => true,
            MissionStepCheck.ContractActive => ContractManager.Instance is { HasOfferToTake: false },
            _ => false,
        };

    private static bool IsBarred(MissionData data) =>
        data.objectiveType switch
        {
            BuildOilRig => OilRigLimitManager.Instance?.CanBuildNewRig() == false,
            CraftResource => !CanMakeOrResearch(data),
            SellAtMarket or SellAtMarketTotal => MarketDealManager.Instance is { IsMarketUnlocked: false },
            CityOrdersTotal or CityOrderComplete or ReachCityLevel => CityDevelopmentManager.Instance
                is { ActiveOrder: null, Offers.Count: 0 },
            _ => false,
        };

    /// <summary>A recipe that can be researched now is the mission's next step.</summary>
    private static bool CanMakeOrResearch(MissionData data) =>
        NextResearch(data) is >= 0 and var entry
            ? ResearchLabManager.Instance!.GetEntryState(entry) == ResearchLabManager.ProjectState.Available
            : !data.useResourceFilter || RecipeBookManager.CanProduceStatic(data.filterResourceType);

    private static bool IsObjectiveUnderWay(MissionRuntime mission)
    {
        if (mission.Data.objectiveType is CityOrdersTotal or CityOrderComplete or ReachCityLevel)
            return PortDeliveryTask.GetState() is { IsCityOrder: true, OnlyTakesTime: true };
        var underWay = mission.Data.objectiveType switch
        {
            UnlockSystem => IsBeingResearched(mission.Data.filterUnlockId) ? 1 : 0,
            ResearchResource => ResearchLabManager.Instance?.ProductsUnderWay ?? 0,
            PortExportTripsTotal or PortExportTrip => PortTradeManager.Instance is { IsTankerBusy: true } ? 1 : 0,
            _ => 0,
        };
        return underWay > 0 && mission.CurrentProgress + underWay >= mission.Data.targetAmount;
    }

    private static bool IsBeingResearched(string unlockId) =>
        ResearchLabManager.Instance is { } lab && lab.IsUnderWay(lab.FindEntryByUnlock(unlockId));
}
