using static Quarnby.Content.BuildingParts;

namespace Quarnby.Content;

/// <summary>A low shop. Under its awning, side by side: the counter before its shelves, a cooler, the door, fruit.</summary>
internal static class MinimarketModels
{
    public static readonly Vector3 KeeperAt = new(3.6f, 0, Front + 1.2f);

    private const float Width = 14,
        Height = 3.7f,
        Front = 4,
        CounterZ = Front + 2.1f;

    private static readonly Finish Green = Finish.Of("#2F7A4C", 0.2f),
        LitGlass = Palette.Glass with { Glow = 0.85f };
    private static readonly Finish[] Wares = [Palette.Red, Palette.Yellow, Palette.Blue, Palette.Cream, Palette.Orange, Palette.Teal];

    public static readonly Prop Shop = Part(
            "minimarket",
            Build,
            Prop.Upright(Width, Height + 0.5f, 2 * Front),
            Prop.Standing(3.6f, CounterZ, 3.4f, 1, 0.6f),
            Prop.Standing(0.7f, Front + 0.4f, 1.1f, 2, 0.8f),
            Prop.Standing(-4.6f, Front + 0.7f, 3.4f, 0.8f, 1)
        )
        .LitAt(new(3, 2.6f, Front + 1.6f)) with
    {
        Signs = [new("item_shop_title", new(0, Height + 0.85f, Front + 0.24f), 7.4f, 1.1f) { SeenFrom = 120 }],
    };

    private static void Build(ModelKit kit)
    {
        HouseParts.Walls(kit, default, new(Width, Height, 2 * Front), Finish.Of("#EFE3C8"));
        kit.Box(new(0, Height + 0.15f, 0), new(Width + 0.4f, 0.4f, (2 * Front) + 0.3f), Green, 0.05f);
        kit.Box(new(0, Height + 0.37f, 0), new(Width - 0.2f, 0.06f, (2 * Front) - 0.3f), Palette.Plinth, 0);
        kit.Box(new(0, Height + 0.85f, Front + 0.06f), new(8.2f, 1.4f, 0.3f), Green.Darker(0.7f), 0.06f);
        kit.Block(new(4.5f, Height + 0.4f, -1.5f), new(1.5f, 0.7f, 1.1f), Palette.Steel, 0.04f);
        kit.Block(new(0, -0.3f, Front + 2.2f), new(Width + 1, 0.34f, 4.4f), Palette.Concrete, 0.02f);
        kit.Window(new(-4.6f, 1.8f, Front), 3.6f, 1.7f, HouseParts.Frame, LitGlass, columns: 3);
        foreach (var side in (float[])[-1, 1])
            using (kit.At(0, 0, 0, yaw: side * 90))
                kit.Window(new(0, 1.9f, Width / 2), 3.6f, 1.4f, HouseParts.Frame, LitGlass, columns: 3);
        using (kit.At(0, 0, 0, yaw: 180))
            HouseParts.Rear(kit, new(0, 0, Front), Width - 0.4f, Height, Green);
        HouseParts.Door(kit, new(-1.3f, 0.1f, Front), Green);
        Awning(kit);
        Counter(kit);
        Cooler(kit, new(0.7f, 0, Front + 0.4f));
        Fruit(kit, new(-5.7f, 0, Front + 0.7f));
    }

    private static void Awning(ModelKit kit)
    {
        const float stripe = 0.7f,
            first = -6.65f,
            edge = Front + 2.9f;
        foreach (var i in kit.Row(20, new(stripe, 0, 0)))
        {
            var cloth = i % 2 == 0 ? Green : HouseParts.Frame;
            kit.Beam(new(first, 3.55f, Front), new(first, 2.95f, edge), stripe, 0.05f, cloth, 0);
            kit.Box(new(first, 2.83f, edge), new(stripe, 0.26f, 0.04f), cloth, 0);
        }
        foreach (var _ in kit.BothSides())
            kit.Strut(new(6.85f, 0, edge - 0.1f), new(6.85f, 2.95f, edge - 0.1f), 0.09f, Palette.DarkSteel);
    }

    private static void Counter(ModelKit kit)
    {
        using var _ = kit.At(KeeperAt.X, 0, 0);
        kit.Block(new(0, 0, CounterZ), new(3.2f, 0.92f, 0.5f), Green, 0.02f);
        kit.Block(new(0, 0.92f, CounterZ), new(3.4f, 0.07f, 0.7f), Palette.Wood, 0.02f);
        kit.Tapered(new(1.05f, 1.11f, CounterZ), new(0.42f, 0.24f, 0.38f), new(0.9f, 0.5f), Palette.DarkSteel);
        foreach (var i in kit.Row(3, new(0.24f, 0, 0)))
            kit.Cylinder(new(-1.35f, 0.99f, CounterZ), new(-1.35f, 1.22f, CounterZ), 0.09f, Wares[i], 8);
        kit.Block(new(0, 0, Front + 0.05f), new(4, 2.6f, 0.1f), Palette.Wood.Darker(0.6f), 0);
        foreach (var shelf in kit.Row(4, new(0, 0.52f, 0)))
        {
            kit.Box(new(0, 0.55f, Front + 0.25f), new(4, 0.05f, 0.36f), Palette.Wood, 0);
            foreach (var i in kit.Row(12, new(0.32f, 0, 0)))
            {
                var (foot, ware) = (new Vector3(-1.76f, 0.57f, Front + 0.27f), Wares[((i / 3) + (shelf * 2)) % Wares.Length]);
                if (((i / 3) + shelf) % 2 == 0)
                    kit.Block(foot, new(0.24f, 0.3f, 0.18f), ware, 0);
                else
                    using (kit.At(foot))
                        kit.Lathe(ware, 6, (0.075f, 0), (0.075f, 0.2f), (0.028f, 0.28f), (0.028f, 0.37f), (0, 0.37f));
            }
        }
    }

    private static void Cooler(ModelKit kit, Vector3 foot)
    {
        using var _ = kit.At(foot);
        kit.Block(default, new(1.1f, 2.05f, 0.75f), Palette.Blue, 0.04f);
        kit.Box(new(0, 1.02f, 0.37f), new(0.9f, 1.5f, 0.03f), (Finish.Of("#CFEAF2", 0.8f) with { Glow = 0.7f }).Flat, 0);
        foreach (var shelf in kit.Row(4, new(0, 0.36f, 0)))
        foreach (var i in kit.Row(5, new(0.17f, 0, 0)))
            kit.Block(new(-0.34f, 0.33f, 0.39f), new(0.1f, 0.25f, 0.03f), Wares[(shelf + (i / 3)) % Wares.Length].Flat, 0);
    }

    private static void Fruit(ModelKit kit, Vector3 foot)
    {
        Finish[] kinds = [Palette.Red, Palette.Orange, Finish.Of("#7FAE3C", 0.4f)];
        using var _ = kit.At(foot);
        foreach (var crate in kit.Row(kinds.Length, new(1.1f, 0, 0)))
        {
            kit.Block(default, new(0.8f, 0.5f, 0.6f), Palette.Wood.Darker(0.7f), 0.01f);
            using var tilted = kit.At(0, 0.62f, 0, pitch: 18);
            kit.Box(default, new(1, 0.22f, 0.8f), Palette.Wood, 0.01f);
            for (var i = 0; i < 12; i++)
                kit.Ball(new(-0.33f + (i % 4 * 0.22f), 0.14f, -0.24f + (i / 4 * 0.24f)), 0.11f, kinds[crate], 3);
        }
    }
}
