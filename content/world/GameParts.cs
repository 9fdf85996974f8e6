using System.Reflection;

namespace Quarnby.Content;

/// <summary>What the other folders bring to the scene "Game", found once in a process.</summary>
internal static class GameParts
{
    private static readonly Type[] Marks =
    [
        typeof(JoinsGameAttribute),
        typeof(JoinsScreenAttribute),
        typeof(JoinsStripAttribute),
        typeof(JoinsButtonRowAttribute),
        typeof(BuildsPlaceAttribute),
        typeof(DressesPlaceAttribute),
        typeof(PeoplesPlaceAttribute),
    ];

    private static readonly Lazy<Parts> Found = new(Find);

    private sealed record Parts(
        List<Action<Scene>> Everywhere,
        Dictionary<string, Action<Node, Place>> Places,
        List<(string IdOrKind, Action<Plot> Dress)> Dressers,
        List<(string IdOrKind, Func<Place, Haunt[]> Make)> People,
        List<(ScreenLayer Layer, Func<Component> Make)> Screen,
        List<(StripPlace Place, Func<StripEntry> Make)> Strip,
        List<(int Order, Func<Component> Make)> ButtonRow
    );

    public static IEnumerable<Action<Scene>> Everywhere => Found.Value.Everywhere;
    public static IEnumerable<(ScreenLayer Layer, Func<Component> Make)> Screen => Found.Value.Screen;
    public static IEnumerable<(StripPlace Place, Func<StripEntry> Make)> Strip => Found.Value.Strip;
    public static IEnumerable<Func<Component>> ButtonRow => Found.Value.ButtonRow.OrderBy(static b => b.Order).Select(static b => b.Make);

    public static Action<Node, Place>? BuilderOf(Place place) =>
        Found.Value.Places.GetValueOrDefault(place.Id) ?? Found.Value.Places.GetValueOrDefault(place.Kind);

    public static IEnumerable<Action<Plot>> DressersOf(Place place) => For(place, Found.Value.Dressers);

    public static IEnumerable<Haunt> PeopleOf(Place place) => For(place, Found.Value.People).SelectMany(make => make(place));

    private static IEnumerable<T> For<T>(Place place, List<(string IdOrKind, T Part)> parts) =>
        parts.Where(p => p.IdOrKind == place.Id || p.IdOrKind == place.Kind).Select(static p => p.Part);

    private static Parts Find()
    {
        var parts = new Parts([], new(StringComparer.Ordinal), [], [], [], [], []);
        foreach (var method in MarkedMethods.In(typeof(GameParts).Assembly, Marks))
        {
            if (method.IsDefined(typeof(JoinsGameAttribute)))
                parts.Everywhere.Add(method.CreateDelegate<Action<Scene>>());
            if (method.GetCustomAttribute<JoinsScreenAttribute>() is { } joins)
                parts.Screen.Add((joins.Layer, method.CreateDelegate<Func<Component>>()));
            if (method.GetCustomAttribute<JoinsStripAttribute>() is { } strip)
                parts.Strip.Add((strip.Place, method.CreateDelegate<Func<StripEntry>>()));
            if (method.GetCustomAttribute<JoinsButtonRowAttribute>() is { } button)
                parts.ButtonRow.Add((button.Order, method.CreateDelegate<Func<Component>>()));
            foreach (var builds in method.GetCustomAttributes<BuildsPlaceAttribute>())
                parts.Places.Add(Known(builds.IdOrKind), method.CreateDelegate<Action<Node, Place>>());
            foreach (var dresses in method.GetCustomAttributes<DressesPlaceAttribute>())
                parts.Dressers.Add((Known(dresses.IdOrKind), method.CreateDelegate<Action<Plot>>()));
            foreach (var peoples in method.GetCustomAttributes<PeoplesPlaceAttribute>())
                parts.People.Add((Known(peoples.IdOrKind), method.CreateDelegate<Func<Place, Haunt[]>>()));
        }
        return parts;
    }

    private static string Known(string idOrKind) =>
        WorldMap.Plan.Places.Any(p => p.Id == idOrKind || p.Kind == idOrKind)
            ? idOrKind
            : throw new InvalidOperationException($"The map has no place with the id or kind \"{idOrKind}\".");
}
