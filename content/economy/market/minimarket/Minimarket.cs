namespace Quarnby.Content;

/// <summary>The grocery on Main Street. Its keeper serves at a counter outside, within reach of the street and the bay.</summary>
public static class Minimarket
{
    private const string Id = "minimarket";

    private static readonly PersonLook Keeper = Townsfolk.Woman with
    {
        Colours = "jacket #3E8E5A, stripe #F2EEE4, paper #3E8E5A, pants #3A3D44, hair #8A5230",
        Width = 1.05f,
    };
    private static readonly Vector3 ShopAt = new(-6, 0, 4),
        Stand = ShopAt + MinimarketModels.KeeperAt;

    /// <summary>By level, then by price. Nothing of it can be sold again, so no barter leads to money.</summary>
    public static ItemShopCatalog Catalog() =>
        new()
        {
            entries =
            [
                Sold("seeds", 50),
                Sold("water", 150),
                Sold("kvass", 300),
                Sold("chocolate", 400),
                Sold("beer", 500),
                Sold("energy_drink", 600),
                Sold("coffee", 900),
                Sold("toy_pumpjack", 5000),
                Sold("green_tea", 700, level: 3),
                Sold("samsa", 800, level: 4),
                Sold("cigarettes", 1200, level: 5),
                Sold("cigar", 6000, level: 10),
            ],
            barterOffers =
            [
                new("wood_beer", ResourceType.Wood, 5, ItemCatalog.Get("beer"), 3),
                new("metal_energy", ResourceType.Metal, 4, ItemCatalog.Get("energy_drink"), 4, minPlayerLevel: 3),
                new("stone_samsa", ResourceType.Stone, 8, ItemCatalog.Get("samsa"), 5, minPlayerLevel: 4),
            ],
        };

    private static ItemShopCatalog.Entry Sold(string id, int price, int level = 0) => new(ItemCatalog.Get(id), price, level);

    [BuildsPlace(Id)]
    private static void Build(Node plot, Place place)
    {
        var keeper = new Node("Shopkeeper", plot) { LocalPosition = Stand };
        keeper.AddSphereTrigger(0.6f, new(0, 1, 1));
        keeper.OnMap("item_shop_title", "shop", MapPoints.Town);
        keeper.Add<ItemShopNPC>(npc =>
        {
            npc.catalog = Catalog();
            npc.iconRoot = OverheadMarker.PutOn(keeper, "shop", Theme.TabOn, new(1.3f, 3.5f, 2.3f));
        });
    }

    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Worker(place, Keeper, Stand.X, Stand.Z, 0) with
            {
                Serves = static () => ItemShopPanelUI.IsOpen,
            },
            Haunts.Porter(place, Townsfolk.Man, 8.5f, 3.5f, 2.6f, 3.5f) with
            {
                SleepsAtNight = true,
            },
            .. Haunts
                .Pair(place, Townsfolk.OldMan, Townsfolk.Girl, -14.6f, 11.6f, 100)
                .Select(static one => one with { SleepsAtNight = true }),
        ];

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        plot.Add(MinimarketModels.Shop, ShopAt.X, ShopAt.Z);
        plot.Add(TraderModels.Bay, 10, 11, above: 0.04f);
        plot.Add(WorkModels.OilOnPaving, 9, 11, 40, above: 0.035f);
        plot.Add(WorkModels.Crates, 3, 0.8f, 8);
        plot.Add(WorkModels.Pallets, 6, -1.5f, -12);
        plot.Add(WorkModels.Gas, 2.4f, 6.4f, 90);
        plot.Add(ParkedCars.Lorry, 11, -1, 3, Palette.White.Color);
        plot.Add(StreetProps.Bench, -15.6f, 9);
        plot.Add(StreetProps.Bin, -13.8f, 8.8f);
        plot.Add(StreetProps.YardLamp, 16.6f, 7.4f);
        foreach (var right in (float[])[-14, -10, -6, -2, 2])
            plot.Add(StreetProps.Hedge, right, -12.5f);
        foreach (var (right, ahead) in ((float, float)[])[(-16, 4), (-13, -6), (-3, -8), (15, -11)])
            plot.Add(PlantProps.StreetTrees[0], right, ahead, right * 30);
    }
}
