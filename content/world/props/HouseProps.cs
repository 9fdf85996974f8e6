namespace Quarnby.Content;

/// <summary>Houses that nobody enters. Their walls go a little into the ground, which is never quite level.</summary>
internal static class HouseProps
{
    private static readonly Finish[] Walls = [Finish.Of("#EBDDC0"), Finish.Of("#D9B98C"), Finish.Of("#A9BDB8"), Finish.Of("#E9C99A")];
    private static readonly Finish[] Roofs = [Finish.Of("#A9533C"), Finish.Of("#8A4B38"), Finish.Of("#5E6E70")];

    private static readonly Prop[] Houses = [.. Enumerable.Range(0, 4).Select(static i => Gabled($"house {i}", new(8.4f, 3.4f + (i % 2 * 2.4f), 7.2f), Walls[i], Roofs[i % 3]))];
    private static readonly Prop[] Shops = [.. Enumerable.Range(0, 2).Select(static i => Flat($"shop {i}", new(15, 4.6f, 10), Walls[(i * 3) % 4]))];
    private static readonly Prop[] Blocks = [.. Enumerable.Range(0, 2).Select(static i => Flat($"block {i}", new(34, 15.6f, 12), Finish.Of(i == 0 ? "#E3D6BE" : "#CBB79A")))];
    private static readonly Prop Barn = Gabled("barn", new(18, 5, 10), Finish.Of("#A9533C"), Roofs[2]);

    public static Prop Of(HouseLot lot, int number) => lot.Kind switch
    {
        "block" => Blocks[number % Blocks.Length],
        "shop" => Shops[number % Shops.Length],
        "barn" => Barn,
        _ => Houses[number % Houses.Length],
    };

    private static Prop Gabled(string name, Vector3 size, Finish wall, Finish roof)
        => new(ModelRecipe.Make(name, kit =>
        {
            var (half, rise) = (size.Z / 2, size.Z * 0.32f);
            kit.Box(new(0, (size.Y - 1) / 2, 0), size with { Y = size.Y + 1 }, wall, 0.05f);
            kit.Plate(wall, Facing.Side, size.X - 0.1f, 0, new(-half, size.Y), new(0, size.Y + rise), new(half, size.Y));
            foreach (var _ in kit.Round(2))
                kit.Beam(new(0, size.Y - 0.15f, half + 0.4f), new(0, size.Y + rise + 0.1f, 0), size.X + 0.8f, 0.16f, roof, 0.04f);
            kit.Box(new(0, 1.05f, half), new(1, 2.1f, 0.12f), Palette.Wood);
            for (var side = -1; side <= 1; side += 2) kit.Box(new(side * size.X * 0.3f, 1.6f, half), new(1.3f, 1.2f, 0.1f), Palette.Glass);
        }), Prop.Upright(size.X, size.Y + (size.Z * 0.2f), size.Z), "Buildings");

    private static Prop Flat(string name, Vector3 size, Finish wall)
        => new(ModelRecipe.Make(name, kit =>
        {
            kit.Box(new(0, (size.Y - 1) / 2, 0), size with { Y = size.Y + 1 }, wall, 0.05f);
            kit.Box(new(0, size.Y + 0.1f, 0), new(size.X + 0.3f, 0.5f, size.Z + 0.3f), Palette.Plinth, 0.05f);
            for (var floor = 1.6f; floor < size.Y; floor += 3)
                for (var along = 1.5f - (size.X / 2); along < size.X / 2; along += 3)
                    foreach (var _ in kit.Round(2)) Window(kit, new(along, floor, size.Z / 2));
        }), Prop.Upright(size.X, size.Y, size.Z), "Buildings");

    private static void Window(ModelKit kit, Vector3 centre)
    {
        Vector3 right = new(0.75f, 0, 0), up = new(0, 0.7f, 0);
        kit.Panel(Palette.Glass with { Glow = 0.6f }, 0.02f, centre - right - up, centre + right - up, centre + right + up, centre - right + up);
    }
}
