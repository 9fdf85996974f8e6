namespace Quarnby;

// Goods are gone with their delivery, but only what the room's order holds counts. What a leader was cut off with, or killed, before
// he could write it there comes back to whoever brought it, once somebody else leads or the order is complete; and all of it when the
// party is not to be found again.
public sealed partial class PartyOrderManager
{
    /// <summary>A record tells by then whether an order was completed without this player.</summary>
    private const float WordSeconds = 5;

    private OrderState? _lastCompleted;

    /// <summary>Of the last order that was completed, for once it is paid nothing tells any more who this player was in it.</summary>
    private (string InstanceId, int OwnUnits) _end = ("", 0);

    /// <summary>Whose order this game has seen last; 0 after this player was cut off while leading.</summary>
    private int _leader;
    private bool _hasLed;

    // What this player has delivered to one order since the game began, unit by unit.
    private string _givenTo = "";
    private int _heldBefore;
    private readonly List<ResourceType> _given = [];
    private VehicleCargo? _givenFrom;

    /// <summary>So many of them stay delivered; the rest is back here.</summary>
    private int _kept;

    /// <summary>The others haven't come back: nobody will complete the order.</summary>
    public void GiveUp()
    {
        if (Active is { completed: false } order)
            TakeBack(order.instanceId, kept: 0);
    }

    /// <summary>Who goes elsewhere leaves the order to the others, and is paid when they have completed it.</summary>
    private void LeaveRoom()
    {
        _cutOff = null;
        LoseRoom();
    }

    private void LoseRoom()
    {
        if (_hasLed)
            _leader = 0;
    }

    private void NoteGiven(Load load, int[] accepted)
    {
        if (accepted.Length == 0)
            return;
        if (_givenTo != load.InstanceId)
        {
            _givenTo = load.InstanceId;
            _heldBefore = load.UnitsBefore;
            _kept = 0;
        }
        _given.RemoveRange(_kept, _given.Count - _kept);
        _given.AddRange(PackPairs.Unfold(accepted));
        _kept = _given.Count;
        _givenFrom = load.Cargo;
        if (load.Leader != _leader)
            TakeBackUncounted(Active);
    }

    private void TakeBackUncounted(OrderState? order)
    {
        if (order is not null)
            TakeBack(order.instanceId, Math.Max(0, OwnUnitsIn(order) - _heldBefore));
    }

    /// <param name="kept">The units that stay delivered. More than before, if a leader has found a way to count them after all.</param>
    private void TakeBack(string instanceId, int kept)
    {
        var (before, now) = (_kept, Math.Min(kept, _given.Count));
        if (instanceId != _givenTo || now == before)
            return;
        _kept = now;
        if (now > before)
        {
            var counted = _given[before..now].CountBy(static type => type);
            ReturnedGoods.TakeBack(PackPairs.Write(counted.Select(static one => (one.Key, one.Value))), _givenFrom, Party?.LeaderNick);
            return;
        }
        foreach (var type in _given[now..before])
            ReturnedGoods.ToVehicle(_givenFrom, type, packs: 1);
        SaveManager.Instance?.QuickSave();
        TellOfFailedDelivery();
    }

    /// <summary>The party has ended without this player. The share goes with the goods.</summary>
    private void AwaitWord(OrderState order) =>
        After(
            WordSeconds,
            () =>
            {
                var livesOn = Rooms.CurrentRoom?.Properties[RoomPropPrefix + order.partyId] is not null;
                if (livesOn || _lastCompleted?.instanceId == order.instanceId)
                    return;
                OwnContributions.RemoveOrder(order.instanceId);
                TakeBack(order.instanceId, kept: 0);
            }
        );

    /// <summary>Under all the actor numbers that this player has had.</summary>
    private int OwnUnitsIn(OrderState order) =>
        order.instanceId == _end.InstanceId ? _end.OwnUnits : order.contribActors.Where(actor => IsOwn(order, actor)).Sum(order.UnitsOf);
}
