using System.Globalization;
using System.Text.Json.Serialization;

namespace Quarnby;

/// <summary>A kind of container: its odds, its guarantees and its table. Tables by rarity begin with the common one.</summary>
public sealed class LootContainerData
{
    private const int UsualScrap = 5;

    public string containerId = "konfiskat";
    public string nameLocKey = "loot_container_konfiskat";
    public string fallbackName = "Конфискат из порта";

    /// <summary>It comes in a crate slot, and opens by time instead of a key.</summary>
    public bool isFreeCrate;

    /// <summary>0: the price of the balance.</summary>
    public int keyPriceGems;
    public int[]? rarityWeightsPerMille = [750, 180, 50, 16, 4];

    /// <summary>This opening in a row without a legendary is one; 0 for never.</summary>
    public int legendaryPityAt = 60;

    /// <summary>So many opened at once hold at least one <see cref="multiOpenGuaranteeMin"/>; 0 for no such promise.</summary>
    public int multiOpenCount = 10;

    [JsonConverter(typeof(JsonStringEnumConverter))]
    public LootRarity multiOpenGuaranteeMin = LootRarity.Rare;
    public int[]? scrapByRarity = [5, 15, 40, 120, 300];
    public int[]? craftScrapByRarity = [50, 150, 400, 1200, 3000];

    /// <summary>The last day on which it drops, as "yyyy-MM-dd"; empty for no end.</summary>
    public string seasonEndUtc = "";
    public LootItemDef[] items = [];

    [JsonIgnore]
    public Func<Sprite>? drawIcon;

    public Sprite? icon => drawIcon?.Invoke();
    public string LocalizedName => Loc.GetOr(nameLocKey, fallbackName);
    public int EffectiveKeyPrice => keyPriceGems > 0 ? keyPriceGems : GameBalanceConfig.Instance.lootKeyPriceGems;
    public int TotalWeight => LootRarityUtil.All.Sum(GetWeightPerMille);

    /// <summary>The rarest first.</summary>
    public IEnumerable<LootItemDef> Collectibles =>
        items.Where(static item => !item.IsStackable).OrderByDescending(static item => item.rarity);
    public int CollectibleCount => Collectibles.Count();

    /// <summary>−1 without a date that can be read.</summary>
    public long SeasonRemainingSeconds =>
        DateTimeOffset.TryParseExact(
            seasonEndUtc,
            "yyyy-MM-dd",
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal,
            out var lastDay
        )
            ? Math.Max(0, lastDay.ToUnixTimeSeconds() + TimeSpan.SecondsPerDay - GameClock.UtcNowUnix)
            : -1;

    public bool IsSeasonActive => seasonEndUtc.Length == 0 || SeasonRemainingSeconds > 0;

    /// <summary>A short table answers for the higher rarities with its last entry.</summary>
    public static int ByRarity(int[]? table, LootRarity rarity, int fallback) =>
        table is { Length: > 0 } ? Math.Max(0, table[Math.Clamp((int)rarity, 0, table.Length - 1)]) : fallback;

    public int GetWeightPerMille(LootRarity rarity) => Math.Max(0, rarityWeightsPerMille?.ElementAtOrDefault((int)rarity) ?? 0);

    public int GetScrapFor(LootRarity rarity) => ByRarity(scrapByRarity, rarity, UsualScrap);

    public int GetCraftPrice(LootRarity rarity) => ByRarity(craftScrapByRarity, rarity, 0);

    /// <summary>Empties the buffer first.</summary>
    public int GetItemsOfRarity(LootRarity rarity, List<LootItemDef> buffer)
    {
        buffer.Clear();
        foreach (var item in items)
            if (item.rarity == rarity)
                buffer.Add(item);
        return buffer.Count;
    }

    public LootItemDef? FindItem(string? itemId) => string.IsNullOrEmpty(itemId) ? null : Array.Find(items, item => item.itemId == itemId);
}
