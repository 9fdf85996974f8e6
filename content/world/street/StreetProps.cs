/*
 * Describes roadside things as shapes built in code, each a Prop that joins a model recipe to
 * settings such as a plain box, a layer, a light or signs; Cable is the one bare Model. A recipe's
 * callback draws on a ModelKit, with y up, the ground at zero and fronts towards positive z, and
 * the lamps, pole and cable change their shapes as kit.Level rises. LampOf makes both lamps from
 * one recipe, while the two Build methods hold the longer callbacks. Static fields are set in the
 * order they stand, so Slim, Small and Post must stay above the props that read them.
 */
namespace Quarnby.Content;

/// <summary>What stands beside the roads. Fronts look at the road.</summary>
internal static class StreetProps
{
    /// <summary>
    /// The cable ends at exactly this z, back at the height where it began, so its two hanging
    /// points must lie this far apart. DirectionsHeight is the middle of the direction sign's
    /// board, which reaches 0.9 above and below it.
    /// </summary>
    public const float CableLength = 40,
        DirectionsHeight = 3.2f;

    /// <summary>
    /// LampOf reads this while Lamp and YardLamp are being set, so moving it below them would hand
    /// them an unset value.
    /// </summary>
    private static readonly Baking Slim = new()
    {
        DropShare = 0.35f,
        Reach = 0.6f,
        LongestEdge = 3,
        SwitchAt = [16, 45, 90],
    };
    private static readonly Baking Small = new() { Reach = 0.8f, DropShare = 0.7f };
    /// <summary>
    /// Shared by the lamps and the power pole. It covers only the lowest 3 metres of the shaft, not
    /// the full height or the arms.
    /// </summary>
    private static readonly Bounds Post = Prop.Upright(0.24f, 3, 0.24f);
    private static readonly Finish Timber = Finish.Of("#7A6149"),
        Leaves = Finish.Of("#7C9142", 0) with { Sway = 0.15f };

    public static readonly Prop Lamp = LampOf("street lamp", height: 7, reach: 15);
    public static readonly Prop YardLamp = LampOf("yard lamp", height: 9, reach: 23);

    /// <summary>Where the cables hang on a pole, above its foot; they leave along x.</summary>
    public static readonly Vector3[] CablePoints = [new(0, 8.35f, -0.95f), new(0, 8.35f, 0.95f), new(0, 7.55f, 0.5f)];

    /// <summary>Hangs from the origin to its length along z.</summary>
    public static readonly Model Cable = ModelRecipe.Make(
        "cable",
        static kit =>
        {
            // Eight straight pieces stand in for the curve. The loop asks At for nine points, 0 to
            // 8, and neighbouring pieces share an end, so no gap opens.
            const int pieces = 8;
            // Never thinner than a pixel, or it breaks into dashes.
            var width = kit.Level switch
            {
                0 => 0.035f,
                1 => 0.08f,
                _ => 0.14f,
            };
            for (var i = 0; i < pieces; i++)
                kit.Strut(At(i), At(i + 1), width, Palette.DarkSteel);

            static Vector3 At(int i)
            {
                // The cast keeps this from being a whole-number division, which would give 0 for
                // each point but the last. The product share * (1 - share) is 0 at both ends and
                // 0.25 in the middle, so the cable hangs 3.6 * 0.25 = 0.9 lower at z = 20.
                var share = (float)i / pieces;
                return new(0, -3.6f * share * (1 - share), share * CableLength);
            }
        },
        Baking.Floating with
        {
            DropShare = 0.05f,
            LongestEdge = 20,
            Levels = 3,
            SwitchAt = [18, 42],
        },
        vanishAt: 85
    );

    public static readonly Prop PowerPole = new(
        ModelRecipe.Make(
            "power pole",
            static kit =>
            {
                // Starts half a metre below the ground, so the foot stays covered where the ground
                // slopes.
                kit.Cylinder(new(0, -0.5f, 0), new(0, 8.8f, 0), 0.15f, Timber, 8, 0, 0.1f);
                kit.Box(new(0, 8.1f, 0), new(0.14f, 0.16f, 2.2f), Timber, 0.01f);
                kit.Box(new(0, 7.3f, 0.25f), new(0.12f, 0.14f, 0.9f), Timber, 0.01f);
                // Higher levels are the coarser ones: from level 2 on, only the shaft and the two
                // arms remain.
                if (kit.Level > 1)
                    return;
                // Built from CablePoints, so the holders follow when a point moves, but the arms
                // above have fixed heights and must be moved by hand. A point at 8.35 gives a
                // holder from 8.13, just inside the arm, whose top is at 8.18.
                foreach (var point in CablePoints)
                    kit.Cylinder(point with { Y = point.Y - 0.22f }, point, 0.07f, Palette.Teal, 8, 0.01f);
                // Two turns about the shaft give one brace towards each end of the upper arm.
                foreach (var _ in kit.Round(2))
                    kit.Strut(new(0.02f, 7.4f, 0), new(0.02f, 8.05f, 0.75f), 0.05f, Palette.Steel);
                kit.Cylinder(new(0.34f, 6, 0), new(0.34f, 7, 0), 0.24f, Palette.Steel, 10, 0.03f);
                kit.Box(new(-0.16f, 1.8f, 0), new(0.02f, 0.3f, 0.24f), Palette.Yellow.Flat, 0);
            },
            Slim
        ),
        Post
    );

