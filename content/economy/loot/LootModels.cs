/*
 * Builds three models out of simple solids: a sealed container, an open one with crates in its
 * mouth, and the crate alone. Each prop hands its build method to ModelRecipe.Make, and the method
 * adds its parts to the kit it is given. For the containers kit.Level decides how much is built:
 * higher levels return early, and only level 0 gets rust and door bars. Shell and Door serve both
 * containers, and BuildCrate also fills the open one.
 */
namespace Quarnby.Content;

/// <summary>The sealed container and the crate: in the window, and in the customs' yard.</summary>
internal static class LootModels
{
    private const float Length = 6.06f,
        Width = 2.44f,
        Height = 2.59f,
        Front = Length / 2;

    /// <summary>
    /// Static fields are set in the order they stand, so this must stay above the props that pass
    /// it on, and Paint above Ribs.
    /// </summary>
    private static readonly Baking Large = new() { LongestEdge = 3, SwitchAt = [14, 28, 90] };
    private static readonly Finish Paint = Finish.Of("#2F7F83", 0.25f) with { Paint = 1 },
        Ribs = Paint with { Paint = 0.85f, Color = Color.Hex("#28696D") },
        Rust = Finish.Of("#8F4F2A").Flat,
        Tape = Finish.Of("#F2C23D").Flat,
        Wax = Finish.Of("#D8482F", 0.5f),
        Rope = Finish.Of("#E3D2A4");

    /// <summary>Its doors face forward.</summary>
    public static readonly Prop Container = new(
        ModelRecipe.Make("sealed container", BuildSealed, Large),
        Prop.Upright(Width, Height, Length)
    )
    {
        Layer = "Buildings",
    };

    /// <summary>
    /// The two standing parts follow the swung doors: a leaf's middle, 0.63 from its hinge at x
    /// 1.22 and turned by 108 degrees, comes to x 1.41 and 0.6 beyond the front.
    /// </summary>
    public static readonly Prop OpenContainer = new(
        ModelRecipe.Make("open container", BuildOpen, Large),
        Prop.Upright(Width, Height, Length),
        Prop.Standing(1.4f, Front + 0.55f, 0.4f, Height, 1.1f),
        Prop.Standing(-1.4f, Front + 0.55f, 0.4f, Height, 1.1f)
    )
    {
        Layer = "Buildings",
    };

    public static readonly Prop Crate = new(ModelRecipe.Make("roped crate", BuildCrate), Prop.Upright(1.1f, 0.8f, 0.8f))
    {
        Topples = true,
        Layer = "PropsSmall",
    };

    private static void BuildSealed(ModelKit kit)
    {
        kit.Block(new(0, 0.02f, 0), new(Width - 0.06f, Height - 0.06f, Length - 0.06f), Paint, 0.02f);
        if (kit.Level > 1)
            return;
        Shell(kit);
        foreach (var _ in kit.BothSides())
            using (kit.At(Width / 2, 0, Front))
                Door(kit);
        // The tapes lie 0.008 apart in z and are 0.006 thick, so where they cross their faces
        // don't coincide.
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            using (kit.At(0, 1.3f, Front + 0.12f + (side * 0.004f), roll: side * 24))
                kit.Box(default, new(2.5f, 0.17f, 0.006f), Tape, 0);
        kit.Cylinder(new(0, 1.3f, Front + 0.1f), new(0, 1.3f, Front + 0.2f), 0.3f, Wax, 14, 0.03f);
        kit.Cylinder(new(0, 1.3f, Front + 0.2f), new(0, 1.3f, Front + 0.22f), 0.16f, Tape, 6, 0);
    }

