/*
 * Builds the scenery of a drilling site before a rig stands there: a sign board, pegs with a flag,
 * an oil seep, a test bore and a taped-off pit. Each model is a static field made from a name, a
 * recipe and baking settings, and the recipe draws through the ModelKit it is handed. Positions
 * count from the kit's current origin, which At moves until it is disposed and which Row, Round
 * and BothSides shift for the bodies of their loops. Flag and CoreBoxes draw at that origin too,
 * so a recipe moves it before calling them.
 */
namespace Quarnby.Content;

/// <summary>What stands on a drilling site before anything is built there.</summary>
internal static class SurveyModels
{
    /// <summary>Half of the pegged ground.</summary>
    private static readonly Vector2 Pegged = new(20, 16);
    /// <summary>
    /// The green and teal flags are copies of Cloth with only the colour replaced, so a change to
    /// its gloss or sway reaches them too.
    /// </summary>
    private static readonly Finish Cloth = Palette.Orange with { Gloss = 0.05f, Sway = 0.6f },
        Oil = Finish.Of("#1A130D", 0.1f).Flat,
        Earth = Finish.Of("#8A6A48", 0);
    /// <summary>
    /// Static fields are initialised from top to bottom and Stakes takes this one as an argument,
    /// so it has to stay above Stakes, which would otherwise be given an unset value.
    /// </summary>
    private static readonly Baking Slim = new() { DropShare = 0.4f, LongestEdge = 3 };

    /// <summary>The board beside the drive, its face toward +z: a pump jack on a teal ground.</summary>
    public static readonly Model Board = ModelRecipe.Make(
        "site-board",
        static kit =>
        {
            // One post is written out at x = 0.8, and the loop supplies its twin on the other
            // side.
            foreach (var _ in kit.BothSides())
                kit.Block(new(0.8f, -0.3f, 0), new(0.12f, 2.7f, 0.12f), Palette.Wood, 0.01f);
            kit.Box(new(0, 1.65f, 0.08f), new(2, 1.3f, 0.06f), Palette.White, 0.02f);
            foreach (var i in kit.Row(5, new(0, 0.26f, 0)))
                kit.Box(new(0, 1.13f, 0.04f), new(1.98f, 0.24f, 0.03f), Palette.Wood.Darker(i % 2 == 0 ? 1 : 0.88f), 0.01f);
            // Smaller than the white panel by 0.16 both ways, it leaves a white rim of 0.08. Its
            // face is at z = 0.125 against the panel's 0.11, so the two do not share a plane.
            kit.Box(new(0, 1.65f, 0.115f), new(1.84f, 1.14f, 0.02f), Palette.Teal.Flat, 0);
            // Above level 2 the picture is left out, and only the posts, planks and two panels
            // remain.
            if (kit.Level > 2)
                return;
            using var sign = kit.At(0, 0, 0.135f);
            kit.Plate(
                Palette.White.Flat,
                Facing.Front,
                0.02f,
                0,
                new(-0.6f, 1.75f),
                new(-0.6f, 1.83f),
                new(0.46f, 2.03f),
                new(0.46f, 1.93f)
            );
            kit.Plate(
                Palette.White.Flat,
                Facing.Front,
                0.02f,
                0,
                new(-0.26f, 1.25f),
                new(-0.06f, 1.86f),
                new(0.02f, 1.86f),
                new(0.22f, 1.25f)
            );
            // It begins at x = 0.44, before the beam ends at 0.46, and is thicker, so it covers
            // the joint.
            kit.Plate(
                Palette.Yellow.Flat,
                Facing.Front,
                0.03f,
                0,
                new(0.44f, 1.74f),
                new(0.44f, 2.1f),
                new(0.64f, 2.06f),
                new(0.64f, 1.82f)
            );
            kit.Box(new(0, 1.21f, 0), new(1.4f, 0.05f, 0.02f), Palette.White.Flat, 0);
        },
        new() { DropShare = 0.7f }
    );

