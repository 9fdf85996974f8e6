using System.Reflection;

namespace Quarnby.Content;

/// <summary>What the other folders bring to the scene "Game", found once in a process.</summary>
internal static class GameParts
{
    private static readonly Lazy<(Action<Scene>[] Parts, Dictionary<string, Action<Node, Place>> Places)> Found = new(Find);

    public static IEnumerable<Action<Scene>> Everywhere => Found.Value.Parts;

    public static Action<Node, Place>? BuilderOf(Place place)
        => Found.Value.Places.GetValueOrDefault(place.Id) ?? Found.Value.Places.GetValueOrDefault(place.Kind);

    private static (Action<Scene>[], Dictionary<string, Action<Node, Place>>) Find()
    {
        const BindingFlags any = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var parts = new List<Action<Scene>>();
        var places = new Dictionary<string, Action<Node, Place>>(StringComparer.Ordinal);
        foreach (var method in typeof(GameParts).Assembly.GetTypes().SelectMany(static t => t.GetMethods(any)))
        {
            if (method.IsDefined(typeof(JoinsGameAttribute))) parts.Add(method.CreateDelegate<Action<Scene>>());
            foreach (var builds in method.GetCustomAttributes<BuildsPlaceAttribute>())
                places.Add(builds.IdOrKind, method.CreateDelegate<Action<Node, Place>>());
        }
        return ([.. parts], places);
    }
}
