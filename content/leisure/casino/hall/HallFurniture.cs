using static Quarnby.Content.CasinoLook;
using static Quarnby.Content.Prints;

namespace Quarnby.Content;

/// <summary>All in the hall but its tables. What stands against a wall has its origin there, and faces forward (+z).</summary>
internal static class HallFurniture
{
    public const float CageDepth = 1.9f;
    private const float BarLength = 8,
        CageWidth = 4.4f;

    private static readonly Finish Crystal = Finish.Of("#FFD996").Flat with { Glow = 0.36f };
    private static readonly Finish[] Bottles =
    [
        Finish.Of("#2F6B3A", 0.8f),
        Finish.Of("#B5702A", 0.8f),
        Finish.Of("#D9D4C0", 0.8f),
        Finish.Of("#3D6E9E", 0.8f),
    ];

    public static readonly Prop Pillar =
            Piece("casino pillar", BuildPillar, Prop.Upright(0.8f, CasinoHall.Height, 0.8f)) with
            {
                Layer = "Default",
            },
        Bar =
            Piece("casino bar", BuildBar, Prop.Standing(0, 1.15f, BarLength, 1.1f, 2.3f)) with
            {
                Light = RoomLamps.Warm(2.6f, 4.5f, 0.8f),
            },
        Cage = Piece("casino cage", BuildCage, Prop.Standing(0, CageDepth / 2, CageWidth, 3.6f, CageDepth)) with { Layer = "Default" },
        Sofa = Piece("casino sofa", BuildSofa, Prop.Upright(2.4f, 0.9f, 0.9f)),
        Palm = Piece("casino palm", BuildPalm, Prop.Upright(0.6f, 1.5f, 0.6f)),
        Stool = Piece("casino stool", BuildStool),
        Drapes = Piece("casino drapes", BuildDrapes),
        Medallion = Flat("casino medallion", BuildMedallion),
        Sconce = Flat("casino sconce", BuildSconce),
        PosterFrame = Flat("casino poster", BuildPosterFrame),
        Chandelier = Flat("casino chandelier", BuildChandelier) with { Light = RoomLamps.Warm(-1.6f, 3.6f, 0.9f) };

