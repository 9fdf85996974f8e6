namespace Quarnby;

/// <summary>Finds a place from which a vehicle is seen well, wherever it stands: before it, on the viewer's side, with nothing between.</summary>
public static class VehicleReveal
{
    /// <summary>Half the length of the vehicle that the offset is meant for.</summary>
    private const float UsualExtent = 2.65f;
    private const float NearestDistance = 2.5f,
        WallGap = 0.4f;

    private static readonly List<ModelRenderer> Renderers = new(32);
    private static readonly List<RayHit> Hits = new(16);

    /// <param name="offset">Aside, up and ahead of the vehicle's middle.</param>
    /// <param name="screenPoint">Where that middle is seen, from 0 to 1.</param>
    public static void FrameVehicle(VirtualCamera camera, Node vehicle, Node? viewer, Vector3 offset, Vector2 screenPoint)
    {
        var bounds = GetRendererBounds(vehicle);
        var seenFrom = viewer?.Position ?? bounds.Centre - (vehicle.Forward * 10);
        var position = FindPlace(bounds, vehicle, seenFrom, offset, viewer);
        camera.Follow = camera.LookAt = null;
        camera.Node.SetPlace(position, Aim(bounds.Centre - position, screenPoint, camera.FieldOfView));
        camera.IsPreviousStateValid = false;
    }

    private static Bounds GetRendererBounds(Node root)
    {
        var bounds = Bounds.None;
        if (root.GetInChildren<Veltra_CarController>() is not null)
            root.GetInChildren(Renderers);
        foreach (var renderer in Renderers)
            if (renderer.IsEnabled)
                bounds = bounds.With(renderer.WorldBounds);
        Renderers.Clear();
        return bounds.IsEmpty ? Bounds.Around(root.Position + Vector3.UnitY, new(2, 1.8f, 5)) : bounds;
    }

    /// <summary>The first free one of the four corners; else as far out as the freest lets it.</summary>
    private static Vector3 FindPlace(Bounds bounds, Node vehicle, Vector3 seenFrom, Vector3 offset, Node? viewer)
    {
        var centre = bounds.Centre;
        var level = vehicle.Forward with { Y = 0 };
        var ahead = level.LengthSquared() <= 0.0001f ? Vector3.UnitZ : Vector3.Normalize(level);
        var right = Vector3.Cross(Vector3.UnitY, ahead);
        var aside = right * Math.Abs(offset.X) * (Vector3.Dot(seenFrom - centre, right) >= 0 ? 1 : -1);
        var scale = Math.Clamp(Math.Max(bounds.Size.X, bounds.Size.Z) / 2 / UsualExtent, 0.75f, 2.5f);
        var (mostFree, freest) = (-1f, -ahead);
        for (var corner = 0; corner < 4; corner++)
        {
            var way =
                ((ahead * (corner < 2 ? offset.Z : -offset.Z)) + (corner % 2 == 0 ? aside : -aside) + new Vector3(0, offset.Y, 0)) * scale;
            var (direction, length) = (Maths.DirectionOf(way), way.Length());
            var free = length < 0.01f ? length : FreeDistance(centre, direction, length, vehicle, viewer);
            if (free >= length - 0.01f)
                return centre + way;
            if (free > mostFree)
                (mostFree, freest) = (free, direction);
        }
        return centre + (freest * Math.Max(mostFree - WallGap, NearestDistance));
    }

    private static float FreeDistance(Vector3 from, Vector3 direction, float distance, Node vehicle, Node? viewer)
    {
        Physics.RaycastAll(from, direction, Hits, distance);
        foreach (var hit in Hits)
            if (!IsPartOf(hit.Node, vehicle) && !IsPartOf(hit.Node, viewer))
                distance = Math.Min(distance, hit.Distance);
        Hits.Clear();
        return distance;
    }

    private static bool IsPartOf(Node part, Node? whole) => whole is not null && (part == whole || part.IsBelow(whole));

    private static Quaternion Aim(Vector3 way, Vector2 screenPoint, float fieldOfView)
    {
        var elevation = MathF.Atan2(way.Y, Math.Max(new Vector2(way.X, way.Z).Length(), 0.01f));
        var halfHeight = MathF.Tan(Math.Clamp(fieldOfView, 10, 120) / 2 * Maths.ToRadians);
        var offCentre = (2 * Vector2.Clamp(screenPoint, new(0.15f), new(0.85f))) - Vector2.One;
        var across = MathF.Atan(offCentre.X * Math.Max(Screen.Aspect, 0.5f) * halfHeight);
        var up = MathF.Atan(offCentre.Y * halfHeight);
        return Maths.FromAngles((up - elevation) * Maths.ToDegrees, Maths.HeadingOf(way) - (across * Maths.ToDegrees), 0);
    }
}
