using static Quarnby.Content.PackParts;

namespace Quarnby.Content;

/// <summary>What the joinery makes.</summary>
internal static class JoineryPacks
{
    private static readonly Finish Pale = Finish.Of("#E2C48E", 0.25f),
        Stained = Finish.Of("#8C5632", 0.35f);

    [PackOf(ResourceType.Stool, 0.4f, 0.48f, 0.39f)]
    public static void Stool(ModelKit kit)
    {
        kit.Cylinder(new(0, 0.42f, 0), new(0, 0.48f, 0), 0.2f, Palette.Wood, 14, 0.015f);
        foreach (var _ in kit.Round(4))
        {
            kit.Cylinder(new(0.16f, 0, 0.16f), new(0.1f, 0.43f, 0.1f), 0.026f, Palette.Wood.Darker(0.9f), 6, 0);
            kit.Cylinder(new(-0.135f, 0.17f, 0.135f), new(0.135f, 0.17f, 0.135f), 0.016f, Palette.Wood.Darker(0.8f), 5, 0);
        }
    }

    [PackOf(ResourceType.Handle, 0.69f, 0.26f, 0.28f)]
    public static void Handle(ModelKit kit)
    {
        foreach (var row in kit.Row(3, new(0, 0.085f, 0.05f)))
        foreach (var i in kit.Row(3 - row, new(0, 0, 0.1f)))
        {
            var wood = Pale.Darker(1 - ((i + row) % 2 * 0.1f));
            kit.Cylinder(new(-0.34f, 0.05f, -0.1f), new(0.3f, 0.05f, -0.1f), 0.04f, wood, 8, 0.008f, 0.028f);
            kit.Cylinder(new(0.08f, 0.05f, -0.1f), new(0.29f, 0.05f, -0.1f), 0.038f, Palette.Red, 8, 0.004f);
            kit.Ball(new(0.305f, 0.05f, -0.1f), 0.045f, wood, 5);
        }
    }

    [PackOf(ResourceType.Charcoal, 0.49f, 0.51f, 0.49f)]
    public static void Charcoal(ModelKit kit)
    {
        Sack(kit, Finish.Of("#A9824F"), Palette.Rubber, isOpen: true);
        Lumps(kit, 0.39f, 0.125f, 0.075f, Finish.Of("#2A2828", 0.3f));
    }

    [PackOf(ResourceType.Crate, 0.49f, 0.48f, 0.49f)]
    public static void Crate(ModelKit kit)
    {
        kit.Block(new(0, 0.02f, 0), new(0.44f, 0.43f, 0.44f), Pale.Darker(0.85f), 0);
        foreach (var _ in kit.Round(4))
        {
            kit.Block(new(0.21f, 0, 0.21f), new(0.07f, 0.48f, 0.07f), Palette.Wood, 0.005f);
            foreach (var y in (float[])[0, 0.41f])
                kit.Block(new(0, y, 0.21f), new(0.36f, 0.07f, 0.06f), Palette.Wood, 0.005f);
            kit.Beam(new(-0.18f, 0.06f, 0.22f), new(0.18f, 0.42f, 0.22f), 0.03f, 0.06f, Palette.Wood, 0);
        }
    }

    [PackOf(ResourceType.PlanedBoard, 0.7f, 0.22f, 0.35f)]
    public static void PlanedBoard(ModelKit kit)
    {
        foreach (var i in kit.Row(5, new(0, 0.045f, 0)))
            kit.Block(default, new(Length, 0.038f, 0.34f), Pale.Darker(1.04f - (i % 2 * 0.07f)), 0.006f);
        Straps(kit, 0.218f, 0.34f, Palette.Blue);
    }

