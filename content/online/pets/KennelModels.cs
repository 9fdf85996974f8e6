/*
 * Builds the three props of the kennel, the house, the counter and a dog run, from simple solids
 * on a ModelKit. Each public field pairs one build method with the shape of its prop, and
 * KennelPlot sets them in place. Paw, Roof and Bowl are pieces that two of the props share: the
 * same roof covers the house and the hut in the run. Coordinates count from the foot of the prop,
 * with z growing towards its front.
 */
using static Quarnby.Content.BuildingParts;

namespace Quarnby.Content;

/// <summary>What stands at the kennel.</summary>
internal static class KennelModels
{
    private const float RunWidth = 5,
        RunDepth = 6,
        FenceHeight = 0.75f;

    /// <summary>
    /// Kept above the props, because static fields are set in the order they are written: a build
    /// that ran at once would otherwise find these finishes unset.
    /// </summary>
    private static readonly Finish Timber = Finish.Of("#7C5638"),
        Green = Finish.Of("#3F6B4A", 0.15f),
        Straw = Finish.Of("#D9C48A", 0.05f);

    /// <summary>
    /// The lettering sits 0.55 right of the middle, because the paw takes the left of the same
    /// board, at x = -1.75.
    /// </summary>
    public static readonly Prop House = Part("kennel house", BuildHouse, Prop.Upright(8, 3, 6)) with
    {
        Signs = [new("pet_kennel_title", new(0.55f, 3.85f, 3.3f), 3.3f, 0.7f) { SeenFrom = 90 }],
    };
    public static readonly Prop Counter = Part("kennel counter", BuildCounter, Prop.Standing(0, 0.9f, 3, 1, 0.6f))
        .LitAt(new(0, 2.4f, 0.6f));
    public static readonly Prop Run = Part("dog run", BuildRun, Prop.Upright(RunWidth, 1.4f, RunDepth));

