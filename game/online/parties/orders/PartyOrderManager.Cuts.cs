namespace Quarnby;

// A leader who is cut off can't know whether the room has heard of the last deliveries. The goods come back at once; if the order turns
// out to hold them when it is seen again, they are taken once more.
public sealed partial class PartyOrderManager
{
    /// <summary>What the leader's game has added to the order, and the room hasn't reported yet.</summary>
    private readonly List<Load> _unconfirmed = [];
    private readonly List<Load> _inDoubt = [];
    private OrderState? _lastCompleted;

    private void NoteWhatRoomHolds(OrderState? remote) =>
        _unconfirmed.RemoveAll(load => remote?.instanceId == load.InstanceId && remote.UnitsOf(load.Actor) > load.UnitsBefore);

    private void LoseRoom()
    {
        if (_delivery.EndWithRoom())
            _delivery.End(null, static _ => { });
        foreach (var load in _unconfirmed)
        {
            // What has been paid for stays delivered.
            var isPaid = _lastCompleted?.instanceId == load.InstanceId;
            ReturnedGoods.ToVehicle(load.Cargo, isPaid ? PackPairs.Without(load.Pairs, CountedIn(_lastCompleted!, load)) : load.Pairs);
            if (!isPaid)
                _inDoubt.Add(load);
        }
        _unconfirmed.Clear();
    }

    private void SettleDoubt(OrderState order)
    {
        foreach (var load in _inDoubt.Where(load => load.InstanceId == order.instanceId))
            ReturnedGoods.TakeBack(CountedIn(order, load), load.Cargo, PartyOrderNPC.NameOf(order.npcId));
        _inDoubt.RemoveAll(load => load.InstanceId == order.instanceId);
    }

    /// <summary>The order tells only how many units it took, so they are the load's first ones.</summary>
    private static int[] CountedIn(OrderState order, Load load)
    {
        var counted = PackPairs.Unfold(load.Pairs).Take(order.UnitsOf(load.Actor) - load.UnitsBefore);
        return PackPairs.Write(counted.CountBy(static type => type).Select(static pair => (pair.Key, pair.Value)));
    }
}
