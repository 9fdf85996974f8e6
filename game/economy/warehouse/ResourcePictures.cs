namespace Quarnby;

/// <summary>A resource is shown as the pack that it travels in.</summary>
public static class ResourcePictures
{
    private static readonly Photo Pack = new(192, 192) { Above = 24 };

    /// <summary>Without a pack its plain icon; none for what the warehouse doesn't know.</summary>
    public static Sprite? Of(ResourceType type) =>
        ResourceWarehouse.Instance?.GetResourceData(type) is not { } data ? null
        : Pictures.CanTake && CargoPackCatalog.Instance.GetPrefab(type) is { } pack ? Pictures.Of(pack, Pack)
        : Icons.Find(data.icon);

    /// <summary>Also of the city's goods, which the warehouse doesn't know.</summary>
    public static Sprite? OfPack(ResourceType type) =>
        Pictures.CanTake && CargoPackCatalog.Instance.GetPrefab(type) is { } pack ? Pictures.Of(pack, Pack) : Of(type) ?? Icons.Get("box");

    /// <summary>Without a pack its icon in its colour; without that too, nothing.</summary>
    public static void ShowResource(this Image image, ResourceType type)
    {
        var data = ResourceWarehouse.Instance?.GetResourceData(type);
        if (Pictures.CanTake && CargoPackCatalog.Instance.GetPrefab(type) is { } pack)
        {
            image.ShowOrHide(Pictures.Of(pack, Pack));
            image.Color = Color.White;
        }
        else
            image.ShowIconOf(data);
        image.KeepsAspect = true;
    }

    public static void ShowIconOf(this Image image, ResourceData? data)
    {
        image.ShowOrHide(data is { icon.Length: > 0 } ? Icons.Get(data.icon) : null);
        image.Color = data?.uiColor ?? Color.White;
    }
}
