using static Quarnby.Content.PackParts;

namespace Quarnby.Content;

/// <summary>What the ships bring for the city.</summary>
internal static class ImportPacks
{
    [PackOf(ResourceType.Beer, 0.64f, 0.43f, 0.47f)]
    public static void Beer(ModelKit kit)
    {
        Tray(kit, 0.2f, Palette.Yellow);
        foreach (var _ in kit.Row(3, new(0, 0, 0.135f)))
        foreach (var _1 in kit.Row(4, new(0.145f, 0, 0)))
        {
            using var at = kit.At(-0.218f, 0.12f, -0.135f);
            kit.Lathe(Finish.Of("#6B3A14", 0.8f), 7, (0.052f, 0), (0.052f, 0.15f), (0.02f, 0.22f), (0.018f, 0.3f));
            kit.Cylinder(new(0, 0.29f, 0), new(0, 0.31f, 0), 0.023f, Palette.Chrome, 6, 0);
        }
    }

    [PackOf(ResourceType.Perfume, 0.64f, 0.44f, 0.47f)]
    public static void Perfume(ModelKit kit)
    {
        Tray(kit, 0.12f, Finish.Of("#6A3F7A", 0.3f));
        foreach (var i in kit.Row(3, new(0.19f, 0, 0)))
        {
            var height = i == 1 ? 0.28f : 0.2f;
            kit.Block(new(-0.19f, 0.07f, 0), new(0.16f, height, 0.14f), Finish.Of(i == 1 ? "#E88FB5" : "#C9A3E6", 0.9f), 0.035f);
            kit.Cylinder(new(-0.19f, height, 0), new(-0.19f, height + 0.16f, 0), 0.035f, Finish.Of("#D9B04A", 0.8f), 8);
        }
    }

    [PackOf(ResourceType.Clothes, 0.56f, 0.38f, 0.44f)]
    public static void Clothes(ModelKit kit)
    {
        Finish[] cloths = [Finish.Of("#34507A"), Finish.Of("#C8553F"), Finish.Of("#E9E0C9"), Finish.Of("#5F9FD0")];
        foreach (var i in kit.Row(cloths.Length, new(0, 0.085f, 0)))
            kit.Block(new(i % 2 * 0.02f, 0, 0), new(0.54f, 0.09f, 0.44f), cloths[i], 0.035f);
        foreach (var _ in kit.Row(3, new(0, 0, 0.08f)))
            kit.Ball(new(0.02f, 0.345f, -0.01f), new Vector3(0.016f, 0.008f, 0.016f), Paper, 4);
        using var collar = kit.At(0.02f, 0, 0);
        foreach (var _ in kit.BothSides())
            kit.Beam(new(0, 0.36f, -0.07f), new(0.1f, 0.36f, -0.18f), 0.06f, 0.04f, Paper);
    }

    [PackOf(ResourceType.Fruits, 0.64f, 0.38f, 0.47f)]
    public static void Fruits(ModelKit kit)
    {
        Finish[] skins = [Palette.Orange, Palette.Red, Finish.Of("#8DBB3C", 0.4f)];
        Tray(kit, 0.2f, Finish.Of("#D8B884"));
        foreach (var layer in kit.Row(2, new(0.07f, 0.095f, 0.065f)))
        foreach (var row in kit.Row(3 - layer, new(0, 0, 0.13f)))
        foreach (var i in kit.Row(4 - layer, new(0.14f, 0, 0)))
            kit.Ball(new(-0.21f, 0.21f, -0.13f), 0.07f, skins[(i + (row * 2) + layer) % skins.Length], 5);
    }

    [PackOf(ResourceType.Medicine, 0.59f, 0.41f, 0.45f)]
    public static void Medicine(ModelKit kit)
    {
        var green = Finish.Of("#2FA37C", 0.3f);
        kit.Block(default, new(0.56f, 0.34f, 0.42f), Palette.White, 0.025f);
        kit.Block(new(0, 0.33f, 0), new(0.59f, 0.08f, 0.45f), green, 0.025f);
        Cross(kit, 0.17f, 0.21f, 0.22f, green);
        Cross(kit, 0.17f, -0.21f, 0.22f, green);
    }

    [PackOf(ResourceType.Grain, 0.49f, 0.49f, 0.49f)]
    public static void Grain(ModelKit kit)
    {
        var grain = Finish.Of("#E6BE55");
        Sack(kit, Finish.Of("#CDB68A"), Palette.Red.Darker(0.85f), isOpen: true);
        kit.Lathe(grain, 12, (0.2f, 0.38f), (0.07f, 0.47f), (0, 0.49f));
    }
}
