using static Quarnby.Content.HarvestModels;

namespace Quarnby.Content;

/// <summary>The things of the wind park's yard and of the radio station.</summary>
internal static class PowerModels
{
    private const float MastHeight = 26;

    public static readonly Prop Blade = Make("rotor blade on trestles", BuildBlade, Prop.Upright(24, 2.4f, 2));
    public static readonly Prop TowerPiece = Make("piece of a tower", BuildTowerPiece, Prop.Upright(12, 3.4f, 3.2f));
    public static readonly Prop Nacelle = Make("nacelle", BuildNacelle, Prop.Upright(3, 3.2f, 8));
    public static readonly Prop Mast = Make("station mast", BuildMast, Prop.Upright(1.8f, MastHeight, 1.8f)) with { Layer = "Buildings" };
    public static readonly Prop RadioHut = Make("radio hut", BuildRadioHut, Prop.Upright(8, 4, 5));
    public static readonly Prop Dish = Make("dish aerial", BuildDish, Prop.Upright(1.8f, 3, 1.8f));
    public static readonly Prop Generator = Make("yard generator", BuildGenerator, Prop.Upright(2.6f, 1.6f, 1.2f));

    private static void BuildBlade(ModelKit kit)
    {
        foreach (var x in (ReadOnlySpan<float>)[-10.5f, -2, 6.5f])
            TradeYardModels.Trestle(kit, x, 1, 2.2f, Palette.Yellow);
        kit.Cylinder(new(-12, 1.7f, 0), new(-9.4f, 1.7f, 0), 0.7f, Palette.White, 16, 0.03f);
        kit.Cylinder(new(-12.1f, 1.7f, 0), new(-11.9f, 1.7f, 0), 0.78f, Palette.Steel, 16);
        using var _ = kit.At(0, 1, 0);
        kit.Plate(
            Palette.White,
            Facing.Front,
            0.5f,
            0.2f,
            new(-10, 0),
            new(9, 0),
            new(9, 0.85f),
            new(0, 1.75f),
            new(-6.5f, 2.4f),
            new(-10, 1.4f)
        );
        kit.Plate(
            Palette.Red,
            Facing.Front,
            0.4f,
            0.16f,
            new(8.8f, 0),
            new(11.6f, 0.05f),
            new(12, 0.25f),
            new(11.4f, 0.55f),
            new(8.8f, 0.87f)
        );
    }

