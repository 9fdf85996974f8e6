namespace Quarnby;

/// <summary>What one shop sells for money, and what it gives for materials from a vehicle.</summary>
public sealed class ItemShopCatalog
{
    private const float LeastMultiplier = 0.01f;

    public string shopId = "grocery";
    public string titleLocKey = "item_shop_title";
    public string fallbackTitle = "Минимаркет";
    public List<Entry> entries = [];
    public List<BarterOffer> barterOffers = [];

    public string ShopId => shopId.Length > 0 ? shopId : fallbackTitle;
    public string Title => ItemData.Words(titleLocKey, fallbackTitle);
    public int Count => entries.Count;
    public int BarterCount => barterOffers.Count;
    public bool HasBarter => barterOffers.Exists(static offer => offer.item is not null);

    /// <summary>Without an item it isn't listed.</summary>
    public sealed record Entry(ItemData? item, int price = 500, int minPlayerLevel = 0);

    public sealed record BarterOffer(
        string offerId,
        ResourceType giveResource,
        int giveUnits,
        ItemData? item,
        int count,
        int minPlayerLevel = 0
    );

    public static int GetPrice(Entry? entry) =>
        entry is null
            ? 0
            : Math.Max(0, (int)MathF.Round(MathF.Max(GameBalanceConfig.Instance.itemShopPriceMultiplier, LeastMultiplier) * entry.price));

    public static bool IsLevelOk(Entry? entry) => HasLevel(entry?.minPlayerLevel ?? 0);

    public static bool IsLevelOk(BarterOffer? offer) => HasLevel(offer?.minPlayerLevel ?? 0);

    public Entry? Get(int index) => entries.ElementAtOrDefault(index);

    public BarterOffer? GetBarter(int index) => barterOffers.ElementAtOrDefault(index);

    private static bool HasLevel(int level) => PlayerLevelSystem.Instance is not { } player || player.Level >= level;
}
