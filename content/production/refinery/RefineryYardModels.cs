/*
 * Builds the models of the refinery's yard, from the crude tank to the pipe bridge, and pairs them
 * with the solids that block the way. A static field hands a Build method to Of, which joins
 * recipe, shared baking and solids into a Prop; the flame has no solids and goes to ModelRecipe
 * directly. Solids are written apart from the meshes, so a changed shape needs both. In the
 * builders a Box is placed by its middle and a Block by the middle of its foot.
 */
namespace Quarnby.Content;

/// <summary>Intake, roofs and desk of the refinery's yard.</summary>
internal static class RefineryYardModels
{
    public const float CrudeRadius = 4.2f;

    /// <summary>
    /// RoofHeight is the underside of the roof, and BridgeHeight the level of the truss's lower
    /// beams. The solids of the roof posts and trestles have fixed heights of 5 and 7 and do not
    /// follow.
    /// </summary>
    private const float RoofHeight = 5.3f,
        BridgeHeight = 7.5f;

    /// <summary>
    /// Lies 4 cm in front of the board's dark face, which ends at z 0.06, so that what is hung here
    /// is not buried in it.
    /// </summary>
    public static readonly Vector3 PosterMiddle = new(0, 2.9f, 0.1f);

    /// <summary>
    /// Must stay above the props, as must Trestles: static fields are set in the order of the text,
    /// and Of reads Equipment while the props are being made. Further down it would still be null
    /// at that time, and the Select over Trestles would throw.
    /// </summary>
    public static readonly Baking Equipment = new()
    {
        Reach = 2.5f,
        LongestEdge = 3,
        DropShare = 0.6f,
    };

    /// <summary>Where the pipe bridge stands on the ground, along its way.</summary>
    private static readonly float[] Trestles = [0, 17, 43.5f, 56];

    public static readonly Prop CrudeTank = Of(
        "intake tank",
        BuildCrudeTank,
        [.. Prop.Round(CrudeRadius + 0.6f, 0.25f), .. Prop.Round(CrudeRadius, 7)]
    );
    /// <summary>
    /// The solid covers just the header with its valves. The hoses and the grating before it, out
    /// to z 3.8, do not block the way.
    /// </summary>
    public static readonly Prop Manifold = Of("intake manifold", BuildManifold, Prop.Upright(4, 1.3f, 0.7f));
    public static readonly Prop Funnel = Of("funnel", BuildFunnel, Prop.Upright(1, 1.1f, 1));

    /// <summary>10 m of roof that reach out over a lane from posts on one side, so that nothing stands in the way.</summary>
    public static readonly Prop Roof = Of(
        "bay roof",
        BuildRoof,
        Prop.Standing(-4, 0, 0.4f, 5, 0.4f),
        Prop.Standing(4, 0, 0.4f, 5, 0.4f)
    ) with
    {
        Light = LampLight.Street with { Position = new(0, RoofHeight - 0.3f, 3), Height = RoofHeight - 0.3f, Radius = 12 },
    };

    /// <summary>8 m of the lane's paint, with an arrow to the left.</summary>
    public static readonly Prop Lane = Of("bay lane", BuildLane) with { CastsShadow = false };

    /// <summary>
    /// The solid is for the desk; the posts of the canopy have none. The sign hangs 2 cm before the
    /// fascia, whose front is at z 1.96.
    /// </summary>
    public static readonly Prop Desk = Of("control desk", BuildDesk, Prop.Standing(0, -0.5f, 3.2f, 1.2f, 1)) with
    {
        Light = LampLight.Street with { Position = new(0, 3, 0.5f), Height = 3, Radius = 9 },
        Signs = [new("refinery_sign_desk", new(0, 3.45f, 1.98f), 4, 0.5f)],
    };

    /// <summary>Behind it stands who sells the access.</summary>
    public static readonly Prop Counter = Of(
        "access counter",
        BuildCounter,
        Prop.Standing(0, -0.5f, 2.6f, 0.8f, 1.8f),
        Prop.Standing(0, 0.05f, 2.6f, 2.4f, 0.7f),
        Prop.Standing(0, -1.5f, 2.6f, 2.4f, 0.1f)
    ) with
    {
        Signs = [new("refinery_access_btn", new(0, 2.75f, 0.68f), 2.6f, 0.4f)],
    };

