/*
 * Defines the props that stand around the party customers, most of them built from simple solids
 * by a method that gets a ModelKit. Each Make call pairs such a method with the volumes that stand
 * for the prop's bulk, so a change of shape usually needs a change in both. PartyYards places the
 * results.
 */
using static Quarnby.Content.HarvestModels;

namespace Quarnby.Content;

/// <summary>The things of the foreman, the docker and the woodsman.</summary>
internal static class PartyYardModels
{
    /// <summary>
    /// Half the distance between the poles. Poles, wire and both volumes use it, so the string
    /// stays in one piece when it changes.
    /// </summary>
    private const float StringHalf = 6.5f;

    /// <summary>
    /// Static fields are set from top to bottom, so the finishes stand above the props whose
    /// builders use them.
    /// </summary>
    private static readonly Finish Teal = Finish.Of("#2FB9A3", 0.3f);
    private static readonly Finish Canvas = Finish.Of("#C9BC94");

    /// <summary>
    /// A copy of the city hall's board that keeps its first sign alone, with another text key. The
    /// board there stays as it is.
    /// </summary>
    public static readonly Prop NoticeBoard = CityHallModels.NoticeBoard with
    {
        Signs = [CityHallModels.NoticeBoard.Signs[0] with { Key = "party_order_offers" }],
    };
    public static readonly Prop LongTable = Make("long table", BuildLongTable, Prop.Upright(5, 0.8f, 2)) with { Topples = true };
    public static readonly Prop LampString = Make(
        "string of lamps",
        BuildLampString,
        Prop.Standing(-StringHalf, 0, 0.2f, 4, 0.2f),
        Prop.Standing(StringHalf, 0, 0.2f, 4, 0.2f)
    ) with
    {
        Topples = true,
    };
    /// <summary>
    /// A marking on the ground without any volume; its highest part is 0.14.
    /// </summary>
    public static readonly Prop Bay = Make("truck bay", BuildBay) with { CastsShadow = false };
    public static readonly Prop TallyDesk = Make("tally desk", BuildTallyDesk, Prop.Upright(1.3f, 1.1f, 0.7f));
    public static readonly Prop Tent = Make("wall tent", BuildTent, Prop.Upright(3.6f, 2.6f, 4.2f));
    public static readonly Prop FireBarrel = Make("fire barrel", BuildFireBarrel, Prop.Upright(0.6f, 0.9f, 0.6f)) with { Topples = true };

    private static void BuildLongTable(ModelKit kit)
    {
        kit.Box(new(0, 0.76f, 0), new(5, 0.07f, 0.9f), Palette.Wood);
        // Two turns of half a circle, so what is built at x 2 and z 0.82 appears again at -2 and
        // -0.82. Bench, trestle and legs are therefore written once.
        foreach (var _ in kit.Round(2))
        {
            kit.Box(new(0, 0.45f, 0.82f), new(5, 0.06f, 0.3f), Palette.Wood);
            kit.Box(new(2, 0.39f, 0), new(0.08f, 0.08f, 1.9f), Palette.Wood.Darker(0.8f));
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                kit.Strut(new(2, 0, side * 0.7f), new(2, 0.74f, side * 0.25f), 0.09f, Palette.Wood.Darker(0.8f));
            // Three small cylinders 0.7 apart on the table top, the middle one teal.
            foreach (var i in kit.Row(3, new(0.7f, 0, 0)))
                kit.Cylinder(new(0.6f, 0.79f, 0.25f), new(0.6f, 0.9f, 0.25f), 0.05f, i == 1 ? Teal : Palette.White, 8, 0);
        }
        using (kit.At(0, 0.79f, 0))
            kit.Lathe(Palette.Chrome, 10, (0.12f, 0), (0.07f, 0.07f), (0.19f, 0.2f), (0.19f, 0.42f), (0.06f, 0.5f), (0, 0.58f));
    }

    private static void BuildLampString(ModelKit kit)
    {
        const int steps = 12;
        foreach (var _ in kit.BothSides())
            kit.Cylinder(new(StringHalf, -0.3f, 0), new(StringHalf, 4.2f, 0), 0.08f, Palette.Wood.Darker(0.8f), 7, 0);
        // Thirteen points from -1 to 1; the float 2f prevents a whole-number division. Point 0
        // gives -1, point 6 gives 0 and point 12 gives 1.
        var wire = Enumerable.Range(0, steps + 1).Select(static i => (2f * i / steps) - 1).Select(OnWire).ToArray();
        kit.Tube(Palette.DarkSteel, 0.02f, 4, wire);
        // Leaves out both end points, which lie at the poles, so eleven lamps hang from the wire.
        foreach (var point in wire[1..^1])
            kit.Ball(point - new Vector3(0, 0.11f, 0), 0.1f, Palette.Lit, 3);

        // A parabola for the sag: 3.4 high in the middle and 4.1 at the poles, just under their
        // tops at 4.2.
        static Vector3 OnWire(float along) => new(along * StringHalf, 3.4f + (0.7f * along * along), 0);
    }

