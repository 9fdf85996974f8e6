/*
 * Builds the derrick from the ground up: the substructure to the drilling floor, seven narrowing
 * sections, the crown, and last the gear inside. Height gives the level at which a section begins,
 * and Spread gives half the tower's width at any level. Sections, the pipe board and the leaning
 * pipes take their places from these two, so they follow when Floor or Top changes. Much of the
 * gear has fixed heights and must be moved by hand.
 */
namespace Quarnby.Content;

/// <summary>The drilling derrick, 26 m high.</summary>
public static class DerrickModel
{
    /// <summary>
    /// Between Floor and Top lie 21 m, so each of the seven sections is 3 m high. The lamp on the
    /// crown ends 1.4 m above Top, which makes the full 26 m.
    /// </summary>
    private const float Floor = 3.6f,
        Top = 24.6f,
        Sections = 7;

    public static readonly Model Model = ModelRecipe.Make(
        "derrick",
        Build,
        new()
        {
            Reach = 2.5f,
            LongestEdge = 9,
            DropShare = 0.28f,
            SwitchAt = [35, 90, 200],
        }
    );

    private static void Build(ModelKit kit)
    {
        Substructure(kit);
        for (var section = 0; section < Sections; section++)
            Section(kit, section);
        Crown(kit);
        Gear(kit);
    }

    /// <summary>Half the distance between the legs at a height.</summary>
    private static float Spread(float height) => Maths.Lerp(2.9f, 0.85f, Maths.InverseLerp(Floor, Top, height));

    /// <summary>
    /// Each of the four turns draws one leg, the two crossing braces of one face and the bar along
    /// its upper edge. The lower edge needs none, as the section below has drawn it. Neighbours
    /// compute the shared level in the same way, so their legs meet. Legs thin from 0.2 at the foot
    /// to 0.128 in the last section.
    /// </summary>
    private static void Section(ModelKit kit, int section)
    {
        var (low, high) = (Height(section), Height(section + 1));
        var (a, b) = (Spread(low), Spread(high));
        var leg = section % 2 == 0 ? Palette.Red : Palette.White;
        var (side, brace) = (0.2f - (section * 0.012f), 0.075f);
        foreach (var _ in kit.Round(4))
        {
            kit.Strut(new(a, low, a), new(b, high, b), side, leg);
            kit.Strut(new(a, low, a), new(b, high, -b), brace, Palette.Steel);
            kit.Strut(new(a, low, -a), new(b, high, b), brace, Palette.Steel);
            kit.Strut(new(b, high, b), new(b, high, -b), brace * 1.2f, leg);
        }
    }

    /// <summary>
    /// For example, section 4 begins at 3.6 + 21 * 4 / 7 = 15.6, and section 7, one past the last,
    /// gives Top.
    /// </summary>
    private static float Height(float section) => Floor + ((Top - Floor) * section / Sections);

    private static void Substructure(ModelKit kit)
    {
        kit.Block(default, new(8, 0.25f, 8), Palette.Concrete, 0.05f);
        // The centre is set half the thickness below Floor, so the upper face is exactly at Floor,
        // where the tower and the gear stand.
        kit.Box(new(0, Floor - 0.12f, 0), new(7.6f, 0.24f, 7.6f), Palette.DarkSteel, 0.04f);
        foreach (var _ in kit.Round(4))
        {
            kit.Beam(new(3.4f, 0.2f, 3.4f), new(3.4f, Floor - 0.2f, 3.4f), 0.3f, 0.3f, Palette.Yellow, 0.03f);
            kit.Strut(new(3.4f, 0.4f, 3.4f), new(3.4f, Floor - 0.3f, -3.4f), 0.12f, Palette.Yellow);
            kit.Strut(new(3.4f, 0.4f, -3.4f), new(3.4f, Floor - 0.3f, 3.4f), 0.12f, Palette.Yellow);
            kit.Tube(
                Palette.Yellow,
                0.03f,
                4,
                new(3.72f, Floor, 3.72f),
                new(3.72f, Floor + 1.05f, 3.72f),
                new(3.72f, Floor + 1.05f, -3.72f)
            );
            kit.Tube(Palette.Yellow, 0.02f, 4, new(3.72f, Floor + 0.55f, 3.72f), new(3.72f, Floor + 0.55f, -3.72f));
        }
        // Stairs up to the floor.
        foreach (var i in kit.Row(12, new(0, 0.29f, -0.3f)))
            kit.Box(new(2.6f, 0.32f, 7.2f), new(1, 0.05f, 0.3f), Palette.Steel, 0);
        // The twelve steps climb from 0.32 to 3.51 and reach from x = 2.1 to 3.1. Their side beams
        // and handrails run 2 cm outside them.
        foreach (var x in (ReadOnlySpan<float>)[2.08f, 3.12f])
        {
            kit.Beam(new(x, 0.2f, 7.36f), new(x, Floor - 0.05f, 3.8f), 0.06f, 0.22f, Palette.Yellow, 0);
            kit.Tube(Palette.Yellow, 0.025f, 4, new(x, 0.2f, 7.3f), new(x, 1.25f, 7.3f), new(x, Floor + 1.05f, 3.75f));
        }
    }

