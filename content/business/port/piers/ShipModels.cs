using static Quarnby.Content.ShipHull;

namespace Quarnby.Content;

/// <summary>The port's two ships, which lie with their starboard side (+x) to the quay.</summary>
internal static class ShipModels
{
    private const float Storey = 2.5f,
        HouseAt = -25;

    public static readonly Vector3 FunnelTop = new(0, Deck + 11.5f, -30.6f);

    private static readonly Baking Afloat = Baking.Floating with
    {
        Reach = 2.5f,
        LongestEdge = 9,
        DropShare = 0.6f,
        SwitchAt = [90, 180, 360],
    };
    private static readonly Baking Plain = Baking.Floating with { Levels = 1, LongestEdge = 40 };
    private static readonly Finish Pane = Palette.Glass with { Glow = 0.7f };

    /// <summary>With an open hold, and pipes for what is liquid.</summary>
    public static readonly Model Export = ModelRecipe.Make("export ship", BuildExport, Afloat);

    /// <summary>With containers and a derrick of its own.</summary>
    public static readonly Model Import = ModelRecipe.Make("import ship", BuildImport, Afloat);

    public static readonly Model MooringLines = ModelRecipe.Make("mooring lines", BuildLines, Plain, vanishAt: 140);

    /// <summary>The bow wave and the wake at full speed.</summary>
    public static readonly Model Foam = ModelRecipe.Make("ship's foam", BuildFoam, Plain);

    private static void BuildExport(ModelKit kit)
    {
        ShipHull.Build(kit, Finish.Of("#B5382A", 0.35f));
        Superstructure(kit, Palette.Orange);
        Hatch(kit, 0, 15, isOpen: true);
        Hatch(kit, 14.4f, 11, isOpen: false);
        foreach (var _ in kit.BothSides())
        {
            kit.Tube(
                Palette.Yellow,
                0.2f,
                6,
                new(4.9f, Deck, -19),
                new(4.9f, Deck + 0.7f, -19),
                new(4.9f, Deck + 0.7f, 19),
                new(4.9f, Deck, 19)
            );
            kit.Cylinder(new(2.2f, Deck + 1.8f, -18.6f), new(2.2f, Deck + 1.8f, -9.4f), 1.7f, Palette.Cream, 14, 0.35f);
            foreach (var z in (ReadOnlySpan<float>)[-16.6f, -11.4f])
                kit.Cylinder(new(2.2f, Deck + 1.8f, z - 0.25f), new(2.2f, Deck + 1.8f, z + 0.25f), 1.76f, Palette.Orange, 14, 0);
            kit.Tube(
                Palette.Yellow,
                0.2f,
                6,
                new(2.2f, Deck + 3.4f, -14),
                new(2.2f, Deck + 4, -14),
                new(4.9f, Deck + 4, -14),
                new(4.9f, Deck + 0.7f, -14)
            );
        }
    }

    private static void BuildImport(ModelKit kit)
    {
        ShipHull.Build(kit, Finish.Of("#2C5C94", 0.35f));
        Superstructure(kit, Palette.Blue);
        Hatch(kit, 1, 8, isOpen: true);
        ReadOnlySpan<Finish> paints = [Palette.Red, Palette.Teal, Palette.Yellow, Palette.Cream, Palette.Orange];
        ReadOnlySpan<(float Z, int Tiers)> bays = [(-16.6f, 3), (-10.2f, 2), (9, 2), (15.4f, 2)];
        for (var bay = 0; bay < bays.Length; bay++)
        for (var row = 0; row < 4; row++)
        for (var tier = 0; tier < bays[bay].Tiers - ((bay + row) % 3 == 1 ? 1 : 0); tier++)
        {
            var foot = new Vector3((row - 1.5f) * 2.55f, Deck + (tier * 2.6f), bays[bay].Z);
            BoatProps.DeckContainer(kit, foot, paints[((bay * 3) + row + (tier * 2)) % paints.Length], isRibbed: row is 0 or 3);
        }
        Derrick(kit, new(0, Deck, -5));
    }

