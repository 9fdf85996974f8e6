using System.Text.Json.Nodes;
using Quarnby.Wire;

namespace Quarnby;

// Who is out of the room when the order is completed finds it later in a record. Every game that hears of it leaves one for all whom it
// knows, also from the order itself, for whoever completed it may have come after they had gone.
public sealed partial class PartyOrderManager
{
    /// <summary>Their user ids, for they may be gone by then.</summary>
    private readonly Dictionary<int, string> _contributors = [];

    /// <summary>The device of each, by which whoever comes back with another number is known.</summary>
    private readonly Dictionary<int, string> _devices = [];

    private static IEnumerable<string> OtherMembers =>
        Party!.Members.Where(static member => member is { isSelf: false, userId.Length: > 0 }).Select(static member => member.userId);

    private static string RecordOf(string writer, string reader, string instanceId) =>
        $"settlements/{writer}/{reader}/{instanceId.Split(':')[^1]}000-{EvtDeliver}";

    private static IEnumerable<string> CompanionsIn(string instanceId) =>
        OwnContributions.All.Where(own => own.InstanceId == instanceId).SelectMany(static own => own.Companions).Distinct();

    private static void NoteOwnContribution(string instanceId, int actor) =>
        OwnContributions.Add(new(instanceId, actor, [.. OtherMembers]));

    private object[] UsersIn(OrderState order) => [.. order.contribActors.Select(actor => _contributors.GetValueOrDefault(actor, ""))];

    private void NoteContributors(OrderState order)
    {
        order.contribActors.ForEach(NoteContributor);
        // It knows better than the numbers, which a restarted server gives anew. A forger could add many who brought nothing.
        foreach (var (actor, user) in order.contribActors.Zip(order.contribUsers))
            if (user.Length > 0 && order.UnitsOf(actor) > 0)
                _contributors[actor] = user;
    }

    private void NoteContributor(int actor)
    {
        if (Settlements.UserOf(actor) is { Length: > 0 } user)
            _contributors[actor] = user;
        if (Rooms.GetPlayer(actor)?.Properties[MultiplayerProps.VoiceId] is string { Length: > 0 } device)
            _devices[actor] = device;
    }

    /// <summary>A server that forgot the numbers gives new ones. Who counted as two would have two equal parts of the pay.</summary>
    private int NumberIn(OrderState order, int actor)
    {
        NoteContributor(actor);
        var known = order.contribActors.FindIndex(one =>
            one == actor || (_devices.TryGetValue(one, out var device) && device == _devices.GetValueOrDefault(actor))
        );
        return known < 0 ? actor : order.contribActors[known];
    }

    private void LeaveWord(OrderState order)
    {
        var word = Convert.ToBase64String(TypedValue.Encode(order.ToRoomValue()));
        var contributors = order.contribActors.Select(_contributors.GetValueOrDefault).OfType<string>();
        foreach (var member in contributors.Union(CompanionsIn(order.instanceId)))
            if (member != Account.UserId)
                Database.Set(
                    RecordOf(Account.UserId, member, order.instanceId),
                    new JsonObject { ["by"] = Account.UserId, ["word"] = word }
                );
    }

    /// <summary>Of those who are here now anybody may have joined the party after this player had gone.</summary>
    private IEnumerable<string> NewcomersTo(string instanceId) =>
        GivenTo(instanceId)?.room == Rooms.CurrentRoom?.Name
            ? Rooms.Others.Select(static player => Settlements.UserOf(player.ActorNumber)).Where(static user => user.Length > 0)
            : [];

    private void FindMissedOrders()
    {
        foreach (var instanceId in OwnContributions.All.Select(static own => own.InstanceId).Distinct())
        foreach (var witness in CompanionsIn(instanceId).Union(NewcomersTo(instanceId)))
            Database
                .Read(RecordOf(witness, Account.UserId, instanceId))
                .Then(found => GrantMissed(instanceId, Decode(found["word"].Value as string ?? "")), refused: null);
    }

    private static object? Decode(string word)
    {
        var bytes = new byte[word.Length];
        return Convert.TryFromBase64String(word, bytes, out _) ? TypedValue.Decode(bytes) : null;
    }

    /// <param name="value">As the room shows it.</param>
    private void GrantMissed(string instanceId, object? value)
    {
        if (IsDestroyed || OrderState.Parse(value, PartyIn(instanceId)) is not { completed: true } order || order.instanceId != instanceId)
            return;
        _lastCompleted = order;
        TakeBackUncounted(order);
        Grant(order);
    }
}
