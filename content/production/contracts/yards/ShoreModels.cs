using static Quarnby.Content.HarvestModels;

namespace Quarnby.Content;

/// <summary>The things of the two customers by the sea: the fisherman and the guest house.</summary>
internal static class ShoreModels
{
    private static readonly Finish Tar = Finish.Of("#4A3C34"),
        Fish = Finish.Of("#B8C4C8", 0.5f);

    public static readonly Prop Boat = Make("boat on trestles", BuildBoat, Prop.Upright(3, 3, 8.5f));
    public static readonly Prop Smokehouse = Make("smokehouse", BuildSmokehouse, Prop.Upright(5, 4, 4));
    public static readonly Prop Nets = Make("drying nets", BuildNets, Prop.Upright(6, 2.4f, 0.2f)) with { Topples = true };
    public static readonly Prop FishRack = Make("fish rack", BuildFishRack, Prop.Upright(3.2f, 1.9f, 0.8f)) with { Topples = true };
    public static readonly Prop Catch = Make("fish boxes", BuildCatch, Prop.Upright(1.6f, 0.7f, 0.7f)) with { Topples = true };
    public static readonly Prop GuestHouse = Make("guest house", BuildGuestHouse, Prop.Upright(16, 8, 8)) with
    {
        Layer = "Buildings",
        Light = LampLight.Window with { Position = new(0, 2, 6) },
    };
    public static readonly Prop Garden = Make("guest garden", BuildGarden) with { CastsShadow = false };
    public static readonly Prop Terrace = Make("guest terrace", BuildTerrace);
    public static readonly Prop BoilerShed = Make("boiler shed", BuildBoilerShed, Prop.Upright(5, 3.5f, 4));

    private static void BuildBoat(ModelKit kit)
    {
        using (kit.At(0, 0, 0, yaw: 90))
        {
            TradeYardModels.Trestle(kit, -2, 0.8f, 2.4f, Palette.Wood);
            TradeYardModels.Trestle(kit, 2.4f, 0.8f, 2.4f, Palette.Wood);
        }
        // Planks that overlap, each wider and longer than the one below.
        Finish[] strakes = [Palette.Red, Palette.Red, Palette.White, Palette.Blue, Palette.Blue, Palette.White];
        for (var i = 0; i < strakes.Length; i++)
            Strake(kit, 0.93f + (i * 0.26f), 0.55f + (0.42f * MathF.Sqrt(i)), 3.4f + (i * 0.24f), 0.28f, strakes[i]);
        Strake(kit, 2.37f, 1.34f, 4.3f, 0.03f, Palette.Wood.Flat);
        kit.Block(new(0, 2.35f, -1.5f), new(1.7f, 1.6f, 1.9f), Palette.White, 0.06f);
        kit.Block(new(0, 3.95f, -1.45f), new(2, 0.1f, 2.3f), Palette.Red);
        kit.Box(new(0, 3.45f, -1.3f), new(1.74f, 0.5f, 1.1f), Palette.Glass, 0);
        kit.Box(new(0, 3.45f, -1.5f), new(1.3f, 0.5f, 1.94f), Palette.Glass, 0);
        kit.Cylinder(new(0, 2.35f, 1.2f), new(0, 6.2f, 1.2f), 0.07f, Palette.Wood);
        kit.Strut(new(0, 6.1f, 1.2f), new(0, 2.4f, 4.4f), 0.03f, Tar);
        kit.Strut(new(0, 3.2f, 1.2f), new(0, 5, -1.6f), 0.08f, Palette.Wood);
        kit.Box(new(0, 1.1f, -3.9f), new(0.07f, 1, 0.6f), Palette.DarkSteel);
        foreach (var _ in kit.BothSides())
        foreach (var i in kit.Row(3, new(0, 0, 1.4f)))
            kit.Ball(new(1.58f, 1.95f, -2), new Vector3(0.15f, 0.26f, 0.15f), Palette.Orange);
    }

