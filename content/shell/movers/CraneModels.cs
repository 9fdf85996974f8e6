namespace Quarnby.Content;

/// <summary>The parts of the yard crane, each around its own pivot. The boom reaches along x.</summary>
internal static class CraneModels
{
    public const float TableHeight = 1.6f,
        BoomLength = 6,
        JibLength = 2.6f,
        RopeLength = 1.5f,
        BeltLength = 7,
        BeltHeight = 0.95f;

    public static readonly Vector3 BoomPivot = new(0, 3, 0);

    public static readonly Prop Foot = new(
        ModelRecipe.Make(
            "crane foot",
            static kit =>
            {
                kit.Block(new(0, -0.2f, 0), new(3.2f, 0.6f, 3.2f), Palette.Concrete, 0.05f);
                kit.Lathe(
                    Palette.DarkSteel,
                    16,
                    (1.15f, 0.4f),
                    (1.15f, 0.52f),
                    (0.75f, 0.56f),
                    (0.62f, 1.4f),
                    (0.9f, 1.45f),
                    (0.9f, TableHeight)
                );
                foreach (var _ in kit.Round(8))
                    kit.Cylinder(new(0.98f, 0.5f, 0), new(0.98f, 0.62f, 0), 0.06f, Palette.Steel, 6);
            }
        ),
        Prop.Upright(3.2f, 0.4f, 3.2f),
        Prop.Upright(1.6f, 4.6f, 1.6f)
    );

    public static readonly Prop Desk = new(
        ModelRecipe.Make(
            "crane desk",
            static kit =>
            {
                kit.Block(default, new(0.5f, 0.85f, 0.35f), Palette.DarkSteel);
                kit.Box(new(0, 0.95f, 0), new(1.1f, 0.22f, 0.55f), Palette.Yellow, 0.04f);
                foreach (var i in kit.Row(5, new(0.2f, 0, 0)))
                {
                    kit.Cylinder(new(-0.4f, 1.05f, 0), new(-0.4f, 1.32f, 0.06f), 0.015f, Palette.Chrome, 6);
                    kit.Ball(new(-0.4f, 1.34f, 0.06f), 0.045f, i % 2 == 0 ? Palette.Red : Palette.Rubber);
                }
            },
            new Baking { DropShare = 0.3f }
        ),
        Prop.Upright(1.1f, 1.1f, 0.55f)
    );

    public static readonly Prop Conveyor = new(
        ModelRecipe.Make(
            "crane conveyor",
            static kit =>
            {
                kit.Box(new(0, BeltHeight - 0.14f, 0), new(BeltLength, 0.24f, 0.9f), Palette.Rubber, 0.08f);
                foreach (var z in (ReadOnlySpan<float>)[-0.5f, 0.5f])
                {
                    kit.Box(new(0, BeltHeight - 0.08f, z), new(BeltLength + 0.2f, 0.28f, 0.08f), Palette.Teal);
                    foreach (var _ in kit.Row(4, new(2, 0, 0)))
                        kit.Block(new(-3, 0, z), new(0.1f, BeltHeight - 0.2f, 0.1f), Palette.DarkSteel);
                }
                kit.Block(new(4.2f, 0, 0), new(1.8f, 2, 1.7f), Palette.Teal, 0.06f);
                kit.Box(new(3.29f, 1.3f, 0), new(0.04f, 0.7f, 0.95f), Palette.Rubber.Flat, 0);
                kit.Rock(new(-4.6f, 0, 2.4f), new(3, 1.1f, 2.6f), Palette.Plinth, 3);
            }
        ),
        Prop.Upright(BeltLength, BeltHeight, 1.1f),
        Prop.Standing(4.2f, 0, 1.8f, 2, 1.7f),
        Prop.Standing(-4.6f, 2.4f, 2.2f, 0.9f, 1.9f)
    );

