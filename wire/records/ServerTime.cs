using System.Text.Json.Nodes;

namespace Quarnby.Wire;

/// <summary>Stands in a record's field for the moment at which the server writes it, in unix milliseconds.</summary>
public static class ServerTime
{
    // No key of a record can have a full stop.
    private const string Mark = ".now";

    public static JsonObject Placeholder => new() { [Mark] = true };

    public static bool IsPlaceholder(JsonNode? value) => value is JsonObject { Count: 1 } fields && fields.ContainsKey(Mark);
}