    public static readonly Prop Bench = new(
        ModelRecipe.Make(
            "bench",
            static kit =>
            {
                // Row moves the same box on by one step each time, starting with no step: the
                // slats lie at z -0.13, 0.025 and 0.18. Being 0.13 deep, they leave gaps of 0.025.
                foreach (var i in kit.Row(3, new(0, 0, 0.155f)))
                    kit.Box(new(0, 0.46f, -0.13f), new(1.8f, 0.05f, 0.13f), Palette.Wood);
                // The step goes up and back at once, so that the second slat follows the lean of
                // the rear posts.
                foreach (var i in kit.Row(2, new(0, 0.17f, -0.03f)))
                    kit.Box(new(0, 0.68f, -0.25f), new(1.8f, 0.13f, 0.04f), Palette.Wood);
                // Drawn once for x = 0.72 and once mirrored, so only one side is written down.
                foreach (var _ in kit.BothSides())
                {
                    kit.Block(new(0.72f, 0, 0.12f), new(0.06f, 0.44f, 0.06f), Palette.DarkSteel);
                    kit.Beam(new(0.72f, 0, -0.2f), new(0.72f, 0.95f, -0.3f), 0.06f, 0.06f, Palette.DarkSteel);
                    kit.Box(new(0.72f, 0.42f, 0), new(0.06f, 0.05f, 0.5f), Palette.DarkSteel);
                }
            },
            Small
        ),
        Prop.Upright(1.8f, 0.9f, 0.5f)
    )
    {
        Topples = true,
        Layer = "PropsSmall",
    };

    public static readonly Prop Bin = new(
        ModelRecipe.Make(
            "bin",
            static kit =>
            {
                // Pairs of radius and height, starting and ending on the axis. The line runs up
                // the outside, over the rim at 0.88 and down the inside to a floor at 0.3, which
                // makes the bin look hollow.
                kit.Lathe(
                    Palette.Teal,
                    12,
                    (0, 0.08f),
                    (0.2f, 0.08f),
                    (0.25f, 0.8f),
                    (0.28f, 0.82f),
                    (0.28f, 0.88f),
                    (0.2f, 0.88f),
                    (0.18f, 0.3f),
                    (0, 0.3f)
                );
                kit.Block(new(0, 0, -0.3f), new(0.08f, 1.05f, 0.06f), Palette.DarkSteel);
            },
            Small
        ),
        Prop.Upright(0.5f, 0.88f, 0.5f)
    )
    {
        Topples = true,
        Layer = "PropsSmall",
    };

    public static readonly Prop BusStop = new(ModelRecipe.Make("bus stop", BuildBusStop), Prop.Standing(0, -0.6f, 4, 2.5f, 0.5f));

    public static readonly Prop DirectionSign = new(ModelRecipe.Make("direction sign", BuildDirectionSign), Prop.Upright(1.8f, 3, 0.14f))
    {
        Topples = true,
    };

    /// <summary>Four metres of rail.</summary>
    public static readonly Prop GuardRail = new(
        ModelRecipe.Make(
            "guard rail",
            static kit =>
            {
                // The extra 0.02 of length lets rails placed every 4 metres overlap slightly
                // instead of showing a slit.
                foreach (var y in (ReadOnlySpan<float>)[0.54f, 0.72f])
                    kit.Box(new(0, y, 0.02f), new(4.02f, 0.13f, 0.08f), Palette.Steel, 0.03f);
                kit.Box(new(0, 0.63f, -0.01f), new(4.02f, 0.1f, 0.03f), Palette.Steel.Darker(0.7f), 0);
                kit.Block(new(0, -0.3f, -0.08f), new(0.1f, 1.05f, 0.1f), Palette.Steel, 0);
                kit.Box(new(0, 0.63f, 0.07f), new(0.1f, 0.08f, 0.02f), Palette.Red.Flat, 0);
            },
            Small
        ),
        Prop.Upright(4, 0.8f, 0.12f)
    );

