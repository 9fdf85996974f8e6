namespace Quarnby;

// Wood, stone and metal take a machine, and what it is fed with a permit. Whoever lacks one of these has to get it first.
public sealed partial class Haul
{
    private static readonly Material[] Materials =
    [
        new(ResourceType.Wood, ResourceType.Log, BuildingType.Sawmill, SystemUnlockManager.LoggingPermit),
        new(ResourceType.Stone, ResourceType.Boulder, BuildingType.StoneCrusher, SystemUnlockManager.QuarryPermit),
        new(ResourceType.Metal, ResourceType.Ore, BuildingType.Smelter, SystemUnlockManager.MinePermit),
    ];

    private sealed record Material(ResourceType Product, ResourceType Raw, BuildingType Machine, string Permit)
    {
        public MissionStep ToBuild { get; } = new() { check = MissionStepCheck.Building, param = Machine.ToString() };
        public MissionStep ToBuyPermit { get; } = new() { check = MissionStepCheck.Unlock, param = Permit };
        public MissionStep ToHarvest { get; } = new() { check = MissionStepCheck.Harvested, param = Raw.ToString() };
    }

    /// <summary>Nothing where the machine stands, or when it is no such good.</summary>
    private static HaulStep ToOpen(ResourceType good, HaulPlace to)
    {
        if (Array.Find(Materials, one => one.Product == good || one.Raw == good) is not { } material)
            return default;
        if (good == material.Product && FindMachine(good) is not null)
            return default;
        // While it rises there is time for the rest.
        if (good == material.Product && ConstructionManager.Instance?.IsUnderConstruction(material.Machine) != true)
            return new(HaulStep.Kind.Open, NearestPlace.Slot(material.Machine, built: false)?.Node, to, First: material.ToBuild);
        var first = SystemUnlockManager.IsGateOpen(material.Permit) ? material.ToHarvest : material.ToBuyPermit;
        return new(HaulStep.Kind.Open, MissionPlaces.ZoneOf(material.Raw), to, First: first);
    }
}
