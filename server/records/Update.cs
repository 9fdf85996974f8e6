using System.Text.Json.Nodes;

namespace Quarnby.Server;

/// <summary>
/// One attempt at a user's update, inside its transaction. Every change is judged against the database as it was, with the others in
/// view; only then is anything written.
/// </summary>
/// <param name="houses">Whether one more player of the user's address may take a flat, by whether he is a newcomer. Asking counts.</param>
/// <param name="stores">Likewise, whether it may make the disk so much fuller.</param>
internal sealed class Update(Sql sql, string user, string installation, DateTimeOffset now, Func<bool, bool> houses, Func<int, bool> stores)
{
    private readonly List<Change> _changes = [];

    public Sql Sql => sql;
    public string User => user;
    public string Installation => installation;
    public DateTimeOffset Now => now;
    public IReadOnlyList<Change> Changes => _changes;

    public Change? ChangeOf(RecordPath path) => _changes.Find(change => change.Path == path);

    public async Task<JsonNode?> Stored(RecordPath path) => Json.Parse(await sql.ReadRecord(path));

    public bool MayHouse(bool isNewcomer) => houses(isNewcomer);

    public async Task<bool> IsByGuest() => await sql.ReadUser(user) is { Name: null };

    /// <exception cref="RefusedException">One of the changes is not allowed.</exception>
    public async Task<IReadOnlyList<Change>> Apply(IEnumerable<(Place Place, JsonNode? Value)> writes)
    {
        // Copies, for a later attempt must find the values as they came.
        foreach (var (place, value) in writes)
            _changes.Add(new(this, place, await Stored(place.Path), value?.DeepClone()));
        foreach (var change in _changes)
            if (!await IsAllowed(change))
                throw RefusedException.Denied($"to write {change.Path}");
        if (!stores(_changes.Where(static change => change.Place.Rule.Grows).Sum(static change => change.Growth)))
            throw RefusedException.TooFast();
        foreach (var change in _changes)
            await Write(change);
        return _changes;
    }

    private async Task<bool> IsAllowed(Change change) =>
        change switch
        {
            // To anybody else, success would tell that nothing lies there.
            { Before: null, After: null } => change.Place.LetsRead(user),
            _ => await change.Place.Rule.MayWrite(change),
        };

    private async Task Write(Change change)
    {
        var rule = change.Place.Rule;
        if (rule.Amend is { } amend)
            await amend(change);
        if (change.After is JsonObject fields)
        {
            fields.Remove(rule.Proof ?? "");
            foreach (var (name, _) in fields.Where(static field => ServerTime.IsPlaceholder(field.Value)).ToList())
                fields[name] = now.ToUnixTimeMilliseconds();
        }
        await sql.WriteRecord(change.Path, change.After);
        if (change.Creates && rule.Kept is { } kept)
            await sql.DeleteAllButLast(
                change.Path.Parent,
                rule.LastKeyAt(now),
                kept,
                rule.KeptBy is { } field ? $"\"{field}\":\"{user}\"" : ""
            );
    }
}
