namespace Quarnby;

/// <summary>An opening that is paid and handed over already.</summary>
public sealed class LootOpenResult(LootContainerData container, int count)
{
    public readonly LootContainerData container = container;

    /// <summary>In the order of the rolls.</summary>
    public readonly List<LootDrop> drops = new(Math.Max(1, count));
    public int keysSpent;
    public int gemsSpent;
    public bool pityTriggered;
    public bool multiGuaranteeTriggered;
    public int bestIndex;

    public LootDrop Best => drops.ElementAtOrDefault(bestIndex);
    public LootRarity BestRarity => Best.rarity;

    /// <summary>The rarest; among equals the first that is no duplicate.</summary>
    public void ComputeBest()
    {
        bestIndex = 0;
        for (var i = 1; i < drops.Count; i++)
            if (LootDrop.CompareDrops(drops[i], drops[bestIndex]) > 0)
                bestIndex = i;
    }
}
