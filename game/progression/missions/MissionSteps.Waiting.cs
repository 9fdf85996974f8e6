using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// While a mission goes on by itself, or can't go on yet, the player could do something else.
public static partial class MissionSteps
{
    public static bool HasToWait(MissionRuntime mission) =>
        TryGetCurrent(mission, out var now) && (now.isMain ? IsObjectiveUnderWay(mission) || IsBarred(mission.Data) : HasToWait(now.step!));

    private static bool HasToWait(MissionStep step) =>
        step.check switch
        {
            MissionStepCheck.Unlock => IsBeingResearched(step.param),
            MissionStepCheck.PlayerLevel => true,
            MissionStepCheck.ContractActive => ContractManager.Instance is { HasOfferToTake: false },
            _ => false,
        };

    private static bool IsBarred(MissionData data) =>
        data.objectiveType switch
        {
            BuildOilRig => OilRigLimitManager.Instance?.CanBuildNewRig() == false,
            CraftResource => data.useResourceFilter && !CanMake(data.filterResourceType),
            SellAtMarket or SellAtMarketTotal => MarketDealManager.Instance is { IsMarketUnlocked: false },
            CityOrdersTotal or CityOrderComplete or ReachCityLevel => CityDevelopmentManager.Instance
                is { ActiveOrder: null, Offers.Count: 0 }
                || PortDeliveryTask.GetState() is { IsCityOrder: true, OnlyTakesTime: true },
            _ => false,
        };

    private static bool CanMake(ResourceType good) =>
        ResourceTypeUtil.IsCraftedGood(good)
            ? RecipeBookManager.CanProduceStatic(good)
            : good == ResourceType.Gasoline
                || !ResourceTypeUtil.IsRefineryProduct(good)
                || ResearchLabManager.Instance?.IsResourceResearched(good) != false;

    /// <summary>The scientist is at it, or a ship that is the last one needed.</summary>
    private static bool IsObjectiveUnderWay(MissionRuntime mission)
    {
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
