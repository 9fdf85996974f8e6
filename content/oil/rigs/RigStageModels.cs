namespace Quarnby.Content;

/// <summary>What a rig gains as it is extended. Each stands on its own spot beside the pump jack.</summary>
public static class RigStageModels
{
    /// <summary>Tier 2: the switch cabinet and a lamp mast.</summary>
    public static readonly Model Power = ModelRecipe.Make("rig-power", BuildPower, new() { DropShare = 0.6f });

    /// <summary>Tier 3: the separator, which parts oil from water.</summary>
    public static readonly Model Separator = ModelRecipe.Make("rig-separator", BuildSeparator, new() { DropShare = 0.6f });

    /// <summary>Tier 4: the torch that burns off the gas, 9 m high.</summary>
    public static readonly Model Torch = ModelRecipe.Make("rig-torch", BuildTorch, new() { DropShare = 0.4f });

    /// <summary>The crude tank, 3.2 m wide and 4 m high.</summary>
    public static readonly Model Tank = ModelRecipe.Make("rig-tank", BuildTank, new() { DropShare = 0.6f });

    /// <summary>Where the gas burns.</summary>
    public static readonly Vector3 Flame = new(0, 9.1f, 0);

    private static void BuildPower(ModelKit kit)
    {
        kit.Block(default, new(2.2f, 0.16f, 1.3f), Palette.Concrete, 0.03f);
        kit.Block(new(-0.3f, 0.16f, 0), new(1.3f, 1.7f, 0.7f), Palette.Steel, 0.04f);
        kit.Block(new(-0.3f, 1.86f, 0), new(1.44f, 0.08f, 0.86f), Palette.DarkSteel, 0.02f);
        foreach (var x in (ReadOnlySpan<float>)[-0.61f, 0.01f])
        {
            kit.Box(new(x, 1, 0.36f), new(0.56f, 1.46f, 0.04f), Palette.Steel.Darker(1.08f), 0.012f);
            kit.Box(new(x + 0.2f, 1, 0.39f), new(0.04f, 0.18f, 0.03f), Palette.DarkSteel.Flat, 0);
        }
        kit.Panel(Palette.Yellow, 0.006f, new(-0.75f, 1.25f, 0.38f), new(-0.47f, 1.25f, 0.38f), new(-0.61f, 1.49f, 0.38f));
        kit.Tube(Palette.DarkSteel, 0.05f, 6, new(0.8f, 0.16f, 0), new(0.8f, 5, 0));
        kit.Box(new(0.8f, 5, 0), new(1.3f, 0.06f, 0.06f), Palette.DarkSteel, 0);
        foreach (var x in (ReadOnlySpan<float>)[0.3f, 1.3f])
            using (kit.At(x, 5.12f, 0.06f, pitch: 30))
                kit.LampIn(default, 0.36f, 0.24f, Palette.DarkSteel, VehicleParts.HeadGlass);
    }

