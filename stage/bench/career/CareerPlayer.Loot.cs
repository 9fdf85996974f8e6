/*
 * Decides when the customs booth is worth a trip, and opens crates and containers there.
 * IsCustomsWorthTheWay only weighs what waits, while OpenWhatWaits does the driving and opening.
 */
namespace Quarnby.Bench;

// The customs booth. He goes there for a few crates at once, and breaks the seals of containers with gems that he can spare.
internal partial class CareerPlayer
{
    private const int CratesWorthTheWay = 3;

    protected static LootManager Loot => LootManager.Instance!;

    /// <summary>
    /// The lesser of the containers he has and the seals he can break: with 5 containers, 1 key and
    /// 250 spare gems at 100 a key, 1 + 2 = 3.
    /// </summary>
    private static int SealsAffordable =>
        Math.Min(Loot.GetContainerCount(Loot.DefaultContainer), Loot.Keys + (SpareGems / Loot.GetKeyPrice(Loot.DefaultContainer)));

    private bool IsCustomsWorthTheWay() =>
        Loot.ReadyCrateCount >= (IsNew("crates") ? 1 : CratesWorthTheWay) || SealsAffordable >= CratesWorthTheWay;

    private void OpenWhatWaits()
    {
        DriveUpTo(Scenes.Find<LootPortTerminal>()!.Node);
        for (var slot = 0; slot < Loot.CrateSlotCount; slot++)
            if (Loot.TryOpenCrate(slot) is not null)
                diary.Count("crates opened");
        // One call opens no more than MaxOpenPerCall; the rest stay for another visit.
        if (SealsAffordable is > 0 and var seals)
            OpenContainers(Math.Min(seals, LootManager.MaxOpenPerCall));
        diary.Reward();
        Skip(WindowSeconds);
    }

    protected void OpenContainers(int count)
    {
        Must(
            Loot.CanOpen(Loot.DefaultContainer, count, allowGemFallback: true, out _, out _, out var refusal),
            "open a container",
            refusal
        );
        Must(Loot.TryOpen(Loot.DefaultContainer, count, allowGemFallback: true) is not null, "get what is in a container");
        diary.Count("containers opened", count);
    }
}
