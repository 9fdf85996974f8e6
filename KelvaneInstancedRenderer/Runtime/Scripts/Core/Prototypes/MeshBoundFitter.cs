/*
 * Measures a mesh's vertices from the centre of its box and stores the two radii on its
 * RegisteredMesh, which is then skipped by later fits. Fit goes through ReduceAndValidate and ends
 * in Publish or, when vertices and box disagree, in Unfittable; TrySetPrefit stores ready-made
 * radii instead. Both ways raise _newFits, which ConsumeNewFits reads and lowers.
 */
namespace Quarnby;

/// <summary>Finds a sphere and an upright cylinder that lie closer around a mesh than those around its box.</summary>
public sealed class MeshBoundFitter : IDisposable
{
    private bool _newFits,
        _loggedDecodeFailure;

    public void Fit(RegisteredMesh? reg)
    {
        if (reg is not { fitted: false })
            return;
        // Must be set before Publish, which takes the centre from here.
        reg.fitCentre = reg.mesh.Bounds.Centre;
        if (ReduceAndValidate(reg.mesh, reg.fitCentre, out var radius, out var cylRadius))
            Publish(reg, radius, cylRadius);
        else
            Unfittable(reg);
    }

    public bool TrySetPrefit(RegisteredMesh? reg, in PrefitCullBounds fit)
    {
        if (!ValidatePrefit(reg, fit))
            return false;
        ApplyPrefit(reg!, fit);
        return _newFits = true;
    }

    public static bool ValidatePrefit(RegisteredMesh? reg, in PrefitCullBounds fit) => reg is { fitted: false } && fit.IsValid;

    /// <summary>
    /// Leaves _newFits alone, being static; a fit that ConsumeNewFits is to report must go through
    /// TrySetPrefit or Publish.
    /// </summary>
    public static void ApplyPrefit(RegisteredMesh reg, in PrefitCullBounds fit)
    {
        (reg.fitCentre, reg.fitRadius, reg.fitCylRadius) = fit;
        reg.fitted = true;
    }

    public void Publish(RegisteredMesh reg, float radius, float cylRadius)
    {
        ApplyPrefit(reg, new(reg.fitCentre, radius, cylRadius));
        _newFits = true;
    }

    public void Unfittable(RegisteredMesh reg) => Publish(reg, float.PositiveInfinity, float.PositiveInfinity);

    /// <summary>Whether a mesh was fitted since the last call.</summary>
    public bool ConsumeNewFits()
    {
        var any = _newFits;
        _newFits = false;
        return any;
    }

    public void Dispose() => _newFits = false;

    /// <summary>The radii around a centre, and the box of the vertices. Coordinates that are no numbers are passed over.</summary>
    public static Bounds Reduce(ReadOnlySpan<Vertex> vertices, Vector3 centre, out float radius, out float cylRadius)
    {
        var (fitMin, fitMax) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        var (farthest, widest) = (0f, 0f);
        foreach (ref readonly var vertex in vertices)
        {
            fitMin = Vector3.MinNumber(fitMin, vertex.Position);
            fitMax = Vector3.MaxNumber(fitMax, vertex.Position);
            var offset = vertex.Position - centre;
            // An offset of (3, 4, 0) gives 9 across and 25 in all, so a cylinder radius of 3 and a
            // sphere radius of 5. The roots are taken once, after the loop.
            var across = (offset.X * offset.X) + (offset.Z * offset.Z);
            farthest = float.MaxNumber(farthest, across + (offset.Y * offset.Y));
            widest = float.MaxNumber(widest, across);
        }
        (radius, cylRadius) = (MathF.Sqrt(farthest), MathF.Sqrt(widest));
        return new(fitMin, fitMax);
    }

    /// <summary>False when the vertices don't fill the mesh's box: they were changed without the mesh being told.</summary>
    private bool ReduceAndValidate(Mesh mesh, Vector3 centre, out float radius, out float cylRadius)
    {
        var (box, fit) = (mesh.Bounds, Reduce(mesh.Vertices, centre, out radius, out cylRadius));
        if (mesh.Vertices.Length == 0)
            return false;
        // A thousandth of the box on each axis, so 0.002 for a size of 2, but at least 0.0001 so
        // that a flat axis still allows for rounding.
        var tolerance = Vector3.Max(box.Size * 0.001f, new(0.0001f));
        var (below, above) = (box.Min - fit.Min, fit.Max - box.Max);
        // Warns only of vertices outside the box, and once per fitter. Vertices that fall short of
        // it fail the return below without a word: a box of 0..10 with vertices in 0..9 is off by
        // 1, where 0.01 is allowed.
        if (!_loggedDecodeFailure && Vector3.GreaterThanAny(Vector3.Max(below, above), tolerance))
        {
            _loggedDecodeFailure = true;
            Log.Warning(
                $"KelvaneIR: vertex readback for '{mesh.Name}' does not match its bounds "
                    + $"({fit.Min}..{fit.Max} vs {box.Min}..{box.Max}). Falling back to AABB cull bounds."
            );
        }
        return Vector3.LessThanOrEqualAll(Vector3.Max(Vector3.Abs(below), Vector3.Abs(above)), tolerance);
    }
}
