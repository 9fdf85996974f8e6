namespace Quarnby.Content;

/// <summary>Roofs for goods and vehicles.</summary>
internal static class StorageModels
{
    public const float BayWidth = 4.5f,
        BayDepth = 12;
    private static readonly Baking Wide = new()
    {
        Reach = 3,
        LongestEdge = 5,
        SwitchAt = [28, 70, 190],
        DropShare = 0.8f,
    };
    private static readonly Finish Sheet = Finish.Of("#A9BDB8", 0.2f);

    /// <summary>72 × 20 m, with gates along its front.</summary>
    public static readonly Prop Warehouse = new(ModelRecipe.Make("warehouse", BuildWarehouse, Wide), Prop.Upright(72, 9, 20))
    {
        Layer = "Buildings",
        Opaque = Prop.Inside(72, 8, 20),
    };

    /// <summary>One place of the garage, open in front: several in a row make it.</summary>
    public static readonly Prop GarageBay = new(ModelRecipe.Make("garage bay", BuildBay, Wide), [.. BaySolids()])
    {
        Layer = "Buildings",
        Light = new()
        {
            Position = new(0, 4.1f, -BayDepth / 2),
            Height = 4.1f,
            Light = new(0.9f, 0.75f, 0.5f),
            Radius = 13,
        },
    };

    private static void BuildWarehouse(ModelKit kit)
    {
        const float front = 10,
            height = 8,
            width = 72;
        HouseParts.Walls(kit, default, new(width, height, 2 * front), Sheet);
        HouseParts.GabledRoof(kit, new(0, height, 0), width, 2 * front, 2.2f, HouseParts.Slate, Sheet);
        using (kit.At(0, 0, 0, yaw: 180))
            HouseParts.Rear(kit, new(0, 0, front), width - 1.6f, height - 0.5f, Palette.Teal);
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
            using (kit.At(width / 2 * side, 0, 0, yaw: 90 * side))
                HouseParts.Rear(kit, default, (2 * front) - 1.6f, height - 0.5f, Palette.Teal);
        if (kit.Level < 2)
            foreach (var _ in kit.Row(48, new(1.5f, 0, 0)))
                kit.Box(new(-35.2f, (height / 2) + 0.3f, front + 0.03f), new(0.18f, height - 0.8f, 0.06f), Sheet.Darker(0.9f).Flat, 0);
        foreach (var i in kit.Row(7, new(10, 0, 0)))
            Gate(kit, new(-30, 0, front), i);
        foreach (var i in kit.Row(6, new(10, 0, 0)))
        {
            kit.Box(new(-25, 6.6f, front + 0.04f), new(5.4f, 0.9f, 0.08f), HouseParts.Room(i), 0);
            kit.Box(new(-25, 4.9f, front + 0.3f), new(0.5f, 0.16f, 0.6f), Palette.Lit.Flat, 0);
            foreach (var side in (ReadOnlySpan<float>)[-2.1f, 2.1f])
                kit.Block(new(-25 + side, 0, front + 0.7f), new(0.22f, 1, 0.22f), Palette.Yellow, 0.03f);
        }
        foreach (var _ in kit.BothSides())
            kit.Box(new(12, height + 2.5f, 0), new(1.6f, 0.9f, 1.6f), Palette.Steel, 0.05f);
    }

    private static void Gate(ModelKit kit, Vector3 foot, int number)
    {
        using var _ = kit.At(foot);
        kit.Box(new(0, 2.35f, 0.02f), new(5, 4.8f, 0.12f), number % 3 == 1 ? Palette.Orange.Flat : Palette.Teal.Flat, 0.03f);
        foreach (var i in kit.Row(7, new(0, 0.62f, 0)))
            kit.Box(new(0, 0.4f, 0.1f), new(4.4f, 0.56f, 0.06f), HouseParts.Frame.Flat, 0.02f);
        kit.Block(new(0, -0.6f, 0.9f), new(5.4f, 0.66f, 1.8f), Palette.Concrete, 0.03f);
    }

    private static IEnumerable<Bounds> BaySolids()
    {
        yield return Prop.Standing(0, -BayDepth + 0.2f, BayWidth, 5, 0.4f);
        foreach (var side in (float[])[-1, 1])
            yield return Prop.Standing(side * BayWidth / 2, -0.3f, 0.3f, 4.5f, 0.5f);
        yield return new(new(-BayWidth / 2, 4.4f, -BayDepth), new(BayWidth / 2, 5.3f, 0));
    }

    /// <summary>Its opening lies at z = 0, the gate is rolled up under the lintel.</summary>
    private static void BuildBay(ModelKit kit)
    {
        const float clear = 4.3f,
            half = BayWidth / 2;
        kit.Block(new(0, -0.7f, -BayDepth / 2), new(BayWidth, 0.73f, BayDepth), Palette.Concrete, 0);
        kit.Block(new(0, 0, -BayDepth + 0.15f), new(BayWidth, 5, 0.3f), Palette.Cream with { Gloss = 0.1f }, 0);
        foreach (var _ in kit.BothSides())
        {
            // Half of each post: the next bay has the other half.
            kit.Block(new(half - 0.075f, 0, -0.3f), new(0.15f, clear, 0.5f), Palette.White, 0);
            kit.Block(new(half - 0.08f, 0, -0.04f), new(0.16f, 1.2f, 0.06f), Palette.Yellow.Flat, 0);
            kit.Block(new(half - 0.05f, 0, -BayDepth / 2), new(0.1f, clear, 0.3f), Palette.White, 0);
            kit.Box(new(half - 0.22f, 0.035f, -5), new(0.1f, 0.02f, 9), Palette.White.Flat, 0);
        }
        kit.Box(new(0, clear + 0.5f, -BayDepth / 2), new(BayWidth, 0.9f, BayDepth + 0.3f), Palette.Cream with { Gloss = 0.1f }, 0);
        kit.Box(new(0, clear + 0.5f, 0.18f), new(BayWidth, 0.5f, 0.08f), Palette.Teal.Flat, 0);
        Back(kit);
        kit.Cylinder(new(-half + 0.3f, clear - 0.2f, -0.5f), new(half - 0.3f, clear - 0.2f, -0.5f), 0.26f, Palette.Steel, 10, 0);
        kit.Box(new(0, clear - 0.05f, -5), new(0.3f, 0.1f, 2.4f), (Finish.Of("#FFEFC9", 0.5f) with { Glow = 1 }).Flat, 0);
        kit.Block(new(-1.2f, 0, -BayDepth + 0.6f), new(1.6f, 0.9f, 0.6f), Palette.Red, 0.03f);
        foreach (var i in kit.Row(2, new(0, 0.24f, 0)))
            kit.Cylinder(new(1.4f, 0.03f, -BayDepth + 0.8f), new(1.4f, 0.25f, -BayDepth + 0.8f), 0.42f, Palette.Rubber, 12, 0.05f);
    }

    /// <summary>The street behind sees sixteen of them in a row.</summary>
    private static void Back(ModelKit kit)
    {
        using var _ = kit.At(0, 0, -BayDepth, yaw: 180);
        foreach (var __ in kit.BothSides())
            kit.Block(new((BayWidth / 2) - 0.1f, -0.3f, 0.06f), new(0.2f, 4.7f, 0.16f), Palette.White, 0);
        kit.Block(new(0, -0.3f, 0.04f), new(BayWidth, 0.9f, 0.1f), Palette.Teal, 0);
        HouseParts.Window(kit, new(0, 3, 0), 1, 2.4f, 1.1f);
    }
}