    /// <summary>Pegs with tape around the ground, and a flag in its middle.</summary>
    public static readonly Model Stakes = ModelRecipe.Make(
        "site-stakes",
        static kit =>
        {
            Flag(kit, Cloth, 4.2f);
            // The factors times the half sizes 20 and 16 put pegs at x = -20, 0, 20 and z = -16,
            // 0, 16. The middle one is skipped because the flag stands there, so eight remain.
            foreach (var x in (ReadOnlySpan<float>)[-1, 0, 1])
            {
                foreach (var z in (ReadOnlySpan<float>)[-1, 0, 1])
                {
                    if (x == 0 && z == 0)
                        continue;
                    using var _ = kit.At(x * Pegged.X, 0, z * Pegged.Y);
                    kit.Block(new(0, -0.2f, 0), new(0.09f, 1.5f, 0.09f), Palette.Wood, 0.01f);
                    kit.Box(new(0, 1.2f, 0), new(0.11f, 0.2f, 0.11f), Palette.Red.Flat, 0);
                    kit.Plate(Cloth, Facing.Front, 0.02f, 0, new(0.05f, 1.08f), new(0.05f, 1.28f), new(0.42f, 1.22f), new(0.42f, 1.04f));
                }
            }
        },
        Slim
    );

    /// <summary>Oil that has seeped up near a pocket.</summary>
    public static readonly Model Seep = ModelRecipe.Make(
        "oil-seep",
        static kit =>
        {
            kit.Ball(new(0, -0.02f, 0), new Vector3(1.25f, 0.05f, 0.9f), Finish.Of("#7D684B", 0).Flat, 9, 0.16f, 3);
            kit.Ball(new(0.1f, 0, 0), new Vector3(0.75f, 0.05f, 0.5f), Oil, 9, 0.16f, 7);
            kit.Ball(new(-0.85f, 0, 0.35f), new Vector3(0.22f, 0.045f, 0.16f), Oil, 7, 0.16f, 5);
            kit.Rock(new(0.95f, 0, 0.5f), new(0.4f, 0.26f, 0.34f), Palette.Plinth, 2);
            kit.Rock(new(-0.7f, 0, -0.6f), new(0.3f, 0.2f, 0.26f), Palette.Plinth, 5);
        },
        new() { Reach = 0.5f, DropShare = 0.5f },
        vanishAt: 90
    );

    /// <summary>The oil is found: a test bore under its tripod, the cores in their boxes.</summary>
    public static readonly Model TestBore = ModelRecipe.Make(
        "site-test-bore",
        static kit =>
        {
            const float top = 4.4f;
            // One leg and its foot plate are written out, and Round repeats them for three. The
            // legs lean in from 1.5 to 0.08 off the axis, and the collar from y = 4.2 to 4.5
            // covers their heads.
            foreach (var _ in kit.Round(3))
            {
                kit.Beam(new(0, 0, 1.5f), new(0, top, 0.08f), 0.12f, 0.12f, Palette.Yellow, 0.015f);
                kit.Block(new(0, 0, 1.5f), new(0.4f, 0.06f, 0.4f), Palette.DarkSteel, 0.01f);
            }
            kit.Cylinder(new(0, top - 0.2f, 0), new(0, top + 0.1f, 0), 0.16f, Palette.DarkSteel, 10, 0.02f);
            kit.Cylinder(new(0, 0, 0), new(0, top - 0.2f, 0), 0.045f, Palette.Steel, 8, 0);
            kit.Cylinder(default, new(0, 0.7f, 0), 0.17f, Palette.Red, 12, 0.02f);
            kit.Cylinder(new(0, 0.7f, 0), new(0, 0.78f, 0), 0.25f, Palette.Steel, 12, 0.01f);
            kit.Ball(new(0.2f, 0, 0.1f), new Vector3(1.4f, 0.05f, 1.1f), Oil, 9, 0.16f, 4);
            // The block ends the shift and the turn before the flag is set; otherwise the flag
            // would be placed from the core boxes.
            using (kit.At(2.6f, 0, 0.6f, yaw: 20))
                CoreBoxes(kit);
            using (kit.At(-2.4f, 0, 1.2f))
                Flag(kit, Cloth with { Color = Color.Hex("#4FA35A") }, 3.2f);
        },
        new() { DropShare = 0.5f }
    );

