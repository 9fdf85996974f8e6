using System.Text.Json.Nodes;

namespace Quarnby.Server;

/// <summary>The database as games see it: they read, update and listen, each as far as the <see cref="RuleTable"/> lets them.</summary>
internal sealed class RecordService(Storage storage, Watches watches, Throttle throttle, ServerClock clock) : IService
{
    public void AddRoutes(Routes routes)
    {
        routes.Answer<ReadValue, ValueRead>(Read);
        routes.Do<UpdateRecords>(Update);
        routes.Do<ListenToValue>(ListenToValue);
        routes.Do<ListenToChildren>(ListenToChildren);
        routes.Hear<StopListening>(StopListening);
    }

    public Task Release(Connection connection)
    {
        watches.StopAll(connection);
        return Task.CompletedTask;
    }

    private async Task<ValueRead> Read(Connection from, ReadValue request)
    {
        var place = Readable(from, request.Path);
        return new(await storage.Run(sql => place.Read(sql, place.Rule.Listed, clock.UtcNow)));
    }

    private async Task Update(Connection from, UpdateRecords request)
    {
        var user = from.UserId ?? throw RefusedException.Denied("to write before signing in");
        var writes = request
            .Values.Select(value => Writable(from, user, value.Key, value.Value))
            .Where(write => write.Place.IsRecord)
            .ToList();
        bool? houses = null,
            stores = null;
        var changes = await storage.Transact(sql => new Update(sql, user, from.InstallationId, clock.UtcNow, Houses, Stores).Apply(writes));
        // Before the answer: who hears "done" may rely on every listener having been told.
        await watches.Tell(changes.Select(change => change.Place.Topic));

        // Counted once, though the transaction may run several times.
        bool Houses(bool isNewcomer) =>
            houses ??=
                (!isNewcomer || throttle.TryTake(Limits.NewcomersFlats, from.Address)) && throttle.TryTake(Limits.Flats, from.Address);

        bool Stores(int growth) => stores ??= throttle.TryTake(Limits.StoredBytes, growth, from.Address);
    }

    private Task ListenToValue(Connection from, ListenToValue request) =>
        watches.Listen(from, request.Listener, new ValueWatch(Readable(from, request.Path), clock));

    private Task ListenToChildren(Connection from, ListenToChildren request) =>
        Readable(from, request.Path) is { IsList: true } list
            ? watches.Listen(from, request.Listener, new ChildrenWatch(list, Math.Min(request.Last, list.Rule.Listed), clock))
            : throw RefusedException.Denied("to list what is no list");

    private Task StopListening(Connection from, StopListening message)
    {
        watches.Stop(from, message.Listener);
        return Task.CompletedTask;
    }

    private Place Readable(Connection from, string path)
    {
        if (Place.Of(path) is not { } place || !place.LetsRead(from.UserId))
            throw RefusedException.Denied("to read there");
        CountTouch(from, place);
        if (place.Rule.PerRead is { } rate)
            throttle.Take(rate, from.Address);
        return place;
    }

    /// <summary>All that can be judged without the database.</summary>
    private (Place Place, JsonNode? Value) Writable(Connection from, string user, string path, string? json)
    {
        if (Place.Of(path) is not { } place || !(place.IsRecord || (place.IsProof && json is null)))
            throw RefusedException.Denied("to write there");
        if (!Json.TryParse(json, out var value) || (value is not null && !place.Rule.Shape.Fits(value)))
            throw RefusedException.Denied($"to write such a value to {place.Path}");
        CountTouch(from, place);
        if (value is not null && place.Rule.PerWrite is { } rate)
            throttle.Take(rate, user);
        return (place, value);
    }

    private void CountTouch(Connection from, Place place)
    {
        if (place.Rule.PerTouch is { } rate)
            throttle.Take(rate, from.InstallationId, from.Address);
    }
}