    public static readonly Model Pillar = Part(
        "crane column",
        static kit =>
        {
            kit.Cylinder(default, new(0, 0.2f, 0), 0.95f, Palette.Yellow, 16, 0.03f);
            kit.Tapered(new(0, 1.7f, 0), new(1, 3.1f, 0.9f), new(0.6f, 0.8f), Palette.Yellow, 0.05f);
            kit.Box(new(-1.1f, 0.8f, 0), new(1.4f, 1.1f, 1.3f), Palette.Red, 0.07f);
            kit.Box(new(-1.95f, 0.75f, 0), new(0.4f, 0.9f, 1.4f), Palette.DarkSteel, 0.05f);
            kit.Cylinder(BoomPivot with { Z = -0.48f }, BoomPivot with { Z = 0.48f }, 0.2f, Palette.DarkSteel, 12);
        }
    );

    public static readonly Model Boom = Part(
        "crane boom",
        static kit =>
        {
            kit.Box(new(BoomLength / 2, 0, 0), new(BoomLength + 0.4f, 0.55f, 0.45f), Palette.Yellow, 0.05f);
            kit.Box(new(BoomLength / 2, 0, 0), new(2.4f, 0.26f, 0.47f), Palette.DarkSteel.Flat, 0);
            kit.Cylinder(new(BoomLength, 0, -0.32f), new(BoomLength, 0, 0.32f), 0.17f, Palette.DarkSteel, 12);
        }
    );

    public static readonly Model Jib = Part(
        "crane jib",
        static kit => kit.Box(new(JibLength / 2, 0, 0), new(JibLength, 0.42f, 0.36f), Palette.Yellow, 0.04f)
    );

    /// <summary>Slides out of the jib; the rope hangs from its origin.</summary>
    public static readonly Model Tip = Part(
        "crane tip",
        static kit =>
        {
            kit.Box(new(-1.2f, 0, 0), new(2.4f, 0.28f, 0.24f), Palette.DarkSteel);
            kit.Cylinder(new(-0.1f, 0, -0.16f), new(-0.1f, 0, 0.16f), 0.26f, Palette.Red, 14, 0.02f);
        }
    );

    public static readonly Model Rope = Part(
        "crane rope",
        static kit => kit.Strut(default, new(0, -RopeLength, 0), 0.05f, Palette.DarkSteel)
    );

    public static readonly Model Wheel = Part(
        "crane grab wheel",
        static kit =>
        {
            kit.Cylinder(new(0, 0, -0.42f), new(0, 0, 0.42f), 0.17f, Palette.DarkSteel, 10);
            kit.Box(default, new(0.5f, 0.1f, 0.9f), Palette.Yellow);
        }
    );

    /// <summary>Closes toward −x.</summary>
    public static readonly Model Jaw = Part(
        "crane jaw",
        static kit =>
        {
            foreach (var _ in kit.Row(3, new(0, 0, 0.3f)))
                kit.Tube(
                    Palette.Red,
                    0.06f,
                    6,
                    new(0, 0, -0.3f),
                    new(0.42f, -0.25f, -0.3f),
                    new(0.48f, -0.65f, -0.3f),
                    new(0.04f, -1, -0.3f)
                );
            kit.Cylinder(new(0.46f, -0.45f, -0.36f), new(0.46f, -0.45f, 0.36f), 0.05f, Palette.Red, 6);
        }
    );

    /// <summary>The halves of the ram reach along z.</summary>
    public static readonly Model Ram = Part(
        "crane ram",
        static kit => kit.Cylinder(default, new(0, 0, 2.2f), 0.14f, Palette.DarkSteel, 10)
    );
    public static readonly Model Rod = Part("crane rod", static kit => kit.Cylinder(default, new(0, 0, 2.3f), 0.07f, Palette.Chrome, 8));

    /// <summary>Lies flat, with its length along x.</summary>
    public static Model Sheet(float length, float width, Color color)
    {
        return Model.Of(new("sheet", [Corner(-1, -1), Corner(-1, 1), Corner(1, 1), Corner(1, -1)], [0, 1, 2, 0, 2, 3]));

        Vertex Corner(int x, int z) => new(new(x * length / 2, 0, z * width / 2), Vector3.UnitY, color);
    }

    private static Model Part(string name, Action<ModelKit> build) =>
        ModelRecipe.Make(name, build, Baking.Floating with { DropShare = 0.1f });
}
