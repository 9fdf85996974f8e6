namespace Quarnby.Content;

/// <summary>A lot of the plan where something of the game stands. Its ground is level; its front looks along the heading.</summary>
public sealed record Place(string Id, string Name, string Kind, string District, Vector3 Position, float Heading, float Width, float Depth)
{
    /// <summary>The road that serves it.</summary>
    public string Road { get; init; } = "";

    /// <summary>Where a truck halts, in the driving direction of its lane.</summary>
    public Spot Stop { get; init; }

    /// <summary>Kind of its mark on the player's map; empty for none.</summary>
    public string MapMark { get; init; } = "";

    public Quaternion Rotation => Maths.Yaw(Heading);

    /// <summary>Metres from the lot's edge, 0 on the lot itself.</summary>
    public float DistanceTo(float x, float z)
    {
        var (right, ahead) = ToLocal(x, z);
        var across = MathF.Max(0, MathF.Abs(right) - (Width / 2));
        var along = MathF.Max(0, MathF.Abs(ahead) - (Depth / 2));
        return MathF.Sqrt((across * across) + (along * along));
    }

    /// <summary>Metres from a point to the lot, going along a level unit vector; null where that misses it.</summary>
    public float? DistanceAlong(Vector3 from, Vector3 way)
    {
        var (right, ahead) = ToLocal(from.X, from.Z);
        var local = Vector3.Transform(way, Quaternion.Conjugate(Rotation));
        var (enters, leaves) = (0f, float.MaxValue);
        foreach (var (at, speed, half) in (ReadOnlySpan<(float, float, float)>)[(right, local.X, Width / 2), (ahead, local.Z, Depth / 2)])
        {
            var (one, other) = ((-half - at) / speed, (half - at) / speed);
            (enters, leaves) = (MathF.Max(enters, MathF.Min(one, other)), MathF.Min(leaves, MathF.Max(one, other)));
        }
        return enters < leaves ? enters : null;
    }

    /// <summary>The way from the plot over the verge to the lay-by, as a rectangle in the plot's own axes; none where the two touch.</summary>
    public (float Left, float Right, float Rear, float Front)? Drive
    {
        get
        {
            const float fromStopToVerge = 1.75f;
            // A tractor with its trailer needs the whole front to swing in and out.
            var halfWidth = Kind is "trailers" or "warehouse" || Id == "slot_warehouse" ? Width / 2 : 6;
            var (stop, ahead) = ToLocal(Stop.Position.X, Stop.Position.Z);
            if (ahead - fromStopToVerge < (Depth / 2) + 0.5f)
                return null;
            var room = MathF.Max(0, (Width / 2) - halfWidth);
            var middle = Math.Clamp(stop, -room, room);
            return (middle - halfWidth, middle + halfWidth, Depth / 2, ahead - fromStopToVerge);
        }
    }

    /// <summary>Metres to the right and ahead of the lot's middle, seen along its heading.</summary>
    public (float Right, float Ahead) ToLocal(float x, float z)
    {
        var (sin, cos) = MathF.SinCos(Heading * Maths.ToRadians);
        var (dx, dz) = (x - Position.X, z - Position.Z);
        return ((dx * cos) - (dz * sin), (dx * sin) + (dz * cos));
    }
}