    [PackOf(ResourceType.Table, 0.7f, 0.43f, 0.48f)]
    public static void Table(ModelKit kit)
    {
        kit.Block(new(0, 0.38f, 0), new(Length, 0.05f, 0.48f), Stained, 0.012f);
        kit.Block(new(0, 0.31f, 0), new(0.58f, 0.07f, 0.37f), Stained.Darker(0.85f), 0);
        foreach (var _ in kit.BothSides())
        foreach (var z in (float[])[-0.17f, 0.17f])
            kit.Tapered(new(0.275f, 0.19f, z), new(0.04f, 0.38f, 0.04f), new(1.6f), Stained, 0.005f);
    }

    [PackOf(ResourceType.Frame, 0.69f, 0.49f, 0.22f)]
    public static void Frame(ModelKit kit)
    {
        foreach (var z in (float[])[-0.07f, 0.07f])
        {
            foreach (var y in (float[])[0, 0.42f])
                kit.Block(new(0, y, z), new(Length - 0.02f, 0.06f, 0.07f), Palette.Wood, 0.005f);
            kit.Block(new(0, 0, z), new(0.04f, 0.46f, 0.05f), Palette.Wood, 0);
            foreach (var _ in kit.BothSides())
            {
                kit.Block(new(0.31f, 0, z), new(0.06f, 0.48f, 0.068f), Palette.Wood, 0.005f);
                foreach (var y in (float[])[0.05f, 0.43f])
                    kit.Box(new(0.292f, y, z), new(0.11f, 0.11f, 0.078f), Palette.Steel, 0.004f);
            }
        }
    }

    /// <summary>The kit shows what it becomes.</summary>
    [PackOf(ResourceType.LogCabin, 0.66f, 0.5f, 0.48f)]
    public static void LogCabin(ModelKit kit)
    {
        const float log = 0.033f;
        Pallet(kit);
        foreach (var _ in kit.Row(4, new(0, 2 * log, 0)))
        foreach (var side in (float[])[-1, 1])
        {
            kit.Cylinder(new(-0.31f, 0.08f, side * 0.16f), new(0.31f, 0.08f, side * 0.16f), log, Palette.Wood, 7, 0);
            kit.Cylinder(new(side * 0.25f, 0.11f, -0.22f), new(side * 0.25f, 0.11f, 0.22f), log, Palette.Wood.Darker(0.88f), 7, 0);
        }
        using (kit.At(0, 0.32f, 0))
            kit.Plate(HouseParts.Brown, Facing.Side, 0.66f, 0.008f, new(-0.24f, 0), new(0, 0.18f), new(0.24f, 0));
        kit.Block(new(-0.09f, 0.05f, 0.19f), new(0.11f, 0.2f, 0.016f), Stained.Darker(0.6f), 0);
        kit.Box(new(0.1f, 0.19f, 0.19f), new(0.11f, 0.1f, 0.016f), Finish.Of("#9CCBE0", 0.8f), 0);
    }

    [PackOf(ResourceType.FurnitureSet, 0.66f, 0.5f, 0.46f)]
    public static void FurnitureSet(ModelKit kit)
    {
        var cushion = Finish.Of("#2F7F83");
        Pallet(kit);
        kit.Block(new(-0.17f, 0.05f, -0.02f), new(0.29f, 0.45f, 0.34f), Stained, 0.012f);
        foreach (var _ in kit.Row(3, new(0, 0.135f, 0)))
        {
            kit.Box(new(-0.17f, 0.14f, 0.15f), new(0.24f, 0.11f, 0.02f), Palette.Wood, 0.005f);
            kit.Ball(new(-0.17f, 0.14f, 0.168f), 0.015f, Palette.Yellow, 4);
        }
        kit.Block(new(0.165f, 0.07f, 0.02f), new(0.26f, 0.13f, 0.3f), cushion, 0.03f);
        kit.Block(new(0.165f, 0.07f, -0.14f), new(0.28f, 0.34f, 0.08f), cushion, 0.03f);
        foreach (var x in (float[])[0.03f, 0.3f])
            kit.Block(new(x, 0.05f, 0), new(0.055f, 0.22f, 0.34f), cushion.Darker(0.85f), 0.02f);
    }
}