    private static void Hatch(ModelKit kit, float z, float length, bool isOpen)
    {
        const float width = 8.4f,
            height = 1.3f;
        var coaming = Finish.Of("#8A9190", 0.2f);
        using var _ = kit.At(0, Deck, z);
        foreach (var side in kit.Round(2))
        {
            kit.Block(new(width / 2, 0, 0), new(0.3f, height, length), coaming, 0.04f);
            kit.Block(new(0, 0, length / 2), new(width + 0.3f, height, 0.3f), coaming, 0.04f);
        }
        if (isOpen)
            kit.Block(default, new(width, 0.06f, length), Finish.Of("#15181B").Flat, 0);
        else
            foreach (var cover in kit.Row(4, new(0, 0, length / 4)))
                kit.Block(new(0, height, -0.375f * length), new(width + 0.5f, 0.3f, (length / 4) - 0.12f), Palette.Orange, 0.06f);
    }

    private static void Derrick(ModelKit kit, Vector3 foot)
    {
        var (head, tip) = (foot + new Vector3(0, 11, 0), foot + new Vector3(1.5f, 10.5f, 9));
        kit.Cylinder(foot, head, 0.6f, Palette.Yellow, 10, endRadius: 0.35f);
        kit.Block(foot + new Vector3(0, 3, 0), new(2.2f, 2.2f, 2.2f), Palette.Yellow, 0.1f);
        kit.Block(foot + new Vector3(0, 4, 0.2f), new(2.26f, 0.8f, 1.9f), Pane, 0);
        kit.Beam(foot + new Vector3(0, 3.4f, 1), tip, 0.5f, 0.5f, Palette.Yellow, 0.03f);
        kit.Strut(head, tip, 0.08f, Palette.DarkSteel);
        kit.Strut(tip, tip with { Y = Deck + 5 }, 0.08f, Palette.DarkSteel);
        kit.Ball(tip with { Y = Deck + 5 }, 0.35f, Palette.Red);
    }

    private static void Superstructure(ModelKit kit, Finish livery)
    {
        const int storeys = 3;
        for (var floor = 0; floor < storeys; floor++)
            Cabins(kit, new(0, Deck + (floor * Storey), HouseAt - (floor == 0 ? 1.5f : 0)), 9 - (0.5f * floor), floor == 0 ? 11 : 7.6f);
        Bridge(kit, new(0, Deck + (storeys * Storey), HouseAt + 0.6f), livery);

        var funnel = FunnelTop with { Y = Deck + Storey };
        kit.Cylinder(funnel, FunnelTop, 1.4f, livery, 12, 0, endRadius: 1.15f);
        kit.Cylinder(FunnelTop - new Vector3(0, 2.6f, 0), FunnelTop - new Vector3(0, 1.6f, 0), 1.28f, Palette.White, 12, 0);
        kit.Cylinder(FunnelTop - new Vector3(0, 0.8f, 0), FunnelTop + new Vector3(0, 0.1f, 0), 1.24f, Palette.DarkSteel, 12, 0);
        Mast(kit, new(0, Deck + (4 * Storey), HouseAt), 4);
        Mast(kit, new(0, Forecastle, 29.5f), 8);
        foreach (var _ in kit.BothSides())
        {
            kit.Ball(new(3.6f, Deck + Storey + 0.9f, -31), new Vector3(0.85f, 0.85f, 2), Palette.Orange);
            using (kit.At(4.56f, Deck + 1.3f, -31, roll: 90))
                kit.Lathe(Palette.Red, 10, (0.24f, -0.06f), (0.42f, -0.06f), (0.42f, 0.06f), (0.24f, 0.06f), (0.24f, -0.06f));
        }
    }

