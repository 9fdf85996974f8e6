namespace Quarnby;

/// <summary>Tells the world's chat of a legendary that the player has won.</summary>
public sealed class LootChatAnnouncer : Component
{
    public bool announceLegendary = true;

    protected override void Started() => Listen(LootManager.Instance?.OnOpened, Announce);

    private void Announce(LootOpenResult result)
    {
        if (
            !announceLegendary
            || !IsActiveAndEnabled
            || result.Best is not { granted: true } best
            || !LootRarityUtil.IsPityTier(best.rarity)
        )
            return;
        var (rarity, name) = (LootRarityUtil.GetName(best.rarity), LootGrantService.ResolveName(best.item));
        ChatManager.Instance?.TrySend(Loc.GetOr("loot_chat_announce", "Выбил {0}: {1}", rarity, name), out _);
    }
}
