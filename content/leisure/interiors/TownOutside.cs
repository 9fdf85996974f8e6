/*
 * Models a ring-shaped town around the origin, where the interior stands, as one shared Model.
 * Build lays flat ground rings first, then sets houses, trees, hills and columns on them by
 * turning the kit around the centre. Variety comes from remainders of the running index and not
 * from chance, so the town comes out the same each time.
 */
namespace Quarnby.Content;

/// <summary>Roofs, trees and the refinery's columns all around an interior, as plain as they may be for a look through a window.</summary>
internal static class TownOutside
{
    private static readonly Finish[] WallPaints = [Plain("#EBDDC0"), Plain("#D9B98C"), Plain("#A9BDB8"), Plain("#E9C99A")];
    private static readonly Finish[] Roofs = [Plain("#A9533C"), Plain("#8A4B38"), Plain("#5E6E70")];
    private static readonly Finish Pane = Plain("#27363F");

    /// <summary>
    /// Static fields are set in the order they are written, so the paints above are ready whenever
    /// Build runs; keep them above.
    /// </summary>
    public static readonly Model Model = ModelRecipe.Make(
        "town outside",
        Build,
        new()
        {
            Levels = 1,
            LongestEdge = 1000,
            Reach = 2,
        }
    );

    private static Finish Plain(string hex) => Finish.Of(hex, 0);

    private static void Build(ModelKit kit)
    {
        // Each ring begins at the radius where the last one ended; all lie at height 0, so
        // overlapping ones would share a plane.
        Ring(kit, "#B9B2A4", 0, 15);
        Ring(kit, "#84924F", 15, 21);
        Ring(kit, "#565759", 21, 28);
        Ring(kit, "#9E9C5C", 28, 190);
        // The remainders give distances of 38, 46 and 42 in turn, and floors of 1, 2, 1, 2, 1.
        foreach (var i in kit.Round(17))
            using (kit.At(0, 0, -38 - (i * 5 % 3 * 4)))
                House(kit, i, floors: 1 + (i * 3 % 5 / 3));
        // Distance and height hang on the same remainder: 3 floors at 78, 4 at 87, 5 at 96, so the
        // farther blocks show over the nearer.
        foreach (var i in kit.Round(11))
            using (kit.At(6, 0, -78 - (i % 3 * 9)))
                House(kit, i + 1, floors: 3 + (i % 3));
        foreach (var i in kit.Round(19))
            Tree(kit, new(4, 0, 30 + (i * 7 % 3)), i);
        // The centres lie at ground level, so just the upper halves show, 13 to 22 high.
        foreach (var i in kit.Round(14))
            kit.Ball(new(0, 0, 175), new Vector3(58, 13 + (i * 5 % 4 * 3), 22), Plain(i % 2 == 0 ? "#A9B08C" : "#9FAB94"), 5);
        foreach (var _ in kit.Round(3))
        foreach (var i in kit.Row(3, new(7, 0, 2)))
            Column(kit, new(25, 0, 115), 24 + (i * 7 % 12));
    }

    private static void Ring(ModelKit kit, string color, float inner, float outer) =>
        kit.Lathe(Plain(color).Flat, 24, (outer, 0), (inner, 0));

    private static void House(ModelKit kit, int number, int floors)
    {
        // From three floors up a house becomes a broad block with seven windows a floor; lower
        // ones have three.
        var (width, height, columns) = (floors > 2 ? 20f : 9, floors * 3f, floors > 2 ? 7 : 3);
        kit.Block(default, new(width, height, 8), WallPaints[number % WallPaints.Length], 0);
        kit.Tapered(new(0, height + 1.1f, 0), new(width + 1, 2.2f, 9), new(0.7f, 0.02f), Roofs[number % Roofs.Length], 0);
        for (var floor = 0; floor < floors; floor++)
        for (var i = 0; i < columns; i++)
        {
            // The columns are centred on the house, then moved left by half a pane's width of 1.2:
            // three columns start at -3.3, -0.6 and 2.1.
            var (x, y) = (((i - ((columns - 1) / 2f)) * 2.7f) - 0.6f, (floor * 3) + 1.1f);
            // One pane in three along a floor stays dark, and the pattern shifts from floor to
            // floor and from house to house.
            var pane = (number + i + (floor * 2)) % 3 == 0 ? Pane : Pane with { Glow = 0.7f };
            kit.Panel(pane, 0, new(x, y, 4.3f), new(x + 1.2f, y, 4.3f), new(x + 1.2f, y + 1.3f, 4.3f), new(x, y + 1.3f, 4.3f));
        }
    }

    private static void Tree(ModelKit kit, Vector3 foot, int number)
    {
        kit.Strut(foot, foot with { Y = 3 }, 0.35f, Plain("#7A5B40"));
        // Both crowns start at height 2, while the trunk ends at 3, inside them. The tall kind
        // reaches 8.8, the round one 5.8.
        var (radius, leaves) = number % 3 == 0 ? (new Vector3(1.3f, 3.4f, 1.3f), "#5E7F3E") : (new Vector3(2.2f, 1.9f, 2.2f), "#7C9142");
        kit.Crown(Plain(leaves), number, (foot with { Y = 2 + radius.Y }, radius));
    }

    private static void Column(ModelKit kit, Vector3 foot, float height)
    {
        kit.Cylinder(foot, foot with { Y = height }, 1.4f, Plain("#C9CED1"), 8, 0);
        kit.Cylinder(foot with { Y = height - 4 }, foot with { Y = height - 2 }, 1.5f, Plain("#C8452F"), 8, 0);
        kit.Box(foot with { Y = height + 0.3f }, new(0.7f), Palette.Warning, 0);
    }
}
