using static Quarnby.MissionObjectiveType;

namespace Quarnby;

/// <summary>Something to do on the way to a mission's objective. <see cref="MissionSteps"/> measures it.</summary>
public sealed class MissionStep
{
    public MissionStepCheck check = MissionStepCheck.Unlock;

    /// <summary>An unlock id, or the name of a building, a kind of staff or a resource.</summary>
    public string param = "";
    public int target = 1;

    /// <summary>Replaces the text that the check would have.</summary>
    public string textKey = "";

    /// <summary>The same as an objective. So what it costs, takes or lacks, and where it is done, is known once for both.</summary>
    public MissionData AsObjective =>
        field ??= new()
        {
            objectiveType = check switch
            {
                MissionStepCheck.Unlock => UnlockSystem,
                MissionStepCheck.CompanyRegistered => RegisterCompany,
                MissionStepCheck.Building => BuildBuilding,
                MissionStepCheck.Staff => HireStaff,
                MissionStepCheck.DriverWithVehicle => AssignDriver,
                MissionStepCheck.Orders => DriverDelivery,
                MissionStepCheck.PlayerLevel => ReachLevel,
                MissionStepCheck.CargoUnits => BarterTrade,
                MissionStepCheck.ContractActive => CompleteContract,
                MissionStepCheck.ResearchStarted => ResearchResource,
                MissionStepCheck.RefineryLoaded => CraftResource,
                MissionStepCheck.Harvested => HarvestResource,
                MissionStepCheck.OwnTractor => BuyVehicle,
                _ => CityOrderComplete,
            },
            filterUnlockId = param,
            filterBuildingType = TryGetEnumParam(out BuildingType building) ? building : default,
            filterStaffType = TryGetEnumParam(out StaffType role) ? role : default,
            useResourceFilter = TryGetEnumParam(out ResourceType good),
            filterResourceType = good,
            filterVehicle = static model => model.isTractor,
        };

    private object? _enumCache;
    private string? _enumCacheSource;

    public bool TryGetEnumParam<T>(out T value)
        where T : struct, Enum
    {
        if (_enumCache is T known && _enumCacheSource == param)
        {
            value = known;
            return true;
        }
        if (!Enum.TryParse(param, ignoreCase: true, out value))
            return false;
        (_enumCache, _enumCacheSource) = (value, param);
        return true;
    }
}