    /// <summary>The land is bought: a fence of tape around the pit, pipes, and the owner's flag.</summary>
    public static readonly Model GroundWork = ModelRecipe.Make(
        "site-ground-work",
        static kit =>
        {
            const float x = 2.4f,
                rear = -5.4f,
                front = 4.8f;
            kit.Box(new(0, 0.01f, (front + rear) / 2), new(2 * x, 0.04f, front - rear), Earth.Flat, 0);
            // In order around the pit, since neighbours in this list are joined by tape; another
            // order would draw it across the pit.
            Vector3[] corners = [new(x, 0, rear), new(x, 0, front), new(-x, 0, front), new(-x, 0, rear)];
            for (var i = 0; i < corners.Length; i++)
            {
                kit.Block(corners[i], new(0.1f, 1.1f, 0.1f), Palette.Wood, 0.01f);
                // The remainder leads from the last corner back to the first: (3 + 1) % 4 = 0. The
                // 4 is the number of corners and must change with it.
                var (from, to) = (corners[i] + new Vector3(0, 0.92f, 0), corners[(i + 1) % 4] + new Vector3(0, 0.92f, 0));
                // Eight is even, so a side starts red and ends white, and the colours go on
                // alternating past the corner. Pieces are 0.6 long on the sides of 4.8 and 1.275
                // on those of 10.2.
                for (var piece = 0; piece < 8; piece++)
                    kit.Beam(
                        Vector3.Lerp(from, to, piece / 8f),
                        Vector3.Lerp(from, to, (piece + 1) / 8f),
                        0.015f,
                        0.09f,
                        piece % 2 == 0 ? Palette.Red : Palette.White,
                        0
                    );
            }
            using (kit.At(3.6f, 0, 5.6f))
                Flag(kit, Cloth with { Color = Color.Hex("#2F8F88") }, 4.2f);
            foreach (var i in kit.Row(3, new(0, 0.16f, 0)))
                kit.Block(new(-4.6f, 0, 2.4f), new(1.2f, 0.12f, 1.2f), Palette.Wood, 0.01f);
            kit.Block(new(-4.6f, 0.48f, 2.4f), new(1.05f, 0.55f, 0.95f), Palette.Cream, 0.05f);
            foreach (var (px, pz, size) in (ReadOnlySpan<(float, float, float)>)[(-4, -3, 1.3f), (-5.1f, -2.2f, 0.9f)])
                kit.Ball(new(px, 0, pz), new Vector3(size, size * 0.6f, size), Earth, 5, 0.2f, 6);
        },
        new() { DropShare = 0.5f, LongestEdge = 2.5f }
    );

    /// <summary>
    /// The cloth is measured down from the top: at a height of 4.2 it hangs between 3.15 and 4.12.
    /// A height near 1.05 would bring it to the ground.
    /// </summary>
    private static void Flag(ModelKit kit, Finish cloth, float height)
    {
        kit.Cylinder(new(0, -0.2f, 0), new(0, height, 0), 0.05f, Palette.White, 8, 0);
        kit.Ball(new(0, height + 0.05f, 0), 0.09f, Palette.Yellow, 4);
        kit.Plate(
            cloth,
            Facing.Front,
            0.03f,
            0,
            new(0.05f, height - 1),
            new(0.05f, height - 0.08f),
            new(0.8f, height - 0.18f),
            new(1.5f, height - 0.1f),
            new(1.5f, height - 0.92f),
            new(0.8f, height - 1.05f)
        );
    }

    private static void CoreBoxes(ModelKit kit)
    {
        foreach (var box in kit.Row(2, new(0, 0, 0.75f)))
        {
            kit.Block(default, new(1.5f, 0.14f, 0.6f), Palette.Wood, 0.01f);
            // The cores lie at z = -0.2, -0.07, 0.06 and 0.19, within the box's half depth of 0.3.
            // Adding the box's number shifts the dark ones: counted from 0, they are 0 and 3 in
            // the first box and 2 in the second.
            foreach (var i in kit.Row(4, new(0, 0, 0.13f)))
                kit.Cylinder(
                    new(-0.7f, 0.17f, -0.2f),
                    new(0.7f, 0.17f, -0.2f),
                    0.05f,
                    (i + box) % 3 == 0 ? Finish.Of("#2A2119", 0.4f) : Palette.Plinth,
                    8,
                    0
                );
        }
    }
}
