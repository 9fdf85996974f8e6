namespace Quarnby.Content;

/// <summary>Names, colours and prices of all resources.</summary>
public static class ResourceCatalog
{
    [Resource("ResourceCatalog")]
    public static List<ResourceData> Load() =>
        RecordJson.Read<List<ResourceData>>(Resources.Load<string>("economy/warehouse/resources.json")) ?? [];
}