    private static void BuildOpen(ModelKit kit)
    {
        // The solid body ends at z 1, which leaves the front 2 units hollow for the floor, roof
        // and walls added below. The dark plate covers the body's end.
        kit.Block(new(0, 0.02f, -1), new(Width - 0.06f, Height - 0.06f, Length - 2.06f), Paint, 0.02f);
        kit.Box(new(0, Height / 2, Front - 2), new(Width - 0.2f, Height - 0.2f, 0.08f), Palette.DarkSteel, 0);
        kit.Block(new(0, 0.02f, Front - 1), new(Width - 0.1f, 0.14f, 2), Palette.Wood.Darker(0.6f), 0);
        kit.Block(new(0, Height - 0.12f, Front - 1.02f), new(Width - 0.06f, 0.08f, 2), Paint, 0);
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new((Width / 2) - 0.07f, 0.02f, Front - 1.02f), new(0.08f, Height - 0.06f, 2), Paint, 0);
            // Placed before the level check, so the open doors are built at each level; the sealed
            // ones are left out above level 1.
            using (kit.At(Width / 2, 0, Front, yaw: 108))
                Door(kit);
        }
        if (kit.Level > 1)
            return;
        Shell(kit);
        // The floor's top is at 0.02 + 0.14 = 0.16 and a crate is 0.8 high, so the third stands on
        // the others at 0.96.
        foreach (var (x, y, yaw) in ((float, float, float)[])[(-0.55f, 0.16f, 0), (0.56f, 0.16f, 4), (-0.4f, 0.96f, -9)])
            using (kit.At(x, y, Front - 0.7f, yaw))
                BuildCrate(kit);
    }

    /// <summary>Posts, rails, ribs and rust.</summary>
    private static void Shell(ModelKit kit)
    {
        const float side = (Width / 2) - 0.02f;
        foreach (var _ in kit.Round(2))
        foreach (var y in (ReadOnlySpan<float>)[0.1f, Height - 0.08f])
        {
            kit.Box(new(side, y, 0), new(0.12f, 0.17f, Length), Ribs, 0);
            kit.Box(new(0, y, Front - 0.02f), new(Width, 0.17f, 0.12f), Ribs, 0);
        }
        foreach (var _ in kit.BothSides())
        {
            foreach (var z in (ReadOnlySpan<float>)[0.04f - Front, Front - 0.04f])
                kit.Block(new(side - 0.01f, 0, z), new(0.17f, Height + 0.02f, 0.19f), Ribs, 0.01f);
            // Eleven ribs from z -2.6 in steps of 0.52 end at 2.6, so the row is even about the
            // middle.
            foreach (var rib in kit.Row(11, new(0, 0, 0.52f)))
            {
                kit.Block(new(side, 0.18f, -2.6f), new(0.07f, Height - 0.34f, 0.24f), Paint, 0);
                if (kit.Level == 0)
                    RustOnRib(kit, side + 0.037f, rib);
            }
        }
    }

    private static void RustOnRib(ModelKit kit, float x, int rib)
    {
        // The patches stay fixed to the rib's ends while the rolls change their height. A roll of
        // 0.8 below gives a height of 0.56 centred at 0.46, so it still starts at 0.18; the upper
        // one likewise ends at Height - 0.16.
        var (below, above) = (Patches.Dice(rib, 1, 21), Patches.Dice(rib, 2, 21));
        if (below > 0.25f)
            kit.Tapered(new(x, 0.18f + (below * 0.35f), -2.6f), new(0.008f, below * 0.7f, 0.24f), new(1, 0.35f), Rust, 0, new(0, 0.06f));
        if (above > 0.5f)
            kit.Tapered(new(x, Height - 0.16f - (above * 0.45f), -2.6f), new(0.008f, above * 0.9f, 0.04f), new(1, 5), Rust, 0);
    }

    /// <summary>From its hinge toward the middle.</summary>
    private static void Door(ModelKit kit)
    {
        kit.Block(new(-0.63f, 0.18f, 0), new(1.14f, Height - 0.35f, 0.08f), Paint, 0.015f);
        if (kit.Level > 0)
            return;
        kit.Block(new(-0.55f, 0.19f, 0.042f), new(0.8f, 0.16f, 0.006f), Rust, 0);
        foreach (var x in (ReadOnlySpan<float>)[-0.4f, -0.95f])
        {
            kit.Strut(new(x, 0.1f, 0.08f), new(x, Height - 0.08f, 0.08f), 0.05f, Palette.Steel);
            kit.Box(new(x + 0.12f, 0.62f, 0.09f), new(0.3f, 0.05f, 0.04f), Palette.Steel, 0);
        }
    }

    private static void BuildCrate(ModelKit kit)
    {
        var batten = Palette.Wood.Darker(0.74f);
        // Boards 0.24 high in steps of 0.245 reach 0.49 + 0.24 = 0.73, where the lid begins.
        foreach (var board in kit.Row(3, new(0, 0.245f, 0)))
            kit.Block(default, new(1.02f, 0.24f, 0.74f), Palette.Wood.Darker(board == 1 ? 1 : 1.08f), 0.012f);
        kit.Block(new(0, 0.73f, 0), new(1.1f, 0.07f, 0.82f), Palette.Wood.Darker(1.12f), 0.012f);
        // One long face and one rope end are written; the half turn makes the others.
        foreach (var _ in kit.Round(2))
        {
            foreach (var x in (ReadOnlySpan<float>)[-0.47f, 0.47f])
                kit.Block(new(x, 0, 0.33f), new(0.13f, 0.73f, 0.13f), batten, 0.01f);
            kit.Beam(new(-0.42f, 0.08f, 0.375f), new(0.42f, 0.65f, 0.375f), 0.03f, 0.11f, batten);
            kit.Block(new(0.3f, 0.8f, 0), new(0.1f, 0.008f, 0.82f), Palette.DarkSteel.Flat, 0);
            kit.Tube(Rope, 0.025f, 5, new(0.5f, 0.56f, -0.17f), new(0.59f, 0.4f, -0.12f), new(0.59f, 0.4f, 0.12f), new(0.5f, 0.56f, 0.17f));
        }
    }
}
