namespace Quarnby;

/// <summary>All kinds of containers.</summary>
public sealed class LootCatalog
{
    public const string ResourcesName = "LootCatalog";

    public LootContainerData[] containers = [];
    public string defaultContainerId = "konfiskat";
    public string crateContainerId = "yashik";

    public static LootCatalog? Instance => Resources.Load<LootCatalog>(ResourcesName);

    public int Count => containers.Length;
    public LootContainerData? Default => GetById(defaultContainerId) ?? Array.Find(containers, static kind => !kind.isFreeCrate);
    public LootContainerData? Crate => GetById(crateContainerId);

    public LootContainerData? GetById(string? containerId) =>
        string.IsNullOrEmpty(containerId) ? null : Array.Find(containers, kind => kind.containerId == containerId);
}
