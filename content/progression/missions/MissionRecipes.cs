namespace Quarnby.Content;

/// <summary>The words in which <see cref="MissionCatalog"/> is written.</summary>
internal static class MissionRecipes
{
    /// <summary>Its texts are mission_(id)_title and mission_(id)_goal.</summary>
    public static MissionData Mission(string id, MissionLook look, MissionObjectiveType objective, int target = 1) =>
        new()
        {
            missionId = id,
            title = $"mission_{id}_title",
            objectiveText = $"mission_{id}_goal",
            icon = look.Icon,
            preview = look.Picture,
            objectiveType = objective,
            targetAmount = target,
        };

    /// <summary>Its id keeps the number that it once asked for.</summary>
    public static MissionData AtOnly(this MissionData data, int target) => data.But(() => data.targetAmount = target);

    public static MissionData Of(this MissionData data, BuildingType building) => data.But(() => data.filterBuildingType = building);

    public static MissionData Of(this MissionData data, StaffType staff) => data.But(() => data.filterStaffType = staff);

    public static MissionData Of(this MissionData data, string unlockId) => data.But(() => data.filterUnlockId = unlockId);

    public static MissionData Of(this MissionData data, ResourceType resource) =>
        data.But(() => (data.filterResourceType, data.useResourceFilter) = (resource, true));

    public static MissionData Of(this MissionData data, Predicate<VehicleData> vehicle) => data.But(() => data.filterVehicle = vehicle);

    /// <summary>Three at most. A step that is done makes those before it done, so one that can hold by chance comes first.</summary>
    public static MissionData After(this MissionData data, params MissionStep[] steps) => data.But(() => data.steps = steps);

    public static MissionData Pays(
        this MissionData data,
        int money = 0,
        int gems = 0,
        int exp = 0,
        int orders = 0,
        (ResourceType Type, int Amount) goods = default
    ) =>
        data.But(() =>
            data.reward = new()
            {
                money = money,
                gems = gems,
                exp = exp,
                orders = orders,
                resourceType = goods.Type,
                resourceAmount = goods.Amount,
            }
        );

    public static MissionData FromLevel(this MissionData data, int level) => data.But(() => data.requiredPlayerLevel = level);

    public static MissionStep Step(MissionStepCheck check, int target = 1) => new() { check = check, target = target };

    public static MissionStep Step(MissionStepCheck check, Enum what, int target = 1) =>
        new()
        {
            check = check,
            param = $"{what}",
            target = target,
        };

    public static MissionStep Unlocked(string id, string textKey = "") => new() { param = id, textKey = textKey };

    private static MissionData But(this MissionData data, Action change)
    {
        change();
        return data;
    }
}