    /// <summary>Four metres of clipped hedge along x.</summary>
    public static readonly Prop Hedge = new(
        ModelRecipe.Make(
            "hedge",
            static kit =>
            {
                // Centres lie at x -1.5, -0.5, 0.5 and 1.5. Each ball reaches 0.72 to either side,
                // so they merge into one hedge; every second one is a little darker.
                foreach (var i in kit.Row(4, new(1, 0, 0)))
                    kit.Ball(new(-1.5f, 0.45f, 0), new Vector3(0.72f, 0.62f, 0.45f), Leaves.Darker(i % 2 == 0 ? 1 : 0.93f), 5, 0.12f, i);
            }
        ),
        Prop.Upright(3.6f, 1, 0.7f)
    )
    {
        Topples = true,
    };

    public static readonly Prop Stake = new(
        ModelRecipe.Make(
            "stake",
            static kit =>
            {
                // Four pieces of 0.3 stacked without gaps, red first. The boxes are centred, so
                // the lowest is half in the ground and the top is at 1.05.
                foreach (var i in kit.Row(4, new(0, 0.3f, 0)))
                    kit.Box(new(0, 0, 0), new(0.09f, 0.3f, 0.09f), i % 2 == 0 ? Palette.Red : Palette.White, 0);
            },
            Small
        )
    )
    {
        Layer = "PropsSmall",
    };

    /// <summary>Stands on a free plot.</summary>
    public static readonly Prop PlotBoard = new(
        ModelRecipe.Make(
            "plot board",
            static kit =>
            {
                foreach (var _ in kit.BothSides())
                    kit.Block(new(1.1f, -0.4f, 0), new(0.1f, 2.6f, 0.1f), Palette.Wood, 0.01f);
                kit.Box(new(0, 1.6f, 0.07f), new(2.7f, 1.4f, 0.06f), HouseParts.Frame, 0.02f);
                // Planks for the back of the board, seen from behind. Five of them, 0.28 apart,
                // are centred on the same height as the frame, 1.6.
                foreach (var i in kit.Row(5, new(0, 0.28f, 0)))
                    kit.Box(new(0, 1.04f, 0.035f), new(2.64f, 0.25f, 0.03f), Palette.Wood.Darker(i % 2 == 0 ? 1 : 0.88f), 0.01f);
                kit.Box(new(0, 1.6f, 0.11f), new(2.56f, 1.26f, 0.02f), Finish.Of("#24595C").Flat, 0);
                // Stands 0.01 proud of the panel so that the two faces don't flicker. Its top is
                // at 1.17, just under the sign's text area, which starts at 1.225.
                kit.Box(new(0, 1.07f, 0.12f), new(2.56f, 0.2f, 0.02f), Palette.Yellow.Flat, 0);
            },
            Small
        ),
        Prop.Upright(2.4f, 2.2f, 0.2f)
    )
    {
        Topples = true,
        Signs = [new("sign_building_plot", new(0, 1.7f, 0.15f), 2.3f, 0.95f) { Lines = 2 }],
    };

    public static readonly Prop Bricks = new(
        ModelRecipe.Make(
            "bricks",
            static kit =>
            {
                kit.Block(default, new(1.5f, 0.14f, 1.1f), Palette.Wood, 0);
                // Layers start on top of the pallet at 0.14 and rise by 0.22, a little more than
                // their own height, which leaves a thin joint. Odd layers are shifted by 0.03 and
                // darker.
                foreach (var i in kit.Row(4, new(0, 0.22f, 0)))
                    kit.Block(
                        new(i % 2 * 0.03f, 0.14f, 0),
                        new(1.4f, 0.21f, 1),
                        HouseParts.Terracotta.Darker(i % 2 == 0 ? 1 : 0.92f),
                        0.02f
                    );
            }
        ),
        Prop.Upright(1.5f, 1, 1.1f)
    )
    {
        Layer = "PropsSmall",
    };

