/*
 * Adds the wallet, the warehouse and the oil price manager to a game's scene, and looks up
 * resource colours in the same catalog, where a missing catalog gives an empty list or white.
 */
namespace Quarnby.Content;

internal static class Economy
{
    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        var economy = scene.Add("Economy");
        new Node("PlayerWallet", economy).Add<PlayerWallet>();
        new Node("ResourceWarehouse", economy).Add<ResourceWarehouse>(w =>
            w.resourceCatalog = Resources.Load<List<ResourceData>>("ResourceCatalog") ?? []
        );
        new Node("OilPriceManager", economy).Add<OilPriceManager>();
    }

    /// <summary>The colour that stands for a resource everywhere.</summary>
    public static Color ColorOf(ResourceType type) =>
        Resources.Load<List<ResourceData>>("ResourceCatalog")?.Find(data => data.resourceType == type)?.uiColor ?? Color.White;
}
