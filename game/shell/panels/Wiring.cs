/*
 * Reads a component's public instance fields by reflection and throws one error naming every
 * required one that is null. MissingIn walks an object's fields and MissingAt judges each value,
 * calling MissingIn again for authored records.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Quarnby;

/// <summary>Finds what a layout forgot: public fields that may not be null, but are. Also in lists and [Authored] records.</summary>
public static class Wiring
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Required = new();

    public static void Check(Component component)
    {
        if (string.Join(", ", MissingIn(component)) is { Length: > 0 } missing)
            throw new InvalidOperationException($"The layout of {component} leaves out: {missing}.");
    }

    public static IEnumerable<string> MissingIn(object owner) =>
        Required.GetOrAdd(owner.GetType(), FindRequired).SelectMany(field => MissingAt(field.Name, field.GetValue(owner)));

    /// <summary>
    /// A null item is reported whatever the list's element type allows; an empty list passes. A
    /// null icon in the second record of entries gives entries[1].icon.
    /// </summary>
    private static IEnumerable<string> MissingAt(string path, object? value) =>
        value switch
        {
            null => [path],
            IList list => list.Cast<object?>().SelectMany((item, i) => MissingAt($"{path}[{i}]", item)),
            _ when value.GetType().IsDefined(typeof(AuthoredAttribute)) => MissingIn(value).Select(name => $"{path}.{name}"),
            _ => [],
        };

    private static FieldInfo[] FindRequired(Type type)
    {
        // Made anew for each call: it is not thread-safe, and the dictionary may run this factory
        // on several threads at once.
        var nullability = new NullabilityInfoContext();
        return
        [
            .. type.GetFields(BindingFlags.Instance | BindingFlags.Public)
                .Where(field => !field.FieldType.IsValueType && nullability.Create(field).ReadState == NullabilityState.NotNull),
        ];
    }
}