    private static void Cabins(ModelKit kit, Vector3 foot, float width, float length)
    {
        using var _ = kit.At(foot);
        kit.Block(default, new(width, Storey - 0.14f, length), Palette.White, 0.1f);
        kit.Block(new(0, Storey - 0.14f, 0), new(width + 1, 0.14f, length + 0.8f), Palette.White, 0);
        foreach (var window in kit.Row(4, new(0, 0, length / 5)))
            kit.Block(new(0, 1.15f, -0.3f * length), new(width + 0.06f, 0.7f, 0.7f), Pane, 0);
        foreach (var window in kit.Row(4, new(width / 5, 0, 0)))
            kit.Block(new(-0.3f * width, 1.15f, 0), new(0.7f, 0.7f, length + 0.06f), Pane, 0);
    }

    private static void Bridge(ModelKit kit, Vector3 foot, Finish livery)
    {
        using var _ = kit.At(foot);
        kit.Block(default, new(8.6f, Storey - 0.2f, 5.4f), Palette.White, 0.1f);
        kit.Block(new(0, 0, 1), new(2 * HalfBeam, 1, 2.6f), Palette.White, 0.06f);
        kit.Block(new(0, 1.15f, 0.4f), new(8.66f, 0.9f, 4.7f), Pane, 0);
        kit.Block(new(0, Storey - 0.2f, 0), new(9.4f, 0.2f, 6.2f), livery, 0);
        foreach (var mullion in kit.Row(7, new(1.2f, 0, 0)))
            kit.Block(new(-3.6f, 1.15f, 2.75f), new(0.12f, 0.9f, 0.08f), Palette.White.Flat, 0);
        kit.Box(new(HalfBeam, 0.6f, 1), new(0.5f), Palette.Warning with { Color = Color.Hex("#2FD06A") }, 0);
        kit.Box(new(-HalfBeam, 0.6f, 1), new(0.5f), Palette.Warning, 0);
    }

    private static void Mast(ModelKit kit, Vector3 foot, float height)
    {
        using var _ = kit.At(foot);
        kit.Cylinder(default, new(0, height, 0), 0.22f, Palette.White, 6, 0, endRadius: 0.1f);
        kit.Strut(new(-1.5f, 0.7f * height, 0), new(1.5f, 0.7f * height, 0), 0.12f, Palette.White);
        kit.Box(new(0, height, 0), new(0.45f), Palette.Lit, 0);
    }

    /// <summary>To the quay's bollards, which stand every 12 m.</summary>
    private static void BuildLines(ModelKit kit)
    {
        Line(new(2.9f, Forecastle, 32), 36);
        Line(new(HalfBeam, Deck, 14), 24);
        Line(new(HalfBeam, Deck, -15), -24);
        Line(new(5.7f, Deck, -32), -48);

        void Line(Vector3 aboard, float along)
        {
            var bollard = new Vector3(8, 2.8f, along);
            kit.Tube(Finish.Of("#CDBB8E"), 0.06f, 5, aboard, ((aboard + bollard) / 2) - new Vector3(0, 0.35f, 0), bollard);
        }
    }

    private static void BuildFoam(ModelKit kit)
    {
        var foam = Finish.Of("#EAF4F4", 0.3f);
        foreach (var side in kit.BothSides())
            for (var i = 0; i < 12; i++)
            {
                var (fading, dice) = (1 - (i / 13f), Patches.Dice(i, side, 96));
                kit.Ball(new(1.2f + (2.6f * MathF.Sqrt(i)), 0, 30 - (3.6f * i)), new Vector3(1.3f, 1.2f, 3.4f) * fading, foam, 4, 0.25f, i);
                kit.Ball(
                    new(1.2f + (0.3f * i) + dice, 0, -32 - (3.6f * i)),
                    new Vector3(2.2f, 0.7f, 3.2f) * fading,
                    foam,
                    4,
                    0.25f,
                    i + side
                );
            }
    }
}
