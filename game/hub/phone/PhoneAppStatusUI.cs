namespace Quarnby;

/// <summary>The line under a tile's label that says how its app stands. Its text is put together only when that changes.</summary>
public sealed class PhoneAppStatusUI : Widget
{
    public enum Source
    {
        None = 0,
        Warehouse = 1,
        Management = 2,
        Garage = 3,
        NetWorth = 4,
        Missions = 5,
        Contracts = 6,
        Market = 7,
        Port = 8,
        Refinery = 9,
        Research = 10,
        Professions = 11,
        Apartment = 12,
    }

    public enum Tone
    {
        Normal = 0,
        Good = 1,
        Alert = 2,
        Timer = 3,
    }

    public Source source;
    public Label statusText = null!;
    public PhoneAppEntry entry = null!;
    public Color normalColor = Color.Hex("#6E6358"),
        goodColor = PhoneInks.Ready.Ink,
        alertColor = PhoneInks.Critical.Ink,
        timerColor = PhoneInks.Timer.Ink;

    private Shown<Line> _shown;

    private List<ManagementAttention.Item> Attention => field ??= new(16);

    /// <summary>The wording, and the two numbers that it is made of.</summary>
    private readonly record struct Line(Tone Tone, Func<long, long, string> Words, long A = 0, long B = 0);

    public void Refresh(bool force)
    {
        var now = entry.IsUnlocked ? Read() : null;
        statusText.Node.IsActive = now is not null;
        if (force)
            _shown = default;
        if (now is { } line && _shown.Changes(line))
            statusText.Show(line.Words(line.A, line.B), ColorOf(line.Tone));
    }

    private Color ColorOf(Tone tone) =>
        tone switch
        {
            Tone.Good => goodColor,
            Tone.Alert => alertColor,
            Tone.Timer => timerColor,
            _ => normalColor,
        };

    private Line? Read() =>
        source switch
        {
            Source.Warehouse when ResourceWarehouse.Instance is { } warehouse => Of(warehouse),
            Source.Management => OfManagement(),
            Source.Garage when GarageManager.Instance is { } garage => Of(garage),
            Source.NetWorth when LeaderboardManager.Instance is { PlayerRank: < LeaderboardManager.Unranked and var rank } => OfRank(rank),
            Source.Missions when MissionManager.Instance is { } missions => Of(missions),
            Source.Contracts when ContractManager.Instance is { } contracts => Of(contracts),
            Source.Market when MarketDealManager.Instance is { } market => Of(market),
            Source.Port when PortTradeManager.Instance is { IsTradeAvailable: true } port => Of(port),
            Source.Refinery when RefineryController.All.Count > 0 => OfRefineries(),
            Source.Research when ResearchLabManager.Instance is { } lab => Of(lab),
            Source.Professions => OfProfessions(),
            Source.Apartment when MailboxManager.Instance is { UnreadCount: > 0 and var unread } => OfMail(unread),
            _ => null,
        };

    private static Line Of(ResourceWarehouse warehouse) =>
        new(
            warehouse is { Capacity: > 0, IsFull: true } ? Tone.Alert : Tone.Normal,
            static (total, capacity) => $"{total:N0} / {capacity:N0}",
            warehouse.TotalAmount,
            warehouse.Capacity
        );

    private Line? OfManagement()
    {
        if (ManagementAttention.Collect(Attention) is > 0 and var problems)
            return new(Tone.Alert, static (n, _) => Loc.GetOr("phone_hub_problems", "Проблемы: {0}", n), problems);
        if (OilRigController.All is not { Count: > 0 } rigs)
            return null;
        var running = rigs.Count(static rig => rig.IsRunning);
        return new(Tone.Normal, static (n, all) => Loc.GetOr("phone_hub_st_rigs", "Вышки: {0} / {1}", n, all), running, rigs.Count);
    }

    private static Line Of(GarageManager garage) =>
        new(
            Tone.Normal,
            static (n, places) => Loc.GetOr("phone_hub_st_vehicles", "Машин: {0} / {1}", n, places),
            garage.VehicleCount,
            garage.Capacity
        );

