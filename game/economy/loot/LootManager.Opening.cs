using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

// Opening: paying, the rolls, and handing over.
public sealed partial class LootManager
{
    public const int MaxOpenPerCall = 10;
    private const float LeastWeight = 0.01f;

    private readonly List<LootItemDef> _itemBuffer = new(32);
    private readonly List<LootRarity> _rarityBuffer = new(MaxOpenPerCall);

    /// <summary>A <see cref="LootRefusal"/>; none while there is a crate or a container to open.</summary>
    public string? OpeningRefusal
    {
        get
        {
            CanOpen(ActiveContainer, 1, allowGemFallback: true, out _, out _, out var reason);
            return ReadyCrateCount > 0 ? null : reason;
        }
    }

    /// <param name="allowGemFallback">Missing keys may be paid in gems.</param>
    /// <param name="reason">One of <see cref="LootRefusal"/>.</param>
    public bool CanOpen(
        [NotNullWhen(true)] LootContainerData? container,
        int count,
        bool allowGemFallback,
        out int keysToSpend,
        out int gemsToSpend,
        out string? reason
    )
    {
        (keysToSpend, gemsToSpend) = (0, 0);
        reason = container switch
        {
            null => LootRefusal.NoContainer,
            _ when count is < 1 or > MaxOpenPerCall => LootRefusal.BadCount,
            { items: [] } => LootRefusal.EmptyTable,
            _ when GetContainerCount(container) < count => LootRefusal.NotEnoughContainers,
            _ => null,
        };
        if (container is null || reason is not null)
            return false;
        keysToSpend = Math.Min(Keys, count);
        if (keysToSpend == count)
            return true;
        gemsToSpend = allowGemFallback ? (count - keysToSpend) * GetKeyPrice(container) : 0;
        if (!allowGemFallback)
            reason = LootRefusal.NotEnoughKeys;
        else if (PlayerWallet.Instance?.HasGems(gemsToSpend) != true)
            reason = LootRefusal.NotEnoughGems;
        return reason is null;
    }

    /// <summary>Pays, hands over and saves in one step: whatever shows the result afterwards can't change it.</summary>
    public LootOpenResult? TryOpen(LootContainerData? container, int count, bool allowGemFallback)
    {
        if (!CanOpen(container, count, allowGemFallback, out var keys, out var gems, out _) || (gems > 0 && !TryPayGems(gems)))
            return null;
        _keysBought += count - keys;
        Keys -= keys;
        StateOf(container.containerId).count -= count;
        return OpenInternal(container, count, keys, gems, "loot_open");
    }

    public float GetOddsPercent(LootContainerData? container, LootRarity rarity) =>
        container is { TotalWeight: > 0 and var total } ? container.GetWeightPerMille(rarity) * 100f / total : 0;

    /// <summary>Openings since the last legendary.</summary>
    public int GetPityProgress(LootContainerData? container) => FindState(container?.containerId)?.openedSinceLegendary ?? 0;

    /// <summary>−1 where none is promised.</summary>
    public int GetPityRemaining(LootContainerData? container) =>
        container is { legendaryPityAt: > 0 } ? Math.Max(0, container.legendaryPityAt - GetPityProgress(container)) : -1;

    public void DebugSetPity(LootContainerData container, int openedSinceLegendary)
    {
        StateOf(container.containerId).openedSinceLegendary = Math.Max(0, openedSinceLegendary);
        OnStateChanged.Raise();
    }

    private LootOpenResult OpenInternal(LootContainerData container, int count, int keysSpent, int gemsSpent, string analyticsEvent)
    {
        var state = StateOf(container.containerId);
        var result = new LootOpenResult(container, count) { keysSpent = keysSpent, gemsSpent = gemsSpent };
        result.pityTriggered = RollAll(container, count, state.openedSinceLegendary);
        result.multiGuaranteeTriggered = KeepBatchGuarantee(container);
        // The garage saves when it gets a vehicle: all ten would be paid then, and the later ones missing.
        using (SaveManager.Instance?.HoldSaves())
            foreach (var rolled in _rarityBuffer)
            {
                var drop = ApplyDrop(container, PickItem(container, rolled, out var actual), actual);
                result.drops.Add(drop);
                CountOpening(state, drop.rarity);
            }
        result.ComputeBest();
        LogAnalytics(analyticsEvent, count, gemsSpent);
        TellRareDrops(result);
        OnStateChanged.Raise();
        OnOpened.Raise(result);
        RequestSave(immediate: true);
        return result;
    }

