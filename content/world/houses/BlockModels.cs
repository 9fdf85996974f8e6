namespace Quarnby.Content;

/// <summary>Five-floor apartment blocks, 34 × 12 m.</summary>
internal static class BlockModels
{
    private const float Width = 34,
        Depth = 12,
        Floor = 3,
        Step = 3.05f;
    private const int Floors = 5,
        Columns = 11;

    private static readonly Baking Light = new()
    {
        Reach = 2.5f,
        LongestEdge = 5,
        SwitchAt = [24, 65, 170],
    };

    public static readonly Prop[] All =
    [
        Block("block with balconies", "#E3D6BE", "#B4603F", 0),
        Block("block with loggias", "#CBB79A", "#6F8F90", 1),
    ];

    private static Prop Block(string name, string wall, string balcony, int rhythm) =>
        new(
            ModelRecipe.Make(name, kit => Build(kit, HouseParts.Wall(wall), Finish.Of(balcony), rhythm), Light, vanishAt: 780),
            Prop.Upright(Width, 16, Depth)
        )
        {
            Layer = "Buildings",
            Opaque = Prop.Inside(Width, 15, Depth),
            Light = LampLight.Window with { Position = new(0, 1.5f, (Depth / 2) + 1), Radius = 16 },
        };

    private static void Build(ModelKit kit, Finish wall, Finish balcony, int rhythm)
    {
        const float top = (Floors * Floor) + 0.6f;
        HouseParts.Walls(kit, default, new(Width, top, Depth), wall);
        if (kit.Level < 3)
            foreach (var i in kit.Row(Floors, new(0, Floor, 0)))
                kit.Box(new(0, Floor + 0.55f, 0), new(Width + 0.12f, 0.14f, Depth + 0.12f), HouseParts.Shade(0.9f).Flat, 0);
        foreach (var side in kit.Round(2))
            Front(kit, balcony, rhythm, isStreet: side == 0);
        Ends(kit);
        Roof(kit, wall, top);
    }

    private static void Front(ModelKit kit, Finish balcony, int rhythm, bool isStreet)
    {
        for (var column = 0; column < Columns; column++)
        {
            var x = (column - (Columns / 2)) * Step;
            var isStair = column % 5 == 3;
            if (isStair && isStreet)
                Entrance(kit, x);
            for (var floor = isStair && isStreet ? 1 : 0; floor < Floors; floor++)
            {
                var y = (floor * Floor) + 2.1f;
                var room = (column * 3) + (floor * 11) + (isStreet ? 0 : 5);
                if (!isStair && column % 3 == rhythm && floor > 0)
                    Balcony(kit, new(x, y, Depth / 2), balcony, room);
                else
                    Window(kit, new(x, y, Depth / 2), isStair ? 0.9f : 1.5f, isStair ? 1 : 1.45f, room);
            }
        }
    }

    private static void Window(ModelKit kit, Vector3 centre, float width, float height, int room)
    {
        if (kit.Level < 2)
            HouseParts.Pane(kit, HouseParts.Frame, centre, width + 0.16f, height + 0.16f, 0.02f);
        if (kit.Level > 0)
        {
            HouseParts.Pane(kit, HouseParts.Room(room), centre, width, height, 0.05f);
            return;
        }
        var half = (width / 2) - 0.03f;
        foreach (var side in (ReadOnlySpan<float>)[-0.5f, 0.5f])
            HouseParts.Pane(kit, HouseParts.Room(room), centre + new Vector3(side * (half + 0.06f), 0, 0), half, height, 0.035f);
        kit.Box(centre + new Vector3(0, (-height / 2) - 0.12f, 0.08f), new(width + 0.3f, 0.06f, 0.18f), Palette.Concrete.Flat, 0);
    }