    private static Prop LampOf(string name, float height, float reach) =>
        new(
            ModelRecipe.Make(
                name,
                kit =>
                {
                    // Far away, two struts replace the turned foot and the bent tube. They use the
                    // same height, so the lamp doesn't jump when the level changes.
                    if (kit.Level > 1)
                    {
                        kit.Strut(new(0, 0, 0), new(0, height - 0.2f, 0), 0.14f, Palette.DarkSteel);
                        kit.Strut(new(0, height - 0.2f, 0), new(0, height, 1.9f), 0.12f, Palette.DarkSteel);
                    }
                    else
                    {
                        kit.Lathe(Palette.DarkSteel, 10, (0.2f, -0.3f), (0.2f, 0.12f), (0.13f, 0.2f), (0.12f, 0.9f), (0.085f, 1));
                        // Begins at 0.9, inside the foot that ends at 1, so the joint is closed.
                        kit.Tube(
                            Palette.DarkSteel,
                            0.08f,
                            6,
                            new(0, 0.9f, 0),
                            new(0, height - 0.7f, 0),
                            new(0, height - 0.22f, 0.22f),
                            new(0, height - 0.02f, 0.7f),
                            new(0, height, 1.5f)
                        );
                        kit.Tapered(new(0, height + 0.02f, 1.75f), new(0.34f, 0.13f, 0.8f), new(0.6f, 0.8f), Palette.DarkSteel, 0.02f);
                        kit.Box(new(0, 0.7f, 0.115f), new(0.1f, 0.3f, 0.02f), Palette.Steel.Flat, 0);
                    }
                    // Outside the branch, so the glowing panel is there at every level.
                    kit.Box(new(0, height - 0.06f, 1.77f), new(0.26f, 0.05f, 0.6f), Palette.Lit, 0);
                },
                Slim
            ),
            Post
        )
        {
            // The light sits just below the glowing panel: for the 7 metre lamp at 6.85, with the
            // panel centred at 6.94. Move both together.
            Topples = true,
            Light = LampLight.Street with { Position = new(0, height - 0.15f, 1.7f), Height = height, Radius = reach },
        };

    private static void BuildBusStop(ModelKit kit)
    {
        // The slab's top is at 0.1, and that is where the posts and bench legs start.
        kit.Block(new(0, -0.3f, -0.1f), new(4.4f, 0.4f, 2), Palette.Concrete, 0.03f);
        kit.Tapered(new(0, 2.62f, 0), new(4.5f, 0.16f, 2), new(0.98f, 0.94f), Palette.Teal, 0.04f);
        kit.Box(new(0, 2.5f, -0.02f), new(3.6f, 0.04f, 0.16f), Palette.Lit.Flat, 0);
        kit.Box(new(0, 1.35f, -0.82f), new(3.9f, 1.9f, 0.04f), Finish.Of("#5E7F8A", 0.9f), 0);
        foreach (var _ in kit.BothSides())
        {
            foreach (var z in (ReadOnlySpan<float>)[-0.82f, 0.7f])
                kit.Block(new(2, 0.1f, z), new(0.09f, 2.45f, 0.09f), Palette.DarkSteel, 0.01f);
            kit.Box(new(2, 1.35f, -0.3f), new(0.04f, 1.9f, 0.95f), Finish.Of("#5E7F8A", 0.9f), 0);
        }
        // A picture of the sea on the wall.
        kit.Box(new(1.2f, 1.5f, -0.77f), new(1, 1.4f, 0.04f), HouseParts.Frame.Flat, 0);
        // The two colour fields meet at 1.53, the horizon, and lie slightly in front of the frame.
        kit.Box(new(1.2f, 1.2f, -0.74f), new(0.86f, 0.66f, 0.03f), Palette.Teal.Flat, 0);
        kit.Box(new(1.2f, 1.83f, -0.74f), new(0.86f, 0.6f, 0.03f), Palette.Yellow.Flat, 0);
        foreach (var i in kit.Row(3, new(0, 0, 0.15f)))
            kit.Box(new(-0.6f, 0.55f, -0.62f), new(2.2f, 0.05f, 0.12f), Palette.Wood);
        // Legs stand 0.9 to either side of the bench's middle at x -0.6. The seat ends at x 0.5,
        // clear of the picture, which begins at 0.7.
        foreach (var x in (ReadOnlySpan<float>)[-1.5f, 0.3f])
            kit.Block(new(x, 0.1f, -0.5f), new(0.07f, 0.43f, 0.36f), Palette.DarkSteel, 0);
    }

    private static void BuildDirectionSign(ModelKit kit)
    {
        const float middle = DirectionsHeight;
        foreach (var _ in kit.BothSides())
            kit.Cylinder(new(0.8f, -0.3f, 0), new(0.8f, middle + 0.8f, 0), 0.05f, Palette.Steel, 8);
        // Three layers, each a little further forward: steel back, frame, then the blue face,
        // which is 0.1 smaller both ways and so leaves a border of 0.05.
        kit.Box(new(0, middle, 0.07f), new(3.3f, 1.8f, 0.05f), Palette.Steel, 0.02f);
        kit.Box(new(0, middle, 0.09f), new(3.3f, 1.8f, 0.02f), HouseParts.Frame.Flat, 0);
        kit.Box(new(0, middle, 0.1f), new(3.2f, 1.7f, 0.03f), Finish.Of("#28508A").Flat, 0);
        // Cross bars behind the board, at 2.7 and 3.7, that join it to the posts.
        foreach (var y in (ReadOnlySpan<float>)[-0.5f, 0.5f])
            kit.Box(new(0, middle + y, 0.02f), new(3.2f, 0.09f, 0.05f), Palette.DarkSteel, 0.01f);
    }
}
