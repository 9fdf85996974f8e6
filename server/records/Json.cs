using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quarnby.Server;

/// <summary>Records as trees. An absent record is null, and so is every field of it.</summary>
internal static class Json
{
    // A name that stands twice could mean one thing to the rules and another to a reader.
    private static readonly JsonDocumentOptions Strict = new() { AllowDuplicateProperties = false, MaxDepth = 8 };
    private static readonly JsonSerializerOptions Unescaped = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static JsonNode? Parse(string? text) => text is null ? null : JsonNode.Parse(text, documentOptions: Strict);

    /// <summary>For a text from outside.</summary>
    public static bool TryParse(string? text, out JsonNode? value)
    {
        try
        {
            value = Parse(text);
            // Half a surrogate pair is noticed only when its text is used.
            _ = value?.ToJsonString();
            return true;
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException)
        {
            value = null;
            return false;
        }
    }

    public static string Write(JsonNode value) => value.ToJsonString(Unescaped);

    /// <summary>Children as one object; null for none.</summary>
    public static string? Join(IReadOnlyList<Child> children) =>
        children.Count == 0
            ? null
            : Write(new JsonObject(children.Select(static child => KeyValuePair.Create(child.Key, Parse(child.Json)))));

    extension(JsonNode? record)
    {
        public JsonNode? Field(string name) => (record as JsonObject)?[name];

        public string? Text(string field) => record.Field(field) is JsonValue value && value.TryGetValue(out string? text) ? text : null;

        public long? Number(string field) => record.Field(field) is JsonValue value && value.TryGetValue(out long number) ? number : null;
    }
}
