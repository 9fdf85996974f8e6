/*
 * Measures the blast's cooldown and the crews' work from stored Unix moments, not from running
 * timers, so time spent outside the game counts. TickCrew turns the whole intervals since a crew's
 * moment into packs, has DeliverPacks put them in the warehouse, and writes the new moment and
 * batch back through StoreCrew. Whether a crew works depends on _optionOn, so Recompute must have
 * run before a tick can pay.
 */
namespace Quarnby;

// The clocks of the abilities that go on while the game is closed: the blast's cooldown and the hired crews.
public sealed partial class TalentManager
{
    internal const float AbilitySaveDelaySeconds = 10;
    private const float LeastCrewIntervalSeconds = 30;

    private int _mineCrewBatch;
    private int _woodCrewBatch;

    public long BlastCooldownRemainingSeconds => LastBlastUnix < 1 ? 0 : SecondsLeft(LastBlastUnix, Balance.talentBlastCooldownSec);

    /// <summary>
    /// Reading stores what KeptMoment returns, so even a read can change the moment; 0 means there
    /// is no cooldown.
    /// </summary>
    private long LastBlastUnix
    {
        get => field = KeptMoment.Past(field);
        set;
    }
    private long MineCrewLastUnix
    {
        get => field = KeptMoment.Settled(field);
        set;
    }
    private long WoodCrewLastUnix
    {
        get => field = KeptMoment.Settled(field);
        set;
    }

    public static ResourceType CrewResource(ProfessionType profession) =>
        profession == ProfessionType.Wood ? ResourceType.Log
        : SystemUnlockManager.Instance?.IsUnlocked(SystemUnlockManager.MinePermit) == true ? ResourceType.Ore
        : ResourceType.Boulder;

    public bool IsCrewActive(ProfessionType profession) => CrewOption(profession) is { } option && _optionOn.Contains(option);

    public void MarkBlastUsed()
    {
        LastBlastUnix = GameClock.UtcNowUnix;
        SaveManager.Instance?.RequestDeferredSave(AbilitySaveDelaySeconds);
    }

    /// <summary>Brings in what a crew has made since it was last paid out, and returns the packs.</summary>
    public int TickCrew(ProfessionType profession, out ResourceType resource, out int ordersSpent, out bool noOrders)
    {
        (resource, ordersSpent, noOrders) = (CrewResource(profession), 0, false);
        if (!_loaded || CrewOption(profession) is not { } option)
            return 0;
        var isMine = profession == ProfessionType.Mine;
        var (last, batch) = isMine ? (MineCrewLastUnix, _mineCrewBatch) : (WoodCrewLastUnix, _woodCrewBatch);
        var now = GameClock.UtcNowUnix;
        // An option no longer chosen loses its moment but keeps its batch, so a crew chosen again
        // later starts a fresh wait and still has the rest of a paid order.
        if (!IsCrewActive(profession))
        {
            // A crew that only rests keeps its time.
            StoreCrew(isMine, IsOptionChosen(option) ? last : 0, batch);
            return 0;
        }
        if (last < 1)
        {
            StoreCrew(isMine, now, batch);
            return 0;
        }
        // At least 30 seconds, which also keeps the division below from meeting a zero.
        var interval = (long)Math.Max(LeastCrewIntervalSeconds, Balance.talentCrewIntervalSec);
        var cap = (long)Math.Max(interval, Balance.talentCrewOfflineCapSec);
        // With an interval of 600 and a cap of 3600, 1500 seconds give 2 packs and move the moment
        // by 1200, leaving 300 to count on; 5000 seconds give 6 and restart from now. A clock
        // behind the moment gives none.
        var due = Math.Min(now - last, cap) / interval;
        if (due < 1)
            return 0;
        var delivered = DeliverPacks(resource, due, ref batch, ref ordersSpent, ref noOrders);
        // Time lost to a full warehouse, missing orders or the cap is not paid later.
        StoreCrew(isMine, delivered == due && now - last <= cap ? last + (due * interval) : now, batch);
        if (delivered > 0)
            SaveManager.Instance?.RequestDeferredSave(AbilitySaveDelaySeconds);
        return delivered;
    }

    public void StoreCrew(bool isMine, long last, int batch)
    {
        if (isMine)
            (MineCrewLastUnix, _mineCrewBatch) = (last, batch);
        else
            (WoodCrewLastUnix, _woodCrewBatch) = (last, batch);
    }

    public void DebugResetBlastCooldown() => LastBlastUnix = 0;

    /// <summary>
    /// Moves running clocks into the past, as if the seconds had gone by; 0 stays, since it means
    /// no clock.
    /// </summary>
    public void DebugShiftCrewTimers(long seconds)
    {
        MineCrewLastUnix -= MineCrewLastUnix > 0 ? seconds : 0;
        WoodCrewLastUnix -= WoodCrewLastUnix > 0 ? seconds : 0;
    }

    private static string? CrewOption(ProfessionType profession) =>
        profession switch
        {
            ProfessionType.Mine => TalentCatalog.MineArtel,
            ProfessionType.Wood => TalentCatalog.WoodBrigade,
            _ => null,
        };

    /// <summary>An order pays for a batch, and is spent once the batch's first pack is stored.</summary>
    private static int DeliverPacks(ResourceType resource, long due, ref int batch, ref int ordersSpent, ref bool noOrders)
    {
        var units = Math.Max(1, CargoPackCatalog.Instance?.UnitsPerPack(resource) ?? 1);
        var delivered = 0;
        while (delivered < due && ResourceWarehouse.Instance is { } warehouse && warehouse.FreeSpace >= units)
        {
            // Orders are asked for only at the start of a batch, so one already begun goes on
            // without them.
            noOrders = batch == 0 && ContractManager.Instance?.HasOrders(1) != true;
            if (noOrders || warehouse.AddResource(resource, units) < 1)
                break;
            // Comes after the pack is stored, so a refused one costs no order.
            if (batch == 0 && ContractManager.Instance!.TrySpendOrders(1))
                ordersSpent++;
            // With 3 packs per order this runs 1, 2, 0, and the 0 asks for the next order.
            batch = (batch + 1) % Math.Max(1, Balance.talentCrewPacksPerOrder);
            delivered++;
        }
        return delivered;
    }
}
