namespace Quarnby.Engine;

/// <summary>All components in scenes by class, so that finding one in a large world doesn't walk it.</summary>
internal static class ComponentIndex
{
    private static readonly Dictionary<Type, List<Component>> ByClass = [];
    private static readonly Dictionary<Type, List<List<Component>>> ByAsked = [];

    public static void Add(Component component)
    {
        var type = component.Kind.Type;
        if (!ByClass.TryGetValue(type, out var all))
        {
            ByClass[type] = all = [];
            foreach (var (asked, lists) in ByAsked)
                if (asked.IsAssignableFrom(type))
                    lists.Add(all);
        }
        component.IndexPlace = all.Count;
        all.Add(component);
    }

    public static void Remove(Component component)
    {
        if (!ByClass.TryGetValue(component.Kind.Type, out var all))
            return;
        var place = component.IndexPlace;
        if (place < 0 || place >= all.Count || all[place] != component)
            return;
        var last = all[^1];
        all[place] = last;
        last.IndexPlace = place;
        all.RemoveAt(all.Count - 1);
        component.IndexPlace = -1;
    }

    /// <summary>One list for each class that is, extends or implements the asked type.</summary>
    public static List<List<Component>> Of(Type asked)
    {
        if (ByAsked.TryGetValue(asked, out var lists))
            return lists;
        ByAsked[asked] = lists = [];
        foreach (var (type, all) in ByClass)
            if (asked.IsAssignableFrom(type))
                lists.Add(all);
        return lists;
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        foreach (var all in ByClass.Values)
            all.Clear();
    }
}
