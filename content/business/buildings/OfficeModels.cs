using static Quarnby.Content.BuildingParts;

namespace Quarnby.Content;

/// <summary>The company's office: two storeys at first, then a wing on each side, a third storey and a glass tower.</summary>
internal static partial class OfficeModels
{
    private const float Storey = 3.4f,
        Front = 5.5f;

    public static readonly Vector3 Size = new(2 * HalfWidth, Lobby + Storey, 2 * Front),
        NameAt = new(0, Size.Y + 1.2f, Front + 0.24f);
    public static readonly Vector2 NameSize = new(9.6f, 1.6f);

    private static readonly Finish Plaster = Finish.Of("#E9DFC8"),
        Trim = Palette.Teal with { Gloss = 0.25f },
        Roof = Finish.Of("#77797A"),
        Pane = Finish.Of("#4F8496", 0.9f).Flat with { Glow = 0.5f };

    public static readonly Prop Main = Part("office", BuildMain, MainSolids).LitAt(new(0, 3, Front + 2));

    public static readonly Prop[] Levels =
    [
        Main,
        Part("office west wing", BuildWestWing, Prop.Standing(-13, -1, 8, Storey, 9)),
        Part("office east wing", BuildEastWing, Prop.Standing(13, -1, 8, 2 * Storey, 9)),
        Part("office third storey", BuildPenthouse),
        Part("office tower", BuildTower, Prop.Standing(-6.5f, 9, 3, 0.6f, 3)),
    ];

    private static void BuildMain(ModelKit kit)
    {
        GroundFloor(kit);
        Storeys(kit, new(0, Lobby, 0), Size.X, Size.Z, 1);
        kit.Block(new(0, -0.3f, Front + 3.5f), new(6, 0.35f, 7), Palette.Concrete, 0.02f);
        kit.Block(new(0, GlassTop, Front + 0.1f), new(6.2f, Size.Y - GlassTop, 0.3f), Trim, 0.03f);
        kit.Window(
            new(0, Lobby + 1.55f, Front + 0.25f),
            5.4f,
            2.8f,
            Palette.Chrome,
            Pane with
            {
                Glow = 0.85f,
            },
            columns: 4,
            hasSill: false
        );
        kit.Box(new(0, 3.7f, Front + 1.6f), new(7, 0.26f, 3), Trim, 0.04f);
        kit.Box(new(0, 3.55f, Front + 1.8f), new(3, 0.06f, 0.3f), Palette.Lit.Flat, 0);
        foreach (var side in kit.BothSides())
        {
            kit.Strut(new(3.2f, 3.8f, Front + 2.8f), new(3, 5.9f, Front + 0.2f), 0.06f, Palette.Chrome);
            Planter(kit, new(8.4f, 0, Front + 0.9f), side + 2);
        }
        kit.Box(NameAt with { Z = Front + 0.05f }, new(NameSize.X + 0.7f, NameSize.Y + 0.5f, 0.26f), Palette.White, 0.04f);
        kit.Box(NameAt with { Z = Front + 0.05f }, new(NameSize.X + 0.4f, NameSize.Y + 0.2f, 0.32f), Navy, 0);
        kit.Block(new(-5, Size.Y, -2), new(2.2f, 1.3f, 1.5f), Palette.Steel, 0.06f);
        Flag(kit, new(8.4f, Size.Y, Front - 0.6f), 4.5f, Trim);
    }

    private static void BuildWestWing(ModelKit kit) => Storeys(kit, new(-13, 0, -1), 8, 9, 1);

    private static void BuildEastWing(ModelKit kit)
    {
        Storeys(kit, new(13, 0, -1), 8, 9, 2);
        foreach (var _ in kit.Row(3, new(0, 0, -2.5f)))
            kit.Beam(new(13, (2 * Storey) + 0.5f, 2.4f), new(13, (2 * Storey) + 1.3f, 0.8f), 6, 0.08f, Finish.Of("#2B4468", 0.8f));
    }

    private static void BuildPenthouse(ModelKit kit)
    {
        Storeys(kit, new(0, Size.Y, -1.2f), 15.5f, 8, 1);
        kit.Box(new(0, Size.Y + Storey + 0.45f, -0.6f), new(16.8f, 0.2f, 10), Palette.White, 0.04f);
    }

    private static void BuildTower(ModelKit kit)
    {
        const int floors = 4;
        using (kit.At(-13, Storey, -1))
        {
            foreach (var floor in kit.Row(floors, new(0, Storey, 0)))
            {
                kit.Block(default, new(7, Storey, 7), Trim, 0);
                kit.Block(new(0, Storey - 0.3f, 0), new(7.4f, 0.34f, 7.4f), Palette.White, 0.03f);
                foreach (var side in kit.Round(4))
                    kit.Window(
                        new(0, 1.75f, 3.5f),
                        6.3f,
                        2.4f,
                        Palette.Chrome,
                        Pane with
                        {
                            Glow = (floor + side) % 3 * 0.4f,
                        },
                        4,
                        hasSill: false
                    );
            }
            const float top = floors * Storey;
            kit.Cylinder(new(0, top, 0), new(0, top + 5, 0), 0.2f, Palette.Chrome, 6, 0, 0.05f);
            kit.Ball(new(0, top + 5, 0), 0.22f, Palette.Warning);
        }
        Fountain(kit, new(-6.5f, 0, 9));
    }

    /// <summary>A block with rows of windows all round and a flat roof.</summary>
    private static void Storeys(ModelKit kit, Vector3 foot, float width, float depth, int count)
    {
        using var _ = kit.At(foot);
        var height = count * Storey;
        if (foot.Y == 0)
            Walls(kit, new(width, height, depth), Plaster);
        else
            kit.Block(default, new(width, height, depth), Plaster, 0.05f);
        kit.Block(new(0, height - 0.2f, 0), new(width + 0.3f, 0.5f, depth + 0.3f), Trim, 0.04f);
        kit.Block(new(0, height, 0), new(width - 0.3f, 0.34f, depth - 0.3f), Roof, 0);
        foreach (var side in kit.Round(4))
        {
            var (length, wall) = side % 2 == 0 ? (width, depth / 2) : (depth, width / 2);
            var windows = (int)(length / 2.6f);
            var pitch = length / windows;
            foreach (var floor in kit.Row(count, new(0, Storey, 0)))
            foreach (var i in kit.Row(windows, new(pitch, 0, 0)))
                HouseParts.Window(kit, new((pitch - length) / 2, 1.8f, wall), i + side + (floor * 2), 1.8f, 1.6f);
        }
    }
}