    private static void BuildBay(ModelKit kit)
    {
        // At 4.9 wide, bays set 5 apart, as in PartyYards, keep a gap of 0.1.
        kit.Block(Vector3.Zero, new(4.9f, 0.03f, 13), Palette.Concrete.Darker(0.8f).Flat, 0);
        foreach (var _ in kit.BothSides())
            kit.Block(new(2.1f, 0, 0), new(0.3f, 0.08f, 12.4f), Teal.Darker(0.7f).Flat, 0);
        kit.Block(new(0, 0, -6), new(3, 0.14f, 0.25f), Palette.Yellow);
    }

    private static void BuildTallyDesk(ModelKit kit)
    {
        kit.Box(new(0, 1, 0), new(1.3f, 0.06f, 0.7f), Palette.Wood);
        kit.Box(new(0, 0.7f, 0.3f), new(1.2f, 0.55f, 0.04f), Teal);
        foreach (var _ in kit.BothSides())
        foreach (var z in (ReadOnlySpan<float>)[-0.28f, 0.28f])
            kit.Block(new(0.57f, 0, z), new(0.06f, 1, 0.06f), Palette.DarkSteel);
        kit.Block(new(-0.2f, 1.03f, 0), new(0.5f, 0.04f, 0.34f), Palette.White);
        kit.Cylinder(new(0.42f, 1.03f, 0.05f), new(0.42f, 1.33f, 0.05f), 0.06f, Palette.Red, 8, 0);
    }

    private static void BuildTent(ModelKit kit)
    {
        // The walls end at -0.5 + 1.7 = 1.2, where the roof begins: its centre is 1.9 and its
        // height 1.4, so it runs from 1.2 to 2.6. Raise one and the other must follow.
        kit.Block(new(0, -0.5f, 0), new(3.5f, 1.7f, 4), Canvas);
        kit.Tapered(new(0, 1.9f, 0), new(3.5f, 1.4f, 4), new(0.02f, 1), Canvas);
        foreach (var _ in kit.BothSides())
        {
            // The fly sheet runs from 2.68 at the ridge to 1.08 at its edge and so clears the
            // roof. It reaches 0.5 past the front wall, over the pole at 2.4.
            kit.Panel(Teal, 0.04f, new(0, 2.68f, -2.2f), new(0, 2.68f, 2.5f), new(2, 1.08f, 2.5f), new(2, 1.08f, -2.2f));
            foreach (var z in (ReadOnlySpan<float>)[-2, 0.2f, 2.4f])
                kit.Strut(new(2, 1.08f, z), new(3, -0.3f, z), 0.025f, Palette.Cream);
        }
        kit.Tapered(new(0, 0.9f, 2), new(1.5f, 2.2f, 0.05f), new(0.08f, 1), Finish.Of("#3A302B").Flat, 0);
        kit.Cylinder(new(0, -0.4f, 2.4f), new(0, 2.9f, 2.4f), 0.04f, Palette.Wood, 6, 0);
    }

    private static void BuildFireBarrel(ModelKit kit)
    {
        var rust = Finish.Of("#6B4030", 0.2f);
        kit.Cylinder(new(0, -0.2f, 0), new(0, 0.88f, 0), 0.29f, rust, 12, 0);
        foreach (var i in kit.Row(3, new(0, 0.29f, 0)))
            kit.Cylinder(new(0, 0.28f, 0), new(0, 0.32f, 0), 0.305f, rust.Darker(0.7f), 12, 0);
        // Four flames around the axis, in two colours by turns, each taller than the last: 0.36,
        // 0.43, 0.50 and 0.57. They start at 0.86, just below the rim at 0.88.
        foreach (var i in kit.Round(4))
            using (kit.At(0.1f, 0.86f, 0))
                kit.Lathe(Flame(i % 2 == 0 ? "#FF8C1A" : "#FFC94F"), 6, (0.1f, 0), (0.13f, 0.1f), (0.05f, 0.26f), (0, 0.36f + (0.07f * i)));

        static Finish Flame(string color) => (Finish.Of(color) with { Glow = 1 }).Flat;
    }
}