    private static void BuildHouse(ModelKit kit)
    {
        kit.Block(default, new(8.2f, 0.3f, 6.2f), Palette.Plinth);
        // Each pass shifts the kit up by 0.3, so nine boards reach from 0.3 to 3, where the roof
        // begins. Every second one is darker, which makes the joints visible.
        foreach (var board in kit.Row(9, new(0, 0.3f, 0)))
            kit.Block(new(0, 0.3f, 0), new(8, 0.3f, 6), Palette.Wood.Darker(board % 2 == 0 ? 1 : 0.9f), 0.03f);
        Roof(kit, new(0, 3, 0), new(8, 1.9f, 6), Palette.Wood.Darker(0.85f), Green);
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(3.95f, 0.3f, 2.95f), new(0.22f, 2.7f, 0.22f), Palette.White);
            kit.Box(new(2.5f, 1.8f, 3.02f), new(1.5f, 1.2f, 0.08f), Palette.White);
            // The panes stand at x = 2.16 and 2.84, so their middle is 2.5, that of the frame.
            // They lie 0.02 further out than the frame, or the two faces would flicker in one
            // plane.
            foreach (var pane in kit.Row(2, new(0.68f, 0, 0)))
                kit.Box(new(2.16f, 1.8f, 3.04f), new(0.6f, 1, 0.08f), Palette.Glass, 0);
        }
        kit.Block(new(0, 0.3f, 3.02f), new(1.3f, 2.2f, 0.08f), Palette.White);
        kit.Block(new(0, 0.3f, 3.05f), new(1.06f, 2.08f, 0.08f), Green);
        kit.Box(new(0, 3.85f, 3.2f), new(5, 1.15f, 0.1f), Palette.White);
        kit.Box(new(0, 3.85f, 3.21f), new(4.84f, 1, 0.12f), Green.Darker(0.6f).Flat, 0);
        using (kit.At(-1.75f, 3.8f, 3.28f))
            Paw(kit);
    }

    private static void Paw(ModelKit kit)
    {
        kit.Ball(new(0, -0.1f, 0), new Vector3(0.22f, 0.18f, 0.03f), Palette.Yellow);
        foreach (var _ in kit.BothSides())
        {
            kit.Ball(new(0.11f, 0.24f, 0), new Vector3(0.085f, 0.115f, 0.03f), Palette.Yellow);
            kit.Ball(new(0.3f, 0.08f, 0), new Vector3(0.08f, 0.105f, 0.03f), Palette.Yellow);
        }
    }

    /// <summary>With its gable to the front.</summary>
    private static void Roof(ModelKit kit, Vector3 eaves, Vector3 size, Finish gable, Finish cover)
    {
        // The top is drawn in to almost nothing in width but keeps its full depth, which turns the
        // box into a gable. Its centre goes half its height above the eaves.
        kit.Tapered(eaves + new Vector3(0, size.Y / 2, 0), size, new(0.01f, 1), gable, 0);
        var slope = MathF.Atan2(size.Y, size.X / 2) * Maths.ToDegrees;
        // The bare slope of the house is the root of 4² + 1.9², about 4.43. The factor makes it
        // 5.05, so the cover hangs some 0.62 over the eaves.
        var length = new Vector2(size.X / 2, size.Y).Length() * 1.14f;
        using (kit.At(eaves))
            foreach (var _ in kit.BothSides())
                using (kit.At(0, size.Y, 0, roll: -slope))
                    kit.Box(new(length / 2, 0.03f, 0), new(length, size.Y * 0.08f, size.Z + (size.Y * 0.2f)), cover, 0.01f);
    }

    /// <summary>
    /// The origin stays free for the keeper, whom KennelPlot places at the same spot; the desk
    /// stands 0.9 ahead of it.
    /// </summary>
    private static void BuildCounter(ModelKit kit)
    {
        kit.Block(new(0, 0, 0.9f), new(3, 0.92f, 0.5f), Green);
        kit.Block(new(0, 0.92f, 0.9f), new(3.2f, 0.07f, 0.7f), Palette.Wood);
        using (kit.At(0, 0.44f, 1.15f))
            Paw(kit);
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.7f, 0, 1.2f), new(0.12f, 2.5f, 0.12f), Timber, 0.01f);
        // Seven stripes of 0.54 run from x = -1.89 to 1.89 and so cover both poles at 1.7. An odd
        // number lets the awning begin and end in green.
        foreach (var stripe in kit.Row(7, new(0.54f, 0, 0)))
            kit.Beam(new(-1.62f, 2.85f, -2.9f), new(-1.62f, 2.48f, 1.6f), 0.54f, 0.05f, stripe % 2 == 0 ? Green : Palette.Cream, 0);
        // Hangs where the counter's LitAt point is, give or take 0.05 in height, so lamp and light
        // should be moved together.
        kit.Ball(new(0, 2.45f, 0.6f), 0.09f, Palette.Lit.Flat, 4);
        Bowl(kit, new(1.05f, 0.99f, 0.9f), Palette.Red, Timber);
        foreach (var sack in kit.Row(2, new(0.42f, 0, 0.05f)))
            kit.Block(
                new(-1.25f, 0.99f, 0.85f),
                new(0.32f, 0.42f - (sack * 0.08f), 0.2f),
                sack == 0 ? Palette.Orange : Palette.Cream,
                0.05f
            );
    }

    private static void BuildRun(ModelKit kit)
    {
        var paint = Palette.White.Painted();
        kit.Block(default, new(RunWidth, 0.03f, RunDepth), Straw, 0);
        foreach (var _ in kit.BothSides())
            Fence(kit, new(RunWidth / 2, 0, -RunDepth / 2), new(RunWidth / 2, 0, RunDepth / 2));
        // BothSides repeats only to the left and right, so the front and back fences need a loop
        // of their own.
        foreach (var z in (float[])[-RunDepth / 2, RunDepth / 2])
            Fence(kit, new(-RunWidth / 2, 0, z), new(RunWidth / 2, 0, z));
        kit.Block(new(-0.9f, 0, -1.5f), new(1.4f, 1, 1.6f), Palette.Wood);
        Roof(kit, new(-0.9f, 1, -1.5f), new(1.4f, 0.55f, 1.6f), Palette.Wood, paint);
        // The hut's front is at z = -1.5 + 0.8 = -0.7, so half of this dark slab shows. The ball
        // below is centred on its upper edge, at 0.6, and rounds the doorway off.
        kit.Block(new(-0.9f, 0.05f, -0.7f), new(0.6f, 0.55f, 0.04f), Palette.Rubber.Flat, 0);
        kit.Ball(new(-0.9f, 0.6f, -0.7f), new Vector3(0.3f, 0.3f, 0.03f), Palette.Rubber.Flat);
        Bowl(kit, new(1.3f, 0.03f, -0.4f), paint, Timber);
        Bowl(kit, new(1.8f, 0.03f, -0.2f), Palette.Steel, Palette.Blue);
        kit.Ball(new(-1.5f, 0.14f, 1.6f), 0.11f, Palette.Orange);
    }

    /// <summary>Low and open, so that the dogs are seen from the street.</summary>
    private static void Fence(ModelKit kit, Vector3 start, Vector3 end)
    {
        const int Fields = 4;
        // Four fields need five posts, the last one at the end point. Along the 5 wide front they
        // stand 1.25 apart.
        foreach (var _ in kit.Row(Fields + 1, (end - start) / Fields))
            kit.Block(start, new(0.09f, FenceHeight + 0.1f, 0.09f), Palette.White, 0);
        // Rails at 0.375 and 0.75. Their height replaces that of the two points, while the posts
        // start from the point itself, so callers pass points on the ground.
        foreach (var _ in kit.Row(2, new(0, FenceHeight / 2, 0)))
            kit.Beam(start with { Y = FenceHeight / 2 }, end with { Y = FenceHeight / 2 }, 0.04f, 0.06f, Palette.White, 0);
    }

    private static void Bowl(ModelKit kit, Vector3 foot, Finish bowl, Finish filling)
    {
        // The outline goes in from 0.2 at the foot to 0.16 at the rim, then to the axis at the
        // same height, which closes the top under the filling.
        using (kit.At(foot))
            kit.Lathe(bowl, kit.Segments(10), (0.2f, 0), (0.16f, 0.1f), (0, 0.1f));
        kit.Ball(foot + new Vector3(0, 0.1f, 0), new Vector3(0.13f, 0.025f, 0.13f), filling, 4);
    }
}
