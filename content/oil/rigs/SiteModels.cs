namespace Quarnby.Content;

/// <summary>What else stands around a rig.</summary>
public static class SiteModels
{
    /// <summary>The foreman's hut, 6.2 × 2.6 m, its door toward +z.</summary>
    public static readonly Model Hut = ModelRecipe.Make("site-hut", BuildHut);

    /// <summary>Drill pipes of 6 m on their bearers, along x.</summary>
    public static readonly Model PipeStack = ModelRecipe.Make("pipe-stack", BuildPipeStack, new() { LongestEdge = 4 });

    /// <summary>3 m of fence along x, from its post at the origin; the next one's post ends it.</summary>
    public static readonly Model Fence = ModelRecipe.Make("site-fence", BuildFence, new() { DropShare = 0.5f });

    /// <summary>A street hydrant, 0.9 m high.</summary>
    public static readonly Model Hydrant = ModelRecipe.Make("hydrant", BuildHydrant, new() { Reach = 0.5f, DropShare = 0.6f });

    private static Finish Dark => Finish.Of("#15130F");

    private static void BuildHut(ModelKit kit)
    {
        const float length = 6.2f,
            depth = 2.5f,
            foot = 0.38f,
            height = 2.45f;
        var wall = Palette.Teal with { Gloss = 0.25f };
        foreach (var _ in kit.BothSides())
        foreach (var z in (ReadOnlySpan<float>)[-0.9f, 0.9f])
            kit.Block(new(2.5f, 0, z), new(0.5f, foot, 0.4f), Palette.Plinth, 0.03f);
        kit.Block(new(0, foot, 0), new(length, height, depth), wall, 0.05f);
        kit.Block(new(0, foot + height, 0), new(length + 0.3f, 0.14f, depth + 0.4f), Palette.White with { Gloss = 0.1f }, 0.04f);
        // From farther away the gaps between the ribs would break into dashes.
        if (kit.Level == 0)
            foreach (var z in (ReadOnlySpan<float>)[-depth / 2, depth / 2])
            foreach (var i in kit.Row(9, new(0.68f, 0, 0)))
                kit.Box(new(-2.72f, foot + (height / 2), z), new(0.4f, height - 0.2f, 0.05f), wall.Flat, 0);

        const float front = (depth / 2) + 0.03f;
        kit.Window(new(-1.5f, foot + 1.5f, front), 1.5f, 1, Palette.White, Palette.Glass, columns: 2, rows: 2);
        kit.Box(new(1.1f, foot + 1.06f, front), new(0.96f, 2.06f, 0.06f), Palette.White, 0.02f);
        kit.Box(new(1.44f, foot + 1.04f, front + 0.05f), new(0.05f, 0.16f, 0.06f), Palette.DarkSteel, 0.01f);
        kit.Block(new(1.1f, 0, front + 0.34f), new(1.5f, 0.2f, 0.6f), Palette.Steel, 0.03f);
        kit.Box(new(1.1f, foot + 2.3f, front + 0.06f), new(0.3f, 0.1f, 0.12f), new Finish(Color.Hex("#FFE2A8"), 0.6f, Glow: 1).Flat, 0.02f);
        kit.Box(new(2.5f, foot + 1.8f, front + 0.14f), new(0.8f, 0.55f, 0.32f), Palette.White, 0.04f);
        using (kit.At(2.5f, foot + 1.8f, front + 0.305f, pitch: 90))
            kit.Cylinder(default, new(0, 0.01f, 0), 0.2f, Palette.DarkSteel.Flat, 14, 0);
        using (kit.At(-(length / 2) - 0.03f, foot + 1.5f, 0, yaw: -90))
            kit.Window(default, 1, 0.8f, Palette.White, Palette.Glass);
    }

    private static void BuildPipeStack(ModelKit kit)
    {
        const float radius = 0.17f;
        Finish[] rust = [Finish.Of("#A2573A", 0.2f), Finish.Of("#8D4B34", 0.2f), Finish.Of("#B0664A", 0.2f)];
        foreach (var x in (ReadOnlySpan<float>)[-2, 0, 2])
        {
            kit.Block(new(x, 0, 0), new(0.18f, 0.16f, 2.3f), Palette.Wood, 0.02f);
            foreach (var z in (ReadOnlySpan<float>)[-1.1f, 1.1f])
                kit.Block(new(x, 0.1f, z), new(0.1f, 0.85f, 0.08f), Palette.DarkSteel, 0.01f);
        }
        for (var layer = 0; layer < 3; layer++)
        {
            for (var i = 0; i < 6 - layer; i++)
            {
                var at = new Vector3(
                    ((i * 7) + (layer * 3)) % 5 * 0.04f,
                    0.16f + radius + (layer * radius * 1.74f),
                    (i - ((5 - layer) / 2f)) * radius * 2.02f
                );
                Pipe(kit, at, radius, rust[(i + layer) % 3]);
            }
        }
    }

    private static void Pipe(ModelKit kit, Vector3 middle, float radius, Finish finish)
    {
        using var _ = kit.At(middle.X - 3, middle.Y, middle.Z, roll: -90);
        kit.Lathe(
            finish,
            10,
            (radius * 0.8f, 0.03f),
            (radius * 0.8f, 0),
            (radius, 0),
            (radius, 6),
            (radius * 0.8f, 6),
            (radius * 0.8f, 5.97f)
        );
        if (kit.Level > 1)
            return;
        kit.Lathe(Dark, 10, (0, 0.03f), (radius * 0.81f, 0.03f));
        kit.Lathe(Dark, 10, (radius * 0.81f, 5.97f), (0, 5.97f));
    }

    private static void BuildFence(ModelKit kit)
    {
        kit.Block(default, new(0.07f, 1.15f, 0.07f), Palette.DarkSteel, 0.01f);
        foreach (var y in (ReadOnlySpan<float>)[0.4f, 0.72f, 1.06f])
            kit.Box(new(1.5f, y, 0.05f), new(3, 0.07f, 0.035f), Palette.Yellow, 0.01f);
    }

    private static void BuildHydrant(ModelKit kit)
    {
        kit.Lathe(
            Palette.Red,
            14,
            (0, 0),
            (0.17f, 0),
            (0.17f, 0.05f),
            (0.11f, 0.06f),
            (0.11f, 0.6f),
            (0.15f, 0.61f),
            (0.15f, 0.66f),
            (0.12f, 0.74f),
            (0.06f, 0.8f),
            (0, 0.81f)
        );
        kit.Cylinder(new(0, 0.8f, 0), new(0, 0.88f, 0), 0.035f, Palette.Red, 6, 0.005f);
        foreach (var _ in kit.BothSides())
        {
            kit.Cylinder(new(0.08f, 0.46f, 0), new(0.19f, 0.46f, 0), 0.055f, Palette.Red, 10, 0);
            kit.Cylinder(new(0.18f, 0.46f, 0), new(0.215f, 0.46f, 0), 0.068f, Palette.Steel, 8, 0.008f);
        }
        kit.Cylinder(new(0, 0.42f, 0.08f), new(0, 0.42f, 0.2f), 0.075f, Palette.Red, 10, 0);
        kit.Cylinder(new(0, 0.42f, 0.19f), new(0, 0.42f, 0.225f), 0.09f, Palette.Steel, 8, 0.008f);
    }
}
