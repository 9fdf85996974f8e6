namespace Quarnby.Content;

/// <summary>The hull that both ships of the port have: 70 × 12 m, bow toward +z, afloat at height 0.</summary>
internal static class ShipHull
{
    public const float Deck = 5,
        Forecastle = 7,
        HalfBeam = 6;

    /// <summary>The rib at which the raised bow begins.</summary>
    private const int Break = 5;

    private static readonly Finish Bottom = Finish.Of("#23282E", 0.3f),
        Planks = Finish.Of("#5F7A62");

    /// <summary>The starboard side from stern to stem: (x, z) at the water and at the deck.</summary>
    private static readonly (Vector2 Water, Vector2 Deck)[] Ribs =
    [
        (new(0, -32), new(0, -35)),
        (new(3, -32), new(4.4f, -35)),
        (new(5.1f, -29), new(5.7f, -32)),
        (new(5.9f, -24), new(HalfBeam, -26)),
        (new(5.9f, 14), new(HalfBeam, 16)),
        (new(5.1f, 20), new(5.7f, 22)),
        (new(3.5f, 25), new(4.6f, 27)),
        (new(1.6f, 29), new(2.7f, 31.2f)),
        (new(0, 31.2f), new(0, 34)),
    ];

    public static void Build(ModelKit kit, Finish paint)
    {
        foreach (var _ in kit.BothSides())
        {
            Strake(kit, Bottom, -1, 1, 0);
            Strake(kit, paint, 1, Deck - 0.3f, 0);
            Strake(kit, Palette.White, Deck - 0.3f, Deck, 0);
            Strake(kit, paint, Deck, Forecastle, Break);
            Strake(kit, Palette.White, Forecastle, Forecastle + 0.7f, Break, isBulwark: true);
            Rail(kit);
            kit.Box(At(7, 4) + new Vector3(0.3f, 0, -0.7f), new(0.5f, 1.3f, 0.9f), Palette.DarkSteel, 0.05f);
            kit.Cylinder(new(0.8f, Forecastle + 0.6f, 27), new(2.4f, Forecastle + 0.6f, 27), 0.55f, Palette.DarkSteel, 10);
        }
        Floor(kit, Deck, 0);
        Floor(kit, Forecastle, Break);
        kit.Block(new(0, Deck, 22.7f), new(11.1f, Forecastle - Deck - 0.02f, 0.6f), Palette.White, 0);
    }

    /// <summary>A rib at a height: the side flares in a straight line.</summary>
    private static Vector3 At(int rib, float height)
    {
        var point = Vector2.Lerp(Ribs[rib].Water, Ribs[rib].Deck, height / Deck);
        return new(point.X, height, point.Y);
    }

    private static void Strake(ModelKit kit, Finish finish, float from, float to, int firstRib, bool isBulwark = false)
    {
        for (var rib = firstRib; rib < Ribs.Length - 1; rib++)
        {
            kit.Panel(finish, 0, At(rib, from), At(rib, to), At(rib + 1, to), At(rib + 1, from));
            if (isBulwark)
                kit.Panel(finish, 0, At(rib + 1, from), At(rib + 1, to), At(rib, to), At(rib, from));
        }
    }

    private static void Floor(ModelKit kit, float height, int firstRib)
    {
        var starboard = Enumerable.Range(firstRib, Ribs.Length - firstRib).Select(rib => At(rib, height)).ToList();
        var port = starboard.Where(static p => p.X > 0).Select(static p => p with { X = -p.X });
        kit.Panel(Planks, 0, [.. port, .. Enumerable.Reverse(starboard)]);
    }

    private static void Rail(ModelKit kit)
    {
        if (kit.Level > 1)
            return;
        var up = new Vector3(0, 1, 0);
        for (var rib = 0; rib < Break; rib++)
        {
            var (from, to) = (At(rib, Deck), At(rib + 1, Deck));
            kit.Strut(from + up, to + up, 0.08f, Palette.White);
            kit.Strut(from + (up / 2), to + (up / 2), 0.05f, Palette.White);
            var posts = (int)MathF.Ceiling(Vector3.Distance(from, to) / 3);
            foreach (var _ in kit.Row(posts, (to - from) / posts))
                kit.Strut(from, from + up, 0.07f, Palette.White);
        }
    }
}
