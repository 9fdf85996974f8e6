using System.Text.Json.Nodes;
using Quarnby.Wire;

namespace Quarnby;

// Who is out of the room when the order is completed finds it later in a record, which the leader's game leaves for everybody.
public sealed partial class PartyOrderManager
{
    /// <summary>Their user ids, for they may be gone by then.</summary>
    private readonly Dictionary<int, string> _contributors = [];

    /// <summary>The device of each, by which whoever comes back with another number is known.</summary>
    private readonly Dictionary<int, string> _devices = [];

    private static string RecordOf(string leader, string member, string instanceId) =>
        $"settlements/{leader}/{member}/{instanceId.Split(':')[^1]}000-{EvtDeliver}";

    private static IEnumerable<string> OwnRecordsOf(string instanceId) =>
        OwnContributions
            .All.Where(own => own.InstanceId == instanceId)
            .SelectMany(static own => own.Companions)
            .Distinct()
            .Select(companion => RecordOf(companion, Account.UserId, instanceId));

    private void NoteOwnContribution(string instanceId, int actor)
    {
        var companions = Party!
            .Members.Where(static member => !member.isSelf)
            .Select(static member => Settlements.UserOf(member.actorNumber));
        OwnContributions.Add(new(instanceId, actor, [.. companions.Where(static user => user.Length > 0)]));
    }

    private void NoteContributors(OrderState order) => order.contribActors.ForEach(NoteContributor);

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

    /// <summary>Before the room hears of it, for whoever is there deletes their record.</summary>
    private void LeaveForAbsent(OrderState order)
    {
        var word = Convert.ToBase64String(TypedValue.Encode(order.ToRoomValue()));
        foreach (var member in order.contribActors.Select(_contributors.GetValueOrDefault).OfType<string>().Distinct())
            if (member != Account.UserId)
                Database.Set(
                    RecordOf(Account.UserId, member, order.instanceId),
                    new JsonObject { ["by"] = Account.UserId, ["word"] = word }
                );
    }

    private void FindMissedOrders()
    {
        foreach (var instanceId in OwnContributions.All.Select(static own => own.InstanceId).Distinct())
        foreach (var record in OwnRecordsOf(instanceId))
            Database.Read(record).Then(found => GrantMissed(instanceId, found["word"].Value as string ?? ""), refused: null);
    }

    private void GrantMissed(string instanceId, string word)
    {
        var bytes = new byte[word.Length];
        if (
            !IsDestroyed
            && Convert.TryFromBase64String(word, bytes, out _)
            && OrderState.Parse(TypedValue.Decode(bytes), instanceId.Split(':')[0]) is { completed: true } order
            && order.instanceId == instanceId
        )
        {
            _lastCompleted = order;
            Grant(order);
        }
    }
}