    private static Line OfRank(int rank) => new(Tone.Normal, static (n, _) => Loc.GetOr("phone_hub_st_rank", "Место: {0}", n), rank);

    private static Line? Of(MissionManager missions) =>
        missions.GetClaimableCount() is > 0 and var claimable
            ? new(Tone.Good, static (n, _) => Loc.GetOr("phone_hub_st_rewards", "Награды: {0}", n), claimable)
            : null;

    private static Line Of(ContractManager contracts)
    {
        var active = contracts.ActiveContracts.Count;
        if (active == 0 && contracts.Npcs.Sum(static npc => npc.HasOffer ? npc.Offers.Count : 0) is > 0 and var offers)
            return new(Tone.Good, static (n, _) => Loc.GetOr("contract3_phone_offers", "Новых заданий: {0}", n), offers);
        return new(
            Tone.Normal,
            static (n, most) => Loc.GetOr("phone_hub_st_active", "Активных: {0}", $"{n} / {most}"),
            active,
            contracts.MaxActiveContracts
        );
    }

    private static Line Of(MarketDealManager market)
    {
        long? soonest = null;
        for (var slot = 0; slot < PhoneHubFeed.Slots; slot++)
        {
            if (market.GetDeal(slot) is not { } deal)
                continue;
            if (deal.IsWaitingClaim)
                return new(Tone.Good, static (_, _) => Loc.GetOr("phone_hub_st_goods_waiting", "Товар ждёт"));
            soonest = Math.Min(soonest ?? long.MaxValue, deal.RemainingSeconds);
        }
        return soonest is { } seconds
            ? new(Tone.Timer, static (s, _) => Loc.GetOr("market_row_negotiating", "Переговоры {0:00}:{1:00}", s / 60, s % 60), seconds)
            : new(Tone.Normal, static (n, slots) => Loc.GetOr("market_header_slots", "Сделки: {0}/{1}", n, slots), 0, market.SlotCount);
    }

    private static Line Of(PortTradeManager port)
    {
        if (PhoneAppBadgeUI.CountPortArrivals() is > 0 and var arrivals)
            return new(Tone.Good, static (n, _) => Loc.GetOr("phone_hub_st_cargo", "Груз ждёт: {0}", n), arrivals);
        if (!port.IsTankerBusy)
            return new(Tone.Normal, static (_, _) => Loc.GetOr("phone_hub_st_tanker_idle", "Танкер у причала"));
        return new(
            Tone.Timer,
            static (seconds, _) => Loc.GetOr("phone_hub_st_tanker", "Танкер · {0}", PhoneHubFeed.FormatTimer(seconds)),
            port.TankerRemainingSeconds
        );
    }

    private static Line OfRefineries() =>
        RefineryController.All.Sum(static refinery => refinery.RunningLineCount) is > 0 and var running
            ? new(Tone.Normal, static (n, _) => Loc.GetOr("refinery_sign_crude_running", "Работает линий: {0}", n), running)
            : new(Tone.Normal, static (_, _) => Loc.GetOr("phone_hub_st_idle", "Простаивает"));

    private static Line Of(ResearchLabManager lab) =>
        lab.IsResearching
            ? new(
                Tone.Timer,
                static (seconds, _) => Loc.Line($"{PhoneHubFeed.FormatTimer(seconds)} · {ResearchLabManager.Instance?.ActiveTitle}"),
                lab.RemainingSeconds,
                lab.ActiveEntryIndex
            )
            : new(Tone.Normal, static (_, _) => Loc.GetOr("phone_hub_st_lab_free", "Лаборатория свободна"));

    private static Line? OfProfessions()
    {
        if (TalentManager.Instance?.GetTotalFreePoints() is > 0 and int points)
            return new(Tone.Good, static (n, _) => Loc.GetOr("passport_talent_points", "Очки талантов: {0}", n), points);
        return PlayerLevelSystem.Instance is { } levels
            ? new(Tone.Normal, static (n, _) => Loc.GetOr("char_level_n", "Уровень {0}", n), levels.Level)
            : null;
    }

    private static Line OfMail(int unread) => new(Tone.Good, static (n, _) => Loc.GetOr("mail_inbox_count_fmt", "Писем: {0}", n), unread);
}
