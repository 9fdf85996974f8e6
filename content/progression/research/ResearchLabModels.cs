/*
 * Models the research centre out of simple solids: the house with its porch and dish, the pilot
 * column, the bench and the lamp. Each public field joins a build method, which draws into a
 * ModelKit, with the shapes of the prop. Coordinates are local, with the house front at z = 0, its
 * body behind at negative z and the porch before it. ResearchLabPlot adds its own offset to
 * BenchAt, LampAt and StackTops, so these points must follow the geometry. Static fields are set
 * in textual order, so finishes and points stay above the props that use them.
 */
using static Quarnby.Content.BuildingParts;

namespace Quarnby.Content;

/// <summary>The research centre: two white storeys with bands of windows, and a pilot column beside them. Its front is at z = 0.</summary>
internal static class ResearchLabModels
{
    /// <summary>
    /// Height comes to 7.4, and everything on the roof is measured from it: the lamp ends up at
    /// 9.25 and the stacks at 12, 11.2 and 10.4.
    /// </summary>
    private const float Width = 26,
        Depth = 12,
        Storey = 3.7f,
        Height = 2 * Storey,
        PorchDepth = 5.5f;

    // To the reader's right, clear of the buttons on the screen for who stands on the road.
    private const float NameRight = -1.8f;

    /// <summary>
    /// The lamp shares NameRight with the name board, so it stays over the board's middle when that
    /// is moved.
    /// </summary>
    public static readonly Vector3 BenchAt = new(-3.2f, 0, 2.2f),
        LampAt = new(NameRight, Height + 1.85f, 0);
    public static readonly Vector3[] StackTops = [new(-9.5f, Height + 4.6f, -7), new(-7.3f, Height + 3.8f, -7), new(-5.1f, Height + 3, -7)];

    private static readonly Finish Trim = Palette.Blue with { Gloss = 0.25f },
        Roof = Finish.Of("#77797A"),
        Pane = Finish.Of("#4F8496", 0.9f).Flat with { Glow = 0.55f };
    /// <summary>
    /// The bottles on the bench index this directly with 0 to 2, so it needs at least three
    /// entries. The tubes wrap round with i % 3.
    /// </summary>
    private static readonly Finish[] Reagents = [Finish.Of("#E8A92E", 0.9f), Finish.Of("#3FBF9A", 0.9f), Finish.Of("#C8506E", 0.9f)];

    /// <summary>
    /// The first shape is the body, centred 6 behind the front. The other two are the porch posts
    /// and repeat the numbers in BuildPorch: 5.6 to each side, 3.3 high, and 0.3 wide for a radius
    /// of 0.15. Move them together.
    /// </summary>
    public static readonly Prop House = Part(
            "research lab",
            BuildHouse,
            Prop.Standing(0, -Depth / 2, Width, Height, Depth),
            Prop.Standing(-5.6f, PorchDepth - 0.4f, 0.3f, 3.3f, 0.3f),
            Prop.Standing(5.6f, PorchDepth - 0.4f, 0.3f, 3.3f, 0.3f)
        )
        .LitAt(new(0, 3, 3)) with
    {
        Signs = [new("bld_research", new(NameRight, Height + 0.75f, 0.3f), 11, 1.2f)],
    };

    public static readonly Prop PilotPlant = Part("pilot column", BuildPilotPlant, Prop.Upright(6, 4, 4.4f)),
        Bench = new(ModelRecipe.Make("lab bench", BuildBench, new()), Prop.Upright(2.6f, 1, 0.9f));

    /// <summary>
    /// Kept out of the house so that its renderer can be driven alone. It is modelled round its own
    /// origin and placed at LampAt, where its radius of 0.42 covers the steel ball of 0.36.
    /// </summary>
    public static readonly Model Lamp = ModelRecipe.Make(
        "lab lamp",
        static kit => kit.Ball(default, 0.42f, Finish.Of("#7CF0C8").Flat with { Glow = 1 }),
        Baking.Floating
    );

