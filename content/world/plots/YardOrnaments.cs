/*
 * Builds two ornaments, an anchor and a pump jack, that stand on the same round flower bed. Each
 * builder first calls BuildBed, which draws the bed around the origin with a plinth in its middle,
 * and then moves the kit up to the plinth's top at 1 to draw the ornament. A change of the
 * plinth's height therefore concerns both builders.
 */
namespace Quarnby.Content;

/// <summary>What a company sets before its door to be recognised by.</summary>
internal static class YardOrnaments
{
    private static readonly Baking Bed = new() { SwitchAt = [24, 60, 130], DropShare = 0.5f };
    private static readonly Finish Leaves = Finish.Of("#5C7A3A", 0),
        Soil = Finish.Of("#5B4330", 0);
    private static readonly Finish[] Blooms = [Finish.Of("#E0503F", 0), Finish.Of("#F2C23D", 0), Finish.Of("#F2EEE4", 0)];

    /// <summary>An anchor from the first ship, on a round bed of flowers.</summary>
    public static readonly Prop Anchor = new(ModelRecipe.Make("anchor on a bed", BuildAnchor, Bed), Prop.Upright(3.6f, 1.2f, 3.6f));

    /// <summary>A golden pump jack, small enough for a bed of flowers.</summary>
    public static readonly Prop GoldenPump = new(ModelRecipe.Make("golden pump", BuildPump, Bed), Prop.Upright(3.6f, 1.2f, 3.6f));

    private static void BuildBed(ModelKit kit)
    {
        kit.Cylinder(new(0, -0.3f, 0), new(0, 0.38f, 0), 2.4f, Palette.Concrete, 20, 0.05f);
        // The soil is 0.25 narrower than the concrete and 0.04 higher, so that a rim stays visible
        // around it.
        kit.Cylinder(new(0, 0.36f, 0), new(0, 0.42f, 0), 2.15f, Soil, 20, 0);
        // Leaves and blooms take turns. For odd i, i / 2 counts the blooms, so 1, 3, 5 and 7 get
        // the colours 0, 1, 2 and 0.
        foreach (var i in kit.Round(14))
            kit.Ball(new(0, 0.5f, 1.75f), new Vector3(0.34f, 0.26f, 0.34f), i % 2 == 0 ? Leaves : Blooms[i / 2 % Blooms.Length], 4);
        // Reaches from 0.3, hidden in the bed, up to 1, where the ornaments begin.
        kit.Block(new(0, 0.3f, 0), new(1.7f, 0.7f, 1.2f), Palette.Plinth, 0.05f);
    }

    private static void BuildAnchor(ModelKit kit)
    {
        BuildBed(kit);
        var iron = Finish.Of("#2C4A66", 0.4f);
        // Tilts the whole anchor, but not the bed that is already drawn.
        using var _ = kit.At(0, 1, 0, pitch: -8);
        kit.Block(new(0, 0.2f, 0), new(0.26f, 3, 0.26f), iron, 0.04f);
        kit.Box(new(0, 2.7f, 0), new(1.7f, 0.2f, 0.2f), iron, 0.04f);
        // Nine points at eighths of a turn: the last falls on the first and closes the ring. Its
        // lowest point, 3.5 less 0.3, is the top of the shank.
        kit.Tube(iron, 0.09f, 6, [.. Enumerable.Range(0, 9).Select(static i => OnRing(i * MathF.Tau / 8, 0.3f, 3.5f))]);
        // The arms swing up on both sides and end in flukes.
        kit.Tube(
            iron,
            0.15f,
            6,
            [.. Enumerable.Range(0, 9).Select(static i => OnRing(MathF.PI + ((i + 0.6f) * MathF.PI / 9.2f), 1.35f, 1.6f))]
        );
        // The arms end about 12 degrees short of a half circle, near x = 1.32 and y = 1.33. The
        // flukes sit there, so move them if the radius or height of the arms changes.
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            using (kit.At(side * 1.32f, 1.45f, 0, roll: side * -12))
                kit.Plate(iron, Facing.Front, 0.16f, 0.02f, new(-0.34f, -0.1f), new(0, 0.55f), new(0.34f, -0.1f));

        // Counts the angle from +x toward +y, so angles between half a turn and a full one give
        // the lower half, which the arms use.
        static Vector3 OnRing(float angle, float radius, float height) =>
            new(radius * MathF.Cos(angle), height + (radius * MathF.Sin(angle)), 0);
    }

    private static void BuildPump(ModelKit kit)
    {
        BuildBed(kit);
        var gold = Finish.Of("#E0A93A", 0.7f);
        using var _ = kit.At(0, 1, 0);
        kit.Block(default, new(3, 0.16f, 0.6f), Palette.DarkSteel, 0.02f);
        // Four legs lean together toward the pivot: at the top x is 0 and z has shrunk to 0.4 of
        // its value at the foot.
        foreach (var z in (ReadOnlySpan<float>)[-0.28f, 0.28f])
        foreach (var x in (ReadOnlySpan<float>)[-0.55f, 0.55f])
            kit.Beam(new(x, 0.1f, z), new(0, 1.9f, z * 0.4f), 0.12f, 0.12f, gold, 0.01f);
        using (kit.At(0, 1.95f, 0, roll: 10))
        {
            kit.Box(new(0, 0.05f, 0), new(3.2f, 0.22f, 0.2f), gold, 0.03f);
            kit.Plate(
                gold,
                Facing.Front,
                0.24f,
                0.03f,
                new(1.5f, 0.35f),
                new(2, 0.2f),
                new(2.1f, -0.4f),
                new(1.85f, -0.8f),
                new(1.5f, -0.3f)
            );
        }
        kit.Box(new(-1.3f, 0.7f, 0), new(0.8f, 0.5f, 0.3f), gold, 0.04f);
        // The roll lowers this end of the beam by about 0.25, so the rod ends at 1.7 and not at
        // the pivot's 1.95. Fit it again if the roll changes.
        kit.Strut(new(-1.35f, 0.9f, 0), new(-1.45f, 1.7f, 0), 0.08f, gold);
        kit.Strut(new(1.98f, 0, 0), new(1.98f, 1.3f, 0), 0.05f, Palette.Chrome);
    }
}
