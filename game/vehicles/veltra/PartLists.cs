namespace Quarnby;

/// <summary>
/// Lists of a vehicle's parts that are looked up at each use. While nothing has changed the same list comes back, so that
/// it costs no memory and may be walked meanwhile.
/// </summary>
internal static class PartLists
{
    public static List<T> Refresh<T>(ref List<T> known, Node root) where T : Component
    {
        Found<T>.Parts.Clear();
        root.GetInChildren(Found<T>.Parts, evenInactive: true);
        return Refresh(ref known, Found<T>.Parts, static _ => true);
    }

    public static List<T> Refresh<T>(ref List<T> known, IReadOnlyList<T> all, Func<T, bool> fits) where T : Component
    {
        var (count, isSame) = (0, true);
        for (var i = 0; i < all.Count && isSame; i++)
            if (fits(all[i])) isSame = count < known.Count && known[count++] == all[i];
        return isSame && count == known.Count ? known : known = [.. all.Where(fits)];
    }

    private static class Found<T>
    {
        public static readonly List<T> Parts = [];
    }
}
