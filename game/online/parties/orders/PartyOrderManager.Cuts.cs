namespace Quarnby;

// Goods are gone with their delivery, but only what the room's order holds counts. What a leader was cut off with, or killed, before
// he could write it there comes back to whoever brought it, once somebody else leads or the order is complete.
public sealed partial class PartyOrderManager
{
    private OrderState? _lastCompleted;

    /// <summary>Whose order this game has seen last; 0 after this player was cut off while leading.</summary>
    private int _leader;
    private bool _hasLed;

    // What this player has delivered to one order since the game began, unit by unit.
    private string _givenTo = "";
    private int _heldBefore;
    private readonly List<ResourceType> _given = [];
    private VehicleCargo? _givenFrom;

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
            _given.Clear();
        }
        _given.AddRange(PackPairs.Unfold(accepted));
        _givenFrom = load.Cargo;
        if (load.Leader != _leader)
            TakeBackUncounted(Active);
    }

    private void TakeBackUncounted(OrderState? order)
    {
        if (order is null || order.instanceId != _givenTo)
            return;
        var counted = Math.Max(0, OwnUnitsIn(order) - _heldBefore);
        if (counted >= _given.Count)
            return;
        foreach (var type in _given.Skip(counted))
            ReturnedGoods.ToVehicle(_givenFrom, type, packs: 1);
        _given.RemoveRange(counted, _given.Count - counted);
        SaveManager.Instance?.QuickSave();
        TellOfFailedDelivery();
    }

    /// <summary>Under all the actor numbers that this player has had.</summary>
    private static int OwnUnitsIn(OrderState order) => order.contribActors.Where(actor => IsOwn(order, actor)).Sum(order.UnitsOf);
}