    /// <returns>A roll was forced to be legendary.</returns>
    private bool RollAll(LootContainerData container, int count, int sinceLegendary)
    {
        var wasForced = false;
        _rarityBuffer.Clear();
        while (_rarityBuffer.Count < count)
        {
            var isDue = container.legendaryPityAt > 0 && sinceLegendary >= container.legendaryPityAt - 1;
            var rarity = isDue ? LootRarity.Legendary : RollRarity(container);
            _rarityBuffer.Add(rarity);
            sinceLegendary = LootRarityUtil.IsPityTier(rarity) ? 0 : sinceLegendary + 1;
            wasForced |= isDue;
        }
        return wasForced;
    }

    /// <returns>The last roll had to be raised.</returns>
    private bool KeepBatchGuarantee(LootContainerData container)
    {
        var least = container.multiOpenGuaranteeMin;
        if (container.multiOpenCount < 1 || _rarityBuffer.Count < container.multiOpenCount || _rarityBuffer.Max() >= least)
            return false;
        _rarityBuffer[^1] = least;
        return true;
    }

    private static LootRarity RollRarity(LootContainerData container)
    {
        var left = Chance.Range(0, container.TotalWeight);
        for (var rarity = LootRarity.Common; rarity <= LootRarity.Contraband; rarity++)
            if ((left -= container.GetWeightPerMille(rarity)) < 0)
                return rarity;
        return LootRarity.Common;
    }

    /// <summary>A rarity without items gives way to the next lower one, and only then to a higher one.</summary>
    private LootItemDef? PickItem(LootContainerData container, LootRarity wanted, out LootRarity actual)
    {
        for (actual = wanted; actual >= LootRarity.Common; actual--)
            if (PickWithinRarity(container, actual) is { } item)
                return item;
        for (actual = wanted + 1; actual <= LootRarity.Contraband; actual++)
            if (PickWithinRarity(container, actual) is { } item)
                return item;
        actual = LootRarity.Common;
        return null;
    }

    private LootItemDef? PickWithinRarity(LootContainerData container, LootRarity rarity)
    {
        if (container.GetItemsOfRarity(rarity, _itemBuffer) == 0)
            return null;
        var left = Chance.Value * _itemBuffer.Sum(WeightOf);
        foreach (var item in _itemBuffer)
            if ((left -= WeightOf(item)) < 0)
                return item;
        return _itemBuffer[^1];

        static float WeightOf(LootItemDef item) => Math.Max(LeastWeight, item.weight);
    }

    private LootDrop ApplyDrop(LootContainerData container, LootItemDef? item, LootRarity rarity)
    {
        if (item is null)
        {
            Log.Warning($"[LootManager] В контейнере '{container.containerId}' нет предметов — дроп пустой");
            return new(null, rarity);
        }
        var isDuplicate = IsItemOwned(item);
        if (!isDuplicate && TryGrant(item))
            return new(item, rarity, granted: true);
        var scrap = item.scrapValue > 0 ? item.scrapValue : container.GetScrapFor(rarity);
        if (!isDuplicate)
            Log.Warning($"[LootManager] Не удалось выдать '{item.itemId}' ({item.kind}/{item.refId}) — компенсация скрапом {scrap}");
        Scrap += scrap;
        return new(item, rarity, isDuplicate, scrapGained: scrap);
    }

    private void CountOpening(LootContainerState state, LootRarity given)
    {
        var isLegendary = LootRarityUtil.IsPityTier(given);
        state.totalOpened++;
        TotalOpened++;
        state.openedSinceLegendary = isLegendary ? 0 : state.openedSinceLegendary + 1;
        if (isLegendary)
            LegendaryCount++;
    }

    private void TellRareDrops(LootOpenResult result)
    {
        foreach (var drop in result.drops)
            if (LootRarityUtil.IsPityTier(drop.rarity) && !drop.isDuplicate)
                Tell(
                    Loc.GetOr(
                        "loot_toast_rare_drop",
                        "{0}: {1}",
                        LootRarityUtil.GetName(drop.rarity),
                        LootGrantService.ResolveName(drop.item)
                    )
                );
    }
}
