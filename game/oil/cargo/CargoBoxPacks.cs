namespace Quarnby;

public static class CargoBoxPacks
{
    /// <summary>Other resources travel in the same plain box.</summary>
    public static bool KeepsOwnVisual(ResourceType type) => type is >= ResourceType.Oil and <= ResourceType.Ore or ResourceType.GoldOre;
}