    private static void Strake(ModelKit kit, float y, float half, float bow, float height, Finish finish)
    {
        using var _ = kit.At(0, y, 0);
        Vector2[] side = [new(0.78f * half, -3.6f), new(half, -1.6f), new(half, 0.8f), new(0.68f * half, 0.64f * bow)];
        kit.Plate(
            finish,
            Facing.Up,
            height,
            0.03f,
            [.. side, new(0, bow), .. Enumerable.Reverse(side).Select(static p => p with { X = -p.X })]
        );
    }

    private static void BuildSmokehouse(ModelKit kit)
    {
        HouseParts.Walls(kit, default, new(5, 2.7f, 4), Tar);
        HouseParts.GabledRoof(kit, new(0, 2.7f, 0), 5, 4, 1.7f, HouseParts.Terracotta, Tar);
        HouseParts.Door(kit, new(-1.1f, 0.1f, 2), Palette.Red);
        HouseParts.Window(kit, new(1.2f, 1.6f, 2), 0, 0.9f, 0.8f, Palette.Blue);
        foreach (var _ in kit.BothSides())
            HouseParts.Chimney(kit, new(1.3f, 3.9f, 0), 1.4f);
    }

    private static void BuildNets(ModelKit kit)
    {
        var twine = Finish.Of("#3F7068");
        foreach (var i in kit.Row(3, new(3, 0, 0)))
            kit.Cylinder(new(-3, 0, 0), new(-3, 2.6f, 0), 0.06f, Palette.Wood, 6);
        kit.Strut(new(-3.2f, 2.45f, 0), new(3.2f, 2.45f, 0), 0.07f, Palette.Wood);
        foreach (var i in kit.Row(17, new(0.28f, 0, 0)))
        {
            kit.Strut(new(-2.9f, 2.45f, 0.05f), new(-1.7f, 0.5f, 0.3f), 0.03f, twine);
            kit.Strut(new(-1.7f, 2.45f, 0.05f), new(-2.9f, 0.5f, 0.3f), 0.03f, twine);
        }
        foreach (var i in kit.Row(9, new(0.7f, 0, 0)))
            kit.Ball(new(-2.8f, 0.5f, 0.3f), 0.11f, i % 2 == 0 ? Palette.Orange : Palette.White, 4);
    }

    private static void BuildFishRack(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        foreach (var z in (ReadOnlySpan<float>)[-0.45f, 0.45f])
            kit.Strut(new(1.5f, 0, z), new(1.5f, 2, 0), 0.08f, Palette.Wood);
        foreach (var row in kit.Row(2, new(0, -0.7f, 0.16f)))
        {
            kit.Strut(new(-1.7f, 1.85f, 0), new(1.7f, 1.85f, 0), 0.05f, Palette.Wood);
            foreach (var i in kit.Row(9, new(0.3f, 0, 0)))
                kit.Ball(new(-1.2f, 1.56f, 0), new Vector3(0.08f, 0.27f, 0.035f), row == 0 ? Fish : Finish.Of("#C98A3B", 0.4f), 4);
        }
    }

    private static void BuildCatch(ModelKit kit)
    {
        foreach (
            var (x, y, finish) in (ReadOnlySpan<(float, float, Finish)>)
                [(-0.42f, 0, Palette.Blue), (-0.4f, 0.32f, Palette.White), (0.42f, 0, Palette.Orange)]
        )
        {
            kit.Block(new(x, y, 0), new(0.78f, 0.3f, 0.6f), finish);
            foreach (var i in kit.Row(4, new(0, 0, 0.125f)))
                kit.Ball(new(x, y + 0.31f, -0.19f), new Vector3(0.3f, 0.04f, 0.055f), Fish, 4);
        }
    }

