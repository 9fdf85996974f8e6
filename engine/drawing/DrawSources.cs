/*
 * Holds the sources in a list to walk and their indices in a dictionary, so joining and leaving
 * need no search. Both must change together. AddTo runs on each source for a view, and one that
 * throws is logged and dropped.
 */
namespace Quarnby.Engine;

/// <summary>Everything that can be seen now. Components join while they are active.</summary>
public static class DrawSources
{
    private static readonly List<IDrawSource> Sources = [];
    private static readonly Dictionary<IDrawSource, int> Places = new(ReferenceEqualityComparer.Instance);

    public static void Add(IDrawSource source)
    {
        // A source that has already joined is ignored.
        if (Places.TryAdd(source, Sources.Count))
            Sources.Add(source);
    }

    internal static void Remove(IDrawSource source)
    {
        if (!Places.Remove(source, out var place))
            return;
        var last = Sources[^1];
        Sources.RemoveAt(Sources.Count - 1);
        if (last == source)
            return;
        // The last source fills the gap, so nothing shifts, but order isn't kept.
        Sources[place] = last;
        Places[last] = place;
    }

    internal static void AddAllTo(DrawList list, View view)
    {
        for (var i = 0; i < Sources.Count; i++)
        {
            var source = Sources[i];
            try
            {
                source.AddTo(list, view);
            }
            catch (Exception failure)
            {
                // It would fail in every frame from now on.
                Log.Exception(failure, source);
                Remove(source);
                // Another source may now stand at this index, so it is visited again.
                i--;
            }
        }
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Sources.Clear();
        Places.Clear();
    }
}
