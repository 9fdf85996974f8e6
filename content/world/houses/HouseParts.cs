namespace Quarnby.Content;

/// <summary>What houses are put together from. Fronts look along +z.</summary>
internal static class HouseParts
{
    public static readonly Finish Terracotta = Finish.Of("#A9533C"),
        Brown = Finish.Of("#8A4B38"),
        Slate = Finish.Of("#5E6E70");

    /// <summary>How far walls and steps go into the ground, which is never quite level.</summary>
    public const float Footing = 2.4f;

    public static readonly Finish Frame = Palette.White with { Gloss = 0.15f };
    private static readonly Finish DoorLamp = (Palette.Lit with { Gloss = 0.6f }).Flat;

    /// <summary>From afar a house is walls, roof and windows: a town has hundreds.</summary>
    public static bool IsFar(ModelKit kit) => kit.Level > 2;

    /// <summary>Walls of this colour, unless the house has a paint of its own.</summary>
    public static Finish Wall(string hex) => Finish.Of(hex) with { Paint = 1 };

    /// <summary>A darker shade of the paint that the thing is given, which it must be.</summary>
    public static Finish Shade(float brightness) => new(Color.Black, Paint: brightness);

    /// <summary>Glass of a room where somebody may be at home in the evening.</summary>
    public static Finish Room(int number) =>
        Palette.Glass with
        {
            Glow = (number * 7 % 5) switch
            {
                0 or 3 => 0.85f,
                1 => 0.4f,
                _ => 0,
            },
        };

    public static void Walls(ModelKit kit, Vector3 foot, Vector3 size, Finish wall)
    {
        if (IsFar(kit))
        {
            kit.Block(foot with { Y = -Footing }, size with { Y = size.Y + Footing }, wall, 0);
            return;
        }
        kit.Block(foot with { Y = -Footing }, new(size.X + 0.14f, Footing + 0.4f, size.Z + 0.14f), Palette.Plinth, 0.04f);
        kit.Block(foot, size, wall, 0.05f);
    }

    /// <summary>Its ridge runs along x; the gables close the walls below.</summary>
    public static void GabledRoof(ModelKit kit, Vector3 eaves, float length, float depth, float rise, Finish tiles, Finish wall)
    {
        const float over = 0.5f,
            thick = 0.16f;
        using var _ = kit.At(eaves);
        var (half, drop) = (depth / 2, over * rise / (depth / 2));
        kit.Plate(wall, Facing.Side, length - 0.04f, 0, new(-half, -0.05f), new(0, rise), new(half, -0.05f));
        foreach (var side in kit.Round(2))
        {
            Vector3 low = new(0, -drop, half + over),
                high = new(0, rise, 0);
            if (IsFar(kit))
            {
                Vector3 end = new((length / 2) + over, 0, 0);
                kit.Panel(tiles, thick, low - end, low + end, high + end, high - end);
                continue;
            }
            kit.Beam(low, high, length + (2 * over), thick, tiles, 0.04f);
            if (kit.Level > 1)
                continue;
            using (kit.At((low + high) / 2, Maths.LookRotation(high - low)))
            {
                var run = Vector3.Distance(low, high);
                var step = depth > 12 ? 1.3f : 0.42f;
                for (var row = step; row < run - 0.1f; row += step)
                    Seam(kit, (length / 2) + over - 0.03f, thick / 2, row - (run / 2), tiles.Darker(0.84f));
                foreach (var end in kit.BothSides())
                    kit.Box(new((length / 2) + over + 0.02f, -0.03f, 0), new(0.06f, 0.26f, run), Frame, 0.01f);
            }
        }
        if (!IsFar(kit))
            kit.Box(new(0, rise + 0.09f, 0), new(length + (2 * over) + 0.06f, 0.12f, 0.34f), tiles.Darker(0.8f), 0.04f);
    }

    /// <summary>Where one row of tiles lies on the next.</summary>
    private static void Seam(ModelKit kit, float end, float top, float z, Finish finish) =>
        kit.Panel(finish, 0.03f, new(-end, top, z), new(-end, top, z + 0.08f), new(end, top, z + 0.08f), new(end, top, z));

