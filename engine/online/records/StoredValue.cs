using System.Text.Json;

namespace Quarnby.Engine;

/// <summary>What lay at a path of the <see cref="Database"/> when it was read.</summary>
/// <param name="json">Null where nothing lies.</param>
public sealed class StoredValue(string key, string? json)
{
    private JsonElement? _parsed;

    /// <summary>The last step of its path.</summary>
    public string Key => key;

    /// <summary>For <see cref="RecordJson.Read{T}"/>.</summary>
    public string? Json => json;
    public bool Exists => json is not null;
    public bool HasChildren => Parsed.ValueKind == JsonValueKind.Object;

    /// <summary>A bool, a long, a double or a string; null for anything else.</summary>
    public object? Value =>
        Parsed.ValueKind switch
        {
            JsonValueKind.True or JsonValueKind.False => Parsed.GetBoolean(),
            JsonValueKind.Number when Parsed.TryGetInt64(out var whole) => whole,
            JsonValueKind.Number => Parsed.GetDouble(),
            JsonValueKind.String => Parsed.GetString(),
            _ => null,
        };

    public IEnumerable<StoredValue> Children =>
        HasChildren ? Parsed.EnumerateObject().Select(static child => Of(child.Name, child.Value)) : [];

    private JsonElement Parsed => _parsed ??= json is null ? default : JsonElement.Parse(json);

    /// <summary>A child that may not exist.</summary>
    public StoredValue this[string name] => HasChildren && Parsed.TryGetProperty(name, out var child) ? Of(name, child) : new(name, null);

    internal static StoredValue At(string path, string? json) => new(path[(path.LastIndexOf('/') + 1)..], json);

    private static StoredValue Of(string key, JsonElement value) =>
        new(key, value.ValueKind == JsonValueKind.Null ? null : value.GetRawText());
}
