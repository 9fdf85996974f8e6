namespace Quarnby.Server;

/// <summary>Whoever runs the server reads and writes past the rules. Running servers notice a change within five seconds.</summary>
internal sealed class Operator(Storage storage)
{
    /// <summary>The JSON of a record, of something inside one, or of a whole list; null when nothing lies there.</summary>
    /// <exception cref="FormatException">Nothing can lie there.</exception>
    public Task<string?> Get(string path)
    {
        var place = Place.Of(path) ?? throw new FormatException($"{path} is neither a record nor a list of records.");
        return storage.Run(sql => place.Read(sql, int.MaxValue, now: null));
    }

    /// <summary>Replaces one record; <c>null</c> deletes it.</summary>
    /// <exception cref="FormatException">The path names no record, or the text is no JSON.</exception>
    public Task Set(string path, string json)
    {
        if (Place.Of(path) is not { IsRecord: true } place)
            throw new FormatException($"{path} is no whole record.");
        if (!Json.TryParse(json, out var value))
            throw new FormatException("The value is no JSON.");
        return storage.Run(sql => sql.WriteRecord(place.Path, value));
    }
}