    private static void BuildHouse(ModelKit kit)
    {
        kit.Block(new(0, -0.3f, 7), new(14, 0.34f, 14), Palette.Concrete, 0.02f);
        // Moves the origin to the middle of the body for walls, rim, roof and windows. Half the
        // depth is then added back, so the front wall lands on z = 0.
        using (kit.At(0, 0, -Depth / 2))
        {
            Walls(kit, new(Width, Height, Depth), Palette.White);
            kit.Block(new(0, Height - 0.25f, 0), new(Width + 0.3f, 0.5f, Depth + 0.3f), Trim, 0.04f);
            kit.Block(new(0, Height, 0), new(Width - 0.3f, 0.3f, Depth - 0.3f), Roof, 0);
            // Quarter turns round the body. Even sides are front and back, 26 long with the wall 6
            // from the middle; odd sides are the ends, 12 long with the wall 13 away.
            foreach (var side in kit.Round(4))
                BuildWindows(kit, side % 2 == 0 ? Width : Depth, (side % 2 == 0 ? Depth : Width) / 2);
        }
        BuildPorch(kit);
        kit.Box(new(NameRight, Height + 0.75f, 0), new(11.8f, 1.6f, 0.5f), Navy, 0);
        kit.Ball(LampAt, 0.36f, Palette.Steel);
        foreach (var top in StackTops)
        {
            kit.Cylinder(top with { Y = Height }, top, 0.42f, Palette.Chrome, 10);
            // The red band runs from 0.9 to 0.4 below the top and is 0.04 wider in radius than the
            // stack, or it would be lost inside it.
            kit.Cylinder(top - new Vector3(0, 0.9f, 0), top - new Vector3(0, 0.4f, 0), 0.46f, Palette.Red, 10, 0);
        }
        kit.Block(new(1, Height, -8), new(4, 1.5f, 2.4f), Palette.Steel, 0.06f);
        BuildDish(kit, new(9.4f, Height, -4));
    }

    private static void BuildWindows(ModelKit kit, float length, float wall)
    {
        kit.Window(new(0, Storey + 1.8f, wall), length - 2.4f, 1.6f, Trim, Pane, (int)(length / 1.8f));
        // The lower storey has two windows a side with a gap between them. On the long side each
        // is centred 7.54 out and 8.32 wide, so it covers 3.38 to 11.7 and leaves the middle free
        // for the entrance, which is 3 wide.
        foreach (var _ in kit.BothSides())
            kit.Window(new(length * 0.29f, 1.9f, wall), length * 0.32f, 1.6f, Trim, Pane, (int)(length / 5));
    }

    private static void BuildPorch(ModelKit kit)
    {
        kit.Window(new(0, 1.4f, 0.12f), 3, 2.7f, Palette.Chrome, Pane with { Glow = 0.85f }, hasSill: false);
        // Box is placed by its centre, Block by the middle of its base. The canopy thus fills 3.3
        // to 3.6 and rests on posts 3.3 high, and the white panel below overlaps it by 0.01.
        kit.Box(new(0, 3.45f, PorchDepth / 2), new(12, 0.3f, PorchDepth), Trim, 0.04f);
        kit.Box(new(0, 3.28f, PorchDepth / 2), new(11.4f, 0.06f, PorchDepth - 0.6f), Palette.White, 0);
        kit.Box(new(0, 3.22f, 3), new(6, 0.06f, 0.3f), Palette.Lit.Flat, 0);
        foreach (var side in kit.BothSides())
        {
            kit.Cylinder(new(5.6f, 0, PorchDepth - 0.4f), new(5.6f, 3.3f, PorchDepth - 0.4f), 0.15f, Palette.White, 10, 0);
            Planter(kit, new(7.8f, 0, 1), side + 11);
        }
    }

    private static void BuildDish(ModelKit kit, Vector3 foot)
    {
        kit.Cylinder(foot, foot + new Vector3(0, 2, 0), 0.3f, Palette.Steel, 8, 0, 0.18f);
        // This lasts to the end of the method, so bowl, legs and ball share one tilted frame at
        // the top of the mast. The mast is drawn before it to stay upright.
        using var _ = kit.At(foot.X, foot.Y + 2, foot.Z, yaw: -30, pitch: 48);
        // The outline goes out along the back of the bowl and returns along the inside, which
        // gives the dish a thickness.
        kit.Lathe(Palette.White, 16, (0, 0), (1, 0.14f), (1.9f, 0.6f), (1.85f, 0.66f), (1, 0.24f), (0, 0.1f));
        foreach (var leg in kit.Round(3))
            kit.Strut(new(1.6f, 0.5f, 0), new(0, 1.7f, 0), 0.05f, Palette.DarkSteel);
        kit.Ball(new(0, 1.7f, 0), 0.16f, Palette.Red);
    }

