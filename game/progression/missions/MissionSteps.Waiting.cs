using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// What goes on by itself, while the player could do something else.
public static partial class MissionSteps
{
    /// <summary>The scientist is at it, or a ship that is the last one needed.</summary>
    public static bool OnlyTakesTime(MissionRuntime mission) =>
        TryGetCurrent(mission, out var now)
        && (now.isMain ? IsObjectiveUnderWay(mission) : now.check == MissionStepCheck.Unlock && IsBeingResearched(now.step!.param));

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
