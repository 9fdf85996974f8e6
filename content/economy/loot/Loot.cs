namespace Quarnby.Content;

/// <summary>The containers of containers.json, with their pictures, and who keeps them.</summary>
internal static class Loot
{
    private static readonly Photo ContainerView = new(560, 360)
    {
        Turn = 42,
        Above = 14,
        Icon = "box",
    };
    private static readonly Photo CrateView = new(160, 160)
    {
        Turn = 30,
        Above = 22,
        Icon = "box",
    };

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        var loot = scene.Add("LootManager");
        loot.Add<LootManager>();
        loot.Add<LootChatAnnouncer>();
    }

    [Resource(LootCatalog.ResourcesName)]
    private static LootCatalog MakeCatalog()
    {
        var containers = Resources.Content("economy/loot/containers.json").Read<LootContainerData[]>();
        foreach (var container in containers)
        {
            container.drawIcon = container.isFreeCrate
                ? static () => Pictures.Of(LootModels.Crate.Model, CrateView)
                : static () => Pictures.Of(LootModels.Container.Model, ContainerView);
            foreach (var item in container.items.Where(static item => item.IsStackable))
                item.drawIcon = () => PackPictures.Of(PackFor(item));
        }
        return new() { containers = containers };
    }

    /// <summary>Amounts borrow the pictures of the shop's packs: the more, the larger.</summary>
    private static string PackFor(LootItemDef item) =>
        (item.kind, item.amount) switch
        {
            (LootItemKind.Gems, <= 10) => "com.quarnby.gems_100",
            (LootItemKind.Gems, <= 50) => "com.quarnby.gems_300",
            (LootItemKind.Gems, <= 200) => "com.quarnby.gems_500",
            (LootItemKind.Gems, _) => "com.quarnby.gems_2000",
            (_, <= 6_000) => "com.quarnby.cash_10000",
            (_, <= 20_000) => "com.quarnby.cash_50000",
            (_, <= 50_000) => "com.quarnby.cash_150000",
            (_, <= 200_000) => "com.quarnby.cash_400000",
            _ => "com.quarnby.cash_1000000",
        };
}