    private static void BuildGuestHouse(ModelKit kit)
    {
        var wall = Finish.Of("#EED9B4");
        HouseParts.Walls(kit, default, new(16, 6, 8), wall);
        HouseParts.GabledRoof(kit, new(0, 6, 0), 16, 8, 2.4f, HouseParts.Terracotta, wall);
        HouseParts.Chimney(kit, new(5, 7.2f, -1), 1.9f);
        HouseParts.Door(kit, new(0, 0.1f, 4), Palette.Teal);
        for (var i = -2; i <= 2; i++)
        {
            HouseParts.Window(kit, new(i * 3.1f, 4.55f, 4), i + 5, 1.2f, 1.5f, Palette.Teal);
            if (i != 0)
                HouseParts.Window(kit, new(i * 3.1f, 1.7f, 4), i + 2, 1.5f, 1.4f, Palette.Teal);
        }
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
            using (kit.At(8 * side, 0, 0, yaw: 90 * side))
                foreach (var floor in kit.Row(2, new(0, 2.85f, 0)))
                    HouseParts.Window(kit, new(0, 1.7f, 0), floor + side + 2, 1.3f, 1.4f, Palette.Teal);
        kit.Box(new(0, 3.05f, 4.8f), new(16, 0.18f, 1.6f), HouseParts.Frame);
        kit.Box(new(0, 4.05f, 5.5f), new(16, 0.08f, 0.1f), HouseParts.Frame);
        foreach (var i in kit.Row(6, new(3.14f, 0, 0)))
            kit.Block(new(-7.85f, 0, 5.5f), new(0.16f, 4.05f, 0.16f), HouseParts.Frame);
        foreach (var i in kit.Row(40, new(0.4f, 0, 0)))
            kit.Strut(new(-7.8f, 3.1f, 5.5f), new(-7.8f, 4.05f, 5.5f), 0.05f, HouseParts.Frame);
        foreach (var i in kit.Row(5, new(3.1f, 0, 0)))
        {
            kit.Box(new(-6.2f, 3.85f, 5.68f), new(1.3f, 0.22f, 0.24f), HouseParts.Brown);
            kit.Ball(new(-6.2f, 4.05f, 5.68f), new Vector3(0.68f, 0.18f, 0.18f), Finish.Of(i % 2 == 0 ? "#D9506A" : "#E8A92E"), 5, 0.3f, i);
        }
    }

    /// <summary>A lawn with a paved court, laid over the whole lot.</summary>
    private static void BuildGarden(ModelKit kit)
    {
        var paving = Finish.Of("#B9AE98").Flat;
        kit.Block(Vector3.Zero, new(29.4f, 0.012f, 27.4f), Finish.Of("#6F8F45").Flat, 0);
        kit.Block(new(0.2f, 0, 5), new(8.4f, 0.026f, 18), paving, 0);
        kit.Block(new(9.4f, 0, -0.5f), new(10, 0.026f, 15), paving, 0);
        kit.Block(new(-8, 0, -2.5f), new(8, 0.026f, 3), paving, 0);
    }

    private static void BuildTerrace(ModelKit kit)
    {
        foreach (var i in kit.Row(18, new(0.5f, 0, 0)))
            kit.Block(new(-4.25f, 0, 0), new(0.48f, 0.04f, 8), Palette.Wood.Darker(1 - (i % 3 * 0.05f)).Flat, 0);
        foreach (var _ in kit.Round(2))
        {
            foreach (var side in kit.BothSides())
                kit.Block(new(4.4f, 0, 3.9f), new(0.12f, 3.1f, 0.12f), HouseParts.Frame);
            kit.Tube(
                Palette.DarkSteel,
                0.015f,
                4,
                new(-4.4f, 3.05f, 3.9f),
                new(-2, 2.75f, 3.9f),
                new(2, 2.75f, 3.9f),
                new(4.4f, 3.05f, 3.9f)
            );
            for (var x = -3.6f; x < 4; x += 0.9f)
                kit.Ball(new(x, 2.67f + (MathF.Max(0, MathF.Abs(x) - 2) / 8), 3.9f), 0.08f, Palette.Lit.Flat, 4);
        }
    }

    private static void BuildBoilerShed(ModelKit kit)
    {
        var brick = Finish.Of("#9A5B45");
        HouseParts.Walls(kit, default, new(5, 2.8f, 4), brick);
        HouseParts.GabledRoof(kit, new(0, 2.8f, 0), 5, 4, 1, HouseParts.Slate, brick);
        HouseParts.Door(kit, new(-1.2f, 0.1f, 2), Palette.Steel);
        kit.Cylinder(new(1.4f, 3, -0.6f), new(1.4f, 8, -0.6f), 0.25f, Palette.DarkSteel);
        kit.Tube(Palette.Chrome, 0.12f, 8, new(-2.4f, 2.3f, 0), new(-6.6f, 2.3f, 0));
    }
}
