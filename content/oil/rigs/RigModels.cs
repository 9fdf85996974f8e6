namespace Quarnby.Content;

/// <summary>What stands at every rig beside its pump jack.</summary>
public static class RigModels
{
    /// <summary>Where the lamp sits on the control post.</summary>
    public static readonly Vector3 BeaconAt = new(0, 1.72f, 0);

    /// <summary>4.4 m wide, with a filling tap.</summary>
    public static readonly Model BarrelSlab = ModelRecipe.Make(
        "barrel-slab",
        static kit =>
        {
            kit.Block(new(0, -0.1f, 0), new(4.4f, 0.13f, 4.4f), Palette.Concrete, 0.02f);
            foreach (var _ in kit.Round(4))
                kit.Box(new(0, 0.04f, 2.05f), new(4.1f, 0.05f, 0.1f), Palette.Yellow.Flat, 0);
            kit.Tube(
                Palette.Steel,
                0.05f,
                8,
                new(-6.1f, 0.32f, -4),
                new(-2.35f, 0.32f, -4),
                new(-2.35f, 0.32f, -2.35f),
                new(-2.35f, 1.35f, -2.35f),
                new(-1.8f, 1.35f, -1.8f),
                new(-1.8f, 1.15f, -1.8f)
            );
            kit.Cylinder(new(-2.35f, 0.9f, -2.25f), new(-2.35f, 0.9f, -2.15f), 0.12f, Palette.Red, 10, 0.02f);
        },
        new() { DropShare = 0.6f }
    );

    /// <summary>The switch box at which the player works, its door toward +z.</summary>
    public static readonly Model ControlPost = ModelRecipe.Make(
        "rig-control",
        static kit =>
        {
            kit.Block(default, new(0.8f, 0.1f, 0.6f), Palette.Concrete, 0.02f);
            foreach (var _ in kit.BothSides())
                kit.Block(new(0.24f, 0.1f, 0), new(0.06f, 0.7f, 0.06f), Palette.DarkSteel, 0);
            kit.Box(new(0, 1.2f, 0), new(0.66f, 0.86f, 0.3f), Palette.Teal, 0.03f);
            kit.Box(new(0, 1.3f, 0.16f), new(0.46f, 0.34f, 0.02f), Palette.Glass, 0.01f);
            foreach (
                var (x, finish) in (ReadOnlySpan<(float, Finish)>)
                    [(-0.15f, Palette.Red), (0, Palette.Yellow), (0.15f, Finish.Of("#4FA35A", 0.4f))]
            )
                kit.Cylinder(new(x, 0.95f, 0.15f), new(x, 0.95f, 0.19f), 0.045f, finish, 10, 0.01f);
            kit.Cylinder(new(0, 1.62f, 0), new(0, 1.7f, 0), 0.05f, Palette.DarkSteel, 8, 0);
        },
        new() { Reach = 0.5f, DropShare = 0.6f }
    );

    /// <summary>It takes the colour of what it tells.</summary>
    public static readonly Model Beacon = ModelRecipe.Make(
        "rig-beacon",
        static kit =>
            kit.Lathe(
                new(Color.White, 0.8f, Glow: 1, Paint: 1),
                12,
                (0, -0.02f),
                (0.08f, -0.02f),
                (0.08f, 0.1f),
                (0.05f, 0.16f),
                (0, 0.17f)
            ),
        Baking.Floating with
        {
            DropShare = 0.2f,
        }
    );
}
