/*
 * Pairs a key with an encoded value or none, and checks the arrays of such pairs that requests
 * carry.
 */
namespace Quarnby.Wire;

/// <param name="Value">A <see cref="TypedValue"/>. Null removes the property, or expects that it is absent.</param>
[MessagePackObject]
public readonly record struct Property([property: Key(0)] string Key, [property: Key(1)] byte[]? Value)
{
    public static Property Of(string key, object? value) => new(key, value is null ? null : TypedValue.Encode(value));

    internal static bool IsKey(string? key) => key is { Length: > 0 and <= Limits.PropertyKeyLength };

    /// <summary>
    /// A null array fails, since comparing its missing length gives false. Four values of 2048
    /// bytes fill the sum; one byte more fails.
    /// </summary>
    internal static bool AreWellFormed(Property[]? properties, int most) =>
        properties?.Length <= most
        && properties.All(one => IsKey(one.Key) && one.Value is null or { Length: <= Limits.ValueBytes })
        && properties.Sum(one => one.Value?.Length ?? 0) <= Limits.ChangeBytes;
}