    public static readonly Prop PosterBoard = Of("poster board", BuildPosterBoard, Prop.Upright(8, 4.6f, 0.3f));

    /// <summary>Takes the pipes over the road to the plant, along z.</summary>
    public static readonly Prop PipeBridge = Of(
        "refinery pipe bridge",
        BuildBridge,
        [.. Trestles.Select(static z => Prop.Standing(0, z, 2.7f, 7, 0.4f))]
    );

    /// <summary>It rises along z.</summary>
    public static readonly Model Flame = ModelRecipe.Make("flare flame", BuildFlame, Baking.Floating with { DropShare = 0.1f });

    /// <summary>
    /// With no solids given, as for Lane, the array is empty and the prop blocks nothing.
    /// </summary>
    public static Prop Of(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build, Equipment), solids);

    /// <summary>On the edge of a roof.</summary>
    public static Sign RoofSign(string key, Vector3 roof) => new(key, roof + new Vector3(0, RoofHeight + 0.2f, 6.6f), 8.6f, 0.8f);

    private static void BuildFlame(ModelKit kit)
    {
        // A lathe is drawn about y, so this turn lays the flame along z. It holds until the method
        // ends and so covers the tongues below.
        using var upright = kit.At(0, 0, 0, pitch: 90);
        Tongue("#FFC23A", 1.15f, 4.6f);
        // Three outer tongues stand around the yellow core. They are 5, 6 and 7 long and lean by
        // 9, 1 and -7, which keeps the flame uneven.
        foreach (var i in kit.Round(3))
            using (kit.At(0.25f, 1 + (i * 0.5f), 0, roll: 9 - (i * 8)))
                Tongue(i == 1 ? "#FF5A14" : "#FF8418", 1.1f, 5 + i);

        // The outline is widest at a quarter of the height and closes to a point: radius 1.15 and
        // height 4.6 give 1.15 at 1.15 m, about 0.75 at 2.53 m and 0 at the tip.
        void Tongue(string color, float radius, float height) =>
            kit.Lathe(
                Finish.Of(color).Flat with
                {
                    Glow = 1,
                },
                8,
                (0.4f, 0),
                (radius, height * 0.25f),
                (radius * 0.65f, height * 0.55f),
                (0, height)
            );
    }

    private static void BuildCrudeTank(ModelKit kit)
    {
        const float height = 7;
        // The foot begins 0.4 m under the ground, and the shell 0.1 m under the foot's top, so
        // that no gap shows at the joints.
        kit.Lathe(Palette.Concrete, 26, (CrudeRadius + 0.6f, -0.4f), (CrudeRadius + 0.6f, 0.25f), (CrudeRadius, 0.3f));
        kit.Lathe(Finish.Of("#4A5058", 0.35f), 28, (CrudeRadius, 0.2f), (CrudeRadius, height), (0, height + 0.7f));
        kit.Lathe(Palette.Orange, 28, (CrudeRadius + 0.03f, 5.8f), (CrudeRadius + 0.03f, 6.6f));
        foreach (var y in (ReadOnlySpan<float>)[2, 3.9f])
            kit.Lathe(
                Palette.Steel,
                28,
                (CrudeRadius, y),
                (CrudeRadius + 0.05f, y),
                (CrudeRadius + 0.05f, y + 0.1f),
                (CrudeRadius, y + 0.1f)
            );
        kit.Lathe(
            Palette.Yellow,
            24,
            (CrudeRadius - 0.06f, height + 0.95f),
            (CrudeRadius, height + 0.95f),
            (CrudeRadius, height + 1.05f),
            (CrudeRadius - 0.06f, height + 1.05f)
        );
        foreach (var _ in kit.Round(14))
            kit.Strut(new(CrudeRadius - 0.04f, height, 0), new(CrudeRadius - 0.04f, height + 1, 0), 0.05f, Palette.Yellow);
        // Site positions become the tank's own by subtracting where it stands. This holds while
        // the tank is placed without a turn, and lets the pipes follow when the manifold or the
        // funnel is moved.
        var (manifold, funnel) = (RefinerySite.Manifold - RefinerySite.CrudeTank, RefinerySite.CrudeFunnel - RefinerySite.CrudeTank);
        // Starts inside the shell, which at z 3 holds while manifold.X is within 2.9 m of the
        // middle, then comes out and drops to run along the ground to the manifold.
        kit.Tube(
            Palette.DarkSteel,
            0.2f,
            10,
            new(manifold.X, 0.9f, 3),
            new(manifold.X, 0.9f, 5.2f),
            new(manifold.X, 0.1f, 5.6f),
            manifold with
            {
                Y = 0.1f,
            }
        );
        // Leaves on the left and reaches the ground at x -5.4, so the funnel must lie further
        // left, or the pipe doubles back.
        kit.Tube(
            Palette.DarkSteel,
            0.1f,
            8,
            new(-3, 0.6f, 2),
            new(-5, 0.6f, 2),
            new(-5.4f, 0.1f, 2),
            new(funnel.X, 0.1f, 2),
            funnel with
            {
                Y = 0.1f,
            }
        );
        kit.Tube(Palette.DarkSteel, 0.24f, 10, new(0, 1, -4), new(0, 1, -5.4f), new(0, 3.95f, -5.4f), new(0, 3.95f, -8));
    }

    private static void BuildManifold(ModelKit kit)
    {
        kit.Block(new(0, -0.1f, 0), new(4.4f, 0.28f, 1), Palette.Concrete, 0.04f);
        kit.Cylinder(new(-1.9f, 0.75f, 0), new(1.9f, 0.75f, 0), 0.24f, Palette.Orange, 12, 0.04f);
        // Row moves the frame by one step per pass, so the numbers inside describe the first item:
        // -1.3 gives pipes at -1.3, 0 and 1.3.
        foreach (var _ in kit.Row(3, new(1.3f, 0, 0)))
        {
            kit.Cylinder(new(-1.3f, 0.1f, 0), new(-1.3f, 1.1f, 0), 0.15f, Palette.DarkSteel, 10);
            kit.Tube(
                Palette.Rubber,
                0.08f,
                8,
                new(-1.3f, 0.75f, 0.2f),
                new(-1.3f, 0.7f, 0.6f),
                new(-1.2f, 0.12f, 0.95f),
                new(-1.1f, 0.08f, 2)
            );
            using (kit.At(-1.3f, 1.35f, 0))
                RefineryLineModels.BuildWheel(kit, 0.24f);
        }
        kit.Block(new(0, -0.05f, 2.9f), new(6.2f, 0.1f, 1.8f), Palette.Rubber.Flat, 0);
        foreach (var _ in kit.Row(25, new(0.25f, 0, 0)))
            kit.Block(new(-3, 0, 2.9f), new(0.08f, 0.065f, 1.8f), Palette.Steel.Flat, 0);
    }

    private static void BuildFunnel(ModelKit kit)
    {
        kit.Block(new(0, -0.1f, 0), new(1.6f, 0.18f, 1.6f), Palette.Concrete, 0.03f);
        kit.Lathe(Palette.Yellow, 16, (0.13f, 0), (0.13f, 0.5f), (0.62f, 0.95f), (0.65f, 1.1f), (0.59f, 1.1f));
        // Picks up at the rim point where the yellow skin ends, so outside and inside close
        // without a gap.
        kit.Lathe(Palette.DarkSteel, 16, (0.59f, 1.1f), (0.55f, 0.97f), (0, 0.7f));
        foreach (var _ in kit.Round(3))
            kit.Strut(new(0.62f, 0, 0), new(0.52f, 0.88f, 0), 0.06f, Palette.Steel);
    }

    private static void BuildRoof(ModelKit kit)
    {
        // BothSides draws the parts a second time mirrored, so x 4 also gives the post at -4.
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(4, -0.2f, 0), new(0.36f, RoofHeight + 0.2f, 0.44f), Palette.White, 0.03f);
            kit.Block(new(4, -0.2f, 0), new(0.46f, 1.3f, 0.54f), Palette.Yellow, 0.03f);
            kit.Beam(new(4, 3.9f, 0), new(4, RoofHeight, 3.2f), 0.16f, 0.2f, Palette.White);
        }
        kit.Box(new(0, RoofHeight + 0.15f, 2.9f), new(10, 0.3f, 7.2f), Palette.White, 0.05f);
        // The front of this fascia is at z 6.57, and RoofSign puts the name at 6.6, so the two
        // must move together.
        kit.Box(new(0, RoofHeight + 0.2f, 6.5f), new(10.04f, 1, 0.14f), Palette.Teal, 0.03f);
        kit.Box(new(0, RoofHeight - 0.03f, 3), new(6, 0.07f, 0.3f), Palette.Lit.Flat, 0.02f);
    }

    private static void BuildLane(ModelKit kit)
    {
        foreach (var z in (ReadOnlySpan<float>)[-2.2f, 2.2f])
            kit.Box(new(0, 0.015f, z), new(8, 0.05f, 0.14f), Palette.Yellow.Flat, 0);
        kit.Box(new(0.2f, 0.015f, 0.8f), new(2.2f, 0.05f, 0.18f), Palette.White.Flat, 0);
        foreach (var z in (ReadOnlySpan<float>)[-0.5f, 0.5f])
            kit.Beam(new(-1, 0.02f, 0.8f), new(-0.2f, 0.02f, 0.8f + z), 0.18f, 0.05f, Palette.White.Flat, 0);
    }

    private static void BuildDesk(ModelKit kit)
    {
        kit.Block(new(0, -0.2f, 0), new(5, 0.26f, 3.8f), Palette.Concrete, 0.03f);
        kit.Block(new(0, 0, -0.5f), new(3.2f, 0.95f, 0.9f), Palette.Teal, 0.04f);
        kit.Block(new(0, 0, -1.05f), new(3.2f, 2.4f, 0.3f), Palette.Cream, 0.04f);
        kit.Box(new(0, 2.05f, -0.89f), new(2.8f, 0.42f, 0.02f), Finish.Of("#2FB9A3", 0.8f).Flat with { Glow = 1 }, 0);
        using (kit.At(0, 1, -0.45f, pitch: 14))
            kit.Box(default, new(3.1f, 0.08f, 0.85f), Palette.DarkSteel);
        // Rim, face and needle lie one before the other along z, or they would hide each other.
        // The needle's tip moves 5 cm per gauge, from 10 cm left of the middle to 10 cm right, so
        // the five read differently.
        foreach (var i in kit.Row(5, new(0.58f, 0, 0)))
        {
            kit.Cylinder(new(-1.16f, 1.5f, -0.9f), new(-1.16f, 1.5f, -0.86f), 0.21f, Palette.DarkSteel, 14);
            kit.Cylinder(new(-1.16f, 1.5f, -0.86f), new(-1.16f, 1.5f, -0.85f), 0.17f, Palette.White.Flat, 14, 0);
            kit.Strut(new(-1.16f, 1.5f, -0.84f), new(-1.26f + (i * 0.05f), 1.62f, -0.84f), 0.02f, Palette.Red);
            kit.Cylinder(new(-1.16f, 1, -0.5f), new(-1.16f, 1.25f, -0.42f), 0.02f, Palette.Chrome, 6);
            kit.Ball(new(-1.16f, 1.27f, -0.42f), 0.05f, i % 2 == 0 ? Palette.Red : Palette.Yellow);
        }
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(2.2f, 0, -1.2f), new(0.16f, 3.3f, 0.16f), Palette.White);
            kit.Beam(new(2.2f, 2.3f, -1.2f), new(2.2f, 3.25f, 0.8f), 0.1f, 0.1f, Palette.White);
        }
        kit.Box(new(0, 3.35f, 0.1f), new(5, 0.18f, 3.6f), Palette.White, 0.04f);
        kit.Box(new(0, 3.45f, 1.9f), new(5.04f, 0.66f, 0.12f), Palette.Teal, 0.03f);
        kit.Box(new(0, 3.23f, 0.3f), new(2.4f, 0.06f, 0.22f), Palette.Lit.Flat);
    }

    private static void BuildCounter(ModelKit kit)
    {
        kit.Block(default, new(2.5f, 0.95f, 0.55f), Palette.Cream, 0.03f);
        kit.Block(new(0, 0.95f, 0.05f), new(2.7f, 0.06f, 0.75f), Palette.Wood);
        kit.Block(new(0.8f, 1.01f, 0), new(0.4f, 0.24f, 0.34f), Palette.DarkSteel, 0.04f);
        kit.Block(new(-0.6f, 1.01f, 0.1f), new(0.3f, 0.03f, 0.4f), Palette.White, 0);
        kit.Block(new(0, 0, -1.5f), new(2.6f, 2.5f, 0.1f), Palette.Cream);
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(1.25f, 0, 0.2f), new(0.1f, 2.5f, 0.1f), Palette.White);
            kit.Block(new(1.25f, 0, -0.65f), new(0.08f, 0.95f, 1.7f), Palette.Cream);
        }
        kit.Box(new(0, 2.75f, -0.5f), new(3, 0.54f, 2.3f), Palette.Orange.Darker(0.8f), 0.04f);
        kit.Box(new(0, 2.46f, -0.2f), new(1.2f, 0.05f, 0.2f), Palette.Lit.Flat);
    }

    private static void BuildPosterBoard(ModelKit kit)
    {
        kit.Box(PosterMiddle with { Z = -0.04f }, new(8.2f, 3.4f, 0.14f), Palette.White, 0.03f);
        kit.Box(PosterMiddle with { Z = 0.04f }, new(7.96f, 3.16f, 0.04f), Finish.Of("#1F3A44").Flat, 0);
        foreach (var _ in kit.BothSides())
            kit.Block(new(3.2f, -0.2f, -0.2f), new(0.2f, 4.4f, 0.2f), Palette.DarkSteel);
    }

    private static void BuildBridge(ModelKit kit)
    {
        // The last trestle sets the length of trusses and pipes, so the largest value must come
        // last in the array. The solids are made from the same array and follow it.
        var length = Trestles[^1];
        foreach (var _ in kit.BothSides())
        {
            foreach (var z in Trestles)
                kit.Block(new(1.2f, -1.2f, z), new(0.32f, BridgeHeight + 1.2f, 0.32f), Palette.Steel);
            foreach (var y in (ReadOnlySpan<float>)[BridgeHeight, BridgeHeight + 1.4f])
                kit.Beam(new(1.2f, y, 0), new(1.2f, y, length), 0.18f, 0.18f, Palette.Yellow);
            // A zigzag between the two beams: pass 0 climbs from 7.5 to 8.9 and pass 1 comes back
            // down, so the ends meet. 28 steps of 2 m fill the 56 m.
            foreach (var i in kit.Row(28, new(0, 0, length / 28)))
                kit.Strut(
                    new(1.2f, BridgeHeight + (i % 2 * 1.4f), 0),
                    new(1.2f, BridgeHeight + ((i + 1) % 2 * 1.4f), length / 28),
                    0.1f,
                    Palette.Yellow
                );
        }
        // 15 bars for 14 spaces of 4 m, so that both ends get one.
        foreach (var _ in kit.Row(15, new(0, 0, length / 14)))
            kit.Box(new(0, BridgeHeight, 0), new(2.4f, 0.16f, 0.16f), Palette.Steel, 0);
        Finish[] paints = [Palette.DarkSteel, Palette.Cream, Palette.Teal];
        // The pass number picks the paint, so there may be no more passes than paints.
        foreach (var i in kit.Row(3, new(0.7f, 0, 0)))
            kit.Tube(
                paints[i],
                0.24f,
                8,
                new(-0.7f, 5.3f, -0.8f),
                new(-0.7f, BridgeHeight + 0.35f, -0.8f),
                new(-0.7f, BridgeHeight + 0.35f, length + 0.8f),
                new(-0.7f, 4.8f, length + 0.8f)
            );
    }
}
