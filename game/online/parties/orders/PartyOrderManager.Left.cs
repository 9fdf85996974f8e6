using System.Globalization;

namespace Quarnby;

// An order goes on without a member whose game has ended, or who went elsewhere. Unless somebody invites him again, he finds out here how
// it ended: then he is paid, or has his goods back if the others are gone too.
public sealed partial class PartyOrderManager
{
    /// <summary>By then no party works on an order any more, though this player was never in its room again.</summary>
    private const long LongestOrderSeconds = 24 * 3600;

    /// <summary>Since when nobody in this room has been in the party of such an order.</summary>
    private readonly Dictionary<string, double> _desertedSince = [];
    private readonly HashSet<string> _ending = [];

    private static string PartyIn(string instanceId) => instanceId.Split(':')[0];

    private static bool HasMembersHere(string instanceId) =>
        Rooms.Players.Any(player => PartyManager.PartyOf(player) == PartyIn(instanceId));

    private static bool IsWorkedOnHere(string instanceId) =>
        HasMembersHere(instanceId)
        && Rooms.CurrentRoom!.Properties[RoomPropPrefix + PartyIn(instanceId)] is object?[] and [string shown, ..]
        && shown == instanceId;

    /// <summary>All the others who worked on it. When every game of a party has ended, so has its room, and they meet in another.</summary>
    private static bool AreCompanionsHere(string instanceId) =>
        OwnContributions.All.Any(own => own.InstanceId == instanceId)
        && CompanionsIn(instanceId).All(static user => Rooms.Players.Any(player => Settlements.UserOf(player.ActorNumber) == user));

    private List<GivenGoodsSaveData> FindLeftOrders() =>
        _given.FindAll(one => PartyIn(one.order) != _boundPartyId && !_ending.Contains(one.order));

    private void FollowLeftOrders()
    {
        if (!Rooms.InRoom)
            _desertedSince.Clear();
        else if (_given.Count > 0)
            foreach (var given in FindLeftOrders().Where(HasEnded))
                EndLeftOrder(given.order);
    }

    /// <summary>At once, for a leader who has cancelled it may end the party in the next moment.</summary>
    private void HearOfLeftOrders(PropertyTable changes)
    {
        foreach (var given in FindLeftOrders())
            if (changes.TryGetValue(RoomPropPrefix + PartyIn(given.order), out var value))
            {
                if (value is null)
                    EndLeftOrder(given.order);
                else
                    GrantMissed(given.order, value);
            }
    }

    private bool HasEnded(GivenGoodsSaveData given)
    {
        // What a changed game has written there is no time.
        _ = long.TryParse(given.order.Split(':')[^1], CultureInfo.InvariantCulture, out var taken);
        if (GameClock.UtcNowUnix - taken > LongestOrderSeconds)
            return true;
        var isItsRoom = Rooms.CurrentRoom!.Name == given.room;
        if (HasMembersHere(given.order) || (!isItsRoom && !AreCompanionsHere(given.order)))
        {
            _desertedSince.Remove(given.order);
            return isItsRoom && !IsWorkedOnHere(given.order);
        }
        // They may all have been cut off, and bring the order along; not so if they are here, and have left the party too.
        _desertedSince.TryAdd(given.order, Time.RealNow);
        return AreCompanionsHere(given.order) || Time.RealNow - _desertedSince[given.order] >= PartyManager.RejoinWindowSeconds;
    }

    private void EndLeftOrder(string order)
    {
        // Who goes on without it has completed or cancelled it.
        var isTheirs = HasMembersHere(order);
        _ending.Add(order);
        FindMissedOrders();
        After(
            WordSeconds,
            () =>
            {
                _ending.Remove(order);
                if (PartyIn(order) == _boundPartyId || (Rooms.InRoom && IsWorkedOnHere(order)))
                    return;
                var isOwed = !_paid.Contains(order) && GivenTo(order) is { kept: > 0 };
                if (isOwed && isTheirs)
                    Announce(TextOfCancelled(PartyOrderNPC.FindContract(order.Split(':')[1])));
                else if (isOwed)
                    TakeBackAll(order);
                _given.RemoveAll(one => one.order == order);
            }
        );
    }
}
