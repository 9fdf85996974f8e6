namespace Quarnby;

/// <summary>What needs the player: the problems, then what is ready to collect, then the timers, soonest first.</summary>
public static class PhoneHubFeed
{
    public const float NoProgress = -1;
    internal const int Slots = 2;

    public enum Group
    {
        Problem = 0,
        Ready = 1,
        Timer = 2,
    }

    public enum Kind
    {
        Attention = 0,
        MissionsReady = 1,
        DailyReward = 2,
        PortCargo = 3,
        Mail = 4,
        TalentPoints = 5,
        MarketClaim = 6,
        Research = 7,
        Tanker = 8,
        Import = 9,
        MarketDeal = 10,
        Crates = 11,
    }

    /// <param name="Count">How many wait; for the tanker, its payout.</param>
    /// <param name="Slot">Of a deal or an import; for research, the entry.</param>
    public readonly record struct Item(
        Group Group,
        Kind Kind,
        ManagementAttention.Item Attention = default,
        int Count = 0,
        int Slot = 0,
        long Seconds = 0,
        float Progress = NoProgress
    );

    /// <param name="attention">Scratch; without it no problems are collected.</param>
    public static void Collect(List<Item>? buffer, List<ManagementAttention.Item>? attention, out int problems, out int ready)
    {
        (problems, ready) = (0, 0);
        if (buffer is null)
            return;
        buffer.Clear();
        if (attention is not null)
            CollectProblems(buffer, attention);
        problems = buffer.Count;
        CollectReady(buffer);
        ready = buffer.Count - problems;
        CollectTimers(buffer);
        SortTimers(buffer, problems + ready);
    }

    public static bool IsOfficeAvailable() => IsUnlocked(SystemUnlockManager.Management, OfficeManager.Instance is { IsOfficeBuilt: true });

    public static bool IsUnlocked(string systemId, bool fallback) => SystemUnlockManager.Instance?.IsUnlocked(systemId) ?? fallback;

    /// <summary>Equal times keep their order.</summary>
    public static void SortTimers(List<Item> items, int first)
    {
        for (var i = first + 1; i < items.Count; i++)
        for (var at = i; at > first && items[at - 1].Seconds > items[at].Seconds; at--)
            (items[at - 1], items[at]) = (items[at], items[at - 1]);
    }

    /// <summary>Changes with what the rows say, but not with their ticking.</summary>
    public static int Signature(List<Item> items)
    {
        var hash = 17;
        foreach (var item in items)
        {
            hash = Mix(hash, (int)item.Kind, item.Slot, item.Count);
            if (item is { Kind: Kind.Attention, Attention: var about })
                hash = Mix(hash, (int)about.Kind, about.PlaceId, about.Staff?.GetHashCode() ?? 0, about.Count, about.Cost);
        }
        return Mix(hash, items.Count);
    }

    /// <summary>"05:07", or "1:02:03" from an hour on.</summary>
    public static string FormatTimer(long seconds) => TimeText.Clock(seconds).PadLeft(5, '0');

    private static int Mix(int hash, params ReadOnlySpan<int> values)
    {
        foreach (var value in values)
            hash = unchecked((hash * 31) + value);
        return hash;
    }

    private static void CollectProblems(List<Item> buffer, List<ManagementAttention.Item> attention)
    {
        var hasOffice = IsOfficeAvailable();
        ManagementAttention.Collect(attention);
        // Who has no office yet is told of what stands still, not of staff.
        foreach (var problem in attention)
            if (hasOffice || problem.PlaceId != 0)
                buffer.Add(new(Group.Problem, Kind.Attention, problem));
    }

    private static void CollectReady(List<Item> buffer)
    {
        if (IsUnlocked(SystemUnlockManager.Missions, true))
            AddCounted(Kind.MissionsReady, MissionManager.Instance?.GetClaimableCount());
        if (DailyRewardManager.Instance is { ClaimAvailable: true })
            buffer.Add(new(Group.Ready, Kind.DailyReward));
        AddCounted(Kind.PortCargo, PhoneAppBadgeUI.CountPortArrivals());
        for (var slot = 0; slot < Slots; slot++)
            if (MarketDealManager.Instance?.GetDeal(slot) is { IsWaitingClaim: true })
                buffer.Add(new(Group.Ready, Kind.MarketClaim, Slot: slot));
        AddCounted(Kind.TalentPoints, TalentManager.Instance?.GetTotalFreePoints());
        if (ApartmentManager.Instance is { HasApartment: true })
            AddCounted(Kind.Mail, MailboxManager.Instance?.UnreadCount);
        AddCounted(Kind.Crates, LootManager.Instance?.ReadyCrateCount);

        void AddCounted(Kind kind, int? count)
        {
            if (count > 0)
                buffer.Add(new(Group.Ready, kind, Count: count.Value));
        }
    }

    private static void CollectTimers(List<Item> buffer)
    {
        if (ResearchLabManager.Instance is { IsResearching: true } lab)
            buffer.Add(Timer(Kind.Research, lab.ActiveEntryIndex, lab.RemainingSeconds, lab.Progress01));
        if (PortTradeManager.Instance is { IsTankerBusy: true, TankerRemainingSeconds: var left } port)
            buffer.Add(Timer(Kind.Tanker, 0, left, ShareDone(left, port.TripDurationSeconds)) with { Count = port.TankerPayout });
        for (var slot = 0; slot < Slots; slot++)
            if (PortTradeManager.Instance?.GetImportSlot(slot) is { IsBusy: true, HasArrivedByClock: false } import)
                buffer.Add(Timer(Kind.Import, slot, import.RemainingSeconds, NoProgress));
        for (var slot = 0; slot < Slots; slot++)
            if (MarketDealManager.Instance?.GetDeal(slot) is { IsWaitingClaim: false, RemainingSeconds: var seconds } deal)
                buffer.Add(Timer(Kind.MarketDeal, slot, seconds, ShareDone(seconds, deal.EndUnix - deal.StartUnix)));
    }

    private static Item Timer(Kind kind, int slot, long seconds, float progress) =>
        new(Group.Timer, kind, Slot: slot, Seconds: seconds, Progress: progress);

    private static float ShareDone(long remaining, float duration) => Maths.Clamp01(1 - (remaining / Math.Max(duration, 1)));
}