    private static void BuildSeparator(ModelKit kit)
    {
        const float radius = 0.7f,
            height = 1.5f;
        kit.Block(default, new(4.6f, 0.16f, 1.9f), Palette.Concrete, 0.03f);
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.2f, 0.16f, 0), new(0.24f, 0.9f, 1.1f), Palette.DarkSteel, 0.03f);
        using (kit.At(-2, height, 0, roll: -90))
        {
            kit.Lathe(
                Palette.White,
                22,
                (0, 0),
                (radius * 0.5f, 0.05f),
                (radius * 0.85f, 0.18f),
                (radius, 0.4f),
                (radius, 3.6f),
                (radius * 0.85f, 3.82f),
                (radius * 0.5f, 3.95f),
                (0, 4)
            );
            kit.Lathe(Palette.Teal.Flat, 22, (radius, 1.5f), (radius + 0.008f, 1.502f), (radius + 0.008f, 1.798f), (radius, 1.8f));
        }
        kit.Cylinder(new(-0.9f, height + 0.6f, 0), new(-0.9f, height + 0.95f, 0), 0.2f, Palette.Steel, 12, 0.03f);
        kit.Tube(
            Palette.Yellow,
            0.06f,
            8,
            new(0.9f, height + 0.6f, 0),
            new(0.9f, height + 1.1f, 0),
            new(1.7f, height + 1.1f, 0),
            new(1.7f, height + 1.1f, 0.9f),
            new(1.7f, 0.16f, 0.9f)
        );
        kit.Tube(Palette.Steel, 0.06f, 8, new(0, height - 0.6f, 0), new(0, 0.45f, 0), new(0, 0.45f, 1), new(0, 0.1f, 1));
        kit.Cylinder(new(0, 0.45f, 0.45f), new(0, 0.45f, 0.7f), 0.12f, Palette.Red, 10, 0.02f);
        using (kit.At(-0.3f, height + 0.1f, radius, pitch: 90))
            kit.Cylinder(default, new(0, 0.06f, 0), 0.13f, Palette.Chrome, 12, 0.01f);
    }

    private static void BuildTorch(ModelKit kit)
    {
        kit.Block(default, new(1.4f, 0.2f, 1.4f), Palette.Concrete, 0.03f);
        kit.Cylinder(new(0, 0.2f, 0), new(0, 8.6f, 0), 0.11f, Palette.Steel, 10, 0);
        for (var i = 0; i < 4; i++)
            kit.Cylinder(
                new(0, 5.4f + (i * 0.8f), 0),
                new(0, 6.2f + (i * 0.8f), 0),
                0.125f,
                i % 2 == 0 ? Palette.Red : Palette.White,
                10,
                0
            );
        kit.Lathe(Palette.DarkSteel, 10, (0.1f, 8.5f), (0.22f, 8.7f), (0.24f, 9), (0.2f, 9), (0.12f, 8.7f));
        foreach (var _ in kit.Round(3))
            kit.Strut(new(2.4f, 0, 0), new(0.1f, 6.8f, 0), 0.02f, Palette.DarkSteel);
    }

    private static void BuildTank(ModelKit kit)
    {
        const float radius = 1.6f,
            foot = 0.2f,
            top = 3.7f;
        kit.Cylinder(default, new(0, foot, 0), radius + 0.3f, Palette.Concrete, 24, 0.03f);
        kit.Lathe(
            Palette.Cream,
            26,
            (radius, foot),
            (radius, 1.2f),
            (radius, 2.4f),
            (radius, top),
            (radius + 0.05f, top + 0.02f),
            (radius + 0.05f, top + 0.08f),
            (radius * 0.5f, top + 0.24f),
            (0, top + 0.32f)
        );
        kit.Lathe(Palette.Orange.Flat, 26, (radius, 2.7f), (radius + 0.01f, 2.702f), (radius + 0.01f, 3.098f), (radius, 3.1f));
        foreach (var y in (ReadOnlySpan<float>)[1.3f, 2.45f])
            kit.Lathe(Palette.Cream.Darker(0.86f).Flat, 26, (radius, y), (radius + 0.02f, y + 0.03f), (radius, y + 0.06f));
        kit.Tube(Palette.Steel, 0.07f, 8, new(0, 0.6f, radius - 0.1f), new(0, 0.6f, radius + 0.5f), new(0, 0.12f, radius + 0.5f));
        kit.Cylinder(new(0, 0.6f, radius + 0.14f), new(0, 0.6f, radius + 0.36f), 0.14f, Palette.Red, 10, 0.02f);
        using var _ = kit.At(0, 0, 0, yaw: 55);
        foreach (var side in kit.BothSides())
            kit.Tube(
                Palette.Steel,
                0.025f,
                5,
                new(0.22f, foot, radius + 0.2f),
                new(0.22f, top + 0.9f, radius + 0.2f),
                new(0.22f, top + 0.9f, radius - 0.3f),
                new(0.22f, top + 0.1f, radius - 0.3f)
            );
        foreach (var i in kit.Row(11, new(0, 0.32f, 0)))
            kit.Cylinder(new(-0.22f, 0.4f, radius + 0.2f), new(0.22f, 0.4f, radius + 0.2f), 0.016f, Palette.Steel, 5, 0);
    }
}