    private static void Crown(ModelKit kit)
    {
        kit.Box(new(0, Top + 0.12f, 0), new(2.5f, 0.24f, 2.5f), Palette.DarkSteel, 0.04f);
        kit.Box(new(0, Top + 0.6f, 0), new(0.8f, 0.72f, 0.9f), Palette.Yellow, 0.06f);
        foreach (var _ in kit.Round(4))
            kit.Tube(Palette.Red, 0.03f, 4, new(1.2f, Top + 0.2f, 1.2f), new(1.2f, Top + 1.1f, 1.2f), new(1.2f, Top + 1.1f, -1.2f));
        kit.Cylinder(
            new(0.5f, Top + 0.9f, 0.5f),
            new(0.5f, Top + 1.4f, 0.5f),
            0.09f,
            new Finish(Color.Hex("#D5432F"), 0.8f, Glow: 1),
            8,
            0.02f
        );
        // The board from which pipes are guided.
        var board = Height(4);
        // At 15.6 m Spread is about 1.73, so the board is some 4.06 wide and reaches from z =
        // -2.43 to -1.43, across the rear face of the tower.
        kit.Box(new(0, board + 0.08f, -Spread(board) - 0.2f), new((Spread(board) * 2) + 0.6f, 0.08f, 1), Palette.DarkSteel, 0);
    }

    /// <summary>What hangs in the tower and stands on its floor.</summary>
    private static void Gear(ModelKit kit)
    {
        // The hanging parts join end to end: the cables reach 10 cm into the block, which spans
        // 11.5 to 12.5, the hook fills 11 to 11.5, and the pipe runs from there down through the
        // floor. Moving one means moving the others.
        foreach (var _ in kit.BothSides())
            kit.Cylinder(new(0.18f, 12.4f, 0), new(0.18f, Top, 0), 0.03f, Palette.DarkSteel, 4, 0);
        kit.Box(new(0, 12, 0), new(0.74f, 1, 0.5f), Palette.Yellow, 0.08f);
        kit.Cylinder(new(0, 11, 0), new(0, 11.5f, 0), 0.16f, Palette.DarkSteel, 8, 0.03f);
        kit.Cylinder(new(0, 0.2f, 0), new(0, 11, 0), 0.08f, Palette.Steel, 8, 0);
        kit.Cylinder(new(0, Floor, 0), new(0, Floor + 0.22f, 0), 0.6f, Palette.Red, 14, 0.04f);
        // Five pipes lean from the floor to 1.2 m above the board, passing it within its depth.
        foreach (var i in kit.Row(5, new(0.3f, 0, 0)))
            kit.Strut(new(-0.6f, Floor, -2.1f), new(-0.5f, Height(4) + 1.2f, -1.5f), 0.08f, Finish.Of("#8A5A3C"));
        kit.Block(new(-2.4f, Floor, 0.6f), new(1.5f, 2.2f, 2.2f), Palette.Teal, 0.05f);
        // The cabin's face is at x = -2.4 + 1.5 / 2 = -1.65, and the window is turned to lie on
        // it. The placement holds only inside the using.
        using (kit.At(-1.65f, Floor + 1.3f, 0.6f, yaw: 90))
            kit.Window(default, 1.5f, 0.8f, Palette.White, Palette.Glass);
        // The roll lays the upright cylinder along x; with a radius of 0.5 it hangs 10 cm above
        // the floor.
        using (kit.At(0, Floor + 0.6f, -2.9f, roll: 90))
            kit.Cylinder(new(0, -0.8f, 0), new(0, 0.8f, 0), 0.5f, Palette.Orange, 16, 0.04f);
    }
}