    public static void Chimney(ModelKit kit, Vector3 foot, float height)
    {
        if (IsFar(kit))
            return;
        kit.Block(foot, new(0.62f, height, 0.62f), Finish.Of("#9A5B45"), 0.03f);
        kit.Block(foot with { Y = foot.Y + height }, new(0.78f, 0.12f, 0.78f), Palette.Plinth, 0.03f);
        kit.Cylinder(foot with { Y = foot.Y + height }, foot with { Y = foot.Y + height + 0.4f }, 0.15f, Terracotta, 8, 0);
    }

    /// <summary>A door in its frame with a step, and a lamp beside it; the point is the threshold on the wall.</summary>
    public static void Door(ModelKit kit, Vector3 threshold, Finish leaf)
    {
        if (IsFar(kit))
            return;
        using var _ = kit.At(threshold);
        kit.Box(new(0, 1.08f, 0.02f), new(1.2f, 2.24f, 0.08f), Frame.Flat, 0.02f);
        kit.Box(new(0, 1.04f, 0.05f), new(0.98f, 2.08f, 0.08f), leaf.Flat, 0.02f);
        foreach (var y in (ReadOnlySpan<float>)[0.55f, 1.5f])
            kit.Box(new(0, y, 0.095f), new(0.66f, 0.72f, 0.02f), leaf.Darker(0.85f).Flat, 0);
        kit.Box(new(0.38f, 1, 0.12f), new(0.05f, 0.14f, 0.06f), Palette.Chrome.Flat, 0);
        kit.Block(new(0, -Footing, 0.55f), new(1.7f, Footing + 0.02f, 1.1f), Palette.Concrete, 0.03f);
        kit.Box(new(0.88f, 1.95f, 0.1f), new(0.14f, 0.22f, 0.16f), DoorLamp, 0.02f);
    }

    /// <summary>What breaks up the long back of a hall: posts, high windows between them, a door and a rain pipe.</summary>
    /// <param name="foot">The middle of the wall, which faces forward.</param>
    public static void Rear(ModelKit kit, Vector3 foot, float width, float height, Finish posts)
    {
        if (IsFar(kit))
            return;
        using var _ = kit.At(foot);
        var fields = Math.Max(2, (int)MathF.Round(width / 4.8f));
        var field = width / fields;
        for (var i = 0; i <= fields; i++)
            kit.Block(new((i * field) - (width / 2), 0, 0.04f), new(0.34f, height, 0.14f), posts, 0);
        for (var i = 0; i < fields; i++)
        {
            var x = ((i + 0.5f) * field) - (width / 2);
            if (i == fields / 2)
                Door(kit, new(x, 0.1f, 0), Palette.DarkSteel);
            else
                Window(kit, new(x, height - 1.45f, 0), i + 2, 0.56f * field, 1.1f);
        }
        kit.Tube(Palette.Steel, 0.07f, 6, new((width / 2) - 0.5f, 0, 0.12f), new((width / 2) - 0.5f, height, 0.12f));
    }

    /// <summary>Seen from the street; the point is the middle of the glass on the wall.</summary>
    public static void Window(ModelKit kit, Vector3 centre, int room, float width = 1.25f, float height = 1.3f, Finish? shutters = null)
    {
        if (kit.Level == 0)
            kit.Window(centre, width, height, Frame, Room(room));
        else
        {
            if (kit.Level == 1)
                Pane(kit, Frame, centre, width + 0.16f, height + 0.16f, 0.02f);
            Pane(kit, Room(room), centre, width, height, 0.05f);
        }
        if (shutters is not { } wood || kit.Level > 1)
            return;
        foreach (var side in (ReadOnlySpan<float>)[-0.5f, 0.5f])
            Pane(kit, wood, centre + new Vector3(side * (width + 0.64f), 0, 0), 0.5f, height + 0.05f, 0.05f);
    }

    /// <summary>A flat panel on a wall that faces forward.</summary>
    public static void Pane(ModelKit kit, Finish finish, Vector3 centre, float width, float height, float thickness)
    {
        Vector3 right = new(width / 2, 0, 0),
            up = new(0, height / 2, 0);
        kit.Panel(finish, thickness, centre - right - up, centre + right - up, centre + right + up, centre - right + up);
    }
}