    private static void Balcony(ModelKit kit, Vector3 centre, Finish front, int room)
    {
        Window(kit, centre + new Vector3(0, -0.3f, 0), 1.9f, 2, room);
        if (kit.Level > 1)
        {
            HouseParts.Pane(kit, front, centre + new Vector3(0, -0.88f, 0), 2.8f, 1, 1.2f);
            // Along a street only its sides are seen.
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                using (kit.At(centre + new Vector3(side * 1.4f, -0.88f, 0.6f), Maths.Yaw(side * 90)))
                    HouseParts.Pane(kit, front, default, 1.2f, 1, 0);
            return;
        }
        kit.Box(centre + new Vector3(0, -1.45f, 0.6f), new(2.8f, 0.14f, 1.2f), Palette.Concrete, 0.02f);
        kit.Box(centre + new Vector3(0, -0.88f, 1.16f), new(2.8f, 1, 0.08f), front, 0.02f);
        foreach (var side in (ReadOnlySpan<float>)[-1.36f, 1.36f])
            kit.Box(centre + new Vector3(side, -0.88f, 0.6f), new(0.06f, 1, 1.1f), front, 0);
        // Somebody dries washing here, somebody else grows flowers.
        if (room % 4 == 1)
            foreach (var i in kit.Row(3, new(0.62f, 0, 0)))
                kit.Box(
                    centre + new Vector3(-0.6f, 0.05f, 1.02f),
                    new(0.5f, 0.7f, 0.02f),
                    i == 1 ? Palette.Teal with { Gloss = 0 } : HouseParts.Frame,
                    0
                );
        if (room % 4 == 2)
            kit.Box(centre + new Vector3(0, -0.3f, 1.2f), new(2, 0.28f, 0.3f), Finish.Of("#7C9142"), 0.1f);
    }

    private static void Entrance(ModelKit kit, float x)
    {
        const float front = Depth / 2;
        HouseParts.Door(kit, new(x, 0.1f, front), Finish.Of("#5C6F7A"));
        kit.Box(new(x, 2.75f, front + 0.8f), new(2.6f, 0.16f, 1.7f), Palette.Concrete, 0.03f);
        kit.Block(new(x, -HouseParts.Footing, front + 1.3f), new(2.6f, HouseParts.Footing + 0.04f, 2.6f), Palette.Concrete, 0.03f);
        foreach (var side in (ReadOnlySpan<float>)[-1.1f, 1.1f])
            kit.Block(new(x + side, 0, front + 1.5f), new(0.1f, 2.7f, 0.1f), Palette.Steel, 0);
    }

    private static void Ends(ModelKit kit)
    {
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            using (kit.At(Width / 2 * side, 0, 0, yaw: 90 * side))
                for (var floor = 0; floor < Floors; floor++)
                    Window(kit, new(1.6f, (floor * Floor) + 2.1f, 0), 1.2f, 1.3f, (floor * 3) + side + 1);
        }
    }

    private static void Roof(ModelKit kit, Finish wall, float top)
    {
        foreach (var _ in kit.Round(2))
            kit.Box(new(0, top + 0.25f, (Depth / 2) - 0.12f), new(Width + 0.1f, 0.5f, 0.3f), HouseParts.Shade(0.9f), 0.03f);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new((Width / 2) - 0.12f, top + 0.25f, 0), new(0.3f, 0.5f, Depth), HouseParts.Shade(0.9f), 0.03f);
            kit.Block(new(9, top, -1), new(4.4f, 2.3f, 4), wall, 0.04f);
            kit.Block(new(9, top + 2.3f, -1), new(4.8f, 0.18f, 4.4f), Palette.Plinth, 0.03f);
        }
        foreach (var i in kit.Row(4, new(3.1f, 0, 0.4f)))
            kit.Block(new(-5, top, 2), new(0.7f, 1.1f, 0.7f), Palette.Plinth, 0.03f);
        kit.Strut(new(3, top, 2), new(3, top + 4.2f, 2), 0.06f, Palette.DarkSteel);
        foreach (var i in kit.Row(3, new(0, 0.5f, 0)))
            kit.Strut(new(2.4f, top + 2.9f, 2), new(3.6f, top + 2.9f, 2), 0.04f, Palette.DarkSteel);
    }
}