    private static void BuildTowerPiece(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(4, 0, 0), new(0.5f, 0.7f, 2.6f), Palette.Wood);
        using var lying = kit.At(6, 1.85f, 0, roll: 90);
        kit.Lathe(Finish.Of("#8FA9BA", 0.4f), 20, (1.4f, 0), (1.6f, 0), (1.45f, 12), (1.28f, 12), (1.4f, 0));
    }

    private static void BuildNacelle(ModelKit kit)
    {
        foreach (var i in kit.Row(2, new(0, 0, 3.6f)))
            kit.Block(new(0, 0, -2.4f), new(3, 0.4f, 0.4f), Palette.Yellow);
        kit.Block(new(0, 0.4f, -0.8f), new(2.7f, 2.6f, 6), Palette.White, 0.45f);
        kit.Box(new(0, 1.9f, -0.8f), new(2.73f, 0.3f, 4.8f), Palette.Blue.Flat, 0);
        kit.Ball(new(0, 1.7f, 2.6f), new Vector3(1.15f, 1.15f, 1.6f), Palette.White, 8);
        kit.Cylinder(new(0, 2.4f, 2.8f), new(0, 3, 2.8f), 0.6f, Palette.Steel);
    }

    private static void BuildMast(ModelKit kit)
    {
        const int floors = 13;
        const float half = 0.55f,
            floor = MastHeight / floors;
        kit.Block(Vector3.Zero, new(2, 0.4f, 2), Palette.Concrete);
        foreach (var _ in kit.Round(4))
        {
            foreach (var i in kit.Row(floors, new(0, floor, 0)))
            {
                var paint = i / 2 % 2 == 0 ? Palette.Red : Palette.White;
                kit.Strut(new(half, 0, half), new(half, floor, half), 0.14f, paint);
                kit.Strut(new(-half, i % 2 * floor, half), new(half, (1 - (i % 2)) * floor, half), 0.08f, paint);
            }
            kit.Strut(new(half, 0.8f * MastHeight, half), new(6, 0.2f, 6), 0.04f, Palette.DarkSteel);
            kit.Block(new(6, 0, 6), new(0.6f, 0.35f, 0.6f), Palette.Concrete);
            kit.Box(new(0, MastHeight - 2, 0.85f), new(0.35f, 2, 0.16f), Palette.White);
        }
        kit.Cylinder(new(0, 13, 0.6f), new(0, 13, 1.2f), 0.9f, Palette.White, 14, 0.12f);
        kit.Cylinder(new(-0.6f, 17, 0), new(-1.1f, 17, 0), 0.65f, Palette.White, 14, 0.1f);
        kit.Strut(new(0, MastHeight, 0), new(0, MastHeight + 3, 0), 0.08f, Palette.Steel);
        kit.Ball(new(0, MastHeight + 3, 0), 0.25f, Palette.Warning);
    }

    private static void BuildRadioHut(ModelKit kit)
    {
        var wall = Finish.Of("#DCE3E0");
        HouseParts.Walls(kit, default, new(8, 2.9f, 5), wall);
        HouseParts.GabledRoof(kit, new(0, 2.9f, 0), 8, 5, 1.3f, Finish.Of("#3D6E9E"), wall);
        HouseParts.Door(kit, new(-2.4f, 0.1f, 2.5f), Palette.Red);
        HouseParts.Window(kit, new(0.2f, 1.65f, 2.5f), 0, 1.6f, 1.2f);
        HouseParts.Window(kit, new(2.5f, 1.65f, 2.5f), 4, 1.6f, 1.2f);
        kit.Box(new(-2.4f, 2.52f, 2.56f), new(0.7f, 0.2f, 0.1f), Palette.Warning);
        kit.Strut(new(2.5f, 4, 0), new(2.5f, 7, 0), 0.07f, Palette.Steel);
        kit.Strut(new(1.2f, 6.8f, 0), new(3.8f, 6.8f, 0), 0.05f, Palette.Steel);
        foreach (var i in kit.Row(6, new(0.48f, 0, 0)))
            kit.Strut(new(1.3f, 6.8f, -0.8f + (i * 0.08f)), new(1.3f, 6.8f, 0.8f - (i * 0.08f)), 0.04f, Palette.Steel);
    }

    private static void BuildDish(ModelKit kit)
    {
        kit.Block(Vector3.Zero, new(1.8f, 0.3f, 1.8f), Palette.Concrete);
        kit.Cylinder(new(0, 0.3f, 0), new(0, 2.4f, 0), 0.3f, Palette.Steel, 10, endRadius: 0.2f);
        using var _ = kit.At(0, 2.4f, 0, pitch: 48);
        kit.Lathe(Palette.White, 20, (0, 0), (1, 0.16f), (2, 0.7f), (1.96f, 0.74f), (1, 0.24f), (0, 0.1f));
        foreach (var i in kit.Round(3))
            kit.Strut(new(1.8f, 0.65f, 0), new(0, 2, 0), 0.05f, Palette.Steel);
        kit.Cylinder(new(0, 1.8f, 0), new(0, 2.15f, 0), 0.13f, Palette.Red);
    }

    private static void BuildGenerator(ModelKit kit)
    {
        kit.Block(Vector3.Zero, new(2.6f, 0.2f, 1.2f), Palette.DarkSteel);
        kit.Block(new(0, 0.2f, 0), new(2.4f, 1.25f, 1.1f), Palette.Yellow, 0.08f);
        foreach (var i in kit.Row(5, new(0, 0.16f, 0)))
            kit.Box(new(-0.5f, 0.5f, 0), new(1, 0.07f, 1.13f), Palette.DarkSteel.Flat, 0);
        kit.Box(new(0.65f, 0.95f, 0), new(0.6f, 0.5f, 1.13f), Palette.Plastic.Flat, 0);
        kit.Tube(Palette.DarkSteel, 0.06f, 8, new(-0.8f, 1.4f, 0), new(-0.8f, 2.1f, 0), new(-1, 2.25f, 0));
    }
}
