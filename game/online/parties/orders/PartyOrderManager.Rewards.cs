using System.Globalization;

namespace Quarnby;

// Each pool is split into equal parts and parts by units. The limits belong to the device, not to the save.
public sealed partial class PartyOrderManager
{
    private const float ProportionalShare = 0.7f,
        EqualShare = 0.3f;
    private const string PrefsCooldownPrefix = "po_cd_",
        PrefsDayKey = "po_day",
        PrefsCountKey = "po_count";
    private const int MostPaidKept = 24;

    /// <param name="money">Before the player's own bonus.</param>
    /// <param name="fraction">Of all the units that were contributed.</param>
    public readonly record struct Share(int money, int exp, int orders, float fraction)
    {
        public bool IsEmpty => money < 1 && exp < 1 && orders < 1;
        public int Percent => Maths.Round(fraction * 100);
    }

    private readonly HashSet<string> _rewarded = [];

    /// <summary>Saved with the payment, for a game that is killed before it has noted elsewhere that it was paid.</summary>
    private List<string> _paid = [];

    public static float RewardMult => GameBalanceConfig.Instance.partyOrderRewardMult;
    public static int DailyCap => GameBalanceConfig.Instance.partyOrderDailyCap;
    public static int OrdersToday => Prefs.GetText(PrefsDayKey) == GameClock.TodayUtc ? Prefs.GetInt(PrefsCountKey) : 0;

    public static long CooldownUntilUnix(string npcId)
    {
        var key = PrefsCooldownPrefix + npcId;
        if (!long.TryParse(Prefs.GetText(key), CultureInfo.InvariantCulture, out var noted))
            return 0;
        var customer = PartyOrderNPC.All.FirstOrDefault(npc => npc.NpcId == npcId)?.Data;
        var until = customer is null ? noted : KeptMoment.EndOfWait(noted, customer.LongestRestSeconds);
        if (until != noted)
            Prefs.SetText(key, until.ToString(CultureInfo.InvariantCulture));
        return until;
    }

    public static bool IsOnCooldown(string npcId) => GameClock.UtcNowUnix < CooldownUntilUnix(npcId);

    /// <summary>All that the party gets.</summary>
    public static Share PoolOf(ContractData contract) =>
        new(Maths.Round(RewardMult * contract.rewardMoney), Maths.Round(RewardMult * contract.rewardExp), contract.rewardOrders, 1);

    public static Share ComputeShare(OrderState? state, int actor)
    {
        var units = state?.UnitsOf(actor) ?? 0;
        if (state is null || units <= 0)
            return default;
        var (pool, total, n) = (PoolOf(state.Data), state.ContributedTotal, state.ContributorCount);
        return new(Split(pool.money), Split(pool.exp), Split(pool.orders), (float)units / total);

        int Split(int amount) => SplitPool(amount, state, actor, units, total, n);
    }

    /// <summary>As the money says it. The contribution, in units, is another part.</summary>
    public static int PercentOfPay(OrderState order, Share share) =>
        Maths.Round(100f * share.money / Math.Max(1, PoolOf(order.Data).money));

    /// <summary>What rounding leaves goes to the one with the most units, among equals to the lower actor number.</summary>
    public static int SplitPool(int pool, OrderState state, int actor, int myUnits, int total, int n)
    {
        if (pool < 1)
            return 0;
        var top = state.contribActors.MaxBy(one => (state.UnitsOf(one), -one));
        var rest = pool - state.contribUnits.Where(static units => units > 0).Sum(PartFor);
        return PartFor(myUnits) + (actor == top ? Math.Max(0, rest) : 0);

        int PartFor(int units) => (int)MathF.Floor(pool * EqualShare / n) + (int)MathF.Floor(pool * ProportionalShare * units / total);
    }

    /// <summary>Whether that contributor is this player, now or before a cut.</summary>
    public static bool IsOwn(OrderState order, int actor) => OwnContributions.Has(order.instanceId, actor);

    /// <summary>What is still to be paid to this player, under all the actor numbers they have had.</summary>
    public static Share OwnShare(OrderState order) =>
        order
            .contribActors.Where(actor => IsOwn(order, actor))
            .Select(actor => ComputeShare(order, actor))
            .Aggregate(
                default(Share),
                static (a, b) => new(a.money + b.money, a.exp + b.exp, a.orders + b.orders, a.fraction + b.fraction)
            );

    public void GrantRewardIfNeeded()
    {
        if (Active is { completed: true } order)
            Grant(order);
    }

    public void LoadFromSave(List<string> record) => _paid = record;

    public List<string> GetSaveData() => _paid;

    private void Grant(OrderState order)
    {
        if (!_rewarded.Add(order.instanceId))
            return;
        LeaveWord(order);
        _unitsPaid[order.instanceId] = OwnUnitsIn(order);
        var share = OwnShare(order);
        if (share.IsEmpty)
        {
            Announce(Loc.GetOr("party_order_no_share", "Заказ артели выполнен без вашего вклада — награды нет"));
            SaveManager.Instance?.QuickSave();
            return;
        }
        if (!_paid.Contains(order.instanceId))
            Pay(order, share with { money = WithOwnBonus(share.money) });
        // What tells of the share goes only when the disk has the payment.
        if (SaveManager.Instance?.QuickSave() == true)
            Settle(order);
    }

    private void Settle(OrderState order)
    {
        if (order.partyId != PartyManager.DebugPartyId)
            NoteLimits(order);
        OwnContributions.RemoveOrder(order.instanceId);
    }

    private static int WithOwnBonus(int money)
    {
        var mult = CharacterBonusManager.GetMult(CharacterBonusType.ContractMoney);
        return money < 1 || mult is >= 0.999f and <= 1.001f ? money : Math.Max(1, Maths.Round(mult * money));
    }

    private void Pay(OrderState order, Share share)
    {
        var contract = order.Data;
        using (SaveManager.Instance?.HoldSaves())
        {
            _paid = [.. _paid.TakeLast(MostPaidKept - 1), order.instanceId];
            if (share.money > 0)
                PlayerWallet.Instance?.AddMoney(share.money);
            if (share.exp > 0)
                PlayerLevelSystem.Instance?.AddRewardExp(share.exp, contract.ExpResource);
            if (share.orders > 0)
                ContractManager.Instance?.AddOrders(share.orders);
        }
        GameSfx.Play2D("contract_complete");
        Announce(
            Loc.GetOr(
                "party_order_reward",
                "Заказ артели выполнен: +${0:N0} · +{1} орд. · +{2} XP (ваш вклад {3}%)",
                share.money,
                share.orders,
                share.exp,
                share.Percent
            )
        );
        NewsFeedManager.Instance?.Post(
            NewsCategory.Self,
            NewsImportance.Normal,
            NewsTitle(contract.LocalizedTitle),
            Loc.GetOr("party_order_news_body", "Ваша доля: ${0:N0} + {1} орд.", share.money, share.orders)
        );
    }

    /// <summary>They reach the disk together with the contributions.</summary>
    private static void NoteLimits(OrderState order)
    {
        var until = GameClock.UtcNowUnix + (long)(Math.Max(0, order.Data.cooldownRealMinutes) * 60);
        Prefs.SetText(PrefsCooldownPrefix + order.npcId, until.ToString(CultureInfo.InvariantCulture));
        Prefs.SetInt(PrefsCountKey, OrdersToday + 1);
        Prefs.SetText(PrefsDayKey, GameClock.TodayUtc);
    }
}
