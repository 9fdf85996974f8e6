namespace Quarnby.Content;

internal static class Economy
{
    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        var economy = scene.Add("Economy");
        new Node("PlayerWallet", economy).Add<PlayerWallet>();
        new Node("ResourceWarehouse", economy).Add<ResourceWarehouse>(w => w.resourceCatalog = Resources.Load<List<ResourceData>>("ResourceCatalog") ?? []);
        new Node("OilPriceManager", economy).Add<OilPriceManager>();
    }
}