    // The hall is large, and most of this is seen from across it.
    private static Prop Piece(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build, Furnishing.Baking with { LongestEdge = 2, Levels = 2, SwitchAt = [9], DropShare = 0.3f }), solids)
        {
            Layer = Furnishing.Layer,
            CastsShadow = false,
        };

    private static Prop Flat(string name, Action<ModelKit> build) =>
        new(ModelRecipe.Make(name, build, Printed)) { Layer = Furnishing.Layer, CastsShadow = false };

    private static void BuildPillar(ModelKit kit)
    {
        const float top = CasinoHall.Height;
        kit.Block(default, new(0.85f, 1, 0.85f), Mahogany, 0.02f);
        kit.Lathe(Brass, 14, (0.4f, 1), (0.4f, 1.08f), (0.32f, 1.16f));
        kit.Lathe(Marble, 14, (0.33f, 1.1f), (0.28f, top - 0.5f));
        kit.Lathe(Brass, 14, (0.29f, top - 0.6f), (0.33f, top - 0.35f), (0.48f, top - 0.18f));
        kit.Block(new(0, top - 0.18f, 0), new(1, 0.18f, 1), Mahogany, 0.02f);
    }

    private static void BuildChandelier(ModelKit kit)
    {
        kit.Lathe(Brass, 20, (0, -0.06f), (0.9f, -0.04f), (1, 0));
        kit.Strut(default, new(0, -0.9f, 0), 0.04f, Brass);
        kit.Lathe(Crystal, 12, (0, -1.8f), (0.2f, -1.68f), (0.42f, -1.42f), (0.12f, -0.85f));
        kit.Lathe(Brass, 12, (0.42f, -1.46f), (0.46f, -1.42f), (0.4f, -1.36f));
        foreach (var _ in kit.Round(8))
        {
            kit.Tube(Brass, 0.018f, 3, new(0, -1.42f, 0.42f), new(0, -1.52f, 0.68f), new(0, -1.3f, 0.85f));
            kit.Ball(new(0, -1.2f, 0.85f), new Vector3(0.07f, 0.11f, 0.07f), Bulb, 3);
        }
    }

    private static void BuildSconce(ModelKit kit)
    {
        kit.Box(new(0, -0.1f, 0.03f), new(0.14f, 0.7f, 0.06f), Brass, 0);
        foreach (var _ in kit.BothSides())
        {
            kit.Tube(Brass, 0.015f, 3, new(0, -0.25f, 0.05f), new(0.22f, -0.2f, 0.18f), new(0.22f, 0, 0.18f));
            using (kit.At(0.22f, 0, 0.18f))
                kit.Lathe(Crystal, 8, (0, 0), (0.12f, 0), (0.07f, 0.22f));
        }
    }

    private static void BuildDrapes(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        foreach (var fold in kit.Row(4, new(0.17f, 0, 0)))
            kit.Cylinder(new(1.25f, 0, 0.08f), new(1.25f, 4.2f, 0.08f), 0.11f, Velvet.Darker(1 - (0.12f * (fold % 2))), 6, 0);
        kit.Block(new(0, 4.1f, 0.14f), new(3.9f, 0.35f, 0.28f), Brass, 0.03f);
        kit.Block(new(0, 1.1f, 0.04f), new(2.4f, 3, 0.06f), Finish.Of("#16302A", 0).Flat, 0);
        kit.Cylinder(new(0, 2.9f, 0), new(0, 2.9f, 0.09f), 0.95f, Brass.Flat, 28, 0);
        kit.Cylinder(new(0, 2.9f, 0), new(0, 2.9f, 0.1f), 0.86f, Marble.Flat, 28, 0);
        using (kit.At(0, 2.9f, 0.11f, yaw: 180, pitch: -90))
            foreach (var suit in kit.Round(4))
                kit.Suit(AlternatingSuits[suit], 0, 0.43f, 0.52f, 0);
    }

    private static void BuildMedallion(ModelKit kit)
    {
        kit.Disc(Gilt.Darker(0.7f), 0, 0, 2.1f, 0.008f, 40);
        kit.Disc(Finish.Of("#16302A", 0), 0, 0, 1.98f, 0.011f, 40);
        foreach (var ray in kit.Round(8))
        {
            var tip = ray % 2 == 0 ? 1.85f : 1.25f;
            kit.Print(Gilt.Darker(0.75f), 0.014f, new(0, 0), new(0.24f, 0.58f), new(0, tip));
            kit.Print(Gilt.Darker(0.55f), 0.014f, new(0, 0), new(-0.24f, 0.58f), new(0, tip));
        }
    }

    private static void BuildSofa(ModelKit kit)
    {
        kit.Block(default, new(2.3f, 0.25f, 0.8f), Mahogany, 0.02f);
        foreach (var _ in kit.Row(3, new(0.68f, 0, 0)))
        {
            kit.Block(new(-0.68f, 0.25f, 0.06f), new(0.67f, 0.2f, 0.74f), Baize.Darker(0.8f), 0.06f);
            kit.Block(new(-0.68f, 0.4f, -0.3f), new(0.67f, 0.58f, 0.22f), Baize.Darker(0.8f), 0.08f);
        }
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.12f, 0.2f, 0), new(0.2f, 0.48f, 0.86f), Baize.Darker(0.7f), 0.08f);
    }

    private static void BuildPalm(ModelKit kit)
    {
        kit.Lathe(Brass, 10, (0.2f, 0), (0.32f, 0.5f), (0.34f, 0.56f), (0.28f, 0.56f));
        kit.Lathe(Leather, 10, (0.29f, 0.53f), (0, 0.53f));
        kit.Cylinder(new(0, 0.5f, 0), new(0, 1.45f, 0), 0.05f, Palette.Wood.Darker(0.6f), 5, 0);
        foreach (var i in kit.Round(9))
            using (kit.At(0, 1.4f, 0, pitch: 22 + (i % 3 * 26)))
                kit.Ball(new(0, 0.42f, 0), new Vector3(0.13f, 0.45f, 0.02f), Finish.Of(i % 2 == 0 ? "#3F7438" : "#578A40", 0.2f).Flat, 4);
    }

    private static void BuildStool(ModelKit kit)
    {
        kit.Lathe(Brass, 10, (0.2f, 0), (0.03f, 0.05f), (0.03f, 0.56f));
        kit.Lathe(Velvet, 12, (0, 0.55f), (0.2f, 0.56f), (0.21f, 0.62f), (0.16f, 0.66f), (0, 0.67f));
    }

    private static void BuildBar(ModelKit kit)
    {
        kit.Block(new(0, 0, 1.95f), new(BarLength, 1.05f, 0.55f), Mahogany, 0.01f);
        kit.Block(new(0, 1.05f, 2), new(BarLength + 0.2f, 0.06f, 0.8f), Marble, 0.02f);
        foreach (var i in kit.Row(8, new(1, 0, 0)))
        {
            HouseParts.Pane(kit, Velvet.Flat, new(-3.5f, 0.6f, 2.225f), 0.8f, 0.65f, 0.02f);
            if (i is 0 or 3 or 4 or 7)
                using (kit.At(-3.5f, 0, 2.7f))
                    BuildStool(kit);
        }
        kit.Block(new(0, 0, 0.25f), new(BarLength, 1, 0.5f), Mahogany, 0.01f);
        kit.Block(new(0, 1, 0.05f), new(BarLength, 2, 0.06f), Finish.Of("#A8703A", 0.5f).Flat with { Glow = 0.05f }, 0);
        kit.Block(new(0, 3, 0.25f), new(BarLength + 0.2f, 0.25f, 0.5f), Mahogany, 0.02f);
        foreach (var shelf in kit.Row(3, new(0, 0.58f, 0)))
        {
            kit.Box(new(0, 1.25f, 0.18f), new(BarLength, 0.04f, 0.26f), Brass.Flat, 0);
            foreach (var i in kit.Row(18, new(0.43f, 0, 0)))
                using (kit.At(-3.65f, 1.27f, 0.2f))
                    kit.Lathe(
                        Bottles[((i / 3) + shelf) % Bottles.Length].Flat,
                        5,
                        (0.055f, 0),
                        (0.055f, 0.22f),
                        (0.018f, 0.29f),
                        (0.016f, 0.4f)
                    );
        }
    }

    private static void BuildCage(ModelKit kit)
    {
        const float front = CageDepth - 0.1f;
        kit.Block(new(0, 0, front), new(CageWidth, 1.05f, 0.2f), Mahogany, 0.01f);
        kit.Block(new(0, 1.05f, front), new(CageWidth + 0.1f, 0.05f, 0.45f), Marble, 0.015f);
        kit.Block(new(0, 2.4f, CageDepth / 2), new(CageWidth, 1.25f, CageDepth), Mahogany, 0.02f);
        kit.Box(new(0, 3.02f, CageDepth), new(CageWidth - 0.3f, 1.05f, 0.02f), Board.Flat, 0);
        kit.Box(new(0, 0.62f, CageDepth), new(2.2f, 0.5f, 0.02f), Board.Flat, 0);
        kit.Block(new(0, 0, 0.06f), new(CageWidth, 2.4f, 0.06f), Finish.Of("#4F7A68").Flat with { Glow = 0.03f }, 0);
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new((CageWidth / 2) - 0.08f, 0, CageDepth / 2), new(0.16f, 2.4f, CageDepth), Mahogany, 0.01f);
            for (var x = 0.5f; x < (CageWidth / 2) - 0.2f; x += 0.16f)
                kit.Cylinder(new(x, 1.1f, front), new(x, 2.4f, front), 0.014f, Brass.Flat, 4, 0);
        }
        foreach (var i in kit.Row(6, new(0.09f, 0, 0)))
            kit.Cylinder(
                new(0.7f, 1.1f, front + 0.14f),
                new(0.7f, 1.16f + (i * 5 % 4 * 0.03f), front + 0.14f),
                0.03f,
                new(ChipButton.ChipPalette[i]),
                8,
                0
            );
    }

    private static void BuildPosterFrame(ModelKit kit)
    {
        kit.Box(new(0, 0, 0.03f), new(3.3f, 2.6f, 0.06f), Brass, 0.02f);
        kit.Box(new(0, 0, 0.04f), new(3.1f, 2.4f, 0.06f), Finish.Of("#16302A", 0).Flat, 0);
    }
}
