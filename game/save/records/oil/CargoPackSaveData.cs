namespace Quarnby;

/// <summary>One resource in a cargo space.</summary>
public sealed class CargoPackSaveData
{
    public int resourceTypeInt;
    public int packCount;
}
