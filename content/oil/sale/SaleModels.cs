namespace Quarnby.Content;

/// <summary>The roof of the terminal, open at both ends.</summary>
internal static class SaleModels
{
    /// <summary>Half the distances between the posts.</summary>
    public static readonly Vector3 Post = new(4.6f, 0, 5);

    /// <summary>On both sides, between the posts; the pipe is this far the other way.</summary>
    public static readonly Vector3 Pump = new(Post.X, 0.2f, -2.4f),
        PumpSize = new(0.7f, 1.5f, 0.9f);

    public const float LampHeight = 5.05f,
        PipeHeight = 2.6f;

    public static readonly Sign Name = new("sign_crude_sale", new(-0.8f, 6.5f, 7.12f), 7.4f, 1.1f);

    public static readonly Model Roof = ModelRecipe.Make(
        "sale-roof",
        BuildRoof,
        new()
        {
            Reach = 2.5f,
            LongestEdge = 4,
            DropShare = 0.6f,
        }
    );

    private static void BuildRoof(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(Post.X, -0.1f, 0), new(1, 0.3f, 12.4f), Palette.Concrete, 0.05f);
            foreach (var z in (ReadOnlySpan<float>)[-Post.Z, 0, Post.Z])
            {
                kit.Block(new(Post.X, 0.2f, z), new(0.32f, 5, 0.32f), Palette.White, 0.03f);
                kit.Block(new(Post.X, 0.2f, z), new(0.4f, 1.1f, 0.4f), Palette.Yellow, 0.03f);
                kit.Beam(new(Post.X, 4.3f, z), new(3.4f, 5.15f, z), 0.14f, 0.14f, Palette.White);
            }
            Arm(kit);
            kit.Box(new(2, LampHeight + 0.06f, 0), new(0.34f, 0.08f, 7), Finish.Of("#FFEFC9", 0.6f) with { Glow = 1 }, 0.02f);
            kit.Box(new(5.46f, 5.55f, 0), new(0.12f, 0.72f, 14.1f), Palette.Orange, 0.02f);
        }
        kit.Box(new(0, 5.5f, 0), new(11, 0.6f, 14), Palette.White, 0.06f);
        foreach (var z in (ReadOnlySpan<float>)[-7.02f, 7.02f])
            kit.Box(new(0, 5.55f, z), new(11.04f, 0.72f, 0.1f), Palette.Orange, 0.02f);
        Lane(kit);
        Board(kit);
    }

    /// <summary>The pipe with a hose that empties tanks.</summary>
    private static void Arm(ModelKit kit)
    {
        kit.Tube(Palette.Red, 0.07f, 8, new(Post.X, 0.2f, 2.4f), new(Post.X, PipeHeight, 2.4f), new(Post.X - 0.9f, 2.9f, 2.4f));
        kit.Tube(
            Palette.Rubber,
            0.06f,
            8,
            new(Post.X - 0.9f, 2.9f, 2.4f),
            new(Post.X - 1.1f, 2.4f, 2.4f),
            new(Post.X - 0.85f, 1.3f, 2.4f),
            new(Post.X - 0.35f, 1, 2.4f)
        );
        kit.Cylinder(new(Post.X, 1.2f, 2.2f), new(Post.X, 1.2f, 2.3f), 0.16f, Palette.Yellow, 12, 0.02f);
        kit.Block(Pump, PumpSize, Palette.Teal, 0.04f);
        kit.Box(new(Post.X - 0.36f, 1.3f, -2.4f), new(0.02f, 0.4f, 0.6f), Palette.Glass, 0);
    }

    /// <summary>The painted frame in which trucks halt.</summary>
    private static void Lane(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Box(new(1.9f, 0.02f, 0), new(0.14f, 0.06f, 11), Palette.Yellow.Flat, 0);
        foreach (var z in (ReadOnlySpan<float>)[-5.5f, 5.5f])
            kit.Box(new(0, 0.02f, z), new(3.94f, 0.06f, 0.14f), Palette.Yellow.Flat, 0);
    }

    /// <summary>A board and a black drop on white, toward the road.</summary>
    private static void Board(ModelKit kit)
    {
        kit.Box(new(-0.5f, 6.45f, 6.98f), new(8.6f, 1.25f, 0.16f), Palette.DarkSteel, 0.03f);
        kit.Cylinder(new(4.1f, 6.3f, 6.95f), new(4.1f, 6.3f, 7.2f), 0.95f, Palette.White, 24, 0.03f);
        using (kit.At(4.1f, 6.3f, 7.2f))
            kit.Plate(Palette.DarkSteel.Flat, Facing.Front, 0.05f, 0.01f, Drop());
    }

    private static Vector2[] Drop()
    {
        var outline = new List<Vector2> { new(0, 0.68f) };
        for (var angle = 20; angle >= -200; angle -= 20)
        {
            var (sin, cos) = MathF.SinCos(angle * Maths.ToRadians);
            outline.Add(new(cos * 0.44f, (sin * 0.44f) - 0.2f));
        }
        return [.. outline];
    }
}
