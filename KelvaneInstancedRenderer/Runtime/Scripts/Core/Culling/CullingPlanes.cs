namespace Quarnby;

/// <summary>Arithmetic of planes whose normals point inward.</summary>
public static class CullingPlanes
{
    private const float Tiny = 1e-6f;

    /// <summary>Touching counts as inside.</summary>
    public static bool PlaneTest(Vector4 plane, in Bounds box, float padding = 0)
    {
        var normal = plane.AsVector3();
        var corner = Vector3.ConditionalSelect(Vector3.LessThan(normal, Vector3.Zero), box.Min, box.Max);
        return Vector3.Dot(normal, corner) + plane.W + padding >= 0;
    }

    public static bool AabbInsidePlanes(ReadOnlySpan<Vector4> planes, in Bounds box, float padding = 0)
    {
        foreach (var plane in planes)
            if (!PlaneTest(plane, box, padding))
                return false;
        return true;
    }

    public static float DistanceSq(in Bounds box, Vector3 point) => Vector3.DistanceSquared(point, box.Nearest(point));

    public static float SignedPlaneDistance(Vector4 plane, Vector3 point) =>
        plane.AsVector3().Length() is > Tiny and var length ? Vector4.Dot(plane, new(point, 1)) / length : float.NegativeInfinity;

    /// <summary>
    /// The planes around all that can throw a shadow into the receivers' volume: those of the receivers that face the light and,
    /// for a frustum, those that lead from its outline to the light. Answers how many were written.
    /// </summary>
    /// <param name="light">A position and 1, or the way to a sun and 0.</param>
    public static int AroundCasters(ReadOnlySpan<Vector4> receivers, Vector4 light, Span<Vector4> planes)
    {
        var count = FacingLight(receivers, light, planes);
        if (receivers.Length != 6)
            return count;
        for (var j = 0; j < 6; j++)
        for (var k = j + 1; k < 6 && count < planes.Length; k++)
        {
            var (a, b) = (Vector4.Dot(receivers[j], light), Vector4.Dot(receivers[k], light));
            if ((j ^ k) == 1 || a < 0 == b < 0)
                continue;
            // The one blend of the two planes that the light lies in.
            var outline = (receivers[j] * MathF.Abs(b)) + (receivers[k] * MathF.Abs(a));
            if (outline.AsVector3().Length() is > Tiny and var length)
                planes[count++] = outline / length;
        }
        return count;
    }

    public static int FacingLight(ReadOnlySpan<Vector4> receivers, Vector4 light, Span<Vector4> planes)
    {
        var count = 0;
        foreach (var plane in receivers)
            if (Vector4.Dot(plane, light) >= 0 && count < planes.Length)
                planes[count++] = plane;
        return count;
    }

    /// <summary>How far a light with a position reaches, by the depth planes of its first map.</summary>
    public static bool TryGetPerspectiveLightRange(CullingContext cullingContext, out Vector3 lightPos, out float range)
    {
        (lightPos, range) = (default, 0);
        if (cullingContext.Splits.Count == 0)
            return false;
        lightPos = cullingContext.LightToWorld.Translation;
        var m = Matrix4x4.Transpose(cullingContext.Splits[0].Matrix);
        range = MathF.Max(
            SignedPlaneDistance(m.W - m.Z, lightPos),
            MathF.Max(SignedPlaneDistance(m.Z, lightPos), SignedPlaneDistance(m.Z + m.W, lightPos))
        );
        return range > 0 && float.IsFinite(range);
    }
}
