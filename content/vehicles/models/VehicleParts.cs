namespace Quarnby.Content;

/// <summary>Parts that many vehicles share.</summary>
internal static class VehicleParts
{
    public static readonly Finish Underside = Finish.Of("#232527", 0.05f);
    public static readonly Finish Lining = Finish.Of("#8C8677", 0.1f);
    private static readonly Finish Upholstery = Finish.Of("#8F5F40", 0.15f);
    public static readonly Finish Gap = Finish.Of("#1B1C1E", 0.05f).Flat;
    public static readonly Finish HeadGlass = new Finish(Color.Hex("#FFF4D6"), 0.9f, Glow: 1).Flat;
    public static readonly Finish TailGlass = new Finish(Color.Hex("#B3241C"), 0.8f, Glow: 1).Flat;
    public static readonly Finish AmberGlass = Finish.Of("#E8862A", 0.8f).Flat;
    public static readonly Finish ClearGlass = Finish.Of("#D9DDDD", 0.9f).Flat;

    /// <summary>The panes of a cabin. Beyond the finest level the body has dark windows of its own.</summary>
    public static Model Glass(string name, Panes panes, Vector3 at = default) =>
        ModelRecipe.Make(
            name,
            kit =>
            {
                using (kit.At(at))
                    kit.Glass(panes, Palette.Glass);
            },
            new() { Levels = 1 },
            vanishAt: 20
        );

    /// <summary>A body with room for people below its flat upper side.</summary>
    /// <param name="room">Its top lies in that side.</param>
    public static void OpenBody(this ModelKit kit, Hull hull, Finish paint, Bounds room)
    {
        var (a, b) = (room.Min, room.Max);
        kit.Body(hull, paint, Underside, new(a.X, b.Y, a.Z), new(a.X, b.Y, b.Z), b, new(b.X, b.Y, a.Z));
        if (kit.Level > 0)
            return;
        kit.Tub(room, Lining);
        // The openings for two wheels are one tunnel: this fills it between them.
        foreach (var (z, y, opening) in hull.Arches)
            kit.Plate(Underside, Facing.Side, 1, 0, Arch(z, y, opening * 0.98f));
    }

    /// <summary>Seats and dashboard, for whoever looks through the windows.</summary>
    /// <param name="front">Where the dashboard ends.</param>
    public static void Furnish(this ModelKit kit, Vector3 seat, Vector3 steeringWheel, float halfWidth, float front)
    {
        if (kit.Level > 0)
            return;
        foreach (var _ in kit.BothSides())
        {
            var x = -seat.X;
            kit.Box(new(x, seat.Y - 0.16f, seat.Z + 0.12f), new(0.52f, 0.16f, 0.52f), Upholstery, 0.04f);
            // A low back without a headrest: the driver is mostly seen from behind.
            using (kit.At(x, seat.Y - 0.1f, seat.Z - 0.16f, pitch: -10))
                kit.Box(new(0, 0.24f, 0), new(0.5f, 0.42f, 0.13f), Upholstery, 0.04f);
        }
        kit.Tapered(
            new(0, steeringWheel.Y - 0.2f, front - 0.15f),
            new(halfWidth * 2, 0.3f, 0.3f),
            new(1, 0.6f),
            Palette.Plastic,
            0.04f,
            new(0, -0.03f)
        );
        kit.Box(new(steeringWheel.X, steeringWheel.Y - 0.04f, front - 0.19f), new(0.38f, 0.1f, 0.14f), Palette.Plastic, 0.03f);
        kit.Cylinder(
            steeringWheel + new Vector3(0, -0.02f, 0.02f),
            new(steeringWheel.X, steeringWheel.Y - 0.18f, front - 0.15f),
            0.03f,
            Palette.Plastic,
            8,
            0
        );
    }

    /// <summary>A lamp in its frame, facing forward.</summary>
    public static void LampIn(this ModelKit kit, Vector3 centre, float width, float height, Finish frame, Finish glass)
    {
        kit.Box(centre, new(width + 0.05f, height + 0.05f, 0.08f), frame, 0.015f);
        kit.Box(centre + new Vector3(0, 0, 0.03f), new(width, height, 0.05f), glass, 0.012f);
    }

    /// <summary>Lips around the opening for a wheel on both sides of a hull.</summary>
    public static void ArchLips(this ModelKit kit, Hull hull, int arch, Finish finish, float radius = 0.035f, float lowest = 0.3f)
    {
        var (z, y, opening) = hull.Arches[arch];
        kit.ArchLips(finish, radius, z, y, opening, lowest, (atZ, atY) => hull.HalfWidth(atZ, atY));
    }

    /// <param name="halfWidth">Of the body at (z, y).</param>
    public static void ArchLips(
        this ModelKit kit,
        Finish finish,
        float radius,
        float z,
        float y,
        float opening,
        float lowest,
        Func<float, float, float> halfWidth
    )
    {
        Span<Vector3> path = stackalloc Vector3[kit.Segments(12, 5) + 1];
        var start = MathF.Asin(Math.Clamp((lowest - y) / opening, -0.9f, 0.9f));
        for (var i = 0; i < path.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(start + ((MathF.PI - (2 * start)) * i / (path.Length - 1)));
            var (atZ, atY) = (z + (cos * opening), y + (sin * opening));
            path[i] = new(halfWidth(atZ, atY) + 0.005f, atY, atZ);
        }
        for (var side = -1; side <= 1; side += 2)
        {
            kit.Tube(finish, radius, 6, path);
            for (var i = 0; i < path.Length; i++)
                path[i].X *= -1;
        }
    }

