using static Quarnby.MissionObjectiveType;

namespace Quarnby.Bench;

// After the spine, and while the scientist keeps it waiting, he does the missions beside it: a piece of what the card names, or else of
// the one that is nearest to its end, between two jobs that pay.
internal partial class CareerPlayer
{
    private const int JobsBetween = 2;

    private void FollowBranchesUntil(Func<bool> isEnough)
    {
        var goal = Goal;
        while (!isEnough() && NextBranch() is { } mission)
        {
            Goal = mission.Data.missionId;
            _isAtLongJob = true;
            Advance(mission.Data, mission.Data.targetAmount - mission.CurrentProgress);
            _isAtLongJob = false;
            for (var jobs = 0; jobs < JobsBetween; jobs++)
                DoNextJob();
            ClaimRewards();
            Invest();
            LookAround();
        }
        Goal = goal;
    }

    /// <summary>What rigs, sales and savings bring by themselves needs no following.</summary>
    private static MissionRuntime? NextBranch() =>
        Missions
            .GetActiveMissions()
            .Where(static mission => mission is { IsPassive: false, Data.isStoryMission: true } && IsOpenToFollow(mission.Data))
            .MaxBy(static mission => (mission == Missions.NextMission, mission.Progress01));

    private static bool IsOpenToFollow(MissionData mission) =>
        mission.objectiveType switch
        {
            CompleteContract => Contracts.Npcs.Any(CanServe),
            PortExportTripsTotal => !Port.IsTankerBusy,
            CityOrdersTotal or ReachCityLevel => CanServeCity(),
            HireStaff => OfficeManager.Instance!.CanHireMore,
            HarvestResource => true,
            CraftResource => CanMake(mission.filterResourceType),
            _ => false,
        };

    private static bool CanMake(ResourceType good) =>
        Refinery.GetLine(good) is { } line
            ? Refinery.IsLineUnlocked(line)
            : RecipeBookManager.Instance!.CanUse(RecipeCatalog.FindProducer(good)?.id);

    private void Advance(MissionData mission, int missing)
    {
        var good = mission.filterResourceType;
        switch (mission.objectiveType)
        {
            case CompleteContract:
                ServeAnyCustomer();
                break;
            case PortExportTripsTotal:
                LoadShip();
                break;
            case CityOrdersTotal or ReachCityLevel:
                ServeCity();
                break;
            case HarvestResource:
                HarvestForStock(good, Bed.Capacity);
                break;
            case CraftResource when Refinery.GetLine(good) is null:
                Manufacture(good, missing);
                SellFromFactory(good);
                break;
            default:
                Do(mission);
                break;
        }
    }
}