    private static void BuildPilotPlant(ModelKit kit)
    {
        kit.Block(new(0, -0.3f, 0), new(6, 0.5f, 4.4f), Palette.Concrete, 0.04f);
        using (kit.At(-1.2f, 0, 0))
        {
            kit.Lathe(Palette.Chrome, 14, (0.8f, 0), (0.8f, 9), (0.55f, 9.5f), (0, 9.7f));
            // The first copy has no offset and the second is 3.4 higher, so the platforms are at
            // 3.4 and 6.8.
            foreach (var _ in kit.Row(2, new(0, 3.4f, 0)))
            {
                kit.Cylinder(new(0, 3.4f, 0), new(0, 3.52f, 0), 1.45f, Palette.DarkSteel, 12, 0);
                // The last point repeats the first, which closes the section into a solid ring for
                // the rail.
                kit.Lathe(Palette.Yellow, 12, (1.38f, 4.35f), (1.46f, 4.35f), (1.46f, 4.43f), (1.38f, 4.43f), (1.38f, 4.35f));
                foreach (var post in kit.Round(6))
                    kit.Strut(new(1.4f, 3.5f, 0), new(1.4f, 4.4f, 0), 0.05f, Palette.Yellow);
            }
        }
        using (kit.At(1.7f, 0, 0))
            kit.Lathe(Palette.Teal, 14, (1, 0), (1, 2.4f), (0.7f, 2.85f), (0, 3));
        // Drawn outside both At blocks, so x is given in full: -1.2 is the column and 1.7 the
        // tank. Both ends are sunk a little below the tops, at 9.7 and 3, to leave no gap.
        kit.Tube(Palette.Orange, 0.11f, 6, new(-1.2f, 9.6f, 0), new(-1.2f, 10.2f, 0), new(1.7f, 10.2f, 0), new(1.7f, 2.9f, 0));
        // Runs to x = -5.6. With the plant placed at 18.5 that is 12.9, just inside the lab's end
        // wall at 13, so the pipe appears to enter the building.
        kit.Tube(Palette.Steel, 0.13f, 6, new(-1.9f, 2.8f, 0), new(-5.6f, 2.8f, 0));
    }

    private static void BuildBench(ModelKit kit)
    {
        kit.Block(default, new(2.4f, 0.88f, 0.75f), Palette.White, 0.02f);
        kit.Box(new(0, 0.91f, 0), new(2.6f, 0.06f, 0.9f), Navy, 0.01f);
        foreach (var i in kit.Row(3, new(0.76f, 0, 0)))
            kit.Box(new(-0.76f, 0.5f, 0.38f), new(0.68f, 0.62f, 0.02f), Trim, 0);
        // Only the middle bottle is moved forward, since i % 2 is 0, 1, 0. Glass and neck meet at
        // radius 0.07 and height 0.16, so change both outlines together.
        foreach (var i in kit.Row(3, new(0.34f, 0, 0)))
            using (kit.At(-1, 0.94f, i % 2 * 0.2f))
            {
                kit.Lathe(Reagents[i], 10, (0.12f, 0), (0.125f, 0.03f), (0.07f, 0.16f));
                kit.Lathe(Palette.White with { Gloss = 0.9f }, 10, (0.07f, 0.16f), (0.032f, 0.25f), (0.038f, 0.36f), (0, 0.36f));
            }
        kit.Block(new(0.2f, 0.94f, 0.1f), new(0.44f, 0.06f, 0.12f), Palette.Wood, 0);
        foreach (var i in kit.Row(5, new(0.08f, 0, 0)))
            kit.Cylinder(new(0.04f, 1, 0.1f), new(0.04f, 1.17f, 0.1f), 0.02f, Reagents[i % 3], 6, 0);
        kit.Block(new(0.9f, 0.94f, 0), new(0.22f, 0.05f, 0.3f), Palette.Steel, 0.01f);
        kit.Strut(new(0.9f, 0.98f, -0.11f), new(0.9f, 1.28f, -0.06f), 0.05f, Palette.Steel);
        kit.Cylinder(new(0.9f, 1.1f, 0.06f), new(0.9f, 1.42f, -0.08f), 0.035f, Palette.DarkSteel, 8, 0);
    }
}
