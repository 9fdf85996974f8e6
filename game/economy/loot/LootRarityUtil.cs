namespace Quarnby;

/// <summary>Names and colours of the rarities. An unknown one counts as common.</summary>
public static class LootRarityUtil
{
    public const int Count = 5;

    private static readonly Color[] Colors = [.. ((string[])["#8E9AA8", "#2E8FB0", "#9A63C4", "#F2C13E", "#E04A2F"]).Select(Color.Hex)];

    /// <summary>The common one first.</summary>
    public static IReadOnlyList<LootRarity> All { get; } = Enum.GetValues<LootRarity>();

    public static int Index(LootRarity rarity) => (int)rarity is >= 0 and < Count ? (int)rarity : 0;

    public static Color GetColor(LootRarity rarity) => Colors[Index(rarity)];

    public static string GetName(LootRarity rarity) =>
        rarity switch
        {
            LootRarity.Rare => Loc.GetOr("loot_rarity_rare", "Редкий"),
            LootRarity.Epic => Loc.GetOr("loot_rarity_epic", "Эпик"),
            LootRarity.Legendary => Loc.GetOr("loot_rarity_legendary", "Легендарный"),
            LootRarity.Contraband => Loc.GetOr("loot_rarity_contraband", "Контрабанда"),
            _ => Loc.GetOr("loot_rarity_common", "Обычный"),
        };

    /// <summary>With such a drop the count toward the guaranteed legendary begins anew.</summary>
    public static bool IsPityTier(LootRarity rarity) => rarity > LootRarity.Epic;
}
