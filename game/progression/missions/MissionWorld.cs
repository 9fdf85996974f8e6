namespace Quarnby;

/// <summary>What steps and objectives ask of the world. The HUD asks twice a second, so none of it makes garbage.</summary>
internal static class MissionWorld
{
    public static bool HasStaff(StaffType type) =>
        StaffManager.Instance is { } staff && Any(staff.AllStaff, type, static (one, wanted) => one.staffType == wanted);

    public static bool HasDriverWithVehicle =>
        StaffManager.Instance is { } staff && Any(staff.Drivers, static driver => !string.IsNullOrEmpty(driver.assignedVehicleId));

    public static bool HasActiveContract =>
        ContractManager.Instance is { } contracts && Any(contracts.ActiveContracts, static one => one.Status == ContractStatus.Active);

    public static bool IsRefineryRunning => Any(RefineryController.All, static refinery => refinery.IsRunning);

    public static int MostCrudeInARefinery
    {
        get
        {
            var most = 0;
            for (var i = 0; i < RefineryController.All.Count; i++)
                most = Math.Max(most, RefineryController.All[i].CrudeUnits);
            return most;
        }
    }

    public static long Harvested(ResourceType type) =>
        type switch
        {
            ResourceType.Log => Lifetime(WorldStatKind.LogMined),
            ResourceType.Boulder => Lifetime(WorldStatKind.BoulderMined),
            ResourceType.Ore => Lifetime(WorldStatKind.OreMined),
            _ => 0,
        };

    public static long Produced(ResourceType type) =>
        type switch
        {
            ResourceType.Wood => Lifetime(WorldStatKind.WoodProduced),
            ResourceType.Stone => Lifetime(WorldStatKind.StoneProduced),
            ResourceType.Metal => Lifetime(WorldStatKind.MetalProduced),
            _ => Refined(type),
        };

    private static long Refined(ResourceType product)
    {
        var units = 0L;
        for (var i = 0; i < RefineryController.All.Count; i++)
            if (RefineryController.All[i].GetLine(product) is { } line)
                units += (long)line.completedCycles * Math.Max(1, line.recipe.baseOutputAmount);
        return units;
    }

    private static long Lifetime(WorldStatKind kind) => PlayerLifetimeStats.Instance?.GetValue(kind) ?? 0;

    private static bool Any<T>(IReadOnlyList<T> all, Func<T, bool> holds) => Any(all, holds, static (one, test) => test(one));

    private static bool Any<T, TWith>(IReadOnlyList<T> all, TWith with, Func<T, TWith, bool> holds)
    {
        for (var i = 0; i < all.Count; i++)
            if (holds(all[i], with))
                return true;
        return false;
    }
}