    /// <summary>A gap or ridge along points on the upper side of a body.</summary>
    public static void Line(this ModelKit kit, Finish finish, float width, params ReadOnlySpan<Vector3> points)
    {
        for (var i = 1; i < points.Length; i++)
            kit.Beam(points[i - 1], points[i], width, 0.014f, finish, 0);
    }

    public static void NumberPlate(this ModelKit kit, Vector3 centre, bool facesRear = false)
    {
        using var _ = kit.At(centre.X, centre.Y, centre.Z, yaw: facesRear ? 180 : 0);
        kit.Box(default, new(0.54f, 0.13f, 0.02f), Palette.Plastic.Flat, 0);
        kit.Panel(
            Palette.White,
            0.004f,
            new(-0.25f, -0.05f, 0.01f),
            new(0.25f, -0.05f, 0.01f),
            new(0.25f, 0.05f, 0.01f),
            new(-0.25f, 0.05f, 0.01f)
        );
        foreach (var i in kit.Row(6, new(0.07f, 0, 0)))
            kit.Panel(
                Palette.DarkSteel,
                0.002f,
                new(-0.2f, -0.03f, 0.014f),
                new(-0.155f, -0.03f, 0.014f),
                new(-0.155f, 0.03f, 0.014f),
                new(-0.2f, 0.03f, 0.014f)
            );
    }

    public static void Mirrors(this ModelKit kit, Vector3 right, Vector3 size, Finish housing)
    {
        foreach (var _ in kit.BothSides())
        {
            var middle = right + new Vector3(0.12f + (size.X / 2), 0.06f, 0);
            kit.Beam(right, middle, 0.03f, 0.04f, Palette.Plastic, 0);
            kit.Tapered(middle, size, new(0.92f, 0.85f), housing, 0.025f);
            using (kit.At(middle.X, middle.Y, middle.Z - (size.Z / 2), yaw: 180))
                kit.Panel(Palette.Glass, 0.004f, Rectangle(size.X * 0.8f, size.Y * 0.75f));
        }
    }

    public static void DoorHandle(this ModelKit kit, Hull hull, float z, float y, Finish? finish = null) =>
        kit.Box(hull.OnSide(z, y, 0.012f), new(0.03f, 0.035f, 0.16f), (finish ?? Palette.Plastic).Flat, 0.01f);

    /// <summary>The plate on which a trailer lies and turns, with its slot for the king pin.</summary>
    public static void FifthWheel(this ModelKit kit, Vector3 centre)
    {
        using var _ = kit.At(centre);
        kit.Plate(
            Palette.DarkSteel,
            Facing.Up,
            0.07f,
            0.015f,
            new(-0.36f, 0.42f),
            new(0.36f, 0.42f),
            new(0.5f, 0.2f),
            new(0.5f, -0.2f),
            new(0.3f, -0.5f),
            new(0.07f, -0.5f),
            new(0.05f, 0),
            new(-0.05f, 0),
            new(-0.07f, -0.5f),
            new(-0.3f, -0.5f),
            new(-0.5f, -0.2f),
            new(-0.5f, 0.2f)
        );
        foreach (var side in kit.BothSides())
            kit.Tapered(new(0.4f, -0.16f, 0), new(0.12f, 0.28f, 0.5f), new(1, 0.5f), Palette.Steel, 0.02f);
    }

    /// <summary>The same lamp on both sides.</summary>
    public static Lamp[] Pair(LightType type, Vector3 right, Vector2 size, bool facesRear = false) =>
        [new(type, right, size, facesRear), new(type, right with { X = -right.X }, size, facesRear)];

    public static Lamp[] Indicators(Vector3 right, Vector2 size, bool facesRear = false) =>
        [
            new(LightType.IndicatorRightLight, right, size, facesRear),
            new(LightType.IndicatorLeftLight, right with { X = -right.X }, size, facesRear),
        ];

    /// <summary>A box of the collider, in the middle of the vehicle.</summary>
    public static Bounds Solid(float width, float bottom, float top, float rear, float front) =>
        new(new(-width / 2, bottom, rear), new(width / 2, top, front));

    /// <summary>The walls of an open bed, so that cargo stays in it.</summary>
    public static Bounds[] Walls(float width, float floor, float top, float rear, float front, bool hasRear = true)
    {
        const float thickness = 0.1f;
        var x = width / 2;
        return
        [
            new(new(x - thickness, floor, rear), new(x, top, front)),
            new(new(-x, floor, rear), new(thickness - x, top, front)),
            .. (Bounds[])(hasRear ? [new(new(-x, floor, rear), new(x, top, rear + thickness))] : []),
        ];
    }

    /// <summary>Rows of barrels, the first row in front.</summary>
    public static IEnumerable<Vector3> Places(int columns, int rows, float between, Vector3 first, float step)
    {
        for (var row = 0; row < rows; row++)
        for (var column = 0; column < columns; column++)
            yield return first + new Vector3((column - ((columns - 1) / 2f)) * between, 0, -row * step);
    }

    /// <summary>The opening for a wheel in an outline (z, y) that goes on to the rear.</summary>
    public static Vector2[] Arch(float z, float y, float radius)
    {
        var arch = new Vector2[10];
        for (var i = 0; i < arch.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / (arch.Length - 1));
            arch[i] = new Vector2(z, y) + (new Vector2(cos, sin) * radius);
        }
        return arch;
    }

    /// <summary>Corners around the middle, facing forward.</summary>
    public static Vector3[] Rectangle(float width, float height) =>
        [new(-width / 2, -height / 2, 0), new(width / 2, -height / 2, 0), new(width / 2, height / 2, 0), new(-width / 2, height / 2, 0)];
}
