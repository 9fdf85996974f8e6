using System.Reflection;

namespace Quarnby.Content;

/// <summary>What the other folders bring to the scene "Game", found once in a process.</summary>
internal static class GameParts
{
    private static readonly Lazy<Parts> Found = new(Find);

    private sealed record Parts(
        List<Action<Scene>> Everywhere,
        Dictionary<string, Action<Node, Place>> Places,
        List<(ScreenLayer Layer, Func<Component> Make)> Screen
    );

    public static IEnumerable<Action<Scene>> Everywhere => Found.Value.Everywhere;
    public static IEnumerable<(ScreenLayer Layer, Func<Component> Make)> Screen => Found.Value.Screen;

    public static Action<Node, Place>? BuilderOf(Place place) =>
        Found.Value.Places.GetValueOrDefault(place.Id) ?? Found.Value.Places.GetValueOrDefault(place.Kind);

    private static Parts Find()
    {
        const BindingFlags any = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var parts = new Parts([], new(StringComparer.Ordinal), []);
        foreach (var method in typeof(GameParts).Assembly.GetTypes().SelectMany(static t => t.GetMethods(any)))
        {
            if (method.IsDefined(typeof(JoinsGameAttribute)))
                parts.Everywhere.Add(method.CreateDelegate<Action<Scene>>());
            if (method.GetCustomAttribute<JoinsScreenAttribute>() is { } joins)
                parts.Screen.Add((joins.Layer, method.CreateDelegate<Func<Component>>()));
            foreach (var builds in method.GetCustomAttributes<BuildsPlaceAttribute>())
                parts.Places.Add(builds.IdOrKind, method.CreateDelegate<Action<Node, Place>>());
        }
        return parts;
    }
}
