using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quarnby.Server;

/// <summary>What a value must look like: its type, its length, its fields.</summary>
internal sealed record Shape(Func<JsonNode?, bool> Fits, bool IsRequired = true)
{
    public static readonly Shape Integer = Between(int.MinValue, int.MaxValue);

    /// <summary>A time or a sum of money.</summary>
    public static readonly Shape Long = Between(long.MinValue, long.MaxValue);

    public static readonly Shape Boolean = new(static value => value?.GetValueKind() is JsonValueKind.True or JsonValueKind.False);
    public static readonly Shape True = new(static value => value?.GetValueKind() is JsonValueKind.True);

    /// <summary>A field that is 1 or absent.</summary>
    public static readonly Shape Flag = Between(1, 1).Optional;

    /// <summary>What a writer leaves to the server's clock.</summary>
    public static readonly Shape Now = new(ServerTime.IsPlaceholder);

    public Shape Optional => this with { IsRequired = false };

    public static Shape Between(long least, long most) =>
        new(value => value is JsonValue plain && plain.TryGetValue(out long number) && least <= number && number <= most);

    public static Shape Text(int longest, int shortest = 0) =>
        new(value => value is JsonValue plain && plain.TryGetValue(out string? text) && shortest <= text.Length && text.Length <= longest);

    /// <summary>An object with these fields and no other.</summary>
    public static Shape Fields(Dictionary<string, Shape> shapes) =>
        new(value =>
            value is JsonObject fields
            && fields.All(field => shapes.TryGetValue(field.Key, out var shape) && shape.Fits(field.Value))
            && shapes.All(shape => !shape.Value.IsRequired || fields.ContainsKey(shape.Key))
        );
}
