/*
 * Builds the three props of a pipeline: a straight piece, an end that dives into the ground and a
 * bridge. The builders share the table of pipes, so that the same two pipes, with the same
 * distance from the axis, meet wherever props join. Roadside.Pipeline sets pieces Length apart and
 * puts an end wherever a run starts or stops.
 */
namespace Quarnby.Content;

/// <summary>Two pipes on sleepers that take the crude of the old field to town. They lie along x.</summary>
internal static class PipelineProps
{
    /// <summary>
    /// Length is the step between pieces, and BuildPiece has its own numbers for it: a change here
    /// needs one there. BridgeHalf sets the risers at 12.5 to either side, and the boxes of the
    /// feet 1 further in, at 11.5, which leaves the road between them open.
    /// </summary>
    public const float Length = 8,
        BridgeHalf = 12.5f;
    private const float Height = 0.85f,
        Clear = 6.6f;

    private static readonly Baking Long = new()
    {
        DropShare = 0.35f,
        LongestEdge = 14,
        SwitchAt = [18, 50, 120],
    };
    /// <summary>
    /// The gap between the pipes is 0.22, and 0.1 between the red rings, which are 0.06 wider all
    /// round. Thicker pipes need a larger Aside.
    /// </summary>
    private static readonly (float Aside, float Radius, Finish Finish)[] Pipes =
    [
        (0.36f, 0.3f, Finish.Of("#B7BEC0", 0.45f)),
        (-0.36f, 0.2f, Palette.Yellow),
    ];

    /// <summary>
    /// The height 1.15 is the top of the thick pipe, 0.85 + 0.3.
    /// </summary>
    public static readonly Prop Piece = new(ModelRecipe.Make("pipeline", BuildPiece, Long), Prop.Upright(Length, 1.15f, 1.3f))
    {
        IsSolidOnlyNearby = true,
    };

    /// <summary>At the end of a run, which lies toward +x, the pipes go into the ground.</summary>
    public static readonly Prop End = new(ModelRecipe.Make("pipeline valve", BuildEnd, Long));

    /// <summary>Carries them over a road.</summary>
    public static readonly Prop Bridge = new(
        ModelRecipe.Make("pipe bridge", BuildBridge, Long with { SwitchAt = [50, 120, 250] }, vanishAt: 500),
        Prop.Standing(-BridgeHalf + 1, 0, 3, Clear, 1.6f),
        Prop.Standing(BridgeHalf - 1, 0, 3, Clear, 1.6f)
    )
    {
        Layer = "Buildings",
    };

    private static void BuildPiece(ModelKit kit)
    {
        foreach (var (aside, radius, finish) in Pipes)
        {
            // Reaches 0.15 beyond the piece at both ends, so that neighbours overlap and no slit
            // shows where the ground bends. The ring around x = 4 covers the joint.
            kit.Cylinder(new(-4.15f, Height, aside), new(4.15f, Height, aside), radius, finish, 10, 0);
            if (kit.Level < 2)
                kit.Cylinder(new(3.8f, Height, aside), new(4.2f, Height, aside), radius + 0.06f, Palette.Red, 10, 0);
        }
        if (kit.Level < 3)
            kit.Block(new(2.8f, -0.4f, 0), new(0.5f, 1.05f, 1.6f), Palette.Plinth, 0.04f);
    }

    private static void BuildEnd(ModelKit kit)
    {
        // Starts at 0.2, inside the first piece of the run, and ends at -0.5, below the ground, so
        // that neither open end is seen.
        foreach (var (aside, radius, finish) in Pipes)
            kit.Tube(
                finish,
                radius,
                10,
                new(0.2f, Height, aside),
                new(-1.1f, Height, aside),
                new(-1.6f, 0.4f, aside),
                new(-1.6f, -0.5f, aside)
            );
        // The valve sits on the thick pipe, so 0.36 has to follow that pipe's Aside in the table.
        kit.Cylinder(new(-0.5f, Height, 0.36f), new(-0.5f, 1.65f, 0.36f), 0.12f, Palette.Red, 8);
        kit.Cylinder(new(-0.5f, 1.65f, 0.36f), new(-0.5f, 1.72f, 0.36f), 0.38f, Palette.Red, 12);
    }

    private static void BuildBridge(ModelKit kit)
    {
        const float post = BridgeHalf - 1.6f,
            top = Clear + 0.55f;
        const int fields = 6;
        // Only the half toward +x is described; what crosses the middle starts at x = 0, where the
        // two halves meet.
        foreach (var _ in kit.BothSides())
        {
            foreach (var (aside, radius, finish) in Pipes)
                kit.Tube(
                    finish,
                    radius,
                    10,
                    new(BridgeHalf, -0.8f, aside),
                    new(BridgeHalf, top - 0.7f, aside),
                    new(BridgeHalf - 0.7f, top, aside),
                    new(0, top, aside)
                );
            kit.Block(new(BridgeHalf - 1, -0.8f, 0), new(3, 1.1f, 2.2f), Palette.Plinth, 0.05f);
            foreach (var z in (ReadOnlySpan<float>)[-0.8f, 0.8f])
            {
                kit.Block(new(post, 0, z), new(0.28f, Clear + 0.1f, 0.28f), Palette.Red);
                kit.Strut(new(post, Clear - 2.8f, z), new(post - 2, Clear - 0.9f, z), 0.14f, Palette.Red);
                foreach (var y in (ReadOnlySpan<float>)[Clear - 0.9f, Clear])
                    kit.Strut(new(0, y, z), new(post, y, z), 0.18f, Palette.Red);
                // Twelve struts zigzag between the two beams, each about 0.91 long in x. They
                // start at the upper beam at x = 0 and, their number being even, end there at the
                // post too.
                for (var i = 0; i < 2 * fields; i++)
                    kit.Strut(
                        new(post * i / (2 * fields), Clear - (0.9f * (i % 2)), z),
                        new(post * (i + 1) / (2 * fields), Clear - (0.9f * ((i + 1) % 2)), z),
                        0.09f,
                        Palette.Red
                    );
            }
        }
    }
}
