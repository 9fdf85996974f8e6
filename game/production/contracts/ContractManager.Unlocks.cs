/*
 * Decides when a customer starts to order, from a system unlock, the player's level and the oil
 * sold, and opens him with his first offers. The tick evaluates all locked customers and announces
 * at once. The silent variant opens them too but queues their news, which a later tick posts and
 * saves. Both go through the same unlock step, so state and signals stay alike.
 */
namespace Quarnby;

// When a customer begins to order.
public sealed partial class ContractManager
{
    /// <summary>Unlocked during a load, which may neither post nor save.</summary>
    private readonly List<ContractNPCData> _pendingAnnouncements = [];

    /// <summary>
    /// An empty id means no system is required; with an id but no unlock manager the answer is
    /// false.
    /// </summary>
    public static bool IsFeatureOpenFor(ContractNPCData data) =>
        data.requiredUnlockId.Length == 0 || SystemUnlockManager.Instance?.IsUnlocked(data.requiredUnlockId) == true;

    public bool AreUnlockConditionsMet(ContractNPCData? data) =>
        data is not null && IsFeatureOpenFor(data) && PlayerLevel >= data.minPlayerLevel && TotalOilSold >= data.minOilSoldBarrels;

    private void EvaluateNpcUnlocks()
    {
        foreach (var npc in _npcs)
        {
            if (!npc.Unlocked && AreUnlockConditionsMet(npc.Data))
                UnlockNpc(npc, announce: true);
        }
    }

    private void EvaluateNpcUnlocksSilent()
    {
        // The filter runs lazily while customers are being unlocked, which works because unlocking
        // changes the records and not the list itself.
        foreach (var npc in _npcs.Where(npc => !npc.Unlocked && AreUnlockConditionsMet(npc.Data)))
        {
            UnlockNpc(npc, announce: false);
            _pendingAnnouncements.Add(npc.Data);
        }
    }

    private void UnlockNpc(NpcRuntime npc, bool announce)
    {
        // The flag and the offers are set before the save and the signals, so both see a customer
        // who is ready. One who already has a running contract gets no new offers here.
        npc.Unlocked = true;
        if (npc.Active is null)
            TopUpOffers(npc, keep: null);
        if (announce)
        {
            if (!FtueGates.IsTutorialRunning)
                Announce(npc.Data);
            QuickSave();
        }
        OnNpcUnlocked.Raise(npc.Data);
        OnNpcStateChanged.Raise(npc.Data.npcId);
        OnAvailableContractsRefreshed.Raise();
    }

    private void AnnouncePendingUnlocks()
    {
        // Called on every tick, so this return also prevents a save twice a second.
        if (_pendingAnnouncements.Count == 0)
            return;
        if (!FtueGates.IsTutorialRunning)
        {
            _pendingAnnouncements.ForEach(Announce);
            QuickSave();
        }
        // Cleared during the tutorial as well, so those customers appear without news.
        _pendingAnnouncements.Clear();
    }

    private static void Announce(ContractNPCData data) =>
        PostNews(
            NewsImportance.High,
            Loc.GetOr("news_npc_unlocked_title", "Новый заказчик: {0}", data.DisplayName),
            Loc.GetOr("news_npc_unlocked_body", "На карте появился новый заказчик. Загляните к нему за контрактом.")
        );
}
