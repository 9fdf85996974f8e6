namespace Quarnby;

// Goods are gone with their delivery, but only what the room's order holds counts. What a leader was cut off with, or killed, before
// he could write it there comes back to whoever brought it, once somebody else leads or the order is complete; and all of it when the
// party is not to be found again.
public sealed partial class PartyOrderManager
{
    /// <summary>A record tells by then whether an order was completed without this player.</summary>
    private const float WordSeconds = 5;

    /// <summary>This player's, in each completed order: once it is paid, nothing else tells any more who this player was in it.</summary>
    private readonly Dictionary<string, int> _unitsPaid = [];

    /// <summary>To orders of which this player doesn't know yet that they have ended.</summary>
    private List<GivenGoodsSaveData> _given = [];

    /// <summary>The others haven't come back: nobody will complete the order.</summary>
    public void GiveUp()
    {
        if (Active is { completed: false } order)
            TakeBackAll(order.instanceId);
    }

    internal void LoadGiven(List<GivenGoodsSaveData> given) => _given = given;

    internal List<GivenGoodsSaveData> GetGiven() => _given;

    /// <summary>Saved together with the end of their way to the leader.</summary>
    /// <param name="load">Without its goods.</param>
    internal void NoteGiven(GivenGoodsSaveData load, int[] accepted)
    {
        if (accepted.Length == 0)
            return;
        if (GivenTo(load.order) is not { } given)
            _given.Add(given = load);
        given.goods = [.. given.goods[..given.kept], .. PackPairs.Unfold(accepted).Select(static type => (int)type)];
        given.kept = given.goods.Length;
        given.vehicle = load.vehicle;
    }

    private GivenGoodsSaveData? GivenTo(string instanceId) => _given.Find(one => one.order == instanceId);

    /// <summary>The leader to whom they went may not have written them into the order.</summary>
    private void CheckGiven(Load load)
    {
        if (load.Leader != _leader)
            TakeBackUncounted(Active);
    }

    private void TakeBackUncounted(OrderState? order)
    {
        if (order is null || GivenTo(order.instanceId) is not { } given)
            return;
        var wasPaidBeforeStart = _paid.Contains(order.instanceId) && !_unitsPaid.ContainsKey(order.instanceId);
        if (!wasPaidBeforeStart)
            TakeBack(order.instanceId, Math.Max(0, OwnUnitsIn(order) - given.heldBefore), NoAnswer);
    }

    /// <summary>Nobody goes on with the order. The share goes with the goods.</summary>
    private void TakeBackAll(string instanceId)
    {
        OwnContributions.RemoveOrder(instanceId);
        TakeBack(instanceId, kept: 0, Loc.Get("party_order_given_up"));
    }

    /// <param name="kept">The units that stay delivered. More than before, if a leader has found a way to count them after all.</param>
    /// <param name="reason">Told when something comes back.</param>
    private void TakeBack(string instanceId, int kept, string reason)
    {
        if (GivenTo(instanceId) is not { } given || Math.Min(kept, given.goods.Length) is var now && now == given.kept)
            return;
        var (before, cargo) = (given.kept, ReturnedGoods.CargoOf(given.vehicle));
        given.kept = now;
        if (now > before)
        {
            var counted = given.goods[before..now].CountBy(static type => (ResourceType)type);
            ReturnedGoods.TakeBack(PackPairs.Write(counted.Select(static one => (one.Key, one.Value))), cargo, Party?.LeaderNick);
            return;
        }
        using (SaveManager.Instance?.HoldSaves())
            foreach (var type in given.goods[now..before])
                ReturnedGoods.ToVehicle(cargo, (ResourceType)type, packs: 1);
        SaveManager.Instance?.QuickSave();
        Announce(reason);
    }

    /// <summary>The party has ended without this player.</summary>
    private void AwaitWord(OrderState order) =>
        After(
            WordSeconds,
            () =>
            {
                var livesOn = Rooms.CurrentRoom?.Properties[RoomPropPrefix + order.partyId] is not null;
                if (!livesOn && _lastCompleted?.instanceId != order.instanceId)
                    TakeBackAll(order.instanceId);
            }
        );

    /// <summary>Under all the actor numbers that this player has had.</summary>
    private int OwnUnitsIn(OrderState order) =>
        _unitsPaid.TryGetValue(order.instanceId, out var units)
            ? units
            : order.contribActors.Where(actor => IsOwn(order, actor)).Sum(order.UnitsOf);
}
