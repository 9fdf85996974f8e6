using System.Text;
using System.Text.Json.Nodes;

namespace Quarnby.Server;

/// <summary>What an update wants to do to one record.</summary>
internal sealed record Change(Update Update, Place Place, JsonNode? Before, JsonNode? After)
{
    public RecordPath Path => Place.Path;
    public bool Creates => Before is null && After is not null;
    public bool Deletes => After is null;

    /// <summary>In bytes; less than zero when it shrinks.</summary>
    public int Growth => SizeOf(After) - SizeOf(Before);

    /// <summary>The record lies under the writer's own id.</summary>
    public bool IsInOwnPlace => Path.Steps[1] == Update.User;

    /// <summary>A new record under a push key of this moment. With a key of the future it would be the newest till then.</summary>
    public bool IsPushed =>
        Creates
        && PushKey.TimeOf(Path.Key) - Update.Now.ToUnixTimeMilliseconds() is { } ahead
        && ahead >= -Limits.PushKeyTolerance.TotalMilliseconds
        && ahead <= Limits.PushKeyLead.TotalMilliseconds;

    /// <summary>Puts the name that the writer bears in the place of the one that he gives himself.</summary>
    public async Task Sign(string field)
    {
        if (After.Text(field) is { } wanted)
            After![field] = await Update.Sql.NameFor(Update.User, wanted, Update.Now);
    }

    public bool NamesWriterIn(string field) => After.Text(field) == Update.User;

    private static int SizeOf(JsonNode? value) => value is null ? 0 : Encoding.UTF8.GetByteCount(Json.Write(value));
}
