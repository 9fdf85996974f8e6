namespace Quarnby;

public static class ResourceTypeUtil
{
    /// <summary>Imported through the port and delivered to the city hall; never stored in the warehouse.</summary>
    public static bool IsCityGood(ResourceType type) => type is >= ResourceType.Beer and <= ResourceType.Grain;

    public static bool IsRemoved(ResourceType type) => type == ResourceType.GoldOre;

    public static bool IsCraftedGood(ResourceType type) => type is >= ResourceType.Plastic and <= ResourceType.TurboPump;
}
