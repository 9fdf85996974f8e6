using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

// What the player has of a container's collectibles, and crafting the others from scrap.
public sealed partial class LootManager
{
    private readonly HashSet<string> _ownedItems = [];

    /// <summary>Only what was won or crafted.</summary>
    public bool IsItemOwned(string? itemId) => !string.IsNullOrEmpty(itemId) && _ownedItems.Contains(itemId);

    /// <summary>Also what was bought or given elsewhere.</summary>
    public bool IsItemOwned(LootItemDef? item) =>
        item is { IsStackable: false } && (IsItemOwned(item.itemId) || LootGrantService.IsOwned(item));

    /// <returns>How many are owned.</returns>
    public int GetCollectionProgress(LootContainerData? container, out int total)
    {
        total = container?.CollectibleCount ?? 0;
        return container?.items.Count(IsItemOwned) ?? 0;
    }

    public int GetCraftPrice(LootContainerData? container, LootItemDef? item) =>
        item is { IsStackable: false } ? container?.GetCraftPrice(item.rarity) ?? 0 : 0;

    /// <param name="reason">One of <see cref="LootRefusal"/>.</param>
    public bool CanCraft(LootContainerData? container, [NotNullWhen(true)] LootItemDef? item, out string? reason)
    {
        reason = GetCraftPrice(container, item) switch
        {
            _ when container is null || item is null => LootRefusal.NoItem,
            _ when item.IsStackable => LootRefusal.Stackable,
            _ when IsItemOwned(item) => LootRefusal.Owned,
            < 1 => LootRefusal.NotCraftable,
            var price when Scrap < price => LootRefusal.NotEnoughScrap,
            _ => null,
        };
        return reason is null;
    }

    public bool TryCraft(LootContainerData? container, LootItemDef? item)
    {
        if (!CanCraft(container, item, out _))
            return false;
        // The garage would save a vehicle before its scrap is paid.
        using (SaveManager.Instance?.HoldSaves())
            if (!TryGrant(item))
            {
                Log.Warning($"[LootManager] Крафт: не удалось выдать '{item.itemId}' ({item.kind}/{item.refId})");
                return false;
            }
        var price = GetCraftPrice(container, item);
        Scrap -= price;
        LogAnalytics("loot_craft", (int)item.rarity, price);
        GameSfx.Play2D("reward_claim", 0.9f);
        Changed(saveNow: true);
        return true;
    }

    private bool TryGrant(LootItemDef item)
    {
        if (!LootGrantService.Grant(item))
            return false;
        if (!item.IsStackable && item.itemId.Length > 0)
            _ownedItems.Add(item.itemId);
        return true;
    }
}
