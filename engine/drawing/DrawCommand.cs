/*
 * Gathers the copies of one mesh, material and value set for a view. DrawList fills it through
 * Add, sorts it if see-through, sets First to its place in the packed buffer and copies Instances
 * there. Clear resets the count but keeps the arrays for the next view.
 */
namespace Quarnby.Engine;

/// <summary>A mesh, a material and the copies to draw.</summary>
internal sealed class DrawCommand(Mesh mesh, Material material, ValueSet? values)
{
    private Instance[] _instances = new Instance[4];
    /// <summary>
    /// Runs parallel to _instances, but stays empty for solid materials, which are never sorted by
    /// copy.
    /// </summary>
    private float[] _distances = material.IsSeeThrough ? new float[4] : [];

    public Mesh Mesh { get; } = mesh;
    public Material Material { get; } = material;
    public ValueSet? Values { get; } = values;
    public int Count { get; private set; }
    public int First { get; set; }
    public float Nearest { get; private set; } = float.MaxValue;
    /// <summary>
    /// Keeps CommandFor from listing the command twice while it has no copies yet.
    /// </summary>
    public bool IsListed { get; set; }
    public int LastView { get; set; }
    public ReadOnlySpan<Instance> Instances => _instances.AsSpan(0, Count);

    public void Add(in Instance instance, float distance)
    {
        Grow(1);
        // Negated, because the sort is ascending: distances 5 and 20 become -5 and -20, so the
        // farther copy comes first.
        if (Material.IsSeeThrough)
            _distances[Count] = -distance;
        _instances[Count++] = instance;
        Nearest = Math.Min(Nearest, distance);
    }

    public void Add(ReadOnlySpan<Instance> instances, float distance)
    {
        Grow(instances.Length);
        instances.CopyTo(_instances.AsSpan(Count));
        if (Material.IsSeeThrough)
            _distances.AsSpan(Count, instances.Length).Fill(-distance);
        Count += instances.Length;
        Nearest = Math.Min(Nearest, distance);
    }

    /// <summary>
    /// Only for see-through materials; with an empty _distances the slice throws once Count is
    /// above 0.
    /// </summary>
    public void SortFarToNear() => _distances.AsSpan(0, Count).Sort(_instances.AsSpan(0, Count));

    public void Clear()
    {
        Count = 0;
        Nearest = float.MaxValue;
        IsListed = false;
    }

    private void Grow(int by)
    {
        if (Count + by <= _instances.Length)
            return;
        // From 4 full places, one more copy gives 8 and ten more give 14.
        var size = Math.Max(Count + by, _instances.Length * 2);
        Array.Resize(ref _instances, size);
        if (Material.IsSeeThrough)
            Array.Resize(ref _distances, size);
    }
}
