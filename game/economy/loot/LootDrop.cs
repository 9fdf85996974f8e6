namespace Quarnby;

/// <summary>What one container held.</summary>
/// <param name="item">None only from an empty table.</param>
/// <param name="rarity">That of the item, which need not be the one rolled.</param>
/// <param name="scrapGained">In place of a duplicate, or of what could not be handed over.</param>
public readonly record struct LootDrop(
    LootItemDef? item,
    LootRarity rarity,
    bool isDuplicate = false,
    bool granted = false,
    int scrapGained = 0
)
{
    /// <summary>The lesser first: the lower rarity, and within one the duplicate.</summary>
    public static int CompareDrops(LootDrop a, LootDrop b) =>
        a.rarity != b.rarity ? a.rarity - b.rarity : b.isDuplicate.CompareTo(a.isDuplicate);
}
