using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>How light the sides of a model are, in the finest level of detail. The others have fewer corners, mostly dark ones, and would look darker.</summary>
internal sealed class FaceLights
{
    private readonly Dictionary<(Finish? Finish, int Side), Sum> _sums = [];

    /// <summary>Counts a triangle. What sees little of the sky is itself hardly seen, and counts as little.</summary>
    public void Add(Finish finish, Vector3 normal, float area, float light)
    {
        var side = SideOf(normal);
        Add((finish, side), area, light);
        Add((null, side), area, light);
    }

    /// <summary>How much light a coarser level lacks there. What is hardly there in this one says nothing of it; then all of that side does.</summary>
    public float Above(FaceLights coarser, Finish finish, Vector3 normal)
    {
        var side = SideOf(normal);
        return Above(coarser, (finish, side)) ?? Above(coarser, (null, side)) ?? 0;
    }

    private float? Above(FaceLights coarser, (Finish?, int) key)
    {
        var (own, other) = (_sums.GetValueOrDefault(key), coarser._sums.GetValueOrDefault(key));
        return own.Weight > other.Weight / 2 ? own.Mean - other.Mean : null;
    }

    private void Add((Finish?, int) key, float area, float light)
    {
        ref var sum = ref CollectionsMarshal.GetValueRefOrAddDefault(_sums, key, out _);
        sum = new(sum.Light + (area * light * light), sum.Weight + (area * light));
    }

    /// <summary>Of a cube.</summary>
    private static int SideOf(Vector3 normal)
    {
        var size = Vector3.Abs(normal);
        if (size.Y >= MathF.Max(size.X, size.Z))
            return normal.Y > 0 ? 0 : 1;
        return size.X > size.Z ? (normal.X > 0 ? 2 : 3) : (normal.Z > 0 ? 4 : 5);
    }

    private readonly record struct Sum(float Light, float Weight)
    {
        public float Mean => Weight > 0 ? Light / Weight : 0;
    }
}
