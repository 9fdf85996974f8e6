namespace Quarnby.Content;

/// <summary>Names, colours and prices of all resources.</summary>
public static class ResourceCatalog
{
    [Resource("ResourceCatalog")]
    public static List<ResourceData> Load() => Resources.Content("economy/warehouse/resources.json").Read<List<ResourceData>>();
}
